/*
 * Decides which table rows pass a set of filters, and works out footer totals and colours for
 * rows. Filtering and colouring both go through matchFilter, which reads a cell, brings it and the
 * wanted value to one comparable form by the column's type, and hands the two to a test chosen by
 * operator. Footers read the cells on their own path and take no account of filters. Filtering
 * returns a new list, but colouring writes into the row objects it is given.
 */
import { readDateValue } from "./date-value";
import { isTimeString, parseTime } from "./format";
import type { TableColumn, TableRow } from "./table-types";

interface ColumnFilter {
  /** The column's key; "hidden_" before it filters by the hidden column's type and functions. */
  column: string;
  operator: string;
  /**
   * For the "days" operators this is a number of days counted from today, not a date.
   */
  value?: unknown;
  disabled?: boolean;
}

interface ColoringRule {
  isActivated?: boolean;
  /** All must pass; none, and the rule is for every row. */
  filters?: readonly ColumnFilter[];
  color: string;
}

type ColumnMap = Readonly<
  Record<
    string,
    Partial<Pick<TableColumn, "name" | "type" | "values" | "formatter" | "bruteValue" | "parser" | "separator">>
  >
>;

/** The value at a path of which one part may be an index: "a.b[2].c". */
export function access(row: TableRow, path: string): unknown {
  // Only the first bracket is turned into a dotted part: "a.b[2].c" becomes "a.b.2.c".
  const names = path.replace(/\[(.*?)\]/, ".$1").split(".");
  return names.reduce<TableRow | undefined>((value, name) => value?.[name] ?? undefined, row);
}

// Compared as they are: the column's type has made the two values alike.
// biome-ignore lint/suspicious/noExplicitAny: numbers, texts or lists
type Test = (cell: any, wanted: any, separator?: string) => boolean;

/**
 * Null, 0, NaN and the empty text all count as the same value here, so two number cells that
 * cannot be read are equal although NaN never equals itself.
 */
const equals: Test = (cell, wanted) => (cell || "") === (wanted || "");
const holds: Test = (list, value) => Boolean(list?.includes?.(value));
const contains: Test = (cell, wanted) => wanted != null && holds(cell, wanted);
/**
 * Without the null check an empty cell would compare as 0 and pass "at most 5".
 */
const atMost: Test = (cell, wanted) => cell != null && cell <= wanted;
const atLeast: Test = (cell, wanted) => cell != null && cell >= wanted;

const operators: Record<string, Test> = {
  equals,
  daysequals: equals,
  daysminusequals: equals,
  notequals: (cell, wanted) => !equals(cell, wanted),
  contains,
  notcontains: (cell, wanted) => !contains(cell, wanted),
  start: (cell, wanted) => cell != null && String(cell).startsWith(wanted),
  end: (cell, wanted) => cell != null && String(cell).endsWith(wanted),
  lt: (cell, wanted) => cell != null && cell < wanted,
  gt: (cell, wanted) => cell != null && cell > wanted,
  le: atMost,
  daysle: atMost,
  daysminusle: atMost,
  ge: atLeast,
  daysge: atLeast,
  daysminusge: atLeast,
  // With a separator the cell is itself a list in one text: "a;b" split at ";" passes when either
  // part is among the wanted values.
  among: (cell, wanted, separator) =>
    separator
      ? Boolean(cell) &&
        String(cell)
          .split(separator)
          .some((part) => holds(wanted, part))
      : holds(wanted, cell),
};

const wholeNumber = (value: unknown) => Number.parseInt(String(value), 10);

/**
 * Counting in calendar days lets Date roll over months and keeps midnight right when a day has 23
 * or 25 hours: day 1 of March less 1 is the last of February.
 */
const midnight = (date: Date, days = 0) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days).getTime();

/**
 * A Date keeps its time of day, while a stored value is cut to midnight. An unreadable one gives
 * NaN, which fails every "less" or "greater" test.
 */
function dayValue(value: unknown) {
  if (value instanceof Date) return value.getTime();
  const date = readDateValue(value);
  return date ? midnight(date) : Number.NaN;
}

function wantedDay(operator: string, value: unknown) {
  // "daysminusle" with 7 gives the midnight seven days ago; "daysle" with 7 gives the one seven
  // days ahead.
  if (operator.includes("days"))
    return midnight(new Date(), wholeNumber(value) * (operator.includes("minus") ? -1 : 1));
  return value == null ? Date.now() : dayValue(value);
}

const lowerCase = (value: unknown) => (value ? String(value).toLowerCase() : "");

const isEmpty = (value: unknown) =>
  value === null || (typeof value === "string" && !value.trim()) || (Array.isArray(value) && !value.length);

/**
 * A disabled filter passes every row, but one that names an unknown column passes none.
 */
export function matchFilter(row: TableRow, filter: ColumnFilter, columns: ColumnMap): boolean {
  const { operator, disabled } = filter;
  if (disabled) return true;
  const column = columns[filter.column];
  if (!column) return false;
  const key = filter.column.includes("hidden_") ? filter.column.slice("hidden_".length) : filter.column;

  const wanted = column.parser ? column.parser(filter.value) : filter.value;
  // The column's raw value goes before its formatted one, and the plain cell comes last. Undefined
  // becomes null here, and isEmpty and the tests below count on that.
  const cell = (column.bruteValue ?? column.formatter ?? (() => access(row, key))).call(column, row) ?? null;
  // Emptiness is settled before the conversions by type, which would turn null into an empty text
  // or NaN.
  if (operator === "empty") return isEmpty(cell);
  if (operator === "notEmpty") return !isEmpty(cell);

  // An unknown operator lets the row through; the own-key check keeps names such as "constructor"
  // from finding an inherited function.
  const test = Object.hasOwn(operators, operator) ? operators[operator] : () => true;
  switch (column.type) {
    case "number":
      // Fractions are dropped on both sides, so 12.9 equals 12.
      return test(wholeNumber(cell), wholeNumber(wanted));
    case "date":
      return test(cell === null ? null : dayValue(cell), wantedDay(operator, wanted));
    case "time":
      // A cell that is no time fails whatever the operator, "notequals" included.
      return isTimeString(cell) && test(parseTime(cell), parseTime(wanted as string));
    case "text":
      return test(lowerCase(cell), lowerCase(wanted));
    default:
      return test(cell, wanted, (columns[key] ?? column).separator);
  }
}

