import { readDateValue } from "bv-react-utils/date-value";
import type { SettingsState } from "../store/settings-types";
import type { RootState } from "../store/state";
import { steady } from "../store/steady";

/** Whether this worker does not want to be located; each worker of a phone has a choice of their own. */
export const isPrivateLife = ({ workerPrivateMode }: Pick<SettingsState, "workerPrivateMode">, workerId: string) =>
  workerPrivateMode[workerId]?.privateLifeMode ?? false;

/** The limits of a search around: the worker's own, else the server's, else the application's. */
export const searchLimits = (settings: SettingsState) => ({
  maxRes: settings.maxRes || settings.searchAroundMaxResults || 20,
  maxTime: settings.maxTime || settings.searchAroundMaxTravelTimeMinutes || 180,
  maxDis: settings.maxDis || settings.searchAroundMaxTravelDistanceKilometers || 300,
});

/** The settings for the screens, without what the phone reports all day long. */
export const screenSettings = steady(({ settings }: RootState) => {
  const { getlog, position, batteryLevel, bvLocationResponse, bvLocationPosStored, bvLocationPosError, ...lasting } =
    settings;
  return lasting;
});

export type ScreenSettings = ReturnType<typeof screenSettings>;

/** Today, or the day of the demonstration. */
export const presentDay = ({ demoMode, demoDate }: Pick<SettingsState, "demoMode" | "demoDate">): Date =>
  // Outside a demonstration `demoDate` is the day of the login, which may lie days back.
  readDateValue(demoMode === false ? undefined : demoDate) ?? new Date();
