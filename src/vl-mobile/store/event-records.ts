import type {
  DataItem,
  DetailRow,
  DetailSet,
  EventLocation,
  EventParcel,
  EventRecord,
  EventsState,
  PhotoRecord,
  Slot,
} from "./event-types";
import { listOf } from "./list-of";

export const slotsOf = ({ slots }: Pick<EventRecord, "slots">): readonly Slot[] =>
  Array.isArray(slots) ? slots : listOf(slots?.slot);

type Report = Pick<EventRecord, "data">;

/** The fields of the report. */
export const itemsOf = ({ data }: Report): readonly DataItem[] => listOf(data?.dataItem);

/** The tables of the report. */
export const tablesOf = ({ data }: Report): readonly DetailSet[] => listOf(data?.detailSet);

export const rowsOf = (record: Report, kind: string): readonly DetailRow[] =>
  listOf(tablesOf(record).find((set) => set.kind === kind)?.items);

/** One value for each column of the table, by position; null or absent for an empty cell. */
export const cellsOf = ({ values }: Pick<DetailRow, "values">): readonly unknown[] => listOf(values);

export const taskTypesOf = ({ taskTypes }: Pick<EventRecord, "taskTypes">) => listOf(taskTypes?.taskType);

/** The house number and the street. */
export const streetOf = ({ number, address }: EventLocation = {}): string =>
  [number, address].filter(Boolean).join(" ");

/** An appointment, in contrast to the other entries of the planning. */
export const isMission = ({ type }: Pick<EventRecord, "type">): boolean => type === "MISSION";

/** The key of a record, by which the screens and the form models know it. */
export const recordKey = ({ slotId, id }: Pick<EventRecord, "slotId" | "id">): string => slotId ?? id;

type Changes = Pick<EventsState, "keyChanges">;
type Keyed = Pick<EventsState, "byId"> & Changes;

/**
 * Where the key that a record had at a moment, in milliseconds, leads since its slots have changed: to its present key.
 * `goneAt` tells when its visit gave way to another one.
 */
export const followKey = ({ keyChanges = [] }: Changes, key: string, since = 0) =>
  keyChanges
    .filter(({ at }) => at >= since)
    .reduce<{ key: string; goneAt?: number }>(
      (known, { at, keys, gone }) => ({
        key: keys.find(([from]) => from === known.key)?.[1] ?? known.key,
        goneAt: gone?.includes(known.key) ? at : known.goneAt,
      }),
      { key },
    );

export const presentKey = (events: Changes, key: string, since?: number): string => followKey(events, key, since).key;

/** The record with this key, or, when none has it any more, the one that had it. */
export function recordAt(events: Keyed, key: string): EventRecord | undefined {
  // Ids come from outside: one may be called like a property that every object has.
  const known = Object.hasOwn(events.byId, key) ? key : presentKey(events, key);
  return Object.hasOwn(events.byId, known) ? events.byId[known] : undefined;
}

/** The keys of an appointment's records: one, or one for each of its slots. */
export const keysOf = ({ byId, idList }: Pick<EventsState, "byId" | "idList">, eventId: string): string[] =>
  idList.filter((key) => byId[key].id === eventId);

/** The records of an appointment. */
export const visitsOf = (events: Pick<EventsState, "byId" | "idList">, eventId: string): EventRecord[] =>
  keysOf(events, eventId).map((key) => events.byId[key]);

/** A report may have several tables of a kind. */
export const rowOf = (record: Report, kind: string, rowId: string): DetailRow | undefined =>
  tablesOf(record)
    .flatMap((set) => (set.kind === kind ? listOf(set.items) : []))
    .find((row) => row.id === rowId);

/** The record with the rows of one of its tables replaced; a table that it lacks is begun. */
export function changedTable(record: EventRecord, kind: string, change: (rows: readonly DetailRow[]) => DetailRow[]) {
  const sets = tablesOf(record);
  const detailSet = sets.some((set) => set.kind === kind)
    ? sets.map((set) => (set.kind === kind ? { ...set, items: change(listOf(set.items)) } : set))
    : [...sets, { kind, items: change([]) }];
  return { ...record, data: { ...record.data, detailSet } };
}

/** The record with a parcel's values written into its row, those whose names are among the table's columns. */
export function modifyParcelValues(
  values: Readonly<Record<string, unknown>>,
  event: EventRecord,
  parcel: Pick<EventParcel, "setIndex" | "itemIndex"> | undefined,
  columns: readonly string[],
): EventRecord {
  const written = Object.entries(values).filter(([name]) => columns.includes(name));
  if (!parcel || !written.length) return event;
  const changeRow = (row: DetailRow): DetailRow => {
    const held = cellsOf(row);
    const length = Math.max(held.length, columns.length);
    const cells: unknown[] = Array.from({ length }, (_, place) => held[place] ?? "");
    for (const [name, value] of written) cells[columns.indexOf(name)] = value;
    return { ...row, values: cells };
  };
  const detailSet = tablesOf(event).map((set, place) =>
    place === parcel.setIndex
      ? {
          ...set,
          items: listOf(set.items).map((row, position) => (position === parcel.itemIndex ? changeRow(row) : row)),
        }
      : set,
  );
  return { ...event, data: { ...event.data, detailSet } };
}

/** A copy that shares nothing with the original. */
export function copied<Value>(value: Value): Value {
  if (typeof value !== "object" || value === null) return value;
  if (Array.isArray(value)) return value.map(copied) as Value;
  return Object.fromEntries(Object.entries(value).map(([key, part]) => [key, copied(part)])) as Value;
}

/** The photos without the last one of this picture. */
export function withoutPhoto(photos: readonly PhotoRecord[], { src }: Pick<PhotoRecord, "src">): PhotoRecord[] {
  const last = photos.map((photo) => photo.src).lastIndexOf(src);
  return photos.filter((_, index) => index !== last);
}

/**
 * The photos with this picture marked as one that the server has. Its record is a new one also when it was marked
 * before: by that a page takes a photo that was sent again out of the selection.
 */
export const withArrived = (photos: readonly PhotoRecord[], picture: string): PhotoRecord[] =>
  photos.map((photo) => (photo.src === picture ? { ...photo, uploaded: true } : photo));
