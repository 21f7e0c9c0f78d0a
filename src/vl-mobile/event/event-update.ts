import { type Answer, ask } from "requests/ask";
import { type CallingScreen, closePopup, tell, tellLater } from "requests/calling-screen";
import { resend } from "requests/resend";
import type { SessionSettings } from "requests/session";
import { log } from "../settings/settings-actions";
import { keysOf, recordKey } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { RootState, Thunk } from "../store/state";
import {
  errorOfflineEvent,
  getLogUpdateEvent,
  initPausedEvent,
  reportSent,
  savePausedEvent,
  updateEventData,
} from "./event-changes";
import { documentId } from "./event-document";
import { carriedBy } from "./unsent-changes";

/** A screen that shows an appointment has it as its property `event`. */
type EventScreen = (CallingScreen & { readonly props?: object }) | null | undefined;

/** The latest document on its way to the server, by appointment. */
const underWay = new Map<string, EventRecord>();

/** When the server last took a document, by appointment. */
const takenAt = new Map<string, number>();

/** The appointments whose last change the server refused: the phone may still show it, until a whole planning comes. */
export const refused = new Set<string>();

/** The appointments that a planning asked for at this moment may still show as they were before their last change. */
export const changedSince = (moment: number, { events }: RootState): string[] => [
  ...events.pausedEvent.map(documentId),
  ...underWay.keys(),
  ...[...takenAt].filter(([, taken]) => taken > moment).map(([id]) => id),
];

/** What the calling screen shows of an answer; `busy` is its field for a request under way. */
function reportOf(answer: Answer<object>, busy: "updateLoading" | "updateProcess") {
  if (answer.ok) return { [busy]: false, errorNotif: false, successNotif: true };
  return answer.reason === "session" ? { [busy]: false } : { [busy]: false, errorNotif: true, successNotif: false };
}

/** Keeps an appointment document until the network is back. */
const waitForNetwork =
  (event: string, component?: EventScreen): Thunk =>
  (dispatch) => {
    closePopup(component, "loader");
    tell(component, { updateLoading: false, errorNotif: true, errorType: "offline", successNotif: false });
    dispatch(savePausedEvent(event));
    dispatch(errorOfflineEvent(true));
  };

/** Sends an appointment document; tells whether the server answered it, be it with a refusal. */
export const updateEvent =
  ({ serverUrl, sessionId }: SessionSettings, event: string, component?: EventScreen): Thunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const document: EventRecord = JSON.parse(event);
    const queuedOne = () => getState().events.pausedEvent.find((queued) => documentId(queued) === document.id);
    const olderOne = queuedOne();
    const fail = (detail: string) => {
      dispatch(log(` [error] ${detail}`));
      dispatch(getLogUpdateEvent(detail));
    };

    // An older document that is tried again after a newer one would take the server back to the old state.
    const isLatest = () => underWay.get(document.id) === document;
    underWay.set(document.id, document);
    const answer = await dispatch(
      ask({
        name: "updateEvent",
        serverUrl,
        sessionId,
        fields: { event: document },
        tries: 10,
        isWanted: isLatest,
        successStatusOnly: true,
        lines: { refused: "[Velmora Mobile] [error] Connection to updateEvents failed!" },
        onLost: fail,
      }),
    );
    // A newer document tells the screen what became of the change.
    const isReplaced = !isLatest() || ![undefined, olderOne].includes(queuedOne());
    if (isLatest()) underWay.delete(document.id);

    if (answer.ok) {
      takenAt.set(document.id, Date.now());
      refused.delete(document.id);
      dispatch(reportSent(carriedBy(document, getState())));
      // What still waited for the network is older than what the server has now.
      if (olderOne) dispatch(initPausedEvent(olderOne));
      if (!isReplaced) tellLater(component, { ...reportOf(answer, "updateLoading"), successType: "EVENT" });
      return true;
    }
    const isAnswered = answer.reason === "refused" && answer.code !== 10;
    if (answer.reason !== "session") fail(answer.detail);
    if (answer.reason === "refused") refused.add(document.id);
    if (isReplaced) return isAnswered;
    if (answer.reason !== "refused" && !getState().settings.isNetworkAvailable) {
      dispatch(waitForNetwork(event, component));
      return false;
    }
    if (answer.reason === "transfer") closePopup(component, "loader");
    const isInvalid = answer.reason === "refused" && answer.code === 100;
    tellLater(
      component,
      isInvalid
        ? { updateLoading: false, eventResponseCode: 100, eventResponseMsg: answer.detail }
        : reportOf(answer, "updateLoading"),
    );
    return isAnswered;
  };

/** Writes a document's report into every record of the shown appointment. */
export const updateData =
  (event: string, component?: EventScreen): Thunk =>
  (dispatch, getState) => {
    const { event: shown } = (component?.props ?? {}) as { event?: EventRecord };
    if (!shown) return;
    const document: EventRecord = JSON.parse(event);
    const { events, settings } = getState();
    // The shown record's own changes are in the document; those of another slot are still to be sent.
    for (const key of keysOf(events, shown.id))
      dispatch(updateEventData(document, key, key === recordKey(shown) ? undefined : settings.detailSetFields));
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
    if (settings.isNetworkAvailable) dispatch(updateEvent(settings, event, component));
    else dispatch(waitForNetwork(event, component));
  };
}

/** Sends the documents that waited for the network; done when the planning may be downloaded again. */
export const resendPausedEvents =
  (component?: EventScreen): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    dispatch(errorOfflineEvent(false));
    return resend<string>({
      entries: () => getState().events.pausedEvent,
      isHeldBack: (document) => underWay.has(documentId(document)),
      send: (document) => dispatch(updateEvent(getState().login, document, component)),
      remove: (document) => dispatch(initPausedEvent(document)),
      onUnanswered: () => dispatch(errorOfflineEvent(true)),
    });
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
