import { twoDigits } from "bv-react-utils/patterns";
import type { WorkDay, WorkInterval, WorkTime } from "./hours-types";
import { listOf } from "./list-of";

/** "08:30" */
export const clockText = ({ hourOfDay, minuteOfHour }: WorkTime): string =>
  [hourOfDay, minuteOfHour].map(twoDigits).join(":");

/** The morning and the afternoon of a day, as far as it has them. */
export const intervalsOf = ({ timeOfDayIntervals }: Pick<WorkDay, "timeOfDayIntervals">): readonly WorkInterval[] =>
  listOf(timeOfDayIntervals).filter((interval) => interval?.start && interval.end);
