import type { Path } from "form-model/path";
import type { ReplyList } from "./list-of";

/** Degrees; empty when the phone found no position. */
export interface Position {
  lon?: number;
  lat?: number;
}

/** What was realised. The dates are in store form, and empty when not set. */
export interface Achievement {
  startAchievedDate?: string;
  endAchievedDate?: string;
  comment?: string;
  /** Why the worker refused the appointment or gave it up; the server takes it as the comment. */
  reason?: string;
  startPosition?: Position;
  endPosition?: Position;
}

export interface SignatureAttachment {
  /** The data URL of an SVG drawing; null when the pad was left empty. */
  signature?: string | null;
  fileExtension?: string;
  fileName?: string;
}

/** The server's files, and the client's signature. */
export interface Attachment extends SignatureAttachment {
  downloadURL?: ReplyList<string> | { value?: ReplyList<string> };
}

/** A photo that waits in a queue of the store: what it belongs to, and its data URL. */
export interface QueuedPhoto {
  readonly id: string;
  readonly path: string;
}

export interface PhotoRecord {
  /** The data URL of a JPEG, by which a photo is known. */
  src: string;
  w?: number;
  h?: number;
  title?: string;
  /** The server has it. */
  uploaded?: boolean;
}

export interface DataItem {
  id: string;
  type?: string;
  label?: string;
  value?: unknown;
  standardHandling?: string;
  onStartHandling?: string;
  onEndHandling?: string;
  possibleValues?: { value?: ReplyList<string> };
}

export interface DetailRow {
  id: string;
  isActive?: boolean;
  /** Deleted on the phone; the row stays until the server has heard of it. */
  deleteAction?: boolean;
  /** One value per column of the table's definition, by position. */
  values?: ReplyList<unknown>;
}

export interface DetailSet {
  kind?: string;
  items?: ReplyList<DetailRow>;
}

export interface Slot {
  start: string;
  end: string;
  /** When the travel to this slot begins. */
  previousTripStart?: string;
}

export interface EventLocation {
  address?: string;
  number?: string;
  postCode?: string;
  city?: string;
  country?: string;
  addressInfo?: string;
  lon?: number;
  lat?: number;
}

export interface EventContact {
  firstName?: string;
  lastName?: string;
  phone?: string;
  email?: string;
}

export interface TimeOfDay {
  hourOfDay?: number;
  minuteOfHour?: number;
}

export interface TimeOfDayInterval {
  start?: TimeOfDay;
  end?: TimeOfDay;
}

interface TimeOfDayIntervals {
  timeOfDayInterval?: ReplyList<TimeOfDayInterval>;
}

/**
 * An entry of the planning: an appointment, one slot of an appointment with several, an absence or one day of it, a
 * break, or the way to an appointment.
 */
export interface EventRecord {
  /** The server's id, which the slots of one appointment share. */
  id: string;
  /** "MISSION", "UNAVAILABILITY", "REST", "BREAK", or "ROUTE" for the way to an appointment. */
  type: string;
  start: string;
  end: string;
  slots?: Slot[] | { slot?: ReplyList<Slot> };
  /** Only for one slot of several: the key of the record. */
  slotId?: string;
  /** The whole appointment's start and end. */
  startDay?: string;
  endDay?: string;
  first?: boolean;
  last?: boolean;

  status?: string;
  colorStatus?: string;
  /** The status that the worker gave it last, and when, in milliseconds. The server has one status for all slots. */
  lastChange?: { status?: string; at: number };
  label?: string;
  /** "validated", "requested", "refused" or "none". */
  unavailabilityStatus?: string;
  unavailabilityTypeId?: string | number;
  /** The type's name. */
  unavailabilityType?: string;
  customerId?: string;
  customerName?: string;
  location?: EventLocation;
  contact?: EventContact;
  description?: string;
  /** `defaultDuration`: seconds in the planning, minutes in a request. */
  taskTypes?: {
    taskType?: ReplyList<{ taskTypeId?: string; taskTypeName?: string; defaultDuration?: number | string }>;
  };
  priority?: number;
  timeOfDayIntervals?: ReplyList<TimeOfDayIntervals>;
  dateMinStart?: string;
  dateMaxEnd?: string;
  dailyStartTimeMin?: unknown;
  dailyStartTimeMax?: unknown;
  announcedArrivalStartTime?: string;
  announcedArrivalEndTime?: string;
  linkedEventType?: string;
  previousLinkedEvent?: Partial<EventRecord>;
  nextLinkedEvent?: Partial<EventRecord>;
  customerPreviousEventDate?: string;
  customerNextEventDate?: string;

