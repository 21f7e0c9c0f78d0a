import { expect, test } from "vitest";
import { mission } from "../stand-in/sample-day";
import { openWorker, type WorkerOptions } from "./harness";

type Reply = Record<string, unknown>;

/** Logs in at a server whose replies to some operations lack or hold other things than usual. */
async function openWith(changes: Record<string, Reply>, options: WorkerOptions = {}) {
  const worker = await openWorker({ phone: true, ...options });
  const { office } = worker.server;
  const answer = office.answer.bind(office);
  office.answer = (operation, body) => ({ ...answer(operation, body), ...changes[operation] });
  await worker.logIn();
  return worker;
}

test("a session without a configuration and without a name lets the worker in", async () => {
  const worker = await openWith({ openSession: { wsconfig: null, userName: null, detailSetFields: null } });
  await worker.press("#menuPanel-home");
  await worker.see("Log out");
});

test("what an appointment's record lacks keeps no screen from showing and no change from the office", async () => {
  const more = {
    attachment: null,
    contact: null,
    location: null,
    taskTypes: { taskType: { taskTypeId: "repair", taskTypeName: "Repair" } },
    data: {
      dataItem: {
        id: "7",
        type: "text",
        label: "Colour",
        onStartHandling: "WRITABLE",
        possibleValues: { value: "Red" },
      },
      detailSet: [
        { kind: "parcel", items: [{ id: "P", values: null }] },
        { items: [{ id: "R", values: ["Hall"] }] },
        { kind: "readings" },
        { kind: "supplies", items: { id: "S", values: [null, "1", null] } },
      ],
    },
  };
  const appointment = mission("A", 1, [0, "09:00", "10:00"], "FIXED", more as object);
  const worker = await openWith(
    { getSupplies: { supplies: null }, getProducts: { products: undefined } },
    { sample: { planning: [appointment] } },
  );
  await worker.goTo("/eventNewPage/A");
  await worker.press("Accept");
  expect(await worker.server.received("updateEvent")).toMatchObject([{ event: { id: "A", status: "ACCEPTED" } }]);
  await worker.press("Begin");
  await worker.see("Colour");
  for (const tab of await worker.page.locator(".tab-icon").all()) await worker.tap(tab);
  await worker.goTo("/event/A");
  await worker.see("#detailEventPage");
  expect(await worker.page.locator(".failed-screen").count()).toBe(0);
});
