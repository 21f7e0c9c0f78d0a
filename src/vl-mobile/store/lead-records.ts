import type { EventLocation } from "./event-types";
import type { Lead, LeadContact, LeadsState } from "./lead-types";
import { listOf } from "./list-of";
import { isSameId } from "./same-id";

export const leadsOf = ({ leadslist }: Pick<LeadsState, "leadslist">): readonly Lead[] =>
  Array.isArray(leadslist) ? leadslist : [];

export const leadOf = (leads: Pick<LeadsState, "leadslist">, id: string): Lead | undefined =>
  leadsOf(leads).find(({ leadId }) => isSameId(leadId, id));

export const contactOf = ({ contacts }: Pick<Lead, "contacts">): LeadContact | undefined => listOf(contacts)[0];

const degrees = (value: unknown) => (value === undefined || value === "" ? undefined : Number(value));

/** Where a lead is, as the appointments' records have it. */
export function placeOfLead({ location }: Pick<Lead, "location">): EventLocation {
  const { address, xycoordinates } = location ?? {};
  return {
    address: address?.addressLine,
    postCode: address?.postalCode,
    city: address?.city,
    country: address?.country,
    lon: degrees(xycoordinates?.x),
    lat: degrees(xycoordinates?.y),
  };
}

const text = (value: unknown): string => (value === undefined || value === null ? "" : String(value));

const texts = (record: object = {}, ...fields: string[]) =>
  Object.fromEntries(fields.map((field) => [field, text((record as Record<string, unknown>)[field])]));

/** The lead as the server takes it: each value a text, and a contact only when it has a last name. */
export function leadDocument(lead: Lead) {
  const { address, xycoordinates } = lead.location ?? {};
  const contact = contactOf(lead);
  return {
    ...texts(lead, "name", "leadId", "ownerId", "sectorId", "description", "type", "kind"),
    location: {
      address: texts(address, "addressLine", "postalCode", "city", "country"),
      xycoordinates: texts(xycoordinates, "x", "y"),
    },
    ...texts(lead, "generationDate"),
    ...(contact?.lastName && {
      contacts: [texts(contact, "contactId", "lastName", "firstName", "title", "post", "cellularPhone", "workEmail")],
    }),
  };
}

/** What tells leads apart: one that the server does not know yet has no id, and is what the worker has entered. */
export const leadKey = (lead: Lead): string => text(lead.leadId) || JSON.stringify(leadDocument(lead));

/** The photographed leads, with only the photos that the server lacks. */
export const withUnsentPhotos = (photographed: LeadsState["value"] = {}): LeadsState["value"] =>
  Object.fromEntries(
    Object.entries(photographed)
      .map(([id, lead]) => [id, { ...lead, photos: lead.photos.filter(({ uploaded }) => !uploaded) }] as const)
      .filter(([, { photos }]) => photos.length),
  );
