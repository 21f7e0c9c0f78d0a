/*
 * Checks the reducer and the actions of the sites together, from a planning to the photos on its
 * sites. The first tests fold actions through the reducer alone, while those with requests use a
 * store whose server gives prepared answers in order. The sample planning has two sites of one
 * customer and one of another, since which site gets or keeps a photo is the main question.
 */
import { afterEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import { stubUploads } from "../../../tests/uploads";
import type { EventRecord } from "../store/event-types";
import {
  addSitePhoto,
  deleteSitePhoto,
  fetchGetCustomer,
  initSitesList,
  savePausedSitePhoto,
  updateSitesList,
  uploadSitePhotos,
} from "./site-actions";
import reduce from "./site-reducers";

// Undoes what the upload test replaces, also when it fails halfway.
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/**
 * The empty location is enough for a site, because the reducer asks just whether there is one.
 */
const appointment = (id: string, customerId: string, customerName = "Acme", location: object | undefined = {}) =>
  ({ id, customerId, customerName, location }) as EventRecord;
/**
 * The action of no known type yields the starting state, and the given ones are then applied from
 * left to right.
 */
const after = (...actions: Parameters<typeof reduce>[1][]) => actions.reduce(reduce, reduce(undefined, { type: "" }));
/**
 * A customer's entry in the table has no photos and shows up as false, apart from a site with an
 * empty list.
 */
const photosOf = ({ byEvent }: ReturnType<typeof reduce>) =>
  Object.entries(byEvent).map(([id, entry]) => [id, "photos" in entry && entry.photos.map(({ src }) => src)]);

/**
 * Four appointments make three sites: d has an empty customer name and is left out.
 */
const planning = [appointment("b", "C1"), appointment("7", "C1"), appointment("c", "C2"), appointment("d", "C2", "")];
const photo = (src: string) => ({ src });

// The photo z is for C3, which has no site here, so it lands nowhere.
test("a download keeps the photos of the customers that it names again", () => {
  const photographed = after(
    initSitesList(planning),
    addSitePhoto("C1", photo("x")),
    addSitePhoto("C2", photo("y")),
    addSitePhoto("C3", photo("z")),
  );
  expect(photographed).toMatchObject({ eventIdList: ["b", "7", "c"], siteList: ["Acme", "Acme", "Acme"] });
  // Of the two sites of C1 the last in key order: whole numbers stand first.
  expect(photosOf(photographed)).toEqual([
    ["7", []],
    ["b", ["x"]],
    ["c", ["y"]],
  ]);
  // Whichever site of C1 remains ends up with x: b keeps its own, and 7 takes it over from b. The
  // photo y goes with the last site of C2.
  for (const left of [planning[0], planning[1]])
    expect(photosOf(reduce(photographed, initSitesList([left])))).toEqual([[left.id, ["x"]]]);
});

test("of two equal photos the later one is deleted", () => {
  const doubled = ["x", "y", "x", "z"].map((src) => addSitePhoto("C2", photo(src)));
  const sites = after(initSitesList(planning), ...doubled, deleteSitePhoto("C2", photo("x")));
  expect(photosOf(sites)).toContainEqual(["c", ["x", "y", "z"]]);
});

// The photo is added while b is the sole site. The second planning adds e, which becomes the
// customer's last site although b still holds x.
test("a photo is deleted from whichever site of the customer has it", () => {
  const sites = after(
    initSitesList([planning[0]]),
    addSitePhoto("C1", photo("x")),
    initSitesList([planning[0], appointment("e", "C1")]),
    deleteSitePhoto("C1", photo("x")),
  );
  expect(photosOf(sites)).toEqual([
    ["b", []],
    ["e", []],
  ]);
});

// The refusal makes the first request go out twice, first with s1 and then with s2, for the same
// customer.
test("a customer is asked for again with a new session, and an answer without one is none", async () => {
  const { dispatch, getState, sent } = storeWithServer(
    refused(10),
    accepted({ customer: { customerId: "7" } }),
    accepted(),
  );
  await dispatch(fetchGetCustomer("http://x/", "s1", "7"));
  const { sites } = getState();
  expect(sites["7"]).toEqual({ customerId: "7" });
  await dispatch(fetchGetCustomer("http://x/", "s2", "8"));
  // Compared by reference: an answer without a customer must leave the very same state object.
  expect(getState().sites).toBe(sites);
  expect(sent.map(({ body }) => body)).toEqual([
    { sessionId: "s1", customerId: "7" },
    { sessionId: "s2", customerId: "7" },
    { sessionId: "s2", customerId: "8" },
  ]);
});

// Under b the customer goes to the top level alone, whereas C1 collides with no site and is
// written to both places.
test("a customer with the id of an appointment leaves its site alone", () => {
  const sites = after(
    initSitesList(planning),
    updateSitesList({ customerId: "b" }),
    updateSitesList({ customerId: "C1" }),
  );
  expect(sites).toMatchObject({ b: { customerId: "b" }, byEvent: { b: { eventId: "b" }, C1: { customerId: "C1" } } });
});

test("only the photo that arrived leaves the queue, and is marked as sent", async () => {
  vi.useFakeTimers();
  // The first upload fails with status 0 and the second succeeds.
  const statuses = [0, 200];
  const sent = stubUploads(() => statuses.shift());
  const { dispatch, getState } = storeWithServer();
  // Both photos have the same data, so the outcome depends on telling the customers and queue
  // entries apart.
  const [first, second] = ["C1", "C2"].map((id) => ({ id, path: "data:image/jpeg;base64,AAAA" }));
  dispatch(initSitesList(planning));
  for (const one of [first, second]) {
    dispatch(addSitePhoto(one.id, photo(one.path)));
    dispatch(savePausedSitePhoto(one));
  }
  // The upload is not awaited yet: the fake clock stands still until it is moved, and a wait
  // inside the upload would never end.
  const running = dispatch(uploadSitePhotos({ serverUrl: "http://x/", sessionId: "s1" }));
  await vi.runAllTimersAsync();
  await running;
  expect(sent).toEqual(["Customers/C1 photo_for_C1_0.jpeg s1", "Customers/C2 photo_for_C2_1.jpeg s1"]);
  // The failed photo stays queued and raises the offline flag, but does not keep the second one
  // from being sent.
  expect(getState().sites).toMatchObject({
    pausedSitePhoto: [{ photo: first }],
    errorSitePhotoOffline: true,
    byEvent: { b: { photos: [photo(first.path)] }, c: { photos: [{ src: second.path, uploaded: true }] } },
  });
});
