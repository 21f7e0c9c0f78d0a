import { ask } from "requests/ask";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { installFakePhone } from "../../../tests/fake-phone";
import { refused } from "../../../tests/store-and-server";
import { type AppStore, configureStore } from "../application/configureStore";
import { fetchSendAlertMessage } from "../components/sos-sending";
import { enableBgGeo, saveSettings, setConfigHighTracking } from "../settings/settings-actions";
import { isStoredFlag, retrieveFieldByEncrypt, saveLoginState } from "../storage/state-storage";
import { appLocationInfo } from "../store/app-slice";
import {
  appLogged,
  appLogout,
  fetchOpenSession,
  fetchOpenSessionSimple,
  reopenWithCredentials,
  ssoLogged,
} from "./login-actions";

let store: AppStore;
let replies: unknown[];
let sent: { address: string; body: Record<string, unknown> }[];

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 2, 5, 8) });
  vi.spyOn(console, "log").mockReturnValue();
  vi.spyOn(console, "warn").mockReturnValue();
  vi.spyOn(console, "error").mockReturnValue();
  for (const name of ["document", "window"]) vi.stubGlobal(name, new EventTarget());
  vi.stubGlobal("addEventListener", () => {});
  vi.stubGlobal("navigator", { userAgent: "Android", language: "en-GB" });
  vi.stubGlobal("sessionStorage", new Map());
  vi.stubGlobal("phoneBridge", undefined);
  replies = [];
  sent = [];
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string }) => {
    sent.push({ address, body: JSON.parse(body) });
    const reply = replies.shift();
    if (reply instanceof Error) throw reply;
    return reply instanceof Response ? reply : new Response(JSON.stringify(reply));
  });
  store = configureStore();
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const opened = (sessionId = "s1", wsconfig = {}) => ({
  result: { success: true, detail: "Welcome" },
  sessionId,
  workerId: "W",
  userName: "Ada",
  avatarURL: "",
  deviceId: "D",
  wsconfig,
  detailSetFields: null,
});
const logIn = (reply: unknown = opened()) => {
  replies.push(reply);
  return store.dispatch(fetchOpenSession("en", "http://x/", "ada", "secret", true, { name: "vlmobile" }));
};

test("an open session reaches the session record, the settings and the planning", async () => {
  expect(await logIn(opened("s1", { demoDate: "2025-12-24T10:00:00", planningDaysDepth: 7 }))).toBeDefined();
  const { login, settings, planning } = store.getState();
  const session = { serverUrl: "http://x/", sessionId: "s1", workerId: "W", userName: "Ada", demoMode: true };
  expect(login).toMatchObject({ ...session, userPassword: "secret", planningDepth: 7, login: { isLogged: true } });
  expect(settings).toMatchObject({ ...session, name: "vlmobile", detailSetFields: [] });
  expect(JSON.stringify(settings)).not.toContain("secret");
  expect(planning.day).toBe(new Date(2025, 11, 24, 10).getTime());

  await logIn(opened("s2"));
  expect(store.getState().login).toMatchObject({ demoMode: false, demoDate: new Date().toISOString() });
  expect(store.getState().planning.day).toBe(Date.now());
});

test.each([
  { again: "2026-03-05T19:00:00", from: "2026-03-05T08:00:00" },
  { again: "2026-03-06T03:00:00", from: "2026-03-05T08:00:00" },
  { again: "2026-03-06T08:00:00", from: "2026-03-06T08:00:00" },
])("a session opened again at $again leaves the planning from $from on", async (times) => {
  await logIn();
  const { day } = store.getState().planning;
  vi.setSystemTime(new Date(times.again));
  replies.push(opened("s2"));
  await store.dispatch(reopenWithCredentials());
  const { login, settings, planning } = store.getState();
  expect([login.sessionId, settings.demoMode, planning.day]).toEqual(["s2", false, day]);
  expect(settings.demoDate).toBe(new Date(times.from).toISOString());

  await logIn();
  expect(store.getState().settings.demoDate).toBe(new Date(times.from).toISOString());
  await logIn({ ...opened(), workerId: "Another" });
  expect(store.getState().settings.demoDate).toBe(new Date(times.again).toISOString());
});

test.each([
  { name: "a refusal", reply: refused(20), error: "20", line: "[error] OpenSession failed!20" },
  { name: "no network", reply: new TypeError("no net"), error: "no net", line: "[error] OpenSession failed!no net" },
  { name: "a page of HTML", reply: new Response("<p>", { status: 502 }), error: 502, line: "] OpenSession failed!502" },
])("$name opens no session", async ({ reply, error, line }) => {
  expect(await logIn(reply)).toBeUndefined();
  const { login, settings } = store.getState();
  expect(login.login).toMatchObject({ isLogged: false, isFetching: false, error, userLogin: "ada" });
  expect(settings.getlog).toContain(line);
});

