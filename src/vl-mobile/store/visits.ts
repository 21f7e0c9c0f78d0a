import { dayOf } from "./event-dates";
import { slotsOf } from "./event-records";
import type { EventRecord } from "./event-types";
import { tourDayOf } from "./today";

type Visit = Pick<EventRecord, "start" | "slots" | "slotId">;

/** When a visit is planned to begin. The record of an appointment with one slot has the times of the whole appointment. */
export const plannedStart = ({ start, slots, slotId }: Visit) =>
  slotId ? start : (slotsOf({ slots })[0]?.start ?? start);

export const areOnOneDay = (visit: Visit, other: Visit) => dayOf(plannedStart(visit)) === dayOf(plannedStart(other));

/** The day on whose tour a visit was really made; empty for none. */
export const dayMade = ({ achievement }: Pick<EventRecord, "achievement">): string =>
  tourDayOf(achievement?.startAchievedDate || achievement?.endAchievedDate);

/** The day on whose tour it is planned. */
export const dayPlanned = (visit: Visit): string => tourDayOf(plannedStart(visit));

/**
 * Whether a visit is finished. The server has one status for all slots of an appointment: that of the next visit shows on
 * this one too, and only what the worker did tells then or, on another phone, the visit's own times.
 */
export function isFinished(visit: EventRecord): boolean {
  const { status, slotId, achievement, lastChange } = visit;
  if (status === "FINISHED") return true;
  // The office has set it back, even if the phone still knows an end.
  if (status === "STARTED" && !slotId) return false;
  const isOwnEnd = lastChange ? lastChange.status === "FINISHED" : dayMade(visit) === dayPlanned(visit);
  return Boolean(achievement?.endAchievedDate) && isOwnEnd;
}

/** Whether a visit is under way: not only another slot of its appointment, whose status and start it shows. */
export function isUnderWay(visit: EventRecord): boolean {
  const { status, slotId, slots, lastChange } = visit;
  if (status !== "STARTED" || isFinished(visit)) return false;
  const begun = dayMade(visit);
  if (!slotId || !begun) return true;
  if (lastChange) return lastChange.status === "STARTED";
  const days = slotsOf({ slots }).map(({ start }) => tourDayOf(start));
  return dayPlanned(visit) === (days.findLast((day) => day <= begun) ?? days[0]);
}
