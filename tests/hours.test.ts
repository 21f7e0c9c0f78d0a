/*
 * Declares, corrects and resets work days, and lists and requests absences, starting from the menu
 * of the home screen. Some tests cut the network, drop the session or hold back an answer, so that
 * they can act while a request is under way. They then look at the requests that the server
 * received: a failed attempt may be repeated, but a second tap during a pending request must not
 * send another.
 */
import { expect, test } from "vitest";
import { openWorker, type WorkerOptions } from "./harness";

/**
 * Logs in on a fake phone, opens the menu panel and goes to the entry; the worker comes back with
 * choose, which sets a select by its value or label.
 */
async function openMenuEntry(entry: string, options: WorkerOptions = {}) {
  const worker = await openWorker({ phone: true, ...options });
  await worker.logIn();
  await worker.press("#menuPanel-home");
  await worker.press(entry);
  const choose = (select: string, value: string) => worker.page.locator(select).selectOption(value);
  return Object.assign(worker, { choose });
}

test("a work day is declared once the network is back", async () => {
  const worker = await openMenuEntry("Hours");
  await worker.press(".btn-circle");
  await worker.choose("#startHour_am", "06:15");
  await worker.press(".label-delete-new-day");
  await worker.server.loseNetwork();
  await worker.press("Save");
  await worker.see("The new working day cannot be sent to the server");
  await worker.server.findNetwork();
  worker.server.loseSession();
  await worker.press("Save");
  await worker.see("The new working day has been sent to the server");
  // The attempt without network never reached the server. The first request here met the lost
  // session, the second is its repeat.
  const [, added] = await worker.server.received("addWorkDay", 2);
  // The list must hold exactly one interval, as toMatchObject also compares the length of arrays.
  expect(added.workDay).toMatchObject({
    isWorked: true,
    timeOfDayIntervals: [{ start: { hourOfDay: "06", minuteOfHour: "15" }, end: { hourOfDay: "12" } }],
  });
  await worker.see("06:15 - 12:00");
});

