import type { EventLocation, EventRecord, PhotoRecord, QueuedPhoto } from "./event-types";

/** Where an appointment of the planning takes the worker; a customer with three appointments has three sites. */
export interface Site
  extends Pick<EventRecord, "customerId" | "customerPreviousEventDate" | "customerNextEventDate" | "contact" | "data"> {
  eventId: string;
  customerName: string;
  location: EventLocation;
  /** Taken on this phone. */
  photos: readonly PhotoRecord[];
}

/** What the server tells of a customer, or the phone told the server. */
export interface Customer {
  customerId: string;
  customerName?: string;
  description?: string;
  location?: EventLocation;
}

export type SiteSort = "appli.textSortbyCustomer" | "appli.textSortbyCity";

export interface QueuedSitePhoto {
  /** `id` is the customer's. */
  photo: QueuedPhoto;
}

export interface SitesState {
  /** The sites by appointment id, and customers by their own id. */
  byEvent: Readonly<Record<string, Site | Customer>>;
  siteList: readonly string[];
  /** The sites in the order of the planning. */
  eventIdList: readonly string[];
  sortType: SiteSort;
  pausedSitePhoto: readonly QueuedSitePhoto[];
  errorSitePhotoOffline: boolean;
  /** By customer id: the `Customer` last heard of. */
  [customerId: string]: unknown;
}
