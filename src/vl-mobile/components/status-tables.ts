/*
 * Holds the constant tables that translate statuses into icons, labels, colours and step codes.
 * Those typed as `Table` accept any string as a key and may yield undefined, so a caller needs a
 * fallback for a status that is not listed. `eventStatus` and `eventStatusTasks` belong together:
 * the first turns a status into a code, the second a code into its step.
 */
import type { MessageKey } from "language/text";

/** Keyed by what records and the server hold, which may be anything. */
type Table<Value> = Readonly<Partial<Record<string, Value>>>;

/** Appointment status -> font icon. */
export const statusIcons: Table<string> = {
  FIXED: "ic_event",
  CANDIDATE: "ic_event",
  REFUSED: "ic_event_busy",
  ACCEPTED: "ic_event_available",
  STARTED: "ic_play_arrow",
  FINISHED: "ic_check",
  CANCELLED: "ic_undo",
  PAUSED: "ic_pause",
  RESUMED: "ic_play_arrow",
  UNKNOWN: "ic_event",
};

/** Appointment status, or type of another planning entry -> tooltip. */
export const textTooltips: Table<MessageKey> = {
  REST: "appli.apptRest",
  FIXED: "appli.apptTodo",
  ACCEPTED: "appli.apptAccepted",
  STARTED: "appli.apptInProgress",
  FINISHED: "appli.apptFinished",
  CANCELLED: "appli.apptAbandoned",
  REFUSED: "appli.apptRefused",
  UNAVAILABILITY: "appli.apptUnavailability",
  BREAK: "appli.apptBreak",
  ROUTE: "appli.apptRoute",
};

/**
 * The indexes run from 0 in the order of the entries, and only the information tab has no colour.
 */
export const taskTabs = {
  information: { id: "Information", index: 0, color: undefined },
  actions: { id: "Actions", index: 1, color: "#E0B17E" },
  products: { id: "Products", index: 2, color: "#721494" },
  report: { id: "Report", index: 3, color: "#CCDF95" },
} as const;

/**
 * `as const` keeps the values as literal types. Key and value are not always the same word: TASKS
 * stands for "statusTasks".
 */
export const taskDetailKinds = {
  PARCEL: "parcel",
  SUPPLIES: "supplies",
  PRODUCTS: "products",
  TASKS: "statusTasks",
} as const;

/** Appointment status -> code of its step in `eventStatusTasks`. */
export const eventStatus: Table<number> = { FIXED: 2, ACCEPTED: 3, STARTED: 5, FINISHED: 6 };

type StatusTaskStep = { id: string; key: string; label: MessageKey; status: string };

/**
 * Each entry leads back to its status: STARTED has code 5, and step 5 names STARTED. A new step
 * needs an entry in both tables. Codes 1 and 4 have none and yield undefined.
 */
export const eventStatusTasks: Table<StatusTaskStep> = {
  2: { id: "2", key: "plan", label: "task.buttonPlan", status: "FIXED" },
  3: { id: "3", key: "accept", label: "task.buttonAccept", status: "ACCEPTED" },
  5: { id: "5", key: "begin", label: "task.buttonBegin", status: "STARTED" },
  6: { id: "6", key: "done", label: "task.buttonEnd", status: "FINISHED" },
};

/** Screens list an appointment's parcels in this order. The empty status is that of a parcel not yet scanned. */
export const scanStatus: Table<{ id?: string; label: MessageKey }> = {
  "": { label: "scan.noParcelTime.label" },
  PickupFromDepot: { id: "PickupFromDepot", label: "scan.pickupFromDepot" },
  DeliveryToDepot: { id: "DeliveryToDepot", label: "scan.deliveryToDepot" },
  DeliveryToCustomer: { id: "DeliveryToCustomer", label: "scan.deliveryToCustomer" },
  PickupFromCustomer: { id: "PickupFromCustomer", label: "scan.pickupFromCustomer" },
  MissingParcel: { id: "MissingParcel", label: "scan.missingParcel" },
};

/**
 * The keys are not quite those of `scanStatus`: the colleague statuses and `noPlanningParcel` have
 * a colour but no entry there, while the empty status has a label but no colour here.
 */
export const scanColor: Table<string> = {
  PickupFromDepot: "#e4e897",
  DeliveryToCustomer: "#345e2c",
  DeliveryToDepot: "#edb65c",
  PickupFromCustomer: "#a0ed79",
  "DeliveryToColleague-Pending": "#5cd7db",
  PickupFromColleague: "#ff6eff",
  "DeliveryToColleague-Confirmed": "#3b4596",
  MissingParcel: "#808080",
  noPlanningParcel: "#c94da8",
};
