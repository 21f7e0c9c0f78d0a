/*
 * Fills in the report of a started appointment as a worker would and checks what is shown and what
 * is sent at the end. The reports come from the sample day and are put into a mission named A-1,
 * which the server's office also holds, so a test can change it there while the worker is busy.
 * Entered values have to survive tabs, summary and restart until the end button sends them, and
 * sentReport reads them from that request.
 */
import { expect, test } from "vitest";
import { mission, sampleDay } from "../stand-in/sample-day";
import { openAppointment, type Worker } from "./harness";

interface Report {
  dataItem: { id: string; value: unknown }[];
  detailSet: { kind: string; items: { id: string; deleteAction?: boolean; values: unknown[] }[] }[];
}

/**
 * One sample day is built for the whole file; reportOf hands out its data objects themselves, not
 * copies.
 */
const day = sampleDay().planning;
const reportOf = (id: string) => day.find((appointment) => appointment.id === id)?.data as Report;

/** A worker in front of the report of a started appointment. */
const openReport = (data: Report, configuration?: Record<string, unknown>) =>
  openAppointment(mission("A-1", 0, [0, "09:00", "10:00"], "STARTED", { data }), { configuration });

/** The row of a table that holds this text. */
const rowOf = ({ page }: Worker, text: string) => page.locator(".detail-table tbody > tr", { hasText: text });

const end = (worker: Worker) => worker.press(".task-navbar-end-btn");

async function sentReport({ server }: Worker) {
  const [{ event }] = await server.received("updateEvent");
  return event as { data: Report; achievement: object; otherAttachments?: object[] };
}

test("a table shows all of its rows and columns, however the phone is held", async () => {
  const worker = await openReport({
    dataItem: [],
    detailSet: [...reportOf("A-1002").detailSet, ...reportOf("A-1003").detailSet],
  });
  const { page } = worker;
  await worker.see("Gymnasium");
  for (const [width, height] of [
    [844, 390],
    [320, 568],
    [1024, 768],
  ]) {
    await page.setViewportSize({ width, height });
    // A table counts as hidden when its area could still be scrolled or when a body cell reaches
    // past the parent's top, left or right edge. The right edge has one pixel of tolerance. A cell
    // that is not rendered has no client rects and is passed over.
    const hidden = () =>
      page.locator(".detail-table .scrollable").evaluateAll((areas) =>
        areas.filter((area) => {
          const { left, right, top } = area.parentElement!.getBoundingClientRect();
          const cells = [...area.querySelectorAll("tbody td")].flatMap((cell) => [...cell.getClientRects()]);
          const isCut = area.scrollHeight > area.clientHeight || area.scrollWidth > area.clientWidth;
          return isCut || cells.some((cell) => cell.top < top || cell.left < left || cell.right > right + 1);
        }),
      );
    // The layout may follow the new size with a delay, so the measurement is repeated until no
    // table is hidden.
    await expect.poll(async () => (await hidden()).length).toBe(0);
  }

  await page.setViewportSize({ width: 700, height: 900 });
  await worker.press("#Products");
  const device = page.locator(".detail-table select").first();
  // A copy of the list without width limits shows the width that its options need. With a copy of
  // 180 and a list of 150 the result is 30 missing; zero or less means that nothing is cut. The
  // copy is placed absolutely so that it does not push the row.
  const missingWidth = () =>
    device.evaluate((list: HTMLElement) => {
      const whole = list.cloneNode(true) as HTMLElement;
      Object.assign(whole.style, { position: "absolute", width: "auto", minWidth: 0 });
      list.after(whole);
      const missing = whole.offsetWidth - list.offsetWidth;
      whole.remove();
      return missing;
    });
  await expect.poll(missingWidth).toBeLessThanOrEqual(0);
});

