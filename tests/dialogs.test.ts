/*
 * Exercises dialogs, menus, pickers and filters on the harness's gallery pages, apart from the
 * rest of the app. The pages write what a component reports into elements such as output, #values,
 * #note and #order, and the tests read it back from there. Where something must stay open, a test
 * lets popupTime pass before it goes on, so that a wrong closing would have had time to show.
 */
import { expect, test } from "vitest";
import { openGallery, type Worker } from "./harness";

const pressBeside = (worker: Worker) => worker.page.touchscreen.tap(380, 800);
/**
 * Without a bounding box the result is NaN, which is never less than a number, so a missing button
 * fails the comparison instead of passing it.
 */
const left = async (worker: Worker, text: string) => (await worker.find(text).boundingBox())?.x ?? Number.NaN;

test("dialogs report their own buttons only, and in time", async () => {
  const worker = await openGallery("dialogs");
  const reports = () => worker.page.locator("output").innerText();

  await worker.press("#open-confirm");
  await worker.see("Cancel");
  // A tap beside must not close this dialog: its buttons are still measured and pressed
  // afterwards.
  await pressBeside(worker);
  await worker.popupTime();
  expect(await left(worker, "Cancel")).toBeLessThan(await left(worker, "Yes"));
  await worker.press("Yes");
  // A second button is pressed after Yes has already answered. The output read below is still just
  // "yes", so this press must not report anything.
  await worker.press("Cancel");
  await worker.isGone("Cancel");

  await worker.press("#open-popup");
  await worker.see("Warning");
  await pressBeside(worker);
  await worker.isGone("Warning");
  // The alert has been closed by a tap beside it, and that has added nothing to the output either.
  expect(await reports()).toBe("yes");
  await worker.press("#open-popup");
  await worker.press("OK");
  await worker.isGone("Warning");

  await worker.press("#open-customPopup");
  expect(await left(worker, "Cancel")).toBeLessThan(await left(worker, "Send"));
  await worker.press("Cancel");
  await worker.isGone("Send");
  expect(await reports()).toBe("yes, alert of this screen closed");
});

test("what the screen holds open goes with the screen's own record of it", async () => {
  const worker = await openGallery("dialogs");
  // The second round shows that the first closing left nothing behind that keeps the dialog from
  // opening again.
  for (const _ of ["first", "again"]) {
    await worker.press("#busy");
    await worker.see("Search...");
    await worker.isGone("Search...");
  }
  await worker.press("#refuse");
  await worker.see("Validation refused");
  await pressBeside(worker);
  await worker.popupTime();
  // OK can only be pressed if the tap beside has left the alert open.
  await worker.press("OK");
  await worker.isGone("Validation refused");
});

test("a dialog that takes the place of another takes its handle too", async () => {
  const worker = await openGallery("dialogs");
  await worker.press("#steps");
  await worker.see("Step 1");
  await worker.press("Continue");
  await worker.see("Step 2");
  await worker.isGone("Step 1");
  // Step 2 must be closable after it has replaced Step 1; a handle still tied to the first dialog
  // would leave it standing.
  await worker.press("Cancel");
  await worker.isGone("Step 2");
});

test("a menu stays until an entry closes it, and ignores disabled entries", async () => {
  const worker = await openGallery("dialogs");
  await worker.press("#menu-right");
  await worker.see("Sort by priority");
  expect(await worker.page.locator(".active-sort").innerText()).toBe("Sort by travel time");
  await worker.popupTime();
  // The entry is disabled, so the press is forced. The menu has to survive it, because the next
  // entry is pressed in the same menu.
  await worker.press("Sort by priority", { force: true });
  await worker.popupTime();
  await worker.press("Sort by distance");
  await worker.isGone("Sort by distance");

  await worker.press("#sheet");
  await worker.press("Skype");
  await worker.popupTime();
  // Unlike the menu above, the sheet stays open after an entry has been chosen, and a tap outside
  // closes it. The output names both events in that order.
  await worker.see("Skype");
  await worker.page.touchscreen.tap(200, 200);
  await worker.isGone("Skype");
  expect(await worker.page.locator("output").innerText()).toBe("video, sheet closed");
});

