export * from "./action-bars";
export * from "./buttons";
export * from "./details";
export * from "./lists";
export * from "./notices";
export * from "./page";
export * from "./search-bar";
export * from "./star-group";
