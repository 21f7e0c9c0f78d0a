/*
 * Measures on the map: boxes around markers, scales, distances on the ground, and the tooltip with
 * a circle's radius during drawing. Coordinates from shapes are turned back into degrees before
 * measuring, since lengths in Mercator units grow with latitude. The tooltip lives in a module
 * variable shared by all maps, so createMeasureTooltip must run before drawRadius has any effect,
 * and removeRadiusTooltip ends it.
 */
import { formatMessage } from "bv-react-utils/format";
import type Circle from "ol/geom/Circle";
import type SimpleGeometry from "ol/geom/SimpleGeometry";
import type OlMap from "ol/Map";
import Overlay from "ol/Overlay";
import { transform } from "ol/proj";
import distances from "../i18n/selectLayer";
import type { ExtentRecord, LonLat } from "./map-types";
import { DEGREES } from "./projections";

const INCHES_PER_UNIT: Record<string, number> = { m: 39.37, dd: 4374754 };
/** A pixel measures 0.28 mm. */
const DOTS_PER_INCH = 25.4 / 0.28;
const EARTH_RADIUS = 6378137;
const METRES_PER_MILE_THOUSANDTH = 1.60934;

export type FormatRadius = (value: number) => string | number;

/** The box around the markers; those at (-1, -1) and (0, 0) have no real place. */
export function computeMapExtent(markers: readonly LonLat[]): ExtentRecord | undefined {
  // Only the exact pairs are dropped: a marker at longitude 0 and latitude 51 stays.
  const placed = markers.filter(({ lon, lat }) => !(lon === lat && (lon === -1 || lon === 0)));
  if (!placed.length) return undefined;
  // The start values lie outside all valid degrees and are inverted, so the first marker replaces
  // all four.
  const extent = { lon1: 360, lat1: 360, lon2: -360, lat2: -360 };
  for (const { lon, lat } of placed) {
    extent.lon1 = Math.min(extent.lon1, lon);
    extent.lat1 = Math.min(extent.lat1, lat);
    extent.lon2 = Math.max(extent.lon2, lon);
    extent.lat2 = Math.max(extent.lat2, lat);
  }
  return extent;
}

/** The map's scale at a resolution, as a fraction: 0.00004 for 1:25,000. */
export function getScaleFromResolution(map: OlMap, resolution: number): number {
  const inches = INCHES_PER_UNIT[map.getView().getProjection().getUnits()];
  // At one metre per pixel this is 1 / (39.37 × 90.71), about 0.00028 or 1:3571. A unit missing
  // from the table gives 0 instead of a division by undefined.
  return inches ? 1 / (inches * DOTS_PER_INCH * resolution) : 0;
}

/** Metres between two places in degrees. */
export function haversineDistance(lon1: number, lat1: number, lon2: number, lat2: number): number {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const a =
    Math.sin(radians(lat2 - lat1) / 2) ** 2 +
    Math.cos(radians(lat1)) * Math.cos(radians(lat2)) * Math.sin(radians(lon2 - lon1) / 2) ** 2;
  // The haversine formula on a sphere; atan2 keeps its precision for places that are very close
  // together.
  return EARTH_RADIUS * 2 * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a));
}

/** The distance between a shape's first and last coordinates, for a circle its radius, as a text; 0 for none. */
export function getBestLength(
  shape: SimpleGeometry,
  map: OlMap,
  formatRadius: FormatRadius = String,
  useMiles = false,
): string | 0 {
  const [[lon1, lat1], [lon2, lat2]] = [shape.getFirstCoordinate(), shape.getLastCoordinate()].map((point) =>
    transform(point, map.getView().getProjection(), DEGREES),
  );
  const distance = haversineDistance(lon1, lat1, lon2, lat2) / (useMiles ? METRES_PER_MILE_THOUSANDTH : 1);
  // Catches NaN as well as 0, so callers can test the result as a plain condition.
  if (!distance) return 0;
  const isLong = distance > 100;
  // Two decimals are kept after the unit is chosen: 1234.567 m becomes 1.234567 and then 1.23,
  // while exactly 100 m still counts as short.
  const value = Math.round((isLong ? distance / 1000 : distance) * 100) / 100;
  const pattern = distances[useMiles ? (isLong ? "dist.mi" : "dist.ft") : isLong ? "dist.km" : "dist.m"];
  return formatMessage(pattern, { value: formatRadius(value) });
}

let tooltip: { element: HTMLElement; overlay: Overlay } | undefined;

/** Makes the tooltip that shows the radius of the circle being drawn; there is one at a time. */
export function createMeasureTooltip(map: OlMap): void {
  // Taking the old tooltip away first keeps its overlay from staying on a map with no reference
  // left to remove it.
  removeRadiusTooltip();
  const element = document.createElement("div");
  element.className = "selectLayer tooltip tooltip-measure";
  const overlay = new Overlay({ element, offset: [0, -15], positioning: "bottom-center" });
  map.addOverlay(overlay);
  tooltip = { element, overlay };
}

export function drawRadius(
  { target: circle }: { target: Circle },
  map: OlMap,
  formatRadius?: FormatRadius,
  useMiles?: boolean,
): void {
  if (!tooltip) return;
  const text = getBestLength(circle, map, formatRadius, useMiles);
  tooltip.element.textContent = text || "";
  // A circle's first coordinate is its centre, so the tooltip stays there while the radius grows.
  // At radius 0 the text is emptied and the position left as it was.
  if (text) tooltip.overlay.setPosition(circle.getFirstCoordinate());
}

export function removeRadiusTooltip(): void {
  // Does nothing when there is no tooltip, so it can be called at any time and more than once.
  tooltip?.overlay.getMap()?.removeOverlay(tooltip.overlay);
  tooltip = undefined;
}
