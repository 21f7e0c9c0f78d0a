import type { Path } from "form-model/path";
import type {
  DetailRow,
  EventParcel,
  EventRecord,
  PhotoRecord,
  Position,
  ProductGroup,
  QueuedPhoto,
  Supply,
} from "../store/event-types";
import type { DetailSetFields } from "../store/settings-types";
import type { Thunk } from "../store/state";

type Change<Type extends string, Params> = Type extends string ? { type: Type; params: Params } : never;
type Plain<Type extends string> = Type extends string ? { type: Type } : never;

/** `id` and `eventId` are the key of a record: the slot's for one slot of several, else the appointment's. */
export type EventAction =
  | Plain<"GET_EVENTS" | "GET_EVENTS_LOGOUT">
  | Change<"GET_EVENTS_SUCCESS", { demoDate?: unknown }>
  | Change<"GET_EVENTS_ERROR", number | string>
  | Change<"EVENTS_INIT", Planning>
  | Change<"RESET_INTERVAL", number | null>
  | Change<"EVENT_ACCEPT" | "EVENT_CANCEL", StatusParams>
  | Change<"EVENT_REFUSE" | "EVENT_ABANDON", StatusParams & { reason?: string }>
  | Change<"EVENT_START", StatusParams & { startAchievedDate?: unknown; startPosition?: Position }>
  | Change<"EVENT_END", StatusParams & { endAchievedDate?: unknown; comment?: string; endPosition?: Position }>
  | Change<"EVENT_SEND" | "SIGNATURE_DELETE" | "WORKER_SIGNATURE_DELETE" | "NO_SIGNATURE", { id: string }>
  | Change<"SIGNATURE_ADD" | "WORKER_SIGNATURE_ADD", { id: string; signature: string | null; name?: string }>
  | Change<"PHOTO_ADD" | "PHOTO_DELETE", { id: string; photo: PhotoRecord }>
  | Change<"SET_UPLOAD_PHOTO", { id: string; picture: string }>
  | Change<"COMMENT_ADD", { id: string; comment: string }>
  | Change<"CLIENT_FEEDBACK_ADD", { id: string; comment: string; rating: number }>
  | Change<"START_TIME_SET" | "END_TIME_SET", { id: string; time: unknown; demoDate?: unknown }>
  | Change<"SAVE_EVENT", { event: string }>
  | Change<"INIT_SAVED_EVENT", string | undefined>
  | Change<"SAVED_EVENT_REFUSED", { event: string }>
  | Change<"PAUSE_PHOTO", { photo: QueuedPhoto }>
  | Change<"INIT_PAUSE_PHOTO", QueuedPhoto | undefined>
  | Change<"ERROR_PHOTO_OFFLINE" | "ERROR_EVENT_OFFLINE", boolean>
  | Change<"ERROR_UPDATE_EVENT", string>
  | Change<
      "UPDATE_EVENT_DATA",
      { eventData: Pick<EventRecord, "data">; eventId: string; detailSetFields?: readonly DetailSetFields[] }
    >
  | Change<"RESET_EVENT_PREV", { prevEvent: EventRecord; eventId: string }>
  | Change<"DETAIL_ROW_ADD", { id: string; kind: string; row: DetailRow }>
  | Change<"DETAIL_ROW_DELETE", { id: string; kind: string; rowId: string }>
  | Change<"REPORT_CHANGED", { path: Path }>
  | Change<"REPORT_SENT", { paths: readonly Path[] }>
  | Change<"PARCEL_UPDATE", ParcelUpdate>
  | Change<"GET_SUPPLIES", readonly Supply[]>
  | Change<"GET_PRODUCTS", readonly ProductGroup[]>;

interface StatusParams {
  id: string;
  color?: string;
}

export interface Planning {
  events: EventRecord[];
  demoDate?: unknown;
  /** The application's name in the settings: "vlmobile", or "pvmobile". */
  apply?: string;
  detailSetFields?: readonly DetailSetFields[];
  /** The appointments whose last change this planning does not know. */
  changedSince?: readonly string[];
}

