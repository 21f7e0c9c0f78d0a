import type { CallingScreen } from "requests/calling-screen";
import { sendFromElsewhere } from "../event/appointment/sending";
import { getIdsToUpdate } from "../event/appointment/status-rules";
import { reportChanged, updateParcel } from "../event/event-actions";
import { getSettingsFieldNames } from "../store/event-dates";
import { keysOf, recordKey, tablesOf, visitsOf, withArrived, withoutPhoto } from "../store/event-records";
import type { EventParcel, EventRecord, ParcelValues, PhotoRecord } from "../store/event-types";
import type { Thunk } from "../store/state";
import { plannedParcel, presentAppointment, scanOf } from "./parcels";
import { updateItem } from "./scan-changes";

/** Writes values into a planned parcel and into its row of the appointment. */
export const writeParcel =
  (parcel: EventParcel, values: Readonly<Record<string, unknown>>): Thunk =>
  (dispatch, getState) =>
    void dispatch(updateParcel(parcel, values, getSettingsFieldNames(getState().settings.detailSetFields)));

/**
 * Changes what the worker says of a parcel, in its record and in the planning. It reaches the server with the next send
 * of the appointment, and a planning download keeps it until then.
 */
export const describeParcel =
  (
    code: string,
    values: Pick<Partial<ParcelValues>, "comment" | "photo" | "photosTaken">,
    meant?: EventParcel,
  ): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    const parcel = meant ?? plannedParcel(state, code);
    if (parcel) {
      const { eventId, parcelId, setIndex } = parcel;
      const columns = getSettingsFieldNames(state.settings.detailSetFields);
      dispatch(writeParcel(parcel, values));
      for (const key of keysOf(state.events, eventId)) {
        const { kind = "" } = tablesOf(state.events.byId[key])[setIndex] ?? {};
        for (const column of Object.keys(values).filter((name) => columns.includes(name)))
          dispatch(reportChanged(["eventDetailForms", key, kind, parcelId, column]));
      }
    }
    dispatch(updateItem({ qrcode: code, ...values }));
  };

/** Changes the photos that the phone keeps of a parcel, as they are at this moment. */
const changePhotos =
  (code: string, change: (photos: readonly PhotoRecord[]) => readonly PhotoRecord[]): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    const record = scanOf(state, code) ?? plannedParcel(state, code)?.parcelValues;
    dispatch(describeParcel(code, { photosTaken: change(record?.photosTaken ?? []) }));
  };

export const addParcelPhoto = (code: string, photo: PhotoRecord) => changePhotos(code, (photos) => [...photos, photo]);

export const deleteParcelPhoto = (code: string, photo: PhotoRecord) =>
  changePhotos(code, (photos) => withoutPhoto(photos, photo));

/** Marks a photo that the server has; the phone's storage gives it up first. */
export const parcelPhotoArrived = (code: string, picture: string) =>
  changePhotos(code, (photos) => withArrived(photos, picture));

/** Sends the present state of an appointment; tells whether the planning still has it. */
export const sendParcels =
  (eventId: string, screen: CallingScreen): Thunk<boolean> =>
  (dispatch, getState) => {
    const { events } = getState();
    // Another slot than the one whose status the worker changed last would take back what the server was told with it.
    const changedAt = ({ lastChange }: EventRecord) => lastChange?.at ?? 0;
    const [last] = visitsOf(events, eventId).sort((first, second) => changedAt(second) - changedAt(first));
    const event = last?.lastChange ? last : presentAppointment(getState(), eventId);
    if (event) {
      // Of several slots on a day the customer has signed one.
      const signed = getIdsToUpdate(event, events, "day").find((key) => events.byId[key].attachment?.signature);
      dispatch(sendFromElsewhere(signed ?? recordKey(event), screen));
    }
    return event !== undefined;
  };
