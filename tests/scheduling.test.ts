/*
 * Requests new slots and moves existing appointments, by hand with askEvent or through proposals
 * with addEvent and commitOptimizationResult, and checks the parameters that reach the server. A
 * test opens a phone whose clock stands at 09:00, fills in a form, sends it and as a rule finds
 * the new time in the planning. The server can be told to fail, to wait or to lose the session,
 * which shows what is kept between two attempts. Counts passed to received include failed requests
 * and the download of the login.
 */
import { expect, test } from "vitest";
import { at, mission } from "../stand-in/sample-day";
import { openWorker, type Worker, type WorkerOptions } from "./harness";

const visit = mission("A-1", 2, [0, "10:30", "11:15"], "FIXED");

/** Opens the phone in the middle of a morning: the usual window of a request by hand is an hour from now. */
async function openRequest(path: string, options: WorkerOptions = {}) {
  const worker = await openWorker({ phone: true, sample: { planning: [visit] }, ...options });
  // The date stands still while timers go on, so the default times in the forms can be worked out:
  // a request by hand made now is for 09:00 to 10:00 on the next day.
  await worker.page.clock.setFixedTime(at(0, "09:00"));
  await worker.logIn();
  await worker.see("Next appointment");
  await worker.goTo(path);
  return worker;
}

async function pickType(worker: Worker, field: string, ...types: string[]) {
  await worker.press(field);
  for (const type of types) await worker.press(type);
  await worker.press("OK");
  await worker.isGone("OK");
}

/** The request was told of, the home screen asks for the planning, and the planning shows the appointment. */
async function seeInPlanning(worker: Worker, time: string) {
  await worker.see("The appointment request has been sent to the server");
  await worker.isAt("/home");
  // The first download belongs to the login. The second follows the request and brings the new
  // appointment, so the agenda is opened after it.
  await worker.server.received("getEvents", 2);
  await worker.press("Agenda");
  await worker.press("#next-button");
  await worker.see(time);
}

test("a slot at a site is asked for by hand, with what its task types need", async () => {
  const elsewhere = mission("A-2", 3, [0, "12:00", "12:45"], "FIXED");
  const worker = await openRequest("/site/A-1", { sample: { planning: [visit, elsewhere] } });
  const ask = async () => {
    await worker.press("Schedule an appointment");
    await worker.press("Request a slot");
    await worker.see("#manualMission-typeAppt");
  };
  await ask();
  await pickType(worker, "#manualMission-typeAppt", "Repair", "Site survey");
  await worker.type("manualMission-description", "Third door");
  await worker.press("Next");
  await worker.type("attrib_floors", "2");
  // The phone's back button leads to the site. What was filled in stays for this site, and for no other.
  await worker.page.goBack();
  await worker.isAt("/site/A-1");
  await worker.goTo("/manual/A-2");
  await worker.press("Next");
  await worker.isAt("/validation/site/newAppointment");
  expect(await worker.find("#attrib_floors").inputValue()).toBe("");
  await worker.goTo("/site/A-1");
  await ask();
  await worker.press("Next");
  await worker.isAt("/validation/site/newAppointment");
  expect(await worker.find("#attrib_floors").inputValue()).toBe("2");

  // The first attempt fails without a network, and the second meets a session that is gone. The
  // request still goes through, with no login by the worker in between.
  await worker.server.loseNetwork();
  await worker.press("#send-request");
  await worker.see("The appointment request could not be sent to the server");
  await worker.press("OK");
  await worker.server.findNetwork();
  worker.server.loseSession();
  await worker.press("#send-request");
  await seeInPlanning(worker, "09:00 - 10:00 (01h 00min)");

  const [lost, sent, ...more] = await worker.server.received("askEvent", 2);
  expect(more).toEqual([]);
  expect(sent.optimParams).toEqual(lost.optimParams);
  // The two task types have 60 minutes each, yet the interval is one hour, from 09:00 to 10:00:
  // the durations are not added up. The floors entered before the detour come along as a data
  // item.
  expect(sent.optimParams).toEqual({
    event: {
      id: "",
      type: "MISSION",
      taskTypes: {
        taskType: [
          { taskTypeId: "repair", taskTypeName: "Repair", defaultDuration: 60 },
          { taskTypeId: "survey", taskTypeName: "Site survey", defaultDuration: 60 },
        ],
      },
      description: "Third door",
      status: "CANDIDATE",
      customerId: visit.customerId,
      customerName: visit.customerName,
      data: { dataItem: [{ id: "floors", label: "Number of floors", value: "2" }] },
    },
    dateInterval: { start: at(1, "09:00"), end: at(1, "10:00") },
  });

  // A request that was sent clears what was kept for the site, so the floors start empty.
  await worker.goTo("/manual/A-1");
  await pickType(worker, "#manualMission-typeAppt", "Site survey");
  await worker.press("Next");
  expect(await worker.find("#attrib_floors").inputValue()).toBe("");
});

