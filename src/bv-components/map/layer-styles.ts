/*
 * Translates the plain style records of a layer into what OpenLayers draws with. Canvas layers go
 * through styleToOlStyle, which joins stroke, fill, symbol and text, and hands over to a style
 * function where the look depends on scale or has arrows. WebGL points take a flat style from
 * buildWebGLStyle instead. Their individual colours work by number: indexWebGLColors writes the
 * numbers into the objects and returns the table that the style's rules are made from.
 */
import { asArray, type Color } from "ol/color";
import { getWidth } from "ol/extent";
import type { FeatureLike } from "ol/Feature";
import type Geometry from "ol/geom/Geometry";
import MultiPolygon from "ol/geom/MultiPolygon";
import type OlMap from "ol/Map";
import CircleShape from "ol/style/Circle";
import Fill from "ol/style/Fill";
import type { FlatStyle } from "ol/style/flat";
import Icon from "ol/style/Icon";
import type ImageStyle from "ol/style/Image";
import RegularShape from "ol/style/RegularShape";
import Stroke from "ol/style/Stroke";
import Style, { type StyleFunction } from "ol/style/Style";
import Text from "ol/style/Text";
import {
  LAYERKIND_HEATMAP,
  type LabelStyle,
  type LayerConf,
  type LayerStyle,
  type WebGLColorEntry,
} from "./layer-types";
import { getScaleFromResolution } from "./mapUtils";
import { getArrowStyleFunction } from "./styleArrow";
import { svgSource } from "./svg-source";

const DEFAULT_POINT_RADIUS_PX = 7;

const defaultLabelStyle = {
  font: "12px sans-serif",
  overflow: true,
  fillColor: "#000",
  fillOpacityPercent: 100,
  strokeColor: "#fff",
  strokeOpacityPercent: 50,
  strokeWidth: 2,
};

/** An opacity of 0 counts as 100, like none. */
export function getColor(color: string, opacityPercent?: number): Color {
  // An alpha value within the colour text is dropped; only the percentage counts, so 50 gives 0.5.
  const [red, green, blue] = asArray(color);
  return [red, green, blue, (opacityPercent || 100) / 100];
}

export function getOlStroke({ strokeWidth, strokeColor, strokeOpacity, strokeDash }: LayerStyle): Stroke | undefined {
  // A width of 0 means no stroke at all, like a missing one.
  if (!strokeWidth) return undefined;
  // Dashes and gaps grow with the line: a width of 3 gives 6 pixels of each.
  return new Stroke({
    width: strokeWidth,
    color: strokeColor && strokeOpacity !== undefined ? withOpacity(strokeColor, strokeOpacity) : strokeColor,
    lineDash: strokeDash === true ? [2 * strokeWidth, 2 * strokeWidth] : undefined,
  });
}

/**
 * Unlike getColor this takes 0 at its word, so a stroke can be fully transparent.
 */
const withOpacity = (color: string, percent: number) => [...asArray(color).slice(0, 3), percent / 100];

export const getOlFill = ({ fill, fillColor = "#000", fillOpacity }: LayerStyle): Fill | undefined =>
  fill ? new Fill({ color: getColor(fillColor, fillOpacity) }) : undefined;

/** The symbol that a point is drawn as. */
export function getOlGraphic(
  { graphicName, pointRadius, anchor }: LayerStyle,
  stroke?: Stroke,
  fill?: Fill,
): ImageStyle {
  // A radius of 0 falls back to the default too.
  const radius = pointRadius || DEFAULT_POINT_RADIUS_PX;
  const look = { radius, stroke, fill };
  if (graphicName === "triangle") return new RegularShape({ ...look, points: 3 });
  if (graphicName === "star") return new RegularShape({ ...look, points: 5, radius2: radius / 2 });
  // OpenLayers sets the first corner at the top, which would make a diamond; an eighth of a turn
  // lays the sides level.
  if (graphicName === "square") return new RegularShape({ ...look, points: 4, angle: Math.PI / 4 });
  // An SVG symbol has a fixed size and its own colours: radius, stroke and fill do not reach it.
  if (graphicName?.includes("<svg")) return new Icon({ src: svgSource(graphicName), width: 24, height: 24, anchor });
  return new CircleShape(look);
}

export function getOlText(label?: string, labelStyle?: LabelStyle): Text | undefined {
  if (!label) return undefined;
  // A key that is present but undefined overwrites its default here, hence the second fallback for
  // font and colours below.
  const look = { ...defaultLabelStyle, ...labelStyle };
  return new Text({
    text: label,
    font: look.font || defaultLabelStyle.font,
    overflow: look.overflow,
    fill: new Fill({ color: getColor(look.fillColor || defaultLabelStyle.fillColor, look.fillOpacityPercent) }),
    stroke: new Stroke({
      color: getColor(look.strokeColor || defaultLabelStyle.strokeColor, look.strokeOpacityPercent),
      width: look.strokeWidth,
    }),
    offsetX: look.offsetX,
    offsetY: look.offsetY,
  });
}

