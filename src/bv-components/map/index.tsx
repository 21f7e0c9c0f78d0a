/*
 * Keeps an OpenLayers map in step with React properties. The map is built once its element has a
 * size; after that each update runs through applyProps, which compares old and new properties and
 * changes single markers or redraws through updateMap. In the other direction, map events pass
 * through the handlers, which turn positions into degrees and call the host. The map, its markers
 * layer and the dragging flag live in instance fields, so changing them does not render anything
 * by itself.
 */
import { deployment } from "deployment";
import { boundingExtent, isEmpty } from "ol/extent";
import type Feature from "ol/Feature";
import WKT from "ol/format/WKT";
import Point from "ol/geom/Point";
import type Modify from "ol/interaction/Modify";
import type Layer from "ol/layer/Layer";
import type OlMap from "ol/Map";
import type MapBrowserEvent from "ol/MapBrowserEvent";
import { toLonLat } from "ol/proj";
import { Children, Component, cloneElement, isValidElement, type ReactNode } from "react";
import Zoom from "./control/Zoom";
import InfoBubble from "./infoBubble";
import { keepPage } from "./keep-page";
import { createHereLayer } from "./layer/Here";
import Layers from "./layers";
import { addFeatures, createCircle, createMap, PARIS } from "./map-drawing";
import type { BVMapProps, MarkerPlace } from "./map-props";
import type { ExtentRecord, LonLat } from "./map-types";
import { createMarkerDrag } from "./marker-drag";
import { MarkerHover } from "./marker-hover";
import { MarkersLayer } from "./markers-layer";
import { DEGREES, toMapPoint } from "./projections";
import SelectLayer from "./selectLayer";

/** A finger covers more than the middle of a pin. */
const HIT_TOLERANCE_PX = 8;

/**
 * Number.isFinite also turns away text and NaN, so one unusable corner value makes the whole area
 * count as undefined.
 */
const isExtentDefined = (extent: ExtentRecord | null): extent is ExtentRecord =>
  !!extent && [extent.lon1, extent.lat1, extent.lon2, extent.lat2].every(Number.isFinite);

/**
 * Works for point geometries only; visit checks a single hit before passing it here.
 */
const placeOf = (marker: Feature): MarkerPlace => {
  const [lon, lat] = toLonLat((marker.getGeometry() as Point).getCoordinates());
  return { lon, lat, id: marker.get("id") };
};