  achievement?: Achievement;
  attachment?: Attachment;
  /** The worker's signature: one at the most. */
  otherAttachments?: ReplyList<SignatureAttachment>;
  noSignatory?: boolean;
  photos?: PhotoRecord[];
  clientComment?: string;
  clientRating?: number;
  data?: { dataItem?: ReplyList<DataItem>; detailSet?: ReplyList<DetailSet> };
  /** The server sends more than is read here. */
  [field: string]: unknown;
}

/** A parcel's values by column name; empty columns are left out. */
export interface ParcelValues {
  qrcode?: string;
  status: string;
  pickupStatus: string;
  iconStyle: string;
  comment?: string;
  /** Addresses of its photos on the server, separated by commas. */
  photo?: string;
  /** Taken on the phone, and kept there. */
  photosTaken?: readonly PhotoRecord[];
  [column: string]: unknown;
}

/** A planned parcel. Its appointment is found by `findAppointment`. */
export interface EventParcel {
  eventId: string;
  parcelId: string;
  parcelValues: ParcelValues;
  /** The number of parcels in its table. */
  count: number;
  /** Where its row stands: the table among the appointment's, and the row in the table. */
  setIndex: number;
  itemIndex: number;
}

export interface DownloadState {
  isFetched: boolean;
  isFetching: boolean;
  intervalId: number | null;
  /** An HTTP status, the reply's error code, or what describes a failed transfer. */
  error: number | string | null;
}

export interface Supply {
  id?: string;
  name: string;
}

export interface ProductGroup {
  name?: string;
  items?: ReplyList<Supply>;
}

/** What a planning with other slots has done to the keys of the records. */
export interface KeyChange {
  /** When it came, in milliseconds. */
  at: number;
  keys: readonly (readonly [from: string, to: string])[];
  /** The former keys of finished visits whose slot is gone: they lead to other visits now. */
  gone?: readonly string[];
}

export interface EventsState {
  byId: Readonly<Record<string, EventRecord>>;
  /** The keys of the records in planning order. */
  idList: readonly string[];
  lastRefresh: string | null;
  state: DownloadState;
  event: EventRecord | null;
  /** Appointment documents that wait for the network, oldest first, one per appointment. */
  pausedEvent: readonly string[];
  /** The unanswered documents that those of `pausedEvent` have replaced, oldest first. */
  replacedEvent: readonly string[];
  /** The appointments whose last change the server refused: they may still show it, until a planning sets them right. */
  refusedEvent: readonly string[];
  pausedPhoto: readonly QueuedPhoto[];
  errorPhotoOffline: boolean;
  errorEventOffline: boolean;
  updateEventError: readonly string[];
  eventParcels: readonly EventParcel[];
  supplies: readonly Supply[];
  products: readonly ProductGroup[];
  /**
   * What the worker changed in reports and no successful send has carried yet, as paths of the form models: a report
   * field, a table's cell, or, one key shorter, a row added or deleted.
   */
  unsentChanges: readonly Path[];
  /** The last few, oldest first: open pages and links still name the old keys. */
  keyChanges?: readonly KeyChange[];
}

/** What the fields of the appointments' reports hold: by record key, then by report field. */
export type EventForms = Readonly<Partial<Record<string, FormValues>>>;

/** What the tables of the reports hold: by record key, then by kind of table, row and column. */
export type EventDetailForms = Readonly<
  Partial<Record<string, Readonly<Partial<Record<string, Readonly<Partial<Record<string, FormValues>>>>>>>>
>;

export type FormValues = Readonly<Record<string, unknown>>;
