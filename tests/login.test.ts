/*
 * Covers the ways into the application and out of it: refused and failed logins, an expired
 * password, signing on at a company page, restarts without a network, and log-out. Most tests set
 * a disturbance at the server or alter the saved state, act as the worker, and then check the
 * message, the page or the requests received. Several end with an ordinary login, which shows that
 * the failure has left nothing behind to block the next one.
 */
import { expect, test } from "vitest";
import type { Disturbance } from "../stand-in/server";
import { openWorker, type Worker } from "./harness";

/**
 * A row without a password uses the harness's own, while an empty one is really left empty. In "no
 * network" the password is empty too, yet the network is what gets told, so that message takes
 * precedence over the missing field.
 */
const failures: { name: string; password?: string; answer?: Disturbance; isOffline?: boolean; text: string }[] = [
  { name: "a wrong password", password: "valley", text: "Username and/or password invalid" },
  { name: "a missing field", password: "", text: "Not enough information to be able to connect" },
  { name: "no network", password: "", isOffline: true, text: "The network is not available for the moment" },
  { name: "a server that does not answer", answer: { cut: true }, text: "The connection to the server has failed!" },
  // The number of a status is no code of the server.
  { name: "a status like a code", answer: { status: 508 }, text: "The connection to the server has failed!" },
];

test.each(failures)("$name is told, and the next login works", async ({ password, answer, isOffline, text }) => {
  const worker = await openWorker();
  if (answer) worker.server.disturb("openSession", answer);
  if (isOffline) await worker.server.loseNetwork();
  await worker.sendLogin({ password });
  // Matches part of a text, so the rows can give just the beginning of a longer message.
  await worker.page.getByText(text).waitFor();
  await worker.press("OK");
  // Both the disturbance and the lost network are undone for every row, whether it had set them or
  // not, so that the login below meets a normal server.
  worker.server.disturb("openSession");
  await worker.server.findNetwork();
  await worker.logIn();
});

test("a failure is told again after a tap beside its alert", async () => {
  const worker = await openWorker();
  const text = "Not enough information to be able to connect";
  // Two rounds are needed because an alert closed by a tap beside it, not by its button, must
  // still be able to open a second time.
  for (const _ of ["first", "again"]) {
    await worker.press("#login-btnConnection");
    await worker.see(text);
    await worker.popupTime();
    await worker.page.touchscreen.tap(195, 20);
    await worker.isGone(text);
  }
});

test("an expired password is changed on the server's page", async () => {
  const worker = await openWorker({ phone: true });
  // Here 508 is a code inside the server's reply and means an expired password; as the status of a
  // response, in the table above, it is a plain connection failure.
  worker.server.disturb("openSession", { code: 508 });
  // The server is typed without its final slash, yet the opened address has one. The login holds a
  // space and an ampersand, which must be encoded: a bare "&" would start another parameter.
  await worker.sendLogin({ login: "nora & co", password: "old", server: worker.server.url.slice(0, -1) });
  await worker.see("Please change your password");
  await worker.press("OK");
  const page = {
    name: "browser.open _system",
    with: `${worker.server.url}credentialVLMobile.do?login=nora%20%26%20co`,
  };
  expect(await worker.phoneCalls()).toContainEqual(page);
});

test("a planning that does not arrive leaves the worker at the form, and the next login brings it", async () => {
  const worker = await openWorker();
  // The session opens, but the first download of the planning fails; that alone must keep the
  // worker at the form.
  worker.server.disturb("getEvents", { status: 500, times: 1 });
  await worker.sendLogin();
  await worker.page.getByText("The connection to the server has failed!").waitFor();
  await worker.press("OK");
  await worker.logIn();
});

test("a server without a planning lets the worker in all the same", async () => {
  const worker = await openWorker({ configuration: { planningDaysDepth: undefined } });
  await worker.logIn();
});

test("a worker signs on at the company's page", async () => {
  const worker = await openWorker();
  await worker.press("#login-btnConnectionSso");
  await worker.see("Not enough information to be able to connect");
  await worker.press("OK");
  await worker.type("serverUrlSso", worker.server.url.slice(0, -1));
  // The wait for the popup starts before the press and is awaited after it, since the window could
  // otherwise open unnoticed.
  const opened = worker.page.waitForEvent("popup");
  await worker.press("#login-btnConnectionSso");
  await (await opened).getByText("Sign on").click();
  await worker.isAt("/locationInfo");
  // The session is opened with the id handed over by the company's page, with no login or password
  // beside it.
  expect(await worker.server.received("openSession")).toEqual([{ sessionId: "signed-on" }]);
});

