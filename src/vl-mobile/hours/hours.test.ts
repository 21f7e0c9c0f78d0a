import { afterEach, expect, test, vi } from "vitest";
import { accepted, storeWithServer } from "../../../tests/store-and-server";
import { fetchGetWorkDays, fetchGetWorkDaysTypes, updateModelDay } from "./hours-actions";
import { initialHoursState } from "./hours-reducers";

afterEach(() => vi.unstubAllGlobals());

const at = (hourOfDay: number | string, minuteOfHour: number | string) => ({ hourOfDay, minuteOfHour });
const morning = { start: at(8, 0), end: at("12", "05") };
const afternoon = { start: at(13, 30), end: at("9", 5) };
const type = (id: string, ...timeOfDayIntervals: object[]) => ({ id, timeOfDayIntervals });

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
  expect(getState().hours.model.days).toEqual(isKept ? days : days.map((day) => ({ ...day, ...hours })));
});

test("work days are numbered by their place, and one day of the model changes alone", async () => {
  const { dispatch, getState, sent } = storeWithServer(
    accepted({ workDays: [{ startDate: "b" }, { startDate: "a" }] }),
  );
  await dispatch(fetchGetWorkDays("http://x/", "s1", "W", "2026-03-05T08:00:00", "2026-03-12T23:59:59"));
  expect(sent[0].body).toEqual({
    sessionId: "s1",
    workerId: "W",
    startDate: "2026-03-05T08:00:00",
    endDate: "2026-03-12T23:59:59",
  });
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
