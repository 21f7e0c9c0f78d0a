/** In degrees. */
export interface LonLat {
  lon: number;
  lat: number;
}

/** Two opposite corners in degrees, in any order. */
export interface ExtentRecord {
  lon1: number;
  lat1: number;
  lon2: number;
  lat2: number;
}

/** Top, right, bottom, left. */
export type Margins = number[];

interface Line {
  color?: string;
  width?: number;
}

/** How the label of a pin is drawn. */
export interface LabelLook {
  fontSize?: string;
  fontFamily?: string;
  fontWeight?: string;
  labelColor?: string;
  /** These are for a label beside the pin. */
  align?: CanvasTextAlign;
  outline?: Line;
  backgroundColor?: string;
  backgroundStroke?: Line;
  padding?: Margins;
}

export interface PinText extends LabelLook {
  /** False draws the label beside the pin. */
  insideIcon?: boolean;
  offsetX?: number;
  offsetY?: number;
  label?: string | number;
}

/** Further fields are handed to the map library's icon. */
export interface PinIcon {
  /** Width and height in pixels. */
  imgSize?: number[];
  /** A picture in place of the pin. */
  src?: string;
  strokeColor?: string;
  /** SVG elements in place of the pin's own, with "${S}" for the outline's colour and "${F}" for the fill. */
  svgPath?: string;
  anchor?: number[];
  scale?: number;
  opacity?: number;
  rotation?: number;
}

export interface MarkerRecord extends LonLat, LabelLook {
  id?: string | number;
  label?: string | number;
  color?: string;
  selected?: boolean;
  draggable?: boolean;
  selectable?: boolean;
  properties?: Record<string, unknown>;
  iconStyle?: PinIcon;
  textStyle?: PinText;
  zIndex?: number;
}

export interface CircleRecord {
  center: LonLat;
  /** In metres. */
  radius: number;
}

/** Arrows that show the direction of a line. */
export interface ArrowLook {
  arrowKind?: number;
  arrowColor?: string;
  arrowDistancePx?: number;
  arrowSizeInPercent?: number;
  /** Of the line. */
  strokeWidth?: number;
}

export interface GeometryRecord extends ArrowLook {
  /** In degrees. */
  wkt?: string;
  id?: string | number;
  externalId?: unknown;
  fieldValues?: unknown;
  strokeColor?: string;
  fillColor?: string;
}
