/*
 * Makes the map and the features drawn on it, turning places in degrees into the map's Mercator
 * coordinates on the way in. Geometry records pass through addFeatures, which reads each text,
 * drops those that give no geometry, and styles the rest one by one before they enter the source.
 * The caller owns the map, the source and the circles it gets back.
 */
import Feature from "ol/Feature";
import WKT from "ol/format/WKT";
import type Geometry from "ol/geom/Geometry";
import { circular } from "ol/geom/Polygon";
import OlMap from "ol/Map";
import type VectorSource from "ol/source/Vector";
import Fill from "ol/style/Fill";
import Stroke from "ol/style/Stroke";
import Style from "ol/style/Style";
import View from "ol/View";
import type { GeometryRecord, LonLat } from "./map-types";
import { DEGREES, MERCATOR, toMapPoint } from "./projections";
import { getArrowStyleFunction } from "./styleArrow";

export const PARIS: LonLat = { lon: 2.3488, lat: 48.85341 };
const AREA_COLOR = "rgba(119, 164, 246, 0.87)";

export interface MapOptions extends Partial<LonLat> {
  zoom?: number;
  maxZoom?: number;
  target?: HTMLElement | string;
}

/**
 * Longitude and latitude fall back to Paris separately. A zoom of 0 counts as not given and
 * becomes 3, which is also the lowest zoom the view allows.
 */
export function createMap({ lon = PARIS.lon, lat = PARIS.lat, zoom, maxZoom, target }: MapOptions = {}): OlMap {
  return new OlMap({
    target,
    controls: [],
    view: new View({ center: toMapPoint({ lon, lat }), zoom: zoom || 3, maxZoom: maxZoom || 19, minZoom: 3 }),
  });
}

/** A circle on the ground, its radius in metres. */
export function createCircle({ lon, lat }: LonLat, radius: number): Feature {
  // The circle is a polygon of 128 corners, computed in degrees and then projected, so it keeps
  // its ground radius and looks larger on the map far from the equator.
  const feature = new Feature(circular([lon, lat], radius, 128).transform(DEGREES, MERCATOR));
  feature.setStyle(
    new Style({
      fill: new Fill({ color: "rgba(51, 153, 204, 0.1)" }),
      stroke: new Stroke({ color: "#3399cc", width: 2 }),
      zIndex: 0,
    }),
  );
  return feature;
}

const wktFormat = new WKT();

/** The geometry of a text in degrees, on the map; nothing for a text that cannot be read. */
export function readWkt(wkt: string): Geometry | undefined {
  try {
    return wktFormat.readGeometry(wkt, { dataProjection: DEGREES, featureProjection: MERCATOR });
  } catch {
    return undefined;
  }
}

export function addFeatures(map: OlMap, source: VectorSource, geometries: readonly GeometryRecord[]): void {
  // An empty list from flatMap drops a record with a missing or unreadable text, and the others
  // are still drawn.
  const features = geometries.flatMap((record) => {
    const geometry = record.wkt ? readWkt(record.wkt) : undefined;
    return geometry ? [geometryFeature(map, geometry, record)] : [];
  });
  if (features.length) source.addFeatures(features);
}

function geometryFeature(map: OlMap, geometry: Geometry, record: GeometryRecord): Feature {
  const { id, externalId, fieldValues, strokeColor = AREA_COLOR, strokeWidth = 5, fillColor = AREA_COLOR } = record;
  // The id becomes an ordinary property: get("id") finds it, but the source's getFeatureById does
  // not.
  const feature = new Feature({ geometry, id });
  if (externalId) feature.set("externalId", externalId);
  if (fieldValues) feature.set("fieldValues", fieldValues);
  const style = new Style({
    stroke: new Stroke({ color: strokeColor, width: strokeWidth }),
    fill: new Fill({ color: fillColor }),
    zIndex: 0,
  });
  // strokeWidth is passed again after the record so that the arrows get the default of 5 where the
  // record has none. An arrowKind of 0 gives the plain style.
  feature.setStyle(record.arrowKind ? getArrowStyleFunction(map, style, { ...record, strokeWidth }) : style);
  return feature;
}
