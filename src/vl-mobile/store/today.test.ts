/*
 * Checks that a tour day changes at four in the morning, not at midnight.
 */
import { expect, test } from "vitest";
import { tourDayOf } from "./today";

test.each([
  ["2024-03-05T03:59:59", "2024-03-04"],
  ["2024-03-05T04:00:00", "2024-03-05"],
  ["", ""],
])("a moment at '%s' belongs to the tour of '%s'", (time, day) => {
  expect(tourDayOf(time)).toBe(day);
});
