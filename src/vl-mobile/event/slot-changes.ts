import { momentOf } from "bv-react-utils/date-value";
import { type Path, sameValue, valueAt, withValueAt } from "form-model/path";
import { dayOf } from "../store/event-dates";
import { isMission, recordKey, slotsOf, visitsOf } from "../store/event-records";
import type { EventRecord, EventsState } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { Reduce, RootState } from "../store/state";
import { areOnOneDay, dayMade, dayPlanned, isFinished, isUnderWay, plannedStart } from "../store/visits";
import type { EventAction, Planning } from "./event-changes";
import { recordsOf } from "./planning-ingestion";
import { withUnsentRows } from "./unsent-changes";

const beginTogether = (visit: EventRecord, other: EventRecord) =>
  momentOf(plannedStart(visit)) === momentOf(plannedStart(other));

/** Why a new record goes on with a known visit, the strongest reason first. */
const reasons: readonly ((visit: EventRecord, record: EventRecord) => boolean)[] = [
  beginTogether,
  areOnOneDay,
  // The slot was moved: a finished visit follows only to the day on which it was really made.
  (visit, record) => isFinished(visit) && dayMade(visit) === dayPlanned(record),
  (visit) => !isFinished(visit),
];

/** Gives each visit of an appointment a new record of its own, as long as there are any. */
function successorsOf(visits: readonly EventRecord[], records: readonly EventRecord[]) {
  const successors = new Map<EventRecord, EventRecord>();
  const left = new Set(records);
  for (const isReason of reasons)
    for (const visit of visits) {
      const successor = successors.has(visit) ? undefined : [...left].find((record) => isReason(visit, record));
      if (!successor) continue;
      successors.set(visit, successor);
      left.delete(successor);
    }
  return successors;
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

/** What a visit that is gone leaves to the record that its key leads to: what was not sent yet. */
const leftOf = (visit: EventRecord, { status, colorStatus, noSignatory }: EventRecord): EventRecord => ({
  ...visit,
  status,
  colorStatus,
  noSignatory,
  lastChange: undefined,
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
  const goesOn = isUnderWay(other) && other.achievement && !isUnderWay(record);
  const { status, colorStatus, lastChange, achievement } = goesOn ? other : record;
  const comment = achievement?.comment || record.achievement?.comment || other.achievement?.comment;
  return {
    ...record,
    status,
    colorStatus,
    lastChange,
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
}

/** How the records of one appointment pass to its new ones: first those that have one of their own, last what is gone. */
function passagesTo(records: readonly EventRecord[], events: EventsState): Passage[] {
  const visits = visitsOf(events, records[0].id);
  const successors = successorsOf(visits, records);
  const finished = new Set(visits.filter(isFinished).map((visit) => successors.get(visit)));
  const owned = [...successors].map(([visit, successor]) => ({
    from: recordKey(visit),
    to: recordKey(successor),
    record: visit,
    isGone: false,
  }));
  const joining = visits
    .filter((visit) => !successors.has(visit))
    .map((visit) => {
      const ofDay = records.find((record) => areOnOneDay(visit, record));
      const successor = ofDay ?? records.find((record) => !finished.has(record)) ?? records[0];
      const isGone = !ofDay && isSettled(visit, successor, events);
      const record = isGone ? leftOf(visit, successor) : visit;
      return { from: recordKey(visit), to: recordKey(successor), record, isGone };
    });
  return [...owned, ...joining.sort((first, second) => Number(first.isGone) - Number(second.isGone))];
}

function passagesOf(events: EventsState, planned: readonly EventRecord[]): Passage[] {
  const { idList, byId } = events;
  const slots = new Map(idList.map((key) => [byId[key].id, slotsOf(byId[key])]));
  const isReplanned = (event: EventRecord) =>
    isMission(event) && slots.has(event.id) && !sameValue(slots.get(event.id), slotsOf(event));
  return planned.filter(isReplanned).flatMap((event) => passagesTo(recordsOf(event), events));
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
