import { tableReducer } from "../application/reducer-table";
import type { EventContact, EventLocation } from "../event/event-types";
import type { ContactAction } from "./contact-actions";

/** The contact of one appointment. */
export interface Contact extends EventContact {
  eventId: string;
  customerName?: string;
  location?: EventLocation;
}

export interface ContactsState {
  byEvent: Readonly<Record<string, Contact>>;
  /** In the order of the planning. */
  eventIdList: readonly string[];
}

const reduce = tableReducer<ContactsState, ContactAction>(
  { byEvent: {}, eventIdList: [] },
  {
    CONTACTS_INIT: (contacts, events) => {
      const found = events
        .filter(({ contact }) => contact?.firstName && contact.lastName)
        .map(({ id: eventId, contact, customerName, location }) => ({ ...contact, eventId, customerName, location }));
      return {
        ...contacts,
        byEvent: Object.fromEntries(found.map((contact) => [contact.eventId, contact])),
        eventIdList: found.map(({ eventId }) => eventId),
      };
    },
  },
);

export default reduce;