/** Whether an element puts tiles under the map. */
function isTileLayer(child: ReactNode): boolean {
  if (!isValidElement<Record<string, unknown>>(child)) return false;
  // An element made by JSX does not hold the defaults of its class.
  const { defaultProps } = child.type as { defaultProps?: object };
  // The child's own values override the defaults. A displayInLayerSwitcher of false still marks a
  // tile layer, since only null and undefined fail the test.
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
  /**
   * Handed to each MarkersLayer in turn, so its entries outlast a layer that is replaced.
   */
  private readonly pins: ConstructorParameters<typeof MarkersLayer>[1] = new Map();
  private hover?: MarkerHover;
  private dragInteraction?: Modify;
  /**
   * The updatedMarkers last applied, as JSON, so that a new array with equal content is not
   * applied again.
   */
  private appliedUpdates = "";
  private lastZoom?: number;
  /**
   * True while the map moves or a marker is dragged; the hover handling reads it.
   */
  private dragging = false;
  private popupPosition?: LonLat;
  /** What the host wanted when the view was last set. */
  private shownView?: { wanted: string; chosen?: object };

  override shouldComponentUpdate(next: BVMapProps) {
    const { props } = this;
    const keys = new Set([...Object.keys(props), ...Object.keys(next)]) as Set<keyof BVMapProps>;
    // Keys of both sides are compared, so a property that disappears counts as well. When
    // forceRefresh is merely switched off, nothing is drawn.
    return [...keys].some((key) => props[key] !== next[key] && (key !== "forceRefresh" || next[key]));
  }

  override componentDidMount() {
    window.addEventListener("resize", this.resize);
    this.sizeObserver.observe(this.element as HTMLElement);
    // If the element already has a size, this builds the map at once; otherwise the observer calls
    // start again when the size changes.
    this.start();
  }

  /** An area fitted into an element that has no size yet would leave the view anywhere. */
  private readonly start = () => {
    if (!this.element?.clientWidth || !this.element.clientHeight) return;
    // Disconnected before building, so that a later change of size cannot build a second map.
    this.sizeObserver.disconnect();
    // The map is no property, so only a forced update gets past shouldComponentUpdate. It reaches
    // applyProps with old and new properties equal.
    keepPage(() => this.loadMap());
    // The children wait for the map.
    this.forceUpdate();
  };

  /**
   * Has to stand below start: fields are set in order, and the observer would otherwise be given
   * undefined.
   */
  private readonly sizeObserver = new ResizeObserver(this.start);

  override componentDidUpdate(previous: BVMapProps) {
    keepPage(() => this.applyProps(previous));
  }

  override componentWillUnmount() {
    // The observer may still be waiting here if the element never had a size.
    this.sizeObserver.disconnect();
    window.removeEventListener("resize", this.resize);
    this.hover?.stop();
    this.map?.dispose();
    // Later calls that look for the map then find none and do nothing.
    this.map = undefined;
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
    // A tap that has closed a menu over the map is none on the map.
    map.addEventListener("pointerup", (event) => {
      if ((event as MapBrowserEvent).originalEvent.defaultPrevented) event.preventDefault();
    });
    // This fires for animated moves too, so the flag covers any movement of the view until
    // moveend.
    map.on("movestart", () => {
      this.dragging = true;
    });
    map.on("moveend", this.handleMoveEnd);
    map.on("pointermove", this.handlePointerMove);
    map.getViewport()?.addEventListener("mouseleave", this.handleMouseLeave);
    map.once("rendercomplete", () => keepPage(this.handleDisplayed));
    // Otherwise the drawing that brings the map to the children does the same.
    if (!this.props.forceRefresh && !this.props.refreshMarkers) this.updateMap(false);
  }

  private createDefaultLayer(map: OlMap) {
    const { children, appId, appCode, hereBaseUrl } = this.props;
    const hasTiles = Children.toArray(children).some(isTileLayer);
    // Ground tiles are added only if no child brings its own and a host to load them from is
    // known.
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
    // The markers layer is replaced as a whole when the cluster distance changes, and updateMap
    // then draws into the new one.
    if (props.clusterDistance !== previous.clusterDistance) {
      this.addMarkersLayer(map);
      this.updateMap(false);
    }
    // Only the lengths are compared: markers exchanged one for one need forceRefresh or
    // refreshMarkers. A host that passes added or removed markers avoids the full redraw here.
    const isListChanged = !addedMarkers && !removedMarkers && props.markers.length !== previous.markers.length;
    // With refreshMarkers the view is not fitted, even if forceRefresh is set too.
    if (props.forceRefresh || props.refreshMarkers || isListChanged) this.updateMap(props.refreshMarkers);
    if (JSON.stringify(updatedMarkers ?? []) !== this.appliedUpdates) this.updateMarkers();
    // Compared by reference, so the same array does not add its markers again on the next update.
    if (addedMarkers?.length && addedMarkers !== previous.addedMarkers) {
      // Read from the field, since the local variable may still hold the layer replaced above.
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
    // Existing markers are kept on request, unless markers are both added and removed in the same
    // update; then everything is drawn anew.
    if (!props.dontClearMarkersOnUpdate || (props.addedMarkers?.length && props.removedMarkers?.length)) {
      // The argument skips the removal event for each feature.
      markersLayer.source.clear(true);
      // The type is tested, not truthiness, so a marker at longitude 0 stays while one with a
      // missing or textual coordinate is left out.
      markersLayer.add(props.markers.filter(({ lon, lat }) => typeof lon === "number" && typeof lat === "number"));
      this.makeDraggable();
      this.updateMarkers();
    }
    // Circles and geometries share the markers' source, so the clearing above removes them too,
    // and fitting to the data takes them in.
    markersLayer.source.addFeatures(props.circles.map(({ center, radius }) => createCircle(center, radius)));
    addFeatures(map, markersLayer.source, props.geometries);
    if (!onlyMarkers && props.forceRefresh) this.fitView(map);
  }

  /** Sets the view to what the host wants, unless it wants the same as before: the user may have moved the map. */
  private fitView(map: OlMap) {
    const { noFit, zoom, center, extent, chosen } = this.props;
    // The fits below use the map's size, which must match the element first.
    this.resize();
    if (noFit) return;
    // With a centre given, changes in the data do not move the view.
    const data = center ? undefined : this.markersLayer?.source.getExtent();
    const wanted = JSON.stringify([zoom, center?.lon, center?.lat, extent, data]);
    // If the same centre and zoom are wanted again, the user's own panning is kept. A new `chosen`
    // object, compared by reference, sets the view again all the same.
    if (this.shownView?.wanted === wanted && (!chosen || chosen === this.shownView.chosen)) return;
    this.shownView = { wanted, chosen };
    const view = map.getView();
    // A popup that still moves the view would carry on from where it began.
    if (view.getAnimating()) view.cancelAnimations();
    view.setRotation(0);
    // Later steps win: fitting to the data replaces this zoom, and a defined extent, fitted last,
    // replaces whatever was set before. A zoom of 0 is not applied.
    if (zoom) view.setZoom(zoom);
    if (center) view.setCenter(toMapPoint(center));
    else if (data && !isEmpty(data)) view.fit(data, { size: map.getSize(), padding: this.props.extentPadding });
    this.zoomExtent();
  }

  private zoomExtent() {
    const { map } = this;
    const { extent, extentPadding } = this.props;
    if (!map || !isExtentDefined(extent)) return;
    // boundingExtent sorts the values, so the two corners may come in either order.
    const corners = [
      toMapPoint({ lon: extent.lon1, lat: extent.lat1 }),
      toMapPoint({ lon: extent.lon2, lat: extent.lat2 }),
    ];
    map.getView().fit(boundingExtent(corners), { size: map.getSize(), padding: extentPadding });
    // The flag lets the host tell this fit from a move by the user; the report from moveend comes
    // without it.
    this.reportView(true);
  }

  private reportView(isExtentFit?: true) {
    const view = this.map?.getView();
    if (!view || !this.props.onMoveEnd) return;
    const center = toLonLat(view.getCenter() ?? [0, 0]);
    // The fourth argument is left out entirely, not passed as undefined, when no extent was
    // fitted.
    this.props.onMoveEnd(center, view.getZoom(), view.getResolution(), ...(isExtentFit ? [isExtentFit] : []));
  }

  private readonly resize = () => {
    if (this.element) this.map?.setSize([this.element.clientWidth, this.element.clientHeight]);
  };

  private readonly handleDisplayed = () => {
    // With few tiles or none this comes late, when the user may have moved a map that has its view already.
    if (!this.shownView) this.zoomExtent();
    this.props.onDisplayed?.();
  };

  private readonly handleMoveEnd = () => {
    this.dragging = false;
    const zoom = this.map?.getView().getZoom();
    // Panning alone leaves the cluster distance as it is. With no earlier zoom stored, the first
    // moveend sets it.
    if (zoom !== undefined && zoom !== this.lastZoom) {
      this.markersLayer?.setDistance(zoom);
      this.lastZoom = zoom;
    }
    this.reportView();
  };

  private readonly handlePointerMove = (event: MapBrowserEvent) => {
    const { onMoveMouse } = this.props;
    // Pointer moves are frequent, so nothing is computed without a listener.
    if (!onMoveMouse) return;
    const [lon, lat] = toLonLat(event.coordinate);
    const [xpx, ypx] = event.pixel;
    const { target: toElement } = event.originalEvent;
    const resolution = event.map.getView().getResolution();
    onMoveMouse({ inMap: true, dragging: event.dragging, lon, lat, xpx, ypx, toElement, resolution });
  };

  private readonly handleMouseLeave = ({ relatedTarget, target }: MouseEvent) => {
    if (relatedTarget instanceof Element && relatedTarget.closest(".ol-viewport")) return;
    // When the pointer leaves the window there is no related target, and the element it left is
    // reported instead.
    this.props.onMoveMouse?.({ inMap: false, toElement: relatedTarget ?? target });
  };

  private readonly handleClick = ({ map, coordinate, pixel, originalEvent }: MapBrowserEvent) => {
    const [lon, lat] = toLonLat(coordinate);
    const [xpx, ypx] = pixel;
    const { target: toElement, ctrlKey, altKey, shiftKey } = originalEvent as PointerEvent;
    const resolution = map.getView().getResolution();
    // The host hears of the click itself first, whether or not a feature was hit.
    this.props.onSingleClick?.({ lon, lat, xpx, ypx, toElement, ctrlKey, altKey, shiftKey, resolution, map });
    // The walk goes from the top down and ends as soon as visit returns true.
    map.forEachFeatureAtPixel(pixel, (hit, layer) => this.visit(hit as Feature, layer, { lon, lat }), {
      hitTolerance: HIT_TOLERANCE_PX,
    });
  };

  /** Tells the host what was tapped; true when what lies under it does not count. */
  private visit(hit: Feature, layer: Layer, tapped: LonLat): boolean {
    // A cluster lists its markers under "features"; another feature stands for itself.
    const members: Feature[] = hit.get("features") ?? [hit];
    const { onClusterClick, onFeatureClick } = this.props;
    if (members.length > 1) {
      // The host gets the positions only, without ids.
      onClusterClick?.(members.map(placeOf).map(({ lon, lat }) => ({ lon, lat })));
      return true;
    }
    const [feature] = members;
    // Circles and geometries lie in the same layer but are not points, so they are reported as
    // features and the walk goes on beneath them.
    if (layer === this.markersLayer?.layer && feature.getGeometry() instanceof Point) {
      const marker = placeOf(feature);
      // Used from the next render on, ahead of the position in infoBubble; setting it draws
      // nothing.
      this.popupPosition = { lon: marker.lon, lat: marker.lat };
      // An open popup takes the same tap as one outside it; only after its closing may the marker open another.
      queueMicrotask(() => this.props.onMarkerClick?.(marker));
      return true;
    }
    onFeatureClick?.({ ...tapped, id: feature.get("id"), f: feature });
    return false;
  }

  private makeDraggable() {
    const { map, markersLayer } = this;
    const features = markersLayer?.draggable() ?? [];
    if (!map || !markersLayer || !features.length) return;
    // The old interaction goes first, as two of them would act on the same markers. A new one is
    // needed because the list of features is given at creation.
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

  /**
   * Plain HTML elements and text are passed through, since "map" is no attribute for them. Until
   * the map is built, components receive undefined.
   */
  private renderChildren() {
    return Children.map(this.props.children, (child) =>
      isValidElement<{ map?: OlMap }>(child) && typeof child.type !== "string"
        ? cloneElement(child, { map: this.map })
        : child,
    );
  }

  override render() {
    const { width, height, className, style, layers, onClickCustomZoom, infoBubble, selectLayer } = this.props;
    return (
      <div
        id={this.elementId}
        className={`map ${className}`}
        style={{ width, height, ...style }}
        ref={(element) => {
          // This function is new on each render, so React sets the field to null and back to the
          // element before componentDidUpdate runs.
          this.element = element;
        }}
      >
        <Zoom map={this.map} onClickCustomZoom={onClickCustomZoom} />
        {this.renderChildren()}
        <InfoBubble {...infoBubble} map={this.map} position={this.popupPosition ?? infoBubble?.position} />
        <Layers map={this.map} layers={layers} />
        <SelectLayer {...selectLayer} map={this.map} />
      </div>
    );
  }
}

/** A geometry's text, from the projection `srs` into degrees. */
export function wktToLonLat(wkt: string, srs: string): string {
  // With EPSG:3857, "POINT(111319.490793 0)" becomes "POINT(1 0)". The geometry is in degrees once
  // read, so writing only rounds it to six decimals, about 0.1 metres.
  const format = new WKT();
  const geometry = format.readGeometry(wkt, { dataProjection: srs, featureProjection: DEGREES });
  return format.writeGeometry(geometry, { decimals: 6 });
}
