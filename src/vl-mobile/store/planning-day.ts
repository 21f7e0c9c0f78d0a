import { momentOf, readDateValue } from "bv-react-utils/date-value";
import { addDays, dayOf, diffDays, toStoreForm } from "./event-dates";
import { isMission, recordKey, visitsOf } from "./event-records";
import type { EventRecord, EventsState } from "./event-types";
import type { SettingsState } from "./settings-types";
import type { RootState } from "./state";
import { steady } from "./steady";
import { type Clock, dayOfDemo, presentDay, tourDayOf } from "./today";
import { isFinished, isUnderWay } from "./visits";

/** "2024/03/05": how the dates of that day's records begin. */
const dayText = (day: unknown) => toStoreForm(readDateValue(day) ?? new Date()).slice(0, 10);

type Records = Pick<EventsState, "byId" | "idList">;

const beginsOn = (text: string, { start }: EventRecord) => start.startsWith(text);

const recordsThat = (isMeant: (record: EventRecord) => boolean, { byId, idList }: Records): EventRecord[] =>
  idList
    .map((key) => byId[key])
    .filter(isMeant)
    .sort((first, second) => Number(first.start > second.start) - Number(first.start < second.start));

/** The entries that begin on a day, in the order of their start; today's when no day is given. */
export function recordsOfDay(events: Records, day: unknown) {
  const text = dayText(day);
  return recordsThat((record) => beginsOn(text, record), events);
}

const overStatuses = ["FINISHED", "CANCELLED", "REFUSED"];

export const isOver = ({ status }: EventRecord) => overStatuses.includes(status ?? "");

const hour = 3_600_000;
const timeOf = (value: unknown) => momentOf(value) || 0;

/** Whether an appointment that was planned to begin before midnight still goes on. */
function isOfNight(record: EventRecord, now: number): boolean {
  if (!isMission(record) || isOver(record) || isFinished(record)) return false;
  const [start, end] = [record.start, record.end].map(timeOf);
  const begun = isUnderWay(record) ? timeOf(record.achievement?.startAchievedDate) : 0;
  return end - start < 12 * hour && Math.max(end, begun) > now - 4 * hour;
}

/**
 * Tells which entries count as today's: those that are planned to begin today, and the night's appointments. A
 * demonstration has its day only.
 */
export function isOfToday(clock: Clock): (record: EventRecord) => boolean {
  const today = dayText(presentDay(clock));
  const now = Date.now();
  return (record) => beginsOn(today, record) || (!dayOfDemo(clock) && record.start < today && isOfNight(record, now));
}

/** The entries that count as today's, in the order of their start. */
export const recordsOfToday = (events: Records, settings: Clock) => recordsThat(isOfToday(settings), events);

export const selectEventsListFromState = steady(({ events, settings }: RootState) => recordsOfToday(events, settings));

/** Today's date and the keys of its entries: differs whenever screens must look at the clock again. */
export const todaysKeys = (state: Pick<RootState, "events" | "settings">): string =>
  [dayOf(presentDay(state.settings)), ...recordsOfToday(state.events, state.settings).map(recordKey)].join();

/** The record of an appointment: of its slots that count as today's the one under way, else the first, else any first. */
export function findAppointment(events: Records, eventId: string, clock: Clock = {}): EventRecord | undefined {
  const records = visitsOf(events, eventId);
  const ofToday = records.filter(isOfToday(clock));
  return ofToday.find(isUnderWay) ?? ofToday[0] ?? records[0];
}

export const countMissions = (records: readonly EventRecord[]) => records.filter(isMission).length;

/** The appointments that wait for the worker's answer. */
export const fixedMissions = (records: readonly EventRecord[]) =>
  records.filter((record) => isMission(record) && record.status === "FIXED");

const mostDays = 31;

/**
 * When the planning begins: at the login or the moment of the demonstration, or earlier with a visit that is under way
 * since another day, or after a login in the night with the day whose tour goes on.
 */
export function planningStart({ byId, idList }: Records, settings: Clock): Date {
  const login = readDateValue(settings.demoDate) ?? new Date();
  if (dayOfDemo(settings)) return login;
  const started = idList.filter((key) => isUnderWay(byId[key])).map((key) => readDateValue(byId[key].start) ?? login);
  const today = readDateValue(tourDayOf(new Date())) ?? login;
  const earlier = [today, ...started].filter((start) => dayOf(start) < dayOf(login));
  return new Date(Math.min(Number(login), ...earlier.map(Number)));
}

/**
 * The days that the worker can see, from the planning's first on and always as many from today on: milliseconds since
 * 1970, each at the time of day of the first.
 */
export function planningDays(events: Records, settings: Clock & Pick<SettingsState, "planningDaysDepth">) {
  const { planningDaysDepth } = settings;
  if (!planningDaysDepth) return [];
  const first = planningStart(events, settings);
  const { dayRound: passed } = diffDays(addDays(first).start, addDays(presentDay(settings)).start);
  return Array.from({ length: passed + Math.min(planningDaysDepth, mostDays) }, (_, index) => {
    const day = new Date(first);
    // A day has 23 or 25 hours when the clocks change.
    day.setDate(day.getDate() + index);
    return day.getTime();
  });
}

/** The day that the planning shows, as `planningDays` has it: the one that the worker has chosen today, else today. */
export function shownDay({ events, planning, settings }: Pick<RootState, "events" | "planning" | "settings">): number {
  const today = presentDay(settings);
  const first = planningStart(events, settings);
  const inPlanning = (day: Date) => new Date(first).setFullYear(day.getFullYear(), day.getMonth(), day.getDate());
  const chosen = planning.chosenOn === dayOf(today) ? inPlanning(new Date(planning.day ?? 0)) : 0;
  // A session that was opened again since may begin later.
  return chosen < first.getTime() ? inPlanning(today) : chosen;
}

export const placeOfDay = (days: readonly number[], day: unknown) => days.map(dayText).indexOf(dayText(day));

/** What the worker goes to now: the first appointment that is not over. */
export const nextMission = (records: readonly EventRecord[]) =>
  records.find((record) => isMission(record) && !isOver(record));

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
    const isFree = !hasAnEventStarted || isUnderWay(record);
    const isNext = !isChronological || isPreviousOver;
    if (isMission(record)) isPreviousOver = !record.status || isOver(record);
    return isFree && isNext;
  });
}
