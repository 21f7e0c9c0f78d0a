/*
 * Checks the map requests, the route service, the pins of a day and the links to the phone's
 * applications. The store tests queue server answers, which are used up in the order of the
 * requests, so a repeated request takes one more. The route tests replace fetch, and the phone
 * tests replace navigator and the bridge. Tables of cases hold the inputs beside what is expected
 * of them.
 */
import { afterEach, expect, test, vi } from "vitest";
import { accepted, entry, refused, storeWithServer } from "../../../tests/store-and-server";
import type { EventRecord } from "../store/event-types";
import { dayMarkers, daySteps, type ShownRecord } from "./day-places";
import { fetchSearchCustomerAround, fetchWorkersPostions } from "./map-actions";
import { getLocationAddress, openExternalApp } from "./map-buttons";
import { getRoute } from "./route-request";
import { MToKM, SecToMin } from "./travel-figures";
import { findRouteFromCurrentPosition } from "./utils/utils";

// Fake timers, replaced globals and spies would otherwise leak into the next test, where a real
// setTimeout is awaited.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const here = { coords: { longitude: 2.35, latitude: 48.85 } };
const coWorkers = [{ value: "W-2", type: "ID" as const }];
const workers = [{ resource: { id: "W-2", firstName: "Idris", lastName: "Vaughan" } }];

test("customers around are asked for in texts, and a lost session is opened once", async () => {
  // The first search takes two answers: code 10 makes it ask again with session s2, and the second
  // try is accepted. The second search gets code 7, which ends up as the error.
  const { dispatch, getState, sent } = storeWithServer(refused(10), accepted({ customer: null }), refused(7));
  const search = () => dispatch(fetchSearchCustomerAround("/", "s1", 2.35, 48.85, 20, 180, 300));
  await search();
  expect(sent.map(({ body }) => body.sessionId)).toEqual(["s1", "s2"]);
  expect(sent[0].body).toMatchObject({ lon: "2.35", maxResults: "20", maxTravelTimeMinutes: "180" });
  // A null in place of the list becomes an empty list, not an error.
  expect(getState().map).toMatchObject({ customers: [], error: "" });
  await search();
  expect(getState().map.error).toBe(7);
});

test("the colleagues' positions stay after a failure, and the screen's popups close whatever the answer", async () => {
  // Four rounds of the loop take five answers, because the last round is refused with code 10,
  // asks again and is refused once more. The sixth answer is for the call without a place.
  const { dispatch, getState, sent } = storeWithServer(
    accepted({ resourceLocation: workers }),
    refused(7),
    new TypeError("no net"),
    refused(10),
    refused(10),
    accepted(),
  );
  const popup = () => ({ open: vi.fn(), close: vi.fn() });
  const screen = { setState: vi.fn(), refreshLoader: popup(), find: { confirm: popup() } };
  const ask = () => dispatch(fetchWorkersPostions("/", "s1", coWorkers, here, screen));
  // The fourth round expects "no net" again: a session that stays lost adds no error of its own,
  // so the one from the third round remains.
  for (const error of ["", 7, "no net", "no net"]) {
    await ask();
    expect(getState().map).toEqual({ customers: [], workers, error });
    expect(screen.refreshLoader.close).toHaveBeenCalled();
    expect(screen.find.confirm.close).toHaveBeenCalled();
    screen.refreshLoader.close.mockClear();
  }
  expect(sent[0].body).toEqual({ sessionId: "s1", coWorkers, fromLongitude: 2.35, fromLatitude: 48.85 });
  await dispatch(fetchWorkersPostions("/", "s1", coWorkers));
  // Without positions the fields set sessionId to undefined, and JSON leaves such a key out, so
  // the body is empty.
  expect(sent.at(-1)?.body).toEqual({});
});

const point = (x: number) => ({ x, y: 0 });
const account = { user: "u", password: "p" };

