/*
 * Looks customers up and moves them with the planning as the only store: a move is written into
 * the customer's appointments, where the next lookup finds it.
 */
import type { Appointment } from "./sample-day";

type Body = Record<string, unknown>;

/** What the office knows that the sites' operations need. */
interface Office {
  planning: Appointment[];
  hasChanged: boolean;
}

interface Customer {
  customerId: string;
  customerName: string;
  location: { lon: number; lat: number };
}

const notes = [
  "The plant room is behind the building. Ring the side entrance, and mind the low beam on the stairs.",
  "Parking in the yard until 16:00. The key to the cellar is at the front desk.",
];

export const siteOperations = {
  getCustomer({ planning }: Office, { customerId }: Body) {
    const place = planning.findIndex((appointment) => appointment.customerId === customerId);
    if (place < 0) return {};
    const { customerName, location } = planning[place];
    // Two notes are dealt out by place in the planning: place 3 gives 3 % 2 = 1, the second note.
    return { customer: { customerId, customerName, location, description: notes[place % notes.length] } };
  },

  /** Moves a customer: the next planning has the new place. */
  updateCustomer(office: Office, { customer }: Body) {
    const { customerId, location } = customer as Customer;
    office.hasChanged = true;
    // Each appointment holds its own location, so all of the customer's must move.
    for (const appointment of office.planning)
      if (appointment.customerId === customerId)
        appointment.location = { ...(appointment.location as object), ...location };
    return undefined;
  },
};
