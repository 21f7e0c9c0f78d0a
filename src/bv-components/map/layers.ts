import type Feature from "ol/Feature";
import type Layer from "ol/layer/Layer";
import type OlMap from "ol/Map";
import Cluster from "ol/source/Cluster";
import VectorSource from "ol/source/Vector";
import { Component } from "react";
import { createLayer, kindOf } from "./layer-kinds";
import { readObjects } from "./layer-objects";
import { confToOlStyle, type DrawingStyle } from "./layer-styles";
import type { LayerConf } from "./layer-types";

export * from "./layer-types";

interface LayersProps {
  map?: OlMap;
  layers?: readonly LayerConf[];
}

/** The map's data layers. They live in the map's own list, where their "id" tells them from the other layers. */
export default class Layers extends Component<LayersProps> {
  override componentDidMount() {
    this.bringInLine();
  }

  override componentDidUpdate() {
    this.bringInLine();
  }

  private bringInLine() {
    const { map, layers = [] } = this.props;
    if (!map) return;
    this.removeLayers(map, new Set(layers.map(({ layerId }) => layerId)));
    for (const conf of layers) {
      const layer = this.addOrUpdateLayer(map, conf);
      if (layer && isTimestampChanged(layer, conf)) this.updateObjects(map, layer, conf);
    }
  }

  private removeLayers(map: OlMap, listed: Set<string>) {
    for (const layer of map.getAllLayers()) {
      const id = layer.get("id");
      if (id && !listed.has(id)) map.removeLayer(layer);
    }
  }

  private addOrUpdateLayer(map: OlMap, conf: LayerConf): Layer | undefined {
    const present = map.getAllLayers().findLast((layer) => layer.get("id") === conf.layerId);
    if (present && present.get("layerKind") === kindOf(conf)) {
      if (isTimestampChanged(present, conf)) setCommonProperties(present, conf);
      return present;
    }
    if (present) map.removeLayer(present);
    const layer = createLayer(conf);
    if (!layer) return undefined;
    layer.setProperties({ name: conf.layerId, id: conf.layerId, layerKind: kindOf(conf) });
    setCommonProperties(layer, conf);
    map.addLayer(layer);
    return layer;
  }

  private updateObjects(map: OlMap, layer: Layer, conf: LayerConf) {
    const style = confToOlStyle(map, conf);
    if (style) setVectorStyle(layer, style);
    if (conf.objectsParams) {
      const { geometries, styledGeometries } = conf.objectsParams;
      if (geometries || styledGeometries) layer.set("timestamp", conf.timestamp);
      const source = innerSource(layer);
      source?.clear(true);
      source?.addFeatures(readObjects(map, conf));
    }
    if (conf.visible !== undefined) layer.setVisible(conf.visible);
  }

  override render() {
    return null;
  }
}

const isTimestampChanged = (layer: Layer, { timestamp }: LayerConf) =>
  !timestamp || layer.get("timestamp") !== timestamp;

function setCommonProperties(layer: Layer, { opacityPercent = 100, zIndex }: LayerConf) {
  layer.setOpacity(opacityPercent / 100);
  layer.setZIndex(zIndex || 1);
}

function setVectorStyle(layer: Layer, style: DrawingStyle) {
  if ("setStyle" in layer) (layer as Layer & { setStyle(style: DrawingStyle): void }).setStyle(style);
}

function innerSource(layer: Layer): VectorSource<Feature> | undefined {
  const source = layer.getSource();
  const inner = source instanceof Cluster ? source.getSource() : source;
  return inner instanceof VectorSource ? inner : undefined;
}