test("date and time fields fill the form before they are touched, and keep what is picked", async () => {
  const worker = await openGallery("popupFields");
  const { page } = worker;
  const visit = async () => JSON.parse(await page.locator("#values").innerText());
  // Months count from 0, so local(2024, 2, 5, 8) is 5 March 2024 at 08:00 local time, written as
  // an ISO string in UTC.
  const local = (...fields: [number, number, number, number?]) => new Date(...fields).toISOString();
  /** The field beside tells the day. */
  const timeOfDay = async () => new Date((await visit()).time).toTimeString().slice(0, 5);
  // The exact match keeps "5" from hitting 15 or 25, and days that may not be chosen are left out.
  const day = (name: string) =>
    page.locator(".day:not(.not-allowed) .day-num").getByText(name, { exact: true }).first();

  const untouched = await visit();
  expect(untouched).toMatchObject({ start: local(2024, 2, 5, 8), day: local(2024, 2, 5, 8) });
  expect(await timeOfDay()).toBe("17:15");
  expect(Object.keys(untouched).sort()).toEqual(["begin", "day", "end", "start", "time"]);
  // A precision of -3 allows a difference of under 500 ms, so the end lies one hour after the
  // beginning even if the two were read from the clock a moment apart.
  expect(Date.parse(untouched.end) - Date.parse(untouched.begin)).toBeCloseTo(3_600_000, -3);

  await worker.press("#day");
  await worker.tap(day("9"));
  await worker.isGone(".date-picker");
  expect(await page.locator("#day").inputValue()).toBe("Sat, Mar 09 2024");
  // Picking a day sets the value to local midnight; the 08:00 of the untouched field is gone.
  expect((await visit()).day).toBe(local(2024, 2, 9));

  await worker.press("#from");
  await day("5").waitFor();
  // Sixteen days are open to choice, from 5 (place 0) to 20 (place 15).
  expect(await page.locator(".day:not(.not-allowed)").allInnerTexts()).toEqual(
    Array.from({ length: 16 }, (_, place) => `${place + 5}`),
  );
  await worker.tap(day("20"));
  await worker.isGone(".date-picker");
  // Only #from was picked, yet #until has to show the same 20 March.
  expect(await page.locator("#until").inputValue()).toBe("Wed, Mar 20 2024");

  // Only the minutes change: the afternoon must stay.
  await worker.press(".time-beside-date .icon.link");
  await worker.press("15");
  await worker.popupTime();
  await worker.press("30");
  await worker.isGone(".mtp-wrapper");
  expect(await timeOfDay()).toBe("17:30");
  const time = page.locator(".time-beside-date input");
  expect(await time.inputValue()).toBe("5:30PM");

  // A typed time counts at once, what is no time never.
  await time.fill("2:10PM");
  expect(await timeOfDay()).toBe("14:10");
  await time.press("Enter");
  await time.fill("3:1");
  expect(await timeOfDay()).toBe("14:10");
  // This is a valid time, but Escape drops it: the form and the field return to 2:10PM, which
  // Enter had confirmed. The blur then checks that leaving the field doesn't bring 4:00AM back.
  await time.fill("4:00AM");
  await time.press("Escape");
  await time.blur();
  expect(await timeOfDay()).toBe("14:10");
  expect(await time.inputValue()).toBe("2:10PM");
});

test("the list of an appointment's types opens with the chosen ones, and only OK changes them", async () => {
  const worker = await openGallery("popupFields");
  const { page } = worker;
  // Before the first OK the form holds no types, so the result is undefined rather than an empty
  // list.
  const types = async () =>
    JSON.parse(await page.locator("#values").innerText()).types?.map(({ id }: { id: string }) => id);
  // Opens the list, presses the given entries in turn, closes it with the given button and returns
  // the ids in the form together with the field's text.
  const choose = async (button: string, ...ticks: string[]) => {
    await worker.press("#types");
    for (const tick of ticks) await worker.press(tick);
    await worker.press(button);
    await worker.isGone("Heating");
    return [await types(), await page.locator("#types").inputValue()];
  };
  expect(await choose("Cancel", "Heating: Repair")).toEqual([undefined, ""]);
  // Pressing Heating: Repair twice ticks and unticks it, which leaves only Water: Repair with id
  // 10.
  expect(await choose("OK", "Heating: Repair", "Water: Repair", "Heating: Repair")).toEqual([["10"], "Water: Repair"]);
  expect(await choose("Cancel", "Water: Repair", "Air: Repair")).toEqual([["10"], "Water: Repair"]);
  // The list opens with id 10 still ticked, as the cancelled changes were dropped, so one press
  // adds 20 behind it.
  expect(await choose("OK", "Air: Repair")).toEqual([["10", "20"], "Water: Repair;Air: Repair"]);
});

