// @vitest-environment jsdom
import { resend } from "requests/resend";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { accepted, entry, refused } from "../../../tests/store-and-server";
import { stubUploads } from "../../../tests/uploads";
import { type AppStore, configureStore } from "../application/configureStore";
import { appLogged } from "../login/login-actions";
import { initSettings } from "../settings/settings-actions";
import { itemsOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { ServerConfiguration } from "../store/settings-types";
import { sendAppointment } from "./appointment/sending";
import {
  acceptEvent,
  addComment,
  addDetailRow,
  endEvent,
  eventDocuments,
  fetchEventHandling,
  fetchGetEvents,
  fetchSendPhotos,
  fetchUpdateEvents,
  formatEventToSend,
  initEventsList,
  reportChanged,
  savePausedEvent,
  savePausedPhoto,
  startEvent,
  updateEvent,
  updateEventData,
} from "./event-actions";

/**
 * The answer to `openSession`: a new session "s2", which requests repeated after a lost session
 * should carry.
 */
const opened = accepted({ sessionId: "s2", workerId: "w", wsconfig: {} });
/**
 * `fetch` rejects with a `TypeError` when the network fails, so this error plays that case.
 */
const cut = new TypeError("no network");
/**
 * What the screen shows when a document could not be delivered and stays on the phone for later.
 */
const waits = { updateLoading: false, errorNotif: true, errorType: "offline" };

/**
 * A run over the waiting documents for an application without a screen, with a reload that does
 * nothing.
 */
const resendDocuments = () => resend(eventDocuments, () => async () => {})({});

/**
 * A plain object is the body of an answer, with an optional HTTP `status`. An `Error` makes the
 * request fail, and a promise lets a test decide when the answer comes.
 */
type Reply = object | Error | Promise<object>;
type Body = Record<string, unknown> & { event?: EventRecord };

/**
 * `replies` holds the answers per operation, used up from the front. `received` lists the requests
 * of all operations in the order in which they were made.
 */
let store: AppStore;
let replies: Record<string, Reply[]>;
let received: [operation: string, body: Body][];
const sent = (name: string) => received.filter(([operation]) => operation === name).map(([, body]) => body);

const screen = () => {
  const popup = () => ({ open: vi.fn(), close: vi.fn() });
  return { setState: vi.fn(), loader: popup(), refreshLoader: popup(), props: {} };
};
/**
 * Merges the fields of all `setState` calls, later ones winning, which gives what the component
 * would show in the end.
 */
const shownOn = ({ setState }: ReturnType<typeof screen>) =>
  Object.assign({}, ...setState.mock.calls.map(([fields]) => fields));

const session = { serverUrl: "http://x/", sessionId: "s1" };
const configure = (config: ServerConfiguration) =>
  store.dispatch(initSettings(config, { detailSetFields: [] }, { name: "vlmobile" }));

beforeEach(() => {
  // Has to come before the store is created, so that nothing kept by an earlier test gets into it.
  localStorage.clear();
  vi.spyOn(console, "log").mockImplementation(() => {});
  // Months count from zero, so the tests begin on 5 March 2024 at 09:00. Time then moves only when
  // a test moves it.
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9) });
  replies = {};
  received = [];
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string }) => {
    const operation = address.match(/(\w+)\.json$/)?.[1] ?? "";
    // Noted before the answer is awaited, so a request that is still under way already counts as
    // sent.
    received.push([operation, JSON.parse(body)]);
    // An operation with no answer left is accepted. Tests therefore list only the answers that
    // matter, and must list a failure for each try that should fail.
    const reply = await (replies[operation]?.shift() ?? accepted());
    if (reply instanceof Error) throw reply;
    const { status = 200, ...answer } = reply as { status?: number };
    return new Response(JSON.stringify(answer), { status });
  });
  store = configureStore();
  store.dispatch(appLogged("http://x/", "ada", "secret", false, "w", "Ada", "", "s1", "d"));
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/**
 * The contact lets the download test see that contacts are taken over from the planning too.
 */
const planned = accepted({ events: { event: [entry("A", { contact: { firstName: "Ruth", lastName: "Hollis" } })] } });

