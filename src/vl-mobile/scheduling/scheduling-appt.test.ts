// @vitest-environment jsdom
import { afterEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import {
  fetchAddEvent,
  fetchAskEvent,
  fetchCommitOptimizationResult,
  fetchGetTasks,
  fetchSolutionReset,
  initTasksList,
} from "./scheduling-appt-actions";

// Puts stubbed globals back, so that no test runs against the stub of the one before.
afterEach(() => vi.unstubAllGlobals());

const event = { id: "", type: "MISSION" };
const dateInterval = { start: "", end: "" };
/**
 * The first four arguments that fetchAskEvent and fetchAddEvent share, in their order; a test adds
 * the time-of-day window as the fifth.
 */
const request = ["http://x/", "s1", JSON.stringify(event), JSON.stringify(dateInterval)] as const;

test("a request by hand is repeated whole after a lost session, which shows as a failure meanwhile", async () => {
  const { dispatch, getState, subscribe, sent } = storeWithServer(refused(10), accepted());
  const shown = new Set();
  // A set keeps each error once, in the order of first appearance: null at the begin, then 10. The
  // null of the repeat adds nothing.
  subscribe(() => shown.add(getState().tasks.error));
  const window = { start: "08:00", end: "12:00" };
  await dispatch(fetchAskEvent(...request, JSON.stringify(window)));
  expect([...shown]).toEqual([null, 10]);
  expect(getState().tasks).toMatchObject({ loading: false, error: null, success: true });
  const optimParams = { event, dateInterval, timeOfDayInterval: window };
  // Both bodies carry the same optimParams, and only the session differs: the repeat goes out
  // under the newly opened s2.
  expect(sent.map(({ body }) => body)).toEqual(["s1", "s2"].map((sessionId) => ({ sessionId, optimParams })));
});

const solution = { optimizationSolutionId: 3 };
/**
 * The thresholds are listed from 5 down to 1, so the expected [1, 2, 3, 4, 5] shows that they are
 * read by name and not in the reply's order.
 */
const proposals = (optimizationSolutions?: object) =>
  accepted({
    optimizationResult: { optimizationId: "O", appointmentId: "A", optimizationSolutions },
    ...{ costThreshold5: 5, costThreshold4: 4, costThreshold3: 3, costThreshold2: 2, costThreshold1: 1 },
  });

// proposals({}) has an empty wrapper and means no slot, while proposals() has no wrapper and
// counts as unreadable. Without a code to show, the network error's text becomes the error.
test.each([
  {
    name: "proposals",
    reply: proposals({ optimizationSolution: [solution] }),
    tasks: { successResult: true, id: "O", appointId: "A", solutions: [solution], costThreshold: [1, 2, 3, 4, 5] },
  },
  { name: "no slot", reply: proposals({}), tasks: { successResult: false, error: "noSolution", loading: false } },
  { name: "no result", reply: proposals(), tasks: { successResult: false, error: "unreadable reply" } },
  { name: "a refusal", reply: refused(12), tasks: { successResult: false, error: 12 } },
  { name: "no network", reply: new TypeError("no net"), tasks: { successResult: false, error: "no net" } },
])("an optimised request meets $name", async ({ reply, tasks }) => {
  const { dispatch, getState, sent } = storeWithServer(reply);
  await dispatch(fetchAddEvent(...request, '{"start":"","end":""}'));
  // The window with two empty bounds must not appear in what is sent.
  expect(sent[0].body.optimParams).toEqual({ event, dateInterval });
  expect(getState().tasks).toMatchObject(tasks);
});

test("a commit names the optimisation by text and the proposal by number; the reset keeps what was downloaded", async () => {
  const { dispatch, getState, sent } = storeWithServer(accepted());
  const chosen = { server: "http://x/", session: "s1", worker: "W", optimizationId: "12", ...solution };
  // Stored first so that the reset below has something to keep; without it the list would be
  // undefined before and after.
  dispatch(initTasksList([]));
  await dispatch(fetchCommitOptimizationResult(chosen));
  // An exact match, so the worker in the chosen proposal must not turn up in the body.
  expect(sent).toEqual([
    { operation: "commitOptimizationResult.json", body: { sessionId: "s1", optimizationId: "12", ...solution } },
  ]);
  expect(getState().tasks).toMatchObject({ successCommitResult: true, loadingResult: false });
  dispatch(fetchSolutionReset());
  expect(getState().tasks).toMatchObject({ successCommitResult: false, tasks: [] });
});

// The second reply stays unused: one request goes out, and its refusal leaves the task types
// undefined, not empty.
test("the task types do not open a lost session again", async () => {
  const { dispatch, getState, sent } = storeWithServer(refused(10), accepted({ tasks: [] }));
  await dispatch(fetchGetTasks("http://x/", "s1"));
  expect(sent).toHaveLength(1);
  expect(getState().tasks.tasks).toBeUndefined();
});
