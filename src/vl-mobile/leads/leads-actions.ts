/** Everything that screens do with leads. */
export * from "./lead-changes";
export { discardLeadPhoto, fetchSendLeadPhotos, leadPhotos, uploadLeadPhotos } from "./lead-photos";
export {
  fetchFindLeads,
  fetchGetLeadKinds,
  fetchGetLeadTypes,
  fetchGetSectors,
  fetchRemoveLeads,
  findAllLeads,
  findLeadsAround,
  refreshLeads,
} from "./lead-requests";
export { changeLead, fetchAddLead, fetchUpdateLead, openNewLead, sendNewLead, waitingLeads } from "./lead-sending";
