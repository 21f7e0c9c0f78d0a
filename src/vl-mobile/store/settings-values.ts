import type { SettingsState } from "./settings-types";
import type { RootState } from "./state";
import { steady } from "./steady";

/** Whether this worker does not want to be located; each worker of a phone has a choice of their own. */
export const isPrivateLife = ({ workerPrivateMode }: Pick<SettingsState, "workerPrivateMode">, workerId: string) =>
  workerPrivateMode[workerId]?.privateLifeMode ?? false;

/** The limits of a search around: the worker's own, else the server's, else the application's. */
export const searchLimits = (settings: SettingsState) => ({
  maxRes: settings.maxRes || settings.searchAroundMaxResults || 20,
  maxTime: settings.maxTime || settings.searchAroundMaxTravelTimeMinutes || 180,
  maxDis: settings.maxDis || settings.searchAroundMaxTravelDistanceKilometers || 300,
});

/** These limits, as every search around sends them. */
export const writeLimits = (maxResults: number, maxTime: number, maxDis: number) => ({
  maxResults: String(maxResults),
  maxTravelTimeMinutes: String(maxTime),
  maxTravelDistanceKilometer: String(maxDis),
});

/** The settings for the screens, without what the phone reports all day long. */
export const screenSettings = steady(({ settings }: RootState) => {
  const { getlog, position, batteryLevel, bvLocationResponse, bvLocationPosStored, bvLocationPosError, ...lasting } =
    settings;
  return lasting;
});

export type ScreenSettings = ReturnType<typeof screenSettings>;