// `asked` lists the download requests expected and `followed` the operations that come after, in
// order. After a lost session the second request carries "s2" and asks for the whole planning,
// although the first asked only for changes. In the cases that fail, the record from before must
// stay.
test.each<{ name: string; reply: Reply[]; asked?: unknown[]; state: object; records: string[]; followed?: string[] }>([
  {
    name: "a planning",
    reply: [planned],
    state: { isFetched: true, isFetching: false, error: null },
    records: ["A"],
    followed: ["getTasks", "getWorkDays", "getWorkDayTypes", "retrieveMessage"],
  },
  {
    name: "no change",
    reply: [accepted({ noChange: true })],
    state: { isFetched: true },
    records: ["old"],
    followed: ["retrieveMessage"],
  },
  {
    name: "no list",
    reply: [accepted()],
    state: { isFetched: true },
    records: ["old"],
    followed: ["getTasks", "getWorkDays", "getWorkDayTypes", "retrieveMessage"],
  },
  {
    name: "a lost session",
    reply: [{ status: 500, ...refused(10) }, planned],
    asked: [
      { sessionId: "s1", onlyIfChanges: "true" },
      { sessionId: "s2", onlyIfChanges: "false" },
    ],
    state: { isFetched: true, error: null },
    records: ["A"],
    followed: ["openSession", "getTasks", "getWorkDays", "getWorkDayTypes", "retrieveMessage"],
  },
  {
    name: "a refusal",
    reply: [refused(7)],
    state: { isFetched: false, isFetching: false, error: 7 },
    records: ["old"],
  },
  { name: "no network", reply: [cut], state: { isFetched: false, error: "no network" }, records: ["old"] },
  {
    name: "a planning that cannot be read",
    reply: [accepted({ events: { event: [{ start: 7 }] } })],
    state: { isFetched: false, isFetching: false },
    records: ["old"],
  },
])(
  "download: $name",
  async ({ reply, asked = [{ workerId: "w", onlyIfChanges: "true" }], state, records, followed = [] }) => {
    // Switches on the features whose data is fetched after a planning, so that `followed` can show
    // which requests are made and which are left out.
    configure({
      demoMode: false,
      canAskMissions: true,
      canAskOptimizedMissions: true,
      canDeclareWorkingHours: true,
      canHandleMessages: true,
    });
    store.dispatch(initEventsList([entry("old")]));
    replies = { getEvents: reply, openSession: [opened] };
    const component = screen();
    await store.dispatch(fetchGetEvents("http://x/", "s1", "w", 7, "2024-03-01T08:00:00", true, component));
    const { events, contacts } = store.getState();
    expect(sent("getEvents")).toMatchObject(asked);
    expect(events).toMatchObject({ state, idList: records });
    // "old" has no contact, so a contact appears only where the planning with "A" was taken over.
    expect(contacts.eventIdList).toEqual(records.filter((id) => id === "A"));
    expect(received.map(([operation]) => operation).filter((operation) => operation !== "getEvents")).toEqual(followed);
    // Both loaders have to close in the failing cases as well, or the screen would stay blocked.
    expect(component.loader.close).toHaveBeenCalled();
    expect(component.refreshLoader.close).toHaveBeenCalled();
  },
);

test("the whole planning is asked for at first, and after one that did not arrive", async () => {
  // The first answer brings a planning and the second fails; later ones are accepted by default.
  // So request 1 asks for everything, 2 for changes, 3 for everything because 2 failed, and 4 for
  // changes. On the next day request 5 asks for everything once more, and 6 for changes.
  replies.getEvents = [planned, cut];
  const ask = () => store.dispatch(fetchGetEvents("http://x/", "s1", "w", 7, undefined, true));
  for (const _ of [1, 2, 3, 4]) await ask();
  // A new day brings another one into reach.
  vi.setSystemTime(new Date(2024, 2, 6, 9));
  for (const _ of [5, 6]) await ask();
  const asked = sent("getEvents").map(({ onlyIfChanges }) => onlyIfChanges);
  expect(asked).toEqual(["false", "true", "false", "true", "false", "true"]);
});

// The range ends seven days after its day, at the last second: 8 March counted from the demo day
// of 1 March, 12 March counted from today, 5 March. The time of day in the stamp is the clock's in
// both cases.
test.each([
  { demoMode: true, stamp: "2024/03/01 09:00:00", from: "2024-03-01T08:00:00", to: "2024-03-08T23:59:59" },
  // From the visit on that was started before the login.
  { demoMode: false, stamp: "2024/03/05 09:00:00", from: "2024-02-28T10:00:00", to: "2024-03-12T23:59:59" },
])("the refresh follows the demo day only in a demo ($demoMode)", async ({ demoMode, stamp, from, to }) => {
  configure({ demoMode });
  store.dispatch(initEventsList([entry("old", { status: "STARTED", start: "2024-02-28T10:00:00" })]));
  replies.getEvents = [planned];
  await store.dispatch(fetchGetEvents("http://x/", "s1", "w", 7, "2024-03-01T08:00:00"));
  expect(store.getState().events.lastRefresh).toBe(stamp);
  // An exact comparison, so it also shows that `onlyIfChanges` is left out when the caller does
  // not ask for it.
  expect(sent("getEvents")[0]).toEqual({
    sessionId: "s1",
    workerId: "w",
    startDate: from,
    endDate: to,
  });
});

