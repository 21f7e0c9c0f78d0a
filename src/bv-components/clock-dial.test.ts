/*
 * Checks the way from a pointer offset to an hour or minute, and the placing of values and hand on
 * the dial.
 */
import { expect, test } from "vitest";
import { createRound, handRotation, hourAt, minuteAt } from "./clock-dial";

/** The point at a distance from the dial's centre, in the direction of a minute. */
const towards = (minute: number, distance: number) => {
  const angle = (minute / 60) * 2 * Math.PI;
  // Screen y grows downwards, hence the minus: minute 0 gives (0, -distance), straight up.
  return [distance * Math.sin(angle), -distance * Math.cos(angle)] as const;
};

test.each([
  [15, 110, 24, 3],
  [15, 80, 24, 15],
  [15, 80, 12, 3],
  [0, 110, 24, 12],
  [0, 80, 24, 0],
  [57, 80, 24, 23],
  [58, 110, 12, 12],
  [52, 110, 12, 10],
])("towards minute %i, %i px from the centre, the %i-hour dial gives %i", (minute, distance, mode, hour) => {
  expect(hourAt(...towards(minute, distance), mode)).toBe(hour);
});

test.each([
  [59, undefined, 59],
  [58, 5, 0],
  [57, 5, 55],
  [22, 5, 20],
])("towards minute %i in steps of %s gives %i", (minute, step, picked) => {
  // Minute 58 in steps of 5 rounds to 60 and wraps to 0.
  expect(minuteAt(...towards(minute, 100), step)).toBe(picked);
});

test("values lie clockwise from 12 o'clock", () => {
  // The centre is 137.5 and the radius 137.5 - 20 = 117.5, so the right item starts at 137.5 +
  // 117.5 - 20 = 235.
  const [top, right] = createRound(["12", "3", "6", "9"], 275, 20, 0, (_, placement) => placement);
  expect([top.left, top.top]).toEqual([117.5, 0]);
  expect([right.left, right.top]).toEqual([235, 117.5]);
  expect([0, 3, 9, 15].map((hour) => handRotation(hour, 12))).toEqual([180, 270, 90, 270]);
});
