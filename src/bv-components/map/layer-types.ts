import type Feature from "ol/Feature";
import type { TranslateEvent } from "ol/interaction/Translate";
import type { ArrowLook, LonLat } from "./map-types";

export const LAYERKIND_DYNAMIC_IMAGE = "DYNAMIC_IMAGE";
export const LAYERKIND_VECTOR = "VECTOR";
/** A vector layer drawn as one picture, for many objects. */
export const LAYERKIND_VECTOR_WEBGL = "VECTOR_WEBGL";
export const LAYERKIND_POINTS_WEBGL = "POINTS_WEBGL";
/** One picture where the web view has WebGL, else a plain vector layer. */
export const LAYERKIND_VECTOR_AUTO = "VECTOR_AUTO";
export const LAYERKIND_HEATMAP = "HEATMAP";

export const LayerKindEnum = [
  LAYERKIND_DYNAMIC_IMAGE,
  LAYERKIND_VECTOR,
  LAYERKIND_VECTOR_WEBGL,
  LAYERKIND_POINTS_WEBGL,
  LAYERKIND_VECTOR_AUTO,
  LAYERKIND_HEATMAP,
] as const;

export type LayerKind = (typeof LayerKindEnum)[number];

export interface LabelStyle {
  font?: string;
  overflow?: boolean;
  fillColor?: string;
  fillOpacityPercent?: number;
  /** Of the halo around the letters. */
  strokeColor?: string;
  strokeOpacityPercent?: number;
  strokeWidth?: number;
  offsetX?: number;
  offsetY?: number;
}

export interface WebGLColorEntry {
  color: string;
  colorId: number;
}

export interface LayerStyle extends ArrowLook {
  strokeColor?: string;
  /** In percent, like all opacities here. */
  strokeOpacity?: number;
  strokeDash?: boolean;
  fill?: boolean;
  fillColor?: string;
  fillOpacity?: number;
  pointRadius?: number;
  /** "circle", "triangle", "star", "square" or the text of an SVG document. */
  graphicName?: string;
  anchor?: number[];
  label?: string;
  labelStyle?: LabelStyle;
  labelOnBiggestPolygonOnly?: boolean;
  /** Styles for parts of the scale, in place of this one. */
  byScale?: LayerStyle[];
  /** The scale up to which an element of `byScale` applies, as a fraction. */
  scale?: number;
  indexedWebGLColors?: WebGLColorEntry[];
}

/** A text in WKT or a GeoJSON object, in degrees. */
export type LayerGeometry = string | object;

export interface StyledGeometryGroup {
  style?: LayerStyle;
  geometries: readonly LayerGeometry[];
  /** One for each geometry, as the field values are. */
  ids?: readonly unknown[];
  fieldValues?: readonly unknown[];
  leg?: unknown;
}

export interface LayerConf {
  layerId: string;
  layerKind?: LayerKind;
  /** An older way to ask for a vector layer. */
  vector?: boolean;
  /** The layer's content is loaded again when this changes; without it, whenever the map is drawn. */
  timestamp?: number | string;
  objectsParams?: {
    geometries?: readonly LayerGeometry[];
    styledGeometries?: readonly StyledGeometryGroup[];
    style?: LayerStyle;
  };
  visible?: boolean;
  opacityPercent?: number;
  zIndex?: number;
  minZoom?: number;
  maxZoom?: number;
  declutter?: boolean;
  displayInLayerSwitcher?: boolean;
  extraLayer?: boolean;
  labelOnBiggestPolygonOnly?: boolean;
  /** These are for heat maps. */
  weight?: string | ((object: Feature) => number);
  radius?: number;
  blur?: number;
  /** These name the picture of a layer that a map server draws. */
  url?: string;
  tabname?: string;
  mapname?: string;
  userId?: string | number;
  label?: string;
  /** The user may drag the layer: its objects, or the handle at the centre of a picture. */
  movable?: boolean;
  movableHitTolerance?: number;
  geomCenter?: LonLat;
  onStartMoveLayer?: MoveCallback;
  onMoveLayer?: MoveCallback;
  onStopMoveLayer?: MoveCallback;
  onCancelMoveLayer?: () => void;
}

/** A move as the map library reports it, with the pointer's positions in degrees. */
export type MoveLayerEvent = TranslateEvent & { lonLat?: number[]; startLonLat?: number[] };
type MoveCallback = (layerId: string, event: MoveLayerEvent) => void;
