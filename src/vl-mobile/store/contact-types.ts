import type { EventContact, EventLocation } from "./event-types";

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
