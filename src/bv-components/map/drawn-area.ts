/**
 * How far beyond the map's edges its objects are drawn, in pixels. Nothing is drawn anew under a moving finger: what lies
 * further away shows up when the finger is lifted.
 */
export const DRAWN_BEYOND_VIEW_PX = 400;
