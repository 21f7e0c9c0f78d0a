import type { LeadsState } from "../store/lead-types";
import { tableReducer } from "../store/reducer-table";
import type { LeadAction } from "./leads-actions";

const initialLeadsState: LeadsState = { leadslist: [], types: [], kinds: [], sectors: [] };

const leadReducer = tableReducer<LeadsState, LeadAction>(initialLeadsState, {
  LEADS_INIT: (leads, leadslist) => ({ ...leads, leadslist }),
});

export default leadReducer;
