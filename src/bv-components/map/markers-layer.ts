/*
 * Holds the map's markers in one vector source and shows them through one layer, either directly
 * or through a cluster source wrapped around it. Records become features on the way in, and pins
 * already built for an equal look are reused from a map that the caller owns. Later changes find
 * their features by the "id" property. The zoom decides which of the two sources the layer reads,
 * while the features themselves stay in the plain one.
 */
import type Feature from "ol/Feature";
import type Point from "ol/geom/Point";
import VectorLayer from "ol/layer/Vector";
import Cluster from "ol/source/Cluster";
import VectorSource from "ol/source/Vector";
import type Style from "ol/style/Style";
import { clusterStyle } from "./clusters";
import { DRAWN_BEYOND_VIEW_PX } from "./drawn-area";
import type { MarkerRecord } from "./map-types";
import { createMarker, getMarkerStyle } from "./pins";
import { toMapPoint } from "./projections";

const CLUSTERED_BELOW_ZOOM = 17;

export interface MarkersLook {
  clusterDistance?: number | null;
  getMarkerStyleKey?: (marker: MarkerRecord) => unknown;
  markersMap?: Readonly<Record<string, { color?: string }>> | null;
  showClusterToggle?: boolean;
}

interface Pin {
  style: Style;
  color: unknown;
  selectedStyle: unknown;
}

/** What pins of one look have in common. */
function pinLook(marker: MarkerRecord, feature: Feature): string {
  // Leaves out what doesn't alter the drawing, so two markers that differ only in id and position
  // give the same text and share a pin. The name is taken from the feature because the record's
  // properties may have replaced the label.
  const { id: _id, lon: _lon, lat: _lat, selected: _selected, properties: _properties, ...look } = marker;
  return JSON.stringify([feature.get("name"), look]);
}

/** The markers, each with its own pin or grouped into clusters, and whatever else is drawn among them. */
export class MarkersLayer {
  readonly source = new VectorSource();
  readonly layer: VectorLayer;
  private readonly clusters?: Cluster<Feature>;
  private readonly clusterStyles = new Map<number, Style>();

  constructor(
    private readonly look: () => MarkersLook,
    /** Outlives the layer. */
    private readonly pins: Map<unknown, Pin>,
    zIndex: number,
  ) {
    const distance = look().clusterDistance;
    // Whether clusters exist at all is settled here: a distance given later has no effect on a
    // layer built without one.
    if (distance) this.clusters = new Cluster({ distance, source: this.source as VectorSource<Feature> });
    this.layer = new VectorLayer({
      properties: { name: "MarkersLayer" },
      zIndex,
      renderBuffer: DRAWN_BEYOND_VIEW_PX,
      source: this.clusters ?? this.source,
      ...(this.clusters && { style: (cluster) => this.clusterStyleFn(cluster as Feature) }),
    });
  }

  private clusterStyleFn(cluster: Feature) {
    const { markersMap, showClusterToggle } = this.look();
    // With a markersMap the colours depend on which members a cluster has, so the cache is then
    // declared not valid.
    return clusterStyle(cluster, {
      colorOf: (member) => markersMap?.[member.get("id")]?.color,
      showClusterToggle,
      cache: this.clusterStyles,
      isCacheValid: !markersMap,
    });
  }

  /** Close up every marker shows alone. */
  setDistance(zoom: number) {
    const { clusters } = this;
    if (!clusters) return;
    const isClustered = zoom < CLUSTERED_BELOW_ZOOM;
    // With a clusterDistance of 40, zoom 16.9 gives 40 and the cluster source; zoom 17 gives 0 and
    // the plain source.
    const distance = (isClustered && this.look().clusterDistance) || 0;
    if (clusters.getDistance() === distance) return;
    clusters.setDistance(distance);
    this.layer.setSource(isClustered ? clusters : this.source);
  }

  add(markers: readonly MarkerRecord[]): Feature<Point>[] {
    const features = markers.map((marker) => this.addMarker(marker));
    this.source.addFeatures(features);
    return features;
  }

  private addMarker(marker: MarkerRecord): Feature<Point> {
    const feature = createMarker(marker);
    // The source would leave out a second marker of the same id, such as the worker's newer position.
    feature.setId(undefined);
    // The host's own key function takes precedence over the text made by pinLook.
    const key = (this.look().getMarkerStyleKey ?? ((record) => pinLook(record, feature)))(marker);
    const known = this.pins.get(key);
    // A reused pin skips getMarkerStyle, so the two properties which that function would leave on
    // the feature are copied here. They are set silently, without change events.
    if (known) {
      feature.set("color", known.color, true);
      feature.set("selectedStyle", known.selectedStyle, true);
      feature.setStyle(known.style);
      return feature;
    }
    const style = getMarkerStyle(marker, feature);
    // A falsy key is never stored, so such a marker gets a pin of its own.
    if (key) this.pins.set(key, { style, color: feature.get("color"), selectedStyle: feature.get("selectedStyle") });
    feature.setStyle(style);
    return feature;
  }

  /** Relabels, restyles and moves markers that are there. */
  update(markers: readonly MarkerRecord[]) {
    this.forEachOf(markers, (feature, marker) => {
      // The name must be set before getMarkerStyle, which reads it from the feature. Clearing
      // styleBeforeHover makes the next hover remember the new style instead of bringing back the
      // old one.
      feature.setProperties({ name: marker.label || "", selected: marker.selected, styleBeforeHover: undefined });
      feature.setStyle(getMarkerStyle(marker, feature));
      (feature.getGeometry() as Point).setCoordinates(toMapPoint(marker));
    });
  }

  remove(markers: readonly MarkerRecord[]) {
    this.forEachOf(markers, (feature) => this.source.removeFeature(feature));
  }

  private forEachOf(markers: readonly MarkerRecord[], change: (feature: Feature, marker: MarkerRecord) => void) {
    // If records share an id the last one wins, and every feature with that id is changed. Records
    // without a feature are passed over.
    const byId = new Map(markers.map((marker) => [marker.id, marker]));
    for (const feature of this.source.getFeatures()) {
      const marker = byId.get(feature.get("id"));
      if (marker) change(feature, marker);
    }
  }

  draggable(): Feature[] {
    return this.source.getFeatures().filter((feature) => feature.get("draggable"));
  }
}
