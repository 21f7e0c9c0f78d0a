/*
 * Times the app's `BVMap` component against OpenLayers used directly, with the same markers and,
 * if asked, the same route. `drawKit` and `drawBare` both resolve to a `Drawn` once their map is
 * displayed, so `measure` can treat them alike: it times the drawing, pushes the map about and
 * removes it before the next one is drawn. `compare` repeats this in turn and returns pairs with
 * the component first. The global `crowd` and `day` are the entry points.
 */
import "bv-components/css/skin.css";
import BVMap from "bv-components/map";
import { LAYERKIND_VECTOR, type LayerConf } from "bv-components/map/layer-types";
import type { MarkerRecord } from "bv-components/map/map-types";
import { createMarker, getMarkerStyle } from "bv-components/map/pins";
import { boundingExtent } from "ol/extent";
import Feature from "ol/Feature";
import LineString from "ol/geom/LineString";
import VectorLayer from "ol/layer/Vector";
import OlMap from "ol/Map";
import { fromLonLat } from "ol/proj";
import VectorSource from "ol/source/Vector";
import Stroke from "ol/style/Stroke";
import Style from "ol/style/Style";
import View from "ol/View";
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";

const page = document.getElementById("main") as HTMLElement;
const size = { width: 390, height: 780 };

/** Stops on a way that winds outwards through a county. */
const spread = (count: number, label: (index: number) => number | undefined): MarkerRecord[] =>
  Array.from({ length: count }, (_, index) => {
    // The square root of the share spreads the points evenly over the area instead of crowding the
    // centre. With 100 points, index 25 lies at half the full distance, at an angle of 15 radians.
    const [angle, far] = [Math.sqrt(index) * 3, Math.sqrt(index / count)];
    return {
      id: index,
      lon: -1.6 + Math.sin(angle) * far * 0.4,
      lat: 52.2 + Math.cos(angle) * far * 0.3,
      label: label(index),
    };
  });

/**
 * Longitude comes first, as both the LINESTRING text and `fromLonLat` expect.
 */
const wayBetween = (markers: MarkerRecord[]) => markers.map(({ lon, lat }) => [lon, lat]);
const lineLook = { strokeWidth: 5, strokeColor: "#3399CC" };

interface Drawn {
  map: OlMap;
  remove: () => void;
}

/**
 * `drawKit` sets only `take` and leaves `map` to `BVMap`; as long as there is none, nothing is
 * handed over.
 */
function HandOver({ map, take }: { map?: OlMap; take: (map: OlMap) => void }) {
  if (map) take(map);
  return null;
}

function drawKit(markers: MarkerRecord[], hasRoute: boolean): Promise<Drawn> {
  // The array in the template joins its points with commas, giving `LINESTRING(-1.6 52.2,...)`
  // with the first stop at the centre.
  const route: LayerConf = {
    layerId: "route",
    layerKind: LAYERKIND_VECTOR,
    objectsParams: {
      geometries: [`LINESTRING(${wayBetween(markers).map((point) => point.join(" "))})`],
      style: { ...lineLook, arrowKind: 1, arrowDistancePx: 50, arrowSizeInPercent: 60 },
    },
  };
  const root = createRoot(page);
  return new Promise((resolve) => {
    // Filled by `HandOver` while the component renders, which has to happen before `onDisplayed`
    // resolves with it.
    let shown: OlMap;
    // Without waiting for a picture of the page that lacks the map.
    flushSync(() =>
      root.render(
        <BVMap
          width={`${size.width}px`}
          height={`${size.height}px`}
          center={null}
          forceRefresh
          markers={markers}
          layers={hasRoute ? [route] : []}
          onDisplayed={() => resolve({ map: shown, remove: () => root.unmount() })}
        >
          <HandOver take={(map) => (shown = map)} />
        </BVMap>,
      ),
    );
  });
}

/** The same points, pictures and line with the map library alone. */
function drawBare(markers: MarkerRecord[], hasRoute: boolean): Promise<Drawn> {
  const target = page.appendChild(document.createElement("div"));
  Object.assign(target.style, { width: `${size.width}px`, height: `${size.height}px` });
  // One style per label: the 5,000 customers without a label share a single one, while the 100
  // numbered stops get one each.
  const styles = new Map<unknown, Style>();
  const features: Feature[] = markers.map((marker) => {
    const feature = createMarker(marker);
    const style = styles.get(marker.label) ?? getMarkerStyle(marker, feature);
    styles.set(marker.label, style);
    feature.setStyle(style);
    return feature;
  });
  // The bare map gets projected coordinates, since its view works in Web Mercator and not in
  // degrees.
  const corners = wayBetween(markers).map((point) => fromLonLat(point));
  if (hasRoute) {
    const line = new Feature(new LineString(corners));
    line.setStyle(new Style({ stroke: new Stroke({ color: lineLook.strokeColor, width: lineLook.strokeWidth }) }));
    features.unshift(line);
  }
  const map = new OlMap({
    target,
    controls: [],
    layers: [new VectorLayer({ source: new VectorSource({ features }) })],
    view: new View(),
  });
  // Padding runs top, right, bottom, left.
  map.getView().fit(boundingExtent(corners), { padding: [24, 24, 2, 24], size: [size.width, size.height] });
  return new Promise((resolve) => {
    const remove = () => {
      map.setTarget(undefined);
      target.remove();
    };
    // `rendercomplete` fires again after later drawing, so only the first one counts.
    map.once("rendercomplete", () => resolve({ map, remove }));
  });
}

/** Milliseconds until the map shows, and for the longest picture while it is pushed aside ten times. */
async function measure(draw: () => Promise<Drawn>) {
  const start = performance.now();
  // The clock runs until the map reports itself displayed, so building the layers and features is
  // included.
  const { map, remove } = await draw();
  const shown = performance.now() - start;
  const view = map.getView();
  const pushes = Array.from({ length: 10 }, () => {
    const [x, y] = view.getCenter() ?? [0, 0];
    // Resolution is map units per pixel, so this moves the centre by 40 pixels at any zoom: at 100
    // units per pixel, by 4,000 units.
    view.setCenter([x + 40 * (view.getResolution() ?? 1), y]);
    const start = performance.now();
    // Draws at once instead of in the next frame, so that the time taken covers the picture
    // itself.
    map.renderSync();
    return performance.now() - start;
  });
  remove();
  return { shown, pushed: Math.max(...pushes) };
}

async function compare(markers: MarkerRecord[], hasRoute: boolean) {
  const runs = [];
  for (let run = 0; run < 12; run++)
    runs.push([await measure(() => drawKit(markers, hasRoute)), await measure(() => drawBare(markers, hasRoute))]);
  // The first run also compiles.
  const pairs = runs.slice(1);
  // Turns the 11 remaining runs into two lists of [component, bare] pairs, one for showing and one
  // for pushing.
  return {
    shown: pairs.map((pair) => pair.map(({ shown }) => shown)),
    pushed: pairs.map((pair) => pair.map(({ pushed }) => pushed)),
  };
}

Object.assign(globalThis, {
  crowd: () =>
    compare(
      spread(5000, () => undefined),
      false,
    ),
  // Labels run from 1 to 100, and the route joins the stops in that order.
  day: () =>
    compare(
      spread(100, (index) => index + 1),
      true,
    ),
});
