export * from "./form-choices";
export * from "./form-rows";
export * from "./form-selects";