/** Starts the application again where there is no network; `change` alters what it has saved. */
async function restartOffline({ page }: Worker, change = (_state: { events: Record<string, unknown> }) => {}) {
  // Restarting before the state with its last refresh has been written would leave nothing to go
  // on from.
  await expect.poll(() => page.evaluate(() => localStorage.getItem("state")?.includes('"lastRefresh":"'))).toBe(true);
  // This script runs in the page before the application's own, so the application starts with the
  // altered state. `change` is pasted in as source text: it may use its argument and its own
  // variables, but nothing from the surrounding test.
  await page.addInitScript(`
    Object.defineProperty(Navigator.prototype, "onLine", { get: () => false });
    const state = JSON.parse(localStorage.getItem("state"));
    (${change})(state);
    localStorage.setItem("state", JSON.stringify(state));
  `);
  // Going to an address that differs only after the "#" does not load the page again, hence the
  // reload.
  await page.goto(page.url().replace(/#.*/, "#/"));
  await page.reload();
}

test("after a restart without a network the worker goes on, and all that waited is sent when it is back", async () => {
  const worker = await openWorker({ phone: true });
  const { page, server } = worker;
  await worker.logIn();
  // The picture is declared inside because the function runs in the page. Two photos and one
  // change of status are left waiting.
  await restartOffline(worker, ({ events }) => {
    const picture = "data:image/jpeg;base64,AAAA";
    Object.assign(events, {
      pausedPhoto: [
        { id: "A-1", path: picture },
        { id: "A-2", path: `${picture}AAAA` },
      ],
      pausedEvent: [JSON.stringify({ id: (events["idList"] as string[])[0], status: "ACCEPTED" })],
    });
  });
  await worker.isAt("/home");
  await worker.see("No connection");

  server.loseSession();
  // navigator.onLine keeps saying false after the restart, so it is the phone's event that tells
  // the application of the network.
  await page.evaluate(() => fakePhone.emit("online"));
  await worker.see("Connected");
  await page.getByText(/^2 /).waitFor();
  // Both photos must have been sent under a session that is open; uploads made with the lost one
  // are not counted.
  expect((await server.uploads(2)).filter(({ sessionId }) => server.office.isOpen(sessionId))).toHaveLength(2);
  expect(await server.received("updateEvent")).toMatchObject([{ event: { status: "ACCEPTED" } }]);
  const downloads = await server.received("getEvents", 2);
  expect(downloads.at(-1)).toMatchObject({ onlyIfChanges: "false" });
  // The saved state held no password, the phone's key store did.
  expect((await server.received("openSession", 2)).at(-1)).toMatchObject({ login: "nora", password: "meadow" });
});

test("a refresh that failed keeps the worker in, and is not told to the next one", async () => {
  const worker = await openWorker();
  await worker.logIn();
  // Set after the login, so the first planning arrives and only the refresh fails.
  worker.server.disturb("getEvents", { status: 502 });
  await worker.press("Others");
  await worker.press("Refresh");
  await worker.server.received("getEvents", 2);
  await worker.isGone(".loader-popup");
  await worker.goTo("/");
  await worker.isAt("/home");
  await worker.press("#menuPanel-home");
  await worker.press("Log out");
  await worker.press("#login-btnConnection");
  // With the form empty, the message must be about the missing fields and not a leftover of the
  // failed refresh.
  await worker.see("Not enough information to be able to connect");
});

test("after a log-out neither the history nor an address leads into the worker's day", async () => {
  const worker = await openWorker();
  const { page } = worker;
  await worker.logIn();
  await worker.goTo("/planning");
  await worker.press("#menuPanel-home");
  await worker.press("Log out");
  await worker.see("Log in");
  await page.goBack();
  await worker.isAt("/");
  // The second way in is a fresh start at an inner address, where no history is involved.
  await page.goto(`${worker.server.url}#/home`);
  await page.reload();
  await worker.isAt("/");
  await worker.see("Log in");
  await worker.logIn();
});

test("after a log-out nobody goes on without a password", async () => {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  await worker.press("#menuPanel-home");
  await worker.press("Log out");
  await worker.see("Log in");
  // The saved state still holds a last refresh after the log-out, or this would not get past its
  // first wait. Even so, the worker is not let in.
  await restartOffline(worker);
  await worker.see("No connection");
  expect(await worker.page.inputValue("#userLogin")).toBe("");
  await worker.press("#login-btnConnection");
  await worker.see("The network is not available for the moment");
});
