import { formatTo, setDemoDate, toStoreForm } from "../store/event-dates";
import type { Achievement, EventRecord } from "../store/event-types";

const achievementInStoreForm = (achievement: Achievement): Achievement => ({
  ...achievement,
  startAchievedDate: formatTo(achievement.startAchievedDate),
  endAchievedDate: formatTo(achievement.endAchievedDate),
});

/** The record with its dates as the store has them; the server writes them in another form. */
export const inStoreForm = (record: EventRecord): EventRecord => ({
  ...record,
  start: formatTo(record.start),
  end: formatTo(record.end),
  ...(record.startDay && { startDay: formatTo(record.startDay) }),
  ...(record.endDay && { endDay: formatTo(record.endDay) }),
  ...(record.achievement && { achievement: achievementInStoreForm(record.achievement) }),
});

/**
 * The day that a picked time of the end means: that of the present end or, where it is still to come there, of the start,
 * for the end of a visit may have been forgotten until the next day.
 */
export function dayOfEnd(time: unknown, { startAchievedDate = "", endAchievedDate }: Achievement): unknown {
  const day = endAchievedDate || new Date();
  // Nobody picks seconds.
  const minuteOf = (text: string) => text.slice(0, 16);
  const isToCome = minuteOf(setDemoDate(day, time)) > minuteOf(toStoreForm(new Date()));
  const isAfterStart = minuteOf(setDemoDate(startAchievedDate, time)) >= minuteOf(startAchievedDate);
  return startAchievedDate && isToCome && isAfterStart ? startAchievedDate : day;
}

const timesOfStart = ["startAchievedDate", "startPosition"] as const;
const timesReached: Readonly<Partial<Record<string, readonly (keyof Achievement)[]>>> = {
  STARTED: timesOfStart,
  FINISHED: [...timesOfStart, "endAchievedDate", "endPosition"],
};

/** The times and positions that belong to the record's status, those that it lacks as the server knows them. */
function timesOf({ status = "", achievement }: EventRecord, { achievement: known }: EventRecord): Achievement {
  const times = (timesReached[status] ?? []).map((field) => [field, achievement?.[field] || known?.[field]]);
  return Object.fromEntries(times);
}

/** The record without the start or the end that the server refused, and with the one that it refused to take back. */
export const withTimesReached = (record: EventRecord, { achievement }: EventRecord): EventRecord => ({
  ...record,
  achievement: { comment: record.achievement?.comment, ...timesOf({ ...record, achievement }, record) },
});

/** The record with the start and the end that the worker gave another slot of the appointment. */
export const withTimesOfAll = (record: EventRecord, known: EventRecord): EventRecord => ({
  ...record,
  achievement: record.achievement && { ...record.achievement, ...timesOf(record, known) },
});
