/*
 * Checks what survives when a document with pictures is saved to a storage of limited size, with
 * and without a database for the pictures, and how saves are throttled. A stubbed localStorage
 * counts characters against room, and a mocked idb-keyval can be full or silent. The module
 * remembers how much was refused, so it is imported afresh before each test; importing it again
 * within a test plays a new start of the page, with the stored text and the database left as they
 * were.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { throttle } from "./localStorage";

/**
 * Characters that the stub accepts. A test that depends on it sets it first, since beforeEach does
 * not reset it.
 */
let room: number;
/**
 * The text under the state key, which tests also read and replace directly.
 */
let stored: string | null;
/** A storage of its own for each test: it remembers how much has been refused. */
let storage: typeof import("./localStorage");

beforeEach(async () => {
  stored = null;
  // Other keys read as null, so no other tab ever seems to have taken the state over.
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => (key === "state" ? stored : null),
    setItem: (_: string, text: string) => {
      if (text.length > room) throw new DOMException("full", "QuotaExceededError");
      stored = text;
    },
  });
  // Without this the import below would return the module already loaded, with the limit learnt in
  // the test before.
  vi.resetModules();
  storage = await import("./localStorage");
});
afterEach(() => {
  // Otherwise the next test's import would find this test's database.
  vi.doUnmock("idb-keyval");
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

/**
 * A prefix of 23 characters and 1000 letters: a picture takes 1023 characters, and the limits in
 * the tests build on that.
 */
const picture = (name: string) => `data:image/jpeg;base64,${name.repeat(1000)}`;
const queue = (...names: string[]) => names.map((name) => ({ id: "A", path: picture(name) }));
/**
 * Four distinct pictures: a is sent already, b is both on the event and in the queue, c and d are
 * just queued.
 */
const day = {
  events: {
    byId: { A: { status: "STARTED", photos: [{ src: picture("a"), uploaded: true }, { src: picture("b") }] } },
    pausedEvent: ["{}"],
    pausedPhoto: queue("b", "c", "d"),
  },
};

/** A database of so many pictures, which never answers for some. */
function openDatabase(limit = Number.POSITIVE_INFINITY, silent: string[] = []) {
  // Lives outside the mocked module, so its content outlasts a new import.
  const database = new Map<string, string>();
  vi.doMock("idb-keyval", () => ({
    createStore() {},
    async set(name: string, data: string) {
      // Never settles, as with a request that the database leaves unanswered.
      if (silent.includes(data)) await new Promise(() => {});
      // Checked before writing, so a full database refuses even a name that it already has.
      if (database.size >= limit) throw new DOMException("full", "QuotaExceededError");
      database.set(name, data);
    },
    keys: async () => [...database.keys()],
    delMany: async (names: string[]) => names.map((name) => database.delete(name)),
  }));
  return database;
}

/**
 * Memory is lost and storage is kept, as when the page loads again. Later calls go to the new
 * module.
 */
async function startAgain() {
  vi.resetModules();
  storage = await import("./localStorage");
  return storage.loadState();
}

/** Saves until it is known that there is no database for pictures, which is so where these tests run. */
async function save(document: object) {
  // The callback comes just when there are pictures that the database lacks, so a document without
  // one would wait here forever.
  await new Promise<void>((resolve) => storage.saveState(document, resolve));
  return storage.saveState(document);
}

// The four pictures take 4092 characters. With room for 4200 the remaining text no longer fits
// beside them, so a, which the server has, gives way first. With 3200 the newest waiting one, d,
// goes too, and with 500 all four go.
test.each([
  { room: 10_000, leftOut: 0, uploaded: 1, queued: queue("b", "c", "d") },
  { room: 4200, leftOut: 1, uploaded: 0, queued: queue("b", "c", "d") },
  { room: 3200, leftOut: 2, uploaded: 0, queued: queue("b", "c") },
  { room: 500, leftOut: 4, uploaded: 0, queued: [] },
])(
  "without a database and with room for $room characters $leftOut pictures wait for a later save",
  async (expected) => {
    room = expected.room;
    expect(await save(day)).toBe(expected.leftOut);
    const { events } = storage.loadState() as typeof day;
    expect(events.pausedPhoto).toEqual(expected.queued);
    // When a gives way its photo stays in the list under a name, so its data is found no more.
    expect(events.byId.A.photos.filter((photo) => photo.src === picture("a")).length).toBe(expected.uploaded);
    expect(events).toMatchObject({ byId: { A: { status: "STARTED" } }, pausedEvent: ["{}"] });
  },
);

// Even the form without any picture exceeds ten characters, so nothing is written and there is
// nothing to load.
test("a document that does not fit without its pictures either is not saved", async () => {
  room = 10;
  expect(storage.saveState(day)).toBeUndefined();
  expect(storage.loadState()).toBeUndefined();
});

test("the saved text holds each picture once, and one of an earlier form is read too", async () => {
  room = 10_000;
  storage.saveState(day);
  // Two parts mean one occurrence, although the document uses b in two places.
  expect(stored?.split(picture("b"))).toHaveLength(2);
  expect(storage.loadState()).toEqual(day);
  // Builds the earlier form: the first b is set aside as @, the second becomes a reference, and
  // then the first returns. The 1 in the reference counts from zero among the data URLs, where a
  // is 0 and b is 1.
  stored = JSON.stringify(day)
    .replace(picture("b"), "@")
    .replace(picture("b"), "data:repeated,1")
    .replace("@", picture("b"));
  expect(storage.loadState()).toEqual(day);
});

// The queue of sites wraps its photo one level deeper than the one of events, and the entry must
// be removed there as well.
test("a photo that waits for a site gives way too", async () => {
  room = 500;
  const [photo] = queue("a");
  expect(await save({ sites: { sortType: "city", pausedSitePhoto: [{ photo }] } })).toBe(1);
  expect(storage.loadState()).toEqual({ sites: { sortType: "city", pausedSitePhoto: [] } });
});

// The first saves learn the limit by being refused. The later one drops a and d before it writes,
// so a single attempt is enough.
test("a full storage is not asked again for what it has refused", async () => {
  room = 3200;
  await save(day);
  const write = vi.spyOn(localStorage, "setItem");
  expect(storage.saveState(day)).toBe(2);
  expect(write).toHaveBeenCalledTimes(1);
});

test("a picture that was there at the start can be read until the next one, though it is saved no more", async () => {
  room = 10_000;
  const database = openDatabase();
  /** The first save looks what the database holds, and the next one removes. */
  const saveTwice = async () => {
    // The timeout gives the pending promises of the database a turn before the next save.
    for (let run = 0; run < 2; run++) {
      storage.saveState({});
      await new Promise((resolve) => setTimeout(resolve));
    }
  };
  // The mock counts for later imports only, and beforeEach has imported the module already.
  await startAgain();
  await save(day);
  await startAgain();
  await saveTwice();
  // The saved document names no picture any more, yet this run began with the four and keeps them.
  // The next start finds none of them named, and its saves remove them.
  expect(database.size).toBe(4);
  await startAgain();
  await saveTwice();
  expect(database.size).toBe(0);
});

test("in a full database the pictures of sent photos give way to those that wait, whoever's they are", async () => {
  // One picture of 1023 characters fits into the text and two do not, so the rest depends on the
  // database.
  room = 1500;
  const database = openDatabase(4);
  const sent = ["a", "b", "c"].map((name) => ({ src: picture(name), uploaded: true }));
  // The worker before has sent one of them again.
  const app = { waitingOfOthers: { "W-2": { events: { pausedPhoto: queue("a") } } } };
  await startAgain();
  await save({ app, events: { photos: sent, pausedPhoto: [] } });
  const restored = (await startAgain()) as { app: object; events: { photos: object[] } };
  const { photos } = restored.events;
  // Three waiting pictures join a, b and c in a database for four. b and c are sent and give way,
  // while a stays because another worker's queue still needs it.
  const document = { ...restored, events: { photos, pausedPhoto: queue("d", "e", "f") } };
  await save(document);
  // Storing goes on after save has returned, so the result is polled for.
  await vi.waitFor(() => expect([...database.values()]).toEqual(["a", "d", "e", "f"].map(picture)));
  // Written once more now that the database has the pictures: the queue then comes back with their
  // names as paths, in place of the data.
  storage.saveState(document);
  expect(await startAgain()).toEqual({
    app: restored.app,
    events: { photos, pausedPhoto: [...database.keys()].slice(1).map((path) => ({ id: "A", path })) },
  });
});

// The database has room for two, and a is the first in the queue: b and c must get in although a
// is never answered.
test("a picture that the database never answers for stays named, and holds up no other", async () => {
  vi.useFakeTimers();
  room = 1500;
  const database = openDatabase(2, [picture("a")]);
  await startAgain();
  const document = { events: { pausedPhoto: queue("a", "b", "c") } };
  storage.saveState(document);
  // Moves the fake clock on, so that no real time passes while a is waited for.
  await vi.advanceTimersByTimeAsync(60_000);
  expect([...database.values()]).toEqual([picture("b"), picture("c")]);
  storage.saveState(document);
  const { events } = (await startAgain()) as typeof document;
  // The three entries survive with just two pictures in the database.
  expect(events.pausedPhoto).toHaveLength(3);
});

// Broken JSON and a missing localStorage both throw inside loadState, which turns either into
// undefined.
test("an unreadable document counts as none", async () => {
  stored = "{";
  expect(storage.loadState()).toBeUndefined();
  vi.stubGlobal("localStorage", undefined);
  expect(storage.loadState()).toBeUndefined();
});

test("a throttled save runs at the first change and for the last one", () => {
  vi.useFakeTimers();
  const run = vi.fn();
  const save = throttle(run, 1000);
  // The first call runs at once, and the other 99 merge into one run at the end of the period.
  for (let i = 0; i < 100; i++) save();
  expect(run).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1000);
  expect(run).toHaveBeenCalledTimes(2);
  save();
  // The call before this one fell into the second period and was waiting. Flushing runs it and
  // clears the mark, so the 5000 milliseconds below bring no further run.
  save.flush();
  expect(run).toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(5000);
  expect(run).toHaveBeenCalledTimes(3);
});

// The first period starts when the throttle is created, before any call. Flushing ends it early
// and begins a new one, so the second call waits again for its full 1000 milliseconds.
test("a throttled save that rests first keeps its first change for the end of the period, or of the page", () => {
  vi.useFakeTimers();
  const run = vi.fn();
  const save = throttle(run, 1000, true);
  save();
  expect(run).not.toHaveBeenCalled();
  save.flush();
  expect(run).toHaveBeenCalledTimes(1);
  save();
  vi.advanceTimersByTime(1000);
  expect(run).toHaveBeenCalledTimes(2);
});