test("what is entered outlasts the tab, a restart and a new planning, and is sent with the end", async () => {
  const worker = await openReport(reportOf("A-1002"));
  const { page, server } = worker;
  await worker.type("Other firms on site", "Fenwick");
  await worker.type("Meter reading", "4711");
  await page.getByLabel("State of the boiler").selectOption("Worn");
  await worker.type("Work done", "New seal");
  await worker.type("Left the site at", "14:30");
  await worker.type("Comments", "Come by the back door");
  // This is no time, so the field shows the last one again.
  await worker.type("Left the site at", "14:");
  await worker.press("#attrib_nextVisit");
  await worker.tap(page.locator(".date-picker .day").last());
  await worker.press(".ui-flipswitch");
  await rowOf(worker, "Hall").getByRole("spinbutton").fill("21");
  // The second half of a double tap meets the row that has moved up.
  await worker.tapTwice(rowOf(worker, "Library").locator(".cell-delete a"));
  await worker.press(".detail-add");
  const added = page.locator(".detail-table tbody > tr").last();
  await added.locator(".cell-filler input").fill("Kitchen");
  await added.getByRole("spinbutton").fill("19");

  await worker.press("#Information");
  await worker.press("#Actions");
  // The date is read back after a change of tab and kept for comparison, because the day tapped
  // depends on the month shown and is not known beforehand.
  const nextVisit = await page.locator("#attrib_nextVisit").inputValue();
  // The office changes two values: the access code, which the worker left alone, and the meter
  // reading, where 4711 was entered. After the restart the first shows the new value and the
  // second the worker's.
  const [accessCode, , meter] = (server.office.find("A-1").data as Report).dataItem;
  accessCode.value = "B 0815";
  meter.value = "1";
  server.office.hasChanged = true;
  await page.goto(server.url);
  await worker.logIn();
  await worker.goTo("/eventNewPage/A-1");
  expect(await page.getByLabel("Access code").inputValue()).toBe("B 0815");
  expect(await page.getByLabel("Meter reading").inputValue()).toBe("4711");
  expect(await page.locator("#attrib_nextVisit").inputValue()).toBe(nextVisit);

  await worker.press("#Report");
  await end(worker);
  await worker.see("Please fill mandatory fields to proceed");
  await worker.press("#Actions");
  // Filling demands exactly one match, so the Gymnasium row is the one still asked for, and the
  // deleted Library row, whose reading is empty as well, is not.
  await page.locator(".field-required-border input").fill("18");
  await worker.press("#Report");
  await end(worker);
  const { data, achievement } = await sentReport(worker);
  expect(achievement).toMatchObject({ comment: "Come by the back door" });
  expect(Object.fromEntries(data.dataItem.map(({ id, value }) => [id, value]))).toEqual({
    accessCode: "B 0815",
    contractor: "Fenwick",
    meter: "4711",
    state: "Worn",
    work: "New seal",
    nextVisit: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    left: "14:30",
    keys: true,
    serial: "",
  });
  // A deleted row is still sent, with its mark, and the second tap has not marked the row below
  // it. The first four values of each row are compared with that mark behind them.
  expect(data.detailSet[0].items.map(({ deleteAction, values }) => [...values.slice(0, 4), deleteAction])).toEqual([
    ["Hall", "21", "Open", "true", undefined],
    ["Library", "", "Half open", "", true],
    ["Gymnasium", "18", "Closed", false, undefined],
    ["Kitchen", "19", "", false, undefined],
  ]);
});

test("the tasks are done step by step, the customer rates, the worker signs, and all of it is summed up", async () => {
  const worker = await openReport(reportOf("A-1003"));
  const { page } = worker;
  await worker.press("#Report");
  await end(worker);
  await worker.see("The corresponding tasks are not yet completed.");
  await worker.press("Cancel");
  await worker.press("#Actions");
  for (const task of ["Test the alarm", "Label the valve"]) await worker.tap(rowOf(worker, task).getByRole("checkbox"));
  await worker.see("2/2");
  await worker.press(".task-step-previous");
  expect(await rowOf(worker, "Switch off the pump").getByRole("checkbox").isDisabled()).toBe(true);
  const row = (await rowOf(worker, "Switch off the pump").boundingBox())!;
  // The drag goes from the right end of the row to the left and leads forward again, to 2/2.
  await worker.drag([row.x + row.width - 4, row.y + 2], [row.x + 4, row.y + 2]);
  await worker.see("2/2");

  await worker.press("#Products");
  await page.locator(".detail-table select").first().selectOption("D-12");
  await page.locator(".detail-table select").nth(1).selectOption("Delivered to customer");

  await worker.press("#Report");
  // The summary shows the label of the chosen state, while the request carries its value,
  // DeliveryToCustomer.
  await worker.see("1 Expansion vessel - D-12 : Delivered to customer");
  await worker.see("1 Air filter - 7 : Not picked up");
  // Three of the four tasks are done, as the values sent at the end show: one of them is false,
  // which leaves 75 percent.
  await worker.see("75%");
  await worker.press("Client report");
  await worker.type("Comments", "Quick and clean");
  for (let stars = 0; stars < 4; stars++) await worker.tap(page.locator(".star-group i").last());
  await worker.press("Validate");
  await worker.press(".button-group-icon-label >> text=Client report");
  await worker.see("The client report is validated");
  await worker.press("OK");

  await worker.press("Resource signature");
  await worker.drawOnPad();
  await worker.tap(page.locator(".capture-buttons a").last());
  await page.locator("#imageSign").waitFor();
  await end(worker);
  const { data, otherAttachments } = await sentReport(worker);
  expect(otherAttachments).toMatchObject([{ fileName: "WorkerSignature" }]);
  // The last value of each row is taken, one list for each table in the order of the detail sets.
  expect(data.detailSet.map(({ items }) => items.map(({ values }) => values.at(-1)))).toEqual([
    ["true", "false", true, true],
    ["DeliveryToCustomer"],
    ["", ""],
  ]);
});

test("a planning that arrives while the summary is read leaves there what was entered", async () => {
  // A short synchronisation time brings the change of the office to the phone without a restart,
  // while the summary stays open.
  const worker = await openReport(reportOf("A-1002"), { synchroTimeout: 0.05 });
  const { office } = worker.server;
  await worker.type("Other firms on site", "Fenwick");
  await worker.press("#Report");
  await worker.see("Fenwick");
  (office.find("A-1").data as Report).dataItem[0].value = "B 0815";
  office.hasChanged = true;
  await worker.see("B 0815");
  expect(await worker.find("Fenwick").isVisible()).toBe(true);
});
