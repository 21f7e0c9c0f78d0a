/*
 * Drives the gallery's dropdowns by touch and keyboard and checks what the menu, the control and
 * the page's output element show. Every test starts on a freshly opened page, so the report in the
 * output holds just the changes of that test, one line for each. The helpers look the menu up anew
 * at each call, which lets them follow it through closing and reopening.
 */
import { beforeEach, expect, test } from "vitest";
import { openGallery, type Worker } from "./harness";

let worker: Worker;
beforeEach(async () => {
  worker = await openGallery("dropdowns");
});

const menu = () => worker.page.locator(".popup-box .menu");
const items = () => menu().locator(".item").allInnerTexts();
const highlighted = () => menu().locator(".selected").innerText();
/**
 * Waits for the menu to leave the page and fails by timeout; it does not answer true or false.
 */
const isClosed = () => menu().waitFor({ state: "detached" });
const report = () => worker.page.locator("output").innerText();
const key = (name: string) => worker.page.keyboard.press(name);

test("a search narrows the menu, Enter picks, and the cross clears", async () => {
  await worker.press("#listboxone");
  await worker.see("Toulon");
  await worker.page.keyboard.type("pA");
  expect(await items()).toEqual(["Paris", "Pau"]);
  // The search ignores case and leaves the highlight on Paris, so one step down reaches Pau.
  await key("ArrowDown");
  await key("Enter");
  await isClosed();
  expect(await worker.find("#listboxone").innerText()).toBe("Pau");
  await worker.press("#listboxone .delete");
  await worker.see("Choose a town");
  expect(await menu().count()).toBe(0);
  expect(await report()).toBe('"Pau"\nnull');
});

test("several choices: a pick adds or removes, and a fixed one has no cross", async () => {
  await worker.press("#listboxseveral input");
  await worker.page.keyboard.type("ON");
  expect(await items()).toEqual(["Lyon", "Toulon"]);
  await worker.press("Lyon");
  await worker.see("Brest");
  // Nice also stands as a label on the control, so the tap is confined to the menu. It was chosen
  // already: this pick takes it out, which gives the second line of the report.
  await worker.tap(menu().getByText("Nice"));
  await key("Escape");
  await isClosed();
  expect(await worker.page.locator("#listboxseveral .label").allInnerTexts()).toEqual(["Pau", "Lyon"]);
  expect(await worker.page.locator("#listboxseveral .label .delete:visible").count()).toBe(1);
  expect(await report()).toBe('["Pau","Nice","Lyon"]\n["Pau","Lyon"]');
});

test("keys move the highlight around the ends of the list and into view", async () => {
  await worker.page.locator("#listboxplain").focus();
  await worker.see("Brest");
  await key("ArrowUp");
  expect(await highlighted()).toBe("Toulon");
  await expect.poll(() => menu().evaluate((element) => element.scrollTop)).toBeGreaterThan(100);
  await key("ArrowDown");
  await key("End");
  expect(await highlighted()).toBe("Lille");
  await key("PageDown");
  expect(await highlighted()).toBe("Pau");
  await key("Enter");
  // A single line: the four moves before Enter changed the highlight but not the choice.
  expect(await report()).toBe('"Pau"');
});

test("a list that goes on below shows a part of its next row", async () => {
  await worker.press("#listboxplain");
  await worker.see("Brest");
  // Takes the first row that ends more than 1 px below the menu's edge and measures the hidden
  // share of it. With the edge at 300 and a row from 280 to 320, that is 20 / 40 = 0.5. If every
  // row fits, there is no such row and the evaluation throws.
  const hidden = await menu().evaluate((list) => {
    const bottom = list.getBoundingClientRect().bottom;
    const cut = [...list.children].map((row) => row.getBoundingClientRect()).find((row) => row.bottom > bottom + 1)!;
    return (cut.bottom - bottom) / cut.height;
  });
  expect(Math.abs(hidden - 0.5)).toBeLessThan(0.25);
});

test.each(["plain", "several"])(
  "a press on an open control closes it, however long the finger stays (%s)",
  async (field) => {
    const control = await worker.find(`#listbox${field}`).boundingBox();
    const finger = await worker.page.context().newCDPSession(worker.page);
    const hold = async (time: number) => {
      const touchPoints = [{ x: control!.x + control!.width - 60, y: control!.y + 20 }];
      await finger.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints });
      await worker.page.waitForTimeout(time);
      await finger.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
    };
    // Each duration opens and then closes the menu, so the next one starts from a closed control
    // again.
    for (const time of [10, 120, 250])
      for (const [name, count] of [
        ["opened", 1],
        ["closed", 0],
      ] as const) {
        await hold(time);
        await expect.poll(() => menu().count(), { message: `${name} by ${time} ms` }).toBe(count);
        // The rest of the tap must not undo it.
        await worker.popupTime();
        expect(await menu().count(), `${name} by ${time} ms`).toBe(count);
      }
  },
);

test("a form model's list of one shows as the choice", async () => {
  await worker.press("#listboxowned");
  await worker.press("Brest");
  await isClosed();
  expect(await worker.find("#listboxowned").innerText()).toBe("Brest");
  await worker.press("#listboxowned");
  expect(await menu().locator(".active").innerText()).toBe("Brest");
});

test("an action menu reports and keeps nothing", async () => {
  await worker.press("#listboxactions");
  await worker.press("Skip");
  // Pressed without opening the menu again: Skip must leave it open, and it adds no line to the
  // report.
  await worker.press("Call");
  await isClosed();
  await worker.press("#listboxactions");
  await worker.press("Help");
  await isClosed();
  expect(await worker.find("#listboxactions").innerText()).toBe("Actions");
  await worker.press("More");
  await worker.press("Metz");
  expect(await report()).toBe('"call"\nweak "help"\n"Metz"');
});
