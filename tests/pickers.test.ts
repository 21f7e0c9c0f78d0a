/*
 * Drives the calendar, the time fields and the clock dial of a gallery page and checks what they
 * show and report. A fresh worker is opened before each test, so no picked value carries over.
 * Taps and keys go to the page, and results come back from the output element, the dial's display
 * and the input fields. After a choice or a dismissal the tests wait for the dial to be gone
 * before they read a field.
 */
import { beforeEach, expect, test } from "vitest";
import { openGallery, type Worker } from "./harness";

let worker: Worker;
beforeEach(async () => {
  worker = await openGallery("pickers");
});

const report = () => worker.page.locator("output").innerText();
const key = (name: string) => worker.page.keyboard.press(name);
const field = (place: number) => worker.page.locator("#time-fields input").nth(place);
const openDial = (place: number) => worker.tap(worker.page.locator("#time-fields .icon.link").nth(place));
const display = () => worker.page.locator(".mtp-display").innerText();
const dialIsGone = () => worker.isGone(".mtp-wrapper");

/** Taps the dial in the direction of a minute, at a distance from its centre. */
async function tapDial(minute: number, distance: number) {
  const box = () => worker.page.locator(".mtp-clock").boundingBox();
  // The position is measured once the clock has its full height of 275, because a box taken at
  // another size would send the tap to the wrong place.
  await expect.poll(async () => (await box())?.height).toBe(275);
  const dial = (await box())!;
  // The angle runs clockwise from the top: minute 15 gives a quarter turn, so the sine is 1 and
  // the cosine 0, and the tap lands straight to the right of the centre.
  const angle = (minute / 60) * 2 * Math.PI;
  await worker.page.touchscreen.tap(
    dial.x + dial.width / 2 + distance * Math.sin(angle),
    dial.y + dial.height / 2 - distance * Math.cos(angle),
  );
}

test("the calendar reports allowed days only and keeps its month", async () => {
  const day = (name: string, place = 0) =>
    worker.page.locator("#calendar .day-num").getByText(name, { exact: true }).nth(place);
  await worker.tap(day("9"));
  await worker.tap(day("10"));
  // A single line in the output means that the tap on the 9 reported nothing.
  expect(await report()).toBe("2026-01-10 00:00:00");
  expect(await worker.page.locator("#calendar .selected").innerText()).toBe("10");
});

test("keys move the calendar's selection, over the end of a short month too", async () => {
  await worker.page.locator("#calendar .date-picker").focus();
  await key("PageDown");
  // Months count from zero in the list, so 1 is February.
  expect(await worker.page.locator("#calendar .month").inputValue()).toBe("1");
  expect(await worker.page.locator("#calendar .selected").count()).toBe(0);
  await key("ArrowUp");
  expect(await worker.page.locator("#calendar .selected").innerText()).toBe("24");
  expect(await report()).toBe("month 2026-02-01\nmonth 2026-02-01");
});

test("a tap for the hour and a tap for the minutes fill the field, once", async () => {
  await openDial(0);
  expect(await display()).toBe("7:05");
  // Towards minute 15 at a distance of 80 the dial takes the hour 15. The tap at 110 that follows
  // sets the minutes, where 32 ends up as 30.
  await tapDial(15, 80);
  await worker.page.locator(".mtp-clock__minutes").waitFor({ state: "attached" });
  await tapDial(32, 110);
  await dialIsGone();
  expect(await field(0).inputValue()).toBe("15:30");
  expect(await report()).toBe("15:30\n1899-12-31 15:30:00");
});

test("a field with markers of its own reads and writes them, and is never left empty", async () => {
  await openDial(1);
  expect(await display()).toBe("5:40PM");
  await worker.press("OK");
  await dialIsGone();
  expect(await field(1).inputValue()).toBe("5:40PM");
  // Each text is typed and left in turn. The empty one gives back 2:10pm, the text kept just
  // before it, so the order of the rows matters.
  for (const [typed, kept] of [
    ["9:15 am", "9:15 am"],
    ["2:10pm", "2:10pm"],
    ["", "2:10pm"],
  ]) {
    await field(1).fill(typed);
    await field(1).blur();
    expect(await field(1).inputValue()).toBe(kept);
  }
  await openDial(1);
  expect(await display()).toBe("2:10PM");
});

test("a text that is no time gives way to the last one that was", async () => {
  await field(0).fill("7.30");
  await key("ArrowDown");
  expect(await field(0).inputValue()).toBe("07:05");
  await field(0).fill("8:30");
  await key("ArrowDown");
  expect(await display()).toBe("8:30");
  await worker.page.touchscreen.tap(380, 20);
  await dialIsGone();
  await field(0).fill("soon");
  await field(0).blur();
  expect(await field(0).inputValue()).toBe("8:30");
  // The raw texts are reported, also those that the field then replaces.
  expect(await report()).toBe("7.30\n8:30\nsoon");
});

test("on a phone on its side the whole dial and its buttons show", async () => {
  await worker.page.setViewportSize({ width: 740, height: 360 });
  await worker.press("#open-dial");
  await expect.poll(async () => (await worker.page.locator(".popup-box").boundingBox())?.y).toBeGreaterThan(0);
  for (const part of [".mtp-display", ".mtp-clock", ".mtp-actions"]) {
    const { y, height } = (await worker.page.locator(part).boundingBox())!;
    expect(y, part).toBeGreaterThan(0);
    expect(y + height, part).toBeLessThan(360);
  }
});

test("a double click on the clock leaves the dial open", async () => {
  await worker.page.locator("#time-fields .icon.link").first().dblclick();
  await worker.popupTime();
  await worker.see(".mtp-wrapper");
});
