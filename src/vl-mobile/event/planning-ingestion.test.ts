/*
 * Plays downloads and worker actions through the real events reducer and checks the records that
 * come out. Most tests download a planning, reduce some worker actions over it, then download
 * again on top of that state, which shows what of the phone's work survives the merge. The clock
 * stands at 5 March 2024, 09:00 local time, so the slots and absences around that date have a
 * fixed relation to today. Some tests pass ids as changed since the request, which makes the
 * phone's own state win.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { entry } from "../../../tests/store-and-server";
import { itemsOf, tablesOf } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { listOf } from "../store/list-of";
import { findAppointment } from "../store/planning-day";
import { isUnderWay } from "../store/visits";
import {
  acceptEvent,
  addComment,
  addDetailRow,
  cancelEvent,
  deleteDetailRow,
  endEvent,
  initEventsList,
  refusePausedEvent,
  reportChanged,
  savePausedEvent,
  setStartTime,
  startEvent,
  updateEventData,
} from "./event-changes";
import reduce, { initialEventsState } from "./event-reducers";

beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 5, 9) }));
// One test moves the time zone and another the clock; both are put back so that neither reaches
// the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

/**
 * The day is a single digit, as the zero before it is fixed. The default trip leaves 15 minutes
 * for the way; a trip of "08:00" equals the start and so yields no route.
 */
const slot = (day: number, trip = "07:45") => ({
  start: `2024-03-0${day}T08:00:00`,
  end: `2024-03-0${day}T09:00:00`,
  previousTripStart: `2024-03-0${day}T${trip}:00`,
});
/**
 * The order matters: a row's cells are matched to these names by position.
 */
const columns = ["qrcode", "weight", "status", "datetimePickupFromDepot", "latitudePickupFromDepot"];
const detailSetFields = [
  { kind: "parcel", fields: columns.map((name) => ({ name, label: name, datatype: "filler" })) },
];
/**
 * Passes no ids as changed during the request, so the merge treats the server's answer as the
 * newer one. Without `before` it acts as the first download on an empty phone.
 */
const download = (events: EventRecord[], before: EventsState = initialEventsState, apply = "vlmobile") =>
  reduce(before, initEventsList(events, undefined, apply, detailSetFields));

const absence = (start: string, end: string) => entry("U", { type: "UNAVAILABILITY", start, end });
const location = { city: "Aldermere" };

// Keys are expected in order, with all routes after the appointments. Of the three entries in the
// repair case, the empty id takes number 0 and the second "A" number 1, while the first "A" keeps
// its id. The absence of 4 March, 08:00, would need to last until 6 March, 08:00, to be split, so
// ending on the 5th at 20:00 leaves one record under its plain id.
test.each<[string, EventRecord[], string[], string?]>([
  ["nothing planned", [], []],
  ["ids repaired", [entry(""), entry("A"), entry("A")], ["_noId_0", "A", "_noId_1_A"]],
  ["one slot", [entry("A", { location, slots: { slot: [slot(5)] } })], ["A", "routeTo_A"]],
  [
    "three slots, one without a way",
    [entry("A", { location, slots: [slot(5), slot(6, "08:00"), slot(7)] })],
    ["0-A", "1-A", "2-A", "routeTo_0-A", "routeTo_2-A"],
  ],
  ["no place to go to", [entry("A", { slots: [slot(5)] })], ["A"]],
  ["no place, in the sibling application", [entry("A", { slots: [slot(5)] })], ["A", "routeTo_A"], "pvmobile"],
  ["under two days away", [absence("2024-03-04T08:00:00", "2024-03-05T20:00:00")], ["U"]],
  ["a whole day away", [absence("2024-03-04T00:00:00", "2024-03-04T23:59:59")], ["U"]],
])("records: %s", (_, events, keys, apply) => {
  const { idList, byId } = download(events, undefined, apply);
  // Both are compared because a key used twice would appear twice in the list but only once in the
  // map.
  expect(idList).toEqual(keys);
  expect(Object.keys(byId)).toEqual(keys);
});

