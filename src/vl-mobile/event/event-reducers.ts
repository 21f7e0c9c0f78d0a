/*
 * Computes the next events state from the current one and an action, without changing either.
 * Handlers that concern one appointment slot mostly come from `onRecord`, which looks the record
 * up and hands back the same state object when nothing changed. Documents waiting to be sent pass
 * through `changeWaiting`, which keeps an appointment's newest document in `pausedEvent` and its
 * older ones in `replacedEvent`. Edits that the server has not got yet are noted as paths in
 * `unsentChanges`, and `UPDATE_EVENT_DATA` uses them to keep the worker's rows when other data is
 * laid over a record.
 */
import { defineLastDateTimeRefresh, setDemoDate, toStoreForm } from "../store/event-dates";
import {
  changedTable,
  copied,
  keysOf,
  modifyParcelValues,
  recordAt,
  recordKey,
  rowOf,
  withArrived,
  withoutPhoto,
} from "../store/event-records";
import type {
  Achievement,
  DownloadState,
  EventDetailForms,
  EventForms,
  EventRecord,
  EventsState,
  Position,
} from "../store/event-types";
import { tableReducer } from "../store/reducer-table";
import type { EventAction, ParcelUpdate } from "./event-changes";
import { documentId } from "./event-document";
import { initEvents } from "./planning-ingestion";
import { rowPath, withChange, withUnsentRows } from "./unsent-changes";

export {
  defineLastDateTimeRefresh,
  diffDays,
  formatToJSONLocalDate,
  getSettingsFieldNames,
  hasSlash,
  setDemoDate,
} from "../store/event-dates";
export { createMultiDay, createNewEvent, defineFirstMove, initEvents } from "./planning-ingestion";

// The one entry of the empty models is no record, and is read by nobody.
export const initialEventForm = { firstField: "" } as unknown as EventForms;
export const initialEventDetailForm = { firstField: "" } as unknown as EventDetailForms;

/**
 * `pausedEvent` and `replacedEvent` hold whole documents as strings and belong together, while
 * `refusedEvent` holds only the ids taken from documents. Change the two queues through
 * `changeWaiting`, or an appointment may end up with two documents that both count as its newest.
 */
export const initialEventsState: EventsState = {
  byId: {},
  idList: [],
  lastRefresh: null,
  state: { isFetched: false, isFetching: false, intervalId: null, error: null },
  event: null,
  pausedEvent: [],
  replacedEvent: [],
  refusedEvent: [],
  pausedPhoto: [],
  errorPhotoOffline: false,
  errorEventOffline: false,
  updateEventError: [],
  eventParcels: [],
  supplies: [],
  products: [],
  unsentChanges: [],
};

/**
 * Clears both flags and the error before laying `state` over them, so a handler names only what
 * differs. `intervalId` survives, as it comes from the spread of the old state.
 */
const downloading = (events: EventsState, state: Partial<DownloadState>): EventsState => ({
  ...events,
  state: { ...events.state, isFetched: false, isFetching: false, error: null, ...state },
});

/**
 * Stores the record under its own key, not under the id of the action. `idList` stays as it is, so
 * this suits records that are already listed.
 */
const withRecord = (events: EventsState, record: EventRecord): EventsState => ({
  ...events,
  byId: { ...events.byId, [recordKey(record)]: record },
});

/** A handler that changes the one record under the action's `id`, and nothing when there is none. */
const onRecord =
  <Params extends { id: string }>(change: (record: EventRecord, params: Params) => EventRecord) =>
  (events: EventsState, params: Params): EventsState => {
    const record = recordAt(events, params.id);
    const changed = record && change(record, params);
    // A change that returns the very record it was given counts as no change, and the state object
    // stays the same. `PHOTO_DELETE` relies on this for a record without photos.
    return !changed || changed === record ? events : withRecord(events, changed);
  };

interface StatusChange {
  id: string;
  color?: string;
  startAchievedDate?: unknown;
  endAchievedDate?: unknown;
  comment?: string;
  reason?: string;
  startPosition?: Position;
  endPosition?: Position;
}