// `times` counts the requests with the document and `queued` the documents left waiting. A failing
// network is tried ten times, an error page only once. An empty `opens` lets `openSession` be
// accepted without a session id, so the document is not sent a second time.
test.each<{
  name: string;
  reply: Reply[];
  online?: boolean;
  answered?: boolean;
  shown: object;
  opens?: Reply[];
  times?: number;
  queued?: number;
}>([
  { name: "taken", reply: [accepted()], shown: { updateLoading: false, successNotif: true, successType: "EVENT" } },
  {
    name: "refused as invalid",
    reply: [refused(100)],
    shown: { updateLoading: false, eventResponseCode: 100, eventResponseMsg: "no" },
  },
  { name: "refused", reply: [refused(7)], shown: { updateLoading: false, errorNotif: true, errorType: null } },
  { name: "taken on the third try", reply: [cut, cut, accepted()], shown: { successNotif: true }, times: 3 },
  { name: "not transferred", reply: Array(10).fill(cut), shown: waits, times: 10, queued: 1 },
  { name: "met by an error page", reply: [{ status: 502 }], shown: waits, queued: 1 },
  { name: "met by a session that is lost again", reply: [refused(10), refused(10)], shown: waits, times: 2, queued: 1 },
  { name: "met by a lost session", reply: [refused(10)], opens: [], shown: { updateLoading: false }, queued: 1 },
  { name: "offline", reply: [], online: false, shown: waits, times: 0, queued: 1 },
])("an appointment document is $name", async ({ reply, online = true, shown, opens, times = 1, queued = 0 }) => {
  // Two slots give the records the keys "0-A" and "1-A". One document stands for the whole
  // appointment, so both have to follow it.
  const slots = [entry("A"), entry("A")];
  store.dispatch(initEventsList([entry("A", { slots, data: { dataItem: [{ id: "1", value: "old" }] } })]));
  replies = { updateEvent: reply, openSession: opens ?? [opened] };
  const event = store.getState().events.byId["1-A"];
  // The store still holds "old" while the document says "new", so a "new" in the store can only
  // come from sending it.
  const document = formatEventToSend({ ...event, data: { dataItem: [{ id: "1", value: "new" }] } });
  const component = { ...screen(), props: { event } };
  store.dispatch(fetchUpdateEvents({ ...session, isNetworkAvailable: online }, document, component));
  const { byId } = store.getState().events;
  // Checked before the clock moves: the worker sees his values on both slots at once, whatever the
  // server answers later.
  expect(["0-A", "1-A"].map((key) => itemsOf(byId[key])[0].value)).toEqual(["new", "new"]);
  await vi.runAllTimersAsync();
  expect(sent("updateEvent")).toHaveLength(times);
  expect(shownOn(component)).toMatchObject(shown);
  expect(store.getState().events).toMatchObject({
    pausedEvent: Array(queued).fill(document),
    errorEventOffline: queued > 0,
  });
});

test("a document that the loss of the network cuts off waits for its return, unless a newer one does", async () => {
  const component = screen();
  const update = (status: string, isNetworkAvailable: boolean) => {
    store.dispatch(fetchUpdateEvents({ ...session, isNetworkAvailable }, document("A", status), component));
    // The network goes right after the document was handed over, while its tries are still under
    // way.
    store.dispatch({ type: "UPDATE_NETWORK_AVAILABILITY", params: { bool: false } });
  };
  replies.updateEvent = Array(20).fill(cut);
  // The first round has just the cut-off document, which has to wait itself. In the second a newer
  // one is added offline, and then only "FINISHED" may be left in `pausedEvent`.
  for (const newer of [undefined, "FINISHED"]) {
    update("STARTED", true);
    if (newer) update(newer, false);
    await vi.runAllTimersAsync();
    expect(component.setState.mock.lastCall).toMatchObject([{ updateLoading: false, errorType: "offline" }]);
    expect(store.getState().events.pausedEvent).toEqual([document("A", newer ?? "STARTED")]);
  }
});

test("the planning that follows a refused change is asked for as a whole", async () => {
  replies = { updateEvent: [refused(100)], getEvents: [planned] };
  // Puts a planning in place, though an empty one. Without it the first request would ask for
  // everything anyway, and the effect of the refusal would not show.
  store.dispatch(initEventsList([]));
  await store.dispatch(updateEvent(session, document("refused", "STARTED")));
  for (const _ of [1, 2]) await store.dispatch(fetchGetEvents("http://x/", "s1", "w", 7, undefined, true));
  expect(sent("getEvents").map(({ onlyIfChanges }) => onlyIfChanges)).toEqual(["false", "true"]);
});