test("a work day is corrected, and reset", async () => {
  const worker = await openMenuEntry("Hours");
  const days = worker.page.locator(".hoursPage-li");
  await worker.tap(days.nth(1));
  // A quarter of an hour is the step of what is on offer, but not of what the office may have written.
  expect(await worker.page.locator("#endHour_AM").inputValue()).toBe("12:10");
  await worker.choose("#endHour_PM", "18:45");
  worker.server.disturb("addWorkDay", { code: 12, times: 1 });
  await worker.press("#saveDetails-workingDay");
  await worker.see("The new working day cannot be sent to the server");
  await worker.isGone("The new working day cannot be sent to the server");
  let answer = () => {};
  // Makes a new held answer each time and points answer at its resolver. Release one before making
  // the next, or the earlier request stays unanswered.
  const answered = () => new Promise<void>((resolve) => (answer = resolve));
  worker.server.disturb("addWorkDay", { wait: answered() });
  // No loader tells that the first tap has done it.
  await worker.press("#saveDetails-workingDay");
  await worker.press("#saveDetails-workingDay");
  answer();
  await worker.isAt("/hours");
  // One refused and one held: the second tap sent nothing.
  expect(await worker.server.received("addWorkDay")).toHaveLength(2);
  const corrected = days.filter({ hasText: "18:45" });
  await corrected.waitFor();

  // The worker leaves before the answer: the list is loaded anew, and nothing takes another step back.
  worker.server.disturb("reinitWorkDay", { wait: answered() });
  await worker.tap(days.nth(1));
  await worker.press("#delete-workingDay");
  await worker.see("Uploading data...");
  await worker.page.goBack();
  await worker.isGone("Uploading data...");
  answer();
  await corrected.waitFor({ state: "detached" });
  expect(worker.page.url()).toMatch(/#\/hours$/);
});

test("the typical week tells which days are free", async () => {
  const worker = await openMenuEntry("Hours");
  const today = new Date().getDay();
  const isFree = today === 0 || today === 6;
  await worker.press("#weekTypeHours-btn");
  // The tap turns today's entry round; the index fits because the days start with Sunday. On a
  // Wednesday, index 3, a worked day becomes free and the form shows the note once; on a Saturday
  // the free day becomes a worked one and the count is 0.
  await worker.tap(worker.page.locator(".week-day").nth(today).locator("label"));
  await worker.press(".back-button");
  await worker.press(".btn-circle");
  await worker.see("#startHour_am");
  expect(await worker.page.getByText("Activity-free day").count()).toBe(isFree ? 0 : 1);
});

test("absences are sorted and filtered", async () => {
  const worker = await openMenuEntry("Unavailabilities");
  const tiles = worker.page.locator(".unavailability-li");
  await worker.see("Leave");
  const ascending = await tiles.allInnerTexts();
  await worker.press("#listUnavailabilityPage .ui-header > a:nth-of-type(2)");
  await worker.press("Sort in descending order");
  // Sorting turns the order round within each kind but keeps training before leave: a b c, d e
  // becomes c b a, e d.
  const [training, leave] = [ascending.slice(0, 3), ascending.slice(3)];
  await expect.poll(() => tiles.allInnerTexts()).toEqual([...training.reverse(), ...leave.reverse()]);

  await worker.press("#listUnavailabilityPage .ui-header > a:nth-of-type(3)");
  await worker.press("See all");
  await worker.press("Leave");
  await worker.press("Validated");
  await worker.press("OK");
  // The count below does not wait, so the list must have been filtered first.
  await worker.isGone("Leave");
  expect(await tiles.count()).toBe(2);
});

test("an absence is asked for once the network is back", async () => {
  const worker = await openMenuEntry("Unavailabilities");
  const tiles = worker.page.locator(".unavailability-li");
  await tiles.first().waitFor();
  const count = await tiles.count();
  await worker.press(".btn-circle");
  await worker.press("Request unavailability");
  // The form has no type yet: this brings up a notice and sends no request, as the count at the
  // end shows.
  await worker.press("#btnSave-unavailability");
  await worker.press("OK");
  await worker.choose("[name='newUnavForm.unavType']", "training");
  await worker.choose("[name='newUnavForm.unavPlace']", "defaultAddress");
  const address = worker.page.locator("[name=placeUnavailability-defAddress]");
  await address.fill("6 Guildhall Yard");
  await worker.press(".ui-flipswitch");
  await worker.type("unav-note", "Second aid");
  await worker.server.loseNetwork();
  await worker.press("#btnSave-unavailability");
  await worker.see("Send fail");
  await worker.server.findNetwork();
  worker.server.loseSession();
  let answer = () => {};
  worker.server.disturb("askUnavailability", { wait: new Promise<void>((resolve) => (answer = resolve)) });
  await worker.press("#btnSave-unavailability");
  await worker.server.received("askUnavailability");
  // The worker goes back and tries again before the answer, and once more while he is told of the success.
  await worker.page.goBack();
  await worker.isGone("#unavForm");
  await worker.press(".btn-circle");
  await worker.press("Request unavailability");
  expect(await address.inputValue()).toBe("6 Guildhall Yard");
  await worker.press("#btnSave-unavailability");
  await worker.see("Uploading data...");
  answer();
  // Looks and clicks within the page in one step, since a separate press from the test could come
  // after the notice has gone. The ?. covers a button that has left already.
  await worker.page.waitForFunction(() => {
    const isTold = document.body.textContent.includes("The unavailability request has been sent to the server");
    if (isTold) document.getElementById("btnSave-unavailability")?.click();
    return isTold;
  });
  await worker.isGone("The unavailability request has been sent to the server");
  // One request that met the lost session and its repeat; neither the second form nor the click
  // during the notice added a third.
  const [, { event }, ...more] = await worker.server.received("askUnavailability", 2);
  expect(more).toEqual([]);
  expect(event).toMatchObject({
    start: expect.stringMatching(/T00:00:00$/),
    end: expect.stringMatching(/T23:59:59$/),
    description: "Second aid",
    unavailabilityTypeId: "training",
    unavailabilityStatus: "requested",
    location: { address: "6 Guildhall Yard", postCode: "QX4 2AB", city: "Aldermere", lat: "", lon: "" },
  });
  // Left before the notice has gone: the list shows the new absence all the same.
  await worker.press(".back-button");
  // Indexes start at 0, so nth(count) exists once there is one tile more than before.
  await tiles.nth(count).waitFor();
  await worker.tap(tiles.first());
  await worker.see("Second aid");
});
