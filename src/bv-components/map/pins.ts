/*
 * Turns a marker record into an OpenLayers feature and draws its pin as an SVG picture, or takes
 * the picture the record names. The feature is made first, because the pin's label and width
 * depend on the name it carries. Building the normal style also leaves the colour and the options
 * of the selected look on the feature, for other code to read. A label goes either into the SVG or
 * into a text style beside the pin, depending on one flag.
 */
import { Feature } from "ol";
import Point from "ol/geom/Point";
import Fill from "ol/style/Fill";
import Icon from "ol/style/Icon";
import Stroke from "ol/style/Stroke";
import Style from "ol/style/Style";
import Text from "ol/style/Text";
import type { MarkerRecord } from "./map-types";
import { toMapPoint } from "./projections";
import { escapeXml, svgSource } from "./svg-source";

/**
 * Path data for the three layers of a pin, painted in this order, so the body covers the outline
 * and both cover the shadow.
 */
interface PinDrawing {
  shadow: string;
  outline: string;
  body: string;
}

/** A round head above the point at (12, 24). */
const narrowPin: PinDrawing = {
  shadow:
    "M15.535,22.242c-1.953-0.324-5.118-0.324-7.071,0c-1.952,0.322-1.952,0.849,0,1.172L12,24l3.535-0.586C17.488,23.091,17.488,22.564,15.535,22.242z",
  outline:
    "M19.023,2.929c-3.879-3.879-10.168-3.879-14.047,0c-3.879,3.879-3.879,10.168,0,14.047L12,24l7.023-7.023C22.902,13.098,22.902,6.808,19.023,2.929z",
  body: "M12,1.437c-2.274,0-4.413,0.886-6.022,2.495c-3.32,3.32-3.32,8.722,0,12.042L12,21.996l6.021-6.021c1.607-1.607,2.494-3.747,2.494-6.021S19.63,5.54,18.021,3.931C16.413,2.322,14.273,1.437,12,1.437z",
};
/** A head that has room for three characters, above the point at (18, 24). */
const widePin: PinDrawing = {
  shadow:
    "M21.532,22.223c-1.95-0.325-5.113-0.325-7.065,0c-1.949,0.323-1.949,0.848,0,1.171l3.534,0.583l3.531-0.583C23.484,23.068,23.484,22.544,21.532,22.223z",
  outline:
    "M32.032,2.928c-1.944-1.945-4.495-2.913-7.044-2.905H11.013c-2.549-0.008-5.1,0.96-7.044,2.905c-3.875,3.875-3.875,10.158,0,14.034c1.938,1.937,4.477,2.896,7.016,2.896v0.008h2.906l4.11,4.11l4.112-4.11h2.904v-0.01c2.54,0.004,5.079-0.958,7.016-2.895C35.909,13.086,35.906,6.803,32.032,2.928z",
  body: "M12.391,18.452h2.084L18,21.975l3.527-3.525l3.494-0.01c2.279,0,4.412-0.882,6.013-2.481c1.606-1.606,2.491-3.744,2.491-6.016s-0.886-4.408-2.491-6.015c-1.606-1.606-3.742-2.49-6.015-2.49H11.012c-2.301,0-4.437,0.884-6.043,2.49C3.362,5.534,2.477,7.67,2.477,9.942s0.885,4.409,2.492,6.016c1.6,1.6,3.733,2.481,6.007,2.481L12.391,18.452z",
};
const WIDE_PIN_WIDTH = 36;
const DEFAULT_COLOR = "#18d";
const SELECTED_COLOR = "#004687";
const SELECTED_SCALE = 1.05;

export type IconOptions = NonNullable<ConstructorParameters<typeof Icon>[0]>;

export function createMarker(marker: MarkerRecord): Feature<Point> {
  const { id, label, selected, draggable, selectable, properties } = marker;
  // The order of the entries matters: the record's properties can replace geometry, name, id and
  // selected, but not draggable, which comes after them. The selectable property exists only when
  // the record says exactly true.
  const feature = new Feature({
    geometry: new Point(toMapPoint(marker)),
    name: label || "",
    id,
    selected,
    ...properties,
    draggable,
    ...(selectable === true && { selectable }),
  });
  feature.setId(id);
  return feature;
}

