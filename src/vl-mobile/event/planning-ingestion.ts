import { momentOf, readDateValue } from "bv-react-utils/date-value";
import { addDays, defineLastDateTimeRefresh, diffDays, getSettingsFieldNames } from "../store/event-dates";
import { cellsOf, copied, isMission, keysOf, recordKey, slotsOf, tablesOf } from "../store/event-records";
import type { EventParcel, EventRecord, EventsState, Slot } from "../store/event-types";
import { listOf } from "../store/list-of";
import { isUnderWay } from "../store/visits";
import type { Planning } from "./event-changes";
import { documentId, withDocument } from "./event-document";
import { inStoreForm, withTimesOfAll, withTimesReached } from "./record-times";
import { withUnsentRows } from "./unsent-changes";

/** One record for each slot of an appointment. They share nothing, so that a row added to one table stays there. */
export const createMultiDay = (event: EventRecord, slots: readonly Slot[]): EventRecord[] =>
  slots.map((slot, index) => ({
    ...copied(event),
    startDay: event.start,
    endDay: event.end,
    start: slot.start,
    end: slot.end,
    slotId: `${index}-${event.id}`,
    ...(index === 0 && { first: true }),
    ...(index === slots.length - 1 && { last: true }),
  }));

/**
 * One record for each day of an absence, up to the given number of days after its first. The day that begins as the
 * absence ends gets none.
 */
export const createNewEvent = (absence: EventRecord, days: number): EventRecord[] =>
  Array.from({ length: days + 1 }, (_, index) => {
    const day = addDays(absence.start, index);
    return {
      ...absence,
      id: `${absence.id}_${index}`,
      start: momentOf(absence.start) >= momentOf(day.start) ? absence.start : day.start,
      end: momentOf(absence.end) < momentOf(day.end) ? absence.end : day.end,
    };
  }).filter(({ start, end }) => momentOf(start) < momentOf(end));

/** Whether it lasts two days or more by the calendar: a day has 23 or 25 hours when the clocks change. */
function lastsSeveralDays({ start, end }: EventRecord): boolean {
  const twoDaysOn = readDateValue(start);
  twoDaysOn?.setDate(twoDaysOn.getDate() + 2);
  // A day's last second stands for the midnight after it.
  const until = momentOf(end) === momentOf(addDays(end).end) ? addDays(end, 1).start : end;
  return momentOf(until) >= momentOf(twoDaysOn);
}

export function recordsOf(event: EventRecord): EventRecord[] {
  const slots = slotsOf(event);
  if (slots.length > 1) return createMultiDay(event, slots);
  if (event.type !== "UNAVAILABILITY" || !lastsSeveralDays(event)) return [event];
  return createNewEvent(event, diffDays(addDays(event.start).start, addDays(event.end).start).dayRound);
}

/** Gives an id to the entries that have none, and another one to those whose id already is the key of a record. */
export function repairIds(events: readonly EventRecord[]): EventRecord[] {
  const keys = new Set<string>();
  let repairs = 0;
  return events.map((event) => {
    let id = event.id || `_noId_${repairs++}`;
    if (keys.has(id)) id = `_noId_${repairs++}_${id}`;
    const repaired = id === event.id ? event : { ...event, id };
    for (const record of recordsOf(repaired)) keys.add(recordKey(record));
    return repaired;
  });
}

/** The way to a slot, or nothing when there is none to show. */
export function defineFirstMove(
  event: EventRecord,
  { previousTripStart, start }: Slot,
  slotCount: number,
  index: number,
  apply?: string,
): EventRecord | undefined {
  const { id, location } = event;
  if (!previousTripStart || momentOf(previousTripStart) === momentOf(start)) return undefined;
  if (apply !== "pvmobile" && (!isMission(event) || !location)) return undefined;
  const key = slotCount > 1 ? `${index}-${id}` : id;
  return {
    id: `routeTo_${key}`,
    type: "ROUTE",
    label: "appli.route",
    ...(location && { location }),
    start: previousTripStart,
    end: start,
  };
}

/** What the worker entered on the phone and the server does not know yet, laid over the server's record. */
function withPhoneData(record: EventRecord, previous: EventRecord, hasNewer = false): EventRecord {
  const { otherAttachments, attachment, achievement, lastChange, photos, clientComment, clientRating } = previous;
  const { signature, fileExtension, fileName } = attachment ?? {};
  const kept: Partial<EventRecord> = {};
  if (otherAttachments && (record.attachment || !listOf(record.otherAttachments).length))
    kept.otherAttachments = otherAttachments;
  if (signature) kept.attachment = { ...record.attachment, signature, fileExtension, fileName };
  if (achievement) {
    // Where the worker has changed nothing, the phone only knows the times that the server told before, of whatever slot.
    const { startAchievedDate, comment } = record.achievement ?? {};
    const times = !lastChange && !hasNewer && startAchievedDate ? record.achievement : achievement;
    kept.achievement = { ...times, comment: achievement.comment ?? comment };
  }
  if (lastChange) kept.lastChange = lastChange;
  if (photos) kept.photos = photos;
  if (clientComment !== undefined) kept.clientComment = record.clientComment ?? clientComment;
  if (clientRating !== undefined) kept.clientRating = record.clientRating ?? clientRating;
  return { ...record, ...kept };
}

/** What the worker has changed and the server's list does not know: the next change must not start from the old state. */
const withOwnState = (record: EventRecord, { status, colorStatus, noSignatory, data }: EventRecord): EventRecord => ({
  ...record,
  status,
  colorStatus,
  noSignatory,
  data,
});

