export * from "./event-changes";
export { addDays, convertDay, defineDaysInterval } from "./event-dates";
