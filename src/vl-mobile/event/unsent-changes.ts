import { type Path, sameValue, valueAt } from "form-model/path";
import { cellsOf, changedTable, itemsOf, recordAt, rowOf } from "../store/event-records";
import type { DetailRow, EventRecord, EventsState } from "../store/event-types";
import type { DetailSetFields } from "../store/settings-types";
import type { RootState } from "../store/state";

type Changes = Pick<EventsState, "unsentChanges">;

/**
 * Whether the worker changed this value of a report and no successful send has carried it yet. Such a value wins over
 * the record's; any other gives way, for the office may have changed the record since.
 */
export const isUnsent = ({ unsentChanges }: Changes, path: Path): boolean =>
  unsentChanges.some((known) => sameValue(known, path));

export const withChange = <Slice extends Changes>(events: Slice, path: Path): Slice =>
  isUnsent(events, path) ? events : { ...events, unsentChanges: [...events.unsentChanges, path] };

/** The path of a whole row, added or deleted. */
export const rowPath = (key: string, kind: string, rowId: string): Path => ["eventDetailForms", key, kind, rowId];

const isRowPath = (path: Path) => path.length === 4;

/** Where a column's value stands in the rows of a table. The appointments write "parcel" in any case. */
const placeOf = (column: string, kind: string, definitions: readonly DetailSetFields[] = []) => {
  const definition = definitions.find((set) => set.kind.toLowerCase() === kind.toLowerCase());
  return definition?.fields.findIndex(({ name }) => name === column) ?? -1;
};

/**
 * Lays the rows that the worker added or deleted, and the cells of the given columns that he changed, over a record's
 * new tables, as long as the server does not know of them.
 */
export function withUnsentRows(
  record: EventRecord,
  held: EventRecord,
  key: string,
  changes: readonly Path[],
  definitions?: readonly DetailSetFields[],
) {
  return changes.reduce((laidOver, path) => {
    const [, changedKey, kind, rowId, column] = path;
    const row = path.length > 3 && changedKey === key ? rowOf(held, kind, rowId) : undefined;
    if (!row) return laidOver;
    const change = (changed: (one: DetailRow) => Partial<DetailRow>) =>
      changedTable(laidOver, kind, (rows) => rows.map((one) => (one.id === rowId ? { ...one, ...changed(one) } : one)));
    if (!isRowPath(path)) {
      const place = placeOf(column, kind, definitions);
      return place < 0
        ? laidOver
        : change((one) => ({ values: Object.assign([...cellsOf(one)], { [place]: cellsOf(row)[place] }) }));
    }
    const isKnown = rowOf(laidOver, kind, rowId) !== undefined;
    // A deleted row that the tables lack needs no more deleting, and an added one that they have is there.
    if (isKnown !== Boolean(row.deleteAction)) return laidOver;
    return isKnown ? change(() => ({ deleteAction: true })) : changedTable(laidOver, kind, (rows) => [...rows, row]);
  }, record);
}

/**
 * The changes that an appointment document has carried. The worker may have gone on since it was made, or on another
 * slot of the appointment: a value that differs from the document's is still to be sent.
 */
export function carriedBy({ data, id }: EventRecord, state: RootState): Path[] {
  const { events, settings } = state;
  const carried = (path: Path) => {
    const [, key, kind, rowId, column] = path;
    const record = recordAt(events, key);
    if (record?.id !== id) return false;
    if (path.length === 3) {
      const item = itemsOf({ data }).find((one) => String(one.id) === kind);
      return !item || sameValue(item.value, valueAt(state, path));
    }
    const row = rowOf({ data }, kind, rowId);
    if (isRowPath(path))
      return row !== undefined && Boolean(row.deleteAction) === Boolean(rowOf(record, kind, rowId)?.deleteAction);
    const place = placeOf(column, kind, settings.detailSetFields);
    // The tables' form values do not survive a restart, but the record has them too.
    const held = valueAt(state, path) ?? cellsOf(rowOf(record, kind, rowId) ?? {})[place];
    return held === undefined || sameValue(cellsOf(row ?? {})[place], held);
  };
  return events.unsentChanges.filter(carried);
}
