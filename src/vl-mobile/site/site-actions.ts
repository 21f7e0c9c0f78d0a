import type { CallingScreen } from "requests/calling-screen";
import { type PhotoKind, sendPhotos, uploadQueue } from "requests/photo-queue";
import type { SessionSettings } from "requests/session";
import type { EventRecord, PhotoRecord, QueuedPhoto } from "../store/event-types";
import type { Customer, QueuedSitePhoto, SiteSort } from "../store/site-types";

export type SiteAction =
  | { type: "SITES_INIT"; payload: readonly EventRecord[] }
  | { type: "SITES_UPDATE"; payload: Customer }
  | { type: "SITES_SORT_TYPE"; payload: SiteSort }
  | { type: "ADD_SITE_PHOTO" | "DELETE_SITE_PHOTO"; payload: { id: string; photo: PhotoRecord } }
  | { type: "PAUSE_SITE_PHOTO"; payload: QueuedSitePhoto }
  | { type: "INIT_PAUSE_SITE_PHOTO"; payload: QueuedPhoto | undefined }
  | { type: "ERROR_SITE_PHOTO_OFFLINE"; payload: boolean };

/** Builds the sites anew from the appointments of a planning download. */
export const initSitesList = (events: readonly EventRecord[]): SiteAction => ({ type: "SITES_INIT", payload: events });
export const updateSitesList = (customer: Customer): SiteAction => ({ type: "SITES_UPDATE", payload: customer });
export const setSitesSortType = (sortType: SiteSort): SiteAction => ({ type: "SITES_SORT_TYPE", payload: sortType });

/** `id` is the customer's. */
export const addSitePhoto = (id: string, photo: PhotoRecord): SiteAction => ({
  type: "ADD_SITE_PHOTO",
  payload: { id, photo },
});
export const deleteSitePhoto = (id: string, photo: PhotoRecord): SiteAction => ({
  type: "DELETE_SITE_PHOTO",
  payload: { id, photo },
});

export const savePausedSitePhoto = (photo: QueuedPhoto): SiteAction => ({
  type: "PAUSE_SITE_PHOTO",
  payload: { photo },
});
/** Takes one photo out of the queue; without one, the first. */
export const initPausedSitePhoto = (photo?: QueuedPhoto): SiteAction => ({
  type: "INIT_PAUSE_SITE_PHOTO",
  payload: photo,
});
export const errorOfflineSitePhoto = (flag: boolean): SiteAction => ({
  type: "ERROR_SITE_PHOTO_OFFLINE",
  payload: flag,
});

export const sitePhotos: PhotoKind = {
  entity: "site",
  queue: ({ sites }) => sites.pausedSitePhoto.map(({ photo }) => photo),
  save: savePausedSitePhoto,
  remove: initPausedSitePhoto,
  offline: errorOfflineSitePhoto,
  part: "Customers/",
  sentLine: "[Velmora Mobile] [info] Site photos send successfully",
  againLine: "Try uploading site photo after session not found",
};

/** Sends the site photos that wait in the queue. */
export const uploadSitePhotos = (settings: SessionSettings, component?: CallingScreen | null) =>
  uploadQueue(sitePhotos, settings, component);

/** Queues photos of a customer's site and sends all that waits. */
export const fetchSendSitePhotos = (
  settings: SessionSettings,
  customerId: string,
  photos: readonly PhotoRecord[],
  component?: CallingScreen | null,
) => sendPhotos(sitePhotos, settings, customerId, photos, component);
