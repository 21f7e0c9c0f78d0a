/*
 * Plays a logged-in worker's first steps in a real browser page: the office's message, the menu,
 * double taps and the alert button. The tests open a worker through the harness, log in, then
 * press and wait on visible text, selectors or routes before they look at the page.
 */
import { expect, test } from "vitest";
import { openWorker } from "./harness";

test("the office's message stands between the login and the first screen", async () => {
  const worker = await openWorker({
    configuration: { splashScreen: { title: "Ice on the roads", symbol: "nothing", alertLevel: "MAJOR" } },
  });
  // The promise's executor runs at once and puts its resolve in place of this no-op, so the
  // getEvents wait stays pending until the test calls download().
  let download = () => {};
  worker.server.disturb("getEvents", {
    wait: new Promise<void>((resolve) => {
      download = resolve;
    }),
  });
  await worker.sendLogin();
  await worker.see("Ice on the roads");
  // Escape is tried while the download still waits. The count of OK is read at that moment,
  // without retrying, so the button must not be there before download() is called.
  await worker.page.keyboard.press("Escape");
  expect(await worker.page.getByText("OK", { exact: true }).count()).toBe(0);
  download();
  await worker.press("OK");
  await worker.isAt("/locationInfo");
  await worker.press("Next");
  await worker.isAt("/home");
});

test("the menu shows what the worker may use, and logs out", async () => {
  const rights = ["canHandleMessages", "canViewContacts", "canHandleLeads", "canContactCoWorkers", "canScanCodes"];
  const worker = await openWorker({
    configuration: Object.fromEntries(rights.map((right) => [right, undefined])),
  });
  await worker.logIn();
  await worker.press("#menuPanel-home");
  await worker.see("Log out");
  // The visible entries are compared whole and in order, so an additional entry for one of the
  // rights set to undefined above would fail the test.
  expect((await worker.page.locator("#panelMenuLeft a:visible").allInnerTexts()).map((entry) => entry.trim())).toEqual([
    "Nora Bennett",
    "Home",
    "Agenda",
    "Sites",
    "Hours",
    "Unavailabilities",
    "Settings",
    "Log out",
  ]);
  await worker.press("Log out");
  await worker.see("#login-btnConnection");
  expect(await worker.page.locator("#panelMenuLeft").count()).toBe(0);
});

test("a tap beside the menu closes it and does nothing else", async () => {
  const worker = await openWorker();
  await worker.logIn();
  await worker.press("#menuPanel-home");
  await worker.see("Log out");
  await worker.page.touchscreen.tap(380, 820);
  await worker.isGone("Log out");
  expect(worker.page.url()).toMatch(/#\/home$/);
});

test("the second half of a double tap hits nothing that has come under the finger", async () => {
  const worker = await openWorker();
  await worker.logIn();
  const pressTwice = (text: string) => worker.tapTwice(worker.find(text));
  await worker.press("Others");
  await pressTwice("On my way");
  await worker.see("Inform that you are on your way to the appointment?");
  await worker.press("Cancel");
  await pressTwice("#menuPanel-home");
  await pressTwice("#panelLink-planning");
  await worker.see("#planningPage");
  expect(worker.page.url()).toMatch(/#\/planning$/);
});

test("the alert button covers nothing of the screen", async () => {
  const worker = await openWorker();
  await worker.logIn();
  const button = (await worker.find(".btn-sos").boundingBox())!;
  const list = (await worker.find(".ui-listview").boundingBox())!;
  // The button's right edge may touch the list's left edge but not pass it: x 0 and width 40 pass
  // with a list that starts at 40, not with one at 39.
  expect(button.x + button.width).toBeLessThanOrEqual(list.x);
});
