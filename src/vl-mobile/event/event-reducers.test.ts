/*
 * Runs real action creators through the events reducer and looks at the state that comes out:
 * changes to one record, actions to be ignored, report data, the queues of documents and photos,
 * detail rows and parcels. Most tests build a state with `holding` and fold actions over it with
 * `after`. Both freeze what they return, so a handler that changes its input in place fails even
 * where the resulting values would be right.
 */
import { expect, test } from "vitest";
import { cellsOf, rowsOf, tablesOf } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { AnyAction } from "../store/state";
import * as act from "./event-changes";
import reduce, { initialEventsState } from "./event-reducers";

/**
 * Has a comment and a start position but no end, so the rows that begin with it show what a
 * handler keeps and what it clears.
 */
const started = {
  startAchievedDate: "2024/03/05 08:00:00",
  comment: "typed before",
  startPosition: { lon: 1, lat: 2 },
};
const record = (id: string, more: Partial<EventRecord> = {}): EventRecord => ({
  id,
  type: "MISSION",
  start: "2024/03/05 08:00:00",
  end: "2024/03/05 09:00:00",
  ...more,
});
const photo = (src: string, title = "") => ({ src, title });
/**
 * Values have no names of their own; their position gives the column, which matters in the parcel
 * test.
 */
const row = (id: string, ...values: unknown[]) => ({ id, values });

/** Freezes all the way down, so that a handler that writes into what it gets throws. */
function frozen<Value>(value: Value): Value {
  // Modules run in strict mode, where writing to a frozen object throws a TypeError instead of
  // being ignored. There is no guard against cycles, so the values have to be plain trees.
  if (typeof value === "object" && value !== null) {
    Object.freeze(value);
    Object.values(value).forEach(frozen);
  }
  return value;
}

/**
 * `more` goes into record A, while `events` replaces whole fields of the state; a byId given there
 * needs its own idList.
 */
const holding = (more: Partial<EventRecord> = {}, events: Partial<EventsState> = {}): EventsState =>
  frozen({ ...initialEventsState, byId: { A: record("A", more) }, idList: ["A"], ...events });
/**
 * Each result is frozen before the next action gets it, so later handlers are held to the same
 * rule as the first.
 */
const after = (events: EventsState, ...actions: unknown[]) =>
  actions.reduce<EventsState>((state, action) => frozen(reduce(state, action as AnyAction)), events);

