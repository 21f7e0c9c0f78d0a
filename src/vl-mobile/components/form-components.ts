export * from "./form-choices";
export * from "./form-rows";
export * from "./form-selects";
export * from "./lead-filter";
export * from "./proposal-chooser";
