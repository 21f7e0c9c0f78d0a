/*
 * Lets one photo screen serve appointments, sites, parcels and leads. `photoKind` picks an entry
 * by name; its `find` reads the photos, the id to send them under and the way back from the state,
 * while `send` and `remove` are the actions of that kind.
 */
import { discardPhoto, fetchSendPhotos } from "../event/event-actions";
import { type EntityKind, selectSiteFromReduxState } from "../event/photo-view";
import { discardLeadPhoto, fetchSendLeadPhotos } from "../leads/leads-actions";
import { plannedParcel, scanOf } from "../scan/parcels";
import { discardParcelPhoto, fetchSendParcelPhotos, parcelIdOf } from "../scan/scan-actions";
import { discardSitePhoto, fetchSendSitePhotos } from "../site/site-actions";
import { recordAt } from "../store/event-records";
import type { PhotoRecord } from "../store/event-types";
import { photosOfCustomer } from "../store/site-records";

/**
 * One shared list, so that a record without photos yields the same reference at each `find` and
 * not a new array that looks like a change.
 */
const noPhotos: readonly PhotoRecord[] = [];

/** What has photos to send and to delete, by the name that the route gives it. */
const entityKinds: Readonly<Record<string, EntityKind>> & { event: EntityKind } = {
  event: {
    find({ events }, id) {
      const record = recordAt(events, id);
      // The record's own `id` may differ from the id in the address: the first goes with the
      // photos, the second leads back to the same page.
      return { photosTaken: record?.photos ?? noPhotos, entityId: record?.id ?? id, backToPath: `/event/${id}` };
    },
    send: fetchSendPhotos,
    remove: discardPhoto,
  },
  site: {
    find(state, id) {
      const { eventId } = selectSiteFromReduxState(state, id);
      return {
        photosTaken: photosOfCustomer(state.sites, id),
        entityId: id,
        backToPath: eventId ? `/site/${eventId}` : "/sites",
      };
    },
    send: fetchSendSitePhotos,
    remove: discardSitePhoto,
  },
  parcel: {
    // A scan comes before the planned parcel, whose photos count only when there is no scan of
    // that code.
    find: (state, code) => ({
      photosTaken: (scanOf(state, code) ?? plannedParcel(state, code)?.parcelValues)?.photosTaken ?? noPhotos,
      entityId: parcelIdOf(state, code),
      backToPath: `/scanDetails/${code}`,
    }),
    send: fetchSendParcelPhotos,
    remove: discardParcelPhoto,
  },
  lead: {
    // `||` and not `??`, for `Object.hasOwn` yields false for an unknown id. It also keeps an id
    // such as "constructor" from finding an inherited member.
    find: ({ leads }, id) => ({
      photosTaken: (Object.hasOwn(leads.value, id) && leads.value[id].photos) || noPhotos,
      entityId: id,
      backToPath: `/lead/${id}`,
    }),
    send: fetchSendLeadPhotos,
    remove: discardLeadPhoto,
  },
};

/** The name comes from the address and may be any. */
export const photoKind = (name: string): EntityKind =>
  Object.hasOwn(entityKinds, name) ? entityKinds[name] : entityKinds.event;