test("a token opens a session that has no credentials", async () => {
  replies.push(opened());
  await store.dispatch(fetchOpenSessionSimple("http://sso/", "token", true, {}));
  expect(sent[0].body).toEqual({ sessionId: "token" });
  expect(store.getState().login).toMatchObject({
    serverUrl: "http://sso/",
    serverUrlSso: "http://sso/",
    rememberSso: true,
    userLogin: "",
    userPassword: "",
    rememberMe: false,
  });
});

test("a lost session is opened again with the worker's credentials, unless the worker has logged out", async () => {
  const request = () => ask({ name: "getEvents", serverUrl: "http://x/", sessionId: "s1" });
  await logIn();
  replies.push(refused(10), opened("s2"), { result: { success: true } });
  expect(await store.dispatch(request())).toMatchObject({ ok: true, sessionId: "s2" });
  expect(sent[2].body).toMatchObject({ login: "ada", password: "secret", commonInfo: { language: "en-GB" } });
  const { login, settings } = store.getState();
  expect([login.sessionId, settings.sessionId, settings.name]).toEqual(["s2", "s2", "vlmobile"]);

  replies.push(refused(10), opened("s3"));
  const stop = store.subscribe(() => {
    if (store.getState().login.login.isFetching) store.dispatch(appLogout());
  });
  expect(await store.dispatch(request())).toEqual({ ok: false, reason: "session" });
  stop();
  expect(store.getState().login.login).toMatchObject({ isLogged: false, isLogOut: true });

  replies.push(refused(10));
  expect(await store.dispatch(request())).toEqual({ ok: false, reason: "session" });
  expect(store.getState().login.login).toMatchObject({ isLogged: false, isLogOut: true });
});

test("after a restart the phone's key store has the password that opens a lost session again", async () => {
  vi.stubGlobal("phoneBridge", { keyStore: { get: async (key: string) => (key === "userPassword" ? "secret" : "") } });
  store.dispatch(appLogged("http://x/", "ada", "", true, "W", "Ada", "", "s1", "D"));
  replies.push(refused(10), opened("s2"), { result: { success: true } });
  await store.dispatch(ask({ name: "getEvents", serverUrl: "http://x/", sessionId: "s1" }));
  expect(sent[1].body).toMatchObject({ login: "ada", password: "secret" });
});

test.each([
  { remembers: [false, false], left: ["userName"] },
  { remembers: [true, false], left: ["serverUrl", "userLogin", "userPassword", "userName", "rememberMe"] },
  { remembers: [false, true], left: ["userName", "serverUrlSso", "rememberSso"] },
])("after the log-out of a worker who wants $remembers remembered the phone knows $left", async (options) => {
  const kept = new Map<string, string>();
  const keyStore = {
    get: async (key: string) => kept.get(key),
    set: async (key: string, value: string) => void kept.set(key, value),
    remove: async (key: string) => void kept.delete(key),
  };
  vi.stubGlobal("phoneBridge", { keyStore });
  await logIn();
  const [rememberMe, rememberSso] = options.remembers;
  const { serverUrl, userLogin, userPassword, userName } = store.getState().login;
  const session = {
    serverUrl,
    userLogin,
    userPassword,
    userName,
    sessionId: "s1",
    rememberMe,
    serverUrlSso: "http://sso/",
    rememberSso,
  };
  saveLoginState(session);
  expect(isStoredFlag(await retrieveFieldByEncrypt("rememberMe"))).toBe(rememberMe);

  if (!rememberMe) store.dispatch(appLogged(serverUrl, userLogin, userPassword, false, "W", userName, "", "s1", "D"));
  store.dispatch(ssoLogged("http://sso/", rememberSso));
  store.dispatch(appLogout());
  expect([...kept.keys()]).toEqual(options.left);
  expect(store.getState().login.userPassword).toBe("secret");
  expect(JSON.stringify(vi.mocked(console.log).mock.calls)).not.toContain("secret");
});

const highTracking = {
  trackingEnabled: true,
  trackingServer: "https://track/api/",
  trackingServerAppKey: "key",
  trackingServerAppToken: "app",
  trackingServerTokenValidity: 60,
};
const settle = () => vi.advanceTimersByTimeAsync(0);
const calls = (name: string) => fakePhone.calls.filter((call) => call.name === name);

