import { type Answer, ask, isJudged } from "requests/ask";
import { type CallingScreen, closePopup, noScreen, tell, tellLater } from "requests/calling-screen";
import type { RequestQueue } from "requests/resend";
import { type SessionSettings, workerOf } from "requests/session";
import { log } from "../settings/settings-actions";
import { formatTo } from "../store/event-dates";
import { keysOf, recordKey, visitsOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { RootState, Thunk } from "../store/state";
import { isFinished, isUnderWay } from "../store/visits";
import { stateOf } from "../store/waiting-lists";
import { getStatusColor } from "./appointment/status-rules";
import {
  addComment,
  errorOfflineEvent,
  getLogUpdateEvent,
  initPausedEvent,
  refusePausedEvent,
  reportSent,
  resetEventToPrev,
  savePausedEvent,
  sendEvent,
  updateEventData,
} from "./event-changes";
import { documentId, earlierVisits, formatEventToSend, tellsOfVisit, withStatusOf } from "./event-document";
import { carriedBy } from "./unsent-changes";

/** A screen that shows an appointment has it as its property `event`. */
type EventScreen = (CallingScreen & { readonly props?: object }) | null | undefined;

/** The last document handed over of each appointment that has one on its way; tells whether the server answered. */
const underWay = new Map<string, Promise<boolean>>();

/** When the server last took a document, by appointment. */
const takenAt = new Map<string, number>();

/** The appointments that a planning asked for at this moment may still show as they were before their last change. */
export const changedSince = (moment: number, { events }: RootState): string[] => [
  ...events.pausedEvent.map(documentId),
  ...[...takenAt].filter(([, taken]) => taken > moment).map(([id]) => id),
];

/** What the calling screen shows of an answer; `busy` is its field for a request under way. */
function reportOf(answer: Answer<object>, busy: "updateLoading" | "updateProcess") {
  if (answer.ok) return { [busy]: false, errorNotif: false, successNotif: true };
  return answer.reason === "session"
    ? { [busy]: false }
    : { [busy]: false, errorNotif: true, errorType: null, successNotif: false };
}

/** What it shows of a document that waits for a better network. */
const waits = { updateLoading: false, errorNotif: true, errorType: "offline", successNotif: false } as const;

function tellOutcome(component: EventScreen, answer: Answer<object>) {
  if (answer.ok) tellLater(component, { ...reportOf(answer, "updateLoading"), successType: "EVENT" });
  else if (answer.reason === "refused" && answer.code === 100 && (!component?.tellsNoReason || component.hasClosed))
    tellLater(component, { updateLoading: false, eventResponseCode: 100, eventResponseMsg: answer.detail });
  else if (isJudged(answer) || answer.reason === "session") tellLater(component, reportOf(answer, "updateLoading"));
  else {
    closePopup(component, "loader");
    if (!component?.isBackground) tellLater(component, waits);
  }
}

/** Milliseconds that a document may take, its tries included. */
const patience = 60_000;

/**
 * Sends an appointment document, which waits in the queue until the server has answered it; tells whether it did, be it
 * with a refusal.
 */
export const updateEvent =
  ({ serverUrl, sessionId }: SessionSettings, event: string, component?: EventScreen): Thunk<Promise<boolean>> =>
  (dispatch, getState) => {
    const document: EventRecord = JSON.parse(event);
    const { id } = document;
    const worker = workerOf(getState());
    const older = underWay.get(id);
    const { pausedEvent, replacedEvent } = getState().events;
    const waitedBefore = [...replacedEvent, ...pausedEvent, event];

    const fail = (detail: string) => {
      dispatch(log(` [error] ${detail}`));
      dispatch(getLogUpdateEvent(detail));
    };

    const report = (screen: EventScreen, answer: Answer<object>) => {
      if (workerOf(getState()) === worker) tellOutcome(screen, answer);
    };

    const deliver = async (waiting: string) => {
      const document: EventRecord = JSON.parse(waiting);
      const answer = await dispatch(
        ask({
          name: "updateEvent",
          serverUrl,
          sessionId,
          fields: { event: document },
          tries: 10,
          isWanted: isLatest,
          timeout: patience,
          successStatusOnly: true,
          lines: { refused: "[Velmora Mobile] [error] Connection to updateEvents failed!" },
          onLost: fail,
          concernsWorker: true,
        }),
      );
      if (answer.ok) {
        sessionId = answer.sessionId;
        takenAt.set(id, Date.now());
        dispatch({ ...reportSent(carriedBy(document, stateOf(getState(), worker))), worker });
        dispatch({ ...initPausedEvent(waiting), worker });
      } else {
        if (answer.reason !== "session") fail(answer.detail);
        // What came before the end of an earlier visit is judged with it.
        const refuse = waiting === event ? refusePausedEvent : initPausedEvent;
        if (isJudged(answer)) dispatch({ ...refuse(waiting), worker });
        else dispatch({ ...errorOfflineEvent(true), worker });
      }
      return answer;
    };

    const send = async (): Promise<boolean> => {
      // The server must not get an older document after a newer one, and has no need of what another has replaced.
      if (older && !(await older) && !isLatest()) return false;
      const { replacedEvent } = stateOf(getState(), worker).events;
      const stillWaits = waitedBefore.filter((waiting) => replacedEvent.includes(waiting));
      const answers: Answer<object>[] = [];
      for (const next of [...earlierVisits(stillWaits, document), event])
        if (answers.every(isJudged)) answers.push(await deliver(next));
      const answer = answers.pop()!;
      const isLast = isLatest();
      // A newer document tells the screen what became of the appointment.
      if (isLast) report(component, answer);
      // Told last, for the success of the newest one must not hide that an earlier visit was refused.
      for (const earlier of answers) report(noScreen, earlier);
      if (isLast && isJudged(answer)) {
        // What is sent now would wait for this request, and this for that.
        underWay.delete(id);
        await dispatch(answer.ok ? tellOfVisitUnderWay(document, worker) : goBack(id, worker));
      }
      return isJudged(answer);
    };

    dispatch(savePausedEvent(event));
    const isLatest = () =>
      underWay.get(id) === own &&
      getState().events.pausedEvent.every((queued) => waitedBefore.includes(queued) || documentId(queued) !== id);
    const own = send().finally(() => {
      if (underWay.get(id) === own) underWay.delete(id);
    });
    underWay.set(id, own);
    return own;
  };

/** Shows an appointment as the document tells that waits again after the refusal of a later one, and sends that. */
const goBack =
  (id: string, worker: string): Thunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const { events, settings } = stateOf(getState(), worker);
    const document = events.pausedEvent.find((waiting) => documentId(waiting) === id);
    if (document === undefined) return;
    const color = getStatusColor(JSON.parse(document).status, settings);
    for (const key of keysOf(events, id))
      dispatch({ ...resetEventToPrev(withStatusOf(events.byId[key], document, color), key), worker });
    if (workerOf(getState()) === worker) await dispatch(updateEvent(getState().login, document, noScreen));
  };

