import type Feature from "ol/Feature";
import ImageLayer from "ol/layer/Image";
import type Layer from "ol/layer/Layer";
import type OlMap from "ol/Map";
import VectorSource from "ol/source/Vector";
import { Component } from "react";
import { keepPage } from "./keep-page";
import { createLayer, isOutdated, kindOf } from "./layer-kinds";
import { makeMovable } from "./layer-moving";
import { readObjects } from "./layer-objects";
import { confToOlStyle, type DrawingStyle } from "./layer-styles";
import { LAYERKIND_POINTS_WEBGL, type LayerConf } from "./layer-types";

export { indexWebGLColors } from "./layer-styles";
export * from "./layer-types";

interface LayersProps {
  map?: OlMap;
  layers?: readonly LayerConf[];
}

/** The map's data layers. They live in the map's own list, where their "id" tells them from the other layers. */
export default class Layers extends Component<LayersProps> {
  override componentDidMount() {
    keepPage(() => this.bringInLine());
  }

  override componentDidUpdate() {
    keepPage(() => this.bringInLine());
  }

  override componentWillUnmount() {
    const { map } = this.props;
    if (map) this.removeLayers(map, []);
  }

  private bringInLine() {
    const { map, layers = [] } = this.props;
    if (!map) return;
    this.removeLayers(map, layers);
    for (const conf of layers) {
      const layer = addOrUpdateLayer(map, conf);
      if (layer && isTimestampChanged(layer, conf)) updateObjects(map, layer, conf);
    }
  }

  private removeLayers(map: OlMap, except: readonly LayerConf[]) {
    const listed = new Set(except.map(({ layerId }) => layerId));
    for (const layer of map.getAllLayers()) {
      const id = layer.get("id");
      if (id && !listed.has(id)) removeLayer(map, layer);
    }
  }

  override render() {
    return null;
  }
}

const isTimestampChanged = (layer: Layer, { timestamp }: LayerConf) =>
  !timestamp || layer.get("timestamp") !== timestamp;

function removeLayer(map: OlMap, layer: Layer) {
  layer.get("stopMoving")?.();
  map.removeLayer(layer);
  // A WebGL layer would keep its drawing context.
  layer.dispose();
}

function addOrUpdateLayer(map: OlMap, conf: LayerConf): Layer | undefined {
  // While a picture is being replaced, the new one stands above the old one.
  const present = map.getAllLayers().findLast((layer) => layer.get("id") === conf.layerId);
  const isChanged = present && isTimestampChanged(present, conf);
  // The look of WebGL points is fixed when their layer is made.
  if (present && !isOutdated(present, conf) && !(isChanged && kindOf(conf) === LAYERKIND_POINTS_WEBGL)) {
    if (isChanged) setPlace(present, conf);
    return present;
  }
  const layer = createLayer(conf);
  if (present) replaceLayer(map, present, layer);
  if (!layer) return undefined;
  layer.setProperties({ name: conf.layerId, id: conf.layerId, layerKind: kindOf(conf) });
  setPlace(layer, conf);
  map.addLayer(layer);
  return layer;
}

/** A picture stays until the next one has come, or failed to, so that the map shows no gap. */
function replaceLayer(map: OlMap, old: Layer, next?: Layer) {
  const source = next instanceof ImageLayer && old instanceof ImageLayer && next.getSource();
  if (!source) return removeLayer(map, old);
  const remove = () => {
    source.un(["imageloadend", "imageloaderror"], remove);
    removeLayer(map, old);
  };
  source.on(["imageloadend", "imageloaderror"], remove);
}

function setPlace(layer: Layer, { opacityPercent = 100, zIndex }: LayerConf) {
  layer.setOpacity(opacityPercent / 100);
  layer.setZIndex(zIndex || 1);
}

function updateObjects(map: OlMap, layer: Layer, conf: LayerConf) {
  const style = confToOlStyle(map, conf);
  if (style) setVectorStyle(layer, style);
  const source = layer.getSource();
  const objects = source instanceof VectorSource ? (source as VectorSource<Feature>) : undefined;
  const { geometries, styledGeometries } = conf.objectsParams ?? {};
  if (!conf.objectsParams || geometries || styledGeometries) layer.set("timestamp", conf.timestamp);
  if (conf.objectsParams) {
    objects?.clear(true);
    objects?.addFeatures(readObjects(map, conf));
  }
  layer.get("stopMoving")?.();
  layer.set("stopMoving", conf.movable && makeMovable(map, layer, objects?.getFeatures() ?? [], conf));
  if (conf.visible !== undefined) layer.setVisible(conf.visible);
}

function setVectorStyle(layer: Layer, style: DrawingStyle) {
  // A layer of WebGL points has the method too, for styles of another kind.
  if (layer.get("layerKind") !== LAYERKIND_POINTS_WEBGL && "setStyle" in layer)
    (layer as Layer & { setStyle(style: DrawingStyle): void }).setStyle(style);
}
