/*
 * Runs the lead actions against a real store and a server whose answers are prepared in advance.
 * The answers are used up in the order in which they are passed, so the order of the requests in a
 * test decides which one gets which answer. The tests then compare the state, what was sent and
 * what the calling screen was told. Between them they follow a lead from the form through the
 * request into the waiting queue or the refused leads, and out again.
 */
import { afterEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import type { Lead } from "../store/lead-types";
import {
  addLeadPhoto,
  fetchAddLead,
  fetchFindLeads,
  fetchRemoveLeads,
  fetchUpdateLead,
  initLeadsList,
  openNewLead,
  savePausedLead,
  savePausedLeadPhoto,
  sendNewLead,
  waitingLeads,
} from "./leads-actions";
import { initialAskLeadFormState } from "./leads-reducers";

// Undoes what vi.stubGlobal replaced, so that no test inherits the globals of the one before.
afterEach(() => {
  vi.unstubAllGlobals();
});

/**
 * An empty leadId makes the lead a new one. Each call builds a separate object, which matters
 * because the queues remove by identity while toEqual compares by value.
 */
const lead = (more: Partial<Lead> = {}): Lead => ({ leadId: "", name: 'The "Old" Mill', ...more });
const position = { coords: { longitude: 2.35, latitude: 48.8 } };
const online = { isNetworkAvailable: true };
const offline = { isNetworkAvailable: false };
/**
 * A TypeError is what fetch rejects with when the network fails. It is made anew for each use.
 */
const noNetwork = () => new TypeError("no net");

test("a search sends texts, and its filters as they were chosen", async () => {
  const { dispatch, getState, sent } = storeWithServer(accepted({ leads: lead() }), refused(7));
  // The three filters are types, kinds and sectors, in this order.
  const search = (...filters: [string | string[], string | string[], string | string[]]) =>
    dispatch(fetchFindLeads("http://x/", "s1", { city: "Paris" }, position, 20, 180, 300, ...filters));
  await search(["3", "7"], [], "");
  const nowhere = { addressLine: "", postalCode: "", city: "", country: "", addressInfo: "" };
  // The sector filter was an empty text here. As toEqual takes an undefined property for a missing
  // one, this also checks that no sectorIds are sent.
  expect(sent[0].body).toEqual({
    sessionId: "s1",
    location: { address: nowhere, xycoordinates: { x: "2.35", y: "48.8" } },
    maxResults: "20",
    maxTravelTimeMinutes: "180",
    maxTravelDistanceKilometer: "300",
    typeFilter: "3,7",
    kindFilter: "",
  });
  await search("", "", []);
  // An empty list of sectors, unlike an empty text, is sent as it is.
  expect(sent[1].body).toMatchObject({ sectorIds: [] });
  // The first answer holds a single lead instead of a list and still becomes a list of one. The
  // refused second search leaves that list alone and only sets the error of the map.
  expect(getState()).toMatchObject({ leads: { leadslist: [lead()] }, map: { error: 7 } });
});

test("a lead travels as texts, and its contact only with a last name", async () => {
  const { dispatch, sent } = storeWithServer(accepted({ leadId: "L1" }), accepted({ leadId: "L1" }));
  const location = { xycoordinates: { x: 2.35, y: 48.8 } };
  const contact = { cellularPhone: "0123" };
  await dispatch(fetchAddLead(online, "http://x/", "s1", lead({ location, contacts: [contact] })));
  await dispatch(
    fetchUpdateLead(online, "http://x/", "s1", lead({ leadId: "L1", contacts: [{ ...contact, lastName: "Ray" }] })),
  );
  expect(sent[0]).toMatchObject({
    operation: "addLead.json",
    body: { lead: { name: 'The "Old" Mill', leadId: "", location: { xycoordinates: { x: "2.35", y: "48.8" } } } },
  });
  // toMatchObject passes over additional properties, so the missing contacts need a check of their
  // own.
  expect(sent[0].body.lead).not.toHaveProperty("contacts");
  expect(sent[1]).toMatchObject({
    operation: "updateLead.json",
    body: { lead: { leadId: "L1", contacts: [{ lastName: "Ray", cellularPhone: "0123", workEmail: "" }] } },
  });
});

// A row without told expects the success notice, and one without waits expects an empty queue.
// Only the failure without a network leaves the lead waiting; online, the same failure is just
// reported. The lost session is the one row with a second answer, and it must end like a plain
// success.
test.each([
  { name: "a success, whatever the network flag says", network: offline, reply: accepted({ leadId: "L1" }) },
  { name: "a failure online", network: online, reply: noNetwork(), told: { errorNotif: true } },
  { name: "a refusal online", network: online, reply: refused(7), told: { errorNotif: true } },
  { name: "a failure offline", network: offline, reply: noNetwork(), told: { errorType: "offline" }, waits: true },
  { name: "a lost session", network: offline, reply: refused(10), second: accepted({ leadId: "L1" }) },
])("a new lead: $name", async ({ network, reply, second, told = { successType: "add" }, waits = false }) => {
  const { dispatch, getState } = storeWithServer(reply, ...(second ? [second] : []));
  const screen = { setState: vi.fn(), loader: { open: vi.fn(), close: vi.fn() } };
  await dispatch(fetchAddLead(network, "http://x/", "s1", lead(), screen));
  // Arrays inside toMatchObject must match in length, so the empty list really asserts that
  // nothing waits.
  expect(getState().leads).toMatchObject({ pausedLead: waits ? [lead()] : [], errorLeadOffline: waits });
  expect(screen.setState).toHaveBeenLastCalledWith(expect.objectContaining({ uploadProcess: false, ...told }));
  expect(screen.loader.close).toHaveBeenCalled();
});

test("each lead waits once, and leaves the queue with its own answer", async () => {
  const overloaded = new Response(JSON.stringify(refused(7)), { status: 500 });
  // In order of use: the new lead fails twice over two rounds, with the change of L1 in between,
  // then come the change of L2 and the last change of L1.
  const server = [noNetwork(), overloaded, refused(7), accepted({ leadId: "L2" }), accepted({ leadId: "L1" })];
  const { dispatch, getState, sent } = storeWithServer(...server);
  const [first, second, last] = ["a", "b", "c"].map((sectorId) => lead({ leadId: "L1", sectorId }));
  const other = lead({ leadId: "L2" });
  for (const one of [lead(), first, lead(), second, other]) dispatch(savePausedLead(one));
  // The second lead() and the second change of L1 each replaced the earlier one with the same key,
  // so five saves leave three entries.
  expect(getState().leads.pausedLead).toEqual([lead(), second, other]);

  const resend = (one: Lead) => dispatch(waitingLeads.send(one, {}));
  // Taken from the state and not from the variables above, because an entry leaves the queue only
  // as the object that is stored there.
  const [created, moved, ,] = getState().leads.pausedLead;
  // The first resend ends before the second begins, so the missing network meets the new lead and
  // the status 500 meets the change. Neither counts as an answer about the lead, hence false, and
  // both stay queued.
  expect([await resend(created), await resend(moved)]).toEqual([false, false]);
  expect(getState().leads.pausedLead).toHaveLength(3);
  // True means that the server has answered, not that it agreed: this is the refusal, and it takes
  // the lead out of the waiting queue.
  expect(await resend(created)).toBe(true);
  expect(getState().leads.pausedLead).toEqual([second, other]);

  // The worker changes a lead again while its older change is on the way.
  const sending = resend(other);
  // It takes the place of the older change under the same key. The answer to the older one then
  // finds no such object in the queue, and the newer change stays.
  const newer = lead({ leadId: "L2", sectorId: "z" });
  dispatch(savePausedLead(newer));
  await sending;
  expect(getState().leads.pausedLead).toEqual([second, newer]);

  // This change was never queued, yet its success also removes the older change of L1 that still
  // waited.
  await dispatch(fetchUpdateLead(online, "http://x/", "s1", last));
  expect(getState().leads.pausedLead).toEqual([newer]);
  expect(sent.map(({ operation }) => operation.slice(0, 3))).toEqual(["add", "upd", "add", "upd", "upd"]);
});

test("a new lead that is on its way is not sent a second time", async () => {
  const { dispatch, getState, sent } = storeWithServer(accepted({ leadId: "L1" }));
  dispatch(savePausedLead(lead()));
  const screen = { setState: vi.fn() };
  // Not awaited yet, so that the next call meets the lead while it is under way. That call passes
  // an equal but separate object and must still recognise it.
  const resending = dispatch(waitingLeads.send(getState().leads.pausedLead[0], {}));
  await dispatch(fetchAddLead(online, "http://x/", "s1", lead(), screen));
  await resending;
  // Only one answer was prepared and one request went out, yet the screen that asked second is
  // told of the success too.
  expect(sent).toHaveLength(1);
  expect(screen.setState).toHaveBeenLastCalledWith(expect.objectContaining({ successType: "add" }));
});

test.each([
  { name: "a typed place", place: { leadPlace: "anAddress", leadPlaceAddr: "9 Mill Lane", leadPlaceCountry: "" } },
  { name: "the worker's place", place: { leadPlace: "myPosition", leadPlaceLon: 2.35, leadPlaceLat: 48.8 } },
] as const)("a new lead with $name that was sent in vain fills the form until it is sent again", async ({ place }) => {
  // One answer for each round of the loop: a refusal, a missing network and a success.
  const { dispatch, getState } = storeWithServer(refused(7), noNetwork(), accepted({ leadId: "L1" }));
  const contact = { leadLN: "Ray", leadFN: "", leadTitle: "", leadPost: "", leadPhone: "0123", leadMail: "" };
  // The place is spread last, so that it overrides the "toChoose" of the initial form.
  const form = { ...initialAskLeadFormState, leadName: "The Mill", leadType: "3", ...contact, ...place };
  for (const leadName of ["The Mill", "The Old Mill", "The New Mill"]) {
    // The inner openNewLead runs first and gives the lead that failed in the round before, or
    // nothing in the first round. Passed on, it is replaced by the new attempt instead of being
    // kept beside it.
    const sending = dispatch(sendNewLead({ ...form, leadName }, undefined, dispatch(openNewLead())));
    // What is on its way survives a restart, but fills no other form.
    expect(getState().leads).toMatchObject({ pausedLead: [{ name: leadName }], refusedLead: [] });
    await sending;
    expect(getState().leads.pausedLead).toEqual([]);
    // Opening the form again shows what is left: the fields of the failed attempt, or the initial
    // form after the success.
    dispatch(openNewLead());
    const isSent = leadName === "The New Mill";
    expect(getState().newLeadForm).toEqual(isSent ? initialAskLeadFormState : { ...form, leadName });
  }
});

test("a removed lead takes its photos and the change that waits for it along, and photos find their lead by its id", async () => {
  const { dispatch, getState } = storeWithServer(accepted({ leads: [] }));
  // The id is a number here despite its type, while the actions below use the text "7".
  const known = lead({ leadId: 7 as never });
  dispatch(initLeadsList([known]));
  dispatch(addLeadPhoto("7", { src: "x" }));
  expect(getState().leads.value).toEqual({ 7: { ...known, photos: [{ src: "x" }] } });
  dispatch(savePausedLead(known));
  dispatch(savePausedLeadPhoto({ id: "7", path: "x" }));
  await dispatch(fetchRemoveLeads("http://x/", "s1", "7"));
  expect(getState().leads).toMatchObject({ leadslist: [], pausedLead: [], pausedLeadPhoto: [] });
  // With the lead gone from the list and from value, the new entry holds just this photo: neither
  // the name nor photo x comes back.
  dispatch(addLeadPhoto("7", { src: "y" }));
  expect(getState().leads.value).toEqual({ 7: { photos: [{ src: "y" }] } });
});
