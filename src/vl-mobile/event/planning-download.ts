/*
 * Asks the server for a worker's planning over a range of days and spreads the answer over the
 * store. The state is read once at the start to fix the range and to decide whether a change-only
 * answer would be enough; the time of the request is noted as well, so that whatever the worker
 * changes while waiting can be told apart. A full answer replaces events, contacts and sites, then
 * sets off the follow-up requests that the settings allow. Failures end as an error in the events
 * state, and the loaders are closed at the end whatever came back.
 */
import { ask, sessionLost } from "requests/ask";
import { type CallingScreen, closePopup } from "requests/calling-screen";
import { initContactsList } from "../contact/contact-actions";
import { fetchGetWorkDays, fetchGetWorkDaysTypes } from "../hours/hours-actions";
import { fetchGetTasks } from "../scheduling/scheduling-appt-actions";
import { log } from "../settings/settings-actions";
import { initSitesList } from "../site/site-actions";
import { dayOf, defineDaysInterval } from "../store/event-dates";
import type { EventRecord } from "../store/event-types";
import { listOf, type ReplyList } from "../store/list-of";
import { planningStart } from "../store/planning-day";
import type { ServerConfiguration } from "../store/settings-types";
import type { Thunk } from "../store/state";
import { dayOfDemo, presentDay } from "../store/today";
import { fetchGetUnavailabilityTypes } from "../unavailability/unavailability-actions";
import { getEvents, getEventsError, getEventsSuccess, initEventsList } from "./event-changes";
import { fetchMessage } from "./event-lists";
import { changedSince } from "./event-update";
import { repairIds } from "./planning-ingestion";

interface Reply {
  /** Nothing changed since the last download. */
  noChange?: boolean;
  /**
   * A reply without this list leaves the stored planning as it is, whereas an empty array is
   * truthy and replaces it with an empty one.
   */
  events?: { event?: ReplyList<EventRecord> };
}

interface Download {
  serverUrl: string;
  /**
   * The session under which the answer came, which may differ from the one the caller passed in.
   */
  sessionId: string;
  workerId: string;
  start: string;
  end: string;
}

/** What else is asked for after a new planning, by the rights that allow it. */
const followUps: [rights: (keyof ServerConfiguration)[], request: (download: Download) => Thunk<unknown>][] = [
  [["canAskMissions", "canAskOptimizedMissions"], ({ serverUrl, sessionId }) => fetchGetTasks(serverUrl, sessionId)],
  [["canAskUnavailabilities"], ({ serverUrl, sessionId }) => fetchGetUnavailabilityTypes(serverUrl, sessionId)],
  [
    ["canDeclareWorkingHours"],
    ({ serverUrl, sessionId, workerId, start, end }) => fetchGetWorkDays(serverUrl, sessionId, workerId, start, end),
  ],
  [["canDeclareWorkingHours"], ({ serverUrl, sessionId }) => fetchGetWorkDaysTypes(serverUrl, sessionId)],
];

/** Downloads the planning from its start to so many days after today. */
export const fetchGetEvents =
  (
    serverUrl: string,
    sessionId: string,
    workerId: string,
    depth?: number,
    demoDate?: unknown,
    onlyIfChanges?: boolean,
    component?: CallingScreen | null,
  ): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { settings, events } = getState();
    const closeLoaders = () => {
      closePopup(component, "loader");
      closePopup(component, "refreshLoader");
    };
    const clock = { demoMode: settings.demoMode, demoDate };
    const refreshDay = dayOfDemo(clock);
    const today = presentDay(clock);
    const { start, end } = defineDaysInterval(depth, planningStart(events, clock), today);
    // The server may count a planning that never arrived, so only one that has arrived in this run can be built on; and
    // only today's, for each day brings another one into reach, of which the phone knows nothing.
    const hasPlanning = events.state.isFetched && dayOf(events.lastRefresh) === dayOf(today);

    // Reads `begun`, which is declared further down, so it may be called only after that line has
    // run.
    const handle = (reply: Reply, openSessionId: string) => {
      const session = { serverUrl, sessionId: openSessionId, workerId };
      if (reply.noChange) dispatch(log(`[Velmora Mobile] [info] No changes ? ${reply.noChange}`));
      if (!reply.noChange && reply.events?.event) {
        // Ids are repaired before the three lists are filled, so that events, contacts and sites
        // refer to an appointment by the same id.
        const events = repairIds(listOf(reply.events.event));
        // The state is read afresh here, because the snapshot from the start lacks what the worker
        // did during the request.
        const changed = changedSince(begun, getState());
        dispatch(initEventsList(events, refreshDay, settings.name, settings.detailSetFields, changed));
        dispatch(initContactsList(events));
        dispatch(initSitesList(events));
      } else dispatch(getEventsSuccess(refreshDay));
      // Also runs for a reply that carries no events, as long as it does not say that nothing
      // changed.
      if (!reply.noChange)
        for (const [rights, request] of followUps)
          if (rights.some((right) => settings[right])) dispatch(request({ ...session, start, end }));
      if (settings.canHandleMessages) dispatch(fetchMessage(session, component));
    };

    // Taken before the request leaves; a later moment would miss changes made while it was on its
    // way, and the old planning would overwrite them.
    const begun = Date.now();
    dispatch(getEvents());
    const answer = await dispatch(
      ask<Reply>({
        name: "getEvents",
        serverUrl,
        sessionId,
        // With `onlyIfChanges` true, a planning from today and no refusals, the first attempt
        // sends "true" and a repeat in a new session "false". Refusals are read from the current
        // state at each call.
        fields: (again) => ({
          workerId: String(workerId),
          startDate: start,
          endDate: end,
          // A new session knows nothing of an earlier download, and the server not that the phone shows a change which
          // it refused.
          onlyIfChanges:
            typeof onlyIfChanges === "boolean"
              ? String(onlyIfChanges && !again && hasPlanning && !getState().events.refusedEvent.length)
              : undefined,
        }),
        onStatus: (status) => {
          dispatch(log("[Velmora Mobile] Connection to getEvents failed!"));
          dispatch(getEventsError(status));
        },
        onLost: () => {
          dispatch(getEventsError(sessionLost));
          closeLoaders();
        },
        onRepeat: () => dispatch(getEvents()),
      }),
    );
    try {
      // Status failures and a lost session are reported by the callbacks above, so only the
      // remaining reasons are handled here.
      if (answer.ok) handle(answer.body, answer.sessionId);
      else if (answer.reason === "refused") dispatch(getEventsError(answer.code ?? answer.detail));
      else if (answer.reason === "transfer") dispatch(getEventsError(answer.detail));
    } catch (failure) {
      // An exception while the reply is being stored ends as an error too, and the loaders below
      // still get closed.
      dispatch(getEventsError(String(failure)));
    }
    closeLoaders();
  };
