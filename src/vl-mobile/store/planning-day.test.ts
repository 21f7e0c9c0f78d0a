/*
 * Checks which day and which appointments the planning treats as present, and which of them may be
 * started. The cases build bare records by cast and compare short lists of times, slots or day
 * numbers. Where the rules read the clock, a test has to fake the time before it calls them, and
 * the clean-up after each test gives back the real clock and time zone.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { EventRecord, EventsState } from "./event-types";
import { isOfToday, planningDays, shownDay, startOrder } from "./planning-day";
import type { SettingsState } from "./settings-types";
import { isUnderWay } from "./visits";

const none = { byId: {}, idList: [] } as unknown as EventsState;

afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

// In order, an appointment waits until the one before it is over: FINISHED frees ACCEPTED, which
// then blocks FIXED. A ROUTE entry waits too, but is no appointment and leaves the block as it
// was.
test.each([
  { day: "FINISHED ACCEPTED FIXED", inOrder: true, may: [true, true, false] },
  { day: "ACCEPTED FINISHED FIXED", inOrder: true, may: [true, false, true] },
  { day: "ACCEPTED ROUTE FIXED", inOrder: true, may: [true, false, false] },
  { day: "ACCEPTED FIXED", inOrder: false, may: [true, true] },
  { day: "FIXED STARTED", inOrder: false, may: [false, true] },
])("$day, in order: $inOrder", ({ day, inOrder, may }) => {
  const records = day
    .split(" ")
    .map((name) => (name === "ROUTE" ? { type: name } : { type: "MISSION", status: name }) as EventRecord);
  expect(startOrder(records, day.includes("STARTED"), inOrder)).toEqual(may);
});

// A night's appointment counts until four hours after its planned end, or after its real start if
// that is later: 23:30 lasts until 03:30, so 03:20 counts and 09:50 does not. Twelve hours are
// already too long.
test.each<{ name: string; from: string; to: string; status?: string; begun?: string; counts: string[] }>([
  { name: "of the evening", from: "04T22:00", to: "04T23:30", counts: ["00:10", "03:20"] },
  { name: "through the night", from: "04T22:00", to: "05T06:00", counts: ["00:10", "03:20", "09:50"] },
  { name: "through the night, ended", from: "04T22:00", to: "05T06:00", status: "FINISHED", counts: [] },
  { name: "of twelve hours", from: "04T20:00", to: "05T08:00", counts: [] },
  {
    name: "of the day, begun late",
    from: "04T16:00",
    to: "04T17:00",
    status: "STARTED",
    begun: "04T23:30",
    counts: ["00:10", "03:20"],
  },
  { name: "of the day, forgotten", from: "04T16:00", to: "04T17:00", status: "STARTED", begun: "04T16:00", counts: [] },
  { name: "of tomorrow", from: "06T08:00", to: "06T09:00", counts: [] },
  {
    name: "of today",
    from: "05T22:00",
    to: "06T06:00",
    status: "FINISHED",
    counts: ["00:10", "03:20", "09:50", "10:10"],
  },
])("an appointment $name counts as today's at $counts", ({ from, to, status = "ACCEPTED", begun, counts }) => {
  const at = (time: string) => `2024/03/${time.replace("T", " ")}:00`;
  const record = { type: "MISSION", start: at(from), end: at(to), status } as EventRecord;
  if (begun) record.achievement = { startAchievedDate: at(begun) };
  const isTodaysAt = (time: string) => {
    // Comes first because isOfToday fixes today and the present moment when it builds the
    // predicate.
    vi.useFakeTimers({ now: new Date(at(`05T${time}`)) });
    return isOfToday({})(record);
  };
  expect(["00:10", "03:20", "09:50", "10:10"].filter(isTodaysAt)).toEqual(counts);
});

test("the slots that show the start of another one are not under way", () => {
  const slots = [4, 5, 6].map((day) => ({ start: `2024-03-0${day}T08:00:00`, end: "" }));
  // The slots share one achievement, so its start date alone decides between them.
  const underWay = (startAchievedDate: string, endAchievedDate?: string) =>
    slots
      .map(({ start }, place) => ({ start, slots, slotId: `${place}-A`, status: "STARTED" }) as unknown as EventRecord)
      .filter((record) => isUnderWay({ ...record, achievement: { startAchievedDate, endAchievedDate } }))
      .map(({ slotId }) => slotId);
  expect(underWay("2024/03/05 09:00:00")).toEqual(["1-A"]);
  expect(underWay("2024/03/07 09:00:00")).toEqual(["2-A"]);
  expect(underWay("2024/03/03 23:50:00")).toEqual(["0-A"]);
  expect(underWay("2024/03/05 09:00:00", "2024/03/05 10:00:00")).toEqual([]);
});

test("the days of the planning follow the calendar when the clocks change", () => {
  vi.stubEnv("TZ", "Europe/Paris");
  vi.useFakeTimers({ now: new Date("2024-03-30T12:00:00") });
  const days = planningDays(none, { demoDate: "2024-03-30T23:30:00", planningDaysDepth: 3 });
  // 31 March has 23 hours here: 24 hours after 30 March 23:30 it is already 1 April 00:30, and a
  // day would be missing.
  expect(days.map((day) => new Date(day).toString().slice(4, 21))).toEqual([
    "Mar 30 2024 23:30",
    "Mar 31 2024 23:30",
    "Apr 01 2024 23:30",
  ]);
  expect(planningDays(none, { planningDaysDepth: 90 })).toHaveLength(31);
});

test("the planning shows the day chosen today, else today, and reaches as far from there as at the login", () => {
  vi.useFakeTimers({ now: new Date("2024-03-06T08:00:00") });
  const settings = { demoMode: false, demoDate: "2024-03-04T16:30:00", planningDaysDepth: 2 } as SettingsState;
  const days = planningDays(none, settings);
  // Two days have passed since the login and the depth of 2 counts from today, which makes four
  // days.
  expect(days.map((day) => new Date(day).getDate())).toEqual([4, 5, 6, 7]);
  const shown = (day: string, chosenOn?: string) =>
    days.indexOf(shownDay({ events: none, planning: { day: Date.parse(`${day}T09:00:00`), chosenOn }, settings }));
  // The choice is made at 09:00 while the days stand at 16:30; indexOf finds it because shownDay
  // moves it to the planning's time of day.
  expect(shown("2024-03-05", "2024-03-06")).toBe(1);
  expect(shown("2024-03-05", "2024-03-05")).toBe(2);
  expect(shown("2024-03-04")).toBe(2);
  // Before a session that was opened again meanwhile.
  expect(shown("2024-03-03", "2024-03-06")).toBe(2);

  // A visit still under way pulls the planning's start back to its own, before the login.
  const forgotten = { start: "2024/03/01 08:00:00", status: "STARTED" } as EventRecord;
  const [first] = planningDays({ byId: { A: forgotten }, idList: ["A"] }, settings);
  expect(new Date(first)).toEqual(new Date("2024-03-01T08:00:00"));
});

test("after a login in the night the planning begins with the evening's day, until that is over", () => {
  const settings = { demoMode: false, demoDate: "2024-03-06T00:30:00", planningDaysDepth: 2 };
  // The login stays at 00:30 on the 6th and just the clock moves: the 5th leads until 03:59, and
  // from 04:00 the login's own day does.
  const firstDayAt = (time: string) => {
    vi.useFakeTimers({ now: new Date(`2024-03-06T${time}:00`) });
    return new Date(planningDays(none, settings)[0]).getDate();
  };
  expect(["00:30", "03:59", "04:00"].map(firstDayAt)).toEqual([5, 5, 6]);
});
