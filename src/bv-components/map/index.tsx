import { boundingExtent, isEmpty } from "ol/extent";
import type Feature from "ol/Feature";
import WKT from "ol/format/WKT";
import Point from "ol/geom/Point";
import type Modify from "ol/interaction/Modify";
import type Layer from "ol/layer/Layer";
import type OlMap from "ol/Map";
import type MapBrowserEvent from "ol/MapBrowserEvent";
import { toLonLat } from "ol/proj";
import { Children, Component, type CSSProperties, cloneElement, isValidElement, type ReactNode } from "react";
import { addFeatures, createCircle, createMap, PARIS } from "./bvmap";
import Zoom from "./control/Zoom";
import { deployment } from "./deployment";
import { createHereLayer } from "./layer/Here";
import Layers, { type LayerConf } from "./layers";
import type { CircleRecord, ExtentRecord, GeometryRecord, LonLat, Margins, MarkerRecord } from "./map-types";
import { createMarkerDrag } from "./marker-drag";
import { MarkerHover } from "./marker-hover";
import { MarkersLayer, type MarkersLook } from "./markers-layer";
import { DEGREES, toMapPoint } from "./projections";

/** A finger covers more than the middle of a pin. */
const HIT_TOLERANCE_PX = 8;

type MarkerPlace = LonLat & { id: string | number };

interface ClickRecord extends LonLat {
  xpx: number;
  ypx: number;
  toElement: EventTarget | null;
  ctrlKey: boolean;
  altKey: boolean;
  shiftKey: boolean;
  resolution?: number;
  map: OlMap;
}

type PointerRecord =
  | (LonLat & {
      inMap: true;
      dragging: boolean;
      xpx: number;
      ypx: number;
      toElement: EventTarget | null;
      resolution?: number;
    })
  | { inMap: false; toElement: EventTarget | null };

export interface BVMapProps extends MarkersLook {
  children?: ReactNode;
  width: string;
  height: string;
  className: string;
  style: CSSProperties;
  /** Null for none: the view is then fitted to what the map shows. */
  center: LonLat | null;
  zoom: number;
  maxZoom: number;
  extent: ExtentRecord | null;
  /** What every fitted area keeps free around it. */
  extentPadding: Margins;
  noFit: boolean;
  markers: readonly MarkerRecord[];
  /** Changes of single markers, which spare drawing all of them again. */
  updatedMarkers?: readonly MarkerRecord[];
  addedMarkers?: readonly MarkerRecord[];
  removedMarkers?: readonly MarkerRecord[];
  dontClearMarkersOnUpdate: boolean;
  /** Every update draws all markers and puts the view back to what the properties say. */
  forceRefresh?: boolean;
  /** Every update draws all markers and leaves the view. */
  refreshMarkers: boolean;
  markersLayerZIndex: number;
  circles: readonly CircleRecord[];
  geometries: readonly GeometryRecord[];
  layers: readonly LayerConf[];
  updateSize?: boolean;
  useDefaultHoverStyle: boolean;
  /** The tiles under a map without a tile layer among its children. */
  appId: string;
  appCode: string;
  hereBaseUrl?: string;
  onClickCustomZoom?: () => void;
  onDisplayed?: () => void;
  onMarkerClick?: (marker: MarkerPlace) => void;
  onClusterClick?: (members: LonLat[]) => void;
  onFeatureClick?: (click: MarkerPlace & { f: Feature }) => void;
  onSingleClick?: (click: ClickRecord) => void;
  onMarkerDragStart?: (marker: MarkerPlace) => void;
  onMarkerDragEnd?: (marker: MarkerPlace) => void;
  onMarkerEnter?: (id: string | number) => void;
  onMarkerLeave?: (id: string | number) => void;
  onMoveEnd?: (center: number[], zoom?: number, resolution?: number, isExtentFit?: true) => void;
  onMoveMouse?: (pointer: PointerRecord) => void;
}

const isExtentDefined = (extent: ExtentRecord | null): extent is ExtentRecord =>
  !!extent && [extent.lon1, extent.lat1, extent.lon2, extent.lat2].every(Number.isFinite);

const placeOf = (marker: Feature): MarkerPlace => {
  const [lon, lat] = toLonLat((marker.getGeometry() as Point).getCoordinates());
  return { lon, lat, id: marker.get("id") };
};

