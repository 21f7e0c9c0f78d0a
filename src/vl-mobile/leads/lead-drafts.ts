import type { PositionFix } from "phone/bridge";
import { contactOf } from "../store/lead-records";
import type { Lead, LeadForm } from "../store/lead-types";

const chosen = (id: string) => (id === "toChoose" ? "" : id);

const contactOfForm = (form: LeadForm) => {
  const { leadLN, leadFN, leadTitle, leadPost, leadPhone, leadMail } = form;
  const fields = {
    lastName: leadLN,
    firstName: leadFN,
    title: leadTitle,
    post: leadPost,
    cellularPhone: leadPhone,
    workEmail: leadMail,
  };
  return Object.values(fields).some(Boolean) ? fields : undefined;
};

/** Of the place only what the form shows: its model still holds what was entered in another way before. */
const locationOf = (form: LeadForm) => ({
  address:
    form.leadPlace === "anAddress"
      ? {
          addressLine: form.leadPlaceAddr,
          postalCode: form.leadPlacePC,
          city: form.leadPlaceCity,
          country: form.leadPlaceCountry,
        }
      : {},
  xycoordinates: form.leadPlace === "myPosition" ? { x: form.leadPlaceLon, y: form.leadPlaceLat } : { x: "", y: "" },
});

/** A name, a place, and a last name where there is a contact. */
export function isComplete(form: LeadForm): boolean {
  const { address, xycoordinates } = locationOf(form);
  const hasPlace = xycoordinates.x !== "" || Boolean(address.addressLine);
  return form.leadName !== "" && hasPlace && (!contactOfForm(form) || Boolean(form.leadLN));
}

export function createNewLeadObject(form: LeadForm): Lead {
  const contact = contactOfForm(form);
  return {
    leadId: "",
    name: form.leadName,
    sectorId: chosen(form.leadSector),
    description: form.leadNote,
    type: chosen(form.leadType),
    kind: chosen(form.leadKind),
    location: locationOf(form),
    contacts: contact && [contact],
  };
}

/** What the worker has entered of a new lead. */
export function formOfNewLead(lead: Lead): Partial<LeadForm> {
  const { addressLine, postalCode = "", city = "", country } = lead.location?.address ?? {};
  const { x = "", y = "" } = lead.location?.xycoordinates ?? {};
  const contact = contactOf(lead);
  return {
    leadName: lead.name,
    leadNote: lead.description,
    leadSector: lead.sectorId || "toChoose",
    leadType: lead.type || "toChoose",
    leadKind: lead.kind || "toChoose",
    leadPlace: addressLine === undefined ? "myPosition" : "anAddress",
    leadPlaceAddr: addressLine ?? "",
    leadPlacePC: postalCode,
    leadPlaceCity: city,
    leadPlaceCountry: country,
    leadPlaceLon: x,
    leadPlaceLat: y,
    leadLN: contact?.lastName,
    leadFN: contact?.firstName,
    leadTitle: contact?.title,
    leadPost: contact?.post,
    leadPhone: contact?.cellularPhone,
    leadMail: contact?.workEmail,
  };
}

/** Another sector for a lead, or the position of a phone that stands in front of it. */
export type LeadChange = { sectorId: string } | PositionFix;

export function createUpdateleadObject(lead: Lead, change: LeadChange): Lead {
  const draft = { ...lead, ownerId: "" };
  if ("sectorId" in change) return { ...draft, sectorId: change.sectorId };
  const { longitude, latitude } = change.coords;
  return { ...draft, location: { xycoordinates: { x: longitude, y: latitude } } };
}
