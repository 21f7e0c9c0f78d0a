import { LAYERKIND_VECTOR, type LayerConf } from "bv-components/map/layer-types";
import type { ExtentRecord, LonLat, MarkerRecord } from "bv-components/map/map-types";
import type { PositionFix } from "phone/bridge";
import type { EventLocation } from "../../store/event-types";

/** A pin that was tapped. */
export type MarkerPlace = LonLat & { id: string | number };

/** The pin of the worker, whose id is the message that names it. */
export const myPosition = "map.myPosition";

export const placeOf = ({ coords }: PositionFix): LonLat => ({ lon: coords.longitude, lat: coords.latitude });

export const ownMarker = (position: PositionFix): MarkerRecord => ({
  id: myPosition,
  ...placeOf(position),
  color: "blue",
});

/** The box around several places. */
export function extentAround(places: readonly LonLat[]): ExtentRecord {
  const lons = places.map(({ lon }) => lon);
  const lats = places.map(({ lat }) => lat);
  return { lon1: Math.min(...lons), lat1: Math.min(...lats), lon2: Math.max(...lons), lat2: Math.max(...lats) };
}

/** Reads the box of a way: "lon1,lat1;lon2,lat2". */
export function readBounds(bounds: string | null | undefined): ExtentRecord | null {
  const [lon1, lat1, lon2, lat2] = (bounds ?? "").split(/[;,]/).map(Number);
  return bounds ? { lon1, lat1, lon2, lat2 } : null;
}

/** What a way keeps free around it: the map's buttons stand there. */
export const routeMargins = {
  preview: [60, 50, 30, 60],
  full: [110, 115, 100, 35],
};

/** A way, with arrows along it. */
export const routeLayer = (layerId: string, geometry: string | null | undefined): LayerConf => ({
  layerKind: LAYERKIND_VECTOR,
  layerId,
  opacityPercent: 100,
  objectsParams: {
    geometries: geometry ? [geometry] : [],
    style: { strokeWidth: 5, strokeColor: "#3399CC", arrowKind: 1, arrowDistancePx: 50, arrowSizeInPercent: 60 },
  },
});

export const AddressBlock = ({ address, postCode, city }: EventLocation) => (
  <p>
    {address}
    <br />
    {postCode}
    <br />
    {city}
  </p>
);
