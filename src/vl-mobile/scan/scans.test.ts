/*
 * Runs the scan flow against a real store, with scripted server replies and a stubbed phone
 * position. openDay loads settings and a planning and returns helpers that scan, download again
 * and read rows or records. Most cases build a planning, dispatch the actions of the screen, then
 * check the store or the requests sent. Sending goes through timers, so a case has to run the fake
 * timers before it looks at what was sent. The later cases cover photo uploads, the reducer by
 * itself and the format of coordinates.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { accepted, entry, refused, storeWithServer } from "../../../tests/store-and-server";
import { stubUploads } from "../../../tests/uploads";
import { sendAppointment } from "../event/appointment/sending";
import { addSignature, endEvent, initEventsList, startEvent } from "../event/event-changes";
import { initSettings } from "../settings/settings-changes";
import { cellsOf, tablesOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import { formatGeoCoordinate } from "./geo-coordinate";
import { describeParcel, sendParcels } from "./parcel-changes";
import { takeInPlannedParcels } from "./planned-scans";
import { addItemToList, fetchSendParcelPhotos } from "./scan-actions";
import { cancelScan, missedParcels, objectionTo, recordHere } from "./scan-recording";
import scanItemsReduce, { inititalStockState } from "./scan-reducers";

/**
 * The order counts: rows are plain arrays, so index 1 is the status, 2 the comment, 3 the time of
 * return to the depot and 4 the latitude of a delivery.
 */
const columns = ["qrcode", "status", "comment", "datetimeDeliveryToDepot", "latitudeDeliveryToCustomer"];
const detailSetFields = [{ kind: "parcel", fields: columns.map((name) => ({ name })) }];

/** An appointment with these rows of parcels. The office writes the kind as it likes. */
const delivery = (id: string, rows: string[][], more: Partial<EventRecord> = {}) =>
  entry(id, {
    status: "ACCEPTED",
    data: {
      detailSet: [{ kind: "Parcel", items: rows.map((values, place) => ({ id: `${id}-${place}`, values })) }],
    },
    ...more,
  });

const place = { latitude: 52, longitude: -1 };

/**
 * The replies are given to the store's server when it is created, so a case passes one for each
 * request it expects to be answered, or more.
 */
function openDay(planning: EventRecord[], ...replies: object[]) {
  const store = storeWithServer(...replies);
  // The clone keeps the store from sharing objects with the planning, so a case can download the
  // same planning again as the server first told it.
  const download = (events: EventRecord[]) =>
    store.dispatch(initEventsList(structuredClone(events), undefined, "vlmobile", detailSetFields));
  // Sets the day to 5 March 2024, against which the dates in the plannings are to be read.
  store.dispatch(initSettings({ demoDate: "2024-03-05T00:00:00" }, { detailSetFields }, {}));
  download(planning);
  const scan = (qrcode: string, status: string) =>
    store.dispatch(recordHere({ qrcode, status, iconStyle: status }, {}));
  // Takes the key of a visit, which is 0-A rather than A once the appointment has several slots.
  // items may be a single row or an array, hence the wrapping and flattening.
  const rows = (key: string) =>
    tablesOf(store.getState().events.byId[key]).flatMap(({ items }) => [items ?? []].flat().map((row) => cellsOf(row)));
  const record = (code: string) => store.getState().scans.items.find(({ itemName }) => itemName === code);
  return { ...store, download, scan, rows, record };
}