test.each([
  { steps: 1, url: "http://m/wmts/x", options: {}, address: "http://m/api/lbs/route/v4.json" },
  { steps: 2, url: "http://m/wmts", options: account, address: "http://m/api/lbs/route/v4.json?user=u&password=p" },
  {
    steps: 5,
    url: "http://m/",
    options: { ...account, appkey: "k", apptoken: "t" },
    address: "http://m/api/lbs/route/v4.json?appkey=k&apptoken=t",
  },
  {
    steps: 3,
    url: "http://m/",
    options: { ...account, appkey: "k" },
    address: "http://m/api/lbs/route/v4.json?user=u&password=p",
  },
])("a way through $steps places is asked for at $address", async ({ steps, url, options, address }) => {
  // The longitudes count up from 0, so each x in the request shows which place it came from.
  const places = Array.from({ length: steps }, (_, lon) => ({ lon, lat: 0 }));
  const post = vi.fn(async (_address: string, _request: { body: string }) => new Response('{"status":"NONE"}'));
  vi.stubGlobal("fetch", post);
  const reply = await new Promise((success, error) => getRoute({ steps: places, url, ...options, success, error }));
  expect(reply).toEqual({ status: "NONE" });
  // The service's address is built from the part before "/wmts". A key and a token together take
  // the place of the account; a key alone is not enough, and the account is sent.
  expect(post.mock.calls[0][0]).toBe(address);
  // With one place, origin and destination are both point 0 and there are no waypoints. With five,
  // the ends are 0 and 4 and the waypoints are 1, 2 and 3.
  expect(JSON.parse(post.mock.calls[0][1].body)).toEqual({
    origin: point(0),
    destination: point(steps - 1),
    waypoints: places.slice(1, -1).map(({ lon }) => point(lon)),
    avoidArea: "",
  });
});

test.each([
  { name: "no place", steps: [] },
  { name: "no service", url: undefined },
  { name: "no network", answer: () => Promise.reject(new TypeError("no net")) },
  { name: "an unreadable answer", answer: async () => new Response("<html>") },
  { name: "a service that is silent for two minutes", answer: () => new Promise(() => {}) },
])("$name is a failure, and nobody reads the account in the console", async ({ name, answer, ...options }) => {
  vi.stubGlobal("fetch", answer);
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  // Fake time lets the silent service reach its limit without a real wait of two minutes.
  vi.useFakeTimers();
  const [success, error, url] = [vi.fn(), vi.fn(), "http://m/"];
  // The case's options come after the defaults, so an empty steps or an undefined url replaces the
  // usable value.
  getRoute({ steps: [{ lon: 1, lat: 1 }], url, ...account, ...options, success, error });
  // The asynchronous variant also lets pending promises settle, which the rejected and unreadable
  // answers need.
  await vi.advanceTimersByTimeAsync(120_000);
  expect(error).toHaveBeenCalledOnce();
  expect(success).not.toHaveBeenCalled();
  // The account travels in the address as "password=p", so that word in a warning would show that
  // the address was logged.
  expect(JSON.stringify(warn.mock.calls)).not.toContain("password");
});

test.each([
  { position: here, marks: ["departure", "arrival"], distance: "3 km", geometry: "LINESTRING(1 1,2 2)" },
  { position: here, status: "NONE", marks: ["departure", "arrival"], distance: undefined },
  { position: undefined, marks: ["arrival"], distance: undefined },
])("the way to a place: $marks, $distance", async ({ position, status = "OK", marks, distance, geometry }) => {
  vi.spyOn(console, "warn").mockReturnValue();
  // The reply carries a distance and a geometry in every case, so with status "NONE" the test
  // shows that they are left out of the state.
  const reply = {
    status,
    distance: "3 km",
    durationSeconds: 60,
    wktGeometry: "LINESTRING(1 1,2 2)",
    bounds: "1,1;2,2",
  };
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify(reply)));
  vi.stubGlobal("navigator", {
    geolocation: {
      getCurrentPosition: (found: (position: object) => void, failed: (error: object) => void) =>
        position ? found(position) : failed({ code: 1 }),
    },
  });
  // biome-ignore lint/suspicious/noExplicitAny: the fields are the screen's own
  const state: any = {};
  // Merges the fields at once and then runs the callback, which is all that the search needs of a
  // screen.
  const setState = (fields: object, then?: () => void) => {
    Object.assign(state, fields);
    then?.();
  };
  findRouteFromCurrentPosition({ lon: 2, lat: 2 }, "http://m/", { setState });
  // The search returns nothing to wait for. A timer fires after the promise steps of the replaced
  // fetch, so the state is filled by then.
  await new Promise((resolve) => setTimeout(resolve));
  expect(state.routeArray.map(({ id }: { id: string }) => id)).toEqual(marks);
  expect([state.computeRoute?.estimatedDistance, state.geometry]).toEqual([distance, geometry]);
});

const place = (lon: number, lat = 50) => ({ lon, lat });
const stop = (id: string, lon: number, more?: Partial<EventRecord>) => entry(id, { location: place(lon), ...more });

const travel = entry("routeTo_B", { type: "ROUTE" });
/**
 * B has two slots, and each counts: A is 1, B is 2 and 3, and R is 4. Only B's first pin is kept,
 * so the numbers on the map skip 3. The travel entry gets neither pin nor number.
 */
