/*
 * Plans appointment "A" into a store with the app's root reducer, works on its slots, plans it
 * again with other slots and checks under which key the work is then found. A single slot has the
 * key "A"; several have "0-A", "1-A" and so on, in the order of the slots, so one slot's key
 * changes when others come or go. Work, finishing and the server's receipt are played by helpers
 * that dispatch to the one store, which is made anew before each test. The clock stands at nine on
 * 5 March 2024 until a test moves it, since the day of a visit decides which slot it follows.
 */
import { createStore } from "redux";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { entry } from "../../../tests/store-and-server";
import rootReducer from "../application/main";
import { appLogged } from "../login/login-actions";
import { cellsOf, itemsOf, presentKey, recordAt, rowsOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { RootState } from "../store/state";
import * as act from "./event-changes";
import { formatEventToSend } from "./event-document";

const slot = (day: number, hour = "08") => ({
  start: `2024-03-0${day}T${hour}:00:00`,
  end: `2024-03-0${day}T${hour}:30:00`,
});
const slots = (...days: number[]) => days.map((day) => slot(day));
/**
 * The values of a row stand in the order of these fields, so in ["Hall", ""] the level is the
 * empty second one, which workAt reads as cell 1.
 */
const definitions = [
  { kind: "readings", fields: ["room", "level"].map((name) => ({ name, label: name, datatype: "filler" })) },
];
const data = {
  dataItem: [{ id: "meter", value: "" }],
  detailSet: [{ kind: "readings", items: [{ id: "hall", values: ["Hall", ""] }] }],
};

let store: { dispatch(action: unknown): unknown; getState(): RootState };
/**
 * What is in more overrides the defaults, STARTED included. The tests name "A" in changedSince
 * where the planning does not know yet what the worker did last.
 */
const plan = (slots: ReturnType<typeof slot>[], more: Partial<EventRecord> = {}, changedSince: string[] = []) =>
  store.dispatch(
    act.initEventsList(
      [entry("A", { status: "STARTED", data, slots, start: slots[0].start, ...more })],
      undefined,
      "vlmobile",
      definitions,
      changedSince,
    ),
  );

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9) });
  store = createStore(rootReducer as never);
});
afterEach(() => void vi.useRealTimers());

const type = (path: string[], value: string) => {
  // The change puts the value into the form, and the report notes its path among the unsent
  // changes. Both are needed: a replanning lays just the noted values over the forms that it
  // passes on.
  store.dispatch({ type: "FORM_CHANGE", params: { path, value } });
  store.dispatch(act.reportChanged(path));
};

/** Does on a record everything that a worker can do there. */
function workOn(key: string, word = "own") {
  type(["eventForms", key, "meter"], word);
  type(["eventDetailForms", key, "readings", "hall", "level"], word);
  const detailSet = [{ kind: "readings", items: [{ id: "hall", values: ["Hall", word] }] }];
  for (const action of [
    act.updateEventData({ data: { detailSet } }, key),
    act.addDetailRow(key, "readings", { id: `row of ${key}`, values: [word] }),
    act.addComment(key, word),
    act.addSignature(key, word),
    act.addWorkerSignature(key, word),
    act.addPhoto(key, { src: word }),
    act.addClientFeedback(key, word, 4),
  ])
    store.dispatch(action);
}

/** What the worker finds under a key, as words. */
function workAt(key: string) {
  // The planned row "hall" comes first, so what follows it are the rows that the worker added. The
  // level is read twice, from the form and from the record, because the two are passed on in
  // different ways.
  const { events, eventForms, eventDetailForms } = store.getState();
  const record = events.byId[key];
  const [hall, ...rows] = rowsOf(record, "readings");
  return {
    typed: [eventForms[key]?.meter, eventDetailForms[key]?.readings?.hall?.level, cellsOf(hall)[1]],
    rows: rows.map(({ id }) => id),
    record: [record.achievement?.comment, record.attachment?.signature, record.clientComment],
    workerSignature: record.otherAttachments,
    photos: record.photos?.map(({ src }) => src),
  };
}

