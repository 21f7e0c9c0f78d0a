import type { CallingScreen } from "requests/calling-screen";
import { type PhotoKind, uploadQueue } from "requests/photo-queue";
import { downloadPlanning, refreshPlanning } from "requests/planning-refresh";
import { inTurn, resend } from "requests/resend";
import { hasSession } from "requests/session";
import { currentLocation } from "router/history";
import { eventDocuments, eventPhotos } from "../event/event-actions";
import { leadPhotos, refreshLeads, waitingLeads } from "../leads/leads-actions";
import { parcelPhotos } from "../scan/scan-actions";
import { sitePhotos } from "../site/site-actions";
import { isStateReplaced } from "../storage/localStorage";
import type { Dispatch, Thunk } from "../store/state";

/** Milliseconds between two refreshes of the planning; the server may name other minutes. */
export const refreshPeriod = (minutes: number | undefined) => (minutes ? minutes * 60_000 : 300_000);

/** Asks for a newer planning while a worker uses the application, and sends what waits. */
export const synchronisePlanning =
  (application: CallingScreen, sendWaiting: () => void): Thunk =>
  (dispatch, getState) => {
    const { login, settings } = getState();
    if (currentLocation().pathname === "/" || !settings.isNetworkAvailable || isStateReplaced()) return;
    console.log(`[Velmora Mobile] The auto synchronization initiated at ${new Date().toLocaleString()}`);
    dispatch((login.login.isLogged ? refreshPlanning : downloadPlanning)(application, true));
    sendWaiting();
  };

const photos =
  (kind: PhotoKind) =>
  (application: CallingScreen): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!kind.queue(getState()).length) return;
    dispatch(kind.offline(false));
    await dispatch(uploadQueue(kind, getState().login, application));
  };

/** What may wait for the network, in the order of sending. */
const queues = [
  photos(eventPhotos),
  photos(sitePhotos),
  photos(leadPhotos),
  photos(parcelPhotos),
  resend(eventDocuments, refreshPlanning),
  resend(waitingLeads, refreshLeads),
];

/** Gives what sends all that waits; the notices show on the application itself. */
export function waitingSender(application: CallingScreen, dispatch: Dispatch): () => void {
  const canSend: Thunk<boolean> = (_, getState) =>
    hasSession(getState()) && getState().settings.isNetworkAvailable && !isStateReplaced();
  const runs = queues.map((send) =>
    inTurn(async () => {
      if (dispatch(canSend)) await dispatch(send(application));
    }),
  );
  return () => {
    for (const run of runs) run();
  };
}
