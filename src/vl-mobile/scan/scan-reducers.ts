/*
 * Holds the scan records of the parcels together with the lists by status that the scan screen
 * shows. Handlers that change records pass them through withItems, which derives every list from
 * the records anew, so that the two cannot drift apart. Photos that still have to be sent are
 * queued in the same state, and their handlers leave the records alone.
 */
import { tableReducer } from "../store/reducer-table";
import type { ScanRecord, ScansState } from "../store/scan-types";
import { isPickup, withoutLastScan } from "./parcel-status";
import type { ScanAction } from "./scan-changes";

export const inititalStockState: ScansState = {
  items: [],
  pickedFromDepot: [],
  pickedFromCustomer: [],
  pickedFromColleague: [],
  deliveredItems: [],
  undeliveredItems: [],
  transferItems: [],
  pausedParcelPhoto: [],
  errorParcelPhotoOffline: false,
};

function withItems(scans: ScansState, items: readonly ScanRecord[]): ScansState {
  const having = (status: string) => items.filter((item) => item.status === status);
  return {
    ...scans,
    items,
    pickedFromDepot: having("PickupFromDepot"),
    pickedFromCustomer: having("PickupFromCustomer"),
    pickedFromColleague: having("PickupFromColleague"),
    deliveredItems: having("DeliveryToCustomer"),
    undeliveredItems: having("DeliveryToDepot"),
    transferItems: items.filter(({ status }) => status.includes("DeliveryToColleague")),
  };
}

const scanItemsReduce = tableReducer<ScansState, ScanAction>(inititalStockState, {
  ADD_ITEM: (scans, { itemData, event }) => {
    const { qrcode: itemName, status } = itemData;
    // itemData comes last, so a pickupStatus it carries wins over the status put before it.
    // Nothing here looks for an earlier record of the code; recordScan does that and updates
    // instead.
    return withItems(scans, [...scans.items, { itemName, pickupStatus: status, event, ...itemData }]);
  },
  ITEM_UPDATE_STATUS: (scans, { updateItemData }) => {
    const isMeant = ({ itemName }: ScanRecord) => itemName === updateItemData.qrcode;
    // The same object goes back for an unknown code, so the screen, which compares scans by
    // identity, sees no change.
    if (!scans.items.some(isMeant)) return scans;
    return withItems(
      scans,
      scans.items.map((item) => (isMeant(item) ? { ...item, ...updateItemData } : item)),
    );
  },
  DELETE_ITEM: (scans, { itemNamesList, isPreviousDayList }) => {
    const names = new Set(itemNamesList);
    return withItems(
      scans,
      scans.items.flatMap((item) => {
        if (!names.has(item.itemName)) return [item];
        // A delivery only steps back by one scan and keeps its record, whereas a pickup has
        // nothing before it and goes.
        return isPreviousDayList || isPickup(item.status) ? [] : [{ ...item, ...withoutLastScan(item) }];
      }),
    );
  },
  PAUSE_PARCEL_PHOTO: (scans, { photo }) => ({ ...scans, pausedParcelPhoto: [...scans.pausedParcelPhoto, photo] }),
  // Queued photos are compared by identity, so an equal copy removes nothing. Without a photo the
  // oldest one goes.
  INIT_PAUSE_PARCEL_PHOTO: (scans, photo = scans.pausedParcelPhoto[0]) => ({
    ...scans,
    pausedParcelPhoto: scans.pausedParcelPhoto.filter((queued) => queued !== photo),
  }),
  ERROR_PARCEL_PHOTO_OFFLINE: (scans, errorParcelPhotoOffline) => ({ ...scans, errorParcelPhotoOffline }),
});

export default scanItemsReduce;
