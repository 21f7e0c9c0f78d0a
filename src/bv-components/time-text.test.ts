/*
 * Checks that time texts are accepted or refused as whole texts, that they parse to the right time
 * of day, and that this time is written back in the field's form. The tables cover both clocks,
 * the turn at noon and midnight, and markers other than the usual ones.
 */
import { expect, test } from "vitest";
import { isTimeText, parseTime, writeTime } from "./time-text";

test.each([
  [24, ["7:05", "07:05", "23:59:59"], ["24:00", "7:5", "7.05", "07:05 ", "7:05 am"]],
  [12, ["9:05 am", "09:05 PM", "12:00:30 pm"], ["9:05am", "9:05  am", "13:00 pm", "0:30 am", "9:05"]],
])("a %i-hour field takes complete times only", (mode, accepted, refused) => {
  // Comparing lists rather than single results makes a failure show which text was judged wrongly.
  expect(accepted.filter((text) => isTimeText(text, mode))).toEqual(accepted);
  expect(refused.filter((text) => isTimeText(text, mode))).toEqual([]);
});

test.each([
  ["07:05", 24, 7, 5, "07:05"],
  ["23:59:59", 24, 23, 59, "23:59"],
  ["12:05 am", 12, 0, 5, "12:05 am"],
  ["12:30 PM", 12, 12, 30, "12:30 pm"],
  ["9:05 pm", 12, 21, 5, "9:05 pm"],
  ["5:00PM", 12, 5, 0, "5:00 am"],
])("%s of a %i-hour clock is %i:%i", (text, mode, hours, minutes, written) => {
  // Parsing is looser than isTimeText: without markers, "5:00PM" has no space to split at, so the
  // PM goes unread and the hour stays 5.
  const time = parseTime(text, mode);
  expect(time).toEqual(new Date(1899, 11, 31, hours, minutes));
  expect(writeTime(time, mode)).toBe(written);
});

test.each([
  ["2:10PM", "2:10PM"],
  ["2:10 pm", "2:10PM"],
  ["12:05am", "12:05AM"],
])("%s is a time for a field that writes %s", (text, written) => {
  const markers = ["AM", "PM"] as const;
  expect(isTimeText(text, 12, markers)).toBe(true);
  expect(writeTime(parseTime(text, 12, markers), 12, markers)).toBe(written);
});

test("a text that is no time gives no valid date", () => {
  // An invalid Date turns into NaN as a number. "7" fails because it has no minutes.
  expect([parseTime("soon", 24), parseTime("soon", 12), parseTime("7", 24)].map(Number)).toEqual([NaN, NaN, NaN]);
});
