/*
 * Checks what happens when the application is left open, or started again, on a later day than the
 * one it was loaded on. The tests set the browser's clock to 16:30 on day 0, log in, and then move
 * the clock and wake the page with comeBack or startOffline. Days are numbers counted from the
 * first, and at() turns a day and a time into the text of a date. What was asked, chosen or
 * recorded before the change of day must survive it, while lists and notices of the old day must
 * go.
 */
import { expect, test } from "vitest";
import { driverDay } from "../stand-in/driver-day";
import { at, mission } from "../stand-in/sample-day";
import { openWorker, type Worker } from "./harness";

/**
 * One visit for each of three days, so the customer on the screen tells which day is shown.
 */
const planning = [
  mission("A-1", 0, [0, "17:00", "18:00"], "ACCEPTED"),
  mission("A-2", 1, [1, "09:00", "10:00"], "FIXED"),
  mission("A-3", 2, [2, "09:00", "10:00"], "FIXED"),
];

/** Logs in on an afternoon. */
async function openAfternoon(day = planning) {
  const worker = await openWorker({ phone: true, sample: { planning: day }, configuration: { planningDaysDepth: 3 } });
  // The clock must be set before the login, because the time of the first update is taken from it.
  await worker.page.clock.install({ time: at(0, "16:30") });
  await worker.logIn();
  await worker.see("Next appointment");
  return worker;
}

/** The worker turns to the application, which he has left open. */
async function comeBack({ page }: Worker, day: number, time: string) {
  // Setting the time fires no timers by itself. The event afterwards makes the page notice that it
  // is being looked at again.
  await page.clock.setSystemTime(at(day, time));
  await page.evaluate(() => document.dispatchEvent(new Event("visibilitychange")));
}

async function startOffline(worker: Worker, day: number, time: string) {
  await worker.page.clock.setSystemTime(at(day, time));
  await worker.startOffline();
}

test.each([
  { name: "left open", goOn: comeBack },
  { name: "started without a network", goOn: startOffline },
])("$name, the application shows the night's visit while it goes on, and the new day", async ({ goOn }) => {
  // This visit runs past midnight. It is still the next one at 03:59, but over at 10:00, when only
  // the visit of the new day is left.
  const night = { start: at(0, "22:00"), end: at(1, "06:00") };
  const worker = await openAfternoon([
    ...planning,
    mission("A-4", 3, [0, "22:00", "23:00"], "ACCEPTED", { ...night, slots: [night] }),
  ]);
  const next = () => worker.find(".home-next").innerText();
  await goOn(worker, 1, "03:59");
  await worker.see("2 appointment(s)");
  expect(await next()).toContain("Castle Street Post Office");
  await goOn(worker, 1, "10:00");
  await worker.see("1 appointment(s)");
  expect(await next()).toContain("Greenfield Primary School");
  await worker.see("Not updated since yesterday at 16:30");
  // Waits for the notice, so the notification has gone out before the clock moves on.
  const startDay = async () => {
    await worker.press("Others");
    await worker.press("Start of day");
    await worker.press("Confirm");
    await worker.see("Your notification has been sent");
  };
  await startDay();
  await goOn(worker, 3, "08:00");
  await worker.isGone("Next appointment");
  // The notice of the first start of day has to be gone, or the second startDay would take it for
  // its own.
  await worker.isGone("Your notification has been sent");
  await startDay();
  // Thirteen characters reach as far as the hour, as the clock runs on during the test. Day 1 is
  // linked to its visit A-2, while day 3 has none to link to.
  expect(await worker.server.received("setAgendaMarker")).toMatchObject([
    { date: expect.stringContaining(at(1, "10:00").slice(0, 13)), missionLinkedId: "A-2" },
    { date: expect.stringContaining(at(3, "08:00").slice(0, 13)), missionLinkedId: "" },
  ]);
});

test("the agenda turns with the day, but neither a question nor the day that was chosen since", async () => {
  const worker = await openAfternoon();
  const { server } = worker;
  await worker.press("Agenda");
  await worker.press("#next-button");
  await worker.press("#next-button");
  await worker.see("Mill Lane Surgery");
  // The question is opened for day 2 and answered after the agenda has turned to day 1. The answer
  // must still concern A-3.
  await worker.press(".ui-header > a");
  await worker.press("Accept all");
  await comeBack(worker, 1, "08:00");
  await worker.see("Greenfield Primary School");
  await worker.press("Yes");
  expect(await server.received("eventHandling")).toMatchObject([{ ids: ["A-3"] }]);
  const [, refresh] = await server.received("getEvents", 2);
  // The refresh reaches back to 16:30 of the login, and ahead by the configured depth of 3 days:
  // from day 1 to the last second of day 4.
  expect([refresh.startDate, refresh.endDate]).toEqual([
    expect.stringContaining(at(0, "16:30").slice(0, 16)),
    at(4, "23:59").replace(/00$/, "59"),
  ]);

  await worker.press("#previous-button");
  await worker.see("Hollis Bakery");
  // Two steps from day 0 lead to day 2, a day other than today. The refresh and the new login must
  // leave that choice alone.
  await worker.press("#next-button");
  await worker.press("#next-button");
  server.loseSession();
  await worker.tap(worker.page.getByLabel("Refresh"));
  await server.received("openSession", 2);
  await worker.see("Mill Lane Surgery");
  await worker.see("Updated today at 08:00");
  // The day that was chosen is today by now.
  await comeBack(worker, 2, "07:59");
  await worker.see("Not updated since yesterday at 08:00");
});