// Slots that begin at the same time are paired first, then those of one day, and unfinished visits
// take what is left. With 5, 6, 7 becoming 5, 7, both new slots are taken by their own visits, so
// "1-A" finds none and joins the first record, "0-A".
test.each([
  { change: "a later one is added", before: slots(5), after: slots(5, 6), from: "A", to: "0-A" },
  { change: "an earlier one is added", before: slots(5), after: slots(4, 5), from: "A", to: "1-A" },
  { change: "one is added between", before: slots(5, 7), after: slots(5, 6, 7), from: "1-A", to: "2-A" },
  { change: "the other one is gone", before: slots(5, 6), after: slots(5), from: "0-A", to: "A" },
  { change: "the first of three is gone", before: slots(4, 5, 6), after: slots(5, 6), from: "1-A", to: "0-A" },
  { change: "it is gone itself", before: slots(5, 6, 7), after: slots(5, 7), from: "1-A", to: "0-A" },
  { change: "all are new", before: slots(5), after: slots(6, 7), from: "A", to: "0-A" },
  { change: "it is moved behind one that stays", before: slots(5, 6), after: slots(6, 7), from: "0-A", to: "1-A" },
  { change: "all are moved", before: slots(5, 6), after: slots(7, 8), from: "1-A", to: "1-A" },
  { change: "it is only moved", before: slots(5, 6), after: [slot(5), slot(6, "10")], from: "1-A", to: "1-A" },
])("what was done on a slot stays with it when $change", ({ before, after, from, to }) => {
  plan(before);
  workOn(from);
  const done = workAt(from);
  const unsent = store.getState().events.unsentChanges.length;
  plan(after);
  expect(workAt(to)).toEqual(done);
  const { events, eventForms } = store.getState();
  // The paths must keep their number and lead to the new key, or typed values would be lost or
  // sent for the wrong slot.
  expect(events.unsentChanges.map(([, key]) => key)).toEqual(Array(unsent).fill(to));
  // Work is moved and not copied: the other slots have neither a form nor anything that was done.
  for (const other of events.idList.filter((key) => key !== to)) {
    expect(eventForms).not.toHaveProperty(other);
    expect(workAt(other)).toMatchObject({ rows: [], record: [undefined, undefined, undefined], photos: undefined });
  }
});

test("of two slots that become one, the slot that stays goes before the other", () => {
  plan(slots(5, 6));
  workOn("0-A", "gone");
  // Loaded and not reported as changed, this value counts as what the field began with. That is
  // why the unsent "gone" of the other slot replaces it, though the form of "1-A" is the one that
  // stays.
  store.dispatch({ type: "FORM_LOAD", params: { path: ["eventForms", "1-A", "meter"], value: "" } });
  store.dispatch(act.addComment("1-A", "stays"));
  store.dispatch(act.addPhoto("1-A", { src: "stays" }));
  plan(slots(6));
  expect(workAt("A")).toEqual({
    typed: ["gone", "gone", "gone"],
    rows: ["row of 0-A"],
    record: ["stays", "gone", "gone"],
    workerSignature: [expect.objectContaining({ signature: "gone" })],
    photos: ["stays", "gone"],
  });

  // The same store goes on: "A" on the 6th becomes "1-A" again. "0-A" is now worked on last and
  // still gives way, so the slot that stays decides and not the time of entry.
  plan(slots(5, 6));
  workOn("1-A", "stays");
  workOn("0-A", "gone");
  plan(slots(6));
  expect(workAt("A")).toMatchObject({ typed: ["stays", "stays", "stays"], record: ["stays", "stays", "stays"] });
});

test("a visit under way stays so when its slot is gone before the server knows of the start", () => {
  plan(slots(5, 6), { status: "ACCEPTED" });
  store.dispatch(act.startEvent("0-A", "", new Date()));
  store.dispatch(act.addComment("1-A", "stays"));
  // The record of the 6th is not under way, so it takes status and start from the visit that is.
  // That visit brings no comment, so the record's own "stays" is kept.
  plan(slots(6), { status: "ACCEPTED" }, ["A"]);
  const { status, achievement } = store.getState().events.byId.A;
  expect({ status, ...achievement }).toMatchObject({
    status: "STARTED",
    startAchievedDate: "2024/03/05 09:00:00",
    comment: "stays",
  });
});

/** Ends the visit of a slot, on which everything was done, and hands its document over to the queue. */
function finish(key: string, time = new Date()) {
  workOn(key, "sent");
  // The default time is read at the call, so a clock that a test has moved before counts here.
  store.dispatch(act.endEvent(key, "", time));
  const document = formatEventToSend(store.getState().events.byId[key]);
  store.dispatch(act.savePausedEvent(document));
  return document;
}

/** The server takes all that waits. */
function arrive(document: string, key: string) {
  // Each step settles another part: a visit counts as unsent while its document waits, its typed
  // values while their paths are listed, and its photo until it is marked as uploaded.
  store.dispatch(act.initPausedEvent(document));
  store.dispatch(act.reportSent(store.getState().events.unsentChanges));
  store.dispatch(act.setUploadedPhoto(key, "sent"));
}

