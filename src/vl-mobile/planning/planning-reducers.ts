import type { AnyAction } from "../application/state";
import type { PlanningAction } from "./planning-actions";

export interface PlanningState {
  /** Milliseconds since 1970; none before the first session. */
  day: number | null;
}

export const initialPlanningState: PlanningState = { day: null };

const isPlanningAction = (action: AnyAction): action is PlanningAction =>
  action.type === "PLANNING_INIT" || action.type === "PLANNING_UPDATE";

export default function planningReduce(planning = initialPlanningState, action: AnyAction): PlanningState {
  return isPlanningAction(action) ? { ...planning, day: action.day } : planning;
}
