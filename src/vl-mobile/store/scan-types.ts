import type { EventRecord, ParcelValues, QueuedPhoto } from "./event-types";

/**
 * A parcel that the worker has scanned, or that the planning reports as handled. For each status that it went through
 * it holds when and where: "datetimePickupFromDepot", "longitudePickupFromDepot", "latitudePickupFromDepot".
 */
export interface ScanRecord extends ParcelValues {
  qrcode: string;
  /** The code, by which the record is known. */
  itemName: string;
  /** To show its customer. What is sent comes from the planning's own record. */
  event?: EventRecord;
}

/** A scan as the scan list hands it over: what it changes of the parcel's record. */
export interface Scan {
  qrcode: string;
  status: string;
  iconStyle: string;
  [field: string]: unknown;
}

export interface ScansState {
  /** In the order of their arrival. */
  items: readonly ScanRecord[];
  /** The records of each status, in the same order. */
  pickedFromDepot: readonly ScanRecord[];
  pickedFromCustomer: readonly ScanRecord[];
  pickedFromColleague: readonly ScanRecord[];
  deliveredItems: readonly ScanRecord[];
  /** Brought back to the depot. */
  undeliveredItems: readonly ScanRecord[];
  /** Handed to a colleague. */
  transferItems: readonly ScanRecord[];
  pausedParcelPhoto: readonly QueuedPhoto[];
  errorParcelPhotoOffline: boolean;
}