// The stubbed position answers within the call, so a scan is already in the store when scan
// returns. Only the sending is left to the timers.
beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("navigator", {
    geolocation: { getCurrentPosition: (found: (fix: object) => void) => found({ coords: place }) },
  });
});
// Timers and globals are shared by the whole file, so they are put back before the next case.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("a scan is written into every slot of its appointment, and sent under its id with the signature of the day", async () => {
  const slots = ["04T08", "05T08", "05T14"].map((hour) => ({
    start: `2024-03-${hour}:00:00`,
    end: `2024-03-${hour}:30:00`,
  }));
  const { scan, rows, sent, dispatch } = openDay([delivery("A", [["PX-1"], ["PX-12"]], { slots })], accepted());
  // The signature is on the afternoon visit of 5 March, while the scan below names no visit at
  // all.
  dispatch(addSignature("2-A", "data:,PHN2Zz4="));
  scan("PX-1", "PickupFromDepot");
  await vi.runAllTimersAsync();
  // PX-12 stays a row of one cell: codes are compared whole, so the scan of PX-1 does not touch a
  // code that merely begins with it.
  for (const key of ["0-A", "1-A", "2-A"])
    expect(rows(key)).toEqual([["PX-1", "PickupFromDepot", "", "", ""], ["PX-12"]]);
  // The request bears the id A and not a key such as 0-A, and the signature arrives without its
  // data URL prefix.
  const event = { id: "A", status: "ACCEPTED", attachment: { signature: "PHN2Zz4=" } };
  expect(sent).toMatchObject([{ operation: "updateEvent.json", body: { event } }]);
});

test("where several appointments plan a code, a delivery is for the one under way; taken back, the parcel is in the vehicle", async () => {
  // Both appointments plan PX-1, but only A is started, so recordScan prefers it over B, the last
  // one planned.
  const planning = [delivery("A", [["PX-1"]], { status: "STARTED" }), delivery("B", [["PX-1"]])];
  const { scan, rows, record, dispatch, getState } = openDay(planning, ...Array(9).fill(accepted()));
  scan("PX-1", "PickupFromDepot");
  scan("PX-1", "DeliveryToCustomer");
  // B's row in the planning stays without a status. recordScan writes into the planning only for
  // the chosen parcel and merely updates the values of the others.
  expect([rows("A")[0][1], rows("B")[0][1]]).toEqual(["DeliveryToCustomer", undefined]);
  expect(rows("A")[0][4]).toBe(52);
  const delivered = record("PX-1")!;
  // Both dispatches carry the same delivered record. The first sets the parcel back to
  // PickupFromDepot, so the second finds another status in the store and does nothing.
  for (const _ of ["a tap", "its second half"]) dispatch(cancelScan(delivered, {}));
  // Stepping back empties the cells of the delivery, with its latitude turned into 0, and brings
  // the pickup back.
  expect(rows("A")[0].slice(1)).toEqual(["PickupFromDepot", "", "", "0"]);
  // The record is read afresh, because it now describes the pickup. With that taken back too,
  // nothing is left and the record goes.
  dispatch(cancelScan(record("PX-1")!, {}));
  expect(record("PX-1")).toBeUndefined();
  // Taking a scan back clears the values for every appointment in reach that plans the code, B
  // included.
  expect(getState().events.eventParcels).toMatchObject(
    ["A", "B"].map((eventId) => ({ eventId, parcelValues: { status: "", pickupStatus: "" } })),
  );
  await vi.runAllTimersAsync();
});

// For code 1, a refusal by the worker, the scan is not recorded at all, so there is no record to
// have a latitude. For 2 and 3 the last reported position is used, and as this store has none, it
// is 0.
test.each([
  [1, undefined],
  [2, 0],
  [3, 0],
])("without a position for the reason %i a scan has the latitude %s", (code, latitude) => {
  // Keeps warnings about the failed position out of the output.
  vi.spyOn(console, "warn").mockReturnValue();
  vi.stubGlobal("navigator", {
    geolocation: { getCurrentPosition: (_: unknown, fail: (error: object) => void) => fail({ code, message: "" }) },
  });
  const { scan, record } = openDay([delivery("A", [["PX-1"]])], accepted());
  scan("PX-1", "PickupFromDepot");
  expect(record("PX-1")?.["latitudePickupFromDepot"]).toBe(latitude);
});

