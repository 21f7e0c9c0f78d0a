export * from "./event-item";
export { showCreateDurationLabel } from "./event-times";