/** Whether an element puts tiles under the map. */
function isTileLayer(child: ReactNode): boolean {
  if (!isValidElement<Record<string, unknown>>(child)) return false;
  // An element made by JSX does not hold the defaults of its class.
  const { defaultProps } = child.type as { defaultProps?: object };
  const { displayInLayerSwitcher, extraLayer } = { ...defaultProps, ...child.props } as Record<string, unknown>;
  return displayInLayerSwitcher != null && !extraLayer;
}

/** A map with markers. Its children are handed the map as their property "map". */
export default class BVMap extends Component<BVMapProps> {
  static defaultProps = {
    width: "100%",
    height: "300px",
    className: "",
    style: {},
    center: PARIS,
    zoom: 3,
    maxZoom: 19,
    extent: null,
    extentPadding: [24, 24, 2, 24],
    noFit: false,
    markers: [],
    dontClearMarkersOnUpdate: false,
    refreshMarkers: false,
    markersLayerZIndex: 1000,
    circles: [],
    geometries: [],
    layers: [],
    useDefaultHoverStyle: true,
    appId: deployment.hereAppId,
    appCode: deployment.hereAppCode,
  };

  private readonly elementId = `${Math.round(Date.now() * Math.random())}`;
  private element: HTMLElement | null = null;
  private map?: OlMap;
  private markersLayer?: MarkersLayer;
  private readonly pins: ConstructorParameters<typeof MarkersLayer>[1] = new Map();
  private hover?: MarkerHover;
  private dragInteraction?: Modify;
  private appliedUpdates = "";
  private lastZoom?: number;
  private dragging = false;
  private extentRefresh = false;

  override shouldComponentUpdate(next: BVMapProps) {
    const { props } = this;
    const keys = new Set([...Object.keys(props), ...Object.keys(next)]) as Set<keyof BVMapProps>;
    return [...keys].some((key) => props[key] !== next[key] && (key !== "forceRefresh" || next[key]));
  }

  override componentDidMount() {
    this.guard(() => this.loadMap());
    window.addEventListener("resize", this.resize);
    // The children wait for the map.
    this.forceUpdate();
  }

  override componentDidUpdate(previous: BVMapProps) {
    this.guard(() => this.applyProps(previous));
  }

  override componentWillUnmount() {
    window.removeEventListener("resize", this.resize);
    this.hover?.stop();
    this.map?.dispose();
    this.map = undefined;
  }

  /** A fault of the map must not take the page away with it. */
  private guard(work: () => void) {
    try {
      work();
    } catch (error) {
      console.error("The map could not be drawn", error);
    }
  }

  private loadMap() {
    const { center, zoom, maxZoom } = this.props;
    const map = createMap({ ...(center ?? PARIS), zoom, maxZoom, target: this.element ?? undefined });
    this.map = map;
    this.createDefaultLayer(map);
    this.addMarkersLayer(map);
    this.hover = new MarkerHover(
      map,
      () => this.props,
      (layer) => layer === this.markersLayer?.layer,
      () => this.dragging,
    );
    map.on("singleclick", this.handleClick);
    map.on("movestart", () => {
      this.dragging = true;
    });
    map.on("moveend", this.handleMoveEnd);
    map.on("pointermove", this.handlePointerMove);
    map.getViewport()?.addEventListener("mouseleave", this.handleMouseLeave);
    map.once("rendercomplete", () => this.guard(this.handleDisplayed));
    this.updateMap(false);
  }

  private createDefaultLayer(map: OlMap) {
    const { children, appId, appCode, hereBaseUrl } = this.props;
    const hasTiles = Children.toArray(children).some(isTileLayer);
    if (hasTiles || !(hereBaseUrl || deployment.hereHost)) return;
    map.addLayer(
      createHereLayer({
        base: "base",
        type: "maptile",
        scheme: "normal.day",
        name: "Here",
        visible: true,
        displayInLayerSwitcher: true,
        appId,
        appCode,
        baseUrl: hereBaseUrl,
      }),
    );
  }

  private addMarkersLayer(map: OlMap) {
    if (this.markersLayer) map.removeLayer(this.markersLayer.layer);
    this.markersLayer = new MarkersLayer(() => this.props, this.pins, this.props.markersLayerZIndex);
    map.addLayer(this.markersLayer.layer);
  }

