/*
 * Runs real action creators through the settings reducer and checks the resulting state, partly
 * through the helpers isPrivateLife and searchLimits that read it. The cases fix how
 * configurations are layered, how values are kept per worker, and how much of the position history
 * is stored.
 */
import { expect, test } from "vitest";
import { isPrivateLife, searchLimits } from "../store/settings-values";
import {
  bvGetLocation,
  initSettings,
  type SettingsAction,
  saveGeolocationPosition,
  saveSettings,
} from "./settings-actions";
import { initialSettingsState, settingsReduce } from "./settings-reducers";

/**
 * Replays the actions in order, starting from the initial state.
 */
const after = (...actions: SettingsAction[]) => actions.reduce(settingsReduce, initialSettingsState);

test("a configuration is laid over the earlier one, and the application's own values over both", () => {
  const configured = { canAskMissions: true, splashScreen: { title: "News" }, name: "other" };
  const first = after(initSettings(configured, { detailSetFields: [] }, { name: "vlmobile" }));
  expect(first).toMatchObject({ canAskMissions: true, hasSplashScreen: true, name: "vlmobile" });
  // The second configuration doesn't mention canAskMissions, which survives; hasSplashScreen is
  // worked out afresh each time and falls back to false.
  const next = settingsReduce(first, initSettings({ canViewSites: true }, { detailSetFields: [] }, {}));
  expect(next).toMatchObject({ canAskMissions: true, canViewSites: true, hasSplashScreen: false, name: "vlmobile" });
});

test("each worker of a phone has a private life of their own", () => {
  const settings = after(saveSettings(true, "http://x/", "A", 0, 30, null), saveSettings(false, "", "B", 0, 30, null));
  // Worker C has never saved anything. The id "constructor" exists on every plain object, so a
  // careless lookup would find an inherited value instead of false.
  expect(["A", "B", "C", "constructor"].map((id) => isPrivateLife(settings, id))).toEqual([true, false, false, false]);
  const limits = { searchAroundMaxTravelDistanceKilometers: 50, searchAroundMaxTravelTimeMinutes: 60 };
  // The saved 30 minutes win over the configured 60, the saved 0 km gives way to 50, and the null
  // number of results ends at 20.
  expect(searchLimits({ ...settings, ...limits })).toEqual({ maxRes: 20, maxTime: 30, maxDis: 50 });
});

test("the last position is kept whole, and of all positions the newest", () => {
  const coords = { latitude: 1, longitude: 2, altitude: 3, accuracy: 4, altitudeAccuracy: 5, heading: 6, speed: 7 };
  const fix = { coords, timestamp: "t", battery: { level: 0.5 } };
  expect(after(saveGeolocationPosition(fix)).position).toEqual({ coords, timestamp: "t", batteryLevel: 0.5 });
  // Latitudes run from 0 to 3000, one more than is kept, so the entry with latitude 0 is dropped
  // and 1 comes first.
  const day = Array.from({ length: 3001 }, (_, latitude) => bvGetLocation({ latitude, longitude: 0 }));
  const { bvLocationPosStored } = after(...day);
  expect([bvLocationPosStored.length, bvLocationPosStored[0].latitude]).toEqual([3000, 1]);
});
