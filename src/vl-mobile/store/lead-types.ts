import type { EventLocation } from "./event-types";

interface LeadContact {
  contactId?: string;
  lastName?: string;
  firstName?: string;
  title?: string;
  post?: string;
  cellularPhone?: string;
  workEmail?: string;
}

/** A customer to be won. */
export interface Lead {
  leadId: string;
  name: string;
  location?: {
    address?: { addressLine?: string; postalCode?: string; city?: string; country?: string };
    /** Longitude and latitude; the phone sends them as texts. */
    xycoordinates?: { x?: number | string; y?: number | string };
  };
  contacts?: LeadContact[];
}

export interface LeadCategory {
  id: string;
  name: string;
}

export interface LeadsState {
  /** Those of the last search. After a lead was added or changed, the id of that one, until the next search. */
  leadslist: readonly Lead[] | string;
  types?: readonly LeadCategory[];
  kinds?: readonly LeadCategory[];
  sectors?: readonly LeadCategory[];
}

export const leadsOf = ({ leadslist }: Pick<LeadsState, "leadslist">): readonly Lead[] =>
  typeof leadslist === "object" ? leadslist : [];

/** Where a lead is, as the appointments' records have it. */
export function placeOfLead({ location }: Pick<Lead, "location">): EventLocation {
  const { address, xycoordinates } = location ?? {};
  const degrees = (value: unknown) => (value === undefined || value === "" ? undefined : Number(value));
  return {
    address: address?.addressLine,
    postCode: address?.postalCode,
    city: address?.city,
    country: address?.country,
    lon: degrees(xycoordinates?.x),
    lat: degrees(xycoordinates?.y),
  };
}
