import { readDateValue } from "bv-react-utils/date-value";
import { defineLastDateTimeRefresh, toStoreForm } from "./event-dates";
import { isMission } from "./event-records";
import type { EventRecord, EventsState } from "./event-types";
import type { SettingsState } from "./settings-types";
import type { RootState } from "./state";
import { steady } from "./steady";

/** "2024/03/05": how the dates of that day's records begin. */
const dayText = (day: unknown) => toStoreForm(readDateValue(day) ?? new Date()).slice(0, 10);

/** The entries that begin on a day, in the order of their start; today's when no day is given. */
export function recordsOfDay({ byId, idList }: Pick<EventsState, "byId" | "idList">, day: unknown): EventRecord[] {
  const text = dayText(day);
  return idList
    .map((key) => byId[key])
    .filter(({ start }) => start.startsWith(text))
    .sort((first, second) => Number(first.start > second.start) - Number(first.start < second.start));
}

/** Today's entries in order; in a demonstration, those of its day. */
export const selectEventsListFromState = steady(({ events, settings }: RootState) =>
  recordsOfDay(events, settings.demoDate),
);

/** The moment that the planning's age is told for: in a demonstration, the present time of its day. */
export const presentMoment = ({ demoMode, demoDate }: Pick<SettingsState, "demoMode" | "demoDate">) =>
  demoMode ? defineLastDateTimeRefresh(new Date(), demoDate) : new Date();

export const countMissions = (records: readonly EventRecord[]) => records.filter(isMission).length;

/** The appointments that wait for the worker's answer. */
export const fixedMissions = (records: readonly EventRecord[]) =>
  records.filter((record) => isMission(record) && record.status === "FIXED");

const mostDays = 31;

/** The days that the worker can see: milliseconds since 1970, each at the time of day of the first. */
export function planningDays({
  demoDate,
  planningDaysDepth = 0,
}: Pick<SettingsState, "demoDate" | "planningDaysDepth">) {
  const first = readDateValue(demoDate) ?? new Date();
  return Array.from({ length: Math.min(planningDaysDepth, mostDays) }, (_, index) => {
    const day = new Date(first);
    // A day has 23 or 25 hours when the clocks change.
    day.setDate(day.getDate() + index);
    return day.getTime();
  });
}

export const placeOfDay = (days: readonly number[], day: unknown) => days.map(dayText).indexOf(dayText(day));

const overStatuses = ["FINISHED", "CANCELLED", "REFUSED"];

export const isOver = ({ status }: EventRecord) => overStatuses.includes(status ?? "");

/**
 * Whether each of a day's records may be started. Only one appointment is under way at a time; where they must be done
 * in order, the last one before a record decides.
 */
export function startOrder(
  records: readonly EventRecord[],
  hasAnEventStarted: boolean,
  isChronological: boolean | undefined,
): boolean[] {
  let isPreviousOver = true;
  return records.map((record) => {
    const isFree = !hasAnEventStarted || record.status === "STARTED";
    const isNext = !isChronological || isPreviousOver;
    if (isMission(record)) isPreviousOver = !record.status || isOver(record);
    return isFree && isNext;
  });
}
