/*
 * Times how appointments become application state and how that state is saved, each against a
 * plain browser operation or a lighter save. The functions are put on the global object, where the
 * benchmark calls them by name, and each returns 25 pairs of milliseconds. `bigState` is built
 * once while the page loads and is shared by the saving and writing measurements, so none of them
 * may change it.
 */
import rootReducer from "vl-mobile/application/main";
import { savedDocument } from "vl-mobile/application/saved-state";
import { initEventsList } from "vl-mobile/event/event-changes";
import { saveState } from "vl-mobile/storage/localStorage";
import type { EventRecord } from "vl-mobile/store/event-types";
import { bigDay } from "./big-day";

/** Milliseconds of two pieces of work, run in turn. */
function compare(work: () => unknown, yardstick: () => unknown): [number, number][] {
  const time = (run: () => unknown) => {
    const start = performance.now();
    run();
    return performance.now() - start;
  };
  return Array.from({ length: 25 }, () => [time(work), time(yardstick)]);
}

const stateOf = (text: string) => rootReducer(undefined, initEventsList(JSON.parse(text) as EventRecord[]));

function records() {
  const text = JSON.stringify(bigDay(1000));
  // Parsed beforehand, so that only the reducer is timed. Each run pops a copy of its own; there
  // must be as many as `compare` makes runs, or the rest would measure an empty list.
  const parsed = Array.from({ length: 25 }, () => JSON.parse(text) as EventRecord[]);
  return compare(
    () => rootReducer(undefined, initEventsList(parsed.pop() ?? [])),
    () => JSON.parse(text),
  );
}

const size = (count: number) => JSON.stringify(stateOf(JSON.stringify(bigDay(count)))).length;
/**
 * Scales the count by the size of 1,000 appointments: if their state took 2,000,000 characters,
 * 2,000 appointments would be made to reach about 4,000,000.
 */
const bigState = stateOf(JSON.stringify(bigDay(Math.floor((1000 * 4_000_000) / size(1000)))));

function saveWhole(state: object) {
  // A save that reports anything but 0 stops the benchmark, so that a partial one is not timed.
  if (saveState(savedDocument(state)) !== 0) throw new Error("The state was not saved whole");
}

const save = () =>
  compare(
    () => saveWhole(bigState),
    () => JSON.stringify(bigState),
  );

/** Full photos wait: 1920 x 1080, at the best quality. */
async function saveWithPhotos() {
  // Four digits repeated 750,000 times make 3,000,000 characters a photo, and the index keeps the
  // 20 texts different.
  const pausedPhoto = Array.from({ length: 20 }, (_, index) => ({
    id: "L-0",
    path: `data:image/jpeg;base64,${String(index).padStart(4, "0").repeat(750_000)}`,
  }));
  const { events } = bigState;
  const [first] = events.idList;
  const record = { ...events.byId[first], photos: pausedPhoto.map(({ path }) => ({ src: path })) };
  const state = { ...bigState, events: { ...events, pausedPhoto, byId: { ...events.byId, [first]: record } } };
  // The first save with the photos is waited for through its callback, so that the timed runs are
  // all repeated saves of the same photos.
  await new Promise<void>((resolve) => saveState(savedDocument(state), resolve));
  return compare(
    () => saveWhole(state),
    () => saveWhole(bigState),
  );
}

function write() {
  // Made into text beforehand, so that the work timed is `setItem` alone.
  const text = JSON.stringify(bigState);
  return compare(
    () => localStorage.setItem("state", text),
    () => JSON.stringify(bigState),
  );
}

Object.assign(globalThis, { records, save, saveWithPhotos, write });
