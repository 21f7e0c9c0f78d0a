import { readDateValue } from "bv-react-utils/date-value";
import { lookUp } from "bv-react-utils/patterns";
import type { BackgroundFix, BackgroundPositionConfig, BackgroundUpload } from "phone/bridge";
import { isPhone, phoneBridge } from "phone/phone";
import type { ServerConfiguration } from "../store/settings-types";
import { isPrivateLife } from "../store/settings-values";
import type { StringTable, Thunk } from "../store/state";
import {
  bvGetLocation,
  bvGetLocationError,
  bvLocationResponseSave,
  bvLocatioRespone,
  getTrackingDuration,
  log,
  saveGeolocationPosition,
  trackingSettingsSave,
} from "./settings-changes";
import {
  fetchBvLocation,
  highTrackingConfig,
  isUsableDevice,
  sendLastPosition,
  setConfigBglocation,
  type TrackingConfig,
  tellConsole,
  workerPositionConfig,
} from "./tracking-service";

/** The service fills the braces. */
const rationale = (strings: StringTable | null): BackgroundPositionConfig["rationale"] => {
  const text = (key: string, fallback: string) => lookUp(strings ?? undefined, key) || fallback;
  return {
    title: text(
      "background.access.title",
      "Allow {applicationName} to access to this device's location in the background?",
    ),
    message: text(
      "background.access.message",
      "Background location tracking is required to display your location on a map and for search around features, please enable {backgroundPermissionOptionLabel} location permission",
    ),
    accept: text("background.access.option", "Change to {backgroundPermissionOptionLabel}"),
    refuse: text("settings.buttonCancel", "Cancel"),
  };
};

/** What the high-tracking mode does with a report, beside counting it. */
interface Listeners {
  uploaded?(upload: BackgroundUpload): void;
  located?(position: BackgroundFix): void;
  failed?(error: unknown): void;
}

let stopListening = () => {};

const startTracking =
  (config: TrackingConfig, { uploaded, located, failed }: Listeners = {}): Thunk =>
  (dispatch, getState) => {
    const service = phoneBridge()?.backgroundPosition;
    if (!service || !isPhone()) return;
    stopListening();
    const removers = [
      service.onHttp((upload) => {
        dispatch(bvLocatioRespone(upload.status));
        uploaded?.(upload);
      }),
      service.onLocation(
        (position) => {
          const { latitude, longitude } = position.coords;
          dispatch(bvGetLocation({ latitude, longitude }));
          located?.(position);
        },
        (error) => {
          dispatch(bvGetLocationError(error));
          failed?.(error);
        },
      ),
    ];
    stopListening = () => {
      for (const remove of removers) remove();
    };
    service
      .ready({ ...config, rationale: rationale(getState().app.usedStrings) })
      .then(({ enabled }) => {
        const { login, settings } = getState();
        // A private worker may send a single position, but is not followed after it.
        if (isPrivateLife(settings, login.workerId)) return sendLastPosition(settings.trackingServer);
        return enabled ? undefined : service.start();
      })
      .catch(tellConsole);
  };

/** Lets the phone report its positions to the application server. */
export const setUpdateWorkerPosition = (serverUrl: string, sessionId: string): Thunk =>
  startTracking(workerPositionConfig(serverUrl, sessionId));

/** Asks for a new tracking token; without one the service keeps the token it has. */
const renewToken = (): Thunk => (_dispatch, getState) => {
  const { trackingServer, trackingServerAppKey, trackingServerAppToken } = getState().settings;
  fetchBvLocation(trackingServer, trackingServerAppKey, trackingServerAppToken).then(setConfigBglocation, () => {});
};

/**
 * Renews the tracking token a minute before its time is over. `unnamedValidity` are the minutes of a token whose time the
 * server does not name.
 */
export const renewTokenWhenDue =
  (unnamedValidity = Number.POSITIVE_INFINITY): Thunk =>
  (dispatch, getState) => {
    const { trackingServerTokenValidity, trackingDuration } = getState().settings;
    const validity = typeof trackingServerTokenValidity === "number" ? trackingServerTokenValidity : unnamedValidity;
    const now = new Date();
    const age = now.getTime() - (readDateValue(trackingDuration)?.getTime() ?? 0);
    if (age <= (validity - 1) * 60_000) return;
    dispatch(renewToken());
    dispatch(log(`RENEW TOKEN${now}`));
    dispatch(getTrackingDuration(now.getTime()));
  };

/** Lets the phone report its positions to the tracking server. */
export const setConfigHighTracking =
  (serverURL: string, token: string, deviceId: string): Thunk =>
  (dispatch) => {
    if (!isUsableDevice(deviceId) || !isPhone()) return;
    dispatch(renewTokenWhenDue());
    dispatch(
      startTracking(highTrackingConfig(serverURL, token, deviceId), {
        uploaded(upload) {
          const { success, status } = upload;
          if (!success && status === 401) dispatch(renewToken());
          // The reply's text may repeat the token that was refused, so it is neither kept nor logged.
          dispatch(bvLocationResponseSave({ success, status }));
          dispatch(log(`[onHttp] ${JSON.stringify({ success, status })}`));
        },
        located(position) {
          dispatch(saveGeolocationPosition(position));
          dispatch(log(`[onLocation] success: ${JSON.stringify(position)}`));
        },
        failed: (error) => dispatch(log(`[onLocation] ERROR: ${JSON.stringify(error)}`)),
      }),
    );
  };

/** Starts the reports of the phone's positions: to the tracking server when the configuration names one. */
export const setGeolocation =
  (url: string, config: ServerConfiguration, { deviceId, sessionId }: { deviceId: string; sessionId: string }): Thunk =>
  (dispatch) => {
    const { trackingServer, trackingServerAppKey, trackingServerAppToken, trackingServerTokenValidity } = config;
    if (!trackingServer || !trackingServerAppKey || !trackingServerAppToken) {
      dispatch(setUpdateWorkerPosition(url, sessionId));
      dispatch(log("[Velmora Mobile] [info]  Parameters about BV_LOCATION missing so it is not initialized"));
      return;
    }
    dispatch(
      trackingSettingsSave(
        trackingServer,
        trackingServerAppKey,
        trackingServerAppToken,
        trackingServerTokenValidity ?? "",
        deviceId,
      ),
    );
    fetchBvLocation(trackingServer, trackingServerAppKey, trackingServerAppToken).then(
      (token) => dispatch(setConfigHighTracking(trackingServer, token, deviceId)),
      () => {},
    );
  };
