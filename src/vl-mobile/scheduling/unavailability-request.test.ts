/*
 * Checks the absence request from the form values to the calls on the screen. The first tests feed
 * form states to the pure functions and compare the period, its validity and the location. The
 * last one dispatches the real thunk against a store with prepared replies, then checks the
 * loader's moves, the final notice and what was sent. Timers are faked, so the delayed notice
 * comes when the test runs them.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import type { AskUnavForm } from "../store/unavailability-types";
import { fetchAskUnavailability } from "./scheduling-unav-actions";
import { initialAskUnavFormState } from "./scheduling-unav-reducers";
import { createNewUnavObject, timeMatch, unavailabilityWindow } from "./unavailability-request";

// Only the timeouts are faked. Date stays real, and the holder of unanswered requests reads it to
// compare two periods.
beforeEach(() => void vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] }));
afterEach(() => {
  // Timers and stubbed globals are put back after each test, so that one case does not leave its
  // surroundings to the next.
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Builds a form for March 2025, as month 2 counts from zero. The start day is set at 11 o'clock
 * and the end day at midnight, so a comparison of the raw dates would fail for a single day; only
 * the day part may count.
 */
const period = (startDay: number, startTime: string, endDay: number, endTime: string): AskUnavForm => {
  // A time picker gives the day on which it was used.
  const clock = (time: string) => new Date(`2020-01-01T${time}:42`);
  return {
    ...initialAskUnavFormState,
    unavStartDate: new Date(2025, 2, startDay, 11),
    unavStartTime: clock(startTime),
    unavEndDate: new Date(2025, 2, endDay),
    unavEndTime: clock(endTime),
  };
};

// The equal times show that an absence of no length is accepted. Whole days turn 14:00 to 10:00 on
// 3 March into 00:00:00 to 23:59:59, which is valid, but they do not rescue an end on the day
// before. A blank form passes, because an incomplete period is not judged.
test.each([
  { form: period(3, "09:05", 3, "09:05"), isValid: true },
  { form: period(3, "14:00", 4, "10:00"), isValid: true },
  { form: period(3, "14:00", 3, "10:00"), isValid: false },
  { form: period(4, "08:00", 3, "10:00"), isValid: false },
  { form: { ...period(3, "14:00", 3, "10:00"), allDay: true }, isValid: true },
  { form: { ...period(4, "08:00", 3, "10:00"), allDay: true }, isValid: false },
  { form: initialAskUnavFormState, isValid: true },
])("an absence does not end before it begins (case $#)", ({ form, isValid }) => {
  expect(timeMatch(form)).toBe(isValid);
});

test("whole days, minutes and the chosen place are sent", () => {
  const form = period(3, "09:05", 13, "17:30");
  // The pickers' 42 seconds are gone from both ends: 09:05:42 is sent as 09:05:00.
  expect(unavailabilityWindow(form)).toEqual({ start: "2025-03-03T09:05:00", end: "2025-03-13T17:30:00" });
  const place = { unavPlaceAddr: "5 Guildhall Yard", unavPlaceLat: 52.2, unavPlaceLon: -1.6 };
  const nowhere = { address: "", postCode: "", city: "", lat: "", lon: "" };
  // The place is still "toChoose" here, so the address and the coordinates in the form must not be
  // sent.
  expect(createNewUnavObject({ ...form, ...place }, "requested").location).toEqual(nowhere);
  const address = { ...place, unavPlace: "anAddress" } as const;
  // With an address the coordinates stay empty although the form holds them, and whole days
  // override the times 09:05 and 17:30.
  expect(createNewUnavObject({ ...form, ...address, allDay: true }, "requested")).toMatchObject({
    start: "2025-03-03T00:00:00",
    end: "2025-03-13T23:59:59",
    location: { address: "5 Guildhall Yard", lat: "", lon: "" },
  });
  // The reverse case: with the worker's position the coordinates are sent and the typed street is
  // left out.
  expect(createNewUnavObject({ ...form, ...place, unavPlace: "myPosition" }, "requested").location).toEqual({
    ...nowhere,
    ...{ lat: 52.2, lon: -1.6 },
  });
});

// In the third case the loader closes when the session is lost and opens again for the repeated
// request, which makes two pairs. The cases send equal absences, so each request has to be
// answered before the next case starts, or the shared holder could hand out the earlier answer.
test.each([
  { name: "success", replies: [accepted()], loader: "open close", told: { errorNotif: false, successNotif: true } },
  { name: "refusal", replies: [refused(12)], loader: "open close", told: { errorNotif: true, successNotif: false } },
  {
    name: "lost session that is opened again",
    replies: [refused(10), accepted()],
    loader: "open close open close",
    told: { errorNotif: false, successNotif: true },
  },
])("the loader follows a $name", async ({ replies, loader, told }) => {
  const { dispatch, sent } = storeWithServer(...replies);
  const seen: string[] = [];
  const popup = { open: () => seen.push("open"), close: () => seen.push("close") };
  const screen = { loader: popup, setState: vi.fn() };
  const event = createNewUnavObject(period(3, "08:00", 3, "09:00"), "validated");
  await dispatch(fetchAskUnavailability("http://x/", "s1", event, screen));
  // The last state is set with a delay, so the timers have to run before it can be checked.
  vi.runAllTimers();
  expect(seen.join(" ")).toBe(loader);
  expect(screen.setState).toHaveBeenLastCalledWith({ uploadProcess: false, ...told });
  // One request is expected for each reply, with the same absence each time. The session moves
  // from s1 to s2 when the request is repeated.
  expect(sent.map(({ body }) => body)).toEqual(replies.map((_, index) => ({ sessionId: `s${index + 1}`, event })));
});