/** The widest polygon of several: the one that carries their common label. */
export function biggestMultipolygonPartGeometry(object: FeatureLike): Geometry | undefined {
  const geometry = object.getGeometry() as Geometry | undefined;
  if (!(geometry instanceof MultiPolygon)) return geometry;
  let widest: Geometry = geometry;
  let width = 0;
  // Width is that of the bounding box, not the area. Of equally wide polygons the first wins, and
  // a multipolygon without parts is returned whole.
  for (const polygon of geometry.getPolygons())
    if (getWidth(polygon.getExtent()) > width) {
      widest = polygon;
      width = getWidth(polygon.getExtent());
    }
  return widest;
}

export type DrawingStyle = Style | Style[] | StyleFunction;

export function styleToOlStyle(map: OlMap, style: LayerStyle): DrawingStyle {
  // The steps replace this style entirely; its other fields are not read.
  if (style.byScale?.length) return styleByScale(map, style.byScale);
  const [stroke, fill, text] = [getOlStroke(style), getOlFill(style), getOlText(style.label, style.labelStyle)];
  const image = getOlGraphic(style, stroke, fill);
  const main = new Style({ stroke, fill, image, text: style.labelOnBiggestPolygonOnly ? undefined : text });
  if (style.arrowKind) return getArrowStyleFunction(map, main, style);
  if (!text || !style.labelOnBiggestPolygonOnly) return main;
  // The label needs a style of its own, because a geometry function applies to everything in its
  // style: the shapes would otherwise shrink to the widest polygon as well.
  return [main, new Style({ text, geometry: biggestMultipolygonPartGeometry })];
}

function styleByScale(map: OlMap, styles: LayerStyle[]): StyleFunction {
  // Built ahead, since the returned function runs again and again while the map is drawn. The
  // order matters for the search below, which takes the first step that reaches the scale: with
  // steps 0.001 and 0.01, a scale of 0.005 gets the second.
  const steps = styles
    .map((style) => ({ scale: style.scale ?? 0, drawn: styleToOlStyle(map, style) }))
    .sort((one, other) => one.scale - other.scale);
  return (object, resolution) => {
    const scale = getScaleFromResolution(map, resolution);
    const { drawn } = steps.find((step) => scale <= step.scale) ?? steps[0];
    // A step with arrows is itself a function and has to be called for the object.
    return typeof drawn === "function" ? drawn(object, resolution) : drawn;
  };
}

/** How a layer's objects are drawn, unless they have a style of their own; heat maps know no styles. */
export function confToOlStyle(map: OlMap, conf: LayerConf): DrawingStyle | undefined {
  const style = conf.objectsParams?.style;
  return style && conf.layerKind !== LAYERKIND_HEATMAP ? styleToOlStyle(map, style) : undefined;
}

const MAX_WEBGL_COLORS = 247;

/** The look of WebGL points; each may have its own colour, by the index that it was given. */
export function buildWebGLStyle(style: LayerStyle = {}): FlatStyle {
  const { graphicName, pointRadius, fillColor = "#000000", fillOpacity, indexedWebGLColors = [] } = style;
  // The value is halved here, unlike in getOlGraphic: 12 gives a radius of 6, and none or 0 gives
  // 5.
  const radius = (pointRadius || 10) / 2;
  // Each colour adds a condition and a result to one flat "case" expression. Red with number 1
  // becomes "case", number equals 1, red, fillColor. Numbers above the limit get no rule, so their
  // points take fillColor.
  const rules = indexedWebGLColors.flatMap(({ color, colorId }) => {
    if (colorId <= MAX_WEBGL_COLORS) return [["==", ["get", "webGLColorId_"], colorId], color];
    console.warn("WebGL : More than 248 colors=>to debug");
    return [];
  });
  // Without rules the plain colour stands alone, as "case" needs at least one condition.
  const color = (rules.length ? ["case", ...rules, fillColor] : fillColor) as string;
  const opacity = (fillOpacity || 80) / 100;
  // "circle", an unknown name and an SVG text have no entry and are drawn as circles.
  const shape = webGLShapes[graphicName ?? ""]?.(radius);
  if (!shape) return { "circle-radius": radius, "circle-fill-color": color, "circle-opacity": opacity };
  return { "shape-radius": radius, "shape-fill-color": color, "shape-opacity": opacity, ...shape };
}

const webGLShapes: Record<string, ((radius: number) => FlatStyle) | undefined> = {
  triangle: () => ({ "shape-points": 3 }),
  star: (radius) => ({ "shape-points": 5, "shape-radius2": radius / 2 }),
  square: () => ({ "shape-points": 4, "shape-angle": Math.PI / 4 }),
};

type ColoredObject = { properties?: { _webGLColor?: string | null; webGLColorId_?: number } | null };

/** Gives each colour of GeoJSON objects a number, and each object the number of its colour. */
export function indexWebGLColors(objects: readonly ColoredObject[] = []): WebGLColorEntry[] {
  // Numbers start at 1 in order of first appearance: red, blue, red gives 1, 2, 1.
  const ids = new Map<string, number>();
  for (const { properties } of objects) {
    const color = properties?._webGLColor;
    // Objects without a colour get no number, so no rule matches them and they show fillColor.
    if (!properties || color == null) continue;
    if (!ids.has(color)) ids.set(color, ids.size + 1);
    // Written into the caller's objects, so this has to run before they are read into features.
    // The name must match the one that buildWebGLStyle asks for.
    properties.webGLColorId_ = ids.get(color);
  }
  return Array.from(ids, ([color, colorId]) => ({ color, colorId }));
}