// With 5, 7 becoming 7, 8, the next visit keeps the 7th. The finished one may not take the 8th, as
// it was made on the 5th, so it joins the first unfinished record, "0-A".
test.each([
  { change: "the next one stays", before: slots(5, 6), after: slots(6), to: "A" },
  { change: "the next one is moved too", before: slots(5, 6), after: [slot(6, "10")], to: "A" },
  { change: "the next one is moved to another day", before: slots(5, 6), after: slots(7), to: "A" },
  { change: "a later one is added", before: slots(5, 7), after: slots(7, 8), to: "0-A" },
  { change: "it was the only one", before: slots(5), after: slots(6), to: "A" },
])("a finished visit whose day has no slot any more leaves only what was not sent when $change", (planned) => {
  const { before, after, to } = planned;
  const [first, next] = before.length > 1 ? ["0-A", "1-A"] : ["A"];
  plan(before, { status: "ACCEPTED" });
  arrive(finish(first), first);
  // The server has one status for the whole appointment.
  plan(before, { status: "ACCEPTED" });
  // These two come after the server took everything, so they are all that the finished visit may
  // still hand over.
  store.dispatch(act.addPhoto(first, { src: "late" }));
  type(["eventForms", first, "remark"], "late");
  if (next) {
    store.dispatch(act.startEvent(next, "", new Date()));
    store.dispatch(act.addComment(next, "own"));
  }

  plan(after, { status: next ? "STARTED" : "ACCEPTED" });
  const { events, eventForms } = store.getState();
  // The old key has to lead on although its visit is gone, or a late photo would find no record.
  expect(recordAt(events, presentKey(events, first))).toBe(events.byId[to]);
  expect(workAt(to)).toMatchObject({
    rows: [],
    record: [next && "own", undefined, undefined],
    workerSignature: undefined,
    photos: ["late"],
  });
  expect(events.byId[to]).toMatchObject({ status: next ? "STARTED" : "ACCEPTED" });
  expect(events.byId[to].clientRating).toBeUndefined();
  expect(eventForms[to]).toEqual({ remark: "late" });
  expect(events.unsentChanges).toEqual([["eventForms", to, "remark"]]);
});

test("a finished visit goes on whole while its document waits, and no longer than that", () => {
  plan(slots(5, 6, 7), { status: "ACCEPTED" });
  arrive(finish("0-A"), "0-A");
  vi.setSystemTime(new Date(2024, 2, 6, 9));
  const waiting = finish("1-A");
  // The end moves from nine to ten within the same day. Waiting documents are matched by the day
  // of the end, so the one written before the correction still counts as this visit's.
  store.dispatch(act.setEndTime("1-A", new Date(2024, 2, 6, 10)));
  store.dispatch(act.addSignature("1-A", "second"));
  // The next visit's document takes the place of the one that waits.
  store.dispatch(act.savePausedEvent(JSON.stringify({ id: "A", status: "STARTED" })));
  expect(store.getState().events.replacedEvent).toEqual([waiting]);
  // The visit of the 5th is settled, for the waiting document tells of an end on the 6th. So just
  // the second visit is handed over whole, with its later signature.
  plan(slots(7), { status: "FINISHED" }, ["A"]);
  expect(workAt("A").record).toEqual(["sent", "second", "sent"]);
});

test("a finished night's visit leaves nothing that was sent, though it ended on the next one's day", () => {
  const nights = [slot(5, "22"), slot(6, "22")];
  plan(nights, { status: "ACCEPTED" });
  store.dispatch(act.startEvent("0-A", "", new Date(2024, 2, 5, 22)));
  // The end at two o'clock falls on the day of the slot that remains. If that made it the visit's
  // day, the visit would be handed over whole, signature included.
  arrive(finish("0-A", new Date(2024, 2, 6, 2)), "0-A");
  // The server has one achievement, too, and tells it with every slot.
  const { achievement } = store.getState().events.byId["0-A"];
  plan(nights, { status: "STARTED", achievement });
  plan(nights.slice(1), { status: "STARTED" });
  // Of the work only the comment is told with every slot.
  expect(workAt("A").record).toEqual(["sent", undefined, undefined]);
});