// Columns: title, what record A has before, the action, and the fields expected after it. Months
// in `new Date` count from zero, so 2 is March. In the demo row the hour and minute come from the
// picked time, the day and seconds from the third argument: 14:37 and 2024-06-12T08:00:45 give
// 2024/06/12 14:37:45. Of two equal photos the later one goes.
test.each<[string, Partial<EventRecord>, unknown, Partial<EventRecord>]>([
  [
    "accept",
    {},
    act.acceptEvent("A", "red"),
    { status: "ACCEPTED", colorStatus: "red", achievement: { endAchievedDate: "" } },
  ],
  [
    "give up",
    { achievement: { ...started, endAchievedDate: "2024/03/05 09:00:00" } },
    act.abandonEvent("A", "red", "no key"),
    { status: "CANCELLED", achievement: { ...started, endAchievedDate: "", reason: "no key" } },
  ],
  [
    "start where no position was found",
    {},
    act.startEvent("A", "red", new Date(2024, 2, 5, 8, 7, 9), {}),
    {
      status: "STARTED",
      achievement: { startAchievedDate: "2024/03/05 08:07:09", endAchievedDate: "", startPosition: {} },
    },
  ],
  [
    "end without a new comment",
    { achievement: started },
    act.endEvent("A", "red", "2024/03/05 09:00:00", "", { lon: 3, lat: 4 }),
    {
      status: "FINISHED",
      achievement: { ...started, endAchievedDate: "2024/03/05 09:00:00", endPosition: { lon: 3, lat: 4 } },
    },
  ],
  ["undo a start", { achievement: started }, act.cancelEvent("A", "red"), { status: "ACCEPTED", achievement: {} }],
  [
    "sign on an empty pad",
    { attachment: { downloadURL: ["x"], signature: "old", fileName: "old" }, noSignatory: true },
    act.addSignature("A", null),
    { attachment: { downloadURL: ["x"], signature: null, fileExtension: "svg" }, noSignatory: false },
  ],
  [
    "remove a signature",
    { attachment: { downloadURL: ["x"], signature: "s" } },
    act.deleteSignature("A"),
    { attachment: { downloadURL: ["x"] } },
  ],
  [
    "sign as the worker again",
    { otherAttachments: [{ signature: "first" }] },
    act.addWorkerSignature("A", "second", "WorkerSignature"),
    { otherAttachments: [{ signature: "second", fileExtension: "svg", fileName: "WorkerSignature" }] },
  ],
  [
    "delete one of two equal photos",
    { photos: [photo("x", "1"), photo("y"), photo("x", "2")] },
    act.deletePhoto("A", photo("x")),
    { photos: [photo("x", "1"), photo("y")] },
  ],
  [
    "delete a photo that is not there",
    { photos: [photo("x")] },
    act.deletePhoto("A", photo("y")),
    { photos: [photo("x")] },
  ],
  [
    "a photo was sent",
    { photos: [photo("x"), photo("y"), photo("x")] },
    act.setUploadedPhoto("A", "x"),
    { photos: [{ ...photo("x"), uploaded: true }, photo("y"), { ...photo("x"), uploaded: true }] },
  ],
  [
    "empty the comment",
    { achievement: started },
    act.addComment("A", ""),
    { achievement: { ...started, comment: "" } },
  ],
  [
    "correct the start in a demo",
    {},
    act.setStartTime("A", new Date(2024, 2, 5, 14, 37), "2024-06-12T08:00:45"),
    { achievement: { startAchievedDate: "2024/06/12 14:37:45" } },
  ],
  [
    "correct the end",
    {},
    act.setEndTime("A", new Date(2024, 2, 5, 14, 37)),
    { achievement: { endAchievedDate: "2024/03/05 14:37:00" } },
  ],
  [
    "take a report without tables",
    { data: { dataItem: [{ id: "1" }], detailSet: [{ kind: "k", items: [] }] } },
    act.updateEventData({ data: { dataItem: [{ id: "2" }] } }, "A"),
    { data: { dataItem: [{ id: "2" }], detailSet: [{ kind: "k", items: [] }] } },
  ],
  [
    "put the snapshot back",
    { achievement: { comment: "later" } },
    act.resetEventToPrev(record("A", { achievement: started }), "A"),
    { achievement: started },
  ],
])("%s", (_, before, action, expected) => {
  // Laying the expected fields over the result leaves unnamed fields unchecked, but a named one is
  // compared whole: `achievement: {}` after an undone start means that no start, comment or
  // position is left.
  const { byId } = after(holding(before), action);
  expect(byId.A).toEqual({ ...byId.A, ...expected });
});

test("an action that is not for this slice, or for no record, leaves it alone", () => {
  // `toBe` asks for the very same object, not an equal copy. "B" is not in the state, and
  // "constructor" is a name that plain objects inherit, so a lookup that does not check for own
  // keys would take it for a record.
  const events = holding();
  for (const action of [
    { type: "OTHER" },
    act.fetchMessageBegin(),
    act.acceptEvent("B"),
    act.addComment("constructor", ""),
  ])
    expect(reduce(events, action)).toBe(events);
});

test("a copy of the report shares nothing with what it was made from", () => {
  const data = { dataItem: [{ id: "1" }], detailSet: [{ kind: "k", items: [row("r", "old")] }] };
  const { byId } = after(holding(), act.updateEventData({ data }, "A"));
  // Written after the reducer ran. Had the state kept this array, it would be frozen by now and
  // the write would throw, so sharing cannot go unnoticed.
  data.detailSet[0].items[0].values[0] = "new";
  expect(rowsOf(byId.A, "k")).toEqual([row("r", "old")]);
});

