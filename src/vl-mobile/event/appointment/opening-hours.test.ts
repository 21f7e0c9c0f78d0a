/*
 * Checks the text lines made from opening hours, for lists of records and for a single one.
 */
import { expect, test } from "vitest";
import { openingLines } from "./opening-hours";

/**
 * Ends fall on half past, so hours(8, 0) ends at 00h30: the hour alone marks midnight.
 */
const hours = (start: number, end: number) => ({
  start: { hourOfDay: start, minuteOfHour: 0 },
  end: { hourOfDay: end, minuteOfHour: 30 },
});

// A third interval is ignored, and midnight is dropped only between two intervals.
test.each([
  { intervals: [hours(8, 12)], line: "08h00 - 12h30" },
  { intervals: [hours(8, 0)], line: "08h00 - 00h30" },
  { intervals: [hours(8, 12), hours(14, 18), hours(20, 21)], line: "08h00 - 12h30 / 14h00 - 18h30" },
  { intervals: [hours(8, 0), hours(0, 18)], line: "08h00 / 18h30" },
  { intervals: [], line: "" },
])("$line", ({ intervals, line }) => expect(openingLines([{ timeOfDayInterval: intervals }])).toEqual([line]));

test("a single record has a line for each interval", () =>
  expect(openingLines({ timeOfDayInterval: [hours(8, 12), hours(14, 18)] })).toEqual([
    "08h00 - 12h30",
    "14h00 - 18h30",
  ]));