test("a visit under way goes on with the next one, which shows the finished one's times, when its own slot is gone", () => {
  plan(slots(5, 6, 7), { status: "ACCEPTED" });
  store.dispatch(act.startEvent("0-A", "", new Date()));
  arrive(finish("0-A"), "0-A");
  const { achievement } = store.getState().events.byId["0-A"];
  plan(slots(5, 6, 7), { status: "ACCEPTED", achievement });
  vi.setSystemTime(new Date(2024, 2, 6, 9));
  store.dispatch(act.startEvent("1-A", "", new Date()));
  store.dispatch(act.addComment("1-A", "typed"));
  // The record of the 5th already goes on with a finished visit and is passed over. The visit
  // under way therefore joins the record of the 7th, now "1-A", and must not bring the finished
  // one's end along.
  plan(slots(5, 7), { status: "STARTED", achievement: { startAchievedDate: "2024-03-06T09:00:00" } });
  const { byId } = store.getState().events;
  expect(byId["0-A"].achievement).toMatchObject({ endAchievedDate: "2024/03/05 09:00:00", comment: "sent" });
  expect(byId["1-A"]).toMatchObject({
    status: "STARTED",
    achievement: { startAchievedDate: "2024/03/06 09:00:00", endAchievedDate: "", comment: "typed" },
  });
  expect(byId["1-A"]).not.toHaveProperty("attachment.signature");
});

// A refusal names just the appointment. If the planning still tells an end on the 5th, the
// finished visit did arrive and its signature stays behind; with an empty end the visit counts as
// refused and is handed over whole.
test.each([
  { refused: "the next one's start", endAchievedDate: "2024-03-05T09:00:00", signature: undefined },
  { refused: "its end", endAchievedDate: "", signature: "sent" },
])(
  "a finished visit whose slot is gone leaves its signature only if the server refused its end: $refused",
  (expected) => {
    const { endAchievedDate, signature } = expected;
    plan(slots(5, 6), { status: "ACCEPTED" });
    arrive(finish("0-A"), "0-A");
    const document = JSON.stringify({ id: "A" });
    store.dispatch(act.savePausedEvent(document));
    store.dispatch(act.refusePausedEvent(document));
    plan(slots(6), { status: "ACCEPTED", achievement: { endAchievedDate } });
    expect(workAt("A").record[1]).toBe(signature);
  },
);

test("a finished visit stays with its day when that day's slot is moved", () => {
  plan(slots(4, 5, 6, 7), { status: "ACCEPTED" });
  arrive(finish("2-A"), "2-A");
  // The visit of the 6th was ended on the 5th, but the slot of the 5th goes to the visit that
  // begins with it. Sharing the planned day is tried before the day on which a visit was made, so
  // the moved slot is its own.
  plan([slot(5), slot(6, "10"), slot(7)], { status: "ACCEPTED" });
  expect(workAt("1-A").record).toEqual(["sent", "sent", "sent"]);
  expect(workAt("0-A").record).toEqual([undefined, undefined, undefined]);
});

test("a finished visit follows its slot to the day on which it was really made", () => {
  plan(slots(5, 7), { status: "ACCEPTED" });
  vi.setSystemTime(new Date(2024, 2, 6, 9));
  store.dispatch(act.startEvent("0-A", "", new Date()));
  arrive(finish("0-A"), "0-A");
  // Planned for the 5th but made on the 6th, the visit matches the new slot of the 6th. The
  // unfinished one then takes the 8th.
  plan(slots(6, 8), { status: "ACCEPTED" });
  expect(workAt("0-A").record).toEqual(["sent", "sent", "sent"]);
  expect(workAt("1-A").record).toEqual([undefined, undefined, undefined]);
});

test("a visit goes on with its own start when its slot is moved to the next day and then taken away", () => {
  const achievement = { startAchievedDate: "2024-03-04T09:00:00", endAchievedDate: "2024-03-04T10:00:00" };
  plan(slots(4, 5, 7), { status: "ACCEPTED", achievement });
  store.dispatch(act.startEvent("1-A", "", new Date()));
  // This planning moves the visit to the 6th under the same key. The next one takes that slot
  // away, and the visit joins the 7th, as the record of the 4th belongs to a finished visit.
  plan(slots(4, 6, 7));
  plan(slots(4, 7));
  expect(store.getState().events.byId["1-A"]).toMatchObject({
    status: "STARTED",
    achievement: { startAchievedDate: "2024/03/05 09:00:00", endAchievedDate: "" },
  });
});

