import { ask } from "requests/ask";
import { type CallingScreen, closePopup, tell } from "requests/calling-screen";
import type { SessionSettings } from "requests/session";
import { log } from "../settings/settings-actions";
import { addDays } from "../store/event-dates";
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

/** Sends the worker's change of a work day. A lost session takes the screen's popups away before it is opened again. */
const sendWorkDay =
  (
    name: string,
    session: SessionSettings,
    fields: object,
    component: CallingScreen,
    popups: readonly ("loader" | "confirm")[],
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    // The worker may have opened them again while the request was repeated.
    let areOurs = true;
    const closePopups = (names = popups) => {
      if (areOurs) for (const popup of names) closePopup(component, popup);
      areOurs = false;
    };
    const answer = await dispatch(ask({ name, ...session, fields, onLost: () => closePopups() }));
    if (!answer.ok && answer.reason === "transfer") {
      dispatch(log(` [error] ${answer.detail}`));
      // The confirmation stays, with what the worker entered.
      closePopups(["loader"]);
    } else closePopups();
    if (answer.ok) tell(component, { successNotif: true });
    else if (answer.reason !== "session") tell(component, { errorNotif: true });
  };

/** Declares a work day, or changes one; `workDay` is the record's JSON text. */
export const fetchAddWorkDay = (
  serverUrl: string,
  sessionId: string,
  workerId: string,
  workDay: string,
  component: CallingScreen,
) =>
  sendWorkDay("addWorkDay", { serverUrl, sessionId }, { workerId, workDay: JSON.parse(workDay) }, component, [
    "loader",
    "confirm",
  ]);

/** Gives a work day back the server's own hours. */
export function fetchReinitWorkDay(
  serverUrl: string,
  sessionId: string,
  workerId: string,
  workDay: WorkDay,
  component: CallingScreen,
) {
  const { start: startDate, end: endDate } = addDays(workDay.startDate);
  return sendWorkDay("reinitWorkDay", { serverUrl, sessionId }, { workerId, startDate, endDate }, component, [
    "loader",
  ]);
}
