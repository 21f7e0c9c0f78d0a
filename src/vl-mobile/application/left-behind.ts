import { documentId } from "../event/event-document";
import type { Waiting } from "../store/app-slice";
import { dayOf } from "../store/event-dates";
import { isMission } from "../store/event-records";
import type { EventRecord, PhotoRecord } from "../store/event-types";
import { listOf } from "../store/list-of";
import { isSite } from "../store/site-records";
import type { RootState } from "../store/state";
import { presentDay } from "../store/today";
import { waitingOf } from "../store/waiting-lists";

type Entries<Value> = Readonly<Record<string, Value>>;

const pick = <Value>(entries: Entries<Value>, isKept: (value: Value, key: string) => boolean): Entries<Value> =>
  Object.fromEntries(Object.entries(entries).filter(([key, value]) => isKept(value, key)));

const hasUnsent = (photos: readonly PhotoRecord[] = []) => photos.some(({ uploaded }) => !uploaded);

/** Whether a record holds anything that the planning does not bring. */
const isFilled = ({ attachment, otherAttachments, achievement, clientComment, clientRating, photos }: EventRecord) =>
  [attachment?.signature, clientComment, clientRating, ...Object.values(achievement ?? {})].some(Boolean) ||
  listOf(otherAttachments).length > 0 ||
  hasUnsent(photos);

/**
 * What the phone keeps of a worker who has left: what waits to be sent, and where he entered anything. Not the whole
 * planning, for several workers must find room in the phone's storage.
 */
export function leftBy(state: RootState): Waiting {
  const { events, eventForms, sites, settings } = state;
  const waiting = waitingOf(state);
  const today = dayOf(presentDay(settings));
  // No planning brings an appointment of an earlier day back.
  const isOver = ({ end, endDay = end }: EventRecord) => dayOf(endDay) < today;
  const changed = new Set([...events.unsentChanges.map(([, key]) => key), ...events.pausedEvent.map(documentId)]);
  const byId = pick(
    events.byId,
    (record, key) =>
      isMission(record) && !isOver(record) && (changed.has(key) || changed.has(record.id) || isFilled(record)),
  );
  return {
    ...waiting,
    events: {
      ...waiting.events,
      byId,
      idList: events.idList.filter((key) => Object.hasOwn(byId, key)),
      eventParcels: events.eventParcels.filter(({ parcelValues }) => hasUnsent(parcelValues.photosTaken)),
    },
    eventForms: pick(eventForms, (_, key) => Object.hasOwn(byId, key)),
    sites: { ...waiting.sites, byEvent: pick(sites.byEvent, (site) => isSite(site) && hasUnsent(site.photos)) },
  };
}
