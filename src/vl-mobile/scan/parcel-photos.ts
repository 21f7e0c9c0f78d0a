import { type CallingScreen, noScreen } from "requests/calling-screen";
import { type PhotoKind, sendPhotos, uploadQueue, withdrawPhoto } from "requests/photo-queue";
import type { SessionSettings } from "requests/session";
import type { PhotoRecord, QueuedPhoto } from "../store/event-types";
import type { RootState, Thunk } from "../store/state";
import { deleteParcelPhoto, describeParcel, parcelPhotoArrived, sendParcels } from "./parcel-changes";
import { plannedParcel } from "./parcels";
import { errorOfflineParcelPhoto, initPausedParcelPhoto, savePausedParcelPhoto } from "./scan-changes";

/** What the server knows a parcel's photos by: its row in the planning, or its code when the planning lacks it. */
export const parcelIdOf = (state: Pick<RootState, "events" | "scans">, code: string): string =>
  plannedParcel(state, code)?.parcelId ?? code;

const plannedAs = ({ events }: Pick<RootState, "events">, id: string) =>
  events.eventParcels.find(({ parcelId }) => parcelId === id);

const markArrived =
  ({ id, path }: QueuedPhoto): Thunk =>
  (dispatch, getState) =>
    dispatch(parcelPhotoArrived(plannedAs(getState(), id)?.parcelValues.qrcode ?? id, path));

/** Marks a parcel as one that has photos, and sends its appointment. */
const tellOfPhotos =
  (id: string, hasArrived: boolean, screen: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const parcel = plannedAs(getState(), id);
    if (!parcel) return;
    const { qrcode = "", photo } = parcel.parcelValues;
    // A weak network may fail a photo at each try, and the appointment tells of it already.
    if (photo && !hasArrived) return;
    if (!photo) dispatch(describeParcel(qrcode, { photo: "scan" }, parcel));
    dispatch(sendParcels(parcel.eventId, screen));
  };

export const parcelPhotos: PhotoKind = {
  entity: "parcel",
  queue: ({ scans }) => scans.pausedParcelPhoto,
  save: savePausedParcelPhoto,
  remove: initPausedParcelPhoto,
  offline: (isWaiting, status = 0) => errorOfflineParcelPhoto(isWaiting && status === 0),
  arrived: markArrived,
  ended: ({ id }, hasArrived) => tellOfPhotos(id, hasArrived, noScreen),
  part: "AppointmentDetails/",
  sentLine: "[Velmora Mobile] [info]  Photos send successfully",
  failedLine: "[Velmora Mobile] [error] Sending Failed.",
  againLine: "Try uploading parcel photo after session not found",
};

/** Sends the parcel photos that wait in the queue. */
export const uploadParcelPhotos = (settings: SessionSettings, component?: CallingScreen | null) =>
  uploadQueue(parcelPhotos, settings, component);

/** Queues photos of a parcel and sends all that waits. The parcel's screen hears what becomes of its appointment. */
export const fetchSendParcelPhotos = (
  settings: SessionSettings,
  parcelId: string,
  arrayPhotos: readonly PhotoRecord[],
  component?: CallingScreen | null,
  parcelScreen = noScreen,
) => {
  const ended = ({ id }: QueuedPhoto, hasArrived: boolean) =>
    tellOfPhotos(id, hasArrived, id === parcelId ? parcelScreen : noScreen);
  return sendPhotos({ ...parcelPhotos, ended }, settings, parcelId, arrayPhotos, component);
};

/** Deletes a photo of a parcel, and takes it out of what waits to be sent. */
export const discardParcelPhoto =
  (code: string, photo: PhotoRecord): Thunk =>
  (dispatch, getState) => {
    dispatch(withdrawPhoto(parcelPhotos, parcelIdOf(getState(), code), photo.src));
    dispatch(deleteParcelPhoto(code, photo));
  };
