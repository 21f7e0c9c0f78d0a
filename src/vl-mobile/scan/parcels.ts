import { momentOf } from "bv-react-utils/date-value";
import { dayOf } from "../store/event-dates";
import { isMission } from "../store/event-records";
import type { EventParcel, EventRecord, ParcelValues } from "../store/event-types";
import { findAppointment, isOver, recordsOfToday } from "../store/planning-day";
import type { ScanRecord } from "../store/scan-types";
import type { RootState } from "../store/state";
import type { Clock } from "../store/today";
import { isPickup, stampFields } from "./parcel-status";

/** Who asks may know a part of the settings only. */
type Planning = { settings: Clock } & Pick<RootState, "events">;

/** An appointment as the planning has it now; of several slots today's. */
export const presentAppointment = (state: Planning, eventId: string): EventRecord | undefined =>
  findAppointment(state.events, eventId, state.settings);

/** Tells whether a parcel was brought back to the depot before a visit of today, for which it is to go out again. */
export function awaitsVisit(state: Planning): (parcel: ParcelValues, eventId: string) => boolean {
  // The slots of an appointment show each other's end.
  const visits = recordsOfToday(state.events, state.settings).filter((visit) => visit.slotId || !isOver(visit));
  return ({ status, datetimeDeliveryToDepot: back }, eventId) =>
    status === "DeliveryToDepot" && visits.some(({ id, start }) => id === eventId && momentOf(start) > momentOf(back));
}

/** When a parcel took its status, in milliseconds: long ago where no time is told, 0 before its first scan. */
const scannedAt = (parcel: ParcelValues) => (parcel.status ? momentOf(parcel[stampFields(parcel.status)[0]]) || 1 : 0);

export const dayOfScan = (parcel: ParcelValues): string => dayOf(scannedAt(parcel));

/** The planned parcel of each code. Several appointments may plan one: where it was scanned last tells where it is. */
export function lastScanned(parcels: readonly EventParcel[]): ReadonlyMap<string | undefined, EventParcel> {
  const byCode = new Map<string | undefined, EventParcel>();
  for (const parcel of parcels) {
    const { qrcode } = parcel.parcelValues;
    const other = byCode.get(qrcode);
    if (!other || scannedAt(parcel.parcelValues) >= scannedAt(other.parcelValues)) byCode.set(qrcode, parcel);
  }
  return byCode;
}

const notPickedUp = { status: "", iconStyle: "", pickupStatus: "" };

/** The planned parcels that the worker deals with now: what else is in the vehicle, then today's, in the order of the day. */
export function parcelsInReach(state: Planning): EventParcel[] {
  const appointments = recordsOfToday(state.events, state.settings).filter(isMission);
  const ofToday = new Map<string, EventParcel[]>(appointments.map(({ id }) => [id, []]));
  const isWaiting = awaitsVisit(state);
  for (const parcel of state.events.eventParcels) {
    const { eventId, parcelValues } = parcel;
    // One that waits in the depot to go out again counts as one that nobody has handled.
    const present = isWaiting(parcelValues, eventId)
      ? { ...parcel, parcelValues: { ...parcelValues, ...notPickedUp } }
      : parcel;
    ofToday.get(eventId)?.push(present);
  }
  const inVehicle = [...lastScanned(state.events.eventParcels).values()].filter(
    ({ eventId, parcelValues }) => isPickup(parcelValues.status) && !ofToday.has(eventId),
  );
  return [...inVehicle, ...[...ofToday.values()].flat()];
}

const begunAt = ({ achievement }: EventRecord) => momentOf(achievement?.startAchievedDate) || 0;

/** The appointment under way: of several, as where the end of one was forgotten, the one that was begun last. */
export const startedAppointment = ({ events: { byId, idList } }: Planning): EventRecord | undefined =>
  idList
    .map((key) => byId[key])
    .filter((event) => isMission(event) && event.status === "STARTED")
    .sort((first, second) => begunAt(first) - begunAt(second))
    .at(-1);

export const scanOf = ({ scans }: Pick<RootState, "scans">, code: string): ScanRecord | undefined =>
  scans.items.find(({ itemName }) => itemName === code);

/** The planned parcel of a code; where several appointments plan it, that of the appointment it was scanned for. */
export function plannedParcel(state: Pick<RootState, "events" | "scans">, code: string): EventParcel | undefined {
  const planned = state.events.eventParcels.filter(({ parcelValues }) => parcelValues.qrcode === code);
  const scannedFor = scanOf(state, code)?.event?.id;
  return planned.find(({ eventId }) => eventId === scannedFor) ?? planned[0];
}
