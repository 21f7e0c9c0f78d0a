/*
 * Dragging runs through one OpenLayers Translate interaction, whose events go out to the callbacks
 * of the layer's configuration with positions in degrees added. Vector objects are dragged
 * themselves, while an image layer is dragged by a handle in a layer of its own. That handle turns
 * into a copy of the picture once a drag begins.
 */
import { pathsToSVGString } from "bv-components/svg-icon";
import icons from "icons/bv-base";
import Collection from "ol/Collection";
import Feature from "ol/Feature";
import Point from "ol/geom/Point";
import Translate from "ol/interaction/Translate";
import ImageLayer from "ol/layer/Image";
import type Layer from "ol/layer/Layer";
import VectorLayer from "ol/layer/Vector";
import type OlMap from "ol/Map";
import { toLonLat } from "ol/proj";
import VectorSource from "ol/source/Vector";
import Icon from "ol/style/Icon";
import Style from "ol/style/Style";
import type { LayerConf, MoveLayerEvent } from "./layer-types";
import { toMapPoint } from "./projections";
import { svgSource } from "./svg-source";

/** Lets the user drag the objects; the result ends that. */
export function makeMovable(map: OlMap, layer: Layer, objects: Feature[], conf: LayerConf): () => void {
  const picture = layer instanceof ImageLayer ? createHandle(conf) : undefined;
  const features = new Collection(picture ? (picture.getSource()?.getFeatures() ?? []) : objects);
  const move = new Translate({ features, hitTolerance: conf.movableHitTolerance });
  let drag: AbortController | undefined;

  const stopMoving = () => {
    // Ending the drag also takes away its key listener, which hangs on the controller's signal.
    drag?.abort();
    map.removeInteraction(move);
  };
  const cancelOnEscape = ({ key }: KeyboardEvent) => {
    if (key !== "Escape" && key !== "Esc") return;
    stopMoving();
    conf.onCancelMoveLayer?.();
  };
  move.on("translatestart", (event) => {
    if (picture) showPicture(map, layer as ImageLayer<never>, picture, conf);
    // Each drag has its own controller, so Escape is heard only while something is being dragged.
    drag = new AbortController();
    document.addEventListener("keydown", cancelOnEscape, { signal: drag.signal });
    conf.onStartMoveLayer?.(conf.layerId, withLonLat(event));
  });
  move.on("translating", (event) => conf.onMoveLayer?.(conf.layerId, withLonLat(event)));
  move.on("translateend", (event) => {
    drag?.abort();
    conf.onStopMoveLayer?.(conf.layerId, withLonLat(event));
  });

  if (picture) map.addLayer(picture);
  map.addInteraction(move);
  return () => {
    stopMoving();
    if (picture) map.removeLayer(picture);
  };
}

/**
 * The event itself is extended and passed on, not a copy. The start position is added only where
 * the event has one.
 */
const withLonLat = (event: MoveLayerEvent): MoveLayerEvent =>
  Object.assign(event, {
    lonLat: toLonLat(event.coordinate),
    ...(event.startCoordinate && { startLonLat: toLonLat(event.startCoordinate) }),
  });

/** What a picture is dragged by. */
function createHandle({ geomCenter, zIndex }: LayerConf) {
  const src = svgSource(
    pathsToSVGString(icons.drag_polygon, { style: "fill: #7F7F7F; stroke: #FFFFFF; stroke-width: 1" }),
  );
  // Without a centre the handle layer stays empty and the picture cannot be taken hold of.
  const features = geomCenter ? [new Feature(new Point(toMapPoint(geomCenter)))] : [];
  // One above the layer, so that the handle is not covered by it: 5 gives 6, and none or 0 gives
  // 2.
  return new VectorLayer({
    source: new VectorSource({ features }),
    zIndex: (zIndex || 1) + 1,
    style: new Style({ image: new Icon({ src, size: [24, 24] }) }),
  });
}

/** Puts a copy of the layer's picture into the user's hand; the layer itself stays where it is. */
function showPicture(map: OlMap, layer: ImageLayer<never>, handle: VectorLayer, conf: LayerConf) {
  const shown = layer.getRenderer()?.getImage();
  // With no picture drawn yet, the handle keeps its icon.
  if (!shown) return;
  const canvas = document.createElement("canvas");
  [canvas.width, canvas.height] = [Number(shown.width), Number(shown.height)];
  canvas.getContext("2d")?.drawImage(shown, 0, 0);
  const view = map.getView();
  const [left, bottom] = view.calculateExtent(map.getSize());
  const resolution = view.getResolution() ?? 1;
  const [x, y] = conf.geomCenter ? toMapPoint(conf.geomCenter) : [left, bottom];
  // The anchor is the centre's distance from the lower left corner of the view in pixels, so the
  // copy lies exactly over the original. With left at 1000, x at 1500 and a resolution of 10 it is
  // 50 pixels. toDataURL throws for pixels of another origin loaded without CORS, so the image
  // source needs its crossOrigin setting.
  handle.setStyle(
    new Style({
      image: new Icon({
        src: canvas.toDataURL(),
        size: [canvas.width, canvas.height],
        anchor: [(x - left) / resolution, (y - bottom) / resolution],
        anchorXUnits: "pixels",
        anchorYUnits: "pixels",
        anchorOrigin: "bottom-left",
      }),
    }),
  );
  handle.setOpacity((conf.opacityPercent ?? 100) / 100);
}
