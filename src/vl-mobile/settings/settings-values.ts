import type { SettingsState } from "./settings-types";

/** Whether this worker does not want to be located; each worker of a phone has a choice of their own. */
export const isPrivateLife = ({ workerPrivateMode }: Pick<SettingsState, "workerPrivateMode">, workerId: string) =>
  workerPrivateMode[workerId]?.privateLifeMode ?? false;

/** The limits of a search around: the worker's own, else the server's, else the application's. */
export const searchLimits = (settings: SettingsState) => ({
  maxRes: settings.maxRes || settings.searchAroundMaxResults || 20,
  maxTime: settings.maxTime || settings.searchAroundMaxTravelTimeMinutes || 180,
  maxDis: settings.maxDis || settings.searchAroundMaxTravelDistanceKilometers || 300,
});