// The limit is two calendar days. An end at 23:59:59 on the 5th counts as midnight of the 6th and
// just reaches it, giving two records. An end at 00:00 on the 6th first yields a third record from
// midnight to midnight, which is filtered out as it has no length. The last case spans only 47
// hours, yet is split because days are counted by date.
test.each([
  [
    "until the same time of day",
    "2024-03-04T08:00:00",
    "2024-03-06T08:00:00",
    "04 08:00:00-23:59:59, 05 00:00:00-23:59:59, 06 00:00:00-08:00:00",
  ],
  [
    "until an earlier time of day",
    "2024-03-04T18:00:00",
    "2024-03-07T08:00:00",
    "04 18:00:00-23:59:59, 05 00:00:00-23:59:59, 06 00:00:00-23:59:59, 07 00:00:00-08:00:00",
  ],
  [
    "until the last second of its second day",
    "2024-03-04T00:00:00",
    "2024-03-05T23:59:59",
    "04 00:00:00-23:59:59, 05 00:00:00-23:59:59",
  ],
  ["until midnight", "2024-03-04T00:00:00", "2024-03-06T00:00:00", "04 00:00:00-23:59:59, 05 00:00:00-23:59:59"],
  [
    "over the 23 hours of a day",
    "2024-03-30T12:00:00",
    "2024-04-01T12:00:00",
    "30 12:00:00-23:59:59, 31 00:00:00-23:59:59, 01 00:00:00-12:00:00",
  ],
])("an absence %s has a record for each of its days", (_, start, end, days) => {
  // In this zone 31 March 2024 has 23 hours. The zone must be set before the download, since the
  // dates are reckoned in local time.
  vi.stubEnv("TZ", "Europe/Paris");
  const { byId } = download([absence(start, end)]);
  expect(
    Object.values(byId)
      .map((day) => `${day.start.slice(8)}-${day.end.slice(11)}`)
      .join(", "),
  ).toBe(days);
});

test("slots know the whole appointment, share nothing, and the one under way or today's is found first", () => {
  const slots = [slot(4), slot(5)];
  const events = download([entry("A", { slots, start: "2024-03-04T08:00:00", data: { dataItem: [{ id: "1" }] } })]);
  const [first, last] = [events.byId["0-A"], events.byId["1-A"]];
  expect(first).toMatchObject({ start: "2024/03/04 08:00:00", startDay: "2024/03/04 08:00:00", first: true });
  expect(last).toMatchObject({ start: "2024/03/05 08:00:00", endDay: "2024/03/05 09:00:00", last: true });
  // Identity is tested, not content: a row object shared by two slots would carry an edit of one
  // into the other.
  expect(itemsOf(first)[0]).not.toBe(itemsOf(last)[0]);
  expect(findAppointment(events, "A")).toBe(last);
  // Neither slot lies on the demo day, so the search falls back to the first.
  expect(findAppointment(events, "A", { demoDate: "2024-03-09" })).toBe(first);
  vi.setSystemTime(new Date(2024, 2, 5, 0, 30));
  // At half past midnight the slot of the evening before still runs until 02:00 and goes before
  // the one that begins at 08:00 today.
  const evening = { ...first, start: "2024/03/04 22:00:00", end: "2024/03/05 02:00:00" };
  const night = { ...events, byId: { ...events.byId, "0-A": evening } };
  expect(findAppointment(night, "A")).toBe(evening);
  // A visit that has been started goes before one that is merely under way by its planned times.
  const started = { ...last, status: "STARTED" };
  expect(findAppointment({ ...night, byId: { ...night.byId, "1-A": started } }, "A")).toBe(started);
});

test("the server's comment shows on all slots, but where the worker has one of his own or has emptied it", () => {
  const slots = [slot(4), slot(5), slot(6)];
  // The three slots cover a change without a comment, a comment of the worker's own, and one that
  // he has emptied.
  const typed = [acceptEvent("0-A"), addComment("1-A", "own"), addComment("2-A", "")].reduce(
    reduce,
    download([entry("A", { slots })]),
  );
  const { byId, idList } = download([entry("A", { slots, achievement: { comment: "told" } })], typed);
  // The empty string must stay: the merge falls back to the server's comment only where the phone
  // has none at all.
  expect(idList.map((key) => byId[key].achievement?.comment)).toEqual(["told", "own", ""]);
});