test("filters report what is ticked, in the order of ticking, and keep an abandoned choice", async () => {
  const worker = await openGallery("choices");
  const confirm = async () => {
    await worker.press("OK");
    await worker.isGone("OK");
    return JSON.parse(await worker.page.locator("#note").innerText());
  };
  const statuses = ["validated", "requested", "refused"];

  await worker.press("#some");
  await worker.press("Holiday");
  await worker.press("Holiday");
  // Holiday was ticked from the start. The first press takes it out and the second adds it at the
  // end, so "0" now stands behind "2".
  expect(await confirm()).toEqual([["2", "0"], statuses]);
  await worker.press("#some");
  await worker.press("Refused");
  await worker.press("Cancel");
  await worker.isGone("Refused");
  await worker.press("#some");
  // Cancel reported nothing, but the dialog kept the unticked Refused, so this OK reports only the
  // first two statuses.
  expect(await confirm()).toEqual([["2", "0"], statuses.slice(0, 2)]);

  await worker.press("#everything");
  // Pressed by force while See all is on, this must not count. Once See all is off, a single press
  // takes Holiday out and leaves "1" and "2".
  await worker.press("Holiday", { force: true });
  await worker.press("See all");
  await worker.press("Holiday");
  expect(await confirm()).toEqual([["1", "2"], statuses]);

  await worker.press("#sort");
  expect(await confirm()).toEqual([null]);
});

test("appointments around take the order that the worker chooses, in the owner's list too", async () => {
  const worker = await openGallery("choices");
  const order = () => worker.page.locator("#order").innerText();
  await worker.press("#own-list");
  expect(await order()).toBe("near between far");
  await worker.popupTime();
  await worker.press(".header-popup-tool");
  await worker.popupTime();
  await worker.press("Sort by travel time");
  await worker.isGone("Sort by travel time");
  // The choice in the popup has to reorder the list that the page itself shows in #order, from
  // near-first to far-first.
  expect(await order()).toBe("far between near");
  await worker.press("Cancel");
  await worker.isGone("Cancel");
});

test("a press beside a menu does nothing but close it", async () => {
  const worker = await openGallery("dialogs");
  await worker.press("#menu-left");
  await worker.see("Sort by distance");
  await worker.press("#steps");
  await worker.isGone("Sort by distance");
  // The press on #steps only closed the menu. The same press then opens Step 1, which shows that
  // the button does work once no menu is open.
  expect(await worker.page.getByText("Step 1").count()).toBe(0);
  await worker.press("#steps");
  await worker.see("Step 1");
});

test("Escape closes the calendar of a dialog, and the dialog only after it", async () => {
  const worker = await openGallery("dialogs");
  await worker.press("#steps");
  await worker.press("#step-day");
  await worker.see(".date-picker");
  await worker.page.keyboard.press("Escape");
  await worker.isGone(".date-picker");
  await worker.see("Step 1");
  await worker.page.keyboard.press("Escape");
  await worker.isGone("Step 1");
});

test("the mark of private life leaves the screen under it in use", async () => {
  const worker = await openGallery("dialogs");
  await worker.press("#private");
  const mark = (await worker.find(".circular-popup-box").boundingBox())!;
  const middle = [mark.x + mark.width / 2, mark.y + mark.height / 2] as const;
  // Runs in the page and asks which element a touch at that point would reach. At the middle of
  // the mark it must be something outside the portal.
  const isMark = (point: readonly [number, number]) => !!document.elementFromPoint(...point)?.closest(".portal");
  expect(await worker.page.evaluate(isMark, middle)).toBe(false);
});

test("the phone's keyboard leaves the buttons of a dialog in view", async () => {
  const worker = await openGallery("dialogs");
  await worker.press("#open-confirm");
  await worker.see("Yes");
  await worker.popupTime();
  // Shrinking the viewport to a height of 320 plays the part of the keyboard.
  await worker.page.setViewportSize({ width: 390, height: 320 });
  const end = async () => {
    const { y, height } = (await worker.find("Yes").boundingBox())!;
    return y + height;
  };
  // The lower edge of Yes must end above 320: y 260 and height 44 give 304 and pass. It is polled
  // because the dialog may need a moment to move.
  await expect.poll(end).toBeLessThan(320);
});