export interface ParcelUpdate {
  parcel: Pick<EventParcel, "eventId" | "setIndex" | "itemIndex">;
  /** Laid over the planned values; those whose names are columns are also written into the appointment's table. */
  values: Readonly<Record<string, unknown>>;
  columns: readonly string[];
}

export const getEvents = (): EventAction => ({ type: "GET_EVENTS" });
export const getEventsSuccess = (demoDate?: unknown): EventAction => ({
  type: "GET_EVENTS_SUCCESS",
  params: { demoDate },
});
export const getEventsError = (codeError: number | string): EventAction => ({
  type: "GET_EVENTS_ERROR",
  params: codeError,
});
export const getEventsLogout = (): EventAction => ({ type: "GET_EVENTS_LOGOUT" });
export const initEventsList = (
  events: EventRecord[],
  demoDate?: unknown,
  apply?: string,
  detailSetFields?: readonly DetailSetFields[],
  changedSince?: readonly string[],
): EventAction => ({ type: "EVENTS_INIT", params: { events, demoDate, apply, detailSetFields, changedSince } });

export const resetInterval =
  (intervalId: number | null): Thunk =>
  (dispatch) => {
    clearInterval(intervalId ?? undefined);
    dispatch({ type: "RESET_INTERVAL", params: intervalId } satisfies EventAction);
  };

export const acceptEvent = (id: string, color?: string): EventAction => ({
  type: "EVENT_ACCEPT",
  params: { id, color },
});
export const refuseEvent = (id: string, color?: string, reason?: string): EventAction => ({
  type: "EVENT_REFUSE",
  params: { id, color, reason },
});
export const abandonEvent = (id: string, color?: string, reason?: string): EventAction => ({
  type: "EVENT_ABANDON",
  params: { id, color, reason },
});
export const cancelEvent = (id: string, color?: string): EventAction => ({
  type: "EVENT_CANCEL",
  params: { id, color },
});
export const startEvent = (
  id: string,
  color: string | undefined,
  startAchievedDate: unknown,
  startPosition?: Position,
): EventAction => ({ type: "EVENT_START", params: { id, color, startAchievedDate, startPosition } });
export const endEvent = (
  id: string,
  color: string | undefined,
  endAchievedDate: unknown,
  comment?: string,
  endPosition?: Position,
): EventAction => ({ type: "EVENT_END", params: { id, color, endAchievedDate, comment, endPosition } });
export const sendEvent = (id: string): EventAction => ({ type: "EVENT_SEND", params: { id } });

export const addSignature = (id: string, signature: string | null, name?: string): EventAction => ({
  type: "SIGNATURE_ADD",
  params: { id, signature, name },
});
export const addWorkerSignature = (id: string, signature: string | null, name?: string): EventAction => ({
  type: "WORKER_SIGNATURE_ADD",
  params: { id, signature, name },
});
export const deleteSignature = (id: string): EventAction => ({ type: "SIGNATURE_DELETE", params: { id } });
export const deleteWorkerSignature = (id: string): EventAction => ({ type: "WORKER_SIGNATURE_DELETE", params: { id } });
export const noSignature = (id: string): EventAction => ({ type: "NO_SIGNATURE", params: { id } });

export const addPhoto = (id: string, photo: PhotoRecord): EventAction => ({ type: "PHOTO_ADD", params: { id, photo } });
export const deletePhoto = (id: string, photo: PhotoRecord): EventAction => ({
  type: "PHOTO_DELETE",
  params: { id, photo },
});
export const setUploadedPhoto = (id: string, picture: string): EventAction => ({
  type: "SET_UPLOAD_PHOTO",
  params: { id, picture },
});

export const addComment = (id: string, comment: string): EventAction => ({
  type: "COMMENT_ADD",
  params: { id, comment },
});
export const addClientFeedback = (id: string, comment: string, rating: number): EventAction => ({
  type: "CLIENT_FEEDBACK_ADD",
  params: { id, comment, rating },
});
export const setStartTime = (id: string, time: unknown, demoDate?: unknown): EventAction => ({
  type: "START_TIME_SET",
  params: { id, time, demoDate },
});
export const setEndTime = (id: string, time: unknown, demoDate?: unknown): EventAction => ({
  type: "END_TIME_SET",
  params: { id, time, demoDate },
});

