export * from "./colleague-items";
export { ContactItem, preventDoubleClick } from "./contact-item";
export * from "./event-item";
export { showCreateDurationLabel } from "./event-times";
export * from "./list-tiles";
export * from "./message-item";
export * from "./scan-item";
