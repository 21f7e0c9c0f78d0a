import { dayOf } from "../store/event-dates";
import { recordAt, recordKey } from "../store/event-records";
import type { EventRecord, ParcelValues } from "../store/event-types";
import { isOfToday } from "../store/planning-day";
import type { Thunk } from "../store/state";
import { presentDay } from "../store/today";
import { isPickup } from "./parcel-status";
import { awaitsVisit, dayOfScan, lastScanned, presentAppointment } from "./parcels";
import { addItemToList, deleteItem, updateItem } from "./scan-changes";

/** Brings the scan records into line with the planning: it may know more than this phone, and a day may be over. */
export const takeInPlannedParcels = (): Thunk => (dispatch, getState) => {
  const state = getState();
  const { events, scans, settings } = state;
  const isTodays = isOfToday(settings);
  const today = dayOf(presentDay(settings));
  /** What is in the vehicle stays until it has left it, and what was scanned today until the day is over. */
  const isPast = (parcel: ParcelValues, event: EventRecord) =>
    !(isPickup(parcel.status) && recordAt(events, recordKey(event))) && !isTodays(event) && dayOfScan(parcel) < today;
  const over = scans.items.filter((item) => item.event && isPast(item, item.event));
  if (over.length)
    dispatch(
      deleteItem(
        over.map(({ itemName }) => itemName),
        true,
      ),
    );

  const isWaiting = awaitsVisit(state);
  const appointments = new Map<string, EventRecord | undefined>();
  const records = new Map(getState().scans.items.map((item) => [item.itemName, item]));
  for (const [qrcode = "", { eventId, parcelValues }] of lastScanned(events.eventParcels)) {
    if (!appointments.has(eventId)) appointments.set(eventId, presentAppointment(state, eventId));
    const event = appointments.get(eventId);
    if (event && isPast(parcelValues, event)) continue;
    const values = { ...parcelValues, qrcode, event };
    const known = records.get(qrcode);
    if (!known) {
      if (values.status && values.status !== "MissingParcel" && !isWaiting(values, eventId))
        dispatch(addItemToList(values, event));
    } else if (Object.entries(values).some(([field, value]) => known[field] !== value))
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
