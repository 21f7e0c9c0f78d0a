/*
 * Opens, closes and drags the popups of a gallery page, rests on its tooltips, and checks where
 * they stand, what closes them and what they report. Each test gets a fresh worker; the helpers
 * measure a box, read the output element and press at a free spot near the edge. Where something
 * must not happen, a test first lets some time pass, so that a late change would be noticed.
 */
import { beforeEach, expect, test } from "vitest";
import { openGallery, type Worker } from "./harness";

let worker: Worker;
beforeEach(async () => {
  worker = await openGallery("popups");
});

const box = async (text: string) => {
  const found = await worker.find(text).boundingBox();
  // A hidden element has no box; the error names it instead of letting a later use of its position
  // fail.
  if (!found) throw new Error(`${text} is not shown`);
  return found;
};
const report = () => worker.page.locator("output").innerText();
const pressBeside = () => worker.page.touchscreen.tap(380, 400);

test("a menu opens at its button and closes on a press outside", async () => {
  await worker.press("Open menu");
  await worker.see("The menu");
  const [menu, button] = [await box(".popup-box"), await box("Open menu")];
  expect(menu.x).toBeCloseTo(button.x, 0);
  expect(menu.y).toBeCloseTo(button.y + button.height + 1, 0);
  await worker.press("The menu");
  expect(await report()).toBe("opened The menu");
  await pressBeside();
  await worker.isGone("The menu");
  expect(await report()).toBe("opened The menu, closed");

  await worker.press("Open menu");
  await worker.see("The menu");
  await worker.press("Open menu");
  await worker.popupTime();
  await worker.isGone("The menu");

  await worker.press("Open above");
  await worker.see("The low menu");
  expect((await box(".popup-box")).y).toBeLessThan((await box("Open above")).y);
  await worker.page.keyboard.press("Escape");
  await worker.isGone("The low menu");
});

test("an alert over a dimmer stays until its button is pressed", async () => {
  await worker.press("Open alert");
  await worker.see("OK");
  await pressBeside();
  // An alert closed by the press beside it would be gone after this wait, and box would throw.
  await worker.popupTime();
  const alert = await box(".popup-box");
  // The centre is that of a screen of 390 by 844.
  expect(alert.x + alert.width / 2).toBeCloseTo(195, 0);
  expect(alert.y + alert.height / 2).toBeCloseTo(422, 0);
  await worker.press("OK");
  await worker.isGone("OK");
});

test("a double tap opens a menu, and closes an alert without reaching what lies under it", async () => {
  const doubleTap = async (text: string) => {
    await worker.tapTwice(worker.find(text));
    await worker.popupTime();
  };
  await doubleTap("Open menu");
  await worker.see("The menu");
  await pressBeside();
  await worker.isGone("The menu");

  await worker.press("Open alert");
  await worker.popupTime();
  // The listener is added after the alert has opened, so the list holds the clicks of the double
  // tap alone. The array stays in the page and is read afterwards: one entry means that the second
  // tap caused no click on anything.
  const clicks = await worker.page.evaluateHandle(() => {
    const targets: string[] = [];
    document.addEventListener("click", ({ target }) => targets.push((target as Element).tagName));
    return targets;
  });
  await doubleTap("OK");
  expect(await clicks.jsonValue()).toHaveLength(1);
  await worker.isGone("OK");
});

test("a loader opened again while it leaves stays", async () => {
  await worker.press("Load twice");
  // A closing that was still under way has a second to take the loader with it. What must remain
  // is one portal, with its dimmer at the full strength of 0.6.
  await worker.page.waitForTimeout(1000);
  await worker.see("Loading");
  expect(await worker.page.locator(".portal").count()).toBe(1);
  expect(await worker.page.locator(".popup-dimmer").evaluate((dimmer) => getComputedStyle(dimmer).opacity)).toBe("0.6");
  await worker.page.keyboard.press("Escape");
  await worker.isGone("Loading");
});

test("a tap in a popup does not tap the block that declares it", async () => {
  await worker.press("Open trigger");
  await worker.press("Inner button");
  await pressBeside();
  await worker.isGone("Inner button");
  expect(await report()).not.toContain("block tapped");
});

test("a popup held by its owner only asks to be closed", async () => {
  await worker.press("Toggle");
  await worker.see("Held");
  await worker.page.keyboard.press("Escape");
  await worker.popupTime();
  await worker.see("Held");
  expect(await report()).toContain("cancelled");
  await worker.press("Toggle");
  await worker.isGone("Held");
});

test("a dragged popup stays where it is dropped, within the screen", async () => {
  const { mouse } = worker.page;
  await worker.press("Open dragged");
  await worker.see("Drag me");
  await worker.popupTime();
  const { x, y } = await box(".popup-box");
  await mouse.move(x + 5, y + 5);
  await mouse.down();
  // The pointer moves 40 to the right and far past the top, so x grows by 40 while y stops at 0.
  await mouse.move(x + 45, y - 900, { steps: 3 });
  await mouse.up();
  expect(await box(".popup-box")).toMatchObject({ x: Math.round(x + 40), y: 0 });
  await worker.page.keyboard.press("Escape");
  await worker.isGone("Drag me");
});

test("tooltips follow the pointer", async () => {
  const { mouse } = worker.page;
  await worker.find("Rest").hover();
  await worker.see("What resting shows");
  await mouse.move(380, 400);
  await worker.isGone("What resting shows");

  await worker.find("Rest").click();
  // After a click on the text the tooltip must stay away, even when the pointer goes on resting
  // there.
  await worker.page.waitForTimeout(700);
  expect(await worker.page.getByText("What resting shows").count()).toBe(0);

  await worker.find("Hold").hover();
  await mouse.down();
  // With the button held down, leaving the element does not end this tooltip; releasing does.
  await mouse.move(380, 400);
  await worker.popupTime();
  await worker.see("What holding shows");
  await mouse.up();
  await worker.isGone("What holding shows");
});
