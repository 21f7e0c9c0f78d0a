import { readDateValue } from "./date-value";

/** Texts by key: a language's table, or a widget's own few texts. */
export type StringTable = Readonly<Partial<Record<string, string>>>;

/** The table's text for a key, empty when there is none. */
export function lookUp(table: StringTable | undefined, key: string): string {
  const text: unknown = table?.[key];
  // Any text may be asked for, and every record inherits a "constructor" that is no text.
  return typeof text === "string" ? text : "";
}

type LetterWriter<T> = (value: T, length: number, table: StringTable | undefined) => string;
/** What each letter of a pattern writes; a text stands for the pattern of that name. */
type Letters<T> = Readonly<Partial<Record<string, LetterWriter<T> | string>>>;

const filled = (value: number, length: number) => String(value).padStart(length, "0");
/** A number as clocks and calendars write it. */
export const twoDigits = (value: number | string) => String(value).padStart(2, "0");

const nameAt = (table: StringTable | undefined, list: string, index: number) =>
  lookUp(table, list).split("|")[index] ?? "";

function weekOfYear(date: Date): number {
  // A week belongs to the year of its Thursday.
  const thursday = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 3 - ((date.getDay() + 6) % 7));
  const days = Math.round((thursday.getTime() - new Date(thursday.getFullYear(), 0, 1).getTime()) / 86_400_000);
  return Math.floor(days / 7) + 1;
}

export const DATE_FORMATS: Letters<Date> = {
  y: (date, length) => (length < 3 ? String(date.getFullYear()).slice(-2) : filled(date.getFullYear(), length)),
  M: (date, length, table) =>
    length < 3
      ? filled(date.getMonth() + 1, length)
      : nameAt(table, length === 3 ? "date.abbrMonths" : "date.months", date.getMonth()),
  d: (date, length) => filled(date.getDate(), length),
  E: (date, length, table) => nameAt(table, length < 3 ? "date.abbrDays" : "date.days", date.getDay()),
  u: (date) => String(date.getDay()),
  w: (date) => String(weekOfYear(date)),
  a: (date, length, table) => lookUp(table, date.getHours() < 12 ? "date.AM" : "date.PM").padStart(length),
  H: (date, length) => filled(date.getHours(), length),
  h: (date, length) => filled(date.getHours() % 12 || 12, length),
  m: (date, length) => filled(date.getMinutes(), length),
  s: (date, length) => filled(date.getSeconds(), length),
  S: "short",
  T: "time.short",
};

const amount =
  (unit: number, cycle = Number.POSITIVE_INFINITY): LetterWriter<number> =>
  (seconds, length) =>
    filled(Math.floor(seconds / unit) % cycle, length);

const DURATION_FORMATS: Letters<number> = {
  s: amount(1, 60),
  m: amount(60, 60),
  H: amount(3600, 24),
  h: amount(3600),
  d: amount(86_400, 30),
  D: amount(86_400),
  M: amount(2_629_800, 12),
  y: amount(31_557_600),
};

/** The pattern of each message format when none is given; a number pattern may also be one of these names. */
export const DEFAULT_FORMATS = {
  date: "short",
  time: "short",
  duration: "%h:%mm:%ss",
  number: "###,###.###",
  integer: "###,###",
};

function write<T>(
  value: T,
  pattern: string,
  table: StringTable | undefined,
  root: string,
  letters: Letters<T>,
): string {
  return (lookUp(table, root + pattern) || pattern)
    .replace(/%(([A-Za-z])\2*)/g, (_field, run: string, letter: string) => {
      const meaning = letters[letter];
      if (typeof meaning === "function") return meaning(value, run.length, table);
      const name = meaning ?? (lookUp(table, root + letter) && letter);
      return name ? write(value, name, table, root, letters) : `?${letter}?`;
    })
    .replace(/\\(.)/g, "$1");
}

/** Writes a date by a pattern ("%dd/%MM/%yyyy") or by the name of one that the table holds ("short"). */
export function formatDate(
  date: Date,
  pattern?: string,
  table?: StringTable,
  root = "date.",
  letters: Letters<Date> = DATE_FORMATS,
): string {
  if (!(date instanceof Date)) return "Not a date!";
  return Number.isNaN(date.getTime()) ? "" : write(date, pattern || "short", table, root, letters);
}