test("the start of one slot changes no other, and its times show where only a comment is known", () => {
  const slots = [slot(4), slot(5), slot(6)];
  // Leaves slot 0 finished, slot 1 started and slot 2 with nothing but a comment.
  const known = [
    startEvent("0-A", "", "2024-03-04T08:00:00"),
    endEvent("0-A", "", "2024-03-04T09:00:00"),
    startEvent("1-A", "", "2024-03-05T08:00:00"),
    addComment("2-A", "told"),
  ].reduce(reduce, download([entry("A", { slots, status: "ACCEPTED" })]));
  const achievement = { startAchievedDate: "2024-03-05T08:00:00" };
  // The server reports STARTED for the whole appointment, with a start on the 5th at 08:00. Slot 0
  // began on the 4th, so the report is not about it and it stays FINISHED; slot 1 began at that
  // very time and takes it over.
  const started = download([entry("A", { slots, status: "STARTED", achievement })], known);
  expect(started.idList.map((key) => started.byId[key].status)).toEqual(["FINISHED", "STARTED", "ACCEPTED"]);
  const ended = { ...achievement, endAchievedDate: "2024-03-05T09:00:00" };
  const { byId } = download([entry("A", { slots, status: "ACCEPTED", achievement: ended })], started);
  // Slot 2 has no times of its own, so those of the other slot appear beside its comment without
  // pushing it out.
  expect(byId["2-A"].achievement).toMatchObject({ endAchievedDate: "2024/03/05 09:00:00", comment: "told" });
});

test("a slot whose end was refused is under way again, until the office says otherwise", () => {
  const slots = [slot(5), slot(6)];
  const document = JSON.stringify({ id: "A" });
  // The end is applied on the phone first and refused afterwards, so slot 0 holds an end which the
  // server does not have.
  const refused = [
    startEvent("0-A", "", "2024-03-05T08:00:00"),
    endEvent("0-A", "", "2024-03-05T09:00:00"),
    savePausedEvent(document),
    refusePausedEvent(document),
  ].reduce(reduce, download([entry("A", { slots, status: "FIXED" })]));
  const underWay = ({ byId, idList }: EventsState) => idList.filter((key) => isUnderWay(byId[key]));
  const achievement = { startAchievedDate: "2024-03-05T08:00:00" };
  // The told start matches that of slot 0 and no end comes with it, so this slot is the one under
  // way. Slot 1 was still FIXED and turns ACCEPTED, since starting one slot accepts them all. The
  // refusal is used up by this download.
  const started = download([entry("A", { slots, status: "STARTED", achievement })], refused);
  expect(underWay(started)).toEqual(["0-A"]);
  expect(started.byId["1-A"].status).toBe("ACCEPTED");
  // Here the office takes the visit back although the start is still reported.
  const setBack = download([entry("A", { slots, status: "ACCEPTED", achievement })], started);
  const next = { startAchievedDate: "2024-03-06T08:00:00" };
  const begun = reduce(setBack, startEvent("1-A", "", next.startAchievedDate));
  // The start now told is that of the 6th; slot 0, begun on the 5th, must not come back to life
  // with it.
  expect(underWay(download([entry("A", { slots, status: "STARTED", achievement: next })], begun))).toEqual(["1-A"]);
});

test("an end that waits shows whole where only its document is left of it", () => {
  const achievement = { startAchievedDate: "2024-03-05T08:00:00" };
  const ended = { ...achievement, endAchievedDate: "2024-03-05T09:00:00", comment: "New seal" };
  const document = JSON.stringify({ id: "A", status: "FINISHED", achievement: ended });
  // The state holds no record of A, so the merge has to build the phone's version from the waiting
  // document. Naming A as changed since the request lets the document's FINISHED win over the
  // server's STARTED.
  const { byId } = reduce(
    reduce(initialEventsState, savePausedEvent(document)),
    initEventsList([entry("A", { status: "STARTED", achievement })], undefined, undefined, undefined, ["A"]),
  );
  expect(byId.A).toMatchObject({
    status: "FINISHED",
    achievement: { endAchievedDate: "2024/03/05 09:00:00", comment: "New seal" },
  });
});

test("a time that the worker has corrected outlasts a download", () => {
  const planning = [entry("A", { status: "FINISHED", achievement: { startAchievedDate: "2024-03-05T08:00:00" } })];
  const corrected = reduce(download(planning), setStartTime("A", "2024-03-05T07:30:00"));
  // The server repeats 08:00, which must not replace the 07:30 that the worker set.
  expect(download(planning, corrected).byId.A.achievement?.startAchievedDate).toBe("2024/03/05 07:30:00");
});

