import { readDateValue } from "bv-react-utils/date-value";
import { lookUp } from "bv-react-utils/patterns";
import type { BackgroundFix, BackgroundPositionConfig, BackgroundUpload } from "phone/bridge";
import { isPhone, phoneBridge } from "phone/phone";
import type { StringTable, Thunk } from "../application/state";
import { LogBuffer } from "./log-buffer";
import type { DateValue, DetailSetFields, ServerConfiguration, SettingsState } from "./settings-types";
import {
  fetchBvLocation,
  highTrackingConfig,
  isUsableDevice,
  setConfigBglocation,
  type TrackingConfig,
  workerPositionConfig,
} from "./tracking-service";

export { enableBgGeo, fetchBvLocation, getCurrentPosition, setConfigBglocation } from "./tracking-service";

type TrackingSettings = Pick<
  SettingsState,
  "trackingServer" | "trackingServerAppKey" | "trackingServerAppToken" | "trackingServerTokenValidity" | "deviceId"
>;

interface SavedSettings extends Pick<SettingsState, "privateLifeMode" | "serverUrl" | "maxDis" | "maxTime" | "maxRes"> {
  workerId: string;
}

export type SettingsAction =
  | {
      type: "SETTINGS_INIT";
      params: {
        settings: ServerConfiguration;
        detailSetFields: { detailSetFields: DetailSetFields[] };
        apply: { name?: string };
      };
    }
  | { type: "SETTINGS_SAVE"; params: SavedSettings }
  | { type: "TRACKING_SETTINGS_SAVE"; params: TrackingSettings }
  | { type: "GEOLOCATION_POSITION_SAVE"; params: { position: BackgroundFix } }
  | { type: "UPDATE_BATTERY_LEVEL"; params: { lvl: number } }
  | { type: "UPDATE_NETWORK_AVAILABILITY"; params: { bool: boolean } }
  | { type: "BVLOCATION_RESPONSE"; params: { response: number } }
  | { type: "BV_GETLOCATION"; params: { location: { latitude: number; longitude: number } } }
  | { type: "BV_GETLOCATION_ERROR"; params: { error: unknown } }
  | { type: "BVLOCATIONRESPONSE_SAVE"; params: { bvLocationResStored: BackgroundUpload | null } }
  | { type: "LOG"; params: { getlog: string } }
  | { type: "TRACKING_DURATION"; params: DateValue };

/** Lays a server configuration, and what the application knows itself, over the present settings. */
export const initSettings = (
  settings: ServerConfiguration,
  detailSetFields: { detailSetFields: DetailSetFields[] },
  apply: { name?: string },
): SettingsAction => ({ type: "SETTINGS_INIT", params: { settings, detailSetFields, apply } });

export const saveSettings = (
  privateLifeMode: boolean,
  serverUrl: string,
  workerId: string,
  maxDis: number | null,
  maxTime: number | null,
  maxRes: number | null,
): SettingsAction => ({
  type: "SETTINGS_SAVE",
  params: { privateLifeMode, serverUrl, workerId, maxDis, maxTime, maxRes },
});

export const trackingSettingsSave = (
  trackingServer: string,
  trackingServerAppKey: string,
  trackingServerAppToken: string,
  trackingServerTokenValidity: number | "",
  deviceId: string,
): SettingsAction => ({
  type: "TRACKING_SETTINGS_SAVE",
  params: { trackingServer, trackingServerAppKey, trackingServerAppToken, trackingServerTokenValidity, deviceId },
});

export const saveGeolocationPosition = (position: BackgroundFix): SettingsAction => ({
  type: "GEOLOCATION_POSITION_SAVE",
  params: { position },
});
export const updateBatteryLevel = (lvl: number): SettingsAction => ({ type: "UPDATE_BATTERY_LEVEL", params: { lvl } });
export const updateNetworkAvailability = (bool: boolean): SettingsAction => ({
  type: "UPDATE_NETWORK_AVAILABILITY",
  params: { bool },
});

export const bvLocatioRespone = (response: number): SettingsAction => ({
  type: "BVLOCATION_RESPONSE",
  params: { response },
});
export const bvGetLocation = (location: { latitude: number; longitude: number }): SettingsAction => ({
  type: "BV_GETLOCATION",
  params: { location },
});
export const bvGetLocationError = (error: unknown): SettingsAction => ({
  type: "BV_GETLOCATION_ERROR",
  params: { error },
});
/** Nothing: the reply has been shown. */
export const bvLocationResponseSave = (bvLocationResStored: BackgroundUpload | null): SettingsAction => ({
  type: "BVLOCATIONRESPONSE_SAVE",
  params: { bvLocationResStored },
});
export const getTrackingDuration = (trackingDuration: DateValue): SettingsAction => ({
  type: "TRACKING_DURATION",
  params: trackingDuration,
});

const logBuffer = new LogBuffer();

/** Writes a line, or a printed record, to the console and to the in-app log. */
export const log =
  (value: unknown): Thunk =>
  (dispatch) => {
    console.log(value);
    logBuffer.add(value);
    dispatch({ type: "LOG", params: { getlog: logBuffer.retrieve() } } satisfies SettingsAction);
  };

/** The settings keep the old text until the next entry. */
export const clearlog = (): Thunk => () => logBuffer.clear();

/** Offers the log as a file; only a desktop browser can take it. */
export const downloadlog = (): Thunk => () => {
  const link = document.createElement("a");
  link.href = `data:text/plain;charset=utf-8,${encodeURIComponent(logBuffer.retrieve())}`;
  link.download = "velmora-mobile-log.txt";
  link.target = "_blank";
  document.body.append(link);
  link.click();
  link.remove();
};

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
      .then(({ enabled }) => (enabled ? undefined : service.start()))
      .catch((failure) => console.error("[Velmora Mobile] Background positions:", failure));
  };

/** Lets the phone report its positions to the application server. */
export const setUpdateWorkerPosition = (serverUrl: string, sessionId: string): Thunk =>
  startTracking(workerPositionConfig(serverUrl, sessionId));

/** Asks for a new tracking token; without one the service keeps the token it has. */
const renewToken = (): Thunk => (_dispatch, getState) => {
  const { trackingServer, trackingServerAppKey, trackingServerAppToken } = getState().settings;
  fetchBvLocation(trackingServer, trackingServerAppKey, trackingServerAppToken).then(setConfigBglocation, () => {});
};

/** Renews the tracking token a minute before its time is over. */
const renewTokenWhenDue = (): Thunk => (dispatch, getState) => {
  const { trackingServerTokenValidity: validity, trackingDuration } = getState().settings;
  const now = new Date();
  const age = now.getTime() - (readDateValue(trackingDuration)?.getTime() ?? 0);
  if (typeof validity !== "number" || age <= (validity - 1) * 60_000) return;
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
          dispatch(bvLocationResponseSave(upload));
          // The reply's text may repeat the token that was refused.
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
