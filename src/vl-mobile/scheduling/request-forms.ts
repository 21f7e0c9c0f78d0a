import type { RouteState } from "router/location";
import type { ReOptimForm } from "../store/scheduling-types";
import { checkValidDateAndTime, checkValidDays } from "./request-rules";

/** What an appointment is asked for: a customer's site, a lead, or an appointment of the planning that is to be moved. */
export type RequestKind = "site" | "lead" | "rePlan";

/** By hand within a window of time, or by the server's optimisation within a range of days. */
export type Placing = NonNullable<RouteState["placing"]>;

export type ManualModel = "scheduleManualForm" | "leadScheduleManualForm" | "rescheduleManualForm";
export type OptimModel = "scheduleOptimForm" | "leadScheduleOptimForm" | "rescheduleOptimForm";

export interface RequestFormNames<Model extends ManualModel | OptimModel = ManualModel | OptimModel> {
  page: string;
  /** The form model, and the form's element. */
  model: Model;
  /** The validator of the window. */
  check: string;
  submit: string;
  /** How the ids of the fields begin. */
  fields: string;
}

/** The forms differ in these names. */
export const requestForms: Readonly<
  Record<RequestKind, { byHand: RequestFormNames<ManualModel>; optimised: RequestFormNames<OptimModel> }>
> = {
  site: {
    byHand: {
      page: "newManualMissionPage",
      model: "scheduleManualForm",
      check: "siteDateTimeMatch",
      submit: "askEventButton",
      fields: "manualMission",
    },
    optimised: {
      page: "newOptimizedMissionPage",
      model: "scheduleOptimForm",
      check: "siteDateMatch",
      submit: "btnFind-newOptimMission",
      fields: "optimMission",
    },
  },
  lead: {
    byHand: {
      page: "leadManualMissionPage",
      model: "leadScheduleManualForm",
      check: "leadDateTimeMatch",
      submit: "leadAskEventButton",
      fields: "leadManualMission",
    },
    optimised: {
      page: "leadNewOptimizedMissionPage",
      model: "leadScheduleOptimForm",
      check: "leadDateMatch",
      submit: "btnFind-newLeadOptimMission",
      fields: "leadOptimMission",
    },
  },
  rePlan: {
    byHand: {
      page: "newReManualMissionPage",
      model: "rescheduleManualForm",
      check: "reScheduleDateTimeMatch",
      submit: "btn-rescheduleManual",
      fields: "manualMission",
    },
    optimised: {
      page: "newReOptimizedMissionPage",
      model: "rescheduleOptimForm",
      check: "reScheduleDateMatch",
      submit: "btn-rescheduleOptim",
      fields: "optimMission",
    },
  },
};

export const windowRules = {
  byHand: {
    message: "error.textEndBeforeStartDateHour",
    isValid: checkValidDateAndTime,
  },
  optimised: {
    message: "error.textEndBeforeStartDate",
    isValid: (values: ReOptimForm) => checkValidDays(values),
  },
} as const;
