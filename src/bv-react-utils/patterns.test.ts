/*
 * Checks writing and reading by pattern for dates, durations, numbers and times of day. Some cases
 * use a language's table and others the base table, because a named pattern gives a different
 * result, or none, depending on the table.
 */
import text from "language/text";
import { intlBase } from "locales/intl-base";
import { expect, test, vi } from "vitest";
import {
  formatDate,
  formatDateValue,
  formatDuration,
  formatNumber,
  formatTime,
  isTimeString,
  parseTime,
  readDate,
} from "./patterns";

const afternoon = new Date(2024, 2, 5, 14, 7, 9);

test.each([
  ["%EEE, %MMM %d %yyyy", "Tuesday, Mar 5 2024"],
  ["%EE %dd %MMMM %yyyy", "Tue 05 March 2024"],
  ["%h:%mm%a", "2:07PM"],
  ["%HH:%mm", "14:07"],
  ["%MM/%dd/%yy", "03/05/24"],
  ["%y %yyyyy", "24 02024"],
  ["%aaa", " PM"],
  ["%dd\\d", "05d"],
  ["100% %\\d", "100% %d"],
  ["%Q", "?Q?"],
  ["%u %w", "2 10"],
  ["shortDate", "03/05/24"],
  ["%S", "short"],
])("writes %s", (pattern, expected) => {
  expect(formatDate(afternoon, pattern, text)).toBe(expected);
});

test("writes the hours of midnight and noon as 12", () => {
  // Hours are taken modulo 12 with 0 written as 12; the doubled letter only pads.
  const hours = [0, 12, 13].map((hour) => formatDate(new Date(2024, 2, 5, hour), "%h %hh"));
  expect(hours).toEqual(["12 12", "12 12", "1 01"]);
});

test("takes a named pattern from the table under its own root", () => {
  // Without a table the name "short" stands for no pattern and holds no fields, so it is written
  // as it is.
  expect(formatDate(afternoon)).toBe("short");
  expect(formatDate(afternoon, "", intlBase)).toBe("03/05/2024");
  // These two letters stand for whole patterns, which are looked up under the same root and
  // written in place.
  expect(formatDate(afternoon, "%S at %T", intlBase)).toBe("03/05/2024 at 2:07PM");
  expect(formatTime(afternoon, "medium", intlBase)).toBe("2:07:09PM");
  expect(formatDate(afternoon, "constructor", {})).toBe("constructor");
});

test("writes nothing for a date that cannot be read, and says so for what is no date", () => {
  expect(formatDate(new Date("?"), "%dd/%MM")).toBe("");
  expect(formatDateValue("?", "%dd/%MM")).toBe("");
  expect(formatDateValue("2024/03/05 14:07:09", "%dd/%MM")).toBe("05/03");
  expect(formatDate("2024/03/05" as unknown as Date, "%dd/%MM")).toBe("Not a date!");
});

// 90,000 seconds are 25 hours: "%H" wraps at 24 and gives 1, "%h" does not and gives 25.
test.each([
  [3725, "%h:%mm:%ss", "1:02:05"],
  [90_000, "%H %h %d", "1 25 1"],
  [-30, "%m %s", "-1 -30"],
  [Number.NaN, "%s", "Not a duration"],
])("writes %d seconds by %s", (seconds, pattern, expected) => {
  expect(formatDuration(seconds, pattern)).toBe(expected);
});

// A day past the month's end rolls over, so 31 February 2023 is 3 March. Spaces around the slashes
// add empty elements, and the count no longer matches the three fields.
test.each([
  ["05/03/2024", "%dd/%MM/%yyyy", new Date(2024, 2, 5)],
  ["2024-3-5", "%yyyy-%MM-%dd", new Date(2024, 2, 5)],
  ["31/02/2023", "%dd/%MM/%yyyy", new Date(2023, 2, 3)],
  ["03/05/2024", "short", new Date(2024, 2, 5)],
  ["5 / 3 / 2024", "%dd/%MM/%yyyy", null],
  ["05/Mar/2024", "%dd/%MMM/%yyyy", null],
  ["00/03/2024", "%dd/%MM/%yyyy", null],
])("reads %s by %s", (date, pattern, expected) => {
  // A count that does not match is also reported as a warning, which is kept out of the test
  // output.
  vi.spyOn(console, "warn").mockImplementation(() => {});
  expect(readDate(date, pattern, intlBase)).toEqual(expected);
});

// In "#.0#%" one decimal is required and a second allowed, and the percent sign multiplies by 100:
// 0.256 becomes "25.6%".
test.each([
  [1234.5, "###,###.###", "1,234.5"],
  [1234.5, "integer", "1,235"],
  [0.256, "#.0#%", "25.6%"],
  [0.5, "##0.#0%", "500%"],
  [2, "about #.00 km", "about 2.00 km"],
  [1.23456, undefined, "1.235"],
])("writes the number %d by %s", (number, pattern, expected) => {
  // The locale is fixed, as the device's own could change the marks.
  expect(formatNumber(number, pattern, "en")).toBe(expected);
});

// Minutes are not held below 60: "10:75" is 10 + 1.25 hours.
test.each([
  ["12:30 AM", 0.5],
  ["12:30 PM", 12.5],
  ["7 pm", 19],
  ["10:75", 11.25],
  ["9h", 9],
  ["10:30:36", 10.51],
])("reads the time %s", (time, hours) => {
  expect(isTimeString(time)).toBe(true);
  expect(parseTime(time)).toBeCloseTo(hours, 10);
});

// parseTime gives 0 for such a text, the same as for midnight; only isTimeString tells the two
// apart.
test("takes no other text for a time", () => {
  expect([isTimeString("abc"), isTimeString(""), isTimeString(9), parseTime("abc")]).toEqual([false, false, false, 0]);
});