test("a change is no longer unsent once the server took it, and one made meanwhile still is", async () => {
  configure({});
  store.dispatch(initEventsList([entry("A"), entry("B")]));
  // Fills the form without noting a change; `reportChanged` does that separately, so the value and
  // its path are under the test's control.
  const load = (key: string, field: string, value: string) =>
    store.dispatch({ type: "FORM_LOAD", params: { path: ["eventForms", key, field], value } });
  for (const [key, field, value] of [
    ["A", "1", "sent"],
    ["A", "2", "later"],
    ["B", "1", "sent"],
  ]) {
    load(key, field, value);
    store.dispatch(reportChanged(["eventForms", key, field]));
  }
  store.dispatch(addDetailRow("A", "k", { id: "sent", values: [] }));
  store.dispatch(addDetailRow("A", "k", { id: "later", values: [] }));
  // Field 1 matches the form, while field 2 still has the value from before the worker's last
  // edit. That plays an edit made after the document was written.
  const dataItem = [
    { id: "1", value: "sent" },
    { id: "2", value: "earlier" },
  ];
  const detailSet = [{ kind: "k", items: [{ id: "sent", values: [] }] }];
  // The refusal comes first and must leave all five paths: three fields and two rows. Only the
  // acceptance may remove any.
  replies.updateEvent = [refused(7), accepted()];
  const document = formatEventToSend(entry("A", { data: { dataItem, detailSet } }));
  await store.dispatch(updateEvent(session, document));
  expect(store.getState().events.unsentChanges).toHaveLength(5);
  await store.dispatch(updateEvent(session, document));
  // Field 1 and the row "sent" are gone. Field 2 stays because the document had another value, the
  // row "later" because the document lacked it, and B's field because it belongs to another
  // appointment, though its value is the same.
  expect(store.getState().events.unsentChanges).toEqual([
    ["eventForms", "A", "2"],
    ["eventForms", "B", "1"],
    ["eventDetailForms", "A", "k", "later"],
  ]);
});

test("a cell that the worker changed on one slot outlasts a send of another slot and a restart", async () => {
  const columns = { detailSetFields: [{ kind: "k", fields: [{ name: "level" }] }] };
  store.dispatch(initSettings({}, columns as never, { name: "vlmobile" }));
  const table = (level: string) => ({ detailSet: [{ kind: "k", items: [{ id: "row", values: [level] }] }] });
  const slot = { start: "2026-12-24T08:00:00", end: "2026-12-24T09:00:00" };
  store.dispatch(initEventsList([entry("A", { slots: [slot, slot], data: table("office") })]));
  // The path goes down to a single cell of slot 0, so the change belongs to that slot alone.
  store.dispatch(reportChanged(["eventDetailForms", "0-A", "k", "row", "level"]));
  store.dispatch(updateEventData({ data: table("worker") }, "0-A"));

  // Slot 1 still says "office". Sending it lays the appointment's data over its slots, and this
  // must not reach the cell that was changed on slot 0.
  const other = store.getState().events.byId["1-A"];
  const online = { ...session, isNetworkAvailable: true };
  store.dispatch(fetchUpdateEvents(online, formatEventToSend(other), { props: { event: other } }));
  await vi.runAllTimersAsync();
  const { byId, unsentChanges } = store.getState().events;
  expect(byId["0-A"].data).toMatchObject(table("worker"));
  expect(byId["1-A"].data).toMatchObject(table("office"));
  // The document carried "office", so the server has not got "worker" and the change must still
  // count as unsent.
  expect(unsentChanges).toHaveLength(1);
});

test.each([1, 2])("what a refused start had replaced is shown and sent again (sent for %i slots)", async (slots) => {
  configure({ statusColors: { statusColor: [{ status: "ACCEPTED", color: "#0a0" }] } });
  store.dispatch(initEventsList([entry("A", { status: "FIXED" })]));
  const component = screen();
  const send = () => {
    const document = formatEventToSend(store.getState().events.byId.A);
    return store.dispatch(updateEvent(session, document, component));
  };
  const starts = Array(slots).fill("STARTED");
  // The acceptance meets an error page and waits. Each start is then refused, and the acceptance,
  // sent again, meets another error page, so that it can still be found in the queue at the end.
  replies.updateEvent = [{ status: 502 }, ...starts.map(() => refused(100)), { status: 502 }];
  store.dispatch(acceptEvent("A", "#0a0"));
  await send();
  // The waiting document, which hides the imported function of the same name throughout this test.
  const [accepted] = store.getState().events.pausedEvent;
  store.dispatch(startEvent("A", "#00a", new Date(), { lon: 1, lat: 2 }));
  // With two slots the start goes out twice without waiting for the first answer, so the second
  // refusal must not remove the acceptance as well.
  await Promise.all(starts.map(send));
  await vi.runAllTimersAsync();
  expect(sent("updateEvent").map(({ event }) => event?.status)).toEqual(["ACCEPTED", ...starts, "ACCEPTED"]);
  expect(shownOn(component)).toMatchObject({ eventResponseCode: 100 });
  const { pausedEvent, byId } = store.getState().events;
  expect(pausedEvent).toEqual([accepted]);
  // The record shows the acceptance again, and the start's date and position are gone from its
  // achievement.
  expect(byId.A).toMatchObject({ status: "ACCEPTED", colorStatus: "#0a0" });
  expect(byId.A.achievement).toEqual({ startAchievedDate: "", endAchievedDate: "" });
});

