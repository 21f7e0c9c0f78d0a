import { momentOf, readDateValue } from "bv-react-utils/date-value";
import { formatDateValue } from "bv-react-utils/patterns";
import type { DetailSetFields } from "./settings-types";

/** The local date and time in wire form ("2024-03-05T08:07:09"); empty when there is no date to write. */
export const formatToJSONLocalDate = (value: unknown): string => formatDateValue(value, "%yyyy-%MM-%ddT%HH:%mm:%ss");

/** The local day ("2024-03-05"); empty without a date. */
export const dayOf = (value: unknown): string => formatToJSONLocalDate(value).slice(0, 10);

/** Turns a date-time text from wire form into store form ("2024/03/05 08:07:09"). */
export const formatTo = (text = ""): string => text.replaceAll("-", "/").replace("T", " ");

/** A date-time in any form as the records keep it; empty when there is none. */
export const toStoreForm = (value: unknown): string => formatTo(formatToJSONLocalDate(value));

/** The stamp of a refresh: the present time of day, on the demo date's day when there is one. */
export const defineLastDateTimeRefresh = (current: unknown, demo?: unknown): string =>
  formatTo((formatToJSONLocalDate(demo) || formatToJSONLocalDate(current)).slice(0, 11)) +
  formatToJSONLocalDate(current).slice(11);

/** The demo date's day and seconds at the hour and minute of a time. */
export function setDemoDate(demoDate: unknown, time: unknown): string {
  const [day, clock] = [formatToJSONLocalDate(demoDate), formatToJSONLocalDate(time)];
  return formatTo(day.slice(0, 11) + clock.slice(11, 16) + day.slice(16));
}

const hour = 3_600_000;

export function diffDays(start: unknown, end: unknown) {
  const difference = Math.abs(momentOf(end) - momentOf(start)) || 0;
  return {
    days: Math.floor(difference / (24 * hour)),
    dayRound: Math.round(difference / (24 * hour)),
    hours: Math.floor(difference / hour) % 24,
  };
}

/** The first and the last second of the day that lies so many days after a date-time. */
export function addDays(text: unknown, days = 0): { start: string; end: string } {
  const date = new Date(readDateValue(text) ?? Number.NaN);
  date.setDate(date.getDate() + days);
  const day = dayOf(date);
  return { start: `${day}T00:00:00`, end: `${day}T23:59:59` };
}

/** From a moment, else from now, to the end of the day so many days after today; without one, after that moment. */
export function defineDaysInterval(depth?: number, from?: unknown, today = from): { start: string; end: string } {
  const start = convertDay(readDateValue(from) ?? new Date());
  return { start, end: addDays(readDateValue(today) ?? start, depth).end };
}

export const convertDay = formatToJSONLocalDate;

export const hasSlash = (text: string, character = ""): boolean => text.includes(character);

/** The columns of the parcel table; the position of a name is the position of its value in a row. */
export function getSettingsFieldNames(detailSetFields?: readonly DetailSetFields[]): string[] {
  return detailSetFields?.find(({ kind }) => kind === "parcel")?.fields.map(({ name }) => name) ?? [];
}
