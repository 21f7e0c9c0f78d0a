import { isPrivateLife } from "../store/settings-values";
import type { RootState } from "../store/state";
import { steady } from "../store/steady";

/** What the tiles under every map are asked for with. */
const tileSettings = steady(({ settings }: RootState) => ({
  url: settings.mapServer,
  layer: settings.mapLayerName,
  name: settings.mapName,
  style: settings.mapTabName,
  appkey: settings.trackingServerAppKey || undefined,
  apptoken: settings.trackingServerAppToken || undefined,
  useCrossOrigin: false,
}));

/**
 * Only what the maps show, since each change draws them anew. What a request needs is read when it is sent.
 */
export const mapSettings = steady((state: RootState) => ({
  tiles: tileSettings(state),
  privateLifeMode: isPrivateLife(state.settings, state.login.workerId),
  workerId: state.login.workerId,
}));

export type MapSettings = ReturnType<typeof mapSettings>;
