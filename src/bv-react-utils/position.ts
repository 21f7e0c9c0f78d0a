/** A point is a rectangle of no size. */
export interface Rect {
  left: number;
  right: number;
  top: number;
  bottom: number;
  width: number;
  height: number;
}

export interface PlacementOptions {
  alignElt?: Element | null;
  /** In viewport coordinates; wins over `alignElt`. */
  alignRect?: Rect | null;
  /** The area to fit into instead of the visible window. */
  constraintRect?: Rect | null;
  mousePos?: { x: number; y: number };
  margin?: number;
  positionList?: readonly string[];
  /** Gives the element the anchor's width; with `ifSmaller` only when it is narrower. */
  adjustWidth?: boolean;
  ifSmaller?: boolean;
  /** Room for a pointer arrow above and to the left of the anchor. */
  pointerDepth?: number;
  /** From the element's aligned edge to the anchor's middle. */
  pointerOffset?: number;
  translateX?: number;
  enlargeY?: number;
}

interface Placement extends Rect {
  position: string;
  success: boolean;
}

export const SCREEN_CENTER = "screenCenter";
export const ABOVE = "above";
export const UNDER = "under";
export const LEFT = "left";
export const RIGHT = "right";
export const CENTER = "center";
export const MOUSE = "mouse";
export const TOP = "top";
export const BOTTOM = "bottom";
export const INSIDE = "inside";

const POSITION_DEFAULT_ORDER = [
  "bottom left",
  "top left",
  "bottom right",
  "top right",
  UNDER,
  ABOVE,
  RIGHT,
  LEFT,
  SCREEN_CENTER,
];

const aliases: Record<string, string> = { "center left": "left center", "center right": "right center" };

/** The side word and the alignment word that a one-word name stands for. */
const words: Record<string, string> = {
  [SCREEN_CENTER]: "center center",
  [ABOVE]: "top left",
  [UNDER]: "bottom left",
  [LEFT]: "left bottom",
  [RIGHT]: "right bottom",
  [CENTER]: "center center",
};

const fromEdges = (left: number, top: number, right: number, bottom: number): Rect => ({
  left,
  top,
  right,
  bottom,
  width: right - left,
  height: bottom - top,
});

const shift = (rect: Rect, x: number, y: number) =>
  fromEdges(rect.left + x, rect.top + y, rect.right + x, rect.bottom + y);

const fitsIn = (rect: Rect, area: Rect) =>
  rect.left >= area.left && rect.right <= area.right && rect.top >= area.top && rect.bottom <= area.bottom;

/** Moves a span into an area; one that is too long keeps its start in view. */
const slide = (start: number, end: number, areaStart: number, areaEnd: number) =>
  Math.max(areaStart, start - Math.max(0, end - areaEnd)) - start;

/** Where the element goes when the two words of a position name are followed one after the other. */
function computePosition(
  element: Rect,
  anchor: Rect,
  [side, alignment]: string[],
  { margin: m = 0, pointerDepth: p = 0, pointerOffset: o = 0, translateX: t = 0, enlargeY: e = 0 }: PlacementOptions,
): Rect {
  const w = element.width;
  const center = (anchor.left + anchor.right) / 2;
  let { left, top, height: h } = element;

  if (side === TOP) {
    h += e;
    top = anchor.top - h - m - p;
  } else if (side === BOTTOM) {
    h += e;
    top = anchor.bottom + m;
  } else if (side === LEFT) left = anchor.left - w - m - p - t;
  else if (side === RIGHT) left = anchor.right + m + t;
  else top = (anchor.top + anchor.bottom - h) / 2;

  const beside = side === LEFT || side === RIGHT;
  if (alignment === LEFT) left = o ? center - o : anchor.left - t;
  else if (alignment === RIGHT) left = o ? center - w + o + t : anchor.right - w + t;
  else if (alignment === TOP) {
    h += e;
    top = anchor.bottom - h - m;
  } else if (alignment === BOTTOM) {
    h += e;
    top = anchor.top;
  } else if (alignment === INSIDE) {
    if (beside) {
      h = anchor.height;
      top = anchor.top;
      left = side === LEFT ? anchor.left : anchor.right + m + t - w;
    }
  } else if (beside) top = (anchor.top + anchor.bottom - h) / 2;
  else left = (anchor.left + anchor.right - w) / 2;

  return fromEdges(left, top, left + w, top + h);
}