// Each row gives a parcel, the status it is scanned with and the text expected, where undefined
// means no objection. The order of checks in objectionTo shows: a delivered parcel gets
// scan.differentStatus whatever comes next. One reported missing can still be picked up, since
// MissingParcel is neither a pickup nor a delivery.
test.each([
  ["new", "PickupFromDepot", undefined],
  ["unknown", "PickupFromDepot", "scan.noPlanningParcel"],
  ["tomorrow", "PickupFromDepot", "scan.noPlanningParcel"],
  ["picked", "PickupFromCustomer", "scan.duplicateItem"],
  ["delivered", "PickupFromDepot", "scan.differentStatus"],
  ["delivered", "DeliveryToDepot", "scan.differentStatus"],
  ["missing", "PickupFromDepot", undefined],
  ["new", "DeliveryToDepot", "scan.parcelNotPicked"],
  ["picked", "DeliveryToDepot", undefined],
  ["picked", "DeliveryToCustomer", "scan.noAppointmentStarted"],
])("a parcel that is %s and scanned as %s meets: %s", (qrcode, status, text) => {
  // B is a day later and so out of reach, which makes its parcel as good as unknown. A is accepted
  // but not started, hence the last row of the table.
  const { dispatch, getState } = openDay([
    delivery("A", [["new"], ["picked"], ["delivered"], ["missing"]]),
    delivery("B", [["tomorrow"]], { start: "2024-03-06T08:00:00" }),
  ]);
  // These records go straight into the store, without a position or a request. The parcel named
  // new gets none.
  for (const [code, known] of [
    ["picked", "PickupFromDepot"],
    ["delivered", "DeliveryToCustomer"],
    ["missing", "MissingParcel"],
  ])
    dispatch(addItemToList({ qrcode: code, status: known, iconStyle: known }));
  expect(objectionTo({ qrcode, status }, getState())?.text).toBe(text);
});

test("yesterday's record gives way to a parcel that is planned again today", () => {
  const { dispatch, record } = openDay([delivery("A", [["PX-1", "PickupFromDepot"], ["PX-2"]])]);
  const yesterday = entry("Z", { start: "2024-03-04T08:00:00" });
  // Both codes have a record from yesterday's appointment Z, but only PX-1 has a status in today's
  // planning.
  for (const qrcode of ["PX-1", "PX-2"])
    dispatch(addItemToList({ qrcode, status: "DeliveryToDepot", iconStyle: "" }, yesterday));
  dispatch(takeInPlannedParcels());
  // PX-1 takes the status and the appointment of today's row. PX-2 has nothing to take over, so
  // its old record just goes.
  expect(record("PX-1")).toMatchObject({ status: "PickupFromDepot", event: { id: "A" } });
  expect(record("PX-2")).toBeUndefined();
});