test.each([
  { typed: undefined, left: "Forgotten" },
  { typed: "Own", left: "Own" },
])("a visit that is ended late leaves the next one under way, and its comment: $left", async ({ typed, left }) => {
  // The visit of 4 March is already over when the test begins on 5 March at 09:00, while the
  // second one is just due.
  const slots = [4, 5].map((day) => ({ start: `2024-03-0${day}T08:00:00`, end: `2024-03-0${day}T09:00:00` }));
  store.dispatch(initEventsList([entry("A", { slots })]));
  store.dispatch(startEvent("0-A", "", new Date(2024, 2, 4, 8)));
  store.dispatch(startEvent("1-A", "", new Date()));
  if (typed) store.dispatch(addComment("1-A", typed));
  store.dispatch(endEvent("0-A", "", new Date(), "Forgotten"));
  // Sending the ended visit makes two requests: its end, and after it the start of the next visit.
  // In the other order, the late end would close the visit that is under way.
  store.dispatch(sendAppointment("0-A", { props: { event: store.getState().events.byId["0-A"] } }));
  await vi.runAllTimersAsync();
  expect(sent("updateEvent")).toMatchObject([
    { event: { status: "FINISHED", achievement: { startAchievedDate: "2024-03-04T08:00:00", comment: "Forgotten" } } },
    { event: { status: "STARTED", achievement: { startAchievedDate: "2024-03-05T09:00:00" } } },
  ]);
  // The comment given with the late end also reaches the next visit, but does not replace one
  // typed there.
  expect(store.getState().events.byId["1-A"].achievement?.comment).toBe(left);
});

test("the comment of a visit that was sent shows on the appointment's other slots, and leaves with their end", async () => {
  const slots = [4, 5, 6].map((day) => ({ start: `2024-03-0${day}T08:00:00`, end: `2024-03-0${day}T09:00:00` }));
  const planning = [entry("A", { slots, achievement: { comment: "old" } })];
  store.dispatch(initEventsList(planning));
  // The same planning comes in a second time, as after a refresh, and the comment it brings must
  // not count as the worker's own.
  store.dispatch(initEventsList(planning));
  const end = (key: string, comment?: string) => {
    store.dispatch(startEvent(key, "", new Date()));
    store.dispatch(endEvent(key, "", new Date(), comment));
    const event = store.getState().events.byId[key];
    store.dispatch(
      fetchUpdateEvents({ ...session, isNetworkAvailable: true }, formatEventToSend(event), { props: { event } }),
    );
    return vi.runAllTimersAsync();
  };
  await end("0-A", "new");
  await end("1-A");
  // The second visit is ended without a comment and still sends "new", as it took that over from
  // the first. The planning's "old" is not sent.
  expect(sent("updateEvent").map(({ event }) => event?.achievement?.comment)).toEqual(["new", "new"]);
});

test("what a worker could not send waits for him while another one uses the phone", async () => {
  const logIn = (workerId: string) =>
    store.dispatch(appLogged("http://x/", workerId, "secret", false, workerId, "", "", `session of ${workerId}`, "d"));
  logIn("Ada");
  const photos = ["1", "2"].map((path) => ({ id: "A", path }));
  for (const photo of photos) store.dispatch(savePausedPhoto(photo));
  // A meets an error page and has to wait. The answer for B takes a second, so B is still under
  // way when Ada leaves the phone.
  replies.updateEvent = [{ status: 502 }, new Promise((resolve) => setTimeout(() => resolve(accepted()), 1000))];
  // The race against 0 goes on without the slow answer for B, which could not come before the
  // clock is moved further down.
  for (const id of ["A", "B"]) await Promise.race([store.dispatch(updateEvent(session, document(id, "STARTED"))), 0]);
  // Moves no time, but lets the failure of A be dealt with before the worker changes.
  await vi.advanceTimersByTimeAsync(0);

  logIn("Bob");
  expect(store.getState().events).toMatchObject({ pausedEvent: [], pausedPhoto: [], errorEventOffline: false });
  // Bob queues a document of the same appointment, so mixing the two queues would replace Ada's.
  store.dispatch(savePausedEvent(document("A", "FINISHED")));
  await vi.runAllTimersAsync();

  logIn("Ada");
  // B is missing here because its acceptance came while Bob was logged in and still had to be
  // applied to Ada's queue.
  expect(store.getState().events).toMatchObject({ pausedEvent: [document("A", "STARTED")], pausedPhoto: photos });
  logIn("Bob");
  expect(store.getState().events.pausedEvent).toEqual([document("A", "FINISHED")]);
});

