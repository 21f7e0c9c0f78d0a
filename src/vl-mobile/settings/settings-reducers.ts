import type { LoginAction } from "../store/login-types";
import { tableReducer } from "../store/reducer-table";
import type { SettingsState } from "../store/settings-types";
import type { SettingsAction } from "./settings-changes";

export const initialSettingsState: SettingsState = {
  privateLifeMode: false,
  workerPrivateMode: {},
  maxDis: null,
  maxTime: null,
  maxRes: null,
  serverUrl: "",
  isNetworkAvailable: true,
  position: {
    coords: {
      latitude: null,
      longitude: null,
      altitude: null,
      accuracy: null,
      altitudeAccuracy: null,
      heading: null,
      speed: null,
    },
  },
  trackingServer: "",
  trackingServerAppKey: "",
  trackingServerAppToken: "",
  trackingServerTokenValidity: "",
  deviceId: "",
  bvLocationResponse: [],
  bvLocationPosStored: [],
  bvLocationPosError: [],
  bvLocationResStored: null,
  trackingDuration: null,
  hasSplashScreen: false,
  getlog: "",
};

/** These lists are saved with the state, and a phone reports positions all day. */
const mostReports = 3000;
const withReport = <Report>(reports: readonly Report[], report: Report) => [...reports, report].slice(-mostReports);

export const settingsReduce = tableReducer<
  SettingsState,
  SettingsAction | Extract<LoginAction, { type: "APP_LOGGED" }>
>(initialSettingsState, {
  APP_LOGGED: (current, { serverUrl, sessionId, workerId, userName }) => ({
    ...current,
    serverUrl,
    sessionId,
    workerId,
    userName,
  }),
  SETTINGS_INIT: (current, { settings, detailSetFields, apply }) => ({
    ...current,
    ...settings,
    ...detailSetFields,
    ...apply,
    hasSplashScreen: Object.keys(settings.splashScreen ?? {}).length > 0,
  }),
  SETTINGS_SAVE: ({ workerPrivateMode, ...current }, { workerId, ...saved }) => ({
    ...current,
    ...saved,
    workerPrivateMode: { ...workerPrivateMode, [workerId]: { privateLifeMode: saved.privateLifeMode } },
  }),
  TRACKING_SETTINGS_SAVE: (current, tracking) => ({ ...current, ...tracking }),
  GEOLOCATION_POSITION_SAVE: (current, { position }) => {
    const { latitude, longitude, altitude, accuracy, altitudeAccuracy, heading, speed } = position.coords;
    return {
      ...current,
      position: {
        coords: { latitude, longitude, altitude, accuracy, altitudeAccuracy, heading, speed },
        timestamp: position.timestamp,
        batteryLevel: position.battery?.level,
        gpsStatus: position.extras?.gpsstatus,
      },
    };
  },
  UPDATE_BATTERY_LEVEL: (current, { lvl }) => ({ ...current, batteryLevel: lvl }),
  UPDATE_NETWORK_AVAILABILITY: (current, { bool }) => ({ ...current, isNetworkAvailable: bool }),
  BVLOCATION_RESPONSE: (current, { response }) => ({
    ...current,
    bvLocationResponse: withReport(current.bvLocationResponse, response),
  }),
  BV_GETLOCATION: (current, { location }) => ({
    ...current,
    bvLocationPosStored: withReport(current.bvLocationPosStored, location),
  }),
  BV_GETLOCATION_ERROR: (current, { error }) => ({
    ...current,
    bvLocationPosError: withReport(current.bvLocationPosError, error),
  }),
  BVLOCATIONRESPONSE_SAVE: (current, { bvLocationResStored }) => ({ ...current, bvLocationResStored }),
  LOG: (current, { getlog }) => ({ ...current, getlog }),
  TRACKING_DURATION: (current, trackingDuration) => ({ ...current, trackingDuration }),
});

export default settingsReduce;
