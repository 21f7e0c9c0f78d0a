/*
 * Drives an OpenLayers map through plain calls instead of React properties. addLayer builds a
 * layer and tags it with an id, and later calls find it by that id: _getLayer yields the layer,
 * _getSource the vector source holding its features, and getFeature one feature in it. Points,
 * shapes, style changes and removals share this path, so a layer has to be added before it can be
 * filled. Positions are passed in and out in degrees, while the view itself works in the map's
 * projection.
 */
import type Feature from "ol/Feature";
import type Geometry from "ol/geom/Geometry";
import Heatmap from "ol/layer/Heatmap";
import type Layer from "ol/layer/Layer";
import VectorLayer from "ol/layer/Vector";
import WebGLVectorLayer from "ol/layer/WebGLVector";
import type OlMap from "ol/Map";
import type MapBrowserEvent from "ol/MapBrowserEvent";
import { toLonLat, transformExtent } from "ol/proj";
import Cluster from "ol/source/Cluster";
import VectorSource from "ol/source/Vector";
import type { FlatStyle } from "ol/style/flat";
import Style from "ol/style/Style";
import { clusterStyle } from "./clusters";
import { createHereLayer, type HereOptions } from "./layer/Here";
import { addFeatures, createCircle, createMap, type MapOptions } from "./map-drawing";
import type { GeometryRecord, LonLat, Margins, MarkerRecord } from "./map-types";
import { createMarker, getMarkerStyle } from "./pins";
import { DEGREES, MERCATOR, toMapPoint } from "./projections";

export { getClusterRadius } from "./clusters";
export { addFeatures, createCircle, createMap } from "./map-drawing";
export { createMarker, getMarkerStyle } from "./pins";

/** Whatever else is given goes to the map library's layer. */
interface LayerOptions extends Partial<HereOptions> {
  source: "HERE" | "VECTOR" | "CLUSTER" | "WEBGL" | "HEATMAP";
  id: string;
  /** The place in the map's list, 0 being the ground; without it, on top. */
  index?: number;
  distance?: number;
  showClusterToggle?: boolean;
  /** Lets every cluster of a size look like the first one. */
  cacheStyles?: boolean;
  style?: FlatStyle;
  weight?: string;
  radius?: number;
  [option: string]: unknown;
}

/**
 * The value type includes undefined because the name may be unknown at run time; addLayer then
 * adds nothing.
 */
const makers: Record<string, ((options: LayerOptions) => Layer) | undefined> = {
  HERE: (options) => createHereLayer(options as unknown as HereOptions),
  // The new source stands after the spread because options.source holds the kind's name, which
  // would otherwise reach the layer as its source.
  VECTOR: (options) => new VectorLayer({ ...options, source: new VectorSource() }),
  CLUSTER: (options) => {
    // One cache for each layer: its keys tell only size and selection, so layers with different
    // colours must not share it.
    const cache = new Map<number, Style>();
    return new VectorLayer({
      ...options,
      source: new Cluster<Feature>({ distance: options.distance, source: new VectorSource() }),
      style: (cluster) =>
        clusterStyle(cluster, {
          colorOf: (member) => member.get("color"),
          showClusterToggle: options.showClusterToggle,
          cache,
          isCacheValid: Boolean(options.cacheStyles),
        }),
    });
  },
  // This layer takes a flat style object, so a missing style becomes an empty one.
  WEBGL: ({ style = {}, ...options }) => new WebGLVectorLayer({ ...options, style, source: new VectorSource() }),
  HEATMAP: (options) => new Heatmap({ ...options, source: new VectorSource() }),
};

/** A map that is driven by calls. Layers and features are found by their ids; what is not there is left alone. */
export default class BVMap {
  readonly map: OlMap;

  constructor(options?: MapOptions) {
    this.map = createMap(options);
  }

  addLayer(options: LayerOptions): void {
    const layer = makers[options.source]?.(options);
    if (!layer) return;
    // _getLayer compares this id, so it is set here for every kind of layer, whatever its maker
    // did with the options.
    layer.setProperties({ extraLayer: options.extraLayer, id: options.id });
    const layers = this.map.getLayers();
    // Inserting at the list's length appends. An index of 0 is kept, since only null and undefined
    // fall back to the length.
    layers.insertAt(options.index ?? layers.getLength(), layer);
  }

  /**
   * All markers are built first and handed over in one call. With noStyle no pin style is set
   * here.
   */
  addPoints(layerId: string, points: readonly MarkerRecord[], noStyle?: boolean): void {
    const features = points.map((point) => {
      const feature = createMarker(point);
      if (!noStyle) feature.setStyle(getMarkerStyle(point, feature));
      return feature;
    });
    this._getSource(layerId)?.addFeatures(features);
  }

  /**
   * Changes the name, selection and look of markers already there; positions stay as they are and
   * unknown ids are skipped.
   */
  updatePoints(layerId: string, points: readonly MarkerRecord[], noStyle?: boolean): void {
    for (const point of points) {
      const feature = this.getFeature(layerId, point.id);
      // Set before the style is made, so that getMarkerStyle is handed a feature with its new
      // values. A style remembered from before a hover would be out of date and is dropped.
      feature?.setProperties({ name: point.label || "", selected: point.selected, styleBeforeHover: undefined });
      if (feature && !noStyle) feature.setStyle(getMarkerStyle(point, feature));
    }
  }

