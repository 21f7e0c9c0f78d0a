import { readDateValue } from "bv-react-utils/date-value";
import { type Path, sameValue, valueAt, withValueAt } from "form-model/path";
import { dayOf } from "../store/event-dates";
import { isMission, keysOf, recordKey, slotsOf } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { Reduce, RootState } from "../store/state";
import type { EventAction, Planning } from "./event-changes";
import { recordsOf } from "./planning-ingestion";
import { withUnsentRows } from "./unsent-changes";

type Visit = Pick<EventRecord, "start" | "slots" | "slotId">;

/** When a visit begins. The record of an appointment with one slot has the times of the whole appointment. */
const startOf = ({ start, slots, slotId }: Visit) => (slotId ? start : (slotsOf({ slots })[0]?.start ?? start));

const beginTogether = (visit: Visit, other: Visit) =>
  Number(readDateValue(startOf(visit))) === Number(readDateValue(startOf(other)));

const areOnOneDay = (visit: Visit, other: Visit) => dayOf(startOf(visit)) === dayOf(startOf(other));

function isFinished(visit: EventRecord): boolean {
  // The server has one status for all slots: that of the next visit shows on this one too. Only its own times tell then.
  const { startAchievedDate, endAchievedDate } = visit.achievement ?? {};
  const isOnItsDay = (time: unknown) => dayOf(time) === dayOf(startOf(visit));
  // A night's visit ends on the day after its slot's.
  const hasEnded = Boolean(endAchievedDate) && [startAchievedDate, endAchievedDate].some(isOnItsDay);
  return visit.status === "FINISHED" || hasEnded;
}

/** Whether a visit is finished and the server, from which the planned record comes, has its document. */
function isSettled(
  visit: EventRecord,
  planned: EventRecord,
  { pausedEvent, replacedEvent, refusedEvent }: EventsState,
): boolean {
  // The worker may have corrected the time of the end since, but never its day.
  const endDayOf = ({ achievement }: EventRecord) => dayOf(achievement?.endAchievedDate);
  const tellsOfVisit = (document: string) => {
    const told: EventRecord = JSON.parse(document);
    return told.id === visit.id && endDayOf(told) === endDayOf(visit);
  };
  // The server may have refused the start of the next visit only: then it still tells of this one's end.
  const isRefused = refusedEvent.includes(visit.id) && endDayOf(planned) !== endDayOf(visit);
  return isFinished(visit) && !isRefused && ![...replacedEvent, ...pausedEvent].some(tellsOfVisit);
}

/**
 * Which of its appointment's new records goes on with a known one: the one that begins at the same time, else one of the
 * same day, else the first that is not finished. A slot that was only moved keeps its place; a visit that is gone leads to
 * a slot that stays.
 */
