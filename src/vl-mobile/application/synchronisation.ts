import { type CallingScreen, openPopup } from "requests/calling-screen";
import type { SessionSettings } from "requests/session";
import { currentLocation } from "router/history";
import { errorOfflinePhoto, resendPausedEvents, uploadPhotos } from "../event/event-actions";
import { downloadPlanning, refreshPlanning } from "../planning/refresh";
import { errorOfflineSitePhoto, uploadSitePhotos } from "../site/site-actions";
import type { AnyAction, RootState, Thunk } from "../store/state";

/** Milliseconds between two refreshes of the planning; the server may name other minutes. */
export const refreshPeriod = (minutes: number | undefined) => (minutes ? minutes * 60_000 : 300_000);

/** Asks for a newer planning while a worker uses the application. */
export const synchronisePlanning =
  (application: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const { login, settings } = getState();
    if (currentLocation().pathname === "/" || !settings.isNetworkAvailable) return;
    if (login.login.isLogged) openPopup(application, "refreshLoader");
    console.log(`[Velmora Mobile] The auto synchronization initiated at ${new Date().toLocaleString()}`);
    dispatch(downloadPlanning(application, true));
  };

interface WaitingPhotos {
  isWaiting(state: RootState): boolean;
  upload(session: SessionSettings, application: CallingScreen): Thunk<Promise<void>>;
  setWaiting(isWaiting: boolean): AnyAction;
}

/** The photos that may wait for the network, in the order of sending. */
const photoQueues: readonly WaitingPhotos[] = [
  { isWaiting: ({ events }) => events.errorPhotoOffline, upload: uploadPhotos, setWaiting: errorOfflinePhoto },
  {
    isWaiting: ({ sites }) => sites.errorSitePhotoOffline,
    upload: uploadSitePhotos,
    setWaiting: errorOfflineSitePhoto,
  },
];

/** Sends what waited for the network; the notices show on the application itself. */
export const sendPaused =
  (application: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    for (const { isWaiting, upload, setWaiting } of photoQueues) {
      if (!isWaiting(state)) continue;
      dispatch(upload(state.login, application));
      dispatch(setWaiting(false));
    }
    if (state.events.errorEventOffline) dispatch(sendEventPaused(application));
  };

const sendEventPaused =
  (application: CallingScreen): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    await dispatch(resendPausedEvents(application));
    if (getState().settings.isNetworkAvailable) await dispatch(refreshPlanning(application));
  };
