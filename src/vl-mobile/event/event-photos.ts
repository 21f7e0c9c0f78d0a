import type { CallingScreen } from "requests/calling-screen";
import { type PhotoKind, sendPhotos, uploadQueue, withdrawPhoto } from "requests/photo-queue";
import type { SessionSettings } from "requests/session";
import { keysOf, recordAt } from "../store/event-records";
import type { PhotoRecord } from "../store/event-types";
import type { Thunk } from "../store/state";
import { deletePhoto, errorOfflinePhoto, initPausedPhoto, savePausedPhoto, setUploadedPhoto } from "./event-changes";

/** Marks a photo as sent on every record of its appointment that shows it. */
export const defineUploadedPhotos =
  (eventId: string, picture: string): Thunk =>
  (dispatch, getState) => {
    const { events } = getState();
    for (const key of keysOf(events, eventId))
      if (events.byId[key].photos?.some(({ src }) => src === picture)) dispatch(setUploadedPhoto(key, picture));
  };

export const eventPhotos: PhotoKind = {
  entity: "event",
  queue: ({ events }) => events.pausedPhoto,
  save: savePausedPhoto,
  remove: initPausedPhoto,
  offline: errorOfflinePhoto,
  arrived: ({ id, path }) => defineUploadedPhotos(id, path),
  part: "Appointments/",
  againLine: "Try uploading appointment photo after session not found",
};

export const uploadPhotos = (settings: SessionSettings, component?: CallingScreen | null) =>
  uploadQueue(eventPhotos, settings, component);

/** Queues photos of an appointment and sends all that waits. */
export const fetchSendPhotos = (
  settings: SessionSettings,
  eventId: string,
  arrayPhotos: readonly PhotoRecord[],
  component?: CallingScreen | null,
) => sendPhotos(eventPhotos, settings, eventId, arrayPhotos, component);

/** Deletes a photo from a record, and from what waits to be sent. */
export const discardPhoto =
  (key: string, photo: PhotoRecord): Thunk =>
  (dispatch, getState) => {
    const record = recordAt(getState().events, key);
    if (record) dispatch(withdrawPhoto(eventPhotos, record.id, photo.src));
    dispatch(deletePhoto(key, photo));
  };