test("the open list of scans is that of the new day, once the worker has answered what he was asked", async () => {
  const worker = await openAfternoon(driverDay());
  const scan = async () => {
    // The code waits in the fake phone until the scan button is pressed.
    await worker.page.evaluate(() => void fakePhone.codes.push("PX-7001"));
    await worker.press("#scan-barcode_scan");
  };
  await worker.goTo("/scans");
  await scan();
  await worker.see("PX-7001");
  await worker.press("#DeliveryToCustomer");
  await scan();
  await worker.see("Proceed");
  // The new day begins while the question is open. The scan behind it is saved only after Proceed,
  // so the list must keep the parcel until then.
  await comeBack(worker, 1, "04:00");
  await worker.press("Proceed");
  await worker.see("PX-7001");
  // The first update is the pickup, the second the delivery that was confirmed after the change of
  // day.
  expect(JSON.stringify((await worker.server.received("updateEvent", 2))[1])).toContain("DeliveryToCustomer");
  await comeBack(worker, 2, "08:00");
  await worker.isGone("PX-7001");
});

test("a visit whose end was forgotten stops nothing on the next morning", async () => {
  const day = [
    mission("A-1", 0, [0, "16:00", "17:00"], "ACCEPTED"),
    mission("A-2", 1, [1, "09:00", "10:00"], "ACCEPTED"),
  ];
  const worker = await openAfternoon(day);
  // Begins a visit from the agenda. The second call runs while A-1 is still started, which must
  // not block A-2.
  const begin = async (customer: string) => {
    await worker.press(customer);
    await worker.press("Begin");
    await worker.see("New status of appointment: Started");
  };
  await worker.press("Agenda");
  await begin("Hollis Bakery");
  await worker.press(".icon-back-white");
  await comeBack(worker, 1, "08:00");
  await begin("Greenfield Primary School");
});

test("two days without a network reach the office as the worker made them", async () => {
  // One appointment with two days, each with a start and an end of its own. The page's key puts
  // the number of the day before the id, as in "1-A-1".
  const slots = [0, 1].map((day) => ({ start: at(day, "17:00"), end: at(day, "18:00") }));
  const worker = await openAfternoon([
    mission("A-1", 0, [0, "17:00", "18:00"], "ACCEPTED", { slots, end: slots[1].end }),
  ]);
  const { page, server } = worker;
  const begin = async (key: string) => {
    await worker.goTo(`/eventNewPage/${key}`);
    await worker.press("Begin");
    await worker.see("Proceed");
  };
  await begin("0-A-1");
  await server.received("updateEvent");
  // The office tells the start with every day of the appointment.
  await worker.goTo("/planning");
  await worker.tap(page.getByLabel("Refresh"));
  // The refresh must be through before the network goes, so that the application holds the
  // office's version of the started appointment.
  await server.received("getEvents", 2);
  await server.loseNetwork();
  await worker.goTo("/eventNewPage/0-A-1");
  await worker.type("Comments", "New seal");
  await worker.press("#Report");
  await worker.press("Done");
  await worker.see("Waiting for a network connection...");
  // The report of day 0 is still waiting to be sent when day 1 is begun, so two changes to the
  // same appointment stand in line.
  await comeBack(worker, 1, "16:50");
  await begin("1-A-1");
  await server.findNetwork();
  await worker.startAgain();
  const sent = (await server.received("updateEvent", 3)).map(({ event }) => event as Record<string, object>);
  // Ten characters are the date alone. The finish of day 0 must keep the start of day 0, although
  // it is sent after day 1 has begun.
  const [first, second] = slots.map(({ start }) => ({
    startAchievedDate: expect.stringContaining(start.slice(0, 10)),
  }));
  expect(sent).toMatchObject([
    { status: "STARTED", achievement: first },
    { status: "FINISHED", achievement: { ...first, comment: "New seal" } },
    { status: "STARTED", achievement: second },
  ]);
});