/** The record with a status that the worker gives it, be it once more. */
const withOwnStatus = (record: EventRecord, status = record.status): EventRecord => ({
  ...record,
  status,
  lastChange: { status, at: Date.now() },
});

/**
 * Colour, end date and reason are replaced each time, even when the action lacks them, so a reason
 * given earlier does not outlive the next status. Start date, comment and positions are replaced
 * only by a value that is present: ending a visit that began at 08:00 without naming a start keeps
 * 08:00.
 */
const changeStatus = (status: string) =>
  onRecord<StatusChange>((record, { color, startAchievedDate, endAchievedDate, comment, reason, ...positions }) => {
    const { startPosition, endPosition } = positions;
    const achievement: Achievement = { ...record.achievement, endAchievedDate: toStoreForm(endAchievedDate), reason };
    if (startAchievedDate) achievement.startAchievedDate = toStoreForm(startAchievedDate);
    if (comment) achievement.comment = comment;
    if (startPosition) achievement.startPosition = startPosition;
    if (endPosition) achievement.endPosition = endPosition;
    return { ...withOwnStatus(record, status), colorStatus: color, achievement };
  });

/**
 * Correcting a time keeps the status but renews `lastChange`, so the correction counts as a change
 * of the worker's own. With a `demoDate` the time is combined with that day.
 */
const setTime = (field: "startAchievedDate" | "endAchievedDate") =>
  onRecord<{ id: string; time: unknown; demoDate?: unknown }>((record, { time, demoDate }) => ({
    ...withOwnStatus(record),
    achievement: { ...record.achievement, [field]: demoDate ? setDemoDate(demoDate, time) : toStoreForm(time) },
  }));

/** Changes what waits of one appointment: its documents, oldest first, of which the last is the one to send. */
function changeWaiting(
  events: EventsState,
  document: string,
  change: (waiting: readonly string[]) => readonly string[],
): EventsState {
  const id = documentId(document);
  const isOther = (queued: string) => documentId(queued) !== id;
  const { pausedEvent, replacedEvent } = events;
  const present = pausedEvent.find((queued) => !isOther(queued));
  // Older documents come first and the one from `pausedEvent` last, which makes the end of the
  // list the newest. With A1 and B1 replaced and B2 and A2 paused, the list for A is A1, A2.
  const waiting = [...replacedEvent.filter((queued) => !isOther(queued)), ...(present === undefined ? [] : [present])];
  const changed = change(waiting);
  // An array of one document or none, so that an emptied list needs no case of its own below.
  const last = changed.slice(-1);
  // The newest document takes the place of the one it follows, so appointments keep their turn in
  // the queue. Appending A3 to the example above gives B2, A3 as paused and B1, A1, A2 as
  // replaced. When `change` leaves nothing, the empty `last` removes the entry.
  return {
    ...events,
    pausedEvent:
      present === undefined
        ? [...pausedEvent, ...last]
        : pausedEvent.flatMap((queued) => (queued === present ? last : [queued])),
    replacedEvent: [...replacedEvent.filter(isOther), ...changed.slice(0, -1)],
  };
}

/**
 * Writes the values to the records under all keys that `keysOf` gives for the appointment, and to
 * the matching entry of `eventParcels`. Both have to change together, since they hold the same
 * parcel's values.
 */
function changeParcel(events: EventsState, { parcel, values, columns }: ParcelUpdate): EventsState {
  const { eventId, setIndex, itemIndex } = parcel;
  const changed = keysOf(events, eventId).map((key) => [
    key,
    modifyParcelValues(values, events.byId[key], parcel, columns),
  ]);
  return {
    ...events,
    byId: { ...events.byId, ...Object.fromEntries(changed) },
    eventParcels: events.eventParcels.map((one) =>
      one.eventId === eventId && one.setIndex === setIndex && one.itemIndex === itemIndex
        ? { ...one, parcelValues: { ...one.parcelValues, ...values } }
        : one,
    ),
  };
}

/**
 * A handler receives the state and what the action carries, which is an object for some actions
 * and a bare value for others, such as the error or the list of supplies.
 */
