// @vitest-environment jsdom
import { afterEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import { stubUploads } from "../../../tests/uploads";
import { log } from "../settings/settings-actions";
import { selectEventsListFromState } from "../store/planning-day";
import {
  addAvatarPhoto,
  fetchAddEvent,
  fetchSearchEventAround,
  fetchSendAvatarPhotos,
  fetchSetAgendaMarker,
} from "./home-actions";
import { selectSettingsFromState } from "./home-selectors";

// Undoes the fake clock, the time zone and the stubbed globals, which would otherwise carry over
// into the tests that follow.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
});

const candidate = { id: "N-1", type: "MISSION", start: "2024-03-05T00:30:00", end: "", customerId: "7" };
/**
 * The three requests are built once and shared by the rows below; each row dispatches one of them
 * to a store of its own.
 */
const marker = fetchSetAgendaMarker("http://x/", "s1", "day_ending", undefined, "2024-03-05T08:00:00");
const search = fetchSearchEventAround("http://x/", "s1", 1.5, 45, 20, 180, 300);
const insertion = fetchAddEvent("http://x/", "s1", candidate);
/**
 * Without an argument the reply has the optimisation result but no list of solutions, which is the
 * "no room" case; `[{}]` stands for one proposal.
 */
const proposals = (optimizationSolution?: object[]) =>
  accepted({ optimizationResult: { optimizationId: "O", optimizationSolutions: { optimizationSolution } } });

test.each([
  // The screen shows nothing for a lost session that is being opened again.
  { name: "marker, session lost", request: marker, replies: [refused(10), accepted()], errors: ["", 10, ""] },
  {
    name: "marker, session lost twice",
    request: marker,
    replies: [refused(10), refused(10)],
    errors: ["", 10, "", "no"],
  },
  { name: "marker, no network", request: marker, replies: [new Error("gone")], errors: ["", "gone"] },
  { name: "search, refused", request: search, replies: [refused(7)], errors: ["", 7] },
  { name: "search, nobody around", request: search, replies: [accepted()], errors: ["", "noSolution"] },
  { name: "search, candidates", request: search, replies: [accepted({ event: [candidate] })], errors: [""], step: 2 },
  { name: "insertion, no room", request: insertion, replies: [proposals()], errors: ["", "noSolution"] },
  { name: "insertion, unreadable", request: insertion, replies: [accepted()], errors: ["", "unreadable reply"] },
  { name: "insertion, proposals", request: insertion, replies: [proposals([{}])], errors: [""], step: 3 },
])("$name", async ({ request, replies, errors, step = 1 }) => {
  const { dispatch, getState, subscribe } = storeWithServer(...replies);
  const shown: unknown[] = [];
  // Notes an error only when it differs from the last one noted. The list starts empty, so the
  // first notification adds "" and the expected lists begin with it: a session lost once gives "",
  // 10, "".
  subscribe(() => shown.at(-1) !== getState().home.error && shown.push(getState().home.error));
  await dispatch(request);
  expect(shown).toEqual(errors);
  const { searchEvent, loading } = getState().home;
  // Whatever the outcome, both busy flags must be down again. The step moves on only with
  // something to choose from: 2 for candidates, 3 for proposals, otherwise 1.
  expect({ ...searchEvent, loading }).toMatchObject({ isFetching: false, loading: false, step });
});

test("a candidate is sent with what is known of it", async () => {
  // Half past midnight in Paris is still 4 March in UTC, so a day counted in UTC would end the
  // interval one day early.
  vi.stubEnv("TZ", "Europe/Paris");
  const { dispatch, sent } = storeWithServer(proposals());
  await dispatch(insertion);
  // The candidate's start opens the interval, which runs to the last second of the third day after
  // it, 5 to 8 March. The event itself goes without start and end.
  expect(sent[0].body).toEqual({
    sessionId: "s1",
    optimParams: {
      event: { id: "N-1", type: "MISSION", customerId: "7", taskTypes: { taskType: [{ taskTypeId: "0" }] } },
      dateInterval: { start: "2024-03-05T00:30:00", end: "2024-03-08T23:59:59" },
    },
  });
});

test("a line of the log draws nothing anew", () => {
  const { dispatch, getState } = storeWithServer();
  const read = () => [selectEventsListFromState(getState()), selectSettingsFromState(getState())];
  const before = read();
  dispatch(log("a line"));
  // `toBe` compares references: a selector that built an equal but new list on each call would
  // fail here.
  for (const [place, value] of read().entries()) expect(value).toBe(before[place]);
});

test.each([
  [413, false],
  [200, true],
])("a picture of the worker that was answered with %i counts as received: %s", async (status, isReceived) => {
  // The clock is replaced before anything is dispatched, so that the timers of the upload are
  // under the test's control.
  vi.useFakeTimers();
  const sent = stubUploads(() => status);
  const { dispatch, getState } = storeWithServer();
  const photo = { src: "data:image/jpeg;base64,AAAA" };
  dispatch(addAvatarPhoto("7", photo));
  const send = () => dispatch(fetchSendAvatarPhotos({ serverUrl: "http://x/", sessionId: "s1" }, "7", [photo]));
  send();
  await vi.advanceTimersByTimeAsync(505);
  // It is on its way.
  send();
  await vi.runAllTimersAsync();
  const { avatar, pausedAvatarPhoto } = getState().home;
  // A refused picture is neither marked as uploaded nor left among the paused ones.
  expect({ isReceived: Boolean(avatar?.[0].uploaded), pausedAvatarPhoto }).toEqual({
    isReceived,
    pausedAvatarPhoto: [],
  });
  // One upload in all: the second `send` added none, and neither did the 413 once all timers had
  // run.
  expect(sent).toHaveLength(1);
});
