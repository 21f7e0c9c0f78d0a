/*
 * Geometries in WKT or GeoJSON become OpenLayers features in map coordinates. Plain ones come
 * first and carry no style of their own, then those of the styled groups. What cannot be read is
 * left out without a message.
 */
import Feature from "ol/Feature";
import GeoJSON from "ol/format/GeoJSON";
import type OlMap from "ol/Map";
import { styleToOlStyle } from "./layer-styles";
import { LAYERKIND_HEATMAP, type LayerConf, type LayerGeometry, type StyledGeometryGroup } from "./layer-types";
import { readWkt } from "./map-drawing";
import { DEGREES, MERCATOR } from "./projections";

const geoJson = new GeoJSON({ dataProjection: DEGREES, featureProjection: MERCATOR });

/** Nothing for a geometry that cannot be read. */
function readObject(geometry: LayerGeometry): Feature | undefined {
  if (typeof geometry === "string") {
    const read = readWkt(geometry);
    return read && new Feature(read);
  }
  try {
    return geoJson.readFeature(geometry) as Feature;
  } catch {
    return undefined;
  }
}

/** The objects of a data layer; those of a styled group carry the group's style. */
export function readObjects(map: OlMap, conf: LayerConf): Feature[] {
  const { geometries = [], styledGeometries = [] } = conf.objectsParams ?? {};
  return [
    ...geometries.flatMap((geometry) => readObject(geometry) ?? []),
    ...styledGeometries.flatMap((group) => readGroup(map, group, conf)),
  ];
}

function readGroup(map: OlMap, group: StyledGeometryGroup, { layerKind, labelOnBiggestPolygonOnly }: LayerConf) {
  const { geometries, ids, fieldValues, leg } = group;
  // Built once and shared by the whole group. Heat maps get none, as they draw by weight instead.
  const style =
    layerKind === LAYERKIND_HEATMAP ? undefined : styleToOlStyle(map, { ...group.style, labelOnBiggestPolygonOnly });
  // The index counts the given geometries, including unreadable ones, so ids and field values stay
  // with their owners: if the second of three fails, the third still gets ids[2].
  return geometries.flatMap((geometry, index) => {
    const object = readObject(geometry);
    if (!object) return [];
    object.setStyle(style);
    if (ids) object.set("id", ids[index]);
    if (fieldValues) object.set("fieldValues", fieldValues[index]);
    if (leg) object.set("leg", leg);
    return [object];
  });
}
