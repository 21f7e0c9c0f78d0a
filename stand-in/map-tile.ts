/*
 * Draws one square of the map as SVG text, without keeping anything between calls. It finds which
 * grid lines may touch the tile, builds areas, streets, a river and labels in grid coordinates,
 * and lets line or onMap bend them before draw turns them into pixels. Whatever is chosen depends
 * on grid numbers and zoom, not on the tile, so neighbouring tiles meet at their edges.
 */
import { blockZoom, inGrid, line, onMap, type Point } from "./map-ground";

const size = 256;

const names = [
  ...["Market Square", "Orchard Road", "Mill Lane", "Castle Street", "Weir Walk", "Priory Gardens", "Northgate"],
  ...["Station Approach", "Bridge Street", "Leisure Way", "Tanner's Row", "Chapel Hill", "Long Meadow", "Abbot's Way"],
];

/** The same number for the same block on every tile. */
const chance = (across: number, down: number) => Math.abs(Math.sin(across * 12.9898 + down * 78.233) * 43758.5453) % 1;

/** How often a street's number can be halved. */
const rankOf = (street: number) => (street === 0 ? 20 : Math.log2(street & -street));

/**
 * The index is the rank of a street, from 0 for the narrowest to 3 for the widest.
 */
const street = [
  { edge: 7, width: 5, color: "#ffffff" },
  { edge: 9, width: 7, color: "#ffffff" },
  { edge: 12, width: 10, color: "#fdf3cf" },
  { edge: 14, width: 11, color: "#f9dc94" },
];

/** One tile of the map, as an SVG document. */
export function drawTile(zoom: number, column: number, row: number): string {
  // Pixels per block: 256 at zoom 17, 64 at zoom 15, 16 at zoom 13. The step below is the smallest
  // power of two that keeps drawn streets at least 52 pixels apart: at zoom 13, 52 / 16 = 3.25
  // gives a step of 4, which is 64 pixels.
  const pixels = size * 2 ** (zoom - blockZoom);
  // Further out only the wider streets are drawn.
  const step = 2 ** Math.max(0, Math.ceil(Math.log2(52 / pixels)));
  // Takes a place as a fraction of the tile and gives it in grid coordinates.
  const corner = (x: number, y: number) => inGrid([((column + x) * size) / pixels, ((row + y) * size) / pixels]);
  const corners = [corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1), corner(0.5, 0.5)];
  const range = (axis: 0 | 1) => {
    const places = corners.map((place) => place[axis]);
    // Two steps are added on both sides, as bends can carry a line into the tile from beyond its
    // corners. With step 4 and places from 10 to 21, first is 0, count is 8, and the lines run
    // from 0 to 32.
    const first = Math.floor(Math.min(...places) / step) - 2;
    const count = Math.ceil(Math.max(...places) / step) + 2 - first;
    return Array.from({ length: count + 1 }, (_, place) => (first + place) * step);
  };
  const [columns, rows] = [range(0), range(1)];

  // Expects places already bent by onMap or line, and counts pixels from this tile's top left
  // corner.
  const draw = (places: readonly Point[]) =>
    places
      .map(([x, y]) => `${(x * pixels - column * size).toFixed(1)} ${(y * pixels - row * size).toFixed(1)}`)
      .join("L");
  const shape = (corners: readonly Point[]) => `M${draw(line(corners, step / 4))}`;
  const area = (across: number, down: number, inset: number) => {
    const [left, top, right, bottom] = [across + inset, down + inset, across + step - inset, down + step - inset];
    return `${shape([
      [left, top],
      [right, top],
      [right, bottom],
      [left, bottom],
      [left, top],
    ])}Z`;
  };

  // Kinds below 0.1 become green and those from 0.35 up become built areas; what lies between
  // shows the background.
  const areas = columns.flatMap((across) => rows.map((down) => ({ across, down, kind: chance(across, down) })));
  const filled = (color: string, from: number, to: number, inset = 0) =>
    `<path fill="${color}" d="${areas
      .filter(({ kind }) => kind >= from && kind < to)
      .map(({ across, down }) => area(across, down, inset * step))
      .join("")}"/>`;

  // Ranks count in drawn streets: with step 4, street 24 is number 6, which halves once and has
  // rank 1.
  const lines = [
    ...columns.map((across) => ({
      number: across,
      ends: [
        [across, rows[0]],
        [across, rows.at(-1)],
      ] as Point[],
    })),
    ...rows.map((down) => ({
      number: down,
      ends: [
        [columns[0], down],
        [columns.at(-1), down],
      ] as Point[],
    })),
  ].map(({ number, ends }) => ({ rank: Math.min(rankOf(number / step), 3), path: shape(ends) }));
  // Called first for all edges and then for all fills, so that no edge is drawn across a crossing.
  const streets = (part: "edge" | "width") =>
    street.map(({ [part]: width, color }, rank) => {
      const path = lines.filter((line) => line.rank === rank).map((line) => line.path);
      return `<path fill="none" stroke="${part === "edge" ? "#d5d2c8" : color}" stroke-width="${width}" d="${path.join("")}"/>`;
    });

  const river = rows
    .filter((down) => (down / step) % 8 === 5)
    .map((down) =>
      shape([
        [columns[0], down + step / 2],
        [columns.at(-1) as number, down + step / 2],
      ]),
    );

  // At 60 pixels a block or more the step is 1. Every second row is labelled, at every fourth
  // column, shifted by one from row to row: row 6 at columns 1, 5 and 9, row 8 at 0, 4 and 8.
  const labels = areas
    .filter(({ across, down }) => pixels >= 60 && down % 2 === 0 && (across + down / 2) % 4 === 0)
    .map(({ across, down }) => {
      const [[x, y], [endX, endY]] = [onMap([across + 0.1, down]), onMap([across + 1, down])];
      const angle = (Math.atan2(endY - y, endX - x) * 180) / Math.PI;
      // Adding the length and taking the remainder again keeps rows below zero inside the list:
      // row -2 gives -1, then 13.
      const name = names[(((down / 2) % names.length) + names.length) % names.length];
      return `<text transform="translate(${draw([[x, y]])}) rotate(${angle.toFixed(1)})" dy="4">${name}</text>`;
    });

  // Later parts cover earlier ones, so this order puts streets over the river and names on top.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}">`,
    `<rect width="${size}" height="${size}" fill="#efede6"/>`,
    filled("#d3e6c4", 0, 0.1),
    filled("#e6e2d8", 0.35, 1, 0.14),
    `<path fill="none" stroke="#b4d3e6" stroke-width="${Math.min(26, Math.max(4, pixels / 4))}" d="${river.join("")}"/>`,
    ...streets("edge"),
    ...streets("width"),
    '<g font-family="sans-serif" font-size="11" fill="#6b6a64" stroke="#fff" stroke-width="3" paint-order="stroke">',
    ...labels,
    "</g></svg>",
  ].join("");
}
