import { readDateValue } from "bv-react-utils/date-value";
import { type Path, sameValue, valueAt, withValueAt } from "form-model/path";
import { isMission, recordKey, slotsOf } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { Reduce, RootState } from "../store/state";
import type { EventAction, Planning } from "./event-changes";
import { recordsOf } from "./planning-ingestion";
import { withUnsentRows } from "./unsent-changes";

const beginsWith =
  ({ start }: { start: string }) =>
  (other: { start: string }) =>
    Number(readDateValue(other.start)) === Number(readDateValue(start));

/**
 * Which of its appointment's new records goes on with a known one: the one that begins at the same time, else the first.
 * A slot that was only moved keeps its place.
 */
function successorOf(known: EventRecord, records: readonly EventRecord[]): EventRecord {
  if (records.length === 1) return records[0];
  const inPlace = records.filter((record) => recordKey(record) === recordKey(known));
  const isMoved = (record: EventRecord) => !slotsOf(known).some(beginsWith(record));
  return [...inPlace, ...records].find(beginsWith(known)) ?? inPlace.find(isMoved) ?? records[0];
}

/** The record with what the worker did on another one, where he did nothing on it. */
function withWorkOf(record: EventRecord, other: EventRecord): EventRecord {
  const { attachment, otherAttachments, photos = [], clientComment, clientRating } = record;
  const isAhead = record.status === "FIXED" || record.status === "ACCEPTED";
  const { status, colorStatus, achievement } = isAhead && other.status === "STARTED" ? other : record;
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
 * under it; the slot that stays comes first.
 */
function formerKeys({ idList, byId }: EventsState, planned: readonly EventRecord[]): Map<string, string[]> {
  const slots = new Map(idList.map((key) => [byId[key].id, slotsOf(byId[key])]));
  const isReplanned = (event: EventRecord) =>
    isMission(event) && slots.has(event.id) && !sameValue(slots.get(event.id), slotsOf(event));
  const appointments = new Map(planned.filter(isReplanned).map((event) => [event.id, recordsOf(event)]));
  const former = new Map<string, string[]>();
  for (const key of idList) {
    const known = byId[key];
    const records = isMission(known) && appointments.get(known.id);
    if (!records) continue;
    const successor = successorOf(known, records);
    const others = former.get(recordKey(successor)) ?? [];
    const stays = !others.length || beginsWith(known)(successor);
    former.set(recordKey(successor), stays ? [key, ...others] : [...others, key]);
  }
  return former;
}

/** The state before a planning, with all that the worker did under the keys that the planning gives its records. */
function withPlannedKeys(state: RootState, { events: planned, detailSetFields }: Planning): RootState {
  const { events } = state;
  const former = formerKeys(events, planned);
  const successors = new Map([...former].flatMap(([to, old]) => old.map((from) => [from, to])));
  const keys = [...successors].filter(([from, to]) => from !== to);
  if (!keys.length) return state;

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
      byId: passedOn(events.byId, joined),
      idList: [...new Set(events.idList.map((key) => successors.get(key) ?? key))],
      unsentChanges: events.unsentChanges.map(renamed),
      keyChanges: [...(events.keyChanges ?? []), { at: Date.now(), keys }].slice(-10),
    },
    eventForms: passedOn(state.eventForms as Readonly<Record<string, object>>),
    eventDetailForms: passedOn(state.eventDetailForms as Readonly<Record<string, object>>),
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
