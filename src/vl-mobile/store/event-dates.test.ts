/*
 * Checks the date helpers and the parcel column lookup against fixed results, with the time zone
 * and clock pinned so that neither the machine nor the day of the run changes them.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import {
  addDays,
  defineDaysInterval,
  defineLastDateTimeRefresh,
  diffDays,
  formatTo,
  formatToJSONLocalDate,
  getSettingsFieldNames,
  setDemoDate,
} from "./event-dates";

beforeEach(() => {
  // Comes before the clock, whose date is built from local fields. It also decides the cases
  // ending in Z: Paris is one hour ahead of UTC in January, two in July.
  vi.stubEnv("TZ", "Europe/Paris");
  vi.useFakeTimers({ now: new Date(2024, 2, 14, 10, 23, 45) });
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

// Each case wraps its call in a function because the table is built before the hooks run; a bare
// `new Date()` there would read the real clock. For 36.5 hours, 1.52 days floor to 1 and round to
// 2, and 36 % 24 leaves 12.
test.each([
  [
    "summer time, read in winter",
    () => formatToJSONLocalDate(new Date("2024-07-01T21:59:59.999Z")),
    "2024-07-01T23:59:59",
  ],
  ["winter time", () => formatToJSONLocalDate(new Date("2024-01-01T08:07:09Z")), "2024-01-01T09:07:09"],
  ["no date", () => formatToJSONLocalDate("soon"), ""],
  ["store form", () => formatTo("2024-03-05T08:07:09"), "2024/03/05 08:07:09"],
  ["refresh stamp", () => defineLastDateTimeRefresh(new Date()), "2024/03/14 10:23:45"],
  [
    "refresh stamp in a demo",
    () => defineLastDateTimeRefresh(new Date(), "2024-06-12T08:00:00"),
    "2024/06/12 10:23:45",
  ],
  [
    "corrected time in a demo",
    () => setDemoDate("2024-06-12T08:00:45", new Date(2024, 2, 5, 14, 37, 10)),
    "2024/06/12 14:37:45",
  ],
  ["over the end of summer time", () => addDays("2024-10-26T23:30:00", 2).start, "2024-10-28T00:00:00"],
  ["today", () => defineDaysInterval(), { start: "2024-03-14T10:23:45", end: "2024-03-14T23:59:59" }],
  [
    "a week from the demo date",
    () => defineDaysInterval(7, "2024-06-14T00:30:00"),
    { start: "2024-06-14T00:30:00", end: "2024-06-21T23:59:59" },
  ],
  ["90 minutes", () => diffDays("2024-03-05T10:00:00", "2024/03/05 08:30:00"), { days: 0, dayRound: 0, hours: 1 }],
  ["12 hours", () => diffDays("2024-03-05T00:00:00", "2024-03-05T12:00:00"), { days: 0, dayRound: 1, hours: 12 }],
  ["36 hours 30", () => diffDays("2024-03-05T00:00:00", "2024-03-06T12:30:00"), { days: 1, dayRound: 2, hours: 12 }],
  ["no parcel table", () => getSettingsFieldNames([{ kind: "Parcel", fields: [] }]), []],
])("%s", (_, result, expected) => expect(result()).toEqual(expected));
