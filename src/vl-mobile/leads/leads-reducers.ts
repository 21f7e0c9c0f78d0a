/*
 * Turns lead actions into new states through a table of pure steps. A lead that has yet to reach
 * the server waits in pausedLead; a new one that was sent in vain moves to refusedLead, from which
 * the form can be filled again. Photos are kept by lead id in value, and those still to be sent
 * queue in pausedLeadPhoto. An answered lead leaves its queue by object identity, so callers must
 * pass the very object they took from the state, not an equal copy.
 */
import { withArrived, withoutPhoto } from "../store/event-records";
import type { PhotoRecord } from "../store/event-types";
import { leadKey, leadOf } from "../store/lead-records";
import type { LeadForm, LeadsState } from "../store/lead-types";
import { tableReducer } from "../store/reducer-table";
import type { LeadAction } from "./lead-changes";

const initialLeadsState: LeadsState = {
  leadslist: [],
  types: [],
  kinds: [],
  sectors: [],
  sortType: "appli.textSortbyLead",
  pausedLead: [],
  errorLeadOffline: false,
  refusedLead: [],
  pausedLeadPhoto: [],
  errorLeadPhotoOffline: false,
  value: {},
};

export const initialAskLeadFormState: LeadForm = {
  leadName: "",
  leadNote: "",
  leadPlace: "toChoose",
  leadPlaceAddr: "",
  leadPlaceCity: "",
  leadPlacePC: "",
  leadPlaceLon: "",
  leadPlaceLat: "",
  leadType: "toChoose",
  leadKind: "toChoose",
  leadSector: "toChoose",
};

const withList = (leads: LeadsState, leadslist: LeadsState["leadslist"]) => ({ ...leads, leadslist });

/**
 * An id without an entry gives back the same state object, so a late answer cannot create an
 * entry.
 */
function changePhotos(
  leads: LeadsState,
  id: string,
  change: (photos: readonly PhotoRecord[]) => readonly PhotoRecord[],
): LeadsState {
  const lead = leads.value[id];
  return lead ? { ...leads, value: { ...leads.value, [id]: { ...lead, photos: change(lead.photos) } } } : leads;
}

const leadReducer = tableReducer<LeadsState, LeadAction>(initialLeadsState, {
  LEADS_INIT: withList,
  LEADS_ADD: withList,
  LEADS_UPDATE: withList,
  LEADS_REMOVE: withList,
  LEADS_SORT_TYPE: (leads, sortType) => ({ ...leads, sortType }),
  GET_LEAD_TYPES: (leads, types) => ({ ...leads, types }),
  GET_LEAD_KINDS: (leads, kinds) => ({ ...leads, kinds }),
  GET_SECTORS: (leads, sectors) => ({ ...leads, sectors }),
  // The newest version goes to the end and replaces the one with the same key: saving L1 with
  // sector b onto [new lead, L1 with sector a] gives [new lead, L1 with sector b].
  SAVE_LEAD: (leads, { lead }) => ({
    ...leads,
    pausedLead: [...leads.pausedLead.filter((queued) => leadKey(queued) !== leadKey(lead)), lead],
  }),
  // Without a lead the whole queue is emptied.
  INIT_SAVED_LEAD: (leads, lead) => ({
    ...leads,
    pausedLead: lead ? leads.pausedLead.filter((queued) => queued !== lead) : [],
  }),
  SAVED_LEAD_REFUSED: (leads, lead) => ({
    ...leads,
    pausedLead: leads.pausedLead.filter((queued) => queued !== lead),
    // A change of a known lead has no form.
    refusedLead: lead.leadId ? leads.refusedLead : [...leads.refusedLead, lead],
  }),
  REFUSED_LEAD_REPLACED: (leads, lead) => ({
    ...leads,
    refusedLead: leads.refusedLead.filter((refused) => refused !== lead),
  }),
  ERROR_LEAD_OFFLINE: (leads, errorLeadOffline) => ({ ...leads, errorLeadOffline }),
  // Unlike the other photo steps, this one creates the entry when the id has none yet.
  PHOTO_LEAD_ADD: (leads, { id, photo }) => {
    const photos = [...(leads.value[id]?.photos ?? []), photo];
    return { ...leads, value: { ...leads.value, [id]: { ...leadOf(leads, id), photos } } };
  },
  PHOTO_LEAD_DELETE: (leads, { id, photo }) => changePhotos(leads, id, (photos) => withoutPhoto(photos, photo)),
  SET_UPLOAD_LEAD_PHOTO: (leads, { id, picture }) => changePhotos(leads, id, (photos) => withArrived(photos, picture)),
  PAUSE_LEAD_PHOTO: (leads, queued) => ({ ...leads, pausedLeadPhoto: [...leads.pausedLeadPhoto, queued] }),
  INIT_PAUSE_LEAD_PHOTO: (leads, { id, path }) => {
    // Only the first match goes, so a second entry with the same id and path stays queued. Without
    // a match nothing is removed.
    const sent = leads.pausedLeadPhoto.find(({ photo }) => photo.id === id && photo.path === path);
    return { ...leads, pausedLeadPhoto: leads.pausedLeadPhoto.filter((queued) => queued !== sent) };
  },
  ERROR_LEAD_PHOTO_OFFLINE: (leads, errorLeadPhotoOffline) => ({ ...leads, errorLeadPhotoOffline }),
});

export default leadReducer;
