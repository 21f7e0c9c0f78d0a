/*
 * Takes appointments through accepting, beginning, ending, refusing and giving up, and compares
 * what the page shows, what the server received and what the phone saved. A change shows on the
 * phone before the server has answered, so several tests hold or refuse the answer and then look
 * whether the old status returns. Requests are recorded even when they are refused, which is why
 * the expected counts include failed tries. A test starts either from the sample day or from
 * appointments made with the status it needs.
 */
import { expect, test } from "vitest";
import { at, mission } from "../stand-in/sample-day";
import { openAppointment, openWorker, type Worker } from "./harness";

type Visit = Parameters<typeof mission>[4];

const visit = (status: string, more?: Visit, id = "A-1") => mission(id, 0, [0, "09:00", "10:00"], status, more);

/**
 * After 10 seconds the server hands over what it has, so a missing event shows as a short list and
 * not as an error here. The list may also be longer than asked for.
 */
const sentEvents = async ({ server }: Worker, atLeast = 1) =>
  (await server.received("updateEvent", atLeast)).map(({ event }) => event as Record<string, unknown>);

/** What the phone has saved of the records with these keys. */
const statuses = ({ page }: Worker, ...keys: string[]) =>
  page.evaluate((keys) => {
    const { byId } = JSON.parse(localStorage.getItem("state") ?? "{}").events;
    return keys.map((key) => byId[key].status);
  }, keys);

test("an appointment is accepted from the planning, begun where the worker is, and ended", async () => {
  const worker = await openWorker({ phone: true });
  const position = { lon: -1.6188, lat: 52.2037 };
  // Its id holds signs that mean something in an address.
  const customer = "Castle Street Post Office";
  await worker.logIn();
  await worker.goTo("/planning");
  await worker.press(customer);
  await worker.press("Accept");
  await worker.see(acceptedNotice);
  await worker.isAt("/planning");
  await worker.press(customer);
  await worker.press("Begin");
  await worker.see("New status of appointment: Started");
  // The number of steps between Begin and Done is left open. isVisible answers at once, without
  // waiting, so Proceed is pressed until Done shows.
  while (!(await worker.find("Done").isVisible())) await worker.press("Proceed");
  await worker.press("Done");
  await worker.see("New status of appointment: Finished");
  await worker.isAt("/planning");
  const [accepted, begun, ended] = await sentEvents(worker, 3);
  expect(accepted).toMatchObject({ id: "DEL.2041 #7", status: "ACCEPTED" });
  expect(begun).toMatchObject({ status: "STARTED", achievement: { startPosition: position } });
  expect(ended).toMatchObject({
    status: "FINISHED",
    noSignatory: true,
    achievement: { startPosition: position, endPosition: position, endAchievedDate: expect.stringMatching(/T/) },
  });
});

test.each([
  { status: "FIXED", question: "Why refuse?", sent: "REFUSED" },
  { status: "ACCEPTED", question: "Why give up?", sent: "CANCELLED" },
])("$status to $sent, with a reason", async ({ status, question, sent }) => {
  const worker = await openAppointment(visit(status));
  // The same button refuses a FIXED appointment and gives up an ACCEPTED one; only the status
  // decides which question comes.
  await worker.press(".ui-block-a");
  await worker.type(question, "No key");
  await worker.press("Confirm");
  await worker.isAt("/planning");
  expect(await sentEvents(worker)).toMatchObject([{ status: sent, achievement: { comment: "No key" } }]);
});

/**
 * Also used by the first test above: its body runs after the module has been loaded, when this
 * constant has its value.
 */
const acceptedNotice = "New status of appointment: Scheduled";

/** Leaves the notice of the new status on the screen until the page's clock goes on. */
async function acceptAndHoldTime(worker: Worker) {
  const { clock } = worker.page;
  await worker.see("Accept");
  await clock.install();
  // pauseAt can only go forward, so the time lies 500 ms ahead, to cover what passes between
  // reading the clock and pausing it.
  await clock.pauseAt(await worker.page.evaluate(() => Date.now() + 500));
  await worker.press("Accept");
  // Requests take real time, while the page's timers move only through runFor. Steps of 50 ms stop
  // soon after the notice appears, so that nearly all of its time is left.
  await expect
    .poll(async () => {
      await clock.runFor(50);
      return worker.find(acceptedNotice).isVisible();
    })
    .toBe(true);
  // The loader fades away.
  await clock.runFor(500);
}