export function filterData<Row extends TableRow>(
  rows: readonly Row[],
  filters: readonly ColumnFilter[],
  columns: ColumnMap,
): Row[] {
  return rows.filter((row) => filters.every((filter) => matchFilter(row, filter, columns)));
}

const aggregates: Record<string, (numbers: number[]) => number> = {
  sum: (numbers) => numbers.reduce((total, number) => total + number, 0),
  // Reducing without a start value throws on an empty list; footerValue returns "-" before that
  // can happen.
  min: (numbers) => numbers.reduce((a, b) => Math.min(a, b)),
  max: (numbers) => numbers.reduce((a, b) => Math.max(a, b)),
  average: (numbers) => Math.round((aggregates.sum(numbers) / numbers.length) * 100) / 100,
  median: (numbers) => {
    const sorted = [...numbers].sort((a, b) => a - b);
    const half = sorted.length / 2;
    // An odd count meets the same middle element twice, an even one its two neighbours: for 1, 2,
    // 3, 10 half is 2, so items 1 and 2 give 2.5.
    return Math.round(((sorted[Math.ceil(half) - 1] + sorted[Math.floor(half)]) / 2) * 100) / 100;
  },
};

// 0.29 * 100 is a little less than 29.
const cut = (value: number) => Math.trunc(Number((value * 100).toFixed(6))) / 100;

function footerValue({ footer = "", convert, key }: TableColumn, rows: readonly TableRow[]): string {
  const numbers = rows
    .map((row) => Number.parseFloat(String(convert ? convert(row) || undefined : access(row, key))))
    .filter((number) => !Number.isNaN(number));
  if (!numbers.length) return "-";
  // A footer that names no aggregate is shown as it stands.
  return Object.hasOwn(aggregates, footer) ? String(cut(aggregates[footer](numbers))) : footer;
}

function footerText(column: TableColumn, rows: readonly TableRow[]): string {
  if (column.type !== "number" && column.type !== "percent") return column.footer ?? "";
  const selected = rows.filter((row) => row.isSelected === true);
  const unit = column.type === "percent" ? "%" : "";
  // The selected rows' value comes first, as in "5% / 20%". It is left out when it is "-", while
  // the value over all rows stays even then.
  return [footerValue(column, selected), footerValue(column, rows)]
    .filter((value, index) => index || value !== "-")
    .map((value) => (value === "-" ? value : value + unit))
    .join(" / ");
}

/** The footers of the columns that ask for one, over the selected rows and over all, or null when none asks. */
export function getFooter(columns: readonly TableColumn[], rows: readonly TableRow[]): Record<string, string> | null {
  const footers = columns
    .filter((column) => column.footer)
    .map((column) => {
      const text = footerText(column, rows);
      return [column.key, column.unitSuffix && text !== "-" ? `${text} ${column.unitSuffix}` : text];
    });
  return footers.length ? Object.fromEntries(footers) : null;
}

/** "#333333" on a light background, "#FFFFFF" on a dark one. */
export function adaptColorFromBackground(color: string, threshold = 127.5): string {
  const channels = /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(color);
  if (!channels) return "#FFFFFF";
  const [red, green, blue] = channels.slice(1).map((channel) => Number.parseInt(channel, 16));
  // Weights the channels by how bright they look: "#FF0000" gives about 139 and takes dark text,
  // "#0000FF" about 86 and takes white.
  return Math.sqrt(0.299 * red ** 2 + 0.587 * green ** 2 + 0.114 * blue ** 2) > threshold ? "#333333" : "#FFFFFF";
}

/** Gives each row the colour of the first active rule that it passes; tells whether any row's colour has changed. */
export function manageSyntaxColoring(
  rows: readonly TableRow[],
  isMapInteractive: boolean,
  rules: readonly ColoringRule[] | undefined,
  columns: readonly TableColumn[],
  _datePattern?: string,
  highlighted?: { id: number } | null,
): boolean {
  // Parser and separator are not carried over, so a rule's value is compared as it was given.
  const columnMap: ColumnMap = Object.fromEntries(
    columns.map(({ key, name, type, values = [], formatter, bruteValue }) => [
      key,
      { name, type, values, formatter, bruteValue },
    ]),
  );
  let hasChanged = false;
  for (const row of rows) {
    const former = row.backgroundColor;
    const rule = rules?.find(
      ({ isActivated, filters = [] }) => isActivated && filters.every((filter) => matchFilter(row, filter, columnMap)),
    );
    // Cleared first, so that a row that no longer passes any rule loses its old colour.
    delete row.backgroundColor;
    delete row.adaptedColor;
    if (rule) Object.assign(row, { backgroundColor: rule.color, adaptedColor: adaptColorFromBackground(rule.color) });
    // Undefined leaves the opacity alone, while null sets it to false on each row.
    if (isMapInteractive && highlighted !== undefined)
      row.opacity = highlighted !== null && Math.abs(highlighted.id) === row.id;
    hasChanged ||= row.backgroundColor !== former;
  }
  return hasChanged;
}
