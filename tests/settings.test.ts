import { expect, test } from "vitest";
import { openWorker } from "./harness";

test("the worker's settings are kept once they are saved", async () => {
  const worker = await openWorker({ phone: true, configuration: { canUserDisableTracking: true } });
  const { page } = worker;
  await worker.logIn();
  const open = async () => {
    await worker.goTo("/settings");
    await worker.see("Personal data");
    return { mode: page.getByRole("switch").last(), distance: page.getByRole("slider").first() };
  };

  let { mode, distance } = await open();
  await worker.tap(mode);
  await distance.fill("70");
  await worker.press("Cancel");
  await worker.isAt("/home");
  // The old page must have left before the settings open again, or its fields could answer with
  // the values that were just discarded.
  await worker.isGone("#settingsPage");
  ({ mode, distance } = await open());
  expect([await mode.getAttribute("aria-checked"), await distance.inputValue()]).toEqual(["false", "50"]);

  await worker.tap(mode);
  await distance.fill("70");
  await worker.press("Save");
  await worker.see("Settings saved");
  await worker.goTo("/home");
  await worker.isGone("#settingsPage");
  ({ mode, distance } = await open());
  expect([await mode.getAttribute("aria-checked"), await distance.inputValue()]).toEqual(["true", "70"]);
  expect(await worker.phoneCalls()).toContainEqual({ name: "backgroundPosition.stop" });
  await worker.goTo("/planning");
  // A reload drops what the page held in memory, so the header's colour must come back from what
  // was kept.
  await page.reload();
  await worker.see("#menuPanel-home");
  expect(await page.locator("#header").evaluate((header) => getComputedStyle(header).backgroundColor)).toBe(
    "rgb(28, 12, 97)",
  );
});

test("the diagnostic counts the reports of positions and sends the log to the server", async () => {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  // The phone may start the page again at any time.
  await worker.page.reload();
  await worker.see("Next appointment");
  await worker.page.evaluate(() => {
    // Two of the four uploads succeed (200, 200) and two fail (500, 0), hence the two leading 2s
    // in the table.
    for (const status of [200, 200, 500, 0]) fakePhone.reportUpload({ success: status === 200, status });
    fakePhone.reportPosition();
  });
  await worker.goTo("/diagnostic");
  await worker.see("The phone's own log");
  expect(await worker.page.locator("#DiagnosticPage td").allInnerTexts()).toEqual(["2", "2", "1", "0"]);

  const send = async () => {
    await worker.tap(worker.page.locator("#DiagnosticPage .ui-header > a").last());
    await worker.press("Send the logs");
  };
  await send();
  await worker.see("logs sent");
  const [{ part, fileName, bytes }] = await worker.server.uploads();
  expect([part, fileName]).toEqual(["HumanResources/W-1/Logs/", "log.txt"]);
  expect(String(bytes)).toContain("[Velmora Mobile]");
  // Without its session the second sending must end in a message that it failed.
  worker.server.loseSession();
  await send();
  await worker.see("Send fail");
});
