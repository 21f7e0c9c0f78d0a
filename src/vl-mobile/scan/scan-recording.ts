import type { MessageKey } from "language/text";
import type { PositionFix } from "phone/bridge";
import { type CallingScreen, closePopup, openPopup, tell } from "requests/calling-screen";
import { updateParcel } from "../event/event-actions";
import { getCurrentPosition } from "../map/utils/utils";
import type { EventParcel } from "../store/event-types";
import type { Scan, ScanRecord } from "../store/scan-types";
import type { RootState, Thunk } from "../store/state";
import { sendParcels, writeParcel } from "./parcel-changes";
import { isDelivery, isPickup, stampFields, withoutLastScan } from "./parcel-status";
import {
  awaitsVisit,
  lastScanned,
  parcelsInReach,
  plannedParcel,
  presentAppointment,
  scanOf,
  startedAppointment,
} from "./parcels";
import { addItemToList, deleteItem, updateItem } from "./scan-changes";

/** A notice of the scan screen. */
export interface ScanNotice {
  notifMsg?: MessageKey;
  notifType?: "ERROR" | "WARNING" | "INFO" | "SUCCESS";
  isNotifClosable?: boolean;
  /** Seconds; a negative time leaves it to the worker. */
  notifTimer?: number;
}

/** A notice that takes the place of another one, with a time of its own. */
export const freshNotice = (notice: ScanNotice): ScanNotice => ({
  isNotifClosable: undefined,
  notifTimer: undefined,
  ...notice,
});

interface Objection {
  text: MessageKey;
  /** The worker decides whether the parcel is delivered all the same. */
  canProceed?: boolean;
}

/** What speaks against recording a scan, if anything does. */
export function objectionTo(
  { qrcode, status }: Pick<Scan, "qrcode" | "status">,
  state: Pick<RootState, "scans" | "events" | "settings">,
): Objection | undefined {
  const planned = parcelsInReach(state).filter(({ parcelValues }) => parcelValues.qrcode === qrcode);
  const isWaiting = awaitsVisit(state);
  const scanned = scanOf(state, qrcode);
  const known = scanned && planned.some(({ eventId }) => isWaiting(scanned, eventId)) ? undefined : scanned;
  if (isDelivery(known?.status)) return { text: "scan.differentStatus" };
  if (isPickup(status) && isPickup(known?.status)) return { text: "scan.duplicateItem" };
  if (!isPickup(status) && !isPickup(known?.status) && !known?.pickupStatus) return { text: "scan.parcelNotPicked" };
  if (!planned.length) return { text: "scan.noPlanningParcel" };
  const started = startedAppointment(state);
  if (status !== "DeliveryToCustomer" || planned.some(({ eventId }) => eventId === started?.id)) return undefined;
  return { text: started ? "scan.wrongDeliveryparcel" : "scan.noAppointmentStarted", canProceed: true };
}

type Place = Pick<PositionFix["coords"], "longitude" | "latitude">;

const positionNotices: Readonly<Record<number, ScanNotice>> = {
  1: { notifMsg: "geolocation.errorCode.1", notifType: "WARNING", isNotifClosable: true, notifTimer: -1 },
  2: { notifMsg: "geolocation.errorCode.2", notifType: "ERROR" },
  3: { notifMsg: "geolocation.errorCode.3", notifType: "WARNING" },
};

/**
 * Finds where a parcel is scanned. When the phone cannot tell, its last reported position has to do; when the worker has
 * denied it, there is no answer.
 */
export const getParcelCurrentPosition =
  (updatePosition: (place: Place, component: CallingScreen) => void, component: CallingScreen): Thunk =>
  (_, getState) =>
    getCurrentPosition(
      ({ coords: { longitude, latitude } }) => {
        closePopup(component, "loader");
        updatePosition({ longitude, latitude }, component);
      },
      component,
      // A phone without positions has none available.
      ({ code }) => {
        if (code === 1 && component.hasClosed) tell(component, { errorNotif: true, errorType: "position" });
        else tell(component, { ...freshNotice(positionNotices[code] ?? positionNotices[2]) });
        const last = getState().settings.bvLocationPosStored.at(-1);
        if (code !== 1) updatePosition(last ?? { longitude: 0, latitude: 0 }, component);
      },
    );

