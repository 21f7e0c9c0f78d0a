/*
 * Walks a worker through a planning of two days: moving between the days, answering for a whole
 * day at once, starting an appointment out of order and starting the phone without a network. Each
 * test opens its own worker with the shared missions, logs in and enters the agenda, then checks
 * the screen and, where it matters, the requests that reached the server.
 */
import { expect, test } from "vitest";
import { mission } from "../stand-in/sample-day";
import { openWorker, type WorkerOptions } from "./harness";

/**
 * Day 0 holds three missions, of which A-3 is already accepted, so a question about the whole day
 * counts 2. A-4 stands alone on day 1.
 */
const planning = [
  mission("A-1", 0, [0, "09:00", "10:00"], "FIXED"),
  mission("A-2", 1, [0, "11:00", "12:00"], "FIXED"),
  mission("A-3", 2, [0, "13:00", "14:00"], "ACCEPTED"),
  mission("A-4", 3, [1, "09:00", "10:00"], "FIXED"),
];

async function openPlanning(options: WorkerOptions = {}) {
  const worker = await openWorker({ phone: true, sample: { planning }, ...options });
  await worker.logIn();
  await worker.press("Agenda");
  await worker.see("Hollis Bakery");
  return worker;
}

test("the worker goes through the days of the planning", async () => {
  const worker = await openPlanning({ configuration: { planningDaysDepth: 2 } });
  const arrows = () =>
    worker.page.locator("#previous-button, #next-button").evaluateAll((all) => all.map(({ id }) => id));
  // An arrow that leads nowhere is absent from the page, so the first day has no previous button
  // and the last no next button.
  expect(await arrows()).toEqual(["next-button"]);
  await worker.press("#next-button");
  await worker.see("Castle Street Post Office");
  expect(await worker.find("#total-daily-events").innerText()).toBe("1 appointment(s)");
  expect(await arrows()).toEqual(["previous-button"]);
  await worker.find("#select-date").selectOption({ index: 0 });
  await worker.see("Hollis Bakery");
});

test.each([
  { entry: "Accept all", question: "Accept the 2 missions of this day?", accept: true, status: "Scheduled" },
  { entry: "Refuse all", question: "Refuse the 2 missions of this day?", accept: false, status: "Rejected" },
])("$entry", async ({ entry, question, accept, status }) => {
  const worker = await openPlanning();
  const { server } = worker;
  // The first request is cut off and the second goes through, which is why the loop expects a
  // failure and then the new status.
  server.disturb("eventHandling", { cut: true, times: 1 });
  for (const notice of ["Send fail", `New status of appointment: ${status}`]) {
    await worker.press(".ui-header > a");
    await worker.press(entry);
    await worker.see(question);
    await worker.press("Yes");
    await worker.see(notice);
  }
  expect(await server.received("eventHandling", 2)).toMatchObject(Array(2).fill({ ids: ["A-1", "A-2"], accept }));
  // The new statuses come with a download: one at the login, one now.
  expect(await server.received("getEvents", 2)).toMatchObject([{}, { onlyIfChanges: "false" }]);
});

test("an appointment is not started before the one ahead of it is over", async () => {
  const worker = await openPlanning({ configuration: { chronologicalMissions: true } });
  await worker.press("Mill Lane Surgery");
  await worker.press("Begin");
  await worker.see("You must have completed the previous appointment to start this one");
});

test("a phone that starts without a network shows the planning received last", async () => {
  const worker = await openPlanning();
  await worker.startOffline();
  await worker.see("You are offline: showing the last planning received");
  await worker.press("Agenda");
  await worker.press("#next-button");
  await worker.see("Castle Street Post Office");
  // The one download is that of the login before; the offline start added none.
  expect(await worker.server.received("getEvents")).toHaveLength(1);
});
