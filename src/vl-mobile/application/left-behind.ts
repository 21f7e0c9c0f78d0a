import { documentId } from "../event/event-document";
import type { Waiting } from "../store/app-slice";
import { toStoreForm } from "../store/event-dates";
import { isMission } from "../store/event-records";
import type { EventRecord, PhotoRecord } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { RootState } from "../store/state";
import { waitingOf } from "../store/waiting-lists";

type Entries<Value> = Readonly<Record<string, Value>>;

const pick = <Value>(entries: Entries<Value>, isKept: (value: Value, key: string) => boolean): Entries<Value> =>
  Object.fromEntries(Object.entries(entries).filter(([key, value]) => isKept(value, key)));

const withoutSentPhotos = <Value>(value: Value): Value =>
  JSON.parse(
    JSON.stringify(value, (_, part) =>
      Array.isArray(part) ? part.filter((entry: Partial<PhotoRecord> | null) => !entry?.uploaded) : part,
    ),
  );

const hasPhotos = (entry: object) => "photos" in entry && listOf(entry.photos).length > 0;

/** Whether a record holds anything that the planning does not bring. */
const isFilled = (record: EventRecord) => {
  const { attachment, otherAttachments, achievement, clientComment, clientRating } = record;
  const entered = [attachment?.signature, clientComment, clientRating, ...Object.values(achievement ?? {})];
  return entered.some(Boolean) || listOf(otherAttachments).length > 0 || hasPhotos(record);
};

/**
 * What the phone keeps of a worker who has left: what waits to be sent, and where he entered anything. Not the whole
 * planning, for several workers must find room in the phone's storage.
 */
export function leftBy(state: RootState): Waiting {
  const { events, eventForms, settings } = state;
  const { byId, eventParcels, sites } = withoutSentPhotos({
    byId: pick(events.byId, isMission),
    eventParcels: events.eventParcels.filter(({ parcelValues }) => parcelValues.photosTaken?.length),
    sites: pick(state.sites.byEvent, hasPhotos),
  });
  const changed = new Set([
    ...events.unsentChanges.map(([, key]) => key),
    ...events.pausedEvent.map(documentId),
    ...eventParcels.map(({ eventId }) => eventId),
  ]);
  const today = toStoreForm(settings.demoMode ? settings.demoDate : new Date()).slice(0, 10);
  // No planning brings an appointment of an earlier day back.
  const isOver = ({ end, endDay = end }: EventRecord) => endDay < today;
  const records = pick(
    byId,
    (record, key) => !isOver(record) && (changed.has(key) || changed.has(record.id) || isFilled(record)),
  );
  const waiting = waitingOf(state);
  return {
    ...waiting,
    events: {
      ...waiting.events,
      byId: records,
      idList: events.idList.filter((key) => Object.hasOwn(records, key)),
      eventParcels,
    },
    eventForms: pick(eventForms, (_, key) => Object.hasOwn(records, key)),
    sites: { ...waiting.sites, byEvent: pick(sites, hasPhotos) },
  };
}
