export * from "./settings-changes";
export * from "./tracking-actions";
export { enableBgGeo, fetchBvLocation, getCurrentPosition, setConfigBglocation } from "./tracking-service";
