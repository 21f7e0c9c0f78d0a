import { expect, test } from "vitest";
import { at, mission, table } from "../stand-in/sample-day";
import { openAppointment } from "./harness";

const slot = (day: number, hour: string) => ({ start: at(day, `${hour}:00`), end: at(day, `${hour}:30`) });
const [morning, now, tomorrow] = [slot(0, "08"), slot(0, "10"), slot(1, "10")];

test("a worker goes on with his report while the office adds slots and takes them away", async () => {
  const data = {
    dataItem: [{ id: "meter", type: "text", label: "Meter reading", onStartHandling: "WRITABLE" }],
    detailSet: [table("A-1", "readings", [["Hall"]])],
  };
  const worker = await openAppointment(mission("A-1", 0, [0, "10:00", "10:30"], "STARTED", { data, slots: [now] }), {
    configuration: { synchroTimeout: 0.05 },
  });
  const { page, server } = worker;
  const plan = async (...slots: (typeof now)[]) => {
    Object.assign(server.office.find("A-1"), { slots });
    server.office.hasChanged = true;
    const keys = () => page.evaluate(() => JSON.parse(localStorage.getItem("state") ?? "{}").events.idList);
    await expect.poll(keys, { timeout: 10_000 }).toHaveLength(slots.length);
  };
  await worker.type("Meter reading", "4711");
  await worker.type("Comments", "New seal");
  await worker.press("#Report");
  await worker.press("Client signature");
  const { x, y } = (await page.locator("canvas").boundingBox())!;
  await worker.drag([x + 40, y + 40], [x + 240, y + 160]);

  await plan(now, tomorrow);
  await page.locator(".capture-buttons a").last().tap();
  await worker.press("#Actions");
  await page.locator(".detail-table").getByRole("spinbutton").fill("21");

  await plan(morning, now, tomorrow);
  expect(await page.getByLabel("Meter reading").inputValue()).toBe("4711");
  await worker.type("Comments", "New seal and valve");

  await plan(now);
  await worker.press("#Report");
  await worker.press("Done");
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
