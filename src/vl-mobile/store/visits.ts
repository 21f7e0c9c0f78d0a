import { readDateValue } from "bv-react-utils/date-value";
import { dayOf } from "./event-dates";
import { slotsOf } from "./event-records";
import type { EventRecord } from "./event-types";

type Visit = Pick<EventRecord, "start" | "slots" | "slotId">;

/** When a visit is planned to begin. The record of an appointment with one slot has the times of the whole appointment. */
export const plannedStart = ({ start, slots, slotId }: Visit) =>
  slotId ? start : (slotsOf({ slots })[0]?.start ?? start);

export const areOnOneDay = (visit: Visit, other: Visit) => dayOf(plannedStart(visit)) === dayOf(plannedStart(other));

/** The day on which a visit was really made; empty for none. */
export const dayMade = ({ achievement }: Pick<EventRecord, "achievement">): string =>
  dayOf(achievement?.startAchievedDate || achievement?.endAchievedDate);

/**
 * Whether a visit is finished. The server has one status for all slots of an appointment: that of the next visit shows on
 * this one too, and only its own times tell then.
 */
export function isFinished(visit: EventRecord): boolean {
  const hasEnded = Boolean(visit.achievement?.endAchievedDate) && dayMade(visit) === dayOf(plannedStart(visit));
  // With one slot the office has set a started visit back, even if the phone still knows an end.
  return visit.status === "FINISHED" || (hasEnded && !(visit.status === "STARTED" && !visit.slotId));
}

/** Whether a visit is under way: not only another slot of its appointment, whose status and start it shows. */
export function isUnderWay(visit: EventRecord): boolean {
  if (visit.status !== "STARTED" || isFinished(visit)) return false;
  const begun = readDateValue(visit.achievement?.startAchievedDate);
  // The worker has begun this very slot, be it on another day than planned.
  if (!visit.slotId || !begun || Number(visit.statusChangedAt) >= begun.getTime()) return true;
  const days = slotsOf(visit).map(({ start }) => dayOf(start));
  return dayOf(visit.start) === days.findLast((day) => day <= dayOf(begun));
}