test("a finished visit whose end waits stays finished when another finished one joins it", () => {
  plan(slots(4, 5), { status: "ACCEPTED" });
  store.dispatch(act.startEvent("0-A", "", new Date(2024, 2, 4, 9)));
  arrive(finish("0-A", new Date(2024, 2, 4, 10)), "0-A");
  store.dispatch(act.startEvent("1-A", "", new Date()));
  finish("1-A");
  // Neither visit gets the 6th as its own. The one whose document waits is joined before the
  // settled one; in the other order the planned STARTED would hide that it is finished.
  plan(slots(6), { status: "STARTED" }, ["A"]);
  expect(store.getState().events.byId.A).toMatchObject({
    status: "FINISHED",
    achievement: { startAchievedDate: "2024/03/05 09:00:00", endAchievedDate: "2024/03/05 09:00:00" },
  });
});

test("a visit that the office has set back goes on when its only slot is moved", () => {
  plan(slots(5));
  arrive(finish("A"), "A");
  // The same slots with the status STARTED make the visit unfinished again. Otherwise it could not
  // follow to the 6th and would leave behind all that was sent.
  plan(slots(5));
  plan(slots(6));
  expect(workAt("A").record).toEqual(["sent", "sent", "sent"]);
});

test("what was entered on a slot that is moved within its day goes before what another one leaves", () => {
  plan(slots(5, 6));
  workOn("0-A", "gone");
  workOn("1-A", "stays");
  // Each reason is tried on all visits before the next one. So "1-A" gets the slot for its day
  // before "0-A", though first in order, could take it as merely unfinished.
  plan([slot(6, "10")]);
  expect(workAt("A")).toMatchObject({ typed: ["stays", "stays", "stays"], record: ["stays", "stays", "stays"] });
});

test("a new slot has the common report and the office's status, whatever the server does not know yet", () => {
  plan(slots(5), { status: "ACCEPTED" });
  store.dispatch(act.startEvent("A", "", new Date()));
  store.dispatch(act.addSignature("A", "client's"));
  const sent = { dataItem: [{ id: "meter", value: "4711" }] };
  store.dispatch(act.updateEventData({ data: sent }, "A"));
  store.dispatch(act.savePausedEvent(JSON.stringify({ id: "A", status: "STARTED", data: sent })));
  // The planning still tells ACCEPTED and an empty meter. The new slot shows 4711 all the same, as
  // the report is common to the slots, while status and signature belong to one visit.
  plan(slots(5, 6), { status: "ACCEPTED" }, ["A"]);
  const { byId } = store.getState().events;
  expect([byId["0-A"], byId["1-A"]].map(({ status }) => status)).toEqual(["STARTED", "ACCEPTED"]);
  expect([byId["0-A"], byId["1-A"]].map((record) => itemsOf(record)[0].value)).toEqual(["4711", "4711"]);
  expect(byId["1-A"]).not.toHaveProperty("attachment.signature");
});

test("what another worker has left follows its slot when he is back", () => {
  const logIn = (worker: string) => store.dispatch(appLogged("http://x/", worker, "", false, worker, "", "", "s", "d"));
  logIn("Ada");
  plan(slots(5));
  workOn("A");
  logIn("Bob");
  // The new slots are planned while Bob is logged in, and he sees nothing of Ada's work. Her own
  // next planning has to carry it from "A" to "0-A".
  plan(slots(5, 6));
  expect(workAt("0-A").photos).toBeUndefined();
  logIn("Ada");
  plan(slots(5, 6));
  expect(workAt("0-A")).toMatchObject({ record: ["own", "own", "own"], photos: ["own"], rows: ["row of A"] });
  expect(store.getState().eventForms["0-A"]).toEqual({ meter: "own" });
});

test("an old key leads to the record that had it", () => {
  const at = (hour: number) => Number(new Date(2024, 2, 5, hour));
  plan(slots(5));
  vi.setSystemTime(at(10));
  plan(slots(5, 6));
  vi.setSystemTime(at(12));
  plan(slots(4, 5, 6));
  const { events } = store.getState();
  // A key is followed through the changes made after the given time. "A" became "0-A" at ten and
  // "1-A" at twelve, so "0-A" means "1-A" at eleven but itself at one o'clock.
  expect([
    presentKey(events, "A", at(9)),
    presentKey(events, "0-A", at(11)),
    presentKey(events, "0-A", at(13)),
  ]).toEqual(["1-A", "1-A", "0-A"]);
  // What still knows the old key, such as a camera that was open meanwhile, reaches the record too.
  store.dispatch(act.addPhoto("A", { src: "late" }));
  expect(workAt("1-A").photos).toEqual(["late"]);
  expect(recordAt(events, "B")).toBeUndefined();
});
