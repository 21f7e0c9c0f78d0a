import type { EventRecord, QueuedPhoto } from "../store/event-types";
import type { Scan, ScanRecord } from "../store/scan-types";

/** What is laid over the record of this code. */
export type ScanChange = Partial<ScanRecord> & { qrcode: string };

export type ScanAction =
  | { type: "ADD_ITEM"; params: { itemData: Scan; event?: EventRecord } }
  | { type: "ITEM_UPDATE_STATUS"; params: { updateItemData: ScanChange; event?: EventRecord } }
  | { type: "DELETE_ITEM"; params: { itemNamesList: readonly string[]; isPreviousDayList: boolean } }
  | { type: "PAUSE_PARCEL_PHOTO"; params: { photo: QueuedPhoto } }
  | { type: "INIT_PAUSE_PARCEL_PHOTO"; params: QueuedPhoto | undefined }
  | { type: "ERROR_PARCEL_PHOTO_OFFLINE"; params: boolean };

export const addItemToList = (itemData: Scan, event?: EventRecord): ScanAction => ({
  type: "ADD_ITEM",
  params: { itemData, event },
});
export const updateItem = (updateItemData: ScanChange, event?: EventRecord): ScanAction => ({
  type: "ITEM_UPDATE_STATUS",
  params: { updateItemData, event },
});
/** Takes the last scan of these parcels back, or forgets the records when their day is over. */
export const deleteItem = (itemNamesList: readonly string[], isPreviousDayList: boolean): ScanAction => ({
  type: "DELETE_ITEM",
  params: { itemNamesList, isPreviousDayList },
});
export const savePausedParcelPhoto = (photo: QueuedPhoto): ScanAction => ({
  type: "PAUSE_PARCEL_PHOTO",
  params: { photo },
});
/** Takes one photo out of the queue; without one, the oldest. */
export const initPausedParcelPhoto = (photo?: QueuedPhoto): ScanAction => ({
  type: "INIT_PAUSE_PARCEL_PHOTO",
  params: photo,
});
export const errorOfflineParcelPhoto = (error: boolean): ScanAction => ({
  type: "ERROR_PARCEL_PHOTO_OFFLINE",
  params: error,
});
