import { LAYERKIND_VECTOR, type LayerConf } from "bv-components/map/layer-types";
import type { ExtentRecord, LonLat, MarkerRecord } from "bv-components/map/map-types";
import type { PositionFix } from "phone/bridge";
import { streetOf } from "../../store/event-records";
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

/** In degrees. A view of less than a few streets has no name in it that the worker knows. */
const LEAST_EXTENT = 0.003;

function ends(degrees: readonly number[]) {
  const [first, last] = [Math.min(...degrees), Math.max(...degrees)];
  const margin = Math.max(0, LEAST_EXTENT - (last - first)) / 2;
  return [first - margin, last + margin];
}

/** The box around several places, which may all be one. */
export function extentAround(places: readonly LonLat[]): ExtentRecord {
  const [lon1, lon2] = ends(places.map(({ lon }) => lon));
  const [lat1, lat2] = ends(places.map(({ lat }) => lat));
  return { lon1, lat1, lon2, lat2 };
}

/** Two corners of the box around a way: "lon1,lat1;lon2,lat2". Nothing for a text that does not name both. */
export function readBounds(bounds: string | null | undefined): LonLat[] {
  const [lon1, lat1, lon2, lat2, ...rest] = (bounds ?? "").split(/[;,]/).map(Number.parseFloat);
  const isRead = !rest.length && [lon1, lat1, lon2, lat2].every(Number.isFinite);
  return isRead
    ? [
        { lon: lon1, lat: lat1 },
        { lon: lon2, lat: lat2 },
      ]
    : [];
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

export const AddressBlock = ({ postCode, city, ...street }: EventLocation) => (
  <p>
    {streetOf(street)}
    <br />
    {postCode}
    <br />
    {city}
  </p>
);
