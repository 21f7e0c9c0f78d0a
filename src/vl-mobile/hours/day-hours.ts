import { readDateValue } from "bv-react-utils/date-value";
import { dayOf, formatToJSONLocalDate } from "../store/event-dates";
import type { HoursState, WorkDay, WorkInterval, WorkTime } from "../store/hours-types";
import { clockText, intervalsOf } from "../store/work-days";

/** The hours of a day while the worker chooses them: texts "HH:MM". */
export interface DayHours {
  start_am: string;
  end_am: string;
  start_pm: string;
  end_pm: string;
  /** Without it the hours of the afternoon are those that it would begin with. */
  hasAfternoon: boolean;
}

type Model = HoursState["model"];

/** What a new day starts with. */
export function modelHours({ days }: Model, date: Date): DayHours {
  const { start_am, end_am, start_pm, end_pm } = days[date.getDay()];
  const hasAfternoon = Boolean(start_pm || end_pm);
  return { start_am, end_am, start_pm: start_pm || "14:00", end_pm: end_pm || "18:00", hasAfternoon };
}

/** The hours of a declared day; those that it lacks are the model's. */
export function declaredHours(workDay: WorkDay, model: Model): DayHours {
  const [morning, afternoon] = intervalsOf(workDay);
  return {
    ...modelHours(model, readDateValue(workDay.startDate) ?? new Date()),
    ...(morning && { start_am: clockText(morning.start), end_am: clockText(morning.end) }),
    ...(afternoon && { start_pm: clockText(afternoon.start), end_pm: clockText(afternoon.end) }),
    hasAfternoon: Boolean(afternoon),
  };
}

export function defineDayIntervalTime(text: string): WorkTime {
  const [hourOfDay, minuteOfHour] = text.split(":");
  return { hourOfDay, minuteOfHour, secondOfMinute: 0, millisecondOfSecond: 0 };
}

/** The intervals of the chosen hours; of known ones everything else stays. */
function toIntervals(hours: DayHours, known: readonly WorkInterval[] = []): WorkInterval[] {
  const timeAt = (text: string, time?: WorkTime): WorkTime => {
    const chosen = defineDayIntervalTime(text);
    return time ? { ...time, hourOfDay: chosen.hourOfDay, minuteOfHour: chosen.minuteOfHour } : chosen;
  };
  const ends = [
    [hours.start_am, hours.end_am],
    [hours.start_pm, hours.end_pm],
  ];
  return ends.slice(0, hours.hasAfternoon ? 2 : 1).map(([start, end], place) => ({
    ...known[place],
    start: timeAt(start, known[place]?.start),
    end: timeAt(end, known[place]?.end),
  }));
}

export function newWorkDay(date: Date, hours: DayHours): WorkDay {
  const day = dayOf(date);
  return {
    startDate: `${day}T00:00:00`,
    endDate: `${day}T23:59:59`,
    isWorked: true,
    nightsAwayAllowed: false,
    isLunchLocated: false,
    lunchDuration: 60,
    timeOfDayIntervals: toIntervals(hours),
  };
}

/** The server tells the day by its start alone, and gets the same moment for the end. */
export function changedWorkDay(workDay: WorkDay, date: Date, hours: DayHours): WorkDay {
  const moment = formatToJSONLocalDate(date);
  const timeOfDayIntervals = toIntervals(hours, intervalsOf(workDay));
  return { ...workDay, startDate: moment, endDate: moment, timeOfDayIntervals };
}

/** "00:00", "00:15" and so on to "23:45". */
export const createHoursOptions = (): string[] =>
  Array.from({ length: 96 }, (_, place) =>
    clockText({ hourOfDay: Math.floor(place / 4), minuteOfHour: (place % 4) * 15 }),
  );
