import type { Customer, Site, SitesState } from "../store/site-types";

export const isSite = (entry: Site | Customer | undefined): entry is Site => entry !== undefined && "eventId" in entry;

/** A customer's site; of several, the last has the photos. */
export const siteOfCustomer = ({ byEvent }: Pick<SitesState, "byEvent">, customerId: string): Site | undefined =>
  Object.values(byEvent)
    .filter(isSite)
    .filter((site) => site.customerId === customerId)
    .at(-1);