function successorOf(
  known: EventRecord,
  records: readonly EventRecord[],
  isGone: boolean,
  events: EventsState,
): EventRecord {
  const inPlace = records.filter((record) => recordKey(record) === recordKey(known));
  const nearest = [...inPlace, ...records];
  const stays = (record: EventRecord) => slotsOf(known).some((slot) => beginTogether(slot, record));
  const visits = keysOf(events, known.id).map((key) => events.byId[key]);
  const isOver = (record: EventRecord) => visits.some((visit) => isFinished(visit) && beginTogether(visit, record));
  return (
    nearest.find((record) => beginTogether(record, known)) ??
    nearest.find((record) => areOnOneDay(record, known)) ??
    (isGone ? records.find(stays) : inPlace.find((record) => !stays(record))) ??
    records.find((record) => !isOver(record)) ??
    records[0]
  );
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
  // What the server tells of an earlier visit shows on those to come too.
  const begun = dayOf(record.achievement?.startAchievedDate);
  const showsEarlier =
    begun !== "" && begun < dayOf(startOf(record)) && begun < dayOf(other.achievement?.startAchievedDate);
  const isAhead = record.status === "FIXED" || record.status === "ACCEPTED" || showsEarlier;
  const isUnderWay = other.status === "STARTED" && other.achievement;
  const { status, colorStatus, achievement } = isAhead && isUnderWay ? other : record;
  const comment = (showsEarlier && achievement?.comment) || record.achievement?.comment || other.achievement?.comment;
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

/** A known record of an appointment whose slots a planning changes. */
interface Passage {
  from: string;
  /** The key of the new record that goes on with it. */
  to: string;
  /** What it hands over. */
  record: EventRecord;
  /** Its visit is finished, and its day has no slot any more. */
  isGone: boolean;
  /** Of several that lead to one record the lowest goes before the others. */
  rank: number;
}

function passagesOf(events: EventsState, planned: readonly EventRecord[]): Passage[] {
  const { idList, byId } = events;
  const slots = new Map(idList.map((key) => [byId[key].id, slotsOf(byId[key])]));
  const isReplanned = (event: EventRecord) =>
    isMission(event) && slots.has(event.id) && !sameValue(slots.get(event.id), slotsOf(event));
  const appointments = new Map(planned.filter(isReplanned).map((event) => [event.id, recordsOf(event)]));
  const passages = idList.flatMap((from) => {
    const known = byId[from];
    const records = isMission(known) && appointments.get(known.id);
    if (!records) return [];
    const isGone = !records.some((record) => areOnOneDay(record, known)) && isSettled(known, records[0], events);
    const successor = successorOf(known, records, isGone, events);
    const record = isGone ? leftOf(known, successor) : known;
    const rank = [beginTogether(known, successor), areOnOneDay(known, successor), !isGone, true].indexOf(true);
    return [{ from, to: recordKey(successor), record, isGone, rank }];
  });
  return passages.sort((first, second) => first.rank - second.rank);
}

/** The state before a planning, with all that the worker did under the keys that the planning gives its records. */
function withPlannedKeys(state: RootState, { events: planned, detailSetFields }: Planning): RootState {
  const { events } = state;
  const passages = passagesOf(events, planned);
  const successors = new Map(passages.map(({ from, to }) => [from, to]));
  const keys = [...successors].filter(([from, to]) => from !== to);
  const gone = passages.filter(({ isGone }) => isGone).map(({ from }) => from);
  if (!keys.length && !gone.length) return state;

  const othersOf = <Value>(entries: Readonly<Record<string, Value>>) =>
    Object.entries(entries).filter(([key]) => !successors.has(key));
  const joined = (key: string) => {
    const records = passages.filter(({ to }) => to === key).map(({ record }) => record);
    // The first one's own rows and cells are laid over the others' in the end.
    return records.reduceRight(
      (record, held) => withUnsentRows(record, held, recordKey(held), events.unsentChanges, detailSetFields),
      records.reduce(withWorkOf),
    );
  };
  // Of several that lead to one record, what is written last stays.
  const lastGoesFirst = [...passages].reverse();
  const passedOn = (forms: Readonly<Record<string, object>>) => {
    const held = lastGoesFirst.filter(({ from, isGone }) => !isGone && Object.hasOwn(forms, from));
    return Object.fromEntries([...othersOf(forms), ...held.map(({ from, to }) => [to, forms[from]] as const)]);
  };
  const renamed = ([model, key, ...path]: Path): Path => [model, successors.get(key) ?? key, ...path];
  const passed = {
    ...state,
    events: {
      ...events,
      byId: Object.fromEntries([
        ...othersOf(events.byId),
        ...[...new Set(successors.values())].map((key) => [key, joined(key)] as const),
      ]),
      idList: [...new Set(events.idList.map((key) => successors.get(key) ?? key))],
      unsentChanges: events.unsentChanges.map(renamed),
      keyChanges: [...(events.keyChanges ?? []), { at: Date.now(), keys, gone }].slice(-10),
    },
    eventForms: passedOn(state.eventForms as Readonly<Record<string, object>>),
    eventDetailForms: passedOn(state.eventDetailForms as Readonly<Record<string, object>>),
  };
  // What was typed goes before what the fields began with, also where the form of another slot stays.
  const typed = lastGoesFirst.flatMap(({ from }) => events.unsentChanges.filter(([, key]) => key === from));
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