test("planned parcels name their appointment and leave out what is empty", () => {
  // The first row has a weight of "0.0", which counts as empty, and a sixth value without a
  // column. The second lacks a code and is no parcel. The third has a latitude of "0", so no place
  // of pickup can be read from it.
  const items = [
    { id: "p1", values: ["PX1", "0.0", "PickupFromDepot", "2024-03-05T08:00:00", "52.1", "beyond"] },
    { id: "p2", values: ["", "3"] },
    { id: "p3", values: ["PX3", "3", "", "", "0"] },
  ];
  const data = {
    detailSet: [
      { kind: "readings", items: [] },
      { kind: "Parcel", items },
    ],
  };
  // The two slots of A must give its parcels once, not twice, and the break must give none
  // although it carries the same tables.
  const { eventParcels } = download([
    entry("A", { data, slots: [slot(5), slot(6)] }),
    entry("B", { type: "BREAK", data }),
  ]);
  // The count includes the row without a code, and the index counts the readings table that comes
  // first. For the same reason the third row keeps item index 2.
  const place = { eventId: "A", count: 3, setIndex: 1 };
  const status = "PickupFromDepot";
  expect(eventParcels).toEqual([
    {
      ...place,
      parcelId: "p1",
      itemIndex: 0,
      parcelValues: {
        qrcode: "PX1",
        status,
        iconStyle: status,
        pickupStatus: status,
        datetimePickupFromDepot: "2024-03-05T08:00:00",
        latitudePickupFromDepot: "52.1",
      },
    },
    {
      ...place,
      parcelId: "p3",
      itemIndex: 2,
      parcelValues: { qrcode: "PX3", weight: "3", status: "", iconStyle: "", pickupStatus: "" },
    },
  ]);
});

/**
 * The old download address is there to be replaced: of an attachment, the phone's signature, file
 * extension and file name are carried over, and the rest comes from the server.
 */
const fromPhone = {
  otherAttachments: [{ signature: "worker's" }],
  attachment: { signature: "client's", fileExtension: "svg", fileName: "ClientSignature", downloadURL: ["old"] },
  achievement: { startAchievedDate: "2024/03/05 08:03:00" },
  photos: [{ src: "x" }],
  clientComment: "fine",
  clientRating: 4,
};

// In the first case the server sends an attachment but no others, so the phone's others stay. In
// the second it knows an end without a start, and the two halves are joined. In the third it has
// values of its own, which are preferred to the phone's.
test.each<[string, Partial<EventRecord>, Partial<EventRecord>]>([
  [
    "outlasts a download",
    { status: "FIXED", attachment: { downloadURL: ["new"] }, achievement: {} },
    {
      ...fromPhone,
      status: "FIXED",
      attachment: { ...fromPhone.attachment, downloadURL: ["new"] },
      achievement: { startAchievedDate: "2024/03/05 08:03:00", endAchievedDate: "" },
    },
  ],
  [
    "lacks a time that another slot has brought",
    { status: "FINISHED", achievement: { endAchievedDate: "2024-03-05T09:00:00" } },
    { achievement: { startAchievedDate: "2024/03/05 08:03:00", endAchievedDate: "2024/03/05 09:00:00" } },
  ],
  [
    "gives way to what the server has",
    { otherAttachments: [{ signature: "server's" }], clientComment: "server's", clientRating: 1 },
    { otherAttachments: [{ signature: "server's" }], clientComment: "server's", clientRating: 1 },
  ],
])("the worker's input %s", (_, fromServer, expected) => {
  const slots = [slot(5), slot(6)];
  // Puts the input into the records by way of a first download, so it is held without any change
  // by the worker being noted.
  const before = download([entry("A", { ...fromPhone, status: "STARTED", slots })]);
  const { byId } = download([entry("A", { ...fromServer, slots })], before);
  // Both slots are checked because an appointment's slots share one report.
  for (const key of ["0-A", "1-A"]) expect(byId[key]).toMatchObject(expected);
});

/**
 * Written with slashes, the form in which the store keeps dates, so that the results can be
 * compared directly.
 */
const begun = { startAchievedDate: "2024/03/05 08:03:00", startPosition: { lon: 1, lat: 2 } };
const ended = { endAchievedDate: "2024/03/05 09:00:00", endPosition: { lon: 3, lat: 4 } };

