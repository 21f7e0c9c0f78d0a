import type Feature from "ol/Feature";
import type OlMap from "ol/Map";
import type { CSSProperties, ReactNode } from "react";
import type { InfoBubbleProps } from "./infoBubble";
import type { LayerConf } from "./layer-types";
import type { CircleRecord, ExtentRecord, GeometryRecord, LonLat, Margins, MarkerRecord } from "./map-types";
import type { MarkersLook } from "./markers-layer";
import type { SelectLayerProps } from "./selectLayer";

export type MarkerPlace = LonLat & { id: string | number };

export interface ClickRecord extends LonLat {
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
  /** What the user has asked to see: a new record sets the view also where it was moved away from the same place. */
  chosen?: object;
  /** What every fitted area keeps free around it. */
  extentPadding: Margins;
  noFit: boolean;
  markers: readonly MarkerRecord[];
  /** Changes of single markers, which spare drawing all of them again. */
  updatedMarkers?: readonly MarkerRecord[];
  addedMarkers?: readonly MarkerRecord[];
  removedMarkers?: readonly MarkerRecord[];
  dontClearMarkersOnUpdate: boolean;
  /** Every update draws all markers, and sets the view where the properties want another one than before. */
  forceRefresh?: boolean;
  /** Every update draws all markers and leaves the view. */
  refreshMarkers: boolean;
  markersLayerZIndex: number;
  circles: readonly CircleRecord[];
  geometries: readonly GeometryRecord[];
  layers: readonly LayerConf[];
  updateSize?: boolean;
  /** A popup at the marker that was tapped last, else at its own position. */
  infoBubble?: Partial<InfoBubbleProps>;
  selectLayer?: SelectLayerProps;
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