test("what is in the vehicle stays in reach after its day, until it is back at the depot", async () => {
  const rows = [
    ["PX-1", "PickupFromDepot"],
    ["PX-2", "DeliveryToCustomer"],
  ];
  // A ends half an hour before midnight with PX-1 still in the vehicle and PX-2 delivered. B
  // belongs to the next day.
  const planning = [
    delivery("A", rows, { status: "FINISHED", start: "2024-03-05T23:00:00", end: "2024-03-05T23:30:00" }),
    delivery("B", [["PX-3"]], { start: "2024-03-06T08:00:00" }),
  ];
  const { dispatch, download, getState, record } = openDay(planning, accepted());
  // From here the case moves through the days by setting the system clock, with demoMode off.
  vi.setSystemTime(new Date("2024-03-05T23:20:00"));
  dispatch(initSettings({ demoMode: false, demoDate: "2024-03-05T16:30:00" }, { detailSetFields }, {}));
  dispatch(takeInPlannedParcels());
  // The next morning A is over. PX-1 stays because it was picked up and not brought back, while
  // the delivered PX-2 goes.
  vi.setSystemTime(new Date("2024-03-06T05:40:00"));
  download(planning);
  dispatch(takeInPlannedParcels());
  expect([record("PX-1")?.status, record("PX-2")]).toEqual(["PickupFromDepot", undefined]);
  // The record depends on the planning: without A it goes, and it returns with the next download
  // that has A again.
  download([]);
  dispatch(takeInPlannedParcels());
  expect(record("PX-1")).toBeUndefined();
  download(planning);
  dispatch(takeInPlannedParcels());
  // PX-1 is in reach as well, but its last scan is a pickup, so it does not count as missed.
  expect(missedParcels(getState()).map(({ eventId }) => eventId)).toEqual(["B"]);
  // A function, as the same question is put before and after the return to the depot.
  const objection = () => objectionTo({ qrcode: "PX-1", status: "DeliveryToDepot" }, getState())?.text;
  expect(objection()).toBeUndefined();
  const back = { status: "DeliveryToDepot", iconStyle: "", datetimeDeliveryToDepot: "2024-03-06T05:40:00" };
  dispatch(recordHere({ qrcode: "PX-1", ...back }, {}));
  await vi.runAllTimersAsync();
  expect(objection()).toBe("scan.differentStatus");
  // Sets the clock to six in the morning of a day and tells what the record then holds. Having
  // come back on the 6th, the parcel keeps its record that day and loses it on the 7th.
  const heldOn = (day: string) => {
    vi.setSystemTime(new Date(`2024-03-${day}T06:00:00`));
    dispatch(takeInPlannedParcels());
    return record("PX-1")?.status;
  };
  // The worker has yet to say why it came back.
  expect(["06", "07"].map(heldOn)).toEqual(["DeliveryToDepot", undefined]);
});

// C plans PX-1 for today and has no scan of its own, so the outcome depends on what yesterday's A
// and B say.
test("of several appointments that plan a code, the one for which it was scanned last tells where the parcel is", () => {
  const yesterday = { start: "2024-03-04T10:00:00" };
  const pickedUp = delivery("A", [["PX-1", "PickupFromDepot"]], yesterday);
  const back = delivery("B", [["PX-1", "DeliveryToDepot", "", "2024-03-04T18:00:00"]], yesterday);
  const stateOf = (...planning: EventRecord[]) => {
    const { dispatch, getState, record } = openDay([...planning, delivery("C", [["PX-1"]])]);
    dispatch(takeInPlannedParcels());
    return [record("PX-1")?.status, missedParcels(getState()).length];
  };
  // With A alone the parcel is still in the vehicle: it has a record, and C does not miss it.
  expect(stateOf(pickedUp)).toEqual(["PickupFromDepot", 0]);
  // B's return at 18:00 is the later scan. The parcel is no longer in the vehicle, so there is no
  // record and C waits for it.
  expect(stateOf(pickedUp, back)).toEqual([undefined, 1]);
});

test("a parcel that came back to the depot goes out again for each visit of the day that is still to begin", () => {
  // Every return is at 11:00, so a visit of the day lies either before or after it.
  const back = (code: string) => [code, "DeliveryToDepot", "", "2024-03-05T11:00:00"];
  const { dispatch, getState, record } = openDay([
    delivery("D", [back("PX-3")], { start: "2024-03-05T16:00:00", status: "FINISHED" }),
    delivery("A", [back("PX-1"), back("PX-2")]),
    delivery("B", [["PX-1"]], { start: "2024-03-05T14:00:00" }),
    delivery("C", [["PX-2"]], { start: "2024-03-05T10:00:00" }),
  ]);
  dispatch(takeInPlannedParcels());
  const objections = ["PX-1", "PX-2", "PX-3"].map(
    (qrcode) => objectionTo({ qrcode, status: "PickupFromDepot" }, getState())?.text,
  );
  // PX-1 may go out because B begins at 14:00, after the return. C began at 10:00, before it, so
  // PX-2 may not. D's start at 16:00 does not help PX-3, as that visit is finished.
  expect(objections).toEqual([undefined, "scan.differentStatus", "scan.differentStatus"]);
  // The worker can still say why it came back.
  expect(record("PX-1")?.status).toBe("DeliveryToDepot");
});

