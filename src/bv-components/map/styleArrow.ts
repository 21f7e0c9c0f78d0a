import { buffer, containsCoordinate, intersects } from "ol/extent";
import type { FeatureLike } from "ol/Feature";
import LineString from "ol/geom/LineString";
import Point from "ol/geom/Point";
import type OlMap from "ol/Map";
import Icon from "ol/style/Icon";
import Style from "ol/style/Style";
import { DRAWN_BEYOND_VIEW_PX } from "./drawn-area";
import type { ArrowLook } from "./map-types";
import { escapeXml, svgSource } from "./svg-source";

/** Each points to the right. */
const shapes: Record<number, string> = {
  1:
    '<path d="M2.032,2.293C2.032,0.509,3.981,-0.588,5.505,0.326L21.685,10.035C23.168,10.926,23.165,13.076,' +
    '21.685,13.965L5.505,23.674C3.982,24.588,2.032,23.491,2.032,21.707Z"/>',
  2: '<polygon points="22,12 2,24 7,12 2,0"/>',
  3: '<polygon points="22,12 2,24 9.289,12 2,0"/>',
};

const arrowSource = (shape: string, color: string) =>
  svgSource(
    '<svg version="1.1" xmlns="http://www.w3.org/2000/svg" width="24px" height="24px" viewBox="0 0 24 24" ' +
      `fill="${escapeXml(color)}">${shape}</svg>`,
  );

interface Place {
  /** Counted from the line's beginning, 1 being the first. */
  index: number;
  point: number[];
  /** Counter-clockwise from the east. */
  angle: number;
}

/** The places in the area that lie at a multiple of the spacing along the line. */
export function placesAlong(line: LineString, spacing: number, area: number[]): Place[] {
  const length = line.getLength();
  const count = Math.round(length / spacing);
  const places: Place[] = [];
  const add = (place: Place) => containsCoordinate(area, place.point) && places.push(place);
  const [numbers, stride] = [line.getFlatCoordinates(), line.getStride()];
  let start = 0;
  for (let corner = stride; corner < numbers.length; corner += stride) {
    const [x, y] = [numbers[corner - stride], numbers[corner - stride + 1]];
    const [toX, toY] = [numbers[corner], numbers[corner + 1]];
    const step = Math.hypot(toX - x, toY - y);
    const end = start + step;
    // A long route has most of its corners outside a close view.
    if (intersects([Math.min(x, toX), Math.min(y, toY), Math.max(x, toX), Math.max(y, toY)], area))
      for (let index = Math.floor(start / spacing) + 1; index * spacing <= end && index * spacing < length; index++) {
        if (index > count) break;
        const part = (index * spacing - start) / step;
        add({ index, point: [x + part * (toX - x), y + part * (toY - y)], angle: Math.atan2(toY - y, toX - x) });
      }
    start = end;
  }
  if (count && count * spacing >= length) add({ index: count, point: line.getLastCoordinate(), angle: 0 });
  return places;
}

/** Draws a line in the base style, with arrows along it that keep their distance on the screen. */
export function getArrowStyleFunction(map: OlMap, baseStyle: Style, look: ArrowLook) {
  const { arrowKind = 0, arrowColor, arrowDistancePx, arrowSizeInPercent, strokeWidth = 0 } = look;
  const shape = shapes[arrowKind];
  const src = shape && arrowSource(shape, arrowColor || "white");
  const scale = ((arrowSizeInPercent || 100) * strokeWidth) / 2000;
  const createArrow = ({ point, angle }: Place) =>
    new Style({
      geometry: new Point(point),
      image: new Icon({ src, size: [24, 24], scale, rotation: -angle, rotateWithView: true }),
    });
  /** Each line's arrows stay where they are until the map is zoomed. */
  const drawn = new WeakMap<LineString, { key: string; arrows: Style[] }>();

  return (object: FeatureLike, resolution: number): Style[] => {
    const line = object.getGeometry();
    if (!src || !(line instanceof LineString)) return [baseStyle];
    const last = drawn.get(line);
    const key = `${line.getRevision()} ${resolution}`;
    const arrows = last?.key === key ? last.arrows : [];
    drawn.set(line, { key, arrows });
    const view = map.getView().calculateExtent(map.getSize());
    const area = buffer(view, DRAWN_BEYOND_VIEW_PX * resolution);
    const places = placesAlong(line, (arrowDistancePx || 100) * resolution, area);
    return [baseStyle, ...places.map((place) => (arrows[place.index] ??= createArrow(place)))];
  };
}
