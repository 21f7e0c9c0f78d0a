/*
 * Defines the actions that change the leads part of the store and a small function to build each
 * of them. They cover the searched list, the category lists, the queue of leads waiting to be
 * sent, and the photos. Each function just returns a plain object: nothing is fetched or stored
 * until it is dispatched. The union ties each action type to the shape of its params, so a reducer
 * that switches on the type gets the right one.
 */
import type { PhotoRecord, QueuedPhoto } from "../store/event-types";
import type { Lead, LeadCategory, LeadSort } from "../store/lead-types";

/**
 * Types that share a line share the shape of params. A new action needs its entry here first, or
 * its function below does not compile.
 */
export type LeadAction =
  | { type: "LEADS_INIT" | "LEADS_REMOVE"; params: readonly Lead[] }
  | { type: "LEADS_ADD" | "LEADS_UPDATE"; params: string }
  | { type: "LEADS_SORT_TYPE"; params: LeadSort }
  | { type: "GET_LEAD_TYPES" | "GET_LEAD_KINDS" | "GET_SECTORS"; params: readonly LeadCategory[] }
  | { type: "SAVE_LEAD"; params: { lead: Lead } }
  | { type: "INIT_SAVED_LEAD"; params: Lead | undefined }
  | { type: "SAVED_LEAD_REFUSED"; params: Lead }
  | { type: "REFUSED_LEAD_REPLACED"; params: Lead }
  | { type: "ERROR_LEAD_OFFLINE" | "ERROR_LEAD_PHOTO_OFFLINE"; params: boolean }
  | { type: "PHOTO_LEAD_ADD" | "PHOTO_LEAD_DELETE"; params: { id: string; photo: PhotoRecord } }
  | { type: "SET_UPLOAD_LEAD_PHOTO"; params: { id: string; picture: string } }
  | { type: "PAUSE_LEAD_PHOTO"; params: { photo: QueuedPhoto } }
  | { type: "INIT_PAUSE_LEAD_PHOTO"; params: QueuedPhoto };

export const initLeadsList = (leads: readonly Lead[]): LeadAction => ({ type: "LEADS_INIT", params: leads });
export const removeLeadsList = (leads: readonly Lead[]): LeadAction => ({ type: "LEADS_REMOVE", params: leads });
/** The list gives way to the id of the lead that was added, or changed, until the next search. */
export const addLeadsList = (leadId: string): LeadAction => ({ type: "LEADS_ADD", params: leadId });
export const updateLeadsList = (leadId: string): LeadAction => ({ type: "LEADS_UPDATE", params: leadId });
export const setLeadsSortType = (sortType: LeadSort): LeadAction => ({ type: "LEADS_SORT_TYPE", params: sortType });

/**
 * Despite the "get", these three carry categories that are already at hand and put them in an
 * action.
 */
export const getLeadTypes = (types: readonly LeadCategory[]): LeadAction => ({ type: "GET_LEAD_TYPES", params: types });
export const getLeadKinds = (kinds: readonly LeadCategory[]): LeadAction => ({ type: "GET_LEAD_KINDS", params: kinds });
export const getSectors = (sectors: readonly LeadCategory[]): LeadAction => ({ type: "GET_SECTORS", params: sectors });

/**
 * Wraps the lead, so it is read as params.lead; the other actions of this queue carry the lead
 * itself as params.
 */
export const savePausedLead = (lead: Lead): LeadAction => ({ type: "SAVE_LEAD", params: { lead } });
/** Takes one entry out of the queue; without one, all. */
export const initPausedLead = (lead?: Lead): LeadAction => ({ type: "INIT_SAVED_LEAD", params: lead });
/** Takes a lead that the server did not accept out of the queue; the next new form shows it again. */
export const refusePausedLead = (lead: Lead): LeadAction => ({ type: "SAVED_LEAD_REFUSED", params: lead });
export const forgetRefusedLead = (lead: Lead): LeadAction => ({ type: "REFUSED_LEAD_REPLACED", params: lead });
/**
 * The flag goes both ways: true raises the error and false takes it back.
 */
export const errorOfflineLead = (flag: boolean): LeadAction => ({ type: "ERROR_LEAD_OFFLINE", params: flag });

export const addLeadPhoto = (id: string, photo: PhotoRecord): LeadAction => ({
  type: "PHOTO_LEAD_ADD",
  params: { id, photo },
});
/**
 * Takes the whole photo record, whereas marking a photo as uploaded needs just its picture text.
 */
export const deleteLeadPhoto = (id: string, photo: PhotoRecord): LeadAction => ({
  type: "PHOTO_LEAD_DELETE",
  params: { id, photo },
});
/** Marks a photo that the server has. */
export const setUploadedLeadPhoto = (id: string, picture: string): LeadAction => ({
  type: "SET_UPLOAD_LEAD_PHOTO",
  params: { id, picture },
});
/**
 * The photo sits under params.photo here, while its counterpart below has id and path directly in
 * params.
 */
export const savePausedLeadPhoto = (photo: QueuedPhoto): LeadAction => ({
  type: "PAUSE_LEAD_PHOTO",
  params: { photo },
});
/**
 * Needs no full record: the lead's id and the photo's path are enough to make a queued photo.
 */
export const initPausedLeadPhoto = (id: string, path: string): LeadAction => ({
  type: "INIT_PAUSE_LEAD_PHOTO",
  params: { id, path },
});
export const errorOfflineLeadPhoto = (flag: boolean): LeadAction => ({
  type: "ERROR_LEAD_PHOTO_OFFLINE",
  params: flag,
});
