import { recordAt, recordKey } from "../store/event-records";
import type { EventParcel, EventRecord } from "../store/event-types";
import type { Thunk } from "../store/state";
import { isOfEarlierDay, isOfToday, presentAppointment, presentParcels } from "./parcels";
import { addItemToList, deleteItem, updateItem } from "./scan-changes";

interface Planned {
  parcel: EventParcel;
  event?: EventRecord;
  isToday: boolean;
}

/** Several appointments may plan a code: today's counts before another day's, and a handled parcel before another. */
const weight = ({ parcel, isToday }: Planned) => Number(isToday) * 2 + Number(parcel.parcelValues.status !== "");

/** Brings the scan records into line with the planning: it may know more than this phone, and a day may be over. */
export const takeInPlannedParcels = (): Thunk => (dispatch, getState) => {
  const state = getState();
  const over = state.scans.items.filter(({ event }) => isOfEarlierDay(state, event?.start));
  if (over.length)
    dispatch(
      deleteItem(
        over.map(({ itemName }) => itemName),
        true,
      ),
    );

  const appointments = new Map<string, Omit<Planned, "parcel">>();
  const byCode = new Map<string, Planned>();
  for (const parcel of presentParcels(state)) {
    const { eventId, parcelValues } = parcel;
    if (!appointments.has(eventId)) {
      const event = presentAppointment(state, eventId);
      appointments.set(eventId, { event, isToday: isOfToday(state, event?.start) });
    }
    const planned = { parcel, ...appointments.get(eventId)! };
    const { qrcode = "" } = parcelValues;
    const other = byCode.get(qrcode);
    if (!isOfEarlierDay(state, planned.event?.start) && (!other || weight(planned) >= weight(other)))
      byCode.set(qrcode, planned);
  }

  const records = new Map(getState().scans.items.map((item) => [item.itemName, item]));
  for (const [qrcode, { parcel, event, isToday }] of byCode) {
    const values = { ...parcel.parcelValues, qrcode, event };
    const known = records.get(qrcode);
    if (!known) {
      if (values.status && values.status !== "MissingParcel") dispatch(addItemToList(values, event));
    } else if (isToday && Object.entries(values).some(([field, value]) => known[field] !== value))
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
