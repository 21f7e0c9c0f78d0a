import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadState, saveState, throttle } from "./localStorage";

let room: number;
let stored: string | null;

beforeEach(() => {
  stored = null;
  vi.stubGlobal("localStorage", {
    getItem: () => stored,
    setItem: (_: string, text: string) => {
      if (text.length > room) throw new DOMException("full", "QuotaExceededError");
      stored = text;
    },
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const picture = (name: string) => `data:image/jpeg;base64,${name.repeat(1000)}`;
const queue = (...names: string[]) => names.map((name) => ({ id: "A", path: picture(name) }));
const day = {
  events: {
    byId: { A: { status: "STARTED", photos: [{ src: picture("a"), uploaded: true }, { src: picture("b") }] } },
    pausedEvent: ["{}"],
    pausedPhoto: queue("b", "c", "d"),
  },
};

test.each([
  { room: 10_000, leftOut: 0, uploaded: 1, queued: queue("b", "c", "d") },
  { room: 3800, leftOut: 1, uploaded: 0, queued: queue("b", "c", "d") },
  { room: 2800, leftOut: 2, uploaded: 0, queued: queue("b", "c") },
  { room: 500, leftOut: 4, uploaded: 0, queued: [] },
  { room: 10, leftOut: undefined, uploaded: undefined, queued: undefined },
])("with room for $room characters $leftOut pictures wait for a later save", (expected) => {
  room = expected.room;
  expect(saveState(day)).toBe(expected.leftOut);
  const events = (loadState() as typeof day | undefined)?.events;
  expect(events?.pausedPhoto).toEqual(expected.queued);
  expect(events?.byId.A.photos.filter((photo) => photo.src === picture("a")).length).toBe(expected.uploaded);
  if (events) expect(events).toMatchObject({ byId: { A: { status: "STARTED" } }, pausedEvent: ["{}"] });
});

test("the saved text holds each picture once, and one of an earlier form is read too", () => {
  room = 10_000;
  saveState(day);
  expect(stored?.split(picture("b"))).toHaveLength(2);
  expect(loadState()).toEqual(day);
  stored = JSON.stringify(day);
  expect(loadState()).toEqual(day);
});

test("a photo that waits for a site gives way too", () => {
  room = 500;
  const [photo] = queue("a");
  expect(saveState({ sites: { sortType: "city", pausedSitePhoto: [{ photo }] } })).toBe(1);
  expect(loadState()).toEqual({ sites: { sortType: "city", pausedSitePhoto: [] } });
});

test("a full storage is not asked again for what it has refused", async () => {
  vi.resetModules();
  const { saveState } = await import("./localStorage");
  room = 2800;
  saveState(day);
  const write = vi.spyOn(localStorage, "setItem");
  expect(saveState(day)).toBe(2);
  expect(write).toHaveBeenCalledTimes(1);
});

test("an unreadable document counts as none", () => {
  stored = "{";
  expect(loadState()).toBeUndefined();
  vi.stubGlobal("localStorage", undefined);
  expect(loadState()).toBeUndefined();
});

test("a throttled save runs at the first change and for the last one", () => {
  vi.useFakeTimers();
  const run = vi.fn();
  const save = throttle(run, 1000);
  for (let i = 0; i < 100; i++) save();
  expect(run).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1000);
  expect(run).toHaveBeenCalledTimes(2);
  save();
  save.flush();
  expect(run).toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(5000);
  expect(run).toHaveBeenCalledTimes(3);
});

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
