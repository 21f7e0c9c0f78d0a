/*
 * Checks the round trip of dates: texts that were typed or stored are read, shown in a chosen time
 * format and written back as JSON dates or stamps. Faked clocks and globals are undone after each
 * test, so one case can't change the next.
 */
import { afterEach, expect, test, vi } from "vitest";
import {
  checkValue,
  dateToJSON,
  formatToJSONLocalDate,
  getFormattedDateTime,
  getTimeStampStr,
  validateDateString,
} from "./dates";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test.each([
  ["5/3/2024", "2024-03-05T00:00:00"],
  ["05.03.2024", "2024-03-05T00:00:00"],
  ["05-03-24", "2024-03-05T00:00:00"],
  ["31/02/2024", "2024-03-02T00:00:00"],
  ["2024-03-05", "2024-03-05T00:00:00"],
  ["2024/03/05 14:07:09", "2024-03-05T14:07:09"],
  ["05/03-2024", undefined],
  ["00/03/2024", undefined],
  ["soon", undefined],
  [undefined, undefined],
])("reads %s", (text, expected) => {
  // In "31/02/2024" the day and the month each pass the pattern, and the Date constructor carries
  // the surplus over: February 2024 has 29 days, so day 31 becomes 2 March. Unreadable texts give
  // an invalid date, which dateToJSON turns into undefined.
  expect(dateToJSON(validateDateString(text), true)).toBe(expected);
});

test("a date-time is shown in the worker's time format", () => {
  const shown = { date: "2024-03-07", time: "14:05", day: "Thursday" };
  expect(getFormattedDateTime("2024-03-07T14:05:00", "H_24")).toEqual(shown);
  expect(getFormattedDateTime("2024/03/07 14:05:00", "H24")).toEqual(shown);
  expect(getFormattedDateTime("2024/03/07 14:05:00").time).toBe("2:05PM");
  expect(getFormattedDateTime("", "H24")).toEqual({ date: "", time: "", day: "" });
});

test("the French read the day before its month", async () => {
  vi.stubGlobal("navigator", { language: "fr" });
  // The language is settled while modules load, so they must be loaded afresh after the stub; the
  // copy imported at the top has already made its choice.
  vi.resetModules();
  const { writeDay } = await import("./dates");
  expect(writeDay("2026-12-25T09:00:00", "%EEE, %MMM %d %yyyy")).toBe("Ven 25 Déc 2026");
});

test("time stamps join a day and the present time", () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 7, 9, 5, 7) });
  // Hours, minutes and seconds are joined without padding: 09:05:07 gives "957".
  expect(getTimeStampStr()).toBe("07032024_957");
  expect(getTimeStampStr("2020-05-20T08:00:00")).toBe("20052020_957");
  expect(formatToJSONLocalDate(new Date(2024, 6, 5, 23, 10))).toBe("2024-07-05T09:05:07");
});

test("numbers get two digits", () => {
  expect([0, 9, 10, "5", "05", "12"].map(checkValue)).toEqual(["00", "09", 10, "05", "05", "12"]);
});