test("a parcel that came back on the first day of an appointment goes out again for the second", () => {
  const slots = ["04", "05"].map((day) => ({ start: `2024-03-${day}T08:00:00`, end: `2024-03-${day}T09:00:00` }));
  // The server tells the end of the first day with the second.
  const row = ["PX-1", "DeliveryToDepot", "", "2024-03-04T18:00:00"];
  // The return on the 4th at 18:00 lies before the second slot, which begins on the 5th at 08:00.
  // The parcel counts as missed although the appointment already reads FINISHED.
  const { getState } = openDay([delivery("A", [row], { slots, status: "FINISHED" })]);
  expect(missedParcels(getState())).toHaveLength(1);
});

test("a parcel sends the visit whose status the worker changed last, also after a new planning", async () => {
  vi.setSystemTime(new Date("2024-03-05T10:00:00"));
  const slots = ["04", "05", "06"].map((day) => ({ start: `2024-03-${day}T08:00:00`, end: `2024-03-${day}T09:00:00` }));
  const planning = [delivery("A", [["PX-1"]], { slots })];
  const { dispatch, download, getState, sent } = openDay(planning, ...Array(9).fill(accepted()));
  // Sends the parcels of A and returns status, comment and signature of the latest request, which
  // together tell which visit it was made from.
  const send = async () => {
    dispatch(sendParcels("A", {}));
    await vi.runAllTimersAsync();
    const { status, achievement, attachment } = sent.at(-1)!.body.event as EventRecord;
    return [status, achievement?.comment, attachment?.signature];
  };
  // No visit has been touched yet, so the status of the planning is sent.
  expect(await send()).toEqual(["ACCEPTED", undefined, undefined]);
  dispatch(startEvent("0-A", "", "2024-03-04T08:00:00"));
  dispatch(addSignature("0-A", "data:,PHN2Zz4="));
  dispatch(endEvent("0-A", "", "2024-03-04T09:00:00", "Done"));
  expect(await send()).toEqual(["FINISHED", "Done", "PHN2Zz4="]);
  // The new planning brings the status alone. Comment and signature of the first visit still go
  // out, so the download has not made the store forget which visit changed last.
  download([{ ...planning[0], status: "FINISHED" }]);
  expect(await send()).toEqual(["FINISHED", "Done", "PHN2Zz4="]);
  dispatch(startEvent("1-A", "", "2024-03-05T08:00:00"));
  // Beginning the second visit makes it the one that is sent, without the comment and signature of
  // the first.
  expect(await send()).toEqual(["STARTED", undefined, undefined]);
  // The first visit was finished already, so ending it again does not change its status. Even
  // after it is sent by itself, the parcels go with 1-A.
  dispatch(endEvent("0-A", "", "2024-03-04T10:00:00"));
  dispatch(sendAppointment("0-A", { props: { event: getState().events.byId["0-A"] } }));
  await vi.runAllTimersAsync();
  expect(await send()).toEqual(["STARTED", undefined, undefined]);
});

test("of two visits under way, as after a forgotten end, the one that was begun last counts for a delivery", () => {
  // An appointment whose visit began at 08:00 on the given day of March and has not ended.
  const under = (day: string) => ({ status: "STARTED", achievement: { startAchievedDate: `2024-03-${day}T08:00:00` } });
  const { dispatch, getState } = openDay([
    delivery("A", [["PX-1"]], under("05")),
    delivery("B", [["PX-2"]], under("04")),
  ]);
  for (const qrcode of ["PX-1", "PX-2"])
    dispatch(addItemToList({ qrcode, status: "PickupFromDepot", iconStyle: "PickupFromDepot" }));
  const objections = ["PX-1", "PX-2"].map(
    (qrcode) => objectionTo({ qrcode, status: "DeliveryToCustomer" }, getState())?.text,
  );
  // A began on the 5th and B on the 4th, so A is the one under way. PX-2 belongs to B and would be
  // delivered at the wrong appointment.
  expect(objections).toEqual([undefined, "scan.wrongDeliveryparcel"]);
});

