import { type Path, valueAt } from "form-model/path";
import { cellsOf, itemsOf, rowOf, tablesOf } from "../../store/event-records";
import type { DataItem, DetailRow, EventDetailForms, EventRecord, FormValues } from "../../store/event-types";
import { listOf } from "../../store/list-of";
import type { DetailColumn, DetailSetFields, SettingsState } from "../../store/settings-types";

/** Appointment status -> the field of a report item that tells how it is handled then. */
export const dataItemHandling: Readonly<
  Partial<Record<string, "standardHandling" | "onStartHandling" | "onEndHandling">>
> = {
  FIXED: "standardHandling",
  ACCEPTED: "standardHandling",
  STARTED: "onStartHandling",
  FINISHED: "onEndHandling",
};

const handlings: Readonly<Partial<Record<string, { class: string; readOnly: boolean; mandatory: boolean }>>> = {
  READONLY: { class: "ui-field-contain field-disabled", readOnly: true, mandatory: false },
  WRITABLE: { class: "ui-field-contain", readOnly: false, mandatory: false },
  MANDATORY: { class: "ui-field-contain field-required", readOnly: false, mandatory: true },
};
const masked = { class: "ui-field-contain vlm-masked-field", readOnly: false, mandatory: false };

/** How a report item is handled while its appointment has this status. */
export function getHandlingMode(item: DataItem, status = "") {
  const field = dataItemHandling[status];
  return (field && handlings[String(item[field] ?? "").toUpperCase()]) || masked;
}

/** Whether a check box of the report is ticked. The server holds texts, the forms hold flags. */
export const isTicked = (value: unknown): boolean => /^(true|1)$/i.test(String(value ?? ""));

/** How a field is marked that lacks its mandatory value. */
export const missingMark = (isCheckbox: boolean) =>
  isCheckbox ? "field-required-toggle-checkbox" : "field-required-border";

export interface ReportOption {
  value: string;
  label?: string;
  labelId?: string;
}

/** The entries of a list field. Each can be left empty: it would show its first entry while it holds none. */
export function toOptions(possibleValues?: DetailColumn["possibleValues"]): ReportOption[] {
  const options = listOf<string | Record<string, unknown>>(possibleValues?.value).map((entry) =>
    typeof entry === "object" ? (entry as unknown as ReportOption) : { value: entry, label: entry },
  );
  return options.some(({ value }) => value === "")
    ? options
    : [...options, { value: "", labelId: "appli.chooseValue" }];
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === "";

/** Whether the worker changed the value at a path and no successful send has carried it yet. */
type IsChanged = (path: Path) => boolean;

/**
 * Fields write what they start with into the forms, and the office may have changed the record since: only what the
 * worker entered goes before the record's own value.
 */
const merged = (own: unknown, entered: unknown, isChanged: () => boolean) =>
  entered !== undefined && ((isEmpty(own) && !isEmpty(entered)) || isChanged()) ? entered : own;

/** The record with what was entered into the fields of its report. */
export function getValueForm(
  values: FormValues | undefined,
  record: EventRecord,
  key: string,
  isChanged: IsChanged,
): EventRecord {
  if (!values || !record.data?.dataItem) return record;
  const dataItem = itemsOf(record).map((item) => {
    const id = String(item.id);
    const value = merged(item.value, valueAt(values, [id]), () => isChanged(["eventForms", key, id]));
    return { ...item, value };
  });
  return { ...record, data: { ...record.data, dataItem } };
}

/** The record with what was entered into those tables of its report that are defined here. */
export function getDetailValueForm(
  forms: EventDetailForms,
  record: EventRecord,
  key: string,
  definitions: readonly DetailSetFields[],
  isChanged: IsChanged,
): EventRecord {
  const changeRow = (row: DetailRow, { kind, fields }: DetailSetFields): DetailRow => {
    const entered = valueAt(forms, [key, kind, row.id]);
    if (!entered) return row;
    const values = [...cellsOf(row)];
    for (const [position, { name }] of fields.entries())
      values[position] = merged(values[position], valueAt(entered, [name]), () =>
        isChanged(["eventDetailForms", key, kind, row.id, name]),
      );
    return { ...row, values };
  };
  if (!record.data?.detailSet) return record;
  const detailSet = tablesOf(record).map((set) => {
    const definition = definitions.find(({ kind }) => kind === set.kind);
    return definition && set.items
      ? { ...set, items: listOf(set.items).map((row) => changeRow(row, definition)) }
      : set;
  });
  return { ...record, data: { ...record.data, detailSet } };
}

/** A bar code has no field, so nobody could ever enter it. */
export const hasField = ({ type }: DataItem) => type?.toUpperCase() !== "BARCODE";

/** Whether every mandatory field of the report is filled. Fields that were never shown count as filled. */
export const validateMandatoryDataItems = (record: EventRecord, values?: FormValues): boolean =>
  !values ||
  itemsOf(record).every(
    (item) =>
      !hasField(item) || !getHandlingMode(item, record.status).mandatory || Boolean(valueAt(values, [String(item.id)])),
  );

/** The same for the tables. The forms may still hold rows that the record has lost or that the worker has deleted. */
export function validateMandatoryDetailItems(
  record: EventRecord,
  key: string,
  forms: EventDetailForms,
  { detailSetFields = [] }: Pick<SettingsState, "detailSetFields">,
): boolean {
  return detailSetFields
    .filter(({ displayMode }) => displayMode === "table")
    .every(({ kind, fields }) => {
      const mandatory = fields.filter(({ access }) => access === "mandatory");
      return Object.entries(forms[key]?.[kind] ?? {}).every(([rowId, values]) => {
        const row = rowOf(record, kind, rowId);
        return !row || row.deleteAction || mandatory.every(({ name }) => values?.[name]);
      });
    });
}
