/*
 * Runs each constraint on bare coordinates, without an element or a page, and checks what it
 * allows.
 */
import { expect, test } from "vitest";
import { chain, constrainMinSize, constrainToGrid, constrainToTable, Drag } from "./drag";

// -15 goes to -10 because `Math.round` takes halves upwards: -1.5 becomes -1. In the table, 400 /
// 30 rounds to row 13, which the limit turns into 8 * 30 = 240.
test.each([
  [constrainToGrid(10), { x: 14, y: 15 }, { x: 10, y: 20 }],
  [constrainToGrid(10), { x: -15, y: -16 }, { x: -10, y: -20 }],
  [constrainToGrid(10, 20, 3), { x: 9, y: 31 }, { x: 13, y: 40 }],
  [constrainToTable(30, 2, 8), { x: 5, y: 10 }, { x: 0, y: 60 }],
  [constrainToTable(30, 2, 8), { x: 5, y: 400 }, { x: 0, y: 240 }],
  [constrainToTable(30), { x: 5, y: 400 }, { x: 0, y: 390 }],
  [constrainMinSize(20), { x: 5, y: 40 }, { x: 20, y: 40 }],
  [chain(constrainMinSize(16), constrainToGrid(10)), { x: 0, y: 0 }, { x: 20, y: 20 }],
  [chain(() => undefined, constrainToGrid(10)), { x: 0, y: 0 }, undefined],
])("constraint %#: %j becomes %j", (constrain, coordinates, allowed) => {
  expect(constrain(coordinates, new Drag())).toEqual(allowed);
});