/** The documents that wait to be sent, by appointment. */
type Waiting = ReadonlyMap<string, string>;

/** The record as the phone last held it, or as a document tells that waits to be sent. */
function heldRecord(record: EventRecord, previous: EventsState, waiting: Waiting): EventRecord | undefined {
  const key = recordKey(record);
  if (Object.hasOwn(previous.byId, key)) return previous.byId[key];
  // On a new slot the worker has done nothing yet, but the slots of an appointment share their report.
  const [other] = keysOf(previous, record.id);
  if (other !== undefined) return { ...record, data: previous.byId[other].data };
  const document = waiting.get(record.id);
  return document === undefined ? undefined : withDocument(record, document);
}

/** The server's record with its slot's own status: the server tells the start of a visit with every slot. */
function withStatusOfSlot(record: EventRecord, { status, colorStatus, achievement, lastChange }: EventRecord) {
  if (record.status !== "STARTED" || !record.slotId) return record;
  const { startAchievedDate: told, endAchievedDate: ended } = record.achievement ?? {};
  const begun = lastChange && achievement?.startAchievedDate;
  if (told && begun ? momentOf(told) === momentOf(begun) && !ended : isUnderWay(record)) return record;
  // With the start the worker has accepted all slots.
  return status === "FIXED" ? { ...record, status: "ACCEPTED" } : { ...record, status, colorStatus };
}

/** The server's record of an appointment with all that the worker has done on it and the server does not know. */
function withOwnWork(record: EventRecord, previous: EventsState, planning: Planning, waiting: Waiting): EventRecord {
  const held = heldRecord(record, previous, waiting);
  if (!held) return record;
  const ofSlot = withStatusOfSlot(record, held);
  const hasNewer = planning.changedSince?.includes(record.id);
  const own = withPhoneData(ofSlot, held, hasNewer);
  if (hasNewer) return withOwnState(own, held);
  const complete = previous.refusedEvent.includes(record.id) ? withTimesReached : withTimesOfAll;
  const { status, lastChange } = own;
  // Whether a visit is under way, the office decides too.
  if (lastChange && [status, lastChange.status].includes("STARTED")) own.lastChange = { ...lastChange, status };
  const { unsentChanges } = previous;
  const present = ofSlot === record ? complete(own, record) : own;
  return withUnsentRows(present, held, recordKey(record), unsentChanges, planning.detailSetFields);
}

const isWorthless = (value: unknown) => ["", "0", "0.0", undefined, null].includes(value as string);

/** The planned parcels of an appointment, with the photos that the phone keeps of those it knew before. */
function parcelsOf(event: EventRecord, columns: readonly string[], known: readonly EventParcel[]): EventParcel[] {
  return tablesOf(event).flatMap(({ kind, items }, setIndex) => {
    if (kind?.toLowerCase() !== "parcel") return [];
    const rows = listOf(items);
    return rows.flatMap((row, itemIndex) => {
      const values = cellsOf(row);
      const filled = columns.flatMap((name, position) =>
        isWorthless(values[position]) ? [] : [[name, values[position]] as const],
      );
      const parcel: Record<string, unknown> = Object.fromEntries(filled);
      if (!parcel.qrcode) return [];
      const status = String(parcel.status ?? "");
      const [pickedUp = ""] = filled
        .map(([name]) => name)
        .filter((name) => /datetime|latitude/.test(name) && name.includes("Pickup"))
        .slice(-1);
      const same = known.find(({ eventId, parcelId }) => eventId === event.id && parcelId === row.id);
      const parcelValues = {
        ...parcel,
        status,
        iconStyle: status,
        pickupStatus: pickedUp.slice("datetime".length),
        ...(same && { photosTaken: same.parcelValues.photosTaken }),
      };
      return [{ eventId: event.id, parcelId: row.id, parcelValues, count: rows.length, setIndex, itemIndex }];
    });
  });
}

/** Turns the planning that the server sent into the records of the slice. */
export function initEvents(previous: EventsState, planning: Planning): EventsState {
  const { events, demoDate, apply, detailSetFields, changedSince = [] } = planning;
  const repaired = repairIds(events);
  // Read once: a document may hold signatures, and a planning hundreds of records.
  const waiting = new Map(previous.pausedEvent.map((document) => [documentId(document), document]));
  const appointments = repaired
    .flatMap(recordsOf)
    .map((record) => (isMission(record) ? withOwnWork(record, previous, planning, waiting) : record));
  const legs = repaired.flatMap((event) => {
    const slots = slotsOf(event);
    return slots.flatMap((slot, index) => defineFirstMove(event, slot, slots.length, index, apply) ?? []);
  });
  const records = [...appointments, ...legs].map((record) => [recordKey(record), inStoreForm(record)] as const);
  const byId = Object.fromEntries(records);
  const columns = getSettingsFieldNames(detailSetFields);
  // The slots of an appointment have the same parcels.
  const visits = appointments.filter((record) => isMission(record) && (!record.slotId || record.first));
  const photographed = previous.eventParcels.filter(({ parcelValues }) => parcelValues.photosTaken?.length);
  return {
    ...previous,
    byId,
    idList: records.map(([key]) => key),
    lastRefresh: defineLastDateTimeRefresh(new Date(), demoDate),
    state: { ...previous.state, isFetched: true, isFetching: false, error: null },
    eventParcels: visits.flatMap((record) => parcelsOf(record, columns, photographed)),
    refusedEvent: previous.refusedEvent.filter((id) => changedSince.includes(id)),
    unsentChanges: previous.unsentChanges.filter(([, key]) => Object.hasOwn(byId, key)),
  };
}