/** Queues an appointment document, in place of an older one of the same appointment. */
export const savePausedEvent = (event: string): EventAction => ({ type: "SAVE_EVENT", params: { event } });
/** Takes a document that the server has out of the queue, with those that it replaced; without one, all. */
export const initPausedEvent = (event?: string): EventAction => ({ type: "INIT_SAVED_EVENT", params: event });
/** Takes a document that the server refused out of the queue: the unanswered one that it replaced waits again. */
export const refusePausedEvent = (event: string): EventAction => ({ type: "SAVED_EVENT_REFUSED", params: { event } });
export const savePausedPhoto = (photo: QueuedPhoto): EventAction => ({ type: "PAUSE_PHOTO", params: { photo } });
/** Takes one photo out of the queue; without one, the first. */
export const initPausedPhoto = (photo?: QueuedPhoto): EventAction => ({ type: "INIT_PAUSE_PHOTO", params: photo });
export const errorOfflinePhoto = (error: boolean): EventAction => ({ type: "ERROR_PHOTO_OFFLINE", params: error });
export const errorOfflineEvent = (error: boolean): EventAction => ({ type: "ERROR_EVENT_OFFLINE", params: error });
export const getLogUpdateEvent = (error: string): EventAction => ({ type: "ERROR_UPDATE_EVENT", params: error });

/** Replaces a record's report; with the columns of its tables, the cells changed and not yet sent stay. */
export const updateEventData = (
  eventData: Pick<EventRecord, "data">,
  eventId: string,
  detailSetFields?: readonly DetailSetFields[],
): EventAction => ({ type: "UPDATE_EVENT_DATA", params: { eventData, eventId, detailSetFields } });
export const resetEventToPrev = (prevEvent: EventRecord, eventId: string): EventAction => ({
  type: "RESET_EVENT_PREV",
  params: { prevEvent, eventId },
});

/** Adds a row to a table of the record's report; a planning download keeps it until the server has it. */
export const addDetailRow = (id: string, kind: string, row: DetailRow): EventAction => ({
  type: "DETAIL_ROW_ADD",
  params: { id, kind, row },
});
/** Flags a row as deleted; a planning download keeps the flag until the server has heard of it. */
export const deleteDetailRow = (id: string, kind: string, rowId: string): EventAction => ({
  type: "DETAIL_ROW_DELETE",
  params: { id, kind, rowId },
});
/** Marks a report value, by its path in the form models, as changed by the worker and not yet sent. */
export const reportChanged = (path: Path): EventAction => ({ type: "REPORT_CHANGED", params: { path } });
export const reportSent = (paths: readonly Path[]): EventAction => ({ type: "REPORT_SENT", params: { paths } });

/** Changes a planned parcel, and its row in every record of the appointment. */
export const updateParcel = (
  parcel: ParcelUpdate["parcel"],
  values: ParcelUpdate["values"],
  columns: ParcelUpdate["columns"],
): EventAction => ({ type: "PARCEL_UPDATE", params: { parcel, values, columns } });

export const getSupplies = (supplies: readonly Supply[]): EventAction => ({ type: "GET_SUPPLIES", params: supplies });
export const getProducts = (products: readonly ProductGroup[]): EventAction => ({
  type: "GET_PRODUCTS",
  params: products,
});

/** The `messages` slice takes these. */
export const fetchMessageBegin = () => ({ type: "FETCH_MESSAGES_BEGIN" as const });
export const fetchMessageSucces = <Reply, CoWorker>(messages: Reply, coWorkersList: CoWorker) => ({
  type: "FETCH_MESSAGES_SUCCESS" as const,
  params: { messages, coWorkersList },
});
export const fetchMessageFailure = (error?: number) => ({ type: "FETCH_MESSAGES_FAILURE" as const, params: { error } });