const day = [travel, stop("A", 1), stop("B", 2), stop("B", 2, { slotId: "1-B" }), stop("R", 3, { type: "REST" })];

test.each<{ name: string; day: EventRecord[]; shown: ShownRecord; pins: unknown[][] }>([
  {
    name: "an appointment of the day keeps its number",
    day,
    shown: day[2],
    pins: [
      ["A", 1],
      ["B", 2, "red"],
      ["R", 4, "green"],
    ],
  },
  { name: "a place with a 0 has a number and no pin", day: [stop("A", 0), stop("B", 2)], shown: {}, pins: [["B", 2]] },
  {
    name: "the site of an appointment",
    day: [stop("A", 1)],
    shown: { eventId: "A", location: place(1) },
    pins: [["A", 1, "red"]],
  },
  {
    name: "a record of another day",
    day: [stop("A", 1)],
    shown: stop("Z", 9),
    pins: [
      ["A", 1],
      ["Z", undefined, "red"],
    ],
  },
  { name: "a record that is gone", day: [], shown: {}, pins: [] },
])("pins of a day: $name", ({ day, shown, pins }) => {
  // Only id, number and colour are compared. A site finds its appointment by eventId and takes
  // over its number 1, while a record of another day is added at the end without a number.
  expect(dayMarkers(day, shown).map(({ id, label, color }) => [id, label, color])).toEqual(
    pins.map(([id, label, color]) => [id, label, color]),
  );
});

test("the day's way has each stop once, a 0 included, and none without a place", () => {
  // An empty location and 0,0 both count as unknown. C, at longitude 0 and latitude 50, is still a
  // stop of the way, though such a place gets no pin unless it is the shown record.
  const nowhere = [entry("D", { location: {} }), entry("E", { location: place(0, 0) })];
  expect(daySteps([...day, stop("C", 0), ...nowhere]).map(({ id }) => id)).toEqual(["A", "B", "R", "C"]);
});

test("times and distances in words", () => {
  // Seconds are cut off, not rounded: 3599 stays at 59 minutes. Hours run on past a day, so 90,000
  // seconds are 25 h.
  expect([59, 3599, 3600, 5400, 90_000].map(SecToMin)).toEqual(["0 min", "59 min", "1 h", " 1 h 30 min ", "25 h"]);
  // Metres are used up to 999, and kilometres get two decimals from 1000 on: 1125 becomes 1.13. A
  // negative distance is told as 0 km. The spaces around some results belong to the expected text.
  expect([-1, 999, 1000, 1125].map(MToKM)).toEqual([" 0 km ", "999 m", " 1.00 km ", " 1.13 km "]);
});

test.each([
  { agent: "Android", opens: "geo:45.5,4.25?q=9%20" },
  { agent: "iPad", opens: "maps://?q=45.5,4.25" },
  { agent: "Windows Phone; Android; like iPhone", opens: "geo:45.5,4.25?q=9%20" },
  { agent: "X11", opens: undefined },
])("$agent shows a place by $opens", ({ agent, opens }) => {
  const open = vi.fn();
  // The kind of phone is read from the user agent. The third one names Android and iPhone as well,
  // and has to get the "geo:" link.
  vi.stubGlobal("navigator", { userAgent: agent });
  vi.stubGlobal("phoneBridge", { browser: { open } });
  const [notice, event] = [{ open: vi.fn(), close: vi.fn() }, { preventDefault: vi.fn() }];
  openExternalApp(event, 45.5, 4.25, "9 A&B #2", notice);
  // The table holds a short address that is swapped for the real one here: "&" and "#" are
  // encoded, while spaces stay as typed. The "maps:" link has no address, so the swap leaves it
  // alone.
  expect(open.mock.calls[0]?.[0]).toBe(opens?.replace("9%20", "9 A%26B %232"));
  expect(notice.open).toHaveBeenCalledTimes(opens ? 0 : 1);
  // Neither null nor 0,0 is a point, so these calls open no link and no notice, and the total
  // stays at the one from before.
  for (const unknown of [null, 0]) openExternalApp(event, unknown, unknown, "", notice);
  expect(open.mock.calls.length + notice.open.mock.calls.length).toBe(1);
});

test("an address in one line", () => {
  // The space after the last part stays when there is no country.
  expect(getLocationAddress({ address: "Mill Lane", city: "Aldermere" })).toBe("Mill Lane Aldermere ");
  // A comma at the very end is removed.
  expect(getLocationAddress({ number: "4", country: "France," })).toBe("4 France");
  expect(getLocationAddress()).toBe("");
});
