import type { CallingScreen } from "requests/calling-screen";
import { type PhotoKind, sendPhotos, uploadQueue, withdrawPhoto } from "requests/photo-queue";
import type { SessionSettings } from "requests/session";
import type { PhotoRecord } from "../store/event-types";
import type { Thunk } from "../store/state";
import {
  deleteLeadPhoto,
  errorOfflineLeadPhoto,
  initPausedLeadPhoto,
  savePausedLeadPhoto,
  setUploadedLeadPhoto,
} from "./lead-changes";

export const leadPhotos: PhotoKind = {
  entity: "lead",
  queue: ({ leads }) => leads.pausedLeadPhoto.map(({ photo }) => photo),
  save: savePausedLeadPhoto,
  remove: ({ id, path }) => initPausedLeadPhoto(id, path),
  offline: errorOfflineLeadPhoto,
  arrived: ({ id, path }) => setUploadedLeadPhoto(id, path),
  part: "Customers/",
  againLine: "Try uploading lead photo after session not found",
};

/** Sends the lead photos that wait in the queue. */
export const uploadLeadPhotos = (settings: SessionSettings, component?: CallingScreen | null) =>
  uploadQueue(leadPhotos, settings, component);

/** Queues photos of a lead and sends all that waits. */
export const fetchSendLeadPhotos = (
  settings: SessionSettings,
  leadId: string,
  photos: readonly PhotoRecord[],
  component?: CallingScreen | null,
) => sendPhotos(leadPhotos, settings, leadId, photos, component);

/** Deletes a photo of a lead, and takes it out of what waits to be sent. */
export const discardLeadPhoto =
  (leadId: string, photo: PhotoRecord): Thunk =>
  (dispatch) => {
    dispatch(withdrawPhoto(leadPhotos, leadId, photo.src));
    dispatch(deleteLeadPhoto(leadId, photo));
  };
