import Brevalis from "bv-components/map/layer/Brevalis";
import type OlMap from "ol/Map";
import { useEffect } from "react";

/** The tiles that this server draws. */
export const ground = <Brevalis url={`${location.origin}/wmts`} appkey="key" apptoken="token" useCrossOrigin={false} />;

/** Marks the map once all of it is drawn, for tests that tap it. */
export function Ready({ map }: { map?: OlMap }) {
  useEffect(() => {
    map?.once("rendercomplete", () => map.getViewport()?.classList.add("ready"));
  }, [map]);
  return null;
}
