/*
 * Defines the actions that change the settings, with a creator for each, and the thunks that run
 * the in-app log. The creators only wrap their arguments in a typed object; the new state is
 * worked out by the settings reducer. The log works differently: its text lives in one LogBuffer
 * shared by the whole module, and each logged value also puts a full copy of the text into the
 * store. Clearing and downloading work on the buffer alone and dispatch nothing.
 */
import type { BackgroundFix, BackgroundUpload } from "phone/bridge";
import type { DateValue, DetailSetFields, ServerConfiguration, SettingsState } from "../store/settings-types";
import type { Thunk } from "../store/state";
import { LogBuffer } from "./log-buffer";

type TrackingSettings = Pick<
  SettingsState,
  "trackingServer" | "trackingServerAppKey" | "trackingServerAppToken" | "trackingServerTokenValidity" | "deviceId"
>;

/**
 * The worker's id travels with the values because private mode is remembered per worker: on a
 * shared phone, a save by one must not change the mode of another.
 */
interface SavedSettings extends Pick<SettingsState, "privateLifeMode" | "serverUrl" | "maxDis" | "maxTime" | "maxRes"> {
  workerId: string;
}

/**
 * The type field tells the members apart, so a reducer that switches on it gets the matching
 * params. A new action needs a member here before a creator can return it.
 */
export type SettingsAction =
  | {
      type: "SETTINGS_INIT";
      params: {
        settings: ServerConfiguration;
        detailSetFields: { detailSetFields: DetailSetFields[] };
        /**
         * Values the application knows itself win over the server's: a configuration named "other"
         * with apply { name: "vlmobile" } ends as "vlmobile".
         */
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

/**
 * A limit of null means that the worker has made no choice of their own, and searchLimits then
 * falls back to the configured value.
 */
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

/**
 * Carries the whole fix, of which the state keeps only the last one; bvGetLocation instead adds a
 * bare coordinate to a list.
 */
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
/**
 * The list that these build up is capped: after 3001 positions the oldest is gone and 3000 remain.
 */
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
/**
 * The date value is itself the params object, not wrapped under a name as in the other creators.
 */
export const getTrackingDuration = (trackingDuration: DateValue): SettingsAction => ({
  type: "TRACKING_DURATION",
  params: trackingDuration,
});

/**
 * One buffer for the module, so its session starts when the module is first loaded and entries
 * from all callers end up in one text.
 */
const logBuffer = new LogBuffer();

/** Writes a line, or a printed record, to the console and to the in-app log. */
export const log =
  (value: unknown): Thunk =>
  (dispatch) => {
    console.log(value);
    logBuffer.add(value);
    // Must come after the add, or the store would miss the newest entry. A null value adds no
    // line, but the text is still refreshed with a new footer.
    dispatch({ type: "LOG", params: { getlog: logBuffer.retrieve() } } satisfies SettingsAction);
  };

/** The settings keep the old text until the next entry. */
export const clearlog = (): Thunk => () => logBuffer.clear();

/** Offers the log as a file; only a desktop browser can take it. */
export const downloadlog = (): Thunk => () => {
  const link = document.createElement("a");
  // Encoding keeps line breaks, # and % intact, which would otherwise be lost or misread in a data
  // URL.
  link.href = `data:text/plain;charset=utf-8,${encodeURIComponent(logBuffer.retrieve())}`;
  link.download = "velmora-mobile-log.txt";
  link.target = "_blank";
  document.body.append(link);
  link.click();
  link.remove();
};