/**
 * Sends the visit under way again after the document of another slot: the server has one status for all of them, and would
 * take that one's end for this one's.
 */
const tellOfVisitUnderWay =
  (document: EventRecord, worker: string): Thunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    if (workerOf(getState()) !== worker) return;
    const { events, login } = getState();
    const told = tellsOfVisit(document) ? formatTo(document.achievement?.startAchievedDate) : "";
    const record = visitsOf(events, document.id).find(
      (visit) =>
        visit.slotId && visit.lastChange && isUnderWay(visit) && (visit.achievement?.startAchievedDate ?? "") > told,
    );
    if (!record) return;
    dispatch(sendEvent(recordKey(record)));
    await dispatch(updateEvent(login, formatEventToSend(record), noScreen));
  };

/** Writes the report of a document that was made from a record into every record of the appointment. */
export const writeReport =
  (event: string, record: EventRecord): Thunk =>
  (dispatch, getState) => {
    const document: EventRecord = JSON.parse(event);
    const { events, settings } = getState();
    const comment = document.status === "FINISHED" ? document.achievement?.comment : undefined;
    for (const key of keysOf(events, record.id)) {
      const known = events.byId[key];
      const isToCome = !isFinished(known) && !isUnderWay(known);
      // The server has one comment: the next end that was sent with an older one would take it away, and the next planning
      // may be days off.
      if (comment !== undefined && (isToCome || known.achievement?.comment === undefined))
        dispatch(addComment(key, comment));
      // The record's own changes are in the document; those of another slot are still to be sent.
      dispatch(updateEventData(document, key, key === recordKey(record) ? undefined : settings.detailSetFields));
    }
  };

/** The same for the record that a screen shows. */
export const updateData =
  (event: string, component?: EventScreen): Thunk =>
  (dispatch) => {
    const { event: shown } = (component?.props ?? {}) as { event?: EventRecord };
    if (shown) dispatch(writeReport(event, shown));
  };

/** Sends an appointment document now, or keeps it until the network is back. */
export function fetchUpdateEvents(
  settings: SessionSettings & { isNetworkAvailable: boolean },
  event: string,
  component?: EventScreen,
): Thunk {
  tell(component, { updateLoading: true });
  return (dispatch) => {
    dispatch(updateData(event, component));
    if (settings.isNetworkAvailable) {
      dispatch(updateEvent(settings, event, component));
      return;
    }
    dispatch(savePausedEvent(event));
    dispatch(errorOfflineEvent(true));
    closePopup(component, "loader");
    if (!component?.isBackground) tell(component, waits);
  };
}

/** The appointment documents that the server has not answered. */
export const eventDocuments: RequestQueue<string> = {
  entries: ({ events }) => events.pausedEvent,
  isHeldBack: (document) => underWay.has(documentId(document)),
  send: (document, application) => (dispatch, getState) =>
    dispatch(updateEvent(getState().login, document, application)),
  offline: errorOfflineEvent,
};

/** Accepts or refuses several appointments at once. */
export function fetchEventHandling(
  serverUrl: string,
  sessionId: string,
  ids: readonly string[],
  accept: boolean,
  component?: CallingScreen | null,
): Thunk<Promise<void>> {
  tell(component, { updateProcess: true });
  return async (dispatch) => {
    const closeLoader = () => closePopup(component, "loader");
    const fields = { ids: ids.map(String), accept };
    const answer = await dispatch(ask({ name: "eventHandling", serverUrl, sessionId, fields, onLost: closeLoader }));
    closeLoader();
    if (!answer.ok && answer.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
    tellLater(component, reportOf(answer, "updateProcess"));
  };
}
