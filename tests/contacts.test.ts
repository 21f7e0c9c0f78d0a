/*
 * Searches the contacts, opens one and starts a chat from it, then checks that the call button in
 * a desktop browser brings up a notice instead.
 */
import { expect, test } from "vitest";
import { openWorker } from "./harness";

test("a contact is found by a piece of the name and opened", async () => {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  await worker.goTo("/contacts");
  await worker.see("Contacts");
  const tiles = worker.page.locator(".list-paragraph-line-up");
  expect(await tiles.first().textContent()).toBe("Samuel Achterberg");

  await worker.tap(worker.page.locator("#header a").last());
  expect(await tiles.count()).toBe(0);
  // The piece spans the space between the names and differs in case: "EL O" has to hit "el O" in
  // Daniel Okafor.
  await worker.page.locator("#header input").fill("EL O");
  await worker.see("el O");
  // The sets ignore repeated tiles, so only the names found matter and not how often each is
  // listed.
  expect(new Set(await tiles.allTextContents())).toEqual(new Set(["Daniel Okafor"]));

  await worker.tap(tiles.first());
  await worker.see("01632 960101");
  await worker.press(".icon-videocam-black");
  // Gives undefined until the phone has recorded a call, which the poll below simply retries.
  const opened = async () => (await worker.phoneCalls("browser.open _system"))[0]?.with;
  await expect.poll(opened).toBe("https://teams.microsoft.com/l/chat/0/0?users=%3Cdaniel.okafor@example.org%3E");
});

test("a desktop browser tells that only a phone calls", async () => {
  const worker = await openWorker();
  await worker.logIn();
  await worker.goTo("/contacts");
  await worker.press("Samuel Achterberg");
  await worker.press(".icon-call-black");
  await worker.see("This feature is not available in this demonstration interface.");
  await worker.press("OK");
});