function positionElement(name: string, element: Rect, anchor: Rect | undefined, area: Rect, options: PlacementOptions) {
  const { mousePos, adjustWidth, ifSmaller } = options;
  let target = area;
  if (anchor && name === MOUSE && mousePos) target = fromEdges(mousePos.x, mousePos.y, mousePos.x, mousePos.y);
  else if (anchor && name !== SCREEN_CENTER) target = anchor;
  if (target !== area) target = shift(target, area.left, area.top);

  let rect = computePosition(element, target, (words[name] ?? name).split(" "), options);
  if (adjustWidth && name !== SCREEN_CENTER && name !== MOUSE && (!ifSmaller || rect.width < target.width))
    rect = fromEdges(rect.left, rect.top, rect.left + target.width, rect.bottom);
  if (name === UNDER || name === ABOVE) rect = shift(rect, slide(rect.left, rect.right, area.left, area.right), 0);
  if (name === LEFT || name === RIGHT) rect = shift(rect, 0, slide(rect.top, rect.bottom, area.top, area.bottom));
  return rect;
}

/** The first of the named positions at which the element fits into the area, else the last one. */
export function placeRect(
  element: Rect,
  anchor: Rect | undefined,
  area: Rect,
  options: PlacementOptions = {},
): Placement | undefined {
  let placement: Placement | undefined;
  for (const name of options.positionList ?? POSITION_DEFAULT_ORDER) {
    const position = aliases[name] ?? name;
    const rect = positionElement(position, element, anchor, area, options);
    placement = { ...rect, position, success: fitsIn(rect, area) };
    if (placement.success) break;
  }
  return placement;
}

function getVisibleWindowRect(element: Element): Rect {
  const page = element.ownerDocument;
  const { scrollX, scrollY } = page.defaultView ?? window;
  const { clientWidth, clientHeight } = page.documentElement;
  return fromEdges(scrollX, scrollY, scrollX + clientWidth, scrollY + clientHeight);
}

/** Finds a place for a floating element beside its anchor, in page coordinates. It moves nothing. */
export function calcAutoPosition(
  element: Element | null | undefined,
  options: PlacementOptions = {},
): Placement | { success: false; position?: undefined } | undefined {
  if (!element) return { success: false };
  const anchor = options.alignRect ?? options.alignElt?.getBoundingClientRect();
  return placeRect(
    element.getBoundingClientRect(),
    anchor,
    options.constraintRect ?? getVisibleWindowRect(element),
    options,
  );
}

/** The element's box with its margins, in viewport coordinates. */
export function computeGlobalRect(element?: Element | null): Rect {
  if (!element) return fromEdges(0, 0, 0, 0);
  const { left, top, right, bottom } = element.getBoundingClientRect();
  const style = getComputedStyle(element);
  const margin = (side: "Left" | "Top" | "Right" | "Bottom") => Number.parseFloat(style[`margin${side}`]) || 0;
  return fromEdges(left - margin("Left"), top - margin("Top"), right + margin("Right"), bottom + margin("Bottom"));
}

/** Which edges of the element lie outside the window. */
export function isOutOfViewport(element: Element) {
  const box = element.getBoundingClientRect();
  const { clientWidth, clientHeight } = document.documentElement;
  const out = {
    top: box.top < 0,
    left: box.left < 0,
    bottom: box.bottom > (window.innerHeight || clientHeight),
    right: box.right > (window.innerWidth || clientWidth),
  };
  const sides = Object.values(out);
  return { ...out, any: sides.some(Boolean), all: sides.every(Boolean) };
}
