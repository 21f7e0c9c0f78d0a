/*
 * Drives a real browser page through taps and keys and judges what a user would see or hear. The
 * first three tests open the gallery's "screen" section and read the header's computed colour, the
 * text in the output element and the number of filled stars. The last two log a worker in to the
 * application and go from route to route, finding controls by role and name as assistive software
 * does. Every test opens a page of its own, so they share no state.
 */
import { expect, test } from "vitest";
import { openGallery, openWorker } from "./harness";

test("the private colour comes and goes, whatever other rules do meanwhile", async () => {
  const worker = await openGallery("screen");
  const { page } = worker;
  const color = () => page.locator("#header").evaluate((header) => getComputedStyle(header).backgroundColor);
  const menu = page.locator("#header > a").last();
  const usual = await color();
  await worker.tap(menu);
  expect(await color()).toBe("rgb(28, 12, 97)");
  // Index 0 puts the new rule in front and moves the sheet's other rules up by one. Code that took
  // its own rule out by a remembered index would now delete a neighbour, so the colour and the
  // footer's margin are both checked afterwards.
  await page.evaluate(() => document.styleSheets[0].insertRule(".position-footer { margin-bottom: 2em }", 0));
  await worker.tap(menu);
  expect(await color()).toBe(usual);
  expect(await page.locator(".position-footer").evaluate((footer) => getComputedStyle(footer).marginBottom)).toBe(
    "32px",
  );
});

test("the search bar reports each change and gives the header back", async () => {
  const worker = await openGallery("screen");
  const { page } = worker;
  const address = page.url();
  const heard = () => page.locator("output").textContent();
  await worker.tap(page.locator("#header > a").nth(1));
  await page.keyboard.type("boil");
  expect(await heard()).toBe("boil");
  await page.getByRole("button", { name: "Delete" }).press("Enter");
  expect([await heard(), await page.locator(".search-input-bar").inputValue()]).toEqual(["", ""]);
  await worker.press("#header > a");
  await page.getByText("Boiler inspection").waitFor();
  // Closing the search may leave a bare "#/" at the end of the address. It is cut from both sides,
  // so that nothing but a real change of page fails here.
  expect(page.url().replace(/#\/$/, "")).toBe(address.replace(/#\/$/, ""));
});

test("a rating moves one step, whichever star is touched", async () => {
  const worker = await openGallery("screen");
  const { page } = worker;
  const stars = page.locator(".star-group i");
  const rating = () => page.locator(".star-filled").count();
  // The fifth star gives 4, not 5, and the first star then gives 3, not 1: a touch tells the
  // direction, not the value.
  await worker.tap(stars.nth(4));
  expect(await rating()).toBe(4);
  await worker.tap(stars.nth(0));
  expect(await rating()).toBe(3);
});

test("the keyboard goes through menus, tabs and the way back, which tell their names", async () => {
  const worker = await openWorker();
  await worker.logIn();
  const { page } = worker;
  const press = async (name: string, key = "Enter") => {
    await page.getByRole("button", { name, exact: true }).last().focus();
    await page.keyboard.press(key);
  };
  await worker.goTo("/planning");
  await press("Others");
  await worker.see("Accept all");
  await page.keyboard.press("Escape");
  const [{ id }] = worker.server.office.planning;
  await worker.goTo(`/eventNewPage/${id}`);
  await press("Actions", " ");
  await worker.see("#Actions.active");
  await press("Back");
  await worker.isAt("/planning");
});

test("no button or link is without a name, or without the size that its focus is drawn around", async () => {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  const { page } = worker;
  const nameless = page.getByRole("button", { name: /^$/ }).or(page.getByRole("link", { name: /^$/ }));
  const all = page.getByRole("button").or(page.getByRole("link"));
  for (const [path, shown] of [
    ["/event/A-1002", ".detail-add"],
    ["/map/A-1002", ".zoomIn"],
    ["/contact/A-1002", ".icon-call-black"],
    ["/messageList", ".message-picture"],
    ["/colleaguesMap", ".zoomIn"],
  ]) {
    await worker.goTo(path);
    // evaluateAll does not wait, and on an empty screen it would find no offenders and pass.
    // Something of the new screen must therefore show first.
    await worker.see(shown);
    expect(await nameless.evaluateAll((found) => found.map(({ outerHTML }) => outerHTML))).toEqual([]);
    const sizeless = await all.evaluateAll((found) =>
      found
        .filter((one) => {
          // An element that has left the document measures 0 by 0, which is why the size alone is
          // not enough.
          const { width, height } = one.getBoundingClientRect();
          // The screen before this one may go at any moment.
          return one.isConnected && !(width && height);
        })
        .map(({ outerHTML }) => outerHTML),
    );
    expect(sizeless).toEqual([]);
  }
});
