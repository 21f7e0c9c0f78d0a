import type { EventLocation } from "./event-types";
import type { CoWorker } from "./settings-types";

export interface NearbyCustomer {
  customerId: string;
  customerName: string;
  location?: EventLocation;
}

/** A colleague, and where the phone of that colleague was last. */
export interface ResourceLocation {
  resource: Omit<CoWorker, "avatarURL"> & { function?: string; jobs?: string[] };
  location?: { lon?: number; lat?: number };
  /** Seconds and metres from the place that the request named. */
  distAndTime?: { time?: number; distance?: number };
}

export interface MapState {
  customers: readonly NearbyCustomer[];
  workers: readonly ResourceLocation[];
  /** Of the last request that failed: the server's code, an HTTP status, or what describes a failed transfer. */
  error: number | string;
}