test("of a worker who has left the phone keeps what he entered and the server has not got meanwhile", async () => {
  const logIn = (workerId: string) =>
    store.dispatch(appLogged("http://x/", workerId, "", false, workerId, "", "", `session of ${workerId}`, "d"));
  logIn("Ada");
  const [old, arrives, waits] = ["AAAA", "AAAB", "AAAC"].map((content) => ({
    src: `data:image/png;base64,${content}`,
  }));
  // One photo the server already has, one that is on its way when Ada leaves, and one that is
  // never sent.
  const photos = [{ ...old, uploaded: true }, arrives, waits];
  const yesterday = { start: "2024-03-04T08:00:00", end: "2024-03-04T09:00:00" };
  const achievement = { comment: "Come by the back door" };
  // Only A has something the server lacks in the end. B has just an uploaded photo, C a comment
  // that came with the planning, and D a change that is taken while Bob is logged in.
  store.dispatch(
    initEventsList([
      entry("A", { photos }),
      entry("B", { photos: [photos[0]] }),
      entry("C", { ...yesterday, achievement }),
      entry("D"),
    ]),
  );
  const path = ["eventForms", "D", "1"];
  store.dispatch({ type: "FORM_CHANGE", params: { path, value: "sent" } });
  store.dispatch(reportChanged(path));
  stubUploads(() => 200);
  const left = screen();
  store.dispatch(fetchSendPhotos(session, "A", [arrives], left));
  replies.updateEvent = [new Promise((resolve) => setTimeout(() => resolve(accepted()), 1000))];
  const data = { dataItem: [{ id: "1", value: "sent" }] };
  store.dispatch(updateEvent(session, formatEventToSend(entry("D", { data })), left));
  // The answer for D needs 1000 ms, so Ada leaves before it has come.
  await vi.advanceTimersByTimeAsync(505);
  // Forgets the calls made so far, as only those after the change of worker are forbidden.
  left.setState.mockClear();

  logIn("Bob");
  expect(store.getState().events.idList).toEqual([]);
  expect(store.getState().eventForms).not.toHaveProperty("D");
  await vi.runAllTimersAsync();
  expect(left.setState).not.toHaveBeenCalled();
  logIn("Ada");
  const { idList, byId, unsentChanges } = store.getState().events;
  expect(idList).toEqual(["A"]);
  // The photo whose upload ended during Bob's session is marked in Ada's record, and the one that
  // was never sent is still there unmarked.
  expect(byId.A.photos).toEqual([photos[0], { ...arrives, uploaded: true }, waits]);
  expect(unsentChanges).toEqual([]);
});

test("a planning that was asked for by one worker is not laid before the next", async () => {
  replies.getEvents = [new Promise((resolve) => setTimeout(() => resolve(planned), 1000))];
  const component = screen();
  // Not awaited, since the answer comes only once the clock moves, and the other worker has to log
  // in before that.
  const download = store.dispatch(fetchGetEvents("http://x/", "s1", "w", 7, undefined, true, component));
  store.dispatch(appLogged("http://x/", "bob", "", false, "bob", "", "", "s2", "d"));
  await vi.runAllTimersAsync();
  await download;
  expect(store.getState().events.idList).toEqual([]);
  // The planning is dropped, but the loader still has to close.
  expect(component.refreshLoader.close).toHaveBeenCalled();
});

/**
 * The smallest document the queue can work with. Tests further up use it too, which works because
 * they run only after the whole module has been evaluated.
 */
const document = (id: string, status: string) => JSON.stringify({ id, status });
const statuses = () => sent("updateEvent").map(({ event }) => `${event?.id} ${event?.status}`);