// Neither time counts as a return of 5 March, not even 03:59 in the night. The return of PX-2 at
// 08:00 does, so that parcel stays closed for the day.
test.each(["2024-03-04T18:00:00", "2024-03-05T03:59:00"])(
  "a parcel that came back to the depot at %s is scanned out again on the next day, then delivered",
  async (time) => {
    const rows = [
      ["PX-1", "DeliveryToDepot", "", time],
      ["PX-2", "DeliveryToDepot", "", "2024-03-05T08:00:00"],
    ];
    const { dispatch, getState, scan, record } = openDay(
      [delivery("A", rows, { status: "STARTED" })],
      accepted(),
      accepted(),
    );
    const objections = (status: string) =>
      ["PX-1", "PX-2"].map((qrcode) => objectionTo({ qrcode, status }, getState())?.text);
    // Both were scanned on this phone, which was not restarted since.
    for (const qrcode of ["PX-1", "PX-2"])
      dispatch(addItemToList({ qrcode, status: "DeliveryToDepot", iconStyle: "" }, getState().events.byId.A));
    dispatch(takeInPlannedParcels());
    expect(missedParcels(getState()).map(({ parcelValues }) => parcelValues.qrcode)).toEqual(["PX-1"]);
    // PX-1 awaits its visit, so its old record is set aside and it counts as not picked up. For
    // PX-2 the return still stands and shuts out any further scan.
    expect(objections("DeliveryToCustomer")).toEqual(["scan.parcelNotPicked", "scan.differentStatus"]);
    expect(objections("PickupFromDepot")).toEqual([undefined, "scan.differentStatus"]);
    scan("PX-1", "PickupFromDepot");
    // Taking the planned parcels in again must not undo the new pickup by way of the older return.
    dispatch(takeInPlannedParcels());
    expect(objections("DeliveryToCustomer")).toEqual([undefined, "scan.differentStatus"]);
    scan("PX-1", "DeliveryToCustomer");
    // The delivery replaces the status, while pickupStatus keeps how the parcel came into the
    // vehicle. cancelScan relies on there being a way back to it.
    expect(record("PX-1")).toMatchObject({ status: "DeliveryToCustomer", pickupStatus: "PickupFromDepot" });
    await vi.runAllTimersAsync();
  },
);

test("a comment and photos outlast planning downloads until a send has carried them", async () => {
  const planning = [delivery("A", [["PX-1", "DeliveryToDepot", "old"]])];
  // The first send is refused and the second accepted, so the case can look at a download after
  // each.
  const { dispatch, download, getState, rows } = openDay(planning, refused(1), accepted());
  const parcel = () => getState().events.eventParcels[0].parcelValues;
  dispatch(describeParcel("PX-1", { comment: "Box is wet", photosTaken: [{ src: "data:," }] }));
  // The server still says old, but nothing has carried the worker's comment yet, so the download
  // must not overwrite it.
  download(planning);
  expect(parcel()).toMatchObject({ comment: "Box is wet", photosTaken: [{ src: "data:," }] });
  dispatch(sendParcels("A", {}));
  await vi.runAllTimersAsync();
  download(planning);
  // The refused send has not delivered the comment, so it outlasts this download too.
  expect(rows("A")[0][2]).toBe("Box is wet");
  dispatch(sendParcels("A", {}));
  await vi.runAllTimersAsync();
  download(planning);
  // Once a send is accepted, the server's word counts again, in the row as well as in the parcel's
  // values.
  expect([rows("A")[0][2], parcel().comment]).toEqual(["old", "old"]);
});

