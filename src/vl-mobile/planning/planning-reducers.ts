import type { PlanningState } from "../store/planning-types";
import type { AnyAction } from "../store/state";
import type { PlanningAction } from "./planning-actions";

export const initialPlanningState: PlanningState = { day: null };

const isPlanningAction = (action: AnyAction): action is PlanningAction =>
  action.type === "PLANNING_INIT" || action.type === "PLANNING_UPDATE";

export default function planningReduce(planning = initialPlanningState, action: AnyAction): PlanningState {
  return isPlanningAction(action) ? { ...planning, day: action.day, chosenOn: action.chosenOn } : planning;
}
