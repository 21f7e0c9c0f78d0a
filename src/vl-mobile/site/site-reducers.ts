/*
 * Keeps the sites of the planning, their photos and the queue of photos still to be sent. A
 * download rebuilds the sites by event id and carries their photos over, while the photo actions
 * name a customer and must first find one of that customer's sites. Changes to photos go through
 * changePhotos, which copies what it touches and leaves the former state intact. The upload queue
 * is separate from the photos on the sites, so marking a photo as sent and taking it off the queue
 * are two actions.
 */
import { withArrived, withoutPhoto } from "../store/event-records";
import type { EventRecord, PhotoRecord } from "../store/event-types";
import { tableReducer } from "../store/reducer-table";
import { isSite, siteAt, sitesOfCustomer } from "../store/site-records";
import type { Site, SitesState } from "../store/site-types";
import type { SiteAction } from "./site-actions";

const initialSitesState: SitesState = {
  byEvent: {},
  siteList: [],
  eventIdList: [],
  sortType: "appli.textSortbyCustomer",
  pausedSitePhoto: [],
  errorSitePhotoOffline: false,
};

/**
 * An appointment with an empty name or no location gives no site; an empty location object still
 * counts as one.
 */
const hasSite = (event: EventRecord): event is EventRecord & Pick<Site, "customerName" | "location"> =>
  Boolean(event.customerName && event.location);

/**
 * Copies the state, the table and the site on the way down to the photos, so that subscribers
 * comparing references see the change.
 */
function changePhotos(
  sites: SitesState,
  site: Site | undefined,
  change: (photos: readonly PhotoRecord[]) => readonly PhotoRecord[],
): SitesState {
  // Without a site the same state object comes back, and nothing counts as changed.
  if (!site) return sites;
  return { ...sites, byEvent: { ...sites.byEvent, [site.eventId]: { ...site, photos: change(site.photos) } } };
}

const reduce = tableReducer<SitesState, SiteAction>(
  initialSitesState,
  {
    // If C1 has sites b with photo x and 7 without, a planning that names just 7 moves x to 7.
    // When no site of the customer is left, the photos go too.
    SITES_INIT: (sites, events) => {
      const found = events.filter(hasSite).map((event): Site => {
        // The table also holds customers under their ids, so the entry found may be one without
        // photos.
        const known = sites.byEvent[event.id];
        return {
          location: event.location,
          eventId: event.id,
          customerId: event.customerId,
          customerName: event.customerName,
          customerPreviousEventDate: event.customerPreviousEventDate,
          customerNextEventDate: event.customerNextEventDate,
          contact: event.contact,
          data: event.data,
          photos: isSite(known) ? known.photos : [],
        };
      });
      // A repeated appointment stands twice in both lists but once in the table. Customers at the
      // top level survive through the spread, while those in byEvent are dropped.
      const next = {
        ...sites,
        byEvent: Object.fromEntries(found.map((site) => [site.eventId, site])),
        siteList: found.map(({ customerName }) => customerName),
        eventIdList: found.map(({ eventId }) => eventId),
      };
      // The photos are the customer's: those of a site that the planning has lost pass to another one.
      return Object.values(sites.byEvent)
        .filter(isSite)
        .filter(({ eventId, photos }) => photos.length && !siteAt(next, eventId))
        .reduce<SitesState>(
          (changed, { customerId = "", photos }) =>
            changePhotos(changed, sitesOfCustomer(changed, customerId).at(-1), (own) => [...own, ...photos]),
          next,
        );
    },
    SITES_UPDATE: (sites, customer) => {
      const { customerId } = customer;
      // An appointment may have the same id as a customer; its site has the worker's photos.
      const byEvent = isSite(sites.byEvent[customerId])
        ? sites.byEvent
        : { ...sites.byEvent, [customerId]: { ...customer } };
      return { ...sites, byEvent, [customerId]: { ...customer } };
    },
    SITES_SORT_TYPE: (sites, sortType) => ({ ...sites, sortType }),
    ADD_SITE_PHOTO: (sites, { id, photo }) =>
      changePhotos(sites, sitesOfCustomer(sites, id).at(-1), (photos) => [...photos, photo]),
    // After a new planning the customer's last site need not be the one with the photo, so those
    // that hold its src are looked up first.
    DELETE_SITE_PHOTO: (sites, { id, photo }) => {
      const holders = sitesOfCustomer(sites, id).filter(({ photos }) => photos.some(({ src }) => src === photo.src));
      return changePhotos(sites, holders.at(-1), (photos) => withoutPhoto(photos, photo));
    },
    // The picture may be on any of the customer's sites. Each is changed once, so taking them from
    // the starting state loses nothing.
    SET_UPLOAD_SITE_PHOTO: (sites, { id, picture }) =>
      sitesOfCustomer(sites, id).reduce(
        (changed, site) => changePhotos(changed, site, (photos) => withArrived(photos, picture)),
        sites,
      ),
    PAUSE_SITE_PHOTO: (sites, queued) => ({ ...sites, pausedSitePhoto: [...sites.pausedSitePhoto, queued] }),
    // Without a payload the head of the queue goes, which is the oldest entry. Photos are compared
    // by identity: an equal copy removes nothing.
    INIT_PAUSE_SITE_PHOTO: (sites, photo = sites.pausedSitePhoto[0]?.photo) => ({
      ...sites,
      pausedSitePhoto: sites.pausedSitePhoto.filter((queued) => queued.photo !== photo),
    }),
    ERROR_SITE_PHOTO_OFFLINE: (sites, errorSitePhotoOffline) => ({ ...sites, errorSitePhotoOffline }),
  },
  "payload",
);

export default reduce;