// Here `server` is the planning before and after the refusal, and `left` what should remain of the
// times. A refused start leaves both empty, while a refused end keeps the start and its position.
// The correction has no action of its own, as a refusal alone must not take away times that the
// server knows.
test.each([
  {
    name: "start",
    server: { status: "ACCEPTED" },
    change: startEvent("A", "", begun.startAchievedDate, begun.startPosition),
    left: { startAchievedDate: "", endAchievedDate: "" },
  },
  {
    name: "end",
    server: { status: "STARTED", achievement: begun },
    change: endEvent("A", "", ended.endAchievedDate, "", ended.endPosition),
    left: { ...begun, endAchievedDate: "" },
  },
  {
    name: "end of a start",
    server: { status: "STARTED", achievement: begun },
    change: cancelEvent("A"),
    left: { ...begun, endAchievedDate: "" },
  },
  {
    name: "correction",
    server: { status: "FINISHED", achievement: { ...begun, ...ended } },
    left: { ...begun, ...ended },
  },
])("a refused $name goes with the next planning that knows the appointment, and nothing else", (expected) => {
  const { server, change, left } = expected;
  const planning = [entry("A", server)];
  const document = JSON.stringify({ id: "A" });
  const refused = [
    ...(change ? [change] : []),
    addComment("A", "Ring twice"),
    savePausedEvent(document),
    refusePausedEvent(document),
  ].reduce(reduce, download(planning));
  // This answer was asked for before the worker's last change, so it cannot settle anything: the
  // phone's state stays, and the refusal is kept for the next download.
  const early = reduce(refused, initEventsList(planning, undefined, undefined, undefined, ["A"]));
  expect(early.byId.A).toMatchObject({ status: refused.byId.A.status, achievement: refused.byId.A.achievement });
  // Nothing is named as changed now, so the refused step is undone by this download.
  const { byId } = download(planning, early);
  expect(byId.A).toMatchObject({ status: server.status });
  // Equality of the whole object shows that no position or time of the refused step is left
  // behind. The comment was not refused and stays.
  expect(byId.A.achievement).toEqual({ ...left, comment: "Ring twice" });
});

test("rows that the worker added or deleted are laid over the server's tables", () => {
  const tables = (...ids: string[]) => ({
    data: { detailSet: [{ kind: "k", items: ids.map((id) => ({ id, values: [] })) }] },
  });
  // Each kind of change occurs twice, once still unknown to the server and once already contained
  // in its next answer. The table "begun" exists on the phone alone.
  const before = [
    addDetailRow("A", "k", { id: "added", values: ["1"] }),
    addDetailRow("A", "k", { id: "added and sent", values: [] }),
    addDetailRow("A", "begun", { id: "first", values: [] }),
    deleteDetailRow("A", "k", "deleted"),
    deleteDetailRow("A", "k", "deleted and sent"),
    reportChanged(["eventForms", "A", "1"]),
    reportChanged(["eventForms", "B", "1"]),
  ].reduce(reduce, download([entry("A", tables("deleted", "deleted and sent", "other")), entry("B")]));
  // Row "deleted" is still sent by the server and must keep its mark, and "added and sent" must
  // not appear a second time. B is missing from this planning, so its unsent change goes with it.
  const { byId, unsentChanges } = download([entry("A", tables("deleted", "other", "added and sent"))], before);
  const rows = tablesOf(byId.A).map(({ items }) =>
    listOf(items).map(({ id, deleteAction }) => `${id}${deleteAction ? " x" : ""}`),
  );
  expect(rows).toEqual([["deleted x", "other", "added and sent", "added"], ["first"]]);
  expect(unsentChanges.every(([, key]) => key === "A")).toBe(true);
});

test("a cell that the worker changed is laid over the server's row, and no other", () => {
  const readings = (...values: string[]) => ({
    data: { detailSet: [{ kind: "readings", items: [{ id: "r", values }] }] },
  });
  const fields = ["room", "temperature"].map((name) => ({ name, label: name, datatype: "filler" }));
  // Both cells differ from the server's, but only the temperature is reported as changed.
  const before = [
    updateEventData(readings("typed over", "21"), "A"),
    reportChanged(["eventDetailForms", "A", "readings", "r", "temperature"]),
  ].reduce(reduce, download([entry("A", readings("Hall", ""))]));
  // The columns of this table are passed in so that the name "temperature" can be traced to the
  // second cell. The room therefore becomes "Office", while "21" stays over the server's empty
  // value.
  const after = reduce(
    before,
    initEventsList([entry("A", readings("Office", ""))], undefined, undefined, [{ kind: "readings", fields }]),
  );
  expect(after.byId.A.data).toEqual(readings("Office", "21").data);
});
