/*
 * Changes the slots of one appointment on the server while a worker is in the middle of something,
 * and checks that his entries, status and signature stay with the right day. The phone keeps a
 * record for each slot, and with several slots the key begins with the slot's place, as in
 * "0-A-1". An earlier slot therefore shifts the keys of those after it, which is what plan brings
 * about. Progress is read from the saved state in localStorage, and the outcome from the page or
 * from the updateEvent requests.
 */
import { expect, test } from "vitest";
import { at, mission, table } from "../stand-in/sample-day";
import { openAppointment, type Worker } from "./harness";

/**
 * A slot lasts half an hour: slot(0, "10") runs from 10:00 to 10:30 on day 0.
 */
const slot = (day: number, hour: string) => ({ start: at(day, `${hour}:00`), end: at(day, `${hour}:30`) });
const [yesterday, morning, now, tomorrow] = [slot(-1, "10"), slot(0, "08"), slot(0, "10"), slot(1, "10")];
const configuration = { synchroTimeout: 0.05 };

const records = ({ page }: Worker): Promise<{ status: string }[]> =>
  page.evaluate(() => Object.values(JSON.parse(localStorage.getItem("state") ?? "{}").events.byId));

/** Lets the office give the appointment other slots, and waits until the phone has them. */
async function plan(worker: Worker, ...slots: (typeof now)[]) {
  const { office } = worker.server;
  Object.assign(office.find("A-1"), { slots });
  office.hasChanged = true;
  // The number of records is the sign that the change has arrived. A plan with as many slots as
  // before would be taken for done at once, so each call must change the count.
  await expect.poll(() => records(worker), { timeout: 10_000 }).toHaveLength(slots.length);
}

/** Signs in the report, and leaves the pad open. */
async function drawSignature(worker: Worker, width?: number) {
  await worker.press("Client signature");
  await worker.drawOnPad(width);
}

const keepSignature = ({ page }: Worker) => page.locator(".capture-buttons a").last().tap();

test("a worker goes on with his report while the office adds slots and takes them away", async () => {
  const data = {
    dataItem: [{ id: "meter", type: "text", label: "Meter reading", onStartHandling: "WRITABLE" }],
    detailSet: [table("A-1", "readings", [["Hall"]])],
  };
  const appointment = mission("A-1", 0, [0, "10:00", "10:30"], "STARTED", { data, slots: [now] });
  const worker = await openAppointment(appointment, { configuration });
  const { page, server } = worker;
  await worker.type("Meter reading", "4711");
  await worker.type("Comments", "New seal");
  await worker.press("#Report");
  await drawSignature(worker);

  // The slot is added while the signature pad is open, and the signature is kept just after it.
  await plan(worker, now, tomorrow);
  await keepSignature(worker);
  await worker.press("#Actions");
  await page.locator(".detail-table").getByRole("spinbutton").fill("21");

  // The morning slot comes first and moves the current one from place 0 to place 1 under the
  // worker's hands. His reading must still be in the field.
  await plan(worker, morning, now, tomorrow);
  expect(await page.getByLabel("Meter reading").inputValue()).toBe("4711");
  await worker.type("Comments", "New seal and valve");

  await plan(worker, now);
  await worker.press("#Report");
  await worker.press("Done");
  // The report gathers what was entered at different times: the reading with one slot, the 21 with
  // two and the last comment with three.
  expect(await server.received("updateEvent")).toMatchObject([
    {
      event: {
        status: "FINISHED",
        slots: [now],
        achievement: { comment: "New seal and valve" },
        attachment: { signature: expect.any(String) },
        data: { dataItem: [{ value: "4711" }], detailSet: [{ items: [{ values: expect.arrayContaining(["21"]) }] }] },
      },
    },
  ]);
});

