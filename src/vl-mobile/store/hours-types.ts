import type { ReplyList } from "./list-of";

/** The server writes numbers, the phone two-digit texts. */
type ClockNumber = number | string;

export interface WorkTime {
  hourOfDay: ClockNumber;
  minuteOfHour: ClockNumber;
  secondOfMinute?: ClockNumber;
  millisecondOfSecond?: ClockNumber;
}

/** The first interval of a day is its morning, the second its afternoon. */
export interface WorkInterval {
  start: WorkTime;
  end: WorkTime;
}

/** A day on which the worker declared to work, or not to. */
export interface WorkDay {
  /** Its place in the last download. */
  id?: string;
  startDate: string;
  endDate: string;
  isWorked: boolean;
  nightsAwayAllowed: boolean;
  isLunchLocated: boolean;
  lunchDuration: number;
  timeOfDayIntervals?: ReplyList<WorkInterval>;
  /** The server may send more, and gets it back. */
  [field: string]: unknown;
}

export interface WorkDayType {
  id: string;
  timeOfDayIntervals?: ReplyList<Partial<WorkInterval>>;
}

/** What a new work day on this weekday starts with; the times are "HH:MM". */
export interface ModelDay {
  day: string;
  start_am: string;
  end_am: string;
  start_pm?: string;
  end_pm?: string;
  worked: boolean;
}

export interface HoursState {
  /** Absent until the first download. */
  workDays?: readonly WorkDay[];
  /** Sunday first. */
  model: { days: readonly ModelDay[] };
}