/** Records a scan in the parcel's record and in the planning, and sends the appointment. */
const recordScan =
  (scan: Scan, screen: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    const known = scanOf(state, scan.qrcode);
    const planned = parcelsInReach(state).filter(({ parcelValues }) => parcelValues.qrcode === scan.qrcode);
    // Where several appointments plan a code, it is for the one under way.
    const started = startedAppointment(state)?.id;
    const parcel =
      planned.find(({ eventId }) => eventId === started) ??
      planned.at(-1) ??
      // Its day may have ended while the worker was asked about it.
      plannedParcel(state, scan.qrcode);
    if (!parcel || (isDelivery(scan.status) && !isPickup(known?.status))) return;

    const pickupStatus = isPickup(scan.status) ? scan.status : known?.pickupStatus || known?.status;
    const values = { ...scan, pickupStatus };
    for (const other of planned) if (other !== parcel) dispatch(updateParcel(other, values, []));
    dispatch(writeParcel(parcel, values));
    const event = presentAppointment(getState(), parcel.eventId);
    dispatch(known ? updateItem({ ...values, event }, event) : addItemToList(values, event));
    dispatch(sendParcels(parcel.eventId, screen));
  };

/** Records a scan where the worker is now, be the screen still open or not. */
export const recordHere =
  (scan: Scan, screen: CallingScreen): Thunk =>
  (dispatch) => {
    const [, longitudeField, latitudeField] = stampFields(scan.status);
    openPopup(screen, "loader");
    dispatch(
      getParcelCurrentPosition(
        ({ longitude, latitude }) =>
          dispatch(recordScan({ ...scan, [longitudeField]: longitude, [latitudeField]: latitude }, screen)),
        screen,
      ),
    );
  };

/** Takes the last scan of a parcel back, and tells the server. */
export const cancelScan =
  (item: ScanRecord, screen: CallingScreen): Thunk =>
  (dispatch, getState) => {
    // A second tap on the same answer must not take the scan before it back as well.
    if (scanOf(getState(), item.itemName)?.status !== item.status) return;
    const parcel = plannedParcel(getState(), item.itemName);
    dispatch(deleteItem([item.itemName], false));
    if (!parcel) return;
    const { qrcode } = parcel.parcelValues;
    const values = withoutLastScan(item);
    for (const other of parcelsInReach(getState()))
      if (other.parcelValues.qrcode === qrcode) dispatch(updateParcel(other, values, []));
    dispatch(writeParcel(parcel, values));
    dispatch(sendParcels(parcel.eventId, screen));
  };

/** The parcels of today that nobody has handled yet, be it for another appointment. */
export function missedParcels(state: Pick<RootState, "events" | "settings">): EventParcel[] {
  const last = lastScanned(state.events.eventParcels);
  return parcelsInReach(state).filter(
    ({ parcelValues: { status, qrcode } }) => !status && !isPickup(last.get(qrcode)?.parcelValues.status),
  );
}

/** Records parcels that the depot does not have, and sends each of their appointments once. */
export const declareMissing =
  (parcels: readonly EventParcel[], screen: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const status = { status: "MissingParcel", iconStyle: "MissingParcel" };
    for (const parcel of parcels) {
      dispatch(writeParcel(parcel, status));
      const { qrcode = "" } = parcel.parcelValues;
      const event = presentAppointment(getState(), parcel.eventId);
      const values = { ...parcel.parcelValues, ...status, qrcode };
      dispatch(scanOf(getState(), qrcode) ? updateItem({ ...values, event }, event) : addItemToList(values, event));
    }
    for (const eventId of new Set(parcels.map((parcel) => parcel.eventId))) dispatch(sendParcels(eventId, screen));
  };