test.each([
  { name: "is open", isCancelled: false },
  { name: "was cancelled", isCancelled: true },
])("the page stays when its notice ends and a question $name", async ({ isCancelled }) => {
  const worker = await openAppointment(visit("FIXED"));
  const { clock } = worker.page;
  await acceptAndHoldTime(worker);
  await worker.press("Abandon");
  await clock.runFor(500);
  await worker.type("Why give up?", "No key");
  if (isCancelled) await worker.press("Cancel");
  await worker.see(acceptedNotice);
  await clock.runFor(3000);
  await worker.isGone(acceptedNotice);
  // Elsewhere the end of this notice leads to the planning, which would take an open question or
  // its typed text away.
  await worker.isAt("/eventNewPage/A-1");
  expect(await worker.find("Why give up?").isVisible()).toBe(!isCancelled);
  await clock.resume();
  // A cancelled question is opened again, and nothing is typed anew: the reason from before must
  // still be in it.
  if (isCancelled) await worker.press("Abandon");
  await worker.press("Confirm");
  await worker.isAt("/planning");
  expect((await sentEvents(worker, 2))[1]).toMatchObject({ achievement: { comment: "No key" } });
});

test("the page stays when its notice ends and a menu is open", async () => {
  const worker = await openAppointment(visit("FIXED"));
  await acceptAndHoldTime(worker);
  await worker.tap(worker.page.locator(".contact-block a").last());
  await worker.page.clock.runFor(3000);
  await worker.isGone(acceptedNotice);
  await worker.see("Video call through WhatsApp");
  await worker.isAt("/eventNewPage/A-1");
});

test("a reason that was not confirmed is no comment of the next change", async () => {
  const worker = await openAppointment(visit("FIXED"));
  await worker.press("Reject");
  await worker.type("Why refuse?", "No key");
  await worker.press("Cancel");
  await worker.press("Accept");
  const [{ achievement }] = await sentEvents(worker);
  expect(achievement).not.toHaveProperty("comment");
});

test("unfinished tasks can be passed over, the order of the appointments cannot", async () => {
  const task = { id: "T-1", isActive: true, values: ["5", "Switch off the pump", "false"] };
  // It is accepted and lies after a started one, so two hurdles stand before it: its own open
  // task, which Continue passes, and the unfinished appointment, which nothing passes.
  const second = mission("A-2", 1, [0, "11:00", "12:00"], "ACCEPTED", {
    data: { dataItem: [], detailSet: [{ kind: "statusTasks", items: [task] }] },
  });
  const worker = await openWorker({ phone: true, sample: { planning: [visit("STARTED"), second] } });
  await worker.logIn();
  await worker.goTo("/planning");
  await worker.press("Greenfield Primary School");
  await worker.press("#Actions");
  await worker.press("Begin");
  await worker.see("The corresponding tasks are not yet completed.");
  await worker.press("Continue");
  await worker.see("You must have completed the previous appointment to start this one");
  await worker.press("OK");
  // Tasks that were not shown on this visit hold up nothing.
  await worker.press(".icon-back-white");
  await worker.press("Greenfield Primary School");
  await worker.press("Begin");
  await worker.see("You must have completed the previous appointment to start this one");
});

test("a refused change is taken back, be it by a press on the footer, and nothing else", async () => {
  const worker = await openAppointment(visit("ACCEPTED"));
  await worker.press("Begin");
  await worker.see("New status of appointment: Started");
  await worker.type("Comments", "Ring twice");
  // Only the next request is refused; the counter then reaches 0 and the disturbance is dropped.
  worker.server.disturb("updateEvent", { code: 100, detail: "The week is closed", times: 1 });
  await worker.press("Cancel");
  await worker.see("The week is closed");
  await worker.press("Begin");
  await worker.see("Proceed");
  await worker.isGone("The week is closed");
  expect(await worker.page.getByLabel("Comments").inputValue()).toBe("Ring twice");
  // These are the start and the refused change. The second press on Begin only took the refused
  // change back; a third event would mean that it had been sent too.
  expect(await sentEvents(worker, 2)).toHaveLength(2);
});

