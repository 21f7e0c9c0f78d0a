/** Made for the first list that is sorted: it takes so long that the start would be felt to wait for it. */
let collator: Intl.Collator | undefined;

function compareLetters(first: string, second: string): number {
  collator ??= new Intl.Collator("fr", { sensitivity: "base", numeric: true });
  return collator.compare(first, second);
}

type Value = string | number | undefined;
type Comparison<Entry> = (first: Entry, second: Entry) => number;

const unordered = () => 0;

function valueAt(entry: unknown, names: string[]): unknown {
  return names.reduce<unknown>((record, name) => (record as Record<string, unknown> | null | undefined)?.[name], entry);
}

function readNumber(value: unknown): number | undefined {
  const number = typeof value === "string" && !value.trim() ? Number.NaN : Number(value ?? Number.NaN);
  return Number.isNaN(number) ? undefined : number;
}

/** An empty text is greater than every other. */
const compareTexts = (first: string, second: string) =>
  first && second ? compareLetters(first, second) : Number(!first) - Number(!second);

/** Orders by the value at a path of up to three names; entries without one come last in either order. */
function compareBy<Entry>(
  list: Entry[],
  path: string,
  order: string,
  read: (value: unknown) => unknown = (value) => value,
): Comparison<Entry> {
  const names = path.split(".");
  const direction = { ascending: 1, descending: -1 }[order];
  if (!direction || names.length > 3) return unordered;
  const valueIn = (entry: Entry) => read(valueAt(entry, names));
  // One number makes it a list of numbers: comparing some pairs as texts and some as numbers gives no order.
  const isNumeric = list.some((entry) => typeof valueIn(entry) === "number");
  const keyOf = (entry: Entry): Value => {
    const value = valueIn(entry);
    if (isNumeric) return readNumber(value);
    return typeof value === "string" ? value : undefined;
  };
  return (first, second) => {
    const [a, b] = [keyOf(first), keyOf(second)];
    if (a === undefined || b === undefined) return Number(a === undefined) - Number(b === undefined);
    return direction * (isNumeric ? Number(a) - Number(b) : compareTexts(String(a), String(b)));
  };
}

/** Reorders the list itself. */
export function sortList<Entry>(list: Entry[], path: string, order: string): Entry[];
export function sortList(list: unknown, path: string, order: string): unknown[];
export function sortList(list: unknown, path: string, order: string): unknown[] {
  return Array.isArray(list) ? list.sort(compareBy(list, path, order)) : [];
}

/** The day of a stored date-time. */
const dayOnly = (value: unknown) =>
  typeof value === "string" && /^[^ ]* [^ ]*$/.test(value) ? value.split(" ")[0] : value;
/** The first of a colleague's jobs. */
const firstOf = (value: unknown) => (Array.isArray(value) ? (value[0] ?? "") : value);

/** `sortList`, where a second key breaks the ties of a two-name first one in ascending order. */
export function sortListFunction<Entry>(list: Entry[], path: string, secondPath: string, order: string): Entry[];
export function sortListFunction(list: unknown, path: string, secondPath: string, order: string): unknown[];
export function sortListFunction(list: unknown, path: string, secondPath: string, order: string): unknown[] {
  if (!Array.isArray(list)) return [];
  if (order !== "ascending") return sortList(list, path, order);
  const readers: Record<number, (value: unknown) => unknown> = { 1: dayOnly, 2: firstOf };
  const depth = path.split(".").length;
  const byFirst = compareBy(list, path, order, depth === 1 ? dayOnly : undefined);
  const bySecond = depth === 2 ? compareBy(list, secondPath, order, readers[secondPath.split(".").length]) : unordered;
  return list.sort((first, second) => byFirst(first, second) || bySecond(first, second));
}

/** The entries whose text holds the search text; none as long as nothing is searched. */
export function filterList<Entry>(list: readonly Entry[], field: string, search?: string): Entry[] {
  if (!search) return [];
  const text = search.toLowerCase();
  return list.filter((entry) => {
    const value = (entry as Record<string, unknown>)[field];
    return typeof value === "string" && value.toLowerCase().includes(text);
  });
}
