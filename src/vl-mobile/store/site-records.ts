import type { PhotoRecord } from "./event-types";
import type { Customer, Site, SitesState } from "./site-types";
import { steady } from "./steady";

export const isSite = (entry: Site | Customer | undefined): entry is Site => entry !== undefined && "eventId" in entry;

type Sites = Pick<SitesState, "byEvent">;

export const siteAt = ({ byEvent }: Sites, eventId: string): Site | undefined => {
  const entry = Object.hasOwn(byEvent, eventId) ? byEvent[eventId] : undefined;
  return isSite(entry) ? entry : undefined;
};

export const sitesOfCustomer = ({ byEvent }: Sites, customerId: string): readonly Site[] =>
  Object.values(byEvent)
    .filter(isSite)
    .filter((site) => site.customerId === customerId);

/** The photos taken at a customer: each is kept with one of the customer's sites, and all the sites show it. */
export const photosOfCustomer = steady((sites: Sites, customerId: string): readonly PhotoRecord[] =>
  sitesOfCustomer(sites, customerId).flatMap(({ photos }) => photos),
);
