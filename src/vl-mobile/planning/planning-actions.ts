/** `day`: milliseconds since 1970; what counts is the local calendar date of that instant. */
export type PlanningAction = { type: "PLANNING_INIT" | "PLANNING_UPDATE"; day: number; chosenOn?: string };

/** The day that a login starts on. */
export const initPlanning = (day: number): PlanningAction => ({ type: "PLANNING_INIT", day });

/** The day that the worker chose, and when. */
export const updatePlanning = (day: number, chosenOn?: string): PlanningAction => ({
  type: "PLANNING_UPDATE",
  day,
  chosenOn,
});
