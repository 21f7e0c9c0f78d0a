import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { QueuedPhoto } from "vl-mobile/store/event-types";
import type { AnyAction, RootState } from "vl-mobile/store/state";
import { stubUploads } from "../../tests/uploads";
import { ask } from "./ask";
import { type PhotoKind, uploadQueue, withdrawPhoto } from "./photo-queue";
import { post } from "./post";
import { inTurn } from "./resend";
import { connectSession } from "./session";

let queue: QueuedPhoto[];
let notFound: boolean;
let logged: unknown[];
let opened: (string | undefined)[];
let offline: boolean;

let workerId: string;

const getState = () => ({ login: { workerId } }) as RootState;
// biome-ignore lint/suspicious/noExplicitAny: the smallest store that runs both kinds of action
const dispatch = (action: any): any => (typeof action === "function" ? action(dispatch, getState) : action);
const run = (effect: () => void): AnyAction => {
  effect();
  return { type: "" };
};

beforeEach(() => {
  workerId = "W";
  queue = [];
  notFound = false;
  logged = [];
  offline = false;
  opened = ["s2"];
  connectSession({
    open: () => async () => {
      const sessionId = opened.shift();
      return sessionId ? { sessionId, result: { success: true } } : undefined;
    },
    notFound: (flag) => run(() => (notFound = flag)),
    isNotFound: () => notFound,
    log: (line) => () => void logged.push(line),
  });
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const lost = { result: { success: false, errorCode: 10, detail: "gone" } };
const done = { result: { success: true, detail: "" } };
const refused = { result: { success: false, errorCode: 100, detail: "no" } };

test.each([
  { name: "a success", replies: [done], answer: { ok: true, sessionId: "s1" }, sent: ["s1"] },
  { name: "a refusal", replies: [refused], answer: { reason: "refused", code: 100, detail: "no" }, sent: ["s1"] },
  { name: "a lost session", replies: [lost, done], answer: { ok: true, sessionId: "s2" }, sent: ["s1", "s2"] },
  { name: "a session lost twice", replies: [lost, lost], answer: { reason: "refused", code: 10 }, sent: ["s1", "s2"] },
  { name: "no way back", replies: [lost], opens: [], answer: { reason: "session" }, sent: ["s1"], notFound: true },
  { name: "a lost network", replies: [new TypeError("no net")], answer: { reason: "transfer" }, sent: ["s1"] },
  { name: "a page of HTML", replies: ["<html>"], answer: { reason: "transfer" }, sent: ["s1"] },
])("$name", async ({ replies, opens, answer, sent, ...expected }) => {
  if (opens) opened = opens;
  const fetched = vi.fn(async (_address: string, _request: { body: string }) => {
    const reply = replies.shift();
    if (reply instanceof Error) throw reply;
    return new Response(typeof reply === "string" ? reply : JSON.stringify(reply));
  });
  vi.stubGlobal("fetch", fetched);
  const given = await dispatch(ask({ name: "getEvents", serverUrl: "http://x/", sessionId: "s1", fields: { a: 1 } }));
  expect(given).toMatchObject(answer);
  expect(fetched.mock.calls.map(([, request]) => JSON.parse(request.body))).toEqual(
    sent.map((sessionId) => ({ sessionId, a: 1 })),
  );
  expect(notFound).toBe(expected.notFound ?? false);
});

const kind: PhotoKind = {
  entity: "event",
  queue: () => queue,
  part: "Appointments/",
  save: (photo) => run(() => queue.push(photo)),
  remove: (photo) => run(() => (queue = queue.filter((one) => one !== photo))),
  offline: (isWaiting) => run(() => (offline = isWaiting)),
  againLine: "again",
};

const fill = (...ids: string[]) => (queue = ids.map((id) => ({ id, path: "data:image/png;base64,AAAA" })));

test.each([
  { name: "all arrive", statuses: { a: [200], b: [200] }, left: [], told: [{ successNotif: true, photosSent: 2 }] },
  { name: "the first fails", statuses: { a: [500], b: [200] }, left: ["a"], told: [{ errorType: "fail" }], off: true },
  { name: "nobody waits", statuses: { a: [500], b: [200] }, left: ["a"], told: [], off: true, isBackground: true },
  { name: "too large", statuses: { a: [413], b: [200] }, left: [], told: [{ errorNotif: true, errorType: null }] },
  { name: "no network", statuses: { a: [0], b: [0] }, left: ["a", "b"], told: [{ errorType: "offline" }], off: true },
  {
    name: "no answer",
    statuses: { a: ["never"], b: [200] },
    left: ["a"],
    told: [{ errorType: "offline" }],
    off: true,
  },
  { name: "lost session", statuses: { a: [401, 200], b: [200] }, left: [], told: [{ successNotif: true }] },
  {
    name: "lost for good",
    statuses: { a: [401, 401], b: [401, 200] },
    left: ["a"],
    told: [{ errorType: "fail" }],
    off: true,
  },
])("photos: $name", async ({ statuses, left, told, off = false, isBackground }) => {
  stubUploads((id) => statuses[id as keyof typeof statuses].shift() as number | "never");
  fill("a", "b");
  const setState = vi.fn();
  const running = dispatch(uploadQueue(kind, { serverUrl: "http://x/", sessionId: "s1" }, { setState, isBackground }));
  await vi.runAllTimersAsync();
  await running;
  expect(queue.map(({ id }) => id)).toEqual(left);
  expect(setState.mock.calls.map(([fields]) => fields)).toMatchObject(told);
  expect(offline).toBe(off);
});

test("two runs over one queue send each photo once", async () => {
  const sent = stubUploads(() => 200);
  fill("a", "b", "c");
  const settings = { serverUrl: "http://x/", sessionId: "s1" };
  const running = [dispatch(uploadQueue(kind, settings)), dispatch(uploadQueue(kind, settings))];
  await vi.runAllTimersAsync();
  await Promise.all(running);
  expect(sent).toEqual([
    "Appointments/a photo_for_a_0.jpeg s1",
    "Appointments/b photo_for_b_1.jpeg s1",
    "Appointments/c photo_for_c_2.jpeg s1",
  ]);
});

test.each([
  { status: 200, told: { successNotif: true, photosSent: 1 } },
  { status: 0, told: { errorType: "offline" } },
])("a deleted photo is not sent, nor again if it was on its way, answered with $status", async ({ status, told }) => {
  const sent = stubUploads(() => status);
  fill("a", "b");
  const setState = vi.fn();
  const running = dispatch(uploadQueue(kind, { serverUrl: "http://x/", sessionId: "s1" }, { setState }));
  await vi.advanceTimersByTimeAsync(505);
  for (const { id, path } of queue) dispatch(withdrawPhoto(kind, id, path));
  expect(queue.map(({ id }) => id)).toEqual(["a"]);
  await vi.runAllTimersAsync();
  await running;
  expect(queue).toEqual([]);
  expect(sent).toHaveLength(1);
  expect(setState.mock.calls).toMatchObject([[told]]);
});

test("a request fails when nothing has moved on it for two minutes, and not while parts arrive", async () => {
  const minute = 60_000;
  const silent = (signal: AbortSignal) =>
    new Promise<never>((_, fail) => signal.addEventListener("abort", () => fail(signal.reason)));
  vi.stubGlobal("fetch", (_: string, { signal }: { signal: AbortSignal }) => silent(signal));
  const unanswered = post("/", "getEvents", {});
  const impatient = post("/", "updateEvent", {}, { tries: 10, timeout: minute });
  await vi.advanceTimersByTimeAsync(minute + 1000);
  expect(await Promise.race([unanswered, "still waiting"])).toBe("still waiting");
  expect(await impatient).toMatchObject({ ok: false });
  await vi.advanceTimersByTimeAsync(minute);
  expect(await unanswered).toMatchObject({ ok: false, status: undefined });

  const parts = [...JSON.stringify(done)];
  const body = new ReadableStream({
    async pull(stream) {
      await new Promise((resolve) => setTimeout(resolve, minute));
      const part = parts.shift();
      if (part) stream.enqueue(new TextEncoder().encode(part));
      else stream.close();
    },
  });
  vi.stubGlobal("fetch", async () => new Response(body));
  const slow = post("/", "getEvents", {});
  await vi.advanceTimersByTimeAsync(100 * minute);
  expect(await slow).toMatchObject({ ok: true });
});

test("an errand that is called for while it runs is run once more", async () => {
  const ends: (() => void)[] = [];
  const run = inTurn(() => new Promise((resolve) => ends.push(resolve)));
  for (const _ of [1, 2, 3]) run();
  expect(ends).toHaveLength(1);
  for (const runs of [2, 2]) {
    ends[ends.length - 1]();
    await vi.advanceTimersByTimeAsync(0);
    expect(ends).toHaveLength(runs);
  }
});

test("what a reply leaves null counts as absent, but a row's values keep their places", async () => {
  const body = { ...done, rows: [null, { name: null, values: ["A", null] }] };
  vi.stubGlobal("fetch", async () => new Response(JSON.stringify(body)));
  const reply = await post<{ rows: object[] }>("/", "getEvents", {});
  expect(reply).toMatchObject({ body: { rows: [{ name: undefined, values: ["A", null] }] } });
});
