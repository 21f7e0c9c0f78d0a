import { dayOf } from "../../store/event-dates";
import { keysOf } from "../../store/event-records";
import type { EventRecord, EventsState } from "../../store/event-types";
import { listOf } from "../../store/list-of";
import type { SettingsState } from "../../store/settings-types";

/** A worker who may neither accept nor refuse has accepted what is planned. */
export const countedStatus = (
  { status }: EventRecord,
  { canAcceptMissions, canRejectMissions }: Pick<SettingsState, "canAcceptMissions" | "canRejectMissions">,
) => (status === "FIXED" && canAcceptMissions === false && canRejectMissions === false ? "ACCEPTED" : status);

/** The colour that the configuration gives a status; of several, the last. */
export const getStatusColor = (status: string, { statusColors }: Pick<SettingsState, "statusColors">) =>
  listOf(statusColors?.statusColor).findLast((entry) => entry.status === status)?.color;

/** The keys of an appointment's records: of all its slots, or of those on the same day as the given one. */
export function getIdsToUpdate(
  event: EventRecord,
  events: Pick<EventsState, "byId" | "idList">,
  reach: "day" | "all",
): string[] {
  const keys = keysOf(events, event.id);
  return reach === "all" ? keys : keys.filter((key) => dayOf(events.byId[key].start) === dayOf(event.start));
}
