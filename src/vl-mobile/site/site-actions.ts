import { ask } from "requests/ask";
import { type CallingScreen, closePopup, tell } from "requests/calling-screen";
import { type PhotoKind, sendPhotos, uploadQueue, withdrawPhoto } from "requests/photo-queue";
import { log, type SessionSettings } from "requests/session";
import type { EventRecord, PhotoRecord, QueuedPhoto } from "../store/event-types";
import type { Customer, QueuedSitePhoto, SiteSort } from "../store/site-types";
import type { Thunk } from "../store/state";
import type { MovingScreen } from "./relocation";

export type SiteAction =
  | { type: "SITES_INIT"; payload: readonly EventRecord[] }
  | { type: "SITES_UPDATE"; payload: Customer }
  | { type: "SITES_SORT_TYPE"; payload: SiteSort }
  | { type: "ADD_SITE_PHOTO"; payload: { id: string; photo: PhotoRecord } }
  | { type: "DELETE_SITE_PHOTO"; payload: { id: string; photo: PhotoRecord } }
  | { type: "SET_UPLOAD_SITE_PHOTO"; payload: { id: string; picture: string } }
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

/** Marks a photo that the server has. */
export const setUploadedSitePhoto = (id: string, picture: string): SiteAction => ({
  type: "SET_UPLOAD_SITE_PHOTO",
  payload: { id, picture },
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
  arrived: ({ id, path }) => setUploadedSitePhoto(id, path),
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

/** Deletes a photo of a customer's site, and takes it out of what waits to be sent. */
export const discardSitePhoto =
  (customerId: string, photo: PhotoRecord): Thunk =>
  (dispatch) => {
    dispatch(withdrawPhoto(sitePhotos, customerId, photo.src));
    dispatch(deleteSitePhoto(customerId, photo));
  };

/** Asks what the server knows of a customer. */
export const fetchGetCustomer =
  (serverUrl: string, sessionId: string, customerId: string, component?: CallingScreen | null): Thunk<Promise<void>> =>
  async (dispatch) => {
    const closeLoader = () => closePopup(component, "refreshLoader");
    const answer = await dispatch(
      ask<{ customer?: Customer }>({
        name: "getCustomer",
        serverUrl,
        sessionId,
        fields: { customerId: String(customerId) },
        onLost: closeLoader,
      }),
    );
    closeLoader();
    if (answer.ok && answer.body.customer) dispatch(updateSitesList(answer.body.customer));
    else if (!answer.ok && answer.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
  };

/** Tells the server where a customer is; `customer` is the record as JSON text. */
export function fetchUpdateCustomer(
  serverUrl: string,
  sessionId: string,
  customer: string,
  component?: MovingScreen | null,
): Thunk<Promise<void>> {
  tell(component, { relocateProcess: true });
  return async (dispatch) => {
    const record: Customer = JSON.parse(customer);
    const lines = { info: "[Velmora Mobile] " };
    const answer = await dispatch(
      ask({ name: "updateCustomer", serverUrl, sessionId, fields: { customer: record }, lines }),
    );
    if (answer.ok) dispatch(updateSitesList(record));
    else if (answer.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
    closePopup(component, "loader");
    component?.relocate?.confirm?.close();
    // A session that is lost for good has a notice of its own.
    const hasFailed = !answer.ok && answer.reason !== "session";
    tell(component, { relocateProcess: false, errorNotif: hasFailed, successNotif: answer.ok });
  };
}
