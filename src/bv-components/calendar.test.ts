/*
 * Checks the week rows that a month view shows and the two ways of numbering weeks, with cases
 * where the month or year turns within a week.
 */
import { expect, test } from "vitest";
import { getISOWeekNumber, getUSWeekNumber, weeksOfMonth } from "./calendar";

/**
 * The time part makes the text local time, which the calendar functions use; a bare date would be
 * read as UTC.
 */
const day = (text: string) => new Date(`${text}T00:00`);

test.each([
  ["four rows", "2026-02-01", 0, ["2026-02-01", "2026-02-08", "2026-02-15", "2026-02-22"]],
  [
    "five from the month before",
    "2026-02-01",
    1,
    ["2026-01-26", "2026-02-02", "2026-02-09", "2026-02-16", "2026-02-23"],
  ],
  ["six rows", "2025-08-01", 0, ["2025-07-27", "2025-08-03", "2025-08-10", "2025-08-17", "2025-08-24", "2025-08-31"]],
])("a month shows %s", (_, month, weekStart, weeks) => {
  expect(weeksOfMonth(day(month), weekStart)).toEqual(weeks.map(day));
});

test.each([
  [getISOWeekNumber, "2021-01-03", [2020, 53]],
  [getISOWeekNumber, "2024-12-30", [2025, 1]],
  [getISOWeekNumber, "2026-07-26", [2026, 30]],
  [getUSWeekNumber, "2024-12-29", [2025, 1]],
  [getUSWeekNumber, "2025-01-05", [2025, 2]],
  [getUSWeekNumber, "2025-12-21", [2025, 52]],
])("%o counts the week of %s", (getWeekNumber, text, week) => {
  expect(getWeekNumber(day(text))).toEqual(week);
});
