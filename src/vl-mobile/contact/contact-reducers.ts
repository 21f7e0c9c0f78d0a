/*
 * Rebuilds the contacts table from the events of one action: byEvent finds a contact by its
 * event's id, and eventIdList keeps the order of the events.
 */
import type { ContactsState } from "../store/contact-types";
import { tableReducer } from "../store/reducer-table";
import type { ContactAction } from "./contact-actions";

const reduce = tableReducer<ContactsState, ContactAction>(
  { byEvent: {}, eventIdList: [] },
  {
    CONTACTS_INIT: (contacts, events) => {
      // An event without a contact, or with an empty first or last name, is left out.
      const found = events
        .filter(({ contact }) => contact?.firstName && contact.lastName)
        .map(({ id: eventId, contact, customerName, location }) => ({ ...contact, eventId, customerName, location }));
      // An id that comes twice stands twice in eventIdList, while byEvent keeps the later contact.
      return {
        ...contacts,
        byEvent: Object.fromEntries(found.map((contact) => [contact.eventId, contact])),
        eventIdList: found.map(({ eventId }) => eventId),
      };
    },
  },
);

export default reduce;
