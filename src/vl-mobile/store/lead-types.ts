import type { PhotoRecord, QueuedPhoto } from "./event-types";
import type { ReplyList } from "./list-of";

export interface LeadContact {
  contactId?: string;
  lastName?: string;
  firstName?: string;
  title?: string;
  post?: string;
  cellularPhone?: string;
  workEmail?: string;
}

export interface LeadAddress {
  addressLine?: string;
  postalCode?: string;
  city?: string;
  country?: string;
}

/** A customer to be won. */
export interface Lead {
  /** Empty for one that the server does not know yet. */
  leadId: string;
  name: string;
  ownerId?: string;
  sectorId?: string;
  description?: string;
  type?: string;
  kind?: string;
  location?: {
    address?: LeadAddress;
    /** Longitude and latitude; the phone sends them as texts. */
    xycoordinates?: { x?: number | string; y?: number | string };
  };
  generationDate?: string;
  contacts?: ReplyList<LeadContact>;
}

/** A type, a kind or a sector. */
export interface LeadCategory {
  id: string;
  name: string;
}

export type LeadSort = "appli.textSortbyLead" | "appli.textSortbyName" | "appli.textSortbyCity";

export interface LeadsState {
  /** Those of the last search. After a lead was added or changed, the id of that one, until the next search. */
  leadslist: readonly Lead[] | string;
  types?: readonly LeadCategory[];
  kinds?: readonly LeadCategory[];
  sectors?: readonly LeadCategory[];
  sortType: LeadSort;
  /** New leads and changes that wait for the network, oldest first; of each lead the last change alone. */
  pausedLead: readonly Lead[];
  errorLeadOffline: boolean;
  /** New leads that were sent in vain. The next form shows the first, which stays until it is sent again. */
  refusedLead: readonly Lead[];
  pausedLeadPhoto: readonly { photo: QueuedPhoto }[];
  errorLeadPhotoOffline: boolean;
  /** The leads that were photographed, by id. */
  value: Readonly<Record<string, Partial<Lead> & { photos: readonly PhotoRecord[] }>>;
}

/** What the worker enters of a new lead. */
export interface LeadForm {
  leadName: string;
  leadNote: string;
  leadPlace: "toChoose" | "anAddress" | "myPosition";
  leadPlaceAddr: string;
  leadPlaceCity: string;
  leadPlacePC: string;
  leadPlaceCountry?: string;
  /** Degrees: numbers from the phone's position, texts when typed. */
  leadPlaceLon: number | string;
  leadPlaceLat: number | string;
  /** The ids of a type, a kind and a sector, or "toChoose". */
  leadType: string;
  leadKind: string;
  leadSector: string;
  leadLN?: string;
  leadFN?: string;
  leadTitle?: string;
  leadPost?: string;
  leadPhone?: string;
  leadMail?: string;
}
