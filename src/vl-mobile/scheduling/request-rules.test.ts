/*
 * Checks the pure rules behind the request forms: finding chosen task types in the catalogue,
 * shaping them and the appointment for the server, writing and comparing windows of time, and
 * grading a proposal's cost. The tests share a catalogue with one task type that has a data item
 * and one that has none, and a few fixed local dates. Tables of input and expected result carry
 * the edge cases, so a new case is one more row.
 */
import { expect, test } from "vitest";
import {
  checkDataItems,
  checkErrorType,
  checkValidDateAndTime,
  checkValidDays,
  dayWindow,
  fix_key,
  getDataItems,
  getEventToAsk,
  gradeCost,
  timeWindow,
} from "./request-rules";

const repair = { taskTypeId: "7", taskTypeName: "Repair", dataItems: [] };
const survey = { taskTypeId: "9", taskTypeName: "Survey", dataItems: [{ id: "floors", label: "Floors", value: "" }] };
/**
 * The first group has no taskType list, which the lookup must pass over without failing.
 */
const catalogue = [{ taskTypeGroupId: "empty" }, { taskTypeGroupId: "g", taskType: [repair, survey] }];

test.each([
  { selection: null, found: [], asks: false },
  { selection: [{ id: "7", text: "Repair" }], found: [repair], asks: false },
  // In the catalogue's order, and as well after they were sent.
  { selection: [{ id: "9", text: "Survey" }, { taskTypeId: "7" }], found: [repair, survey], asks: true },
  { selection: [{ id: "8", text: "Gone" }], found: [], asks: false },
])("task types of the catalogue for $selection", ({ selection, found, asks }) => {
  expect(getDataItems(selection, catalogue)).toEqual(found);
  expect(checkDataItems(selection, catalogue)).toBe(asks);
  expect(getDataItems(selection, undefined)).toEqual([]);
});

test("chosen task types get the typed duration, else an hour", () => {
  const sent = fix_key([{ id: "7", text: "Repair" }]);
  expect(sent).toEqual([{ taskTypeId: "7", taskTypeName: "Repair", defaultDuration: 60 }]);
  // What fix_key gives has a defaultDuration but no duration, so a second pass with "45" replaces
  // the 60.
  expect(fix_key(sent, "45")).toEqual([{ taskTypeId: "7", taskTypeName: "Repair", defaultDuration: "45" }]);
});

test.each([
  { priority: null, sent: undefined },
  { priority: "0", sent: "0" },
])("a priority of $priority", ({ priority, sent }) => {
  const values = { typeAppt: [{ id: "9", text: "Survey" }], description: null, priority };
  const { newAppointment } = getEventToAsk(values, undefined, "Mill", [survey]);
  const event = JSON.parse(newAppointment);
  expect(event).toMatchObject({ id: "", description: "", customerName: "Mill", data: { dataItem: survey.dataItems } });
  // The text "0" is a priority like the others; only null or undefined leaves the field out.
  expect(event.priority).toBe(sent);
  expect(event).not.toHaveProperty("customerId");
});

const [day, next] = [new Date(2024, 2, 9, 18, 30, 40), new Date(2024, 2, 10)];
/**
 * Another year than the windows' days, so a result in 2024 proves that only the time of day is
 * taken from here.
 */
const clock = (hours: number, minutes: number) => new Date(2020, 0, 1, hours, minutes);

test("windows are written in local time, or not at all", () => {
  const window = { startDate: day, startTime: clock(8, 5), endDate: next, endTime: clock(17, 0) };
  expect(timeWindow(window)).toEqual({ start: "2024-03-09T08:05:00", end: "2024-03-10T17:00:00" });
  // One missing part empties both ends, never just its own.
  expect(timeWindow({ ...window, endTime: null })).toEqual({ start: "", end: "" });
  expect(dayWindow(window)).toEqual({ start: "2024-03-09T00:00:00", end: "2024-03-10T23:59:59" });
});

// Equal ends are valid, and an earlier clock time is fine on a later day. With a missing end date
// both texts are empty, and "" <= "" holds.
test.each([
  { window: [day, clock(9, 0), new Date(2024, 2, 9), clock(9, 0)], isValid: true },
  { window: [day, clock(9, 0), day, clock(8, 59)], isValid: false },
  { window: [day, clock(9, 0), next, clock(8, 0)], isValid: true },
  { window: [day, clock(9, 0), null, clock(8, 0)], isValid: true },
])("window $window", ({ window: [startDate, startTime, endDate, endTime], isValid }) =>
  expect(checkValidDateAndTime({ startDate, startTime, endDate, endTime })).toBe(isValid),
);

test("a range of one day is valid whatever the times of its ends", () => {
  expect(checkValidDays({ startDate: day, endDate: new Date(2024, 2, 9) })).toBe(true);
  expect(checkValidDays({ startDate: next, endDate: day })).toBe(false);
});

// A limit must be above the cost to count: 9 is below 10 at place 0 and gets 5 - 0, while 10 first
// falls below 20 at place 1 and gets 4.
test.each([
  [9, 5],
  [10, 4],
  [49, 1],
  [50, 0],
  [null, 0],
])("a cost of %s gets %i stars", (cost, stars) => {
  expect(gradeCost(cost, [10, 20, 30, 40, 50])).toBe(stars);
  expect(gradeCost(cost, [])).toBe(0);
});

// Every object inherits toString, so this row fails if the lookup stops asking for own keys.
test.each([
  ["missing", "error.textMissingInfo"],
  ["toString", "error.textServer"],
])("what a form lacks: %s", (kind, text) => expect(checkErrorType(kind)).toBe(text));
