const DAY = 24 * 60 * 60 * 1000;

export const weekPlaces = [0, 1, 2, 3, 4, 5, 6];

/** Local midnight of the date's day. */
export const roundDate = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate());

export const getFirstDayOfMonth = (date: Date) => new Date(date.getFullYear(), date.getMonth(), 1);

// By calendar fields, never by adding hours: days on which the clocks change have 23 or 25 of them.
export const incrementDate = (date: Date, days: number) =>
  new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);

/** A day that the target month lacks carries over into the following month. */
export const incrementMonths = (date: Date, months: number) =>
  new Date(date.getFullYear(), date.getMonth() + months, date.getDate());

export const isSameDay = (one: Date, other: Date) => roundDate(one).getTime() === roundDate(other).getTime();

export const isSameMonth = (one: Date, other: Date) =>
  getFirstDayOfMonth(one).getTime() === getFirstDayOfMonth(other).getTime();

/** The first day of each week that shows a day of the month. */
export function weeksOfMonth(firstDayOfMonth: Date, weekStart: number): Date[] {
  const weeks = [incrementDate(firstDayOfMonth, -((firstDayOfMonth.getDay() - weekStart + 7) % 7))];
  for (let next = incrementDate(weeks[0], 7); isSameMonth(next, firstDayOfMonth); next = incrementDate(next, 7))
    weeks.push(next);
  return weeks;
}

type WeekNumber = [weekYear: number, week: number];

/** A week belongs to the year of its deciding day, and its number counts the deciding days of that year. */
function weekNumber(decidingDay: Date): WeekNumber {
  const year = decidingDay.getFullYear();
  const dayOfYear = (Date.UTC(year, decidingDay.getMonth(), decidingDay.getDate()) - Date.UTC(year, 0, 1)) / DAY + 1;
  return [year, Math.ceil(dayOfYear / 7)];
}

/** ISO 8601: weeks run from Monday to Sunday and their Thursday decides. */
export const getISOWeekNumber = (day: Date) => weekNumber(incrementDate(day, 4 - (day.getDay() || 7)));

/** Weeks run from Sunday to Saturday, and the one that holds 1 January is the first. */
export const getUSWeekNumber = (day: Date) => weekNumber(incrementDate(day, 6 - day.getDay()));
