import { dayOf } from "../store/event-dates";
import { recordAt, recordKey } from "../store/event-records";
import type { EventParcel, EventRecord } from "../store/event-types";
import { isOfToday } from "../store/planning-day";
import type { Thunk } from "../store/state";
import { presentDay } from "../store/today";
import { isPickup } from "./parcel-status";
import { awaitsVisit, presentAppointment } from "./parcels";
import { addItemToList, deleteItem, updateItem } from "./scan-changes";

interface Planned {
  parcel: EventParcel;
  event?: EventRecord;
  isToday: boolean;
}

/** Several appointments may plan a code: a handled parcel counts before another, and today's before another day's. */
const weight = ({ parcel, isToday }: Planned) => Number(parcel.parcelValues.status !== "") * 2 + Number(isToday);

/** Brings the scan records into line with the planning: it may know more than this phone, and a day may be over. */
export const takeInPlannedParcels = (): Thunk => (dispatch, getState) => {
  const state = getState();
  const { events, scans, settings } = state;
  const isTodays = isOfToday(settings);
  const today = dayOf(presentDay(settings));
  /** What is in the vehicle stays until it has left it. */
  const isPast = (status: string, event: EventRecord) =>
    !isPickup(status) && !isTodays(event) && dayOf(event.start) < today;
  const over = scans.items.filter(
    ({ status, event }) => event && isPast(recordAt(events, recordKey(event)) ? status : "", event),
  );
  if (over.length)
    dispatch(
      deleteItem(
        over.map(({ itemName }) => itemName),
        true,
      ),
    );

  const appointments = new Map<string, Omit<Planned, "parcel">>();
  const byCode = new Map<string, Planned>();
  for (const parcel of events.eventParcels) {
    const { eventId, parcelValues } = parcel;
    if (!appointments.has(eventId)) {
      const event = presentAppointment(state, eventId);
      appointments.set(eventId, { event, isToday: event !== undefined && isTodays(event) });
    }
    const planned = { parcel, ...appointments.get(eventId)! };
    const { qrcode = "", status } = parcelValues;
    const other = byCode.get(qrcode);
    if (!(planned.event && isPast(status, planned.event)) && (!other || weight(planned) >= weight(other)))
      byCode.set(qrcode, planned);
  }

  const isWaiting = awaitsVisit(state);
  const records = new Map(getState().scans.items.map((item) => [item.itemName, item]));
  for (const [qrcode, { parcel, event, isToday }] of byCode) {
    const values = { ...parcel.parcelValues, qrcode, event };
    const known = records.get(qrcode);
    if (!known) {
      if (values.status && values.status !== "MissingParcel" && !isWaiting(values, parcel.eventId))
        dispatch(addItemToList(values, event));
    } else if (
      (isToday || isPickup(known.status)) &&
      Object.entries(values).some(([field, value]) => known[field] !== value)
    )
      dispatch(updateItem(values, event));
  }
};

/** Forgets the parcels without a status whose appointment has left the planning. */
export const forgetClearedParcels = (): Thunk => (dispatch, getState) => {
  const { scans, events } = getState();
  const cleared = scans.items.filter(({ status, event }) => !status && !(event && recordAt(events, recordKey(event))));
  if (cleared.length)
    dispatch(
      deleteItem(
        cleared.map(({ itemName }) => itemName),
        true,
      ),
    );
};