test("a parcel photo goes under its row's id, and marks that parcel and no other of the code", async () => {
  const {
    dispatch,
    getState,
    sent: requests,
  } = openDay([delivery("B", [["PX-1"]]), delivery("A", [["PX-1"]])], accepted(), accepted());
  const marks = () => getState().events.eventParcels.map(({ eventId, parcelValues }) => [eventId, parcelValues.photo]);
  // One answer for each upload in turn: a server error, twice no network, then success.
  const statuses = [500, 0, 0, 200];
  const sent = stubUploads(() => statuses.shift());
  const photo = { src: "data:image/jpeg;base64,AAAA" };
  const settings = { serverUrl: "https://server.example/", sessionId: "s1" };
  // A-0 is the id that delivery gives to the first row of A, not a parcel code.
  dispatch(fetchSendParcelPhotos(settings, "A-0", [photo]));
  await vi.runAllTimersAsync();
  expect(sent).toEqual(["AppointmentDetails/A-0 photo_for_A-0_0.jpeg s1"]);
  // After the server error the photo is queued, but the offline flag stays false, as the network
  // was there.
  expect(getState().scans).toMatchObject({ errorParcelPhotoOffline: false, pausedParcelPhoto: [{ id: "A-0" }] });
  expect(marks()).toEqual([
    ["B", undefined],
    ["A", undefined],
  ]);
  // However often there is no network, the appointment tells of the photo once before it arrives.
  for (const documents of [1, 1, 2]) {
    dispatch(fetchSendParcelPhotos(settings, "A-0", [photo]));
    await vi.runAllTimersAsync();
    expect(requests).toHaveLength(documents);
  }
  // Only the successful upload empties the queue, and only then is the parcel of A marked, while B
  // with the same code stays unmarked.
  expect(getState().scans.pausedParcelPhoto).toEqual([]);
  expect(marks()).toEqual([
    ["B", undefined],
    ["A", "scan"],
  ]);
  expect(requests).toMatchObject(Array(2).fill({ operation: "updateEvent.json", body: { event: { id: "A" } } }));
});

test("each list holds the records of its status in their order", () => {
  const add = (qrcode: string, status: string) => addItemToList({ qrcode, status, iconStyle: status });
  // The actions run through the reducer alone, each on the state the one before it left.
  const scans = [
    add("1", "MissingParcel"),
    add("2", "PickupFromDepot"),
    add("3", "DeliveryToColleague-Pending"),
    { type: "ITEM_UPDATE_STATUS", params: { updateItemData: { qrcode: "1", status: "PickupFromDepot" } } },
  ].reduce(scanItemsReduce, inititalStockState);
  const names = (list: typeof scans.items) => list.map(({ itemName }) => itemName);
  // Parcel 1 was added first and became a pickup last, yet it precedes 2: an update keeps its
  // place, and the lists follow the order of items. The pending handover counts as a transfer.
  expect([names(scans.items), names(scans.pickedFromDepot), names(scans.transferItems)]).toEqual([
    ["1", "2", "3"],
    ["1", "2"],
    ["3"],
  ]);
});

// Kind 1 reads as longitude and 2 as latitude, and the value may be a string. Seconds are cut, not
// rounded: 0.3522 of a degree is 21.132 minutes, and 0.132 of a minute is 7.92 seconds, shown as
// 7. A negative value shows in the letter alone, here W.
test.each([
  [2.3522, 1, "2°21'7'' E"],
  ["48.8566", 2, "48°51'23'' N"],
  [-0.1276, 1, "0°7'39'' W"],
])("%s degrees read %i: %s", (value, kind, text) => {
  expect(formatGeoCoordinate(value, kind)).toBe(text);
});
