/*
 * The streets of a land that goes on for ever. They are the lines of a grid, bent a little: grid coordinates count blocks
 * of about 190 metres, and every street whose number can be halved often is a wide one.
 */

export interface LonLat {
  lon: number;
  lat: number;
}

/** Across and down. */
export type Point = [number, number];

/** Blocks along the whole of the map at every zoom: a tile of zoom 17 shows one. */
export const blockZoom = 17;
const blocks = 2 ** blockZoom;

const bends = [7, 60, 900, 14_000];

const bend = (place: number, shift: number) =>
  bends.reduce((sum, length, turn) => sum + 0.03 * length * Math.sin((2 * Math.PI * place) / length + shift + turn), 0);

/** The place on the map, in blocks, of a place in the grid. */
export const onMap = ([across, down]: Point): Point => [across + bend(down, 0), down + bend(across, 2)];

/** The other way about: each round comes closer. */
export function inGrid([x, y]: Point): Point {
  let grid: Point = [x, y];
  for (let round = 0; round < 30; round++) grid = [x - bend(grid[1], 0), y - bend(grid[0], 2)];
  return grid;
}

export function toMap({ lon, lat }: LonLat): Point {
  const north = Math.asinh(Math.tan((lat * Math.PI) / 180));
  return [(lon / 360 + 0.5) * blocks, (0.5 - north / (2 * Math.PI)) * blocks];
}

export const toLonLat = ([x, y]: Point): LonLat => ({
  lon: (x / blocks - 0.5) * 360,
  lat: (Math.atan(Math.sinh((0.5 - y / blocks) * 2 * Math.PI)) * 180) / Math.PI,
});

export function metresBetween(one: LonLat, other: LonLat): number {
  const degree = 111_195;
  const width = Math.cos((((one.lat + other.lat) / 2) * Math.PI) / 180);
  return degree * Math.hypot(one.lat - other.lat, (one.lon - other.lon) * width);
}

/** The corners of a line in the grid, and enough places between them to follow its bends. */
export function line(corners: readonly Point[], step: number): Point[] {
  return corners.flatMap((corner, place) => {
    const next = corners[place + 1];
    if (!next) return [onMap(corner)];
    const [across, down] = [next[0] - corner[0], next[1] - corner[1]];
    const parts = Math.max(1, Math.ceil(Math.hypot(across, down) / step));
    return Array.from({ length: parts }, (_, part) =>
      onMap([corner[0] + (across * part) / parts, corner[1] + (down * part) / parts]),
    );
  });
}
