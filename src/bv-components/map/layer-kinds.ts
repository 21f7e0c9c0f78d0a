import type Layer from "ol/layer/Layer";
import VectorLayer from "ol/layer/Vector";
import VectorSource from "ol/source/Vector";
import { LAYERKIND_VECTOR, type LayerConf, type LayerKind } from "./layer-types";

export const kindOf = ({ vector, layerKind }: LayerConf): LayerKind | undefined =>
  vector ? LAYERKIND_VECTOR : layerKind;

const makers: Partial<Record<LayerKind, (conf: LayerConf) => Layer>> = {
  VECTOR: ({ visible = true, declutter, maxZoom, minZoom, displayInLayerSwitcher, extraLayer }) =>
    new VectorLayer({
      source: new VectorSource(),
      visible,
      declutter,
      maxZoom,
      minZoom,
      properties: { displayInLayerSwitcher, extraLayer },
    }),
};

/** An empty layer of the kind that is asked for; nothing for an unknown kind. */
export function createLayer(conf: LayerConf): Layer | undefined {
  const kind = kindOf(conf);
  return kind && makers[kind]?.(conf);
}
