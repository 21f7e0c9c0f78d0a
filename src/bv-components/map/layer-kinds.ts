import Heatmap from "ol/layer/Heatmap";
import ImageLayer from "ol/layer/Image";
import type Layer from "ol/layer/Layer";
import VectorLayer from "ol/layer/Vector";
import VectorImageLayer from "ol/layer/VectorImage";
import WebGLVectorLayer from "ol/layer/WebGLVector";
import ImageWMS from "ol/source/ImageWMS";
import VectorSource from "ol/source/Vector";
import { DRAWN_BEYOND_VIEW_PX } from "./drawn-area";
import { buildWebGLStyle } from "./layer-styles";
import { LAYERKIND_VECTOR, type LayerConf, type LayerKind } from "./layer-types";

export const kindOf = ({ vector, layerKind }: LayerConf): LayerKind | undefined =>
  vector ? LAYERKIND_VECTOR : layerKind;

let webGL: boolean | undefined;

/** Asked once: each drawing context that a page makes takes one of the few that it may have. */
function isWebGLSupported(): boolean {
  webGL ??= Boolean(document.createElement("canvas").getContext("webgl"));
  return webGL;
}

const makers: Record<LayerKind, (conf: LayerConf) => Layer> = {
  VECTOR: ({ visible = true, declutter, maxZoom, minZoom, displayInLayerSwitcher, extraLayer }) =>
    new VectorLayer({
      source: new VectorSource(),
      renderBuffer: DRAWN_BEYOND_VIEW_PX,
      visible,
      declutter,
      maxZoom,
      minZoom,
      properties: { displayInLayerSwitcher, extraLayer },
    }),
  VECTOR_WEBGL: ({ declutter, maxZoom, minZoom }) =>
    new VectorImageLayer({ source: new VectorSource(), declutter, maxZoom, minZoom }),
  VECTOR_AUTO: (conf) => (isWebGLSupported() ? makers.VECTOR_WEBGL : makers.VECTOR)(conf),
  POINTS_WEBGL: ({ objectsParams, maxZoom, minZoom }) =>
    new WebGLVectorLayer({
      source: new VectorSource(),
      style: buildWebGLStyle(objectsParams ? objectsParams.style : { fillOpacity: 100 }),
      maxZoom,
      minZoom,
    }),
  HEATMAP: ({ weight, radius, blur }) =>
    new Heatmap({ source: new VectorSource(), weight, radius, blur, properties: { builtFor: { weight, radius } } }),
  DYNAMIC_IMAGE: ({ url, tabname, mapname, userId, label }) =>
    new ImageLayer({
      source: new ImageWMS({
        url,
        // The picture of the view alone is what the user takes hold of when moving the layer.
        ratio: 1,
        crossOrigin: "anonymous",
        params: { LAYERS: label, TABNAME: tabname, MAPNAME: mapname, USERID: userId, BACKGROUND: false },
      }),
      properties: { builtFor: { userId } },
    }),
};

/** An empty layer of the kind that is asked for; nothing for an unknown kind. */
export function createLayer(conf: LayerConf): Layer | undefined {
  const kind = kindOf(conf);
  return kind && makers[kind]?.(conf);
}

/** Whether the layer was built for other values than these, which it cannot take on later. */
export function isOutdated(layer: Layer, conf: LayerConf): boolean {
  const builtFor: Partial<LayerConf> = layer.get("builtFor") ?? {};
  return (
    layer.get("layerKind") !== kindOf(conf) ||
    (Object.keys(builtFor) as (keyof LayerConf)[]).some((key) => builtFor[key] !== conf[key])
  );
}
