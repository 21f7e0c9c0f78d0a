/*
 * Keeps sample sales leads and answers the requests to find, add, change and remove them. The
 * operations work on the leads array of the office they are given, so a change made by one is seen
 * by the next. Finding narrows the leads by type, kind, sector and distance; changing or removing
 * a lead that is not there returns a failure result instead of throwing.
 */
import { metresBetween } from "./map-ground";

type Body = Record<string, unknown>;

export interface SampleLead {
  leadId: string;
  name: string;
  type: string;
  kind: string;
  sectorId: string;
  location: { address: Record<string, string>; xycoordinates: { x: number | string; y: number | string } };
  [field: string]: unknown;
}

/** What the office knows that the leads' operations need. */
interface Office {
  leads: SampleLead[];
  newId(kind: string): string;
}

const leadTypes = [
  { id: "1", name: "Company" },
  { id: "2", name: "School" },
  { id: "3", name: "Private household" },
];
const leadKinds = [
  { id: "10", name: "Found by ourselves" },
  { id: "11", name: "Recommended" },
];
const sectors = [
  { id: "N", name: "Aldermere North" },
  { id: "S", name: "Aldermere South" },
];

/**
 * The trailing ids are type, kind and sector, in that order. Latitude comes before longitude, and
 * sampleLeads turns them into y and x.
 */
type Row = [name: string, street: string, city: string, lat: number, lon: number, ...ids: string[]];

const rows: Row[] = [
  ["Weaver's Yard Studios", "14 Tanner Row", "Aldermere", 52.2081, -1.6161, "1", "10", "N"],
  ["St Brannock's College", "3 College Hill", "Netherby", 52.2196, -1.6352, "2", "11", "N"],
  ["Dunmore Dairy", "Dunmore Farm", "Little Aldham", 52.1893, -1.6021, "1", "11", "S"],
  ["The Hartleys", "52 Weir Walk", "Aldermere", 52.1979, -1.6149, "3", "10", "S"],
  ["Orchard Road Nursery", "40 Orchard Road", "Aldermere", 52.2101, -1.6108, "2", "10", "N"],
];

const contact = (lastName: string, firstName: string, cellularPhone: string) => ({
  ...{ contactId: `LC-${lastName}`, lastName, firstName, title: "Ms", post: "Manager", cellularPhone },
  workEmail: `${firstName}.${lastName}@example.org`.toLowerCase(),
});

const contacts = [contact("Sandoval", "Inez", "07700 900301"), contact("Price", "Gwen", "07700 900302")];

/**
 * The slice gives the first two leads one contact each and the others an empty list.
 */
export const sampleLeads = (): SampleLead[] =>
  rows.map(([name, addressLine, city, y, x, type, kind, sectorId], place) => ({
    ...{ leadId: `L-${place + 1}`, name, type, kind, sectorId, description: "", generationDate: "2026-01-12" },
    location: {
      address: { addressLine, postalCode: "QX4 2AB", city, country: "United Kingdom" },
      xycoordinates: { x, y },
    },
    contacts: contacts.slice(place, place + 1),
  }));

/**
 * A missing or empty list accepts every id. Otherwise the list is split at commas and compared
 * exactly: "1,3" accepts "1" and "3" but not "2".
 */
const isWanted = (ids: unknown, id: string) => !String(ids ?? "") || String(ids).split(",").includes(id);

/** The server's way of saying that it does not know this lead. */
const unknown = (leadId: unknown) => ({
  result: { success: false, errorCode: 100, detail: `There is no lead ${leadId}` },
});

export const leadOperations = {
  // The limit arrives in kilometres and is compared in metres, so 5 becomes 5000. A missing limit
  // turns into NaN and lets no lead through. Filtering makes a new array, so the sort by distance
  // leaves the order of the office's leads alone.
  findLeads({ leads }: Office, { location, maxResults, maxTravelDistanceKilometer, ...filters }: Body) {
    const place = ({ xycoordinates: { x, y } }: SampleLead["location"]) => ({ lon: Number(x), lat: Number(y) });
    const from = place(location as SampleLead["location"]);
    const distance = (lead: SampleLead) => metresBetween(from, place(lead.location));
    const found = leads
      .filter(({ type }) => isWanted(filters.typeFilter, type))
      .filter(({ kind }) => isWanted(filters.kindFilter, kind))
      .filter(({ sectorId }) => isWanted(filters.sectorIds, sectorId))
      .filter((lead) => distance(lead) <= Number(maxTravelDistanceKilometer) * 1000)
      .sort((one, other) => distance(one) - distance(other));
    return { leads: found.slice(0, Number(maxResults)) };
  },

  addLead(office: Office, { lead }: Body) {
    const leadId = office.newId("L");
    const { location, ...rest } = lead as SampleLead;
    // The office finds any address in the middle of the town.
    const xycoordinates = location.xycoordinates.x === "" ? { x: -1.6188, y: 52.2037 } : location.xycoordinates;
    // leadId comes last so that the new id replaces any that the request carried.
    office.leads.push({ ...rest, location: { ...location, xycoordinates }, leadId });
    return { leadId };
  },

  updateLead({ leads }: Office, { lead }: Body) {
    const { leadId } = lead as SampleLead;
    const known = leads.find((one) => one.leadId === leadId);
    if (!known) return unknown(leadId);
    // The merge is shallow: fields left out keep their values, but a location in the request
    // replaces the old one entirely.
    Object.assign(known, lead);
    return { leadId };
  },

  removeLead({ leads }: Office, { leadId }: Body) {
    const place = leads.findIndex((one) => one.leadId === leadId);
    // Place 0 is a valid find, so only a negative index means that the lead is unknown.
    if (place < 0) return unknown(leadId);
    leads.splice(place, 1);
    return { leads };
  },

  getLeadTypes: () => ({ leadTypes }),
  getLeadKinds: () => ({ leadKinds }),
  getSectors: () => ({ sectors }),
};