/** Writes a date that is still in its stored form; one that cannot be read gives the empty text. */
export function formatDateValue(value: unknown, pattern: string, table?: StringTable): string {
  const date = readDateValue(value);
  return date ? formatDate(date, pattern, table) : "";
}

export const formatTime = (date: Date, pattern?: string, table?: StringTable) =>
  formatDate(date, pattern, table, "date.time.");

export function formatDuration(seconds: number, pattern?: string, table?: StringTable): string {
  if (!Number.isFinite(seconds)) return "Not a duration";
  return write(seconds, pattern || "short", table, "duration.", DURATION_FORMATS);
}

/** Reads a date of three numbers by its pattern; the names of months and days cannot be read. */
export function readDate(text: string, pattern?: string, table?: StringTable, root = "date."): Date | null {
  let format = pattern || "short";
  for (let named = lookUp(table, root + format); named; named = lookUp(table, root + format)) format = named;

  const fields = format.match(/%(\w)\1*/g) ?? [];
  const elements = text.split(/\W/);
  if (fields.length !== elements.length) {
    console.warn("Problem analyzing date", fields, elements);
    return null;
  }
  const numbers = new Map(fields.map((field, index) => [field[1], Number.parseInt(elements[index], 10)]));
  const [year, month, day] = ["y", "M", "d"].map((letter) => numbers.get(letter));
  return year && month && day ? new Date(year, month - 1, day) : null;
}

interface NumberSettings {
  prefix?: string;
  suffix?: string;
  minimumFractionDigits?: number;
  maximumFractionDigits?: number;
  percents?: boolean;
}

const FORMAT_NUMBER_CACHE = new Map<string, NumberSettings>();

export function parseNumberFormatString(pattern: string): NumberSettings {
  if (!pattern) return {};
  let settings = FORMAT_NUMBER_CACHE.get(pattern);
  if (!settings) {
    const parts = /^([^#0]*)(?:[#0][,0#]*)?(?:\.(0*)(#*))?([^#]*)/.exec(lookUp(DEFAULT_FORMATS, pattern) || pattern);
    const [, prefix = "", zeros = "", places = "", suffix = ""] = parts ?? [];
    settings = {
      prefix,
      suffix,
      minimumFractionDigits: zeros.length,
      maximumFractionDigits: zeros.length + places.length,
      percents: /[%﹪％]/.test(suffix),
    };
    FORMAT_NUMBER_CACHE.set(pattern, settings);
  }
  return settings;
}

/** Writes a number by a pattern ("##0.0#") with the decimal mark and grouping of a locale, the device's by default. */
export function formatNumber(value: number, pattern: string | NumberSettings = "", locale?: string): string {
  const settings = typeof pattern === "string" ? parseNumberFormatString(pattern) : pattern;
  const { prefix = "", suffix = "", percents, minimumFractionDigits, maximumFractionDigits } = settings;
  const text = (percents ? value * 100 : value).toLocaleString(locale, {
    useGrouping: true,
    minimumFractionDigits,
    maximumFractionDigits,
  });
  return prefix + text + suffix;
}

const TIME_OF_DAY = /^\s*(\d+)(?:\s*:(\d\d?))?(?:\s*:(\d\d?))?\s*(AM|PM)?.*$/;

export const isTimeString = (text: unknown): text is string =>
  typeof text === "string" && TIME_OF_DAY.test(text.toUpperCase());

/** A time of day as a number of hours ("10:30 PM" is 22.5), 0 when the text is none. */
export function parseTime(text: string | undefined): number {
  const fields = TIME_OF_DAY.exec((text ?? "").toUpperCase());
  if (!fields) return 0;
  const [hours, minutes, seconds] = fields.slice(1, 4).map((field) => Number(field ?? 0));
  const marker = fields[4];
  const hour = marker ? (hours === 12 ? 0 : hours) + (marker === "PM" ? 12 : 0) : hours;
  return hour + minutes / 60 + seconds / 3600;
}