test("a change made without a network waits and is sent when it is back", async () => {
  const worker = await openAppointment(visit("FIXED"));
  await worker.server.loseNetwork();
  await worker.press("Accept");
  await worker.see("Waiting for a network connection...");
  await worker.see("Begin");
  await worker.server.findNetwork();
  expect(await sentEvents(worker)).toMatchObject([{ status: "ACCEPTED" }]);
});

test("a start is sent, and taken back, although the worker left before the phone had found its position", async () => {
  const worker = await openAppointment(visit("ACCEPTED"));
  await worker.page.evaluate(() => {
    // Each search for a position is held until the page hears "found", so the worker can leave
    // first.
    const service = phoneBridge?.position as { getCurrentPosition(...given: unknown[]): void };
    const find = service.getCurrentPosition;
    service.getCurrentPosition = (...given) => addEventListener("found", () => find(...given), { once: true });
  });
  let refuse = () => {};
  const wait = new Promise<void>((resolve) => (refuse = resolve));
  worker.server.disturb("updateEvent", { code: 100, detail: "The week is closed", wait });
  await worker.press("Begin");
  await worker.press(".icon-back-white");
  await worker.isAt("/planning");
  await worker.page.evaluate(() => void dispatchEvent(new Event("found")));
  // The request is recorded before its answer is held, so the sent and the saved start can both be
  // checked before refuse lets the refusal go.
  expect(await sentEvents(worker)).toMatchObject([{ status: "STARTED" }]);
  await expect.poll(() => statuses(worker, "A-1")).toEqual(["STARTED"]);
  refuse();
  await worker.see("The week is closed");
  await expect.poll(() => statuses(worker, "A-1")).toEqual(["ACCEPTED"]);
});

test("a session lost on the way is opened again", async () => {
  const worker = await openAppointment(visit("FIXED"));
  worker.server.loseSession();
  await worker.press("Accept");
  await worker.see(acceptedNotice);
  // Looked up in the office and not among the received events, since those include the try that
  // met the lost session.
  expect(worker.server.office.find("A-1")).toMatchObject({ status: "ACCEPTED" });
});

test("the slots of one day are begun together, and all are given up together", async () => {
  const slots = [
    { start: at(0, "09:00"), end: at(0, "10:00") },
    { start: at(0, "14:00"), end: at(0, "15:00") },
    { start: at(1, "09:00"), end: at(1, "10:00") },
  ];
  // The end is moved to that of the last slot, tomorrow at 10:00. The key opens the second slot,
  // as slots are counted from 0.
  const worker = await openAppointment(visit("ACCEPTED", { slots, end: slots[2].end }), { key: "1-A-1" });
  const slotStatuses = () => statuses(worker, "0-A-1", "1-A-1", "2-A-1");
  // No count is given, because two events go out, one for each slot of today, and both must be
  // refused.
  worker.server.disturb("updateEvent", { code: 100, detail: "The week is closed" });
  await worker.press("Begin");
  await worker.see("The week is closed");
  await expect.poll(slotStatuses).toEqual(["STARTED", "STARTED", "ACCEPTED"]);
  // On the open page the phone keeps the refused status until the message is closed; OK brings the
  // old one back for both slots.
  await worker.press("OK");
  await expect.poll(slotStatuses).toEqual(["ACCEPTED", "ACCEPTED", "ACCEPTED"]);

  worker.server.disturb("updateEvent");
  await worker.press("Begin");
  await expect.poll(slotStatuses).toEqual(["STARTED", "STARTED", "ACCEPTED"]);
  expect((await sentEvents(worker, 4)).slice(2)).toMatchObject([{ status: "STARTED" }, { status: "STARTED" }]);
  await worker.goTo("/eventNewPage/2-A-1");
  await worker.press("Abandon");
  await worker.press("Confirm");
  // Giving up reaches the slots of both days, while beginning stopped at the end of today.
  await expect.poll(slotStatuses).toEqual(["CANCELLED", "CANCELLED", "CANCELLED"]);
});

