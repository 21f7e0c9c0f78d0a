import type { CallingScreen } from "requests/calling-screen";
import { type PhotoKind, sendPhotos, uploadQueue } from "requests/photo-queue";
import type { SessionSettings } from "requests/session";
import type { PhotoRecord } from "../store/event-types";
import { errorOfflineLeadPhoto, initPausedLeadPhoto, savePausedLeadPhoto } from "./lead-changes";

export const leadPhotos: PhotoKind = {
  entity: "lead",
  queue: ({ leads }) => leads.pausedLeadPhoto.map(({ photo }) => photo),
  save: savePausedLeadPhoto,
  remove: ({ id, path }) => initPausedLeadPhoto(id, path),
  offline: errorOfflineLeadPhoto,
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
