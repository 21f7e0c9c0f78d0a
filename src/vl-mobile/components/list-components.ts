export * from "./colleague-items";
export * from "./contact-item";
export * from "./event-item";
export { showCreateDurationLabel } from "./event-times";
export * from "./list-tiles";
export * from "./message-item";
export * from "./scan-item";
export { preventDoubleClick } from "./tile-parts";
