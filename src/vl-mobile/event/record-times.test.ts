/*
 * Holds the clock at ten past eight on 5 March 2024 and checks, case by case, which day dayOfEnd
 * gives to a picked time.
 */
import { afterEach, expect, test, vi } from "vitest";
import { dayOf } from "../store/event-dates";
import { dayOfEnd } from "./record-times";

afterEach(() => void vi.useRealTimers());

// Picked 18:00 is still to come on the 5th and not before the 09:00 start, so the 4th; 21:00 lies
// before a 22:00 start, so the 5th.
test.each([
  { start: "04 09:00", end: "05 08:05", picked: "18:00", day: 4 },
  { start: "04 09:00", end: "05 08:05", picked: "07:50", day: 5 },
  { start: "04 07:00", end: "05 08:05", picked: "08:10", day: 5 },
  { start: "04 22:00", end: "05 08:05", picked: "02:00", day: 5 },
  { start: "04 22:00", end: "05 08:05", picked: "21:00", day: 5 },
  { start: "05 07:00", end: "05 08:05", picked: "18:00", day: 5 },
  { start: "04 09:00", end: "04 17:00", picked: "18:00", day: 4 },
])("at ten past eight on the 5th, $picked as the end of a visit from the $start is on the $day th", (visit) => {
  vi.useFakeTimers({ now: new Date("2024-03-05T08:10:00") });
  const [startAchievedDate, endAchievedDate] = [visit.start, visit.end].map((time) => `2024/03/${time}:30`);
  const picked = new Date(`2024-03-05T${visit.picked}:00`);
  expect(dayOf(dayOfEnd(picked, { startAchievedDate, endAchievedDate }))).toBe(`2024-03-0${visit.day}`);
});