test("a start, its refusal and the way back from another page keep to the slot that they began on", async () => {
  const appointment = mission("A-1", 0, [0, "10:00", "10:30"], "ACCEPTED", { slots: [now, tomorrow] });
  const worker = await openAppointment(appointment, { configuration, key: "0-A-1" });
  const { page, server } = worker;
  const statuses = async () => (await records(worker)).map(({ status }) => status);
  await page.locator('a[href$="/site/A-1"]').tap();
  await worker.isAt("/site/A-1");
  // Yesterday's slot pushes the current one from place 0 to 1 while the worker is on the site's
  // page, so the way back must not rely on the old key.
  await plan(worker, yesterday, now, tomorrow);
  await worker.press(".icon-back-white");

  await page.evaluate(() => {
    const service = phoneBridge?.position as { getCurrentPosition(...given: unknown[]): void };
    const find = service.getCurrentPosition;
    // Holds back the search for the position until the page hears "found". This opens a gap
    // between the press on Begin and the request, in which the slots can change.
    service.getCurrentPosition = (...given) => addEventListener("found", () => find(...given), { once: true });
  });
  let refuse = () => {};
  // The promise runs its function at once, so refuse already releases the server's reply when it
  // is called below.
  const wait = new Promise<void>((resolve) => (refuse = resolve));
  server.disturb("updateEvent", { code: 100, detail: "The week is closed", wait });
  await worker.press("Begin");
  await plan(worker, slot(-2, "10"), yesterday, now, tomorrow);
  await page.evaluate(() => void dispatchEvent(new Event("found")));
  expect(await server.received("updateEvent")).toMatchObject([{ event: { status: "STARTED" } }]);
  // Two slots were put in front since the page was first opened, so the started one is now at
  // place 2.
  await expect.poll(statuses).toEqual(["ACCEPTED", "ACCEPTED", "STARTED", "ACCEPTED"]);

  // The started slot moves on to place 3 before the refusal arrives. Undoing the start at place 2
  // would leave it STARTED, and the five equal statuses at the end would not come about.
  await plan(worker, slot(-3, "10"), slot(-2, "10"), yesterday, now, tomorrow);
  refuse();
  await worker.see("The week is closed");
  await worker.press("OK");
  await expect.poll(statuses).toEqual(Array(5).fill("ACCEPTED"));
});

/** A worker in front of the report of an appointment's first day, which the customer has signed. */
async function openSignedDay() {
  const dataItem = [{ id: "meter", type: "text", label: "Meter reading", onStartHandling: "WRITABLE" }];
  const more = { data: { dataItem, detailSet: [] }, slots: [now, tomorrow] };
  const appointment = mission("A-1", 0, [0, "10:00", "10:30"], "STARTED", more);
  const worker = await openAppointment(appointment, { configuration, key: "0-A-1" });
  await worker.type("Meter reading", "4711");
  await worker.press("#Report");
  await drawSignature(worker);
  await keepSignature(worker);
  return worker;
}

test("the page of a finished day leads to the next one, which nobody has signed or rated yet", async () => {
  const worker = await openSignedDay();
  const { page, server } = worker;
  await worker.press("Done");
  await worker.isAt("/planning");
  await worker.goTo("/eventNewPage/0-A-1");
  await worker.press("#Report");
  await worker.press("Client report");
  await worker.type("client_comment", "Fine");
  await worker.press("Validate");
  await worker.press("#Actions");

  Object.assign(server.office.find("A-1"), { status: "STARTED" });
  // The finished slot goes, and the open page has to turn to tomorrow's.
  await plan(worker, tomorrow);
  await worker.see("Proceed");
  // The meter reading belongs to the appointment and goes along to the next day, unlike the
  // signature and the customer's comment.
  expect(await page.getByLabel("Meter reading").inputValue()).toBe("4711");
  await worker.press("#Report");
  await worker.see("Client signature");
  expect(await page.locator("#imageSign").count()).toBe(0);
  await worker.press("Client report");
  expect(await page.locator("#client_comment").inputValue()).toBe("");
});

test("an open pad keeps its stroke when the signature of another day comes to its slot", async () => {
  const worker = await openSignedDay();
  const { page } = worker;
  const signature = () => page.locator("#imageSign").getAttribute("src");
  const first = await signature();
  await worker.goTo("/eventNewPage/1-A-1");
  await worker.press("#Report");
  // Another width gives a stroke that differs from the first signature, so the two pictures can be
  // told apart.
  await drawSignature(worker, 100);
  // With the first slot gone, the pad's own day moves from place 1 to the front, where the signed
  // day was.
  await plan(worker, tomorrow);
  await keepSignature(worker);
  expect(await signature()).not.toBe(first);
});
