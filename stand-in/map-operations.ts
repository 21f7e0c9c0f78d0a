/*
 * Answers two questions about a point: which customers of the planning lie nearest to it, and how
 * far from it the requested colleagues are. Both operations read the office and the request body
 * and change neither. Coordinates are turned into numbers first, and distances are straight lines
 * from metresBetween, not ways along the streets.
 */
import { type LonLat, metresBetween } from "./map-ground";
import type { Appointment } from "./sample-day";

type Body = Record<string, unknown>;

/** What the office knows that the map's operations need. */
interface Office {
  planning: Appointment[];
  configuration: Record<string, unknown>;
}

interface Person {
  id: string;
  [field: string]: unknown;
}

/** Where the colleagues are, and what they do. */
const colleagues: Record<string, { location?: LonLat; function: string; jobs: string[] }> = {
  "W-1": { location: { lon: -1.6188, lat: 52.2037 }, function: "Heating engineer", jobs: ["Boilers"] },
  "W-2": { location: { lon: -1.6262, lat: 52.2105 }, function: "Heating engineer", jobs: ["Boilers", "Pumps"] },
  "W-3": { location: { lon: -1.6094, lat: 52.1991 }, function: "Electrician", jobs: ["Controls"] },
};

/**
 * Metres per second, the pace that findRoute uses too: 900 metres take 100 seconds.
 */
const speed = 9;

export const mapOperations = {
  searchCustomerAround({ planning }: Office, { lon, lat, maxResults }: Body) {
    const here = { lon: Number(lon), lat: Number(lat) };
    // Keeps one entry per customer, the last one in the planning. Breaks and absences have no
    // customerId and gather under undefined, so that key is deleted next.
    const customers = new Map(planning.map((entry) => [entry.customerId, entry]));
    customers.delete(undefined);
    const customer = [...customers.values()]
      .map(({ customerId, customerName, location }) => ({ customerId, customerName, location: location as LonLat }))
      .sort((one, other) => metresBetween(here, one.location) - metresBetween(here, other.location))
      .slice(0, Number(maxResults));
    return { customer };
  },

  getWorkersPositions({ configuration }: Office, { coWorkers, fromLongitude, fromLatitude }: Body) {
    const people = configuration.coWorkersList as Person[];
    const from = { lon: Number(fromLongitude), lat: Number(fromLatitude) };
    // An id that coWorkersList does not hold gives an empty array and so drops out of the answer.
    const resourceLocation = (coWorkers as { value: string }[]).flatMap(({ value }) => {
      const { avatarURL, ...person } = people.find(({ id }) => id === value) ?? { id: "" };
      if (!person.id) return [];
      // A listed person without an entry in colleagues is still returned, with location and
      // distAndTime undefined.
      const { location, ...work } = colleagues[value] ?? {};
      const distance = location && Math.round(metresBetween(from, location));
      const distAndTime = distance && { distance, time: Math.round(distance / speed) };
      return [{ resource: { ...person, ...work }, location, distAndTime }];
    });
    return { resourceLocation };
  },
};
