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
      return isPrevented;
    });
  await worker.goTo("/settings");
  expect(await pressBack()).toBe(false);
  await worker.press("#menuPanel-home");
  await worker.see("#panelMenuLeft");
  expect(await pressBack()).toBe(true);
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
  await worker.page.clock.runFor(121_000);
  expect(await worker.server.received("getEvents", 2)).toHaveLength(2);
  await worker.goTo("/planning");
  await worker.page.reload();
  await worker.see("#menuPanel-home");
  await worker.page.clock.runFor(121_000);
  expect(await worker.server.received("getEvents", 3)).toHaveLength(3);
  await worker.press("#menuPanel-home");
  await worker.press("Log out");
  await worker.see("Log in");
  await worker.page.clock.runFor(121_000);
  expect(await worker.server.received("getEvents")).toHaveLength(3);
});