test("the queue holds one document per appointment, the latest, in the order of the first", () => {
  // The index serves as status to tell the documents apart: A0, B1, A2. A2 takes over the place of
  // A0, ahead of B1.
  const document = (id: string, status: string) => JSON.stringify({ id, status });
  const queued = ["A", "B", "A"].map((id, index) => act.savePausedEvent(document(id, `${index}`)));
  const events = after(initialEventsState, ...queued);
  expect(events.pausedEvent).toEqual([document("A", "2"), document("B", "1")]);
  // A0 was replaced while it could have been on its way, so its success must not remove A2.
  // Removal therefore goes by the whole text and not by the id.
  expect(after(events, act.initPausedEvent(document("A", "0"))).pausedEvent).toHaveLength(2);
  expect(after(events, act.initPausedEvent(document("A", "2"))).pausedEvent).toEqual([document("B", "1")]);
  // Without a document named, the whole queue is emptied, unlike the photo queue, which then loses
  // just its first entry.
  expect(after(events, act.initPausedEvent()).pausedEvent).toEqual([]);
});

test("a photo leaves the queue by its own success; without one named, the first goes", () => {
  const [first, second, third] = ["1", "2", "3"].map((path) => ({ id: "A", path }));
  const events = after(initialEventsState, ...[first, second, third].map(act.savePausedPhoto));
  // The middle one is named, so taking the first or the last would show.
  const left = after(events, act.initPausedPhoto(second));
  expect(left.pausedPhoto).toEqual([first, third]);
  // Two photos are left for three removals; the third meets an empty queue and must leave it so.
  expect(after(left, act.initPausedPhoto(), act.initPausedPhoto(), act.initPausedPhoto()).pausedPhoto).toEqual([]);
});

test("rows added and deleted on one slot outlast the report of another slot", () => {
  const data = { detailSet: [{ kind: "k", items: [row("r1")] }] };
  // The later report brings r1 and r3 and knows nothing of the worker's changes. These are applied
  // to it again: r1 gets its delete mark instead of vanishing, and r2 follows behind r3.
  const events = after(
    holding({ data }),
    act.addDetailRow("A", "k", row("r2", "new")),
    act.deleteDetailRow("A", "k", "r1"),
    act.deleteDetailRow("A", "k", "r9"),
    act.updateEventData({ data: { detailSet: [{ kind: "k", items: [row("r1"), row("r3")] }] } }, "A"),
  );
  expect(events.byId.A.data?.detailSet).toEqual([
    { kind: "k", items: [{ ...row("r1"), deleteAction: true }, row("r3"), row("r2", "new")] },
  ]);
  // Two and not three: deleting r9, which no table holds, must leave no change to be sent.
  expect(events.unsentChanges).toHaveLength(2);
});

test("a parcel's values are written into the row of every slot of its appointment", () => {
  const data = {
    detailSet: [
      { kind: "other", items: [] },
      { kind: "parcel", items: [row("p", "PX", "", "keep")] },
    ],
  };
  // Set 1, item 0 is the first row of the second table; the table "other" stands before it so that
  // a wrong index shows.
  const parcel = { eventId: "A", parcelId: "p", count: 1, setIndex: 1, itemIndex: 0 };
  // Keys name slots and ids name appointments: "0-A" and "1-A" both belong to A. B holds an equal
  // row "p" but must stay untouched.
  const events: EventsState = {
    ...initialEventsState,
    byId: { "0-A": record("A", { data }), "1-A": record("A", { data }), B: record("B", { data }) },
    idList: ["0-A", "1-A", "B"],
    eventParcels: [{ ...parcel, parcelValues: { qrcode: "PX", status: "", iconStyle: "", pickupStatus: "" } }],
  };
  const values = { status: "PickupFromDepot", itemName: "PX" };
  // The names in the last argument match the row's values by position, so status goes into the
  // second cell. itemName has no column there and reaches only parcelValues.
  const changed = after(frozen(events), act.updateParcel(parcel, values, ["qrcode", "status", "comment"]));
  const written = ["0-A", "1-A", "B"].map((key) => cellsOf(listOf(tablesOf(changed.byId[key])[1].items)[0])[1]);
  expect(written).toEqual(["PickupFromDepot", "PickupFromDepot", ""]);
  expect(changed.eventParcels[0].parcelValues).toMatchObject({ qrcode: "PX", ...values });
});