  /**
   * Only a single Style object counts. A style function, a list of styles or no style gives null,
   * and the icon and z-index updates then change nothing.
   */
  _getFeatureStyle(layerId: string, featureId: MarkerRecord["id"]): Style | null {
    const style = this.getFeature(layerId, featureId)?.getStyle();
    return style instanceof Style ? style : null;
  }

  _getStyleImage(layerId: string, featureId: MarkerRecord["id"]) {
    return this._getFeatureStyle(layerId, featureId)?.getImage() ?? null;
  }

  getFeature(layerId: string, featureId: MarkerRecord["id"]): Feature | null {
    // Only undefined is ruled out beforehand, so an id of 0 is still looked up. In a clustered
    // layer this finds the marker itself, not its cluster.
    return (featureId !== undefined && this._getSource(layerId)?.getFeatureById(featureId)) || null;
  }

  removeFeature(layerId: string, featureId: MarkerRecord["id"]): void {
    const feature = this.getFeature(layerId, featureId);
    if (feature) this._getSource(layerId)?.removeFeature(feature);
  }

  updateIconScale(layerId: string, featureId: MarkerRecord["id"], scale: number): void {
    this._getStyleImage(layerId, featureId)?.setScale(scale);
    // Changing a style's image in place does not notify the map; changed() makes it draw the
    // feature again.
    this.getFeature(layerId, featureId)?.changed();
  }

  updateZIndex(layerId: string, featureId: MarkerRecord["id"], zIndex: number): void {
    this._getFeatureStyle(layerId, featureId)?.setZIndex(zIndex);
    this.getFeature(layerId, featureId)?.changed();
  }

  updateIconOpacity(layerId: string, featureId: MarkerRecord["id"], opacity: number): void {
    this._getStyleImage(layerId, featureId)?.setOpacity(opacity);
    this.getFeature(layerId, featureId)?.changed();
  }

  addFeatures(layerId: string, geometries: readonly GeometryRecord[]): void {
    const source = this._getSource(layerId);
    if (source) addFeatures(this.map, source, geometries);
  }

  addCircle(layerId: string, center: LonLat, radius: number): void {
    this._getSource(layerId)?.addFeature(createCircle(center, radius));
  }

  clearLayer(layerId: string): void {
    this._getSource(layerId)?.clear();
  }

  /** Visits the features under an event of the map, unless the view is moving; a true result ends the walk. */
  forEachFeature({ pixel }: MapBrowserEvent, visit: (feature: Feature) => unknown): void {
    const view = this._getView();
    if (view.getInteracting() || view.getAnimating()) return;
    this.map.forEachFeatureAtPixel(pixel, (feature) => visit(feature as Feature));
  }

  _getLayer(id: string): Layer | null {
    // Layers inside groups are searched too. If two share an id, the later one in the list is
    // found.
    return this.map.getAllLayers().findLast((layer) => layer.get("id") === id) ?? null;
  }

  /** Of a clustered layer, the source under its clusters. */
  _getSource(layerId: string): VectorSource<Feature<Geometry>> | null {
    const source = this._getLayer(layerId)?.getSource();
    // A Cluster is itself a VectorSource, holding the computed clusters, so it must be unwrapped
    // before the check below. Tile sources end as null.
    const inner = source instanceof Cluster ? source.getSource() : source;
    return inner instanceof VectorSource ? inner : null;
  }

  _getView() {
    return this.map.getView();
  }

  toLonLat(coordinate: number[]): number[] {
    return toLonLat(coordinate);
  }

  getCenter(): number[] {
    // A view without a centre yet reports longitude 0, latitude 0.
    return toLonLat(this._getView().getCenter() ?? [0, 0]);
  }

  /** West, south, east, north. */
  getExtent(): number[] {
    return transformExtent(this._getView().calculateExtent(this.map.getSize()), MERCATOR, DEGREES);
  }

  getZoom() {
    return this._getView().getZoom();
  }

  /**
   * Returns the library's listener key, which the caller needs to stop listening.
   */
  on(...listening: Parameters<OlMap["on"]>) {
    return this.map.on(...listening);
  }

  removeLayer(layerId: string): void {
    const layer = this._getLayer(layerId);
    if (layer) this.map.removeLayer(layer);
  }

  setTarget(target?: HTMLElement | string): void {
    this.map.setTarget(target);
  }

  setCenter(lon: number, lat: number): void {
    this._getView().setCenter(toMapPoint({ lon, lat }));
  }

  /** The corners may stand in any order. */
  setExtent([lon1, lat1, lon2, lat2]: number[], padding?: Margins): void {
    // The library expects minimums before maximums: 5, 50, 2, 48 becomes 2, 48, 5, 50.
    const corners = [Math.min(lon1, lon2), Math.min(lat1, lat2), Math.max(lon1, lon2), Math.max(lat1, lat2)];
    this._getView().fit(transformExtent(corners, DEGREES, MERCATOR), { size: this.map.getSize(), padding });
  }

  setZoom(zoom: number): void {
    this._getView().setZoom(zoom);
  }

  /**
   * OpenLayers keeps visibility, opacity and z-index as layer properties, so setting them here
   * takes effect. Changing "id" changes the name under which the layer is found.
   */
  updateLayer(layerId: string, property: string, value: unknown): void {
    this._getLayer(layerId)?.set(property, value);
  }

  updateSize(): void {
    this.map.updateSize();
  }
}
