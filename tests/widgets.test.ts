/*
 * Works the widgets of a gallery in a browser and checks what a user would see or could measure:
 * sizes, positions, texts and what is gone from the page. Each test opens the part of the gallery
 * that it needs and depends on no other test.
 */
import { expect, test } from "vitest";
import { openGallery } from "./harness";

test("a text area grows with its text and a slider follows the thumb", async () => {
  const { page } = await openGallery("inputs");
  const area = page.locator("#areas textarea").first();
  const height = async () => (await area.boundingBox())!.height;
  const before = await height();
  await area.fill("one\ntwo\nthree\nfour\nfive");
  expect(await height()).toBeGreaterThan(before + 40);
  await area.fill("");
  expect(await height()).toBe(before);

  const slider = page.locator("#slider input").first();
  // The mouse works in window coordinates, so the slider has to be in view before its box is
  // measured.
  await slider.scrollIntoViewIfNeeded();
  const { x, y, width } = (await slider.boundingBox())!;
  await page.mouse.move(x + width / 2, y + 24);
  await page.mouse.down();
  await page.mouse.move(x + width, y + 24, { steps: 4 });
  await page.mouse.up();
  expect(await page.locator("#right-label").textContent()).toBe("300");
});

test("a notice lies across the top until its time is over", async () => {
  const worker = await openGallery("notices");
  await worker.press("Across the top");
  const notice = worker.page.locator(".notifications.headed");
  // From 5 on the left, a width of 380 ends at 385, which leaves the same 5 on a screen 390 wide.
  expect(await notice.boundingBox()).toMatchObject({ x: 5, y: 5, width: 380 });
  await notice.waitFor({ state: "detached" });
  expect(await worker.page.locator("#closed").textContent()).toBe("1");
});

test("a notice that slides in from the side leaves the page as wide as the screen", async () => {
  const worker = await openGallery("notices");
  // Not awaited yet: the measuring has to be under way before the press, or it could miss the
  // start of the slide. It keeps the widest value of the frames until no animation is left.
  const widest = worker.page.evaluate(async () => {
    let width = 0;
    const isSliding = () => document.getAnimations().length > 0;
    while (!isSliding()) await new Promise(requestAnimationFrame);
    for (; isSliding(); await new Promise(requestAnimationFrame)) width = Math.max(width, window.innerWidth);
    return width;
  });
  await worker.press("In the list");
  expect(await widest).toBe(390);
});

test("one panel of an accordion closes as another opens", async () => {
  const worker = await openGallery("panels");
  await worker.press("Refused parcels (1)");
  await worker.see("Parcel 20377");
  await worker.isGone("Parcel 20418");
});
