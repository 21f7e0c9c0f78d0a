/*
 * Wraps a list of events, uncopied, in the action that refills the contacts table.
 */
import type { EventRecord } from "../store/event-types";

export type ContactAction = { type: "CONTACTS_INIT"; params: readonly EventRecord[] };

export const initContactsList = (events: readonly EventRecord[]): ContactAction => ({
  type: "CONTACTS_INIT",
  params: events,
});
