import { readDateValue } from "bv-react-utils/date-value";
import { type Path, sameValue, valueAt, withValueAt } from "form-model/path";
import { dayOf } from "../store/event-dates";
import { isMission, recordKey, slotsOf } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { Reduce, RootState } from "../store/state";
import type { EventAction, Planning } from "./event-changes";
import { recordsOf } from "./planning-ingestion";
import { withUnsentRows } from "./unsent-changes";

type Visit = Pick<EventRecord, "start" | "slots" | "slotId">;

/** When a visit begins. The record of an appointment with one slot has the times of the whole appointment. */
const startOf = ({ start, slots, slotId }: Visit) => (slotId ? start : (slotsOf({ slots })[0]?.start ?? start));

const beginsWith = (visit: Visit) => (other: Visit) =>
  Number(readDateValue(startOf(other))) === Number(readDateValue(startOf(visit)));

const isOnDayOf = (visit: Visit) => (other: Visit) => dayOf(startOf(other)) === dayOf(startOf(visit));

function isFinished(visit: EventRecord): boolean {
  // The server has one status for all slots: that of the next visit shows on this one too. Only its own times tell then.
  const { startAchievedDate, endAchievedDate } = visit.achievement ?? {};
  const isOnItsDay = (time: unknown) => dayOf(time) === dayOf(startOf(visit));
  // A night's visit ends on the day after its slot's.
  const hasEnded = Boolean(endAchievedDate) && [startAchievedDate, endAchievedDate].some(isOnItsDay);
  return visit.status === "FINISHED" || hasEnded;
}

/** Whether a visit is finished and the server has its document. */
function isSettled(visit: EventRecord, { pausedEvent, replacedEvent, refusedEvent }: EventsState): boolean {
  // The worker may have corrected the time of the end since, but never its day.
  const endDayOf = ({ achievement }: EventRecord) => dayOf(achievement?.endAchievedDate);
  const tellsOfVisit = (document: string) => {
    const told: EventRecord = JSON.parse(document);
    return told.id === visit.id && endDayOf(told) === endDayOf(visit);
  };
  return (
    isFinished(visit) && !refusedEvent.includes(visit.id) && ![...replacedEvent, ...pausedEvent].some(tellsOfVisit)
  );
}

/**
 * Which of its appointment's new records goes on with a known one: the one that begins at the same time, else one of the
 * same day, else the first. A slot that was only moved keeps its place; a visit that is gone leads to a slot that stays.
 */
function successorOf(known: EventRecord, records: readonly EventRecord[], isGone: boolean): EventRecord {
  if (records.length === 1) return records[0];
  const inPlace = records.filter((record) => recordKey(record) === recordKey(known));
  const isMoved = (record: EventRecord) => !slotsOf(known).some(beginsWith(record));
  const nearest = [...inPlace, ...records];
  const other = isGone ? records.find((record) => !isMoved(record)) : inPlace.find(isMoved);
  return nearest.find(beginsWith(known)) ?? nearest.find(isOnDayOf(known)) ?? other ?? records[0];
}

/** What a visit that is gone leaves to the record that its key leads to: what was not sent yet. */
const leftOf = (visit: EventRecord, { status, colorStatus, noSignatory }: EventRecord): EventRecord => ({
  ...visit,
  status,
  colorStatus,
  noSignatory,
  achievement: undefined,
  attachment: undefined,
  otherAttachments: undefined,
  photos: visit.photos?.filter(({ uploaded }) => !uploaded),
  clientComment: undefined,
  clientRating: undefined,
});

/** The record with what the worker did on another one, where he did nothing on it. */
function withWorkOf(record: EventRecord, other: EventRecord): EventRecord {
  const { attachment, otherAttachments, photos = [], clientComment, clientRating } = record;
  const isAhead = record.status === "FIXED" || record.status === "ACCEPTED";
  const isUnderWay = other.status === "STARTED" && other.achievement;
  const { status, colorStatus, achievement } = isAhead && isUnderWay ? other : record;
  const comment = record.achievement?.comment || other.achievement?.comment;
  return {
    ...record,
    status,
    colorStatus,
    achievement,
    attachment: attachment?.signature ? attachment : other.attachment,
    otherAttachments: listOf(otherAttachments).length ? otherAttachments : other.otherAttachments,
    ...(comment && { achievement: { ...achievement, comment } }),
    photos: [...photos, ...(other.photos ?? []).filter(({ src }) => !photos.some((photo) => photo.src === src))],
    clientComment: clientComment ?? other.clientComment,
    clientRating: clientRating ?? other.clientRating,
  };
}

