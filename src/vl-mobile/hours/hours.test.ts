/*
 * Checks the hours code from the server's answers to the store and from the chosen hours to the
 * request. The first tests load the week model and the work days into a store with a fake server.
 * The next ones call the day conversions directly, with one shared set of hours and one declared
 * day. The last follows the adding of a day through success, refusal, network failure and a lost
 * session, watching what the screen is told.
 */
import { afterEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import type { WorkDay } from "../store/hours-types";
import { changedWorkDay, declaredHours, newWorkDay } from "./day-hours";
import { fetchAddWorkDay, fetchGetWorkDays, fetchGetWorkDaysTypes, updateModelDay } from "./hours-actions";
import { initialHoursState } from "./hours-reducers";

afterEach(() => vi.unstubAllGlobals());

const at = (hourOfDay: number | string, minuteOfHour: number | string) => ({ hourOfDay, minuteOfHour });
/**
 * Numbers and texts are mixed on purpose of the check: both must end as two-digit texts, so "9"
 * and 5 become "09:05".
 */
const morning = { start: at(8, 0), end: at("12", "05") };
const afternoon = { start: at(13, 30), end: at("9", 5) };
/**
 * Without intervals the list is empty, as in the second STDWORKDAY below, which must not override
 * the first.
 */
const type = (id: string, ...timeOfDayIntervals: object[]) => ({ id, timeOfDayIntervals });

// Where isKept is set, the answer lacks a standard type with both a morning and an afternoon, and
// the model must stay untouched.
test.each([
  { name: "the first standard type", types: [type("X"), type("STDWORKDAY", morning, afternoon), type("STDWORKDAY")] },
  { name: "no standard type", types: [type("X", morning, afternoon)], isKept: true },
  { name: "a standard type without an afternoon", types: [type("STDWORKDAY", morning)], isKept: true },
  { name: "no list", types: undefined, isKept: true },
])("the week model takes its hours from $name", async ({ types, isKept }) => {
  const { dispatch, getState } = storeWithServer(accepted({ workDayTypes: types }));
  await dispatch(fetchGetWorkDaysTypes("http://x/", "s1"));
  const hours = { start_am: "08:00", end_am: "12:05", start_pm: "13:30", end_pm: "09:05" };
  const { days } = initialHoursState.model;
  // One pair of intervals is copied to all the days of the week; the other fields of each day stay
  // as they were.
  expect(getState().hours.model.days).toEqual(isKept ? days : days.map((day) => ({ ...day, ...hours })));
});

test("work days are numbered by their place, and one day of the model changes alone", async () => {
  const { dispatch, getState, sent } = storeWithServer(
    accepted({ workDays: [{ startDate: "b" }, { startDate: "a" }] }),
  );
  await dispatch(fetchGetWorkDays("http://x/", "s1", "W", "2026-03-05T08:00:00", "2026-03-12T23:59:59"));
  // The first request must carry the arguments of the call unchanged, under these names.
  expect(sent[0].body).toEqual({
    sessionId: "s1",
    workerId: "W",
    startDate: "2026-03-05T08:00:00",
    endDate: "2026-03-12T23:59:59",
  });
  // The model begins with Sunday, in line with Date.getDay(), where Sunday is 0. Only that day may
  // differ afterwards, and the work days must survive the change.
  const [sunday, ...others] = initialHoursState.model.days;
  dispatch(updateModelDay({ ...sunday, worked: true }));
  expect(getState().hours).toEqual({
    workDays: [
      { startDate: "b", id: "workday_0" },
      { startDate: "a", id: "workday_1" },
    ],
    model: { days: [{ ...sunday, worked: true }, ...others] },
  });
});

/**
 * The afternoon hours are filled in although hasAfternoon is false, so the tests can tell that the
 * flag decides and not the hours.
 */
const hours = { start_am: "08:00", end_am: "12:00", start_pm: "13:00", end_pm: "17:00", hasAfternoon: false };
const clock = (hourOfDay: string, minuteOfHour: string) => ({
  hourOfDay,
  minuteOfHour,
  secondOfMinute: 0,
  millisecondOfSecond: 0,
});

test("a new day is sent with its hours as texts, and without the afternoon that was taken away", () => {
  // The 10:30 of the given date is dropped: the day runs from midnight to 23:59:59. The single
  // interval shows that 13:00 to 17:00 was left out.
  expect(newWorkDay(new Date(2024, 2, 5, 10, 30), hours)).toEqual({
    startDate: "2024-03-05T00:00:00",
    endDate: "2024-03-05T23:59:59",
    isWorked: true,
    nightsAwayAllowed: false,
    isLunchLocated: false,
    lunchDuration: 60,
    timeOfDayIntervals: [{ start: clock("08", "00"), end: clock("12", "00") }],
  });
});

/**
 * Holds what a careless rebuild would lose: an unknown team field, a start at 8:10 that is no
 * quarter of an hour, and 30 seconds.
 */
const declared: WorkDay = {
  ...newWorkDay(new Date(2024, 2, 5), hours),
  startDate: "2024-03-05T07:45:00",
  team: "North",
  timeOfDayIntervals: [{ start: { ...at(8, 10), secondOfMinute: 30 }, end: at(12, 0) }],
};

test("a changed day keeps what the phone does not know, and its hours outside the quarters", () => {
  const shown = declaredHours(declared, initialHoursState.model);
  // The one declared interval gives the morning; 14:00 and 18:00 come from the model, ready for
  // when the afternoon is switched on.
  expect(shown).toMatchObject({ start_am: "08:10", start_pm: "14:00", end_pm: "18:00", hasAfternoon: false });
  const date = new Date(2024, 2, 5, 7, 45);
  const { timeOfDayIntervals, ...rest } = changedWorkDay(declared, date, { ...shown, hasAfternoon: true });
  // Start and end both take the chosen date with its 07:45, so the former end of 23:59:59 is gone.
  expect(rest).toMatchObject({ startDate: "2024-03-05T07:45:00", endDate: "2024-03-05T07:45:00", team: "North" });
  // The morning keeps its 30 seconds because its interval is changed in place of being rebuilt;
  // the afternoon is new and gets zero seconds and milliseconds.
  expect(timeOfDayIntervals).toEqual([
    { start: { ...at("08", "10"), secondOfMinute: 30 }, end: at("12", "00") },
    { start: clock("14", "00"), end: clock("18", "00") },
  ]);
});

// The last case is an object where a list is expected; it must count as no intervals instead of
// failing.
test.each([undefined, [], [undefined], { start: undefined }])(
  "a day without intervals has the model's hours",
  (none) => {
    const shown = declaredHours({ ...declared, timeOfDayIntervals: none as never }, initialHoursState.model);
    expect(shown).toMatchObject({ start_am: "09:30", end_am: "12:30", hasAfternoon: false });
  },
);

// With no network the confirm popup stays open, so the form keeps its entries. After a lost
// session the request goes out again, and the popups still close once.
test.each([
  { name: "a success", replies: [accepted()], closes: ["loader", "confirm"], told: { successNotif: true } },
  { name: "a refusal", replies: [refused(12)], closes: ["loader", "confirm"], told: { errorNotif: true } },
  { name: "no network", replies: [new TypeError("no net")], closes: ["loader"], told: { errorNotif: true } },
  {
    name: "a lost session",
    replies: [refused(10), accepted()],
    closes: ["loader", "confirm"],
    told: { successNotif: true },
  },
])("adding a day closes its popups once after $name", async ({ replies, closes, told }) => {
  const { dispatch, sent } = storeWithServer(...replies);
  const closed: string[] = [];
  const popup = (name: string) => ({ open() {}, close: () => closed.push(name) });
  // The least that the request needs of a screen: two popups to close and setState for the notice.
  const screen = { loader: popup("loader"), confirm: popup("confirm"), setState: vi.fn() };
  await dispatch(fetchAddWorkDay("http://x/", "s1", "W", JSON.stringify(declared), screen));
  expect(closed).toEqual(closes);
  // One call with exactly this argument: a second notice, or an extra field in it, would fail.
  expect(screen.setState.mock.calls).toEqual([[told]]);
  // With two replies the last request must carry s2, the renewed session, instead of the s1 passed
  // in. The day went in as text and is an object in the body.
  expect(sent.at(-1)?.body).toEqual({ sessionId: `s${replies.length}`, workerId: "W", workDay: declared });
});
