import { isDate, readDateValue } from "bv-react-utils/date-value";
import { formatDate, formatDateValue } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";

type FormattedDateTime = { date: string; time: string; day: string };

const datePattern = usedStrings.language === "fr" ? "%dd/%MM/%yyyy" : "%yyyy-%MM-%dd";

export const isDayClock = (timeFormat?: string) => timeFormat === "H_24" || timeFormat === "H24";

export const timePattern = (timeFormat?: string) => (isDayClock(timeFormat) ? "%HH:%mm" : "%h:%mm%a");

/** In the worker's language and time format. */
export function getFormattedDateTime(text: string | undefined, timeFormat?: string): FormattedDateTime {
  const value = readDateValue(text);
  if (!value) return { date: "", time: "", day: "" };
  return {
    date: formatDate(value, datePattern, usedStrings),
    time: formatDate(value, timePattern(timeFormat), usedStrings),
    day: formatDate(value, "%EEEE", usedStrings),
  };
}

/** A day in words. The pattern is for the languages that put the month first. */
export const writeDay = (value: unknown, pattern: string) =>
  formatDateValue(value, usedStrings.language === "fr" ? "%EE %dd %MMM %yyyy" : pattern, usedStrings);

/** A day in many words. */
export const longDate = (value: unknown) => formatDateValue(value, "%EEE %d %MMMM %yyyy", usedStrings);

/** A number with two digits at least, as texts for the server hold them. */
export const checkValue = <Value extends number | string>(value: Value): Value | string =>
  Number(value) < 10 && !(typeof value === "string" && value.length === 2) ? `0${value}` : value;

export function dateToJSON(date: unknown, withTime = false): string | undefined {
  if (!isDate(date)) return undefined;
  return formatDate(date, withTime ? "%yyyy-%MM-%ddT%HH:%mm:%ss" : "%yyyy-%MM-%dd");
}

/** The date's day with the present time of day. */
export const formatToJSONLocalDate = (date: Date): string =>
  `${formatDate(date, "%yyyy-%MM-%dd")}T${formatDate(new Date(), "%HH:%mm:%ss")}`;

const dayFirst = /^(0?[1-9]|[12]\d|3[01])([/.-])(0?[1-9]|1[0-2])\2(\d{4}|\d\d)$/;

/** Reads a date that somebody typed day first, or that a record holds; an unreadable one is an invalid date. */
export function validateDateString(text: unknown): Date {
  if (typeof text !== "string") return new Date(Number.NaN);
  const [, day, , month, year] = dayFirst.exec(text) ?? [];
  if (!day) return readDateValue(text) ?? new Date(Number.NaN);
  const century = year.length === 4 ? 0 : Number(year) < 70 ? 2000 : 1900;
  return new Date(century + Number(year), Number(month) - 1, Number(day));
}

/** Tells new rows apart: the demo day or today, and the present time. */
export function getTimeStampStr(demoDate?: string | Date | null): string {
  const now = new Date();
  const day = formatDate(readDateValue(demoDate) ?? now, "%dd%MM%yyyy");
  return `${day}_${now.getHours()}${now.getMinutes()}${now.getSeconds()}`;
}
