/*
 * Walks one appointment through the page at the route "event": begin, a refused cancel, the report
 * and the end. The updates that the server received are the measure, in number and content.
 */
import { expect, test } from "vitest";
import { mission } from "../stand-in/sample-day";
import { openAppointment } from "./harness";

test("the page without tabs leads an appointment to its end, and holds up a cancel while its report has gaps", async () => {
  // The field is hidden at first and mandatory once the visit has started, which is why Cancel is
  // refused until a value is chosen.
  const state = {
    id: "state",
    label: "State of the boiler",
    standardHandling: "HIDDEN",
    onStartHandling: "MANDATORY",
    onEndHandling: "READONLY",
    possibleValues: { value: ["Good"] },
  };
  const visit = mission("A-1", 0, [0, "09:00", "10:00"], "ACCEPTED", { data: { dataItem: [state], detailSet: [] } });
  const worker = await openAppointment(visit, { route: "event" });
  const { page, server } = worker;
  await worker.press("Begin");
  await worker.see("New status of appointment: Started");
  await worker.press("Cancel");
  await worker.see("Please fill mandatory fields to proceed");
  await page.getByLabel("State of the boiler").selectOption("Good");
  await worker.type("comment_dataItem", "Pressure raised");
  await worker.press("Done");
  await worker.see("New status of appointment: Finished");
  await worker.isAt("/planning");
  // Exactly two updates may have arrived, so the refused cancel sent nothing.
  expect(await server.received("updateEvent", 2)).toMatchObject([
    { event: { status: "STARTED" } },
    {
      event: {
        status: "FINISHED",
        achievement: { comment: "Pressure raised" },
        data: { dataItem: [{ value: "Good" }] },
      },
    },
  ]);
  await worker.goTo("/event/A-1");
  await worker.press(".task-navbar-btn-solo");
  await worker.isAt("/planning");
  // The button on the finished appointment sends one more update, the third.
  expect(await server.received("updateEvent", 3)).toHaveLength(3);
});
