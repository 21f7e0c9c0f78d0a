import { dayOf } from "../store/event-dates";
import { findAppointment, isMission } from "../store/event-records";
import type { EventParcel, EventRecord } from "../store/event-types";
import { recordsOfToday } from "../store/planning-day";
import type { ScanRecord } from "../store/scan-types";
import type { RootState } from "../store/state";
import { type Clock, daysOfToday, tourDayOf } from "../store/today";

/** Who asks may know a part of the settings only. */
type Day = { settings: Clock };
type Planning = Day & Pick<RootState, "events">;

/** An appointment as the planning has it now; of several slots today's. */
export const presentAppointment = (state: Planning, eventId: string): EventRecord | undefined =>
  findAppointment(state.events, eventId, daysOfToday(state.settings));

export const isOfEarlierDay = (state: Day, time: unknown): boolean => {
  const day = dayOf(time);
  return day !== "" && day < daysOfToday(state.settings)[0];
};

export const isOfToday = (state: Day, time: unknown): boolean => daysOfToday(state.settings).includes(dayOf(time));

const notPickedUp = { status: "", iconStyle: "", pickupStatus: "" };

/** The planned parcels. One that was brought back to the depot on an earlier day waits there to be picked up again. */
export const presentParcels = (state: Planning): EventParcel[] =>
  state.events.eventParcels.map((parcel) => {
    const { status, datetimeDeliveryToDepot } = parcel.parcelValues;
    const isBack = status === "DeliveryToDepot" && isOfEarlierDay(state, tourDayOf(datetimeDeliveryToDepot));
    return isBack ? { ...parcel, parcelValues: { ...parcel.parcelValues, ...notPickedUp } } : parcel;
  });

/** The planned parcels of today's appointments, in the order of the day. */
export function parcelsOfToday(state: Planning): EventParcel[] {
  const appointments = recordsOfToday(state.events, state.settings).filter(isMission);
  const byAppointment = new Map<string, EventParcel[]>(appointments.map(({ id }) => [id, []]));
  for (const parcel of presentParcels(state)) byAppointment.get(parcel.eventId)?.push(parcel);
  return [...byAppointment.values()].flat();
}

export const startedAppointment = ({ events: { byId, idList } }: Planning): EventRecord | undefined =>
  idList
    .map((key) => byId[key])
    .filter((event) => isMission(event) && event.status === "STARTED")
    .at(-1);

export const scanOf = ({ scans }: Pick<RootState, "scans">, code: string): ScanRecord | undefined =>
  scans.items.find(({ itemName }) => itemName === code);

/** The planned parcel of a code; where several appointments plan it, that of the appointment it was scanned for. */
export function plannedParcel(state: Pick<RootState, "events" | "scans">, code: string): EventParcel | undefined {
  const planned = state.events.eventParcels.filter(({ parcelValues }) => parcelValues.qrcode === code);
  const scannedFor = scanOf(state, code)?.event?.id;
  return planned.find(({ eventId }) => eventId === scannedFor) ?? planned[0];
}