test.each([
  { name: "a phone", tracks: true },
  { name: "a server that does not ask", config: {}, tracks: false },
  { name: "a first login", isInfoShown: false, tracks: false },
  { name: "private life", isPrivate: true, tracks: false },
  { name: "a desktop browser", userAgent: "Firefox", tracks: false },
])("positions go to the application server: $name, $tracks", async (options) => {
  const { config = { trackingEnabled: true }, isInfoShown = true, isPrivate = false, userAgent, tracks } = options;
  if (userAgent) vi.stubGlobal("navigator", { userAgent });
  installFakePhone({ latitude: 1, longitude: 2 });
  store.dispatch(appLocationInfo(isInfoShown));
  store.dispatch(saveSettings(isPrivate, "", "W", null, null, null));
  await logIn(opened("s1", config));
  await logIn(opened("s2", config));
  await settle();
  expect(calls("backgroundPosition.start")).toHaveLength(tracks ? 1 : 0);
  if (!tracks) return;
  expect(fakePhone.backgroundConfig).toMatchObject({
    url: "http://x/rest/vlmobile/json/updateWorkerPosition.json",
    extras: { sessionId: "s2", privateLife: false, gpsstatus: "ONLINE" },
  });
  fakePhone.reportPosition();
  fakePhone.reportUpload({ success: true, status: 200 });
  const { bvLocationPosStored, bvLocationResponse } = store.getState().settings;
  expect([bvLocationPosStored, bvLocationResponse]).toEqual([[{ latitude: 1, longitude: 2 }], [200]]);
});

test("positions go to the tracking server under a token that is renewed in time", async () => {
  installFakePhone({ latitude: 1, longitude: 2 });
  const token = (result: string) =>
    (fakePhone.httpAnswer = { status: 200, text: JSON.stringify({ status: "OK", result }) });
  const header = () => fakePhone.backgroundConfig?.headers?.Authorization;
  store.dispatch(appLocationInfo(true));

  token("t1");
  await logIn(opened("s1", highTracking));
  await settle();
  expect(calls("http.request")).toEqual([
    { name: "http.request", with: "https://track/token?appkey=key&apptoken=app" },
  ]);
  expect(fakePhone.backgroundConfig).toMatchObject({ url: "https://track/api/record?", params: { extRef: "D" } });
  expect(header()).toBe("Bearer t1");

  token("t2");
  fakePhone.reportUpload({ success: false, status: 401, responseText: "t1 is over" });
  await settle();
  expect(header()).toBe("Bearer t2");
  fakePhone.reportPosition();
  const { settings } = store.getState();
  expect(settings).toMatchObject({ bvLocationResStored: { status: 401 }, position: { batteryLevel: 0.8 } });
  expect(settings.getlog).not.toMatch(/t1|t2/);

  const asked = () => calls("http.request").length;
  const before = asked();
  for (const [minutes, more] of [
    [58, 0],
    [60, 1],
  ]) {
    vi.setSystemTime(new Date(2026, 2, 5, 8, minutes));
    store.dispatch(setConfigHighTracking("https://track/api/", "t3", "D"));
    expect(asked() - before).toBe(more);
  }
});

test("private life sends one last position and ends the reports, unless the worker takes it back", async () => {
  installFakePhone({ latitude: 1, longitude: 2 });
  enableBgGeo(true, "", "undefined");
  await settle();
  expect(fakePhone.calls).toEqual([]);

  enableBgGeo(true, "https://track/", "D");
  await settle();
  expect(fakePhone.calls.map(({ name }) => name.split(".")[1])).toEqual(["getCurrentPosition", "sync", "stop"]);
  expect(fakePhone.calls[0].with).toMatchObject({ extras: { privateMode: true } });

  enableBgGeo(true, "", "D");
  enableBgGeo(false, "", "D");
  await settle();
  expect(calls("backgroundPosition.stop")).toHaveLength(1);
  expect(calls("backgroundPosition.start")).toHaveLength(1);
});

const alerts = { alertMessage: [{ messageAdressees: "W-2,W-3", messageResource: 'Help "now"' }] };

test.each([
  { name: "arrives", reply: { result: { success: true } }, isSent: true },
  { name: "is refused", reply: refused(10), isSent: false },
  { name: "finds no network", reply: new TypeError("no net"), isSent: false },
  { name: "is not configured", alerts: {}, isSent: false, requests: 0 },
  { name: "has no addressees", alerts: { alertMessage: { messageResource: "Help" } }, isSent: false, requests: 0 },
])("an alert that $name", async ({ reply, isSent, requests = 1, ...options }) => {
  const button = { setState: vi.fn(), sosPopup: { open: vi.fn(), close: vi.fn() } };
  replies.push(reply);
  const settings = { alerts, serverUrl: "http://x/", sessionId: "s1", ...options };
  await store.dispatch(fetchSendAlertMessage(settings, button));
  expect(button.setState.mock.calls.map(([fields]) => fields)).toEqual([
    { sendProcess: true },
    { seconds: 5, sendProcess: false, delayedNotif: !isSent, successNotif: isSent },
  ]);
  expect(button.sosPopup.close).toHaveBeenCalledOnce();
  expect(sent).toHaveLength(requests);
  if (isSent) expect(sent[0].body.message).toMatchObject({ addresseeIds: ["W-2", "W-3"], content: 'Help "now"' });
});
