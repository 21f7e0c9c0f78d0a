/*
 * Checks what belongs to no single screen: the back button, the bar about the network, the refresh
 * of the planning and the news of a failed change. The tests act on the page through a worker and
 * on the other side through its server, which records requests and can hold or refuse an answer.
 * Where time matters, the page's clock is installed before the login and then run forward.
 */
import { expect, test } from "vitest";
import { openWorker } from "./harness";

test("the phone's back button closes the menu, asks before it leaves the application, and else goes back", async () => {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  const pressBack = () =>
    worker.page.evaluate(() => {
      let isPrevented = false;
      fakePhone.emit("backbutton", {
        preventDefault: () => {
          isPrevented = true;
        },
      });
      // Read right after emit, so this is true only if a listener prevented the default before
      // emit returned.
      return isPrevented;
    });
  await worker.goTo("/settings");
  expect(await pressBack()).toBe(false);
  await worker.press("#menuPanel-home");
  await worker.see("#panelMenuLeft");
  expect(await pressBack()).toBe(true);
  await worker.isGone("#panelMenuLeft");
  await worker.press("#menuPanel-home");
  await worker.see("#panelMenuLeft");
  await worker.page.goBack();
  await worker.isGone("#panelMenuLeft");
  await worker.goTo("/home");
  expect(await pressBack()).toBe(true);
  await worker.press("No");
  await pressBack();
  await worker.press("Yes");
  expect(await worker.phoneCalls()).toContainEqual({ name: "exit" });
});

test("the bar about the network follows a quick loss, return and loss", async () => {
  const worker = await openWorker();
  await worker.page.clock.install();
  await worker.logIn();
  const countBars = () => worker.page.locator(".disconnected-footer").count();
  await worker.server.loseNetwork();
  await worker.see("No connection");
  await worker.server.findNetwork();
  await worker.see("Connected");
  await worker.server.loseNetwork();
  await worker.see("No connection");
  // The Connected bar is gone after 5000 ms, as the end of this test shows, so a timer left from
  // the first one would run out here and must not take the new bar with it.
  await worker.page.clock.runFor(5000);
  expect(await countBars()).toBe(1);
  await worker.server.findNetwork();
  await worker.see("Connected");
  await worker.page.clock.runFor(5000);
  expect(await countBars()).toBe(0);
});

test("the planning is refreshed in the server's rhythm, but not while the form for the login shows", async () => {
  const worker = await openWorker({ configuration: { synchroTimeout: 2 } });
  await worker.page.clock.install();
  await worker.logIn();
  // The rhythm is in minutes: 2 makes 120,000 ms, so 121,000 brings one refresh after the request
  // of the login.
  await worker.page.clock.runFor(121_000);
  expect(await worker.server.received("getEvents", 2)).toHaveLength(2);
  await worker.goTo("/planning");
  await worker.page.reload();
  await worker.see("#menuPanel-home");
  await worker.see(".btn-sos");
  await worker.page.clock.runFor(121_000);
  expect(await worker.server.received("getEvents", 3)).toHaveLength(3);
  await worker.press("#menuPanel-home");
  await worker.press("Log out");
  await worker.see("Log in");
  await worker.page.clock.runFor(121_000);
  // Three requests are there already, so this returns at once; it shows the silence only because
  // the clock has run before.
  expect(await worker.server.received("getEvents")).toHaveLength(3);
  expect(await worker.page.locator(".btn-sos").count()).toBe(0);
});

const failed = "Send fail";

test.each([
  {
    change: "updateCustomer",
    path: "/site/A-1003",
    presses: ["Move to my position", "Yes"],
    disturbance: { code: 5 },
    told: failed,
  },
  {
    change: "setAgendaMarker",
    path: "/home",
    presses: ["Others", "On my way", "Confirm"],
    disturbance: { code: 5 },
    told: failed,
  },
  {
    change: "commitOptimizationResult",
    path: "/reOptim/A-1003",
    presses: ["#btn-rescheduleOptim", "#openPopupChoice_1", "Confirm"],
    disturbance: { code: 5 },
    told: failed,
  },
  {
    change: "replyMessage",
    path: "/newMessage/reply/M-1",
    presses: [".message-actions a"],
    disturbance: { code: 5 },
    told: failed,
  },
  {
    change: "updateEvent",
    path: "/eventNewPage/A-1003",
    presses: ["Accept"],
    disturbance: { status: 502 },
    told: "Waiting for a network connection...",
  },
  {
    change: "upload",
    path: "/lead/L-3",
    presses: ["Photo", "Camera", "Select", "Select all", "Send"],
    disturbance: { status: 502 },
    told: "Waiting for a network connection...",
  },
] as const)("$change fails after its screen has closed", async ({ change, path, presses, disturbance, told }) => {
  const worker = await openWorker({ phone: true });
  const { server } = worker;
  await worker.logIn();
  await worker.goTo("/leads");
  await worker.see("Dunmore Dairy");
  let answer = () => {};
  // The server notes a request before it waits, so the test can see that it came and leave the
  // screen while the answer is held.
  server.disturb(change, { ...disturbance, wait: new Promise<void>((resolve) => (answer = resolve)) });
  await worker.goTo(path);
  for (const button of presses) await worker.press(button);
  await (change === "upload" ? server.uploads() : server.received(change));
  await worker.goTo("/settings");
  // The old screen must be gone before the answer comes, or the test would not show that the news
  // outlives it.
  await worker.isGone(".fade-exit");
  answer();
  await worker.see(told);
  await worker.isGone(told);
  await worker.goTo("/home");
  await worker.see("Next appointment");
  // count() does not wait, hence the wait for the new screen before it.
  expect(await worker.page.getByText(told).count()).toBe(0);
});