// A refusal is an answer as well and takes the document out; an error page or a session that
// cannot be opened again leaves it. Either way the run goes on to the next document.
test.each<{ name: string; reply: Reply[]; left: string[] }>([
  { name: "answers, be it with a no", reply: [accepted(), refused(100)], left: [] },
  { name: "fails on one", reply: [{ status: 500 }, accepted()], left: ["A"] },
  { name: "lost the session for good", reply: [refused(10), accepted()], left: ["A"] },
])("after the network's return a document leaves the queue when the server $name", async ({ reply, left }) => {
  for (const id of ["A", "B"]) store.dispatch(savePausedEvent(document(id, "STARTED")));
  replies = { updateEvent: reply, openSession: [refused(20)] };
  const resent = store.dispatch(resendDocuments());
  // One millisecond short of the pause before the first document. The pause before the second is
  // just as long, 5000 ms.
  await vi.advanceTimersByTimeAsync(4999);
  expect(statuses()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(statuses()).toEqual(["A STARTED"]);
  await vi.advanceTimersByTimeAsync(5000);
  expect(statuses()).toEqual(["A STARTED", "B STARTED"]);
  await resent;
  expect(store.getState().events).toMatchObject({
    pausedEvent: left.map((id) => document(id, "STARTED")),
    errorEventOffline: left.length > 0,
  });
});

// In the first case A fails and B is accepted, which is enough for one notice and one download.
// Without any answer there is nothing new to tell, so both stay out.
test.each([
  { name: "one answer", reply: [{ status: 502 }, accepted()], told: 1 },
  { name: "no answer", reply: [{ status: 502 }, { status: 502 }], told: 0 },
])("with $name a run in the background makes $told notice and new download", async ({ reply, told }) => {
  for (const id of ["A", "B"]) store.dispatch(savePausedEvent(document(id, "STARTED")));
  replies.updateEvent = reply;
  const application = { ...screen(), isBackground: true };
  const reload = vi.fn(() => async () => {});
  store.dispatch(resend(eventDocuments, reload)(application));
  await vi.runAllTimersAsync();
  expect(application.setState).toHaveBeenCalledTimes(told);
  expect(reload).toHaveBeenCalledTimes(told);
});

test("an older document never follows a newer one, and one queued meanwhile is sent too", async () => {
  for (const id of ["A", "B"]) store.dispatch(savePausedEvent(document(id, "STARTED")));
  const resent = store.dispatch(resendDocuments());
  // Receives the `resolve` of the held answer, so the newer document of A stays under way until
  // the test lets it go.
  let take = (_: object) => {};
  replies.updateEvent = [new Promise<object>((resolve) => (take = resolve))];
  store.dispatch(updateEvent(session, document("A", "FINISHED")));
  // The run reaches its first document now. "STARTED" has been replaced by "FINISHED", which is
  // itself under way, so nothing more may be sent for A.
  await vi.advanceTimersByTimeAsync(5000);
  // Queued after the run began, yet expected to go out with it.
  store.dispatch(savePausedEvent(document("C", "STARTED")));
  await vi.advanceTimersByTimeAsync(5000);
  expect(statuses()).toEqual(["A FINISHED", "B STARTED", "C STARTED"]);
  take(accepted());
  await vi.advanceTimersByTimeAsync(5000);
  await resent;
  // The late answer for A must not set off another request.
  expect(statuses()).toEqual(["A FINISHED", "B STARTED", "C STARTED"]);
  expect(store.getState().events.pausedEvent).toEqual([]);
});

test("of two documents of one appointment, the screen hears of the later one only", async () => {
  const component = screen();
  replies.updateEvent = [refused(100), accepted()];
  // Neither send is awaited, so the second is handed over while the first has no answer yet.
  for (const status of ["STARTED", "FINISHED"]) store.dispatch(updateEvent(session, document("A", status), component));
  await vi.runAllTimersAsync();
  // The lists have to be equally long, so this also proves that the refusal of the first document
  // was not shown.
  expect(component.setState.mock.calls).toMatchObject([[{ successNotif: true }]]);
});

test("an older document that failed is not tried again after a newer one", async () => {
  store.dispatch(savePausedEvent(document("A", "STARTED")));
  replies.updateEvent = [cut];
  const resent = store.dispatch(resendDocuments());
  await vi.advanceTimersByTimeAsync(5000);
  // Comes between the failed try and its repetition. Were "STARTED" sent again after this, the
  // server would put the visit back to an earlier status.
  store.dispatch(updateEvent(session, document("A", "FINISHED")));
  await vi.runAllTimersAsync();
  await resent;
  expect(statuses()).toEqual(["A STARTED", "A FINISHED"]);
  expect(store.getState().events.pausedEvent).toEqual([]);
});

test.each<{ name: string; reply: Reply[]; sent: string[]; left: number }>([
  { name: "taken", reply: [accepted(), accepted()], sent: ["4 FINISHED", "5 STARTED"], left: 0 },
  { name: "refused", reply: [refused(100), accepted()], sent: ["4 FINISHED", "5 STARTED"], left: 0 },
  { name: "refused as the start is", reply: [refused(100), refused(100)], sent: ["4 FINISHED", "5 STARTED"], left: 0 },
  { name: "not answered", reply: [{ status: 502 }, accepted()], sent: ["4 FINISHED"], left: 1 },
])("the end of an earlier visit goes before the next start, which waits until it is $name", async (expected) => {
  // `end` is false for a start, and spreading false adds nothing, so a started visit has neither
  // an end date nor a comment.
  const visit = (day: number, status: string, comment?: string) => {
    const [startAchievedDate, endAchievedDate] = ["08", "09"].map((hour) => `2024-03-0${day}T${hour}:00:00`);
    const end = status === "FINISHED" && { endAchievedDate, comment };
    return JSON.stringify({ id: "A", status, achievement: { startAchievedDate, ...end } });
  };
  // The visit of 4 March left three documents, the last with a comment. Only that one needs to go,
  // as it includes what the others say, but it cannot be skipped for the start of 5 March, which
  // is another visit.
  for (const waiting of [visit(4, "STARTED"), visit(4, "FINISHED"), visit(4, "FINISHED", "Done"), visit(5, "STARTED")])
    store.dispatch(savePausedEvent(waiting));
  // Copied, because the `fetch` of these tests takes answers out of the array, and the table's own
  // should stay whole.
  replies.updateEvent = [...expected.reply];
  const resent = store.dispatch(resendDocuments());
  await vi.runAllTimersAsync();
  await resent;
  const received = sent("updateEvent").map(({ event }) => event!);
  // Position 9 of a date such as "2024-03-04T08:00:00" is the last digit of the day, here "4".
  const dayOf = ({ achievement }: EventRecord) => achievement?.startAchievedDate?.[9];
  expect(received.map((event) => `${dayOf(event)} ${event.status}`)).toEqual(expected.sent);
  expect(received[0].achievement?.comment).toBe("Done");
  expect(store.getState().events.pausedEvent).toHaveLength(expected.left);
  replies.updateEvent = [accepted(), accepted()];
  await Promise.all([store.dispatch(resendDocuments()), vi.runAllTimersAsync()]);
  // An unanswered end is sent again in the second run and the start after it, which makes 1 + 2 =
  // 3 requests. In the other cases nothing was left, so it stays at 2.
  expect(sent("updateEvent")).toHaveLength(expected.left ? 3 : 2);
  expect(store.getState().events).toMatchObject({ pausedEvent: [], replacedEvent: [] });
});

test("a network that comes back twice does not send a document twice at a time", async () => {
  store.dispatch(savePausedEvent(document("A", "STARTED")));
  let fail = (_: Error) => {};
  // The first request is held open until `fail` is called, then nine more fail. The eleventh finds
  // no answer listed and is accepted.
  replies.updateEvent = [new Promise<object>((_, reject) => (fail = reject)), ...Array(9).fill(cut)];
  const runs = [store.dispatch(resendDocuments()), store.dispatch(resendDocuments())];
  // Long enough for the second run to have its turn as well; it must not send what the first still
  // has under way.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(statuses()).toHaveLength(1);
  fail(cut);
  await vi.runAllTimersAsync();
  await Promise.all(runs);
  expect(statuses()).toHaveLength(11);
  expect(store.getState().events.pausedEvent).toEqual([]);
});

test("a planning does not take back a change that it cannot know of", async () => {
  // Each id names what becomes of its change. The planning cannot know of the first two, the
  // server has turned down the third, and it had the last before the planning was asked for.
  const ids = ["waits", "sent meanwhile", "refused", "sent before"];
  const planning = ids.map((id) => entry(id, { status: "ACCEPTED", data: { dataItem: [{ id: "1", value: "old" }] } }));
  store.dispatch(initEventsList(planning));
  for (const id of ids) {
    store.dispatch(startEvent(id, "green", new Date()));
    store.dispatch(updateEventData({ data: { dataItem: [{ id: "1", value: "new" }] } }, id));
  }
  store.dispatch(savePausedEvent(document("waits", "STARTED")));
  await store.dispatch(updateEvent(session, document("sent before", "STARTED")));
  let arrive = (_: object) => {};
  replies = {
    getEvents: [new Promise<object>((resolve) => (arrive = resolve))],
    updateEvent: [accepted(), refused(7)],
  };
  const download = store.dispatch(fetchGetEvents("http://x/", "s1", "w"));
  // Puts some time between the request and the sends below, so that they count as made after it.
  // With fake timers both would otherwise bear the same time.
  vi.advanceTimersByTime(100);
  for (const id of ["sent meanwhile", "refused"]) await store.dispatch(updateEvent(session, document(id, "STARTED")));
  arrive(accepted({ events: { event: planning } }));
  await download;
  const { byId } = store.getState().events;
  // The two changes that the planning missed stay. The other two give way to it, the refused one
  // because it does not hold, and the one sent before because the planning is newer.
  expect(ids.map((id) => `${byId[id].status} ${itemsOf(byId[id])[0].value}`)).toEqual([
    "STARTED new",
    "STARTED new",
    "ACCEPTED old",
    "ACCEPTED old",
  ]);
});

test("several appointments are accepted in one request, and the loader closes even without a reply", async () => {
  // The first round is accepted and the second finds no network; both must end the process and
  // close the loader.
  replies.eventHandling = [accepted(), cut];
  for (const shown of [{ successNotif: true, errorNotif: false }, { errorNotif: true }]) {
    const component = screen();
    store.dispatch(fetchEventHandling("http://x/", "s1", ["A", "B"], true, component));
    await vi.runAllTimersAsync();
    expect(shownOn(component)).toMatchObject({ updateProcess: false, ...shown });
    expect(component.loader.close).toHaveBeenCalled();
  }
  // Both ids travel in a single request.
  expect(sent("eventHandling")[0]).toEqual({ sessionId: "s1", ids: ["A", "B"], accept: true });
});

test("a photo that arrived is marked on every slot that shows it, and one that did not stays queued", async () => {
  const [arrives, fails] = ["data:image/png;base64,AAAA", "data:image/png;base64,AAAB"].map((src) => ({ src }));
  const slots = [entry("A"), entry("A")];
  store.dispatch(initEventsList([entry("A", { slots, photos: [arrives, fails] })]));
  // Uploads run in the order given to the action, so the 500 meets `fails` and the 200 meets
  // `arrives`.
  const statuses = [500, 200];
  const uploads = stubUploads(() => statuses.shift());
  store.dispatch(fetchSendPhotos(session, "A", [fails, arrives], screen()));
  await vi.runAllTimersAsync();
  // The number in the name is the photo's place in the upload, not in the record, where the two
  // stand the other way round.
  expect(uploads).toEqual(["Appointments/A photo_for_A_0.jpeg s1", "Appointments/A photo_for_A_1.jpeg s1"]);
  const { pausedPhoto, byId } = store.getState().events;
  // The queue keeps the appointment's id and the photo's source as its path, not the photo object.
  expect(pausedPhoto).toEqual([{ id: "A", path: fails.src }]);
  for (const key of ["0-A", "1-A"]) expect(byId[key].photos).toEqual([{ ...arrives, uploaded: true }, fails]);
});
