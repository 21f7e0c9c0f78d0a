/** The screens of the leads. */
export { LeadDetailsView, ReduxLeadDetailsView } from "./lead-details";
export { LeadsListView, ReduxLeadsListView } from "./leads-list";
export { AskLeadView, NewLeadForm, ReduxAskLeadView, ReduxNewLeadForm } from "./new-lead";
