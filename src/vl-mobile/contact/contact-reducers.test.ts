/*
 * Runs the reducer on a small planning and checks which events yield a contact, in which order,
 * and what a second, empty planning leaves.
 */
import { expect, test } from "vitest";
import { initContactsList } from "./contact-actions";
import reduce from "./contact-reducers";

test("each appointment with a named contact has one, with the site's name and address", () => {
  const visit = { type: "MISSION", start: "", end: "", customerName: "Hollis Bakery", location: { city: "Aldermere" } };
  const ruth = { firstName: "Ruth", lastName: "Hollis", phone: "01632 960100" };
  // B has an empty last name and C no contact, so both drop out; A and D share one person and
  // still give two entries.
  const events = [
    { ...visit, id: "A", contact: ruth },
    { ...visit, id: "B", contact: { ...ruth, lastName: "" } },
    { ...visit, id: "C" },
    { ...visit, id: "D", customerName: "The Copper Kettle", contact: ruth },
  ];
  const contacts = reduce(undefined, initContactsList(events));
  expect(contacts.eventIdList).toEqual(["A", "D"]);
  const { customerName, location } = visit;
  expect(contacts.byEvent.A).toEqual({ ...ruth, eventId: "A", customerName, location });
  expect(reduce(contacts, initContactsList([]))).toEqual({ byEvent: {}, eventIdList: [] });
});