  private applyProps(previous: BVMapProps) {
    const { map, markersLayer, props } = this;
    if (!map || !markersLayer) return;
    const { addedMarkers, removedMarkers, updatedMarkers } = props;
    if (props.clusterDistance !== previous.clusterDistance) {
      this.addMarkersLayer(map);
      this.updateMap(false);
    }
    if (props.extent !== previous.extent) this.extentRefresh = true;
    const isListChanged = !addedMarkers && !removedMarkers && props.markers.length !== previous.markers.length;
    if (props.forceRefresh || props.refreshMarkers || isListChanged) this.updateMap(props.refreshMarkers);
    if (JSON.stringify(updatedMarkers ?? []) !== this.appliedUpdates) this.updateMarkers();
    if (addedMarkers?.length && addedMarkers !== previous.addedMarkers) {
      const added = this.markersLayer?.add(addedMarkers);
      if (added?.some((marker) => marker.get("draggable"))) this.makeDraggable();
    }
    if (removedMarkers?.length && removedMarkers !== previous.removedMarkers) {
      this.markersLayer?.remove(removedMarkers);
      if (removedMarkers.some(({ draggable }) => draggable)) this.makeDraggable();
    }
    if (props.updateSize) this.resize();
  }

  private updateMarkers() {
    const { updatedMarkers = [] } = this.props;
    this.markersLayer?.update(updatedMarkers);
    this.appliedUpdates = JSON.stringify(updatedMarkers);
  }

  /** Draws everything among the markers; with `forceRefresh`, and not only for the markers, fits the view. */
  private updateMap(onlyMarkers: boolean) {
    const { map, markersLayer, props } = this;
    if (!map || !markersLayer) return;
    if (!props.dontClearMarkersOnUpdate || (props.addedMarkers?.length && props.removedMarkers?.length)) {
      markersLayer.source.clear(true);
      markersLayer.add(props.markers.filter(({ lon, lat }) => typeof lon === "number" && typeof lat === "number"));
      this.makeDraggable();
      this.updateMarkers();
    }
    markersLayer.source.addFeatures(props.circles.map(({ center, radius }) => createCircle(center, radius)));
    addFeatures(map, markersLayer.source, props.geometries);
    if (!onlyMarkers && props.forceRefresh) this.fitView(map);
  }

  private fitView(map: OlMap) {
    const { noFit, zoom, center } = this.props;
    this.resize();
    if (noFit) return;
    if (zoom) map.getView().setZoom(zoom);
    if (center) map.getView().setCenter(toMapPoint(center));
    else this.zoomToDataExtent(map);
    this.zoomExtent();
  }

  private zoomToDataExtent(map: OlMap) {
    const extent = this.markersLayer?.source.getExtent();
    if (extent && !isEmpty(extent))
      map.getView().fit(extent, { size: map.getSize(), padding: this.props.extentPadding });
  }

  /** Fits the view to the area that the host gives, once for each that it gives. */
  private zoomExtent() {
    const { map } = this;
    const { extent, extentPadding } = this.props;
    if (!map || !isExtentDefined(extent) || !this.extentRefresh) return;
    this.extentRefresh = false;
    const corners = [
      toMapPoint({ lon: extent.lon1, lat: extent.lat1 }),
      toMapPoint({ lon: extent.lon2, lat: extent.lat2 }),
    ];
    map.getView().fit(boundingExtent(corners), { size: map.getSize(), padding: extentPadding });
    this.reportView(true);
  }

  private reportView(isExtentFit?: true) {
    const view = this.map?.getView();
    if (!view || !this.props.onMoveEnd) return;
    const center = toLonLat(view.getCenter() ?? [0, 0]);
    this.props.onMoveEnd(center, view.getZoom(), view.getResolution(), ...(isExtentFit ? [isExtentFit] : []));
  }

  private readonly resize = () => {
    if (this.element) this.map?.setSize([this.element.clientWidth, this.element.clientHeight]);
  };

  private readonly handleDisplayed = () => {
    this.extentRefresh = true;
    this.zoomExtent();
    this.props.onDisplayed?.();
  };