/** The pin of a marker. The feature learns its colour, and how the pin looks when it is selected. */
export function getMarkerStyle(marker: MarkerRecord, feature: Feature): Style {
  const { zIndex = 0, textStyle } = marker;
  const color = marker.color || DEFAULT_COLOR;
  // Whatever isn't named here stays in iconOptions and is handed on to the icon.
  const { imgSize = [24, 24], src, strokeColor, svgPath, scale = 1, ...iconOptions } = marker.iconStyle ?? {};
  const name = feature.get("name");
  // Only an explicit false moves the label outside; a missing textStyle or flag keeps it inside.
  const isLabelInside = textStyle?.insideIcon !== false;
  // The name "12" keeps the narrow 24 pixel pin, while "123" gets the 36 pixel one. A ready
  // picture is never widened, but a custom svgPath gets the wider canvas too.
  const isWide = !src && isLabelInside && String(name).length > 2;
  const size = [isWide ? WIDE_PIN_WIDTH : imgSize[0], imgSize[1]];

  const draw = (fill: string) => {
    const colors = { outline: strokeColor ?? "#FFF", fill };
    // Replacement by function keeps a "$" in a colour from being read as a replacement pattern.
    // Each placeholder is filled at its first occurrence.
    const paths = svgPath
      ? svgPath.replace(/\$\{S\}/, () => escapeXml(colors.outline)).replace(/\$\{F\}/, () => escapeXml(fill))
      : drawPin(isWide ? widePin : narrowPin, colors);
    const label = isLabelInside ? drawLabel(marker, name, size) : "";
    const [width, height] = size;
    return svgSource(
      `<svg version="1.1" xmlns="http://www.w3.org/2000/svg" width="${width}px" height="${height}px">${paths}${label}</svg>`,
    );
  };
  // The default anchor puts the bottom centre of the picture on the marker's point, and the
  // record's icon options may override it. Source and size come last, so they can't be overridden.
  // A ready picture is sized by width and height: 24 pixels at scale 1 and factor 1.05 become
  // 25.2. A drawn pin keeps its pixel size and carries the factor in its scale.
  const icon = (fill: string, factor: number): IconOptions => ({
    anchor: [0.5, 1],
    ...iconOptions,
    ...(src
      ? { src, width: size[0] * scale * factor, height: size[1] * scale * factor }
      : { src: draw(fill), size, scale: scale * factor }),
  });

  // Both are set silently, so that building a style raises no change event on the feature.
  feature.set("color", color, true);
  // These are plain options, not an Icon: whoever shows the selected look builds the icon from
  // them.
  feature.set("selectedStyle", icon(SELECTED_COLOR, SELECTED_SCALE), true);
  return new Style({ image: new Icon(icon(color, 1)), zIndex, text: createTextStyle(marker) });
}

const drawPin = ({ shadow, outline, body }: PinDrawing, colors: { outline: string; fill: string }) =>
  `<path opacity="0.2" d="${shadow}"/>` +
  `<path fill="${escapeXml(colors.outline)}" d="${outline}"/>` +
  `<path fill="${escapeXml(colors.fill)}" d="${body}"/>`;

/**
 * Offsets are positions inside the SVG here, not shifts from the centre. Without them a wide pin
 * of 36 by 24 has its text at x 18, y 14; an offset of 0 counts as not given.
 */
function drawLabel(marker: MarkerRecord, name: unknown, [width, height]: number[]): string {
  const attributes = {
    x: marker.textStyle?.offsetX || width / 2,
    y: marker.textStyle?.offsetY || 2 + height / 2,
    "font-size": marker.fontSize ?? "8pt",
    "font-family": marker.fontFamily ?? "Arial",
    "font-weight": marker.fontWeight ?? "normal",
    "text-anchor": "middle",
    fill: marker.labelColor ?? "#fff",
  };
  // Values are escaped because they come from the record and would otherwise be able to break the
  // markup.
  const written = Object.entries(attributes).map(([key, value]) => `${key}="${escapeXml(value)}"`);
  return `<text ${written.join(" ")}>${escapeXml(name)}</text>`;
}

/** The label beside a pin. */
function createTextStyle({ textStyle, ...marker }: MarkerRecord): Text | undefined {
  // The counterpart of isLabelInside in getMarkerStyle: the same test keeps a label from being
  // drawn both inside and beside the pin.
  if (textStyle?.insideIcon !== false) return undefined;
  // Fields of textStyle win over fields of the same name on the marker.
  const look = { ...marker, ...textStyle };
  const { fontWeight = "normal", fontSize = "8pt", fontFamily = "Arial" } = look;
  return new Text({
    text: look.label === undefined ? undefined : String(look.label),
    offsetX: look.offsetX,
    offsetY: look.offsetY,
    textAlign: look.align,
    font: `${fontWeight} ${fontSize} ${fontFamily}`,
    fill: new Fill({ color: look.labelColor ?? "#fff" }),
    stroke: look.outline && new Stroke(look.outline),
    backgroundFill: look.backgroundColor ? new Fill({ color: look.backgroundColor }) : undefined,
    backgroundStroke: look.backgroundStroke && new Stroke(look.backgroundStroke),
    padding: look.padding,
  });
}
