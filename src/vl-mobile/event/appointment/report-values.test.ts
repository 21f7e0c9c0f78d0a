/*
 * Checks which value of a report is kept, the record's own or the entered one, and when mandatory
 * fields and cells count as filled. The first table sends each case through a report field and
 * through a table cell, so both have to follow the same rule. The other two cover the validation
 * of fields and of table rows.
 */
import { expect, test } from "vitest";
import { itemsOf, rowsOf } from "../../store/event-records";
import type { EventRecord } from "../../store/event-types";
import {
  getDetailValueForm,
  getValueForm,
  validateMandatoryDataItems,
  validateMandatoryDetailItems,
} from "./report-values";

/**
 * The status STARTED makes onStartHandling the deciding field, which is the one that item sets
 * below.
 */
const record = (data: EventRecord["data"], status = "STARTED") =>
  ({ id: "A", type: "MISSION", start: "", end: "", status, data }) as EventRecord;

/**
 * Entered values are keyed by column name, cells by position: heat is the second column and
 * therefore cell 1 of a row.
 */
const readings = {
  kind: "readings",
  displayMode: "table",
  fields: [
    { name: "room", label: "", datatype: "filler" },
    { name: "heat", label: "", datatype: "quantity", access: "mandatory" },
  ],
};

// An entry wins if the worker changed it, or if the record's value is empty and the entry is not.
// Clearing a field therefore needs the change: the empty text replaces "office" in the fifth case
// but not null in the last. An undefined entry never wins.
test.each([
  { own: "office", entered: "worker", isChanged: true, sent: "worker" },
  { own: "office", entered: "worker", isChanged: false, sent: "office" },
  { own: "", entered: "2026-01-05", isChanged: false, sent: "2026-01-05" },
  { own: "office", entered: undefined, isChanged: true, sent: "office" },
  { own: "office", entered: "", isChanged: true, sent: "" },
  { own: null, entered: "", isChanged: false, sent: null },
])("$own with $entered in the form, changed by the worker: $isChanged", ({ own, entered, isChanged, sent }) => {
  const changed = () => isChanged;
  const filled = getValueForm({ 7: entered }, record({ dataItem: [{ id: "7", value: own }] }), "A", changed);
  expect(itemsOf(filled)[0].value).toBe(sent);
  // The third cell has no column in the definition and must come through untouched, as must
  // "Hall", for which nothing was entered.
  const rows = { detailSet: [{ kind: "readings", items: [{ id: "r", values: ["Hall", own, "beyond"] }] }] };
  const forms = { A: { readings: { r: { heat: entered } } } };
  const table = getDetailValueForm(forms, record(rows), "A", [readings], changed);
  expect(rowsOf(table, "readings")[0].values).toEqual(["Hall", sent, "beyond"]);
});

/**
 * The mixed case of the default also covers that the handling is compared in upper case.
 */
const item = (type: string, handling = "Mandatory") => ({ id: "7", type, onStartHandling: handling });

// Undefined values mean that the fields were never shown, which passes; an empty form does not.
// The text "0" counts as filled, an unticked mandatory check box does not.
test.each([
  { data: item("text"), values: undefined, filled: true },
  { data: item("text"), values: {}, filled: false },
  { data: item("text"), values: { 7: "0" }, filled: true },
  { data: item("checkbox"), values: { 7: false }, filled: false },
  { data: item("text", "WRITABLE"), values: {}, filled: true },
  { data: item("barcode"), values: {}, filled: true },
])("the field $data with $values is filled: $filled", ({ data, values, filled }) =>
  expect(validateMandatoryDataItems(record({ dataItem: [data] }), values)).toBe(filled),
);

// The form holds an empty heat for row r each time. Only the first case has that row undeleted in
// the record, so only there does the gap count.
test.each([
  { row: { id: "r", values: [] }, filled: false },
  { row: { id: "r", values: [], deleteAction: true }, filled: true },
  { row: { id: "another", values: [] }, filled: true },
])("an empty mandatory cell with the record's row $row", ({ row, filled }) => {
  const shown = record({ detailSet: [{ kind: "readings", items: [row] }] });
  const forms = { A: { readings: { r: { heat: "" } } } };
  expect(validateMandatoryDetailItems(shown, "A", forms, { detailSetFields: [readings] })).toBe(filled);
});
