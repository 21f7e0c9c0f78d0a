import { readDateValue } from "bv-react-utils/date-value";
import { dayOf, defineLastDateTimeRefresh } from "./event-dates";

/** What tells the time: in a demonstration the moment that it is held at, else the phone. */
export interface Clock<DemoDate = unknown> {
  demoMode?: boolean;
  /** Outside of a demonstration the moment of the login, which may lie days back. */
  demoDate?: DemoDate;
}

/** The moment of the demonstration, if there is one. */
export const dayOfDemo = <DemoDate>({ demoMode, demoDate }: Clock<DemoDate>) =>
  demoMode === false ? undefined : demoDate;

/** Now, or the moment of the demonstration. What happens, and what is proposed, happens on this day. */
export const presentDay = (clock: Clock): Date => readDateValue(dayOfDemo(clock)) ?? new Date();

/** The moment that the planning's age is told for: in a demonstration, the present time of its day. */
export const presentMoment = ({ demoMode, demoDate }: Clock) =>
  demoMode ? defineLastDateTimeRefresh(new Date(), demoDate) : new Date();

/** The hour until which a tour goes on past midnight. */
const endOfNight = 4;

/** The day ("2024-03-05") whose tour a moment belongs to. */
export function tourDayOf(time: unknown): string {
  const moment = readDateValue(time);
  return dayOf(moment && new Date(moment).setHours(moment.getHours() - endOfNight));
}
