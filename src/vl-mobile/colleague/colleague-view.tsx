// The map needs the map library: what is there from the start takes the list from its own module.
export { MToKM, SecToMin } from "../map/travel-figures";
export * from "./colleague-list";
export * from "./colleagues-map";