test("the same request, sent again before the first is answered, plans one appointment", async () => {
  const worker = await openRequest("/site/A-1");
  const { page, server } = worker;
  let answer = () => {};
  // The executor of a promise runs at once, so answer already holds resolve when the request
  // arrives. The server keeps the reply back until it is called.
  server.disturb("askEvent", { wait: new Promise<void>((resolve) => (answer = resolve)) });
  const ask = async (fill?: () => Promise<void>) => {
    await worker.goTo("/manual/A-1");
    await fill?.();
    await worker.press("Send");
    await worker.press("#send-request");
    await worker.see("Search...");
  };
  await ask(() => pickType(worker, "#manualMission-typeAppt", "Repair"));
  await page.goBack();
  await worker.isGone("#dataItemsValidationPage");
  // A minute later the usual window would start at 09:01. The repeated request must still be taken
  // for the first one and not plan a second appointment.
  await page.clock.setFixedTime(at(0, "09:01"));
  // No type is picked this time; the form still holds Repair.
  await ask();
  answer();
  await worker.see("The appointment request has been sent to the server");
  await worker.isAt("/home");
  expect(await server.received("askEvent")).toHaveLength(1);
});

test("the server proposes slots at a site, and the worker books one", async () => {
  const worker = await openRequest("/optim/A-1");
  // Both forms hold a task type: the one that led to the data items is the one that is sent.
  await worker.goTo("/manual/A-1");
  await pickType(worker, "#manualMission-typeAppt", "Delivery");
  await worker.goTo("/optim/A-1");
  await pickType(worker, "#optimMission-typeAppt", "Repair");
  await worker.page.locator("#optimMission-priority").selectOption("50");
  await worker.press("Send");

  worker.server.disturb("addEvent", { code: 0, times: 1 });
  await worker.press("#send-request");
  await worker.see("The appointment request could not be sent to the server");
  await worker.press("OK");
  await worker.press("#send-request");
  await worker.press("#openPopupChoice_2");
  // Each call confirms once, takes one of the two failures and opens the same proposal again. The
  // OK has to be gone first, because the message could still lie over the choice.
  const commitTwice = async () => {
    await worker.press("Confirm");
    await worker.see("Send to the server failed");
    await worker.press("OK");
    await worker.isGone("OK");
    await worker.press("#openPopupChoice_2");
  };
  worker.server.disturb("commitOptimizationResult", { code: 7, times: 2 });
  await commitTwice();
  await commitTwice();
  await worker.press("Confirm");
  await seeInPlanning(worker, "12:15 - 13:00 (45 min)");

  const [, asked] = await worker.server.received("addEvent", 2);
  // The search runs from the next day at 00:00 to the end of day 16, and the replacement turns
  // 23:59:00 into 23:59:59. Repair brings no data items, so the list is empty, and the Delivery of
  // the other form does not appear.
  expect(asked.optimParams).toMatchObject({
    event: { taskTypes: { taskType: [{ taskTypeId: "repair" }] }, priority: "50", data: { dataItem: [] } },
    dateInterval: { start: at(1, "00:00"), end: at(16, "23:59").replace(/00$/, "59") },
  });
});