  private readonly handleMoveEnd = () => {
    this.dragging = false;
    const zoom = this.map?.getView().getZoom();
    if (zoom !== undefined && zoom !== this.lastZoom) {
      this.markersLayer?.setDistance(zoom);
      this.lastZoom = zoom;
    }
    this.reportView();
  };

  private readonly handlePointerMove = (event: MapBrowserEvent) => {
    const { onMoveMouse } = this.props;
    if (!onMoveMouse) return;
    const [lon, lat] = toLonLat(event.coordinate);
    const [xpx, ypx] = event.pixel;
    const { target: toElement } = event.originalEvent;
    const resolution = event.map.getView().getResolution();
    onMoveMouse({ inMap: true, dragging: event.dragging, lon, lat, xpx, ypx, toElement, resolution });
  };

  private readonly handleMouseLeave = ({ relatedTarget, target }: MouseEvent) => {
    if (relatedTarget instanceof Element && relatedTarget.closest(".ol-viewport")) return;
    this.props.onMoveMouse?.({ inMap: false, toElement: relatedTarget ?? target });
  };

  private readonly handleClick = ({ map, coordinate, pixel, originalEvent }: MapBrowserEvent) => {
    const [lon, lat] = toLonLat(coordinate);
    const [xpx, ypx] = pixel;
    const { target: toElement, ctrlKey, altKey, shiftKey } = originalEvent as PointerEvent;
    const resolution = map.getView().getResolution();
    this.props.onSingleClick?.({ lon, lat, xpx, ypx, toElement, ctrlKey, altKey, shiftKey, resolution, map });
    map.forEachFeatureAtPixel(pixel, (hit, layer) => this.visit(hit as Feature, layer, { lon, lat }), {
      hitTolerance: HIT_TOLERANCE_PX,
    });
  };

  /** Tells the host what was tapped; true when what lies under it does not count. */
  private visit(hit: Feature, layer: Layer, tapped: LonLat): boolean {
    const members: Feature[] = hit.get("features") ?? [hit];
    const { onClusterClick, onFeatureClick } = this.props;
    if (members.length > 1 && onClusterClick) {
      onClusterClick(members.map(placeOf).map(({ lon, lat }) => ({ lon, lat })));
      return true;
    }
    const [feature] = members;
    if (layer === this.markersLayer?.layer && feature.getGeometry() instanceof Point) {
      // An open popup takes the same tap as one outside it; only after its closing may the marker open another.
      queueMicrotask(() => this.props.onMarkerClick?.(placeOf(feature)));
      return true;
    }
    onFeatureClick?.({ ...tapped, id: feature.get("id"), f: feature });
    return false;
  }

  private makeDraggable() {
    const { map, markersLayer } = this;
    const features = markersLayer?.draggable() ?? [];
    if (!map || !markersLayer || !features.length) return;
    if (this.dragInteraction) map.removeInteraction(this.dragInteraction);
    this.dragInteraction = createMarkerDrag(features, markersLayer.layer, {
      onStart: (marker) => {
        this.dragging = true;
        this.props.onMarkerDragStart?.(placeOf(marker));
      },
      onEnd: (marker) => {
        this.dragging = false;
        this.props.onMarkerDragEnd?.(placeOf(marker));
      },
    });
    map.addInteraction(this.dragInteraction);
  }

  private renderChildren() {
    return Children.map(this.props.children, (child) =>
      isValidElement<{ map?: OlMap }>(child) && typeof child.type !== "string"
        ? cloneElement(child, { map: this.map })
        : child,
    );
  }

  override render() {
    const { width, height, className, style, layers, onClickCustomZoom } = this.props;
    return (
      <div
        id={this.elementId}
        className={`map ${className}`}
        style={{ width, height, ...style }}
        ref={(element) => {
          this.element = element;
        }}
      >
        <Zoom map={this.map} onClickCustomZoom={onClickCustomZoom} />
        {this.renderChildren()}
        <Layers map={this.map} layers={layers} />
      </div>
    );
  }
}

/** A geometry's text, from the projection `srs` into degrees. */
export function wktToLonLat(wkt: string, srs: string): string {
  const format = new WKT();
  const geometry = format.readGeometry(wkt, { dataProjection: srs, featureProjection: DEGREES });
  return format.writeGeometry(geometry, { decimals: 6 });
}