const reduce = tableReducer<EventsState, EventAction>(initialEventsState, {
  GET_EVENTS: (events) => downloading(events, { isFetching: true }),
  // Only ends the download; the records themselves come in with `EVENTS_INIT`.
  GET_EVENTS_SUCCESS: (events, { demoDate }) => ({
    ...downloading(events, { isFetched: true }),
    lastRefresh: defineLastDateTimeRefresh(new Date(), demoDate),
  }),
  GET_EVENTS_ERROR: (events, error) => downloading(events, { error }),
  GET_EVENTS_LOGOUT: (events) => downloading(events, {}),
  EVENTS_INIT: initEvents,
  RESET_INTERVAL: (events) => ({ ...events, state: { ...events.state, intervalId: null } }),

  EVENT_ACCEPT: changeStatus("ACCEPTED"),
  EVENT_REFUSE: changeStatus("REFUSED"),
  EVENT_START: changeStatus("STARTED"),
  EVENT_ABANDON: changeStatus("CANCELLED"),
  EVENT_END: changeStatus("FINISHED"),
  EVENT_CANCEL: onRecord((record, { color }) => ({
    ...withOwnStatus(record, "ACCEPTED"),
    colorStatus: color,
    achievement: {},
  })),
  // Renews `lastChange` under an unchanged status. `event` receives the record as it was before
  // that stamp, or null when the id is unknown.
  EVENT_SEND: (events, { id }) => {
    const record = recordAt(events, id);
    return record ? { ...withRecord(events, withOwnStatus(record)), event: record } : { ...events, event: null };
  },

  SIGNATURE_ADD: onRecord((record, { signature, name }) => ({
    ...record,
    attachment: { ...record.attachment, signature, fileExtension: "svg", fileName: name },
    noSignatory: false,
  })),
  WORKER_SIGNATURE_ADD: onRecord((record, { signature, name }) => ({
    ...record,
    otherAttachments: [{ signature, fileExtension: "svg", fileName: name }],
    noSignatory: false,
  })),
  SIGNATURE_DELETE: onRecord((record) => {
    if (!record.attachment) return record;
    // Takes out just the three fields that `SIGNATURE_ADD` sets; whatever else the attachment
    // holds stays.
    const { signature, fileExtension, fileName, ...attachment } = record.attachment;
    return { ...record, attachment };
  }),
  WORKER_SIGNATURE_DELETE: onRecord((record) => ({ ...record, otherAttachments: [] })),
  NO_SIGNATURE: onRecord((record) => ({ ...record, noSignatory: true })),

  PHOTO_ADD: onRecord((record, { photo }) => ({ ...record, photos: [...(record.photos ?? []), photo] })),
  PHOTO_DELETE: onRecord((record, { photo }) =>
    record.photos ? { ...record, photos: withoutPhoto(record.photos, photo) } : record,
  ),
  SET_UPLOAD_PHOTO: onRecord((record, { picture }) => ({
    ...record,
    photos: withArrived(record.photos ?? [], picture),
  })),

  COMMENT_ADD: onRecord((record, { comment }) => ({ ...record, achievement: { ...record.achievement, comment } })),
  CLIENT_FEEDBACK_ADD: onRecord((record, { comment, rating }) => ({
    ...record,
    clientComment: comment,
    clientRating: rating,
  })),
  START_TIME_SET: setTime("startAchievedDate"),
  END_TIME_SET: setTime("endAchievedDate"),

  // The same document saved twice in a row is queued once. A new one becomes the appointment's
  // newest and lifts an earlier refusal, because it has not been judged yet.
  SAVE_EVENT: (events, { event }) =>
    events.pausedEvent.includes(event)
      ? events
      : {
          ...changeWaiting(events, event, (waiting) => [...waiting, event]),
          refusedEvent: events.refusedEvent.filter((id) => id !== documentId(event)),
        },
  // Drops the document and everything older, since a newer document makes the older ones needless.
  // If F is dropped from S, F, T, only T is left. A document that is not waiting gives index -1,
  // so the slice starts at 0 and all stay. Without a document both queues are emptied.
  INIT_SAVED_EVENT: (events, event) =>
    event === undefined
      ? { ...events, pausedEvent: [], replacedEvent: [] }
      : changeWaiting(events, event, (waiting) => waiting.slice(waiting.lastIndexOf(event) + 1)),
  // Removes only the refused document, so the one before it moves back into `pausedEvent`: after a
  // refused start, the acceptance it had replaced is again the one to send.
  SAVED_EVENT_REFUSED: (events, { event }) => ({
    ...changeWaiting(events, event, (waiting) => waiting.filter((_, place) => place !== waiting.lastIndexOf(event))),
    // What the worker has changed since then, the server has yet to judge.
    refusedEvent: events.pausedEvent.includes(event)
      ? [...new Set([...events.refusedEvent, documentId(event)])]
      : events.refusedEvent,
  }),
  PAUSE_PHOTO: (events, { photo }) => ({ ...events, pausedPhoto: [...events.pausedPhoto, photo] }),
  // Without a photo the oldest one leaves. Photos are compared by identity, so the caller has to
  // pass the queued object itself; an equal copy removes nothing.
  INIT_PAUSE_PHOTO: (events, photo = events.pausedPhoto[0]) => ({
    ...events,
    pausedPhoto: events.pausedPhoto.filter((queued) => queued !== photo),
  }),
  ERROR_PHOTO_OFFLINE: (events, errorPhotoOffline) => ({ ...events, errorPhotoOffline }),
  ERROR_EVENT_OFFLINE: (events, errorEventOffline) => ({ ...events, errorEventOffline }),
  ERROR_UPDATE_EVENT: (events, error) => ({ ...events, updateEventError: [...events.updateEventError, error] }),

  UPDATE_EVENT_DATA: (events, { eventData, eventId, detailSetFields }) => {
    const record = recordAt(events, eventId);
    if (!record) return events;
    // Each part falls back on the record's own when the new data leaves it out, so data with only
    // a `detailSet` does not wipe the items.
    const { dataItem = record.data?.dataItem, detailSet = record.data?.detailSet } = eventData.data ?? {};
    const changed = { ...record, data: copied({ ...record.data, dataItem, detailSet }) };
    // The data may come from another slot of the appointment, whose tables lack the rows of this one.
    const laidOver = withUnsentRows(changed, record, recordKey(record), events.unsentChanges, detailSetFields);
    return withRecord(events, laidOver);
  },
  // Writes straight to `eventId` without a lookup, so it must be the key used in `byId`.
  RESET_EVENT_PREV: (events, { prevEvent, eventId }) => ({
    ...events,
    byId: { ...events.byId, [eventId]: prevEvent },
  }),

  DETAIL_ROW_ADD: (events, { id, kind, row }) => {
    const record = recordAt(events, id);
    if (!record) return events;
    const changed = changedTable(record, kind, (rows) => [...rows, row]);
    return withChange(withRecord(events, changed), rowPath(recordKey(record), kind, row.id));
  },
  // The row stays in the table, marked with `deleteAction`, and its path counts as unsent. An
  // unknown row changes nothing, so no path is noted for a row that does not exist.
  DETAIL_ROW_DELETE: (events, { id, kind, rowId }) => {
    const record = recordAt(events, id);
    if (!record || !rowOf(record, kind, rowId)) return events;
    const changed = changedTable(record, kind, (rows) =>
      rows.map((row) => (row.id === rowId ? { ...row, deleteAction: true } : row)),
    );
    return withChange(withRecord(events, changed), rowPath(recordKey(record), kind, rowId));
  },
  REPORT_CHANGED: (events, { path }) => withChange(events, path),
  // Paths are arrays and are compared by identity, so `paths` must hold the very entries of
  // `unsentChanges`.
  REPORT_SENT: (events, { paths }) => ({
    ...events,
    unsentChanges: events.unsentChanges.filter((path) => !paths.includes(path)),
  }),
  PARCEL_UPDATE: changeParcel,

  GET_SUPPLIES: (events, supplies) => ({ ...events, supplies }),
  GET_PRODUCTS: (events, products) => ({ ...events, products }),
});

export default reduce;