test("an appointment of the planning is moved by hand, in the bounds that it has", async () => {
  const taskTypes = ["Yearly inspection with a report for the insurer and the landlord", "Repair"].map((name) => ({
    taskTypeId: name,
    taskTypeName: name,
  }));
  const bounded = {
    ...visit,
    taskTypes: { taskType: taskTypes },
    dateMinStart: at(1, "08:00"),
    dateMaxEnd: at(1, "17:00"),
    dailyStartTimeMin: "07:30",
  };
  const worker = await openRequest("/eventNewPage/A-1", {
    sample: { planning: [bounded] },
    configuration: { timeFormat: "H_12" },
  });
  await worker.page.setViewportSize({ width: 320, height: 568 });
  await worker.press(".plan-icon-right");
  await worker.press("Reactivate this appointment");
  worker.server.disturb("askEvent", { code: 12, times: 1 });
  const start = worker.page.locator(".time-beside-date input").first();
  await start.fill("10:45AM");
  // Scrollable size less visible size is zero in both directions when no text is cut.
  for (const whole of [start, worker.page.locator(".moved-task-types")])
    expect(
      await whole.evaluate((part) => [part.scrollWidth - part.clientWidth, part.scrollHeight - part.clientHeight]),
    ).toEqual([0, 0]);
  await worker.press("#btn-rescheduleManual");
  await worker.see("The appointment request could not be sent to the server");
  await worker.press("OK");
  await worker.press("#btn-rescheduleManual");
  await seeInPlanning(worker, "10:45 AM - 11:45 AM (01h 00min)");
  const [, sent] = await worker.server.received("askEvent", 2);
  // The chosen start is sent as 10:45, but the end is the latest end of the appointment, 17:00,
  // and not the 11:45 that the planning shows. The daily start goes along twice, in the event and
  // in the interval of the day.
  expect(sent.optimParams).toMatchObject({
    event: { id: "A-1", description: visit.description, dailyStartTimeMin: "07:30" },
    dateInterval: { start: at(1, "10:45"), end: at(1, "17:00") },
    timeOfDayInterval: { start: "07:30", end: "" },
  });
});

test("an appointment is moved to a proposed slot; what was left with the back button is not told elsewhere", async () => {
  const worker = await openRequest("/eventNewPage/A-1");
  await worker.goTo("/reOptim/A-1");
  let answer = () => {};
  // The first answer is held back and arrives after the page was left; the next request for
  // proposals is not delayed.
  worker.server.disturb("addEvent", { wait: new Promise<void>((resolve) => (answer = resolve)), times: 1 });
  await worker.press("#btn-rescheduleOptim");
  await worker.see("Search...");
  await worker.page.goBack();
  await worker.isGone("#newReOptimizedMissionPage");
  answer();
  await worker.goTo("/reOptim/A-1");
  await worker.see("#optimMission-priority");
  // The late answer must not open its proposals here, so the form with its priority is what shows.
  expect(await worker.page.locator("#optimMission-priority").last().inputValue()).toBe("25");
  await worker.press("#btn-rescheduleOptim");
  await worker.press("#openPopupChoice_1");
  await worker.press("Confirm");
  // The success is told, but the worker does not wait for the way home.
  await worker.see("The appointment request has been sent to the server");
  await worker.page.goBack();
  await worker.isAt("/eventNewPage/A-1");
  await worker.server.received("getEvents", 2);
  await worker.goTo("/planning");
  await worker.press("#next-button");
  await worker.see("08:00 - 08:45 (45 min)");
});

/** Opens the request that a lead's screen leads to, and sends it on to the data items. */
async function askForLead(way: string, fields: string) {
  const worker = await openRequest("/leads");
  await worker.press("Dunmore Dairy");
  await worker.press("Schedule an appointment");
  await worker.press(way);
  // The prefix picks the form that the chosen way leads to: leadManualMission gives
  // #leadManualMission-typeAppt.
  await pickType(worker, `#${fields}-typeAppt`, "Repair");
  await worker.press("Send");
  await worker.press("#send-request");
  return worker;
}

const asked = { customerId: "L-3", customerName: "Dunmore Dairy" };

test("a slot with a lead is asked for by hand", async () => {
  const worker = await askForLead("Request a slot", "leadManualMission");
  await seeInPlanning(worker, "09:00 - 10:00 (01h 00min)");
  // The lists must agree in length too, so a second askEvent would fail the test.
  expect(await worker.server.received("askEvent")).toMatchObject([{ optimParams: { event: asked } }]);
});

test("a slot with a lead is chosen among proposals, for the priority that shows first", async () => {
  const worker = await askForLead("Choose an available time slot", "leadOptimMission");
  await worker.press("#openPopupChoice_3");
  await worker.press("Confirm");
  await seeInPlanning(worker, "18:15 - 19:00 (45 min)");
  // No priority was chosen, so the entry that shows first, 0, is the one sent.
  const event = { ...asked, priority: "0" };
  expect(await worker.server.received("addEvent")).toMatchObject([{ optimParams: { event } }]);
});
