export * from "./contact-item";
export * from "./event-item";
export { showCreateDurationLabel } from "./event-times";
