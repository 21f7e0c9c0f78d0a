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
  const parsed = Array.from({ length: 25 }, () => JSON.parse(text) as EventRecord[]);
  return compare(
    () => rootReducer(undefined, initEventsList(parsed.pop() ?? [])),
    () => JSON.parse(text),
  );
}

const size = (count: number) => JSON.stringify(stateOf(JSON.stringify(bigDay(count)))).length;
const bigState = stateOf(JSON.stringify(bigDay(Math.floor((1000 * 4_000_000) / size(1000)))));

const save = () =>
  compare(
    () => {
      if (saveState(savedDocument(bigState)) !== 0) throw new Error("The state was not saved whole");
    },
    () => JSON.stringify(bigState),
  );

function write() {
  const text = JSON.stringify(bigState);
  return compare(
    () => localStorage.setItem("state", text),
    () => JSON.stringify(bigState),
  );
}

Object.assign(globalThis, { records, save, write });
