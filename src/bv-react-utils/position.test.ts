/*
 * Checks how a floating element is placed beside an anchor, using plain rectangles and no DOM. The
 * shared page is 300 by 500, the element 100 by 40 and the anchor spans 120 to 180 across and 200
 * to 220 down. The place helper flattens a result into position, left, top, width, height and
 * success, so a case compares against one array.
 */
import { expect, test } from "vitest";
import { type PlacementOptions, placeRect } from "./position";

const rect = (left: number, top: number, width: number, height: number) => ({
  left,
  top,
  width,
  height,
  right: left + width,
  bottom: top + height,
});
const page = rect(0, 0, 300, 500);
/**
 * It starts far off the page, so a coordinate that the placement left unset would show up in the
 * result.
 */
const element = rect(-10000, -10000, 100, 40);
const anchor = rect(120, 200, 60, 20);

/**
 * An undefined list falls back to the default order of positions.
 */
const place = (positionList: string[] | undefined, options: PlacementOptions = {}, at = anchor) => {
  const found = placeRect(element, at, page, { positionList, ...options });
  return found && [found.position, found.left, found.top, found.width, found.height, found.success];
};

// Pointer offsets count from the anchor's middle at 150: "top left" with 20 gives left 130, "top
// right" gives 150 - 100 + 20 = 70.
test.each<[string, PlacementOptions, unknown[]]>([
  ["bottom left", { margin: -1 }, ["bottom left", 120, 219, 100, 40, true]],
  ["top right", {}, ["top right", 80, 160, 100, 40, true]],
  ["top center", { pointerDepth: 10 }, ["top center", 100, 150, 100, 40, true]],
  ["bottom center", { pointerDepth: 10 }, ["bottom center", 100, 220, 100, 40, true]],
  ["top left", { pointerOffset: 20 }, ["top left", 130, 160, 100, 40, true]],
  ["top right", { pointerOffset: 20 }, ["top right", 70, 160, 100, 40, true]],
  ["top center", { enlargeY: 11 }, ["top center", 100, 149, 100, 51, true]],
  ["center left", {}, ["left center", 20, 190, 100, 40, true]],
  ["right inside", {}, ["right inside", 80, 200, 100, 20, true]],
  ["bottom left", { adjustWidth: true }, ["bottom left", 120, 220, 60, 40, true]],
  ["bottom left", { adjustWidth: true, ifSmaller: true }, ["bottom left", 120, 220, 100, 40, true]],
  ["screenCenter", {}, ["screenCenter", 100, 230, 100, 40, true]],
])("%s with %j", (name, options, expected) => {
  expect(place([name], options)).toEqual(expected);
});

test("takes the first place that fits, an edge that touches included", () => {
  expect(place(undefined, {}, rect(200, 440, 60, 20))).toEqual(["bottom left", 200, 460, 100, 40, true]);
  // One pixel lower, the bottom edge would be 501, so the next default, "top left", wins at 441 -
  // 40.
  expect(place(undefined, {}, rect(200, 441, 60, 20))).toEqual(["top left", 200, 401, 100, 40, true]);
  // Unshifted it would span 260 to 360; "under" slides it back by 60.
  expect(place(["under"], {}, rect(260, 100, 30, 20))).toEqual(["under", 200, 120, 100, 40, true]);
});

test("gives the last place when none fits, and the middle of the screen without an anchor", () => {
  expect(place(["left center", "right center"], {}, rect(10, 10, 280, 20))).toMatchObject([
    "right center",
    290,
    0,
    100,
    40,
    false,
  ]);
  // Without an anchor the page itself is the target, so each side position falls outside it.
  expect(placeRect(element, undefined, page)).toMatchObject({
    position: "screenCenter",
    left: 100,
    top: 230,
    success: true,
  });
});

test("a constraint's corner moves the anchor", () => {
  const found = placeRect(element, anchor, rect(50, 60, 300, 500), { positionList: ["bottom left"] });
  expect(found).toMatchObject({ left: 170, top: 280 });
});
