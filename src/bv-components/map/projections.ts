import { fromLonLat } from "ol/proj";
import type { LonLat } from "./map-types";

/** What records carry, and what the map works in. */
export const DEGREES = "EPSG:4326";
export const MERCATOR = "EPSG:3857";

export const toMapPoint = ({ lon, lat }: LonLat) => fromLonLat([lon, lat]);
