/*
 * Checks that screens cope when the server's replies hold null, lack fields or carry ids of
 * another type. openWith swaps the office's answer function before the login, so the session reply
 * can be altered as well as the later ones. The tests then walk to the screens that read the
 * altered fields and look at what is shown or sent back.
 */
import { expect, test } from "vitest";
import { at, mission } from "../stand-in/sample-day";
import { openWorker, type WorkerOptions } from "./harness";

type Reply = Record<string, unknown>;

/** Logs in at a server whose replies to some operations lack or hold other things than usual. */
async function openWith(changes: Record<string, Reply>, options: WorkerOptions = {}) {
  const worker = await openWorker({ phone: true, ...options });
  const { office } = worker.server;
  // Bound and kept before the replacement below, which calls it; calling office.answer there
  // instead would recurse without end.
  const answer = office.answer.bind(office);
  // The merge is shallow: a changed key replaces its whole value, even with null or undefined,
  // while other keys keep the usual reply. An operation without changes spreads undefined, which
  // adds nothing.
  office.answer = (operation, body) => ({ ...answer(operation, body), ...changes[operation] });
  await worker.logIn();
  return worker;
}

test("the colleagues are listed without the worker, gaps in the reply and ways that are not known", async () => {
  const place = { lat: 52.2, lon: -1.6 };
  const of = (id: unknown, firstName: string, distAndTime?: object) => ({
    resource: { id, firstName },
    location: place,
    distAndTime,
  });
  // The worker's id is the number 7 here and the text "7" in the list, so the two must match
  // across types. Of four entries, null and Myself drop out; Ines and Otto stay without a usable
  // distance, hence two tiles and no NaN.
  const worker = await openWith({
    openSession: { workerId: 7 },
    getWorkersPositions: { resourceLocation: [null, of("7", "Myself"), of(8, "Ines", {}), of(9, "Otto")] },
  });
  await worker.goTo("/colleagues");
  await worker.see(".colleague-tile");
  const tiles = await worker.page.locator(".colleague-tile").allInnerTexts();
  expect(tiles.join(" ")).not.toMatch(/Myself|NaN/);
  expect(tiles).toHaveLength(2);
});

test("an answer goes to the sender also where the colleagues have numbers for ids", async () => {
  const letter = { id: "M", senderId: "7", content: "Are you there?", status: "READ", dateTime: at(0, "08:00") };
  const worker = await openWith(
    { retrieveMessage: { ingoingMessages: [letter] } },
    { configuration: { coWorkersList: [{ id: 7, firstName: "Ines", lastName: "Roth" }] } },
  );
  await worker.goTo("/newMessage/reply/M");
  await worker.see("Ines Roth");
});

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
      dataItem: [
        null,
        { id: "7", type: "text", label: "Colour", onStartHandling: "WRITABLE", possibleValues: { value: "Red" } },
      ],
      detailSet: [
        null,
        { kind: "parcel", items: [null, { id: "P", values: null }] },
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
  // all() takes the tabs present at that moment without waiting, so "Colour" has to be on the
  // screen first.
  for (const tab of await worker.page.locator(".tab-icon").all()) await worker.tap(tab);
  await worker.goTo("/event/A");
  await worker.see("#detailEventPage");
  // count() does not wait either; seeing the page beforehand keeps an early zero from passing.
  expect(await worker.page.locator(".failed-screen").count()).toBe(0);
});