test("the positions of several slots are found at once, and nothing is sent before the shown slot is ended", async () => {
  const slots = [0, 1].map((slot) => ({ start: at(0, `1${slot}:00`), end: at(0, `1${slot}:30`) }));
  const achievement = { startAchievedDate: at(0, "10:02") };
  const worker = await openAppointment(visit("STARTED", { slots, achievement }), { key: "1-A-1" });
  await worker.type("Comments", "New seal");
  await worker.page.evaluate(() => {
    const service = phoneBridge?.position as { getCurrentPosition(...given: unknown[]): void };
    const find = service.getCurrentPosition;
    const waiting: (() => void)[] = [];
    // The last one asked for is found first.
    service.getCurrentPosition = (...given) => {
      // The latest search goes to the front: it is answered after 0 ms, the first one after 300
      // ms.
      waiting.unshift(() => find(...given));
      // Nothing is answered until two searches wait, so a page that asked for one position after
      // the other would hang here.
      if (waiting.length === 2) waiting.forEach((answer, place) => void setTimeout(answer, place * 300));
    };
  });
  await worker.press("#Report");
  await worker.press("Done");
  expect(await sentEvents(worker, 2)).toMatchObject([{ status: "FINISHED" }, { status: "FINISHED" }]);
  await worker.goTo("/eventNewPage/0-A-1");
  await worker.press("#Report");
  // The comment was typed on slot 1 and must have reached slot 0 as well.
  await worker.see("New seal");
});

test("a time of yesterday is corrected within yesterday, and leaves with the next send", async () => {
  const achievement = { startAchievedDate: at(-1, "09:05"), endAchievedDate: at(-1, "10:05") };
  const worker = await openAppointment(visit("FINISHED", { achievement }));
  await worker.press("#Actions");
  await worker.press(".realised-time a");
  await worker.press(".picker-field input");
  await worker.press("OK");
  await worker.press(".popup-box .header-popup-close");
  await worker.press("Resend");
  const [sent] = await sentEvents(worker);
  const { endAchievedDate, startAchievedDate } = sent.achievement as typeof achievement;
  expect(startAchievedDate).toBe(achievement.startAchievedDate);
  expect(endAchievedDate).not.toBe(achievement.endAchievedDate);
  // The first ten characters are the date, so the hour may change but not the day.
  expect(endAchievedDate.slice(0, 10)).toBe(at(-1, "10:05").slice(0, 10));
});

test("an appointment that the office takes away leaves a page with a way back", async () => {
  // Every third second.
  const worker = await openAppointment(visit("FIXED"), { configuration: { synchroTimeout: 0.05 } });
  worker.server.office.planning.pop();
  worker.server.office.hasChanged = true;
  await worker.find("Hollis Bakery").waitFor({ state: "hidden" });
  await worker.press(".icon-back-white");
  await worker.isAt("/planning");
});

test("attached pictures open on the full screen, and documents outside", async () => {
  const downloadURL = [
    "/report.pdf?v=2",
    "files/boiler-room.svg",
    "notes.odp",
    "files/clara.svg",
    "parts.example/manual.pdf",
  ];
  const worker = await openAppointment(visit("FIXED", { attachment: { downloadURL } }));
  const { page } = worker;
  for (const link of await page.locator(".attachments a").all()) await worker.tap(link);
  expect(await worker.phoneCalls("browser.open")).toMatchObject([
    { with: `${worker.server.url}report.pdf?v=2` },
    { with: "http://parts.example/manual.pdf" },
  ]);
  // Counted from 0, the pictures are at places 1 and 3, so a press on one opens a view that holds
  // the other too.
  await worker.press(".attachments [id='1']");
  await page.getByAltText("Image3").waitFor();
});
