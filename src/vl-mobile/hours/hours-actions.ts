import { ask } from "requests/ask";
import { log } from "../settings/settings-actions";
import type { ModelDay, WorkDay, WorkDayType } from "../store/hours-types";
import { listOf, type ReplyList } from "../store/list-of";
import type { Thunk } from "../store/state";

export type HoursAction =
  | { type: "INIT_HOURS"; params: readonly WorkDay[] }
  | { type: "INIT_MODEL"; params: readonly WorkDayType[] }
  | { type: "UPDATE_MODEL_DAY"; params: { day: ModelDay } };

export const initHours = (workDays: readonly WorkDay[]): HoursAction => ({ type: "INIT_HOURS", params: workDays });
export const initModel = (workDayTypes: readonly WorkDayType[]): HoursAction => ({
  type: "INIT_MODEL",
  params: workDayTypes,
});
export const updateModelDay = (day: ModelDay): HoursAction => ({ type: "UPDATE_MODEL_DAY", params: { day } });

/** Downloads the declared work days of a period; `start` and `end` in wire form. */
export const fetchGetWorkDays =
  (serverUrl: string, sessionId: string, workerId: string, start: string, end: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    const fields = { workerId, startDate: start, endDate: end };
    const answer = await dispatch(
      ask<{ workDays?: ReplyList<WorkDay> }>({ name: "getWorkDays", serverUrl, sessionId, fields, reopens: false }),
    );
    if (answer.ok && answer.body.workDays) dispatch(initHours(listOf(answer.body.workDays)));
  };

/** Downloads the server's standard hours of a work day. */
export const fetchGetWorkDaysTypes =
  (serverUrl: string, sessionId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    const answer = await dispatch(
      ask<{ workDayTypes?: ReplyList<WorkDayType> }>({
        name: "getWorkDayTypes",
        serverUrl,
        sessionId,
        fields: { perimeter: "area" },
        lines: { refused: "[Velmora Mobile] [error] Connection to fetchGetWorkDaysTypes failed!" },
        reopens: false,
      }),
    );
    if (!answer.ok || !answer.body.workDayTypes) return;
    dispatch(initModel(listOf(answer.body.workDayTypes)));
    dispatch(log(answer.body.workDayTypes));
  };