/**
 * The new keys of the appointments whose slots a planning changes, each with the former keys of the records that go on
 * under it: the slot that stays comes first. A finished visit is gone when its day has no slot any more; it comes last,
 * and is given with the record that its key leads to.
 */
function formerKeys(events: EventsState, planned: readonly EventRecord[]) {
  const { idList, byId } = events;
  const slots = new Map(idList.map((key) => [byId[key].id, slotsOf(byId[key])]));
  const isReplanned = (event: EventRecord) =>
    isMission(event) && slots.has(event.id) && !sameValue(slots.get(event.id), slotsOf(event));
  const appointments = new Map(planned.filter(isReplanned).map((event) => [event.id, recordsOf(event)]));
  const former = new Map<string, string[]>();
  const gone = new Map<string, EventRecord>();
  for (const key of idList) {
    const known = byId[key];
    const records = isMission(known) && appointments.get(known.id);
    if (!records) continue;
    const isGone = !records.some(isOnDayOf(known)) && isSettled(known, events);
    const successor = successorOf(known, records, isGone);
    if (isGone) gone.set(key, successor);
    const old = [...(former.get(recordKey(successor)) ?? []), key];
    const near = [beginsWith, isOnDayOf].flatMap((isNear) => old.filter((one) => isNear(successor)(byId[one])));
    former.set(recordKey(successor), [...new Set([...near, ...old.filter((one) => !gone.has(one)), ...old])]);
  }
  return { former, gone };
}

/** The state before a planning, with all that the worker did under the keys that the planning gives its records. */
function withPlannedKeys(state: RootState, { events: planned, detailSetFields }: Planning): RootState {
  const { events } = state;
  const { former, gone } = formerKeys(events, planned);
  const successors = new Map([...former].flatMap(([to, old]) => old.map((from) => [from, to])));
  const keys = [...successors].filter(([from, to]) => from !== to);
  if (!keys.length && !gone.size) return state;

  const left = [...gone].map(([key, successor]) => [key, leftOf(events.byId[key], successor)] as const);
  const withoutGone = (forms: object) => Object.fromEntries(Object.entries(forms).filter(([key]) => !gone.has(key)));
  const passedOn = <Value>(entries: Readonly<Record<string, Value>>, join = ([first]: Value[]) => first) =>
    Object.fromEntries([
      ...Object.entries(entries).filter(([key]) => !successors.has(key)),
      ...[...former].flatMap(([to, old]) => {
        const held = old.filter((key) => Object.hasOwn(entries, key)).map((key) => entries[key]);
        return held.length ? [[to, join(held)] as const] : [];
      }),
    ]);
  const joined = (records: EventRecord[]) =>
    // The first one's own rows and cells are laid over the others' in the end.
    records.reduceRight(
      (record, held) => withUnsentRows(record, held, recordKey(held), events.unsentChanges, detailSetFields),
      records.reduce(withWorkOf),
    );
  const renamed = ([model, key, ...path]: Path): Path => [model, successors.get(key) ?? key, ...path];
  const passed = {
    ...state,
    events: {
      ...events,
      byId: passedOn({ ...events.byId, ...Object.fromEntries(left) }, joined),
      idList: [...new Set(events.idList.map((key) => successors.get(key) ?? key))],
      unsentChanges: events.unsentChanges.map(renamed),
      keyChanges: [...(events.keyChanges ?? []), { at: Date.now(), keys, gone: [...gone.keys()] }].slice(-10),
    },
    eventForms: passedOn(withoutGone(state.eventForms)),
    eventDetailForms: passedOn(withoutGone(state.eventDetailForms)),
  };
  // Of several slots that have become one, what was typed goes before what the fields began with.
  const lastGoesFirst = [...former.values()].flatMap((old) => [...old].reverse());
  const typed = lastGoesFirst.flatMap((key) => events.unsentChanges.filter((path) => path[1] === key));
  return typed.reduce<unknown>((changed, path) => {
    const value = valueAt(state, path);
    return value === undefined ? changed : withValueAt(changed, renamed(path), value);
  }, passed) as RootState;
}

/** Lets a worker go on where he is when the office has added slots to an appointment, or taken some away. */
export const withPlannedSlots =
  (reduce: Reduce): Reduce =>
  (state, action) => {
    const { type, params } = action as EventAction & { params?: unknown };
    return reduce(state && type === "EVENTS_INIT" ? withPlannedKeys(state, params as Planning) : state, action);
  };
