import { getTimeStampStr } from "../../components/base-components";
import { recordAt, rowsOf } from "../../store/event-records";
import type { DetailRow, FormValues } from "../../store/event-types";
import type { DetailColumn } from "../../store/settings-types";
import type { Thunk } from "../../store/state";
import { addDetailRow } from "../event-actions";

/** What the tables of one record have in common; texts, so that a table is not drawn again without need. */
export interface TableParams {
  /** The key of the record. */
  entityId: string;
  demoDate?: string;
  timeFormat?: string;
}

/** What the cells of a table hold, by row and column. A row has values once it was shown. */
export type TableValues = Readonly<Partial<Record<string, FormValues>>>;

/** An id that no row has yet: two may be added within a second. */
export function newRowId(entityId: string, rows: readonly DetailRow[], demoDate?: string): string {
  const [day, time] = getTimeStampStr(demoDate).split("_");
  const idAt = (digits: string | number) => `${entityId}_Detail_${day}_${digits}`;
  let id = idAt(time);
  for (let later = Number(time) + 1; rows.some((row) => row.id === id); later++) id = idAt(later);
  return id;
}

/** Adds an empty row with these values to a table of a record. */
export const addRow =
  ({ entityId, demoDate }: TableParams, kind: string, values: unknown[]): Thunk =>
  (dispatch, getState) => {
    const record = recordAt(getState().events, entityId);
    const rows = record ? rowsOf(record, kind) : [];
    dispatch(addDetailRow(entityId, kind, { id: newRowId(entityId, rows, demoDate), isActive: true, values }));
  };

/** Judges the rows of a step: whether all are done, and whether their mandatory fields are filled. */
export function validateItems(
  fields: readonly DetailColumn[],
  items: readonly DetailRow[],
  values: TableValues = {},
): { isValidated: boolean; isMandatoryFilled: boolean; validatedItems: DetailRow[] } {
  const mandatory = fields.filter(({ access }) => access === "mandatory");
  const judged = items.filter(({ id, deleteAction }) => !deleteAction && values[id]);
  const validatedItems = judged.filter(({ id }) => values[id]?.["realised"]);
  return {
    isValidated: validatedItems.length === judged.length,
    isMandatoryFilled: judged.every(({ id }) => mandatory.every(({ name }) => values[id]?.[name])),
    validatedItems,
  };
}
