/*
 * Follows a driver's parcels through scanning, reporting missing ones, delivery, comments and
 * photos. A scan puts a code into the fake phone and presses the scan button; the tests then look
 * at the notice on the screen and, through rowOf, at the parcel as the server holds it. Changes
 * reach the server after the screen has reacted, so most of those looks are repeated until they
 * fit. Lost networks, refused updates and denied positions are set up before the step they should
 * disturb.
 */
import { expect, test } from "vitest";
import { driverDay, parcels } from "../stand-in/driver-day";
import { at, detailSetFields, mission } from "../stand-in/sample-day";
import { openWorker, type Worker } from "./harness";

/** A driver in front of the parcels of the day. */
async function openScans(path = "/scans", shown = "#scanPage") {
  const worker = await openWorker({ phone: true, sample: { planning: driverDay() } });
  await worker.logIn();
  await worker.goTo(path);
  await worker.see(shown);
  return worker;
}

const tab = (worker: Worker, id: string) => worker.press(`#${id}`);

async function scan(worker: Worker, ...codes: string[]) {
  for (const code of codes) {
    // The code has to be in the fake phone before the button is pressed, since the press is what
    // fetches it.
    await worker.page.evaluate((code) => void fakePhone.codes.push(code), code);
    await worker.press("#scan-barcode_scan");
  }
}

/**
 * The way of confirming can be replaced, for a test that uses the keyboard instead of the button.
 */
async function typeCode(worker: Worker, code: string, confirm = () => worker.press("OK")) {
  await worker.press("#scan-keyboard_outline");
  await worker.type("manual_scan", code);
  await confirm();
}

/** What the server knows of a parcel, by column. */
function rowOf({ server }: Worker, code: string) {
  const rows = server.office.planning.flatMap(({ data }) => data?.detailSet ?? []).flatMap(({ items }) => items);
  // Searches each row for the code in whichever column it stands. A code that no row holds makes
  // the function fail instead of returning nothing.
  const row = (rows as unknown as { values: unknown[] }[]).find(({ values }) => values.includes(code))!;
  const columns = detailSetFields.find(({ kind }) => kind === "parcel")!.fields;
  // A row is a bare list of values, so the name of a column is matched to its value by position.
  return Object.fromEntries(columns.map(({ name }, place) => [name, row.values[place]]));
}

test("a driver's parcels go from the depot to their customers, and what is missing is told", async () => {
  const worker = await openScans();
  await scan(worker, "PX-7001");
  // The line break inside the typed code must be dropped, as the parcel is then known as PX-7201.
  await worker.see("PX-7001");
  await typeCode(worker, "PX-\n7201", async () => {
    // The second press comes while the dialog is still closing.
    for (let press = 0; press < 2; press++) await worker.page.keyboard.press("Enter");
  });
  await worker.see("PX-7201");
  // The second Enter must not count as a second scan. The real repetition below does bring the
  // notice.
  expect(await worker.page.getByText("This package has already been scanned").count()).toBe(0);
  await scan(worker, "PX-7001");
  await worker.see("This package has already been scanned");
  const address = "https://example.org/track/PX-7103";
  await scan(worker, address);
  // A code that is a web address is also opened, in the phone's own browser and not inside the
  // application.
  await expect.poll(() => worker.phoneCalls("browser.open")).toEqual([{ name: "browser.open _system", with: address }]);
  await scan(worker, "PX-9");
  await worker.see("This package is not in your schedule");
  await expect
    .poll(() => rowOf(worker, "PX-7001"))
    .toMatchObject({
      status: "PickupFromDepot",
      longitudePickupFromDepot: -1.6188,
      comment: "",
    });

  await worker.press("#scan-check");
  await worker.see("Forgot to take 5 package(s)");
  await worker.press("Details");
  // The parcel is pressed before Cancel and not again afterwards, yet it stands first in the list
  // and OK reports it as missing.
  await worker.press("Castle Street Post Office - PX-7202");
  await worker.press("Cancel");
  await worker.press("#scan-check");
  await worker.see("Castle Street Post Office - PX-7202");
  expect(await worker.page.locator(".scrollable--y label").first().innerText()).toContain("PX-7202");
  await worker.press("OK");
  await expect.poll(() => rowOf(worker, "PX-7202").status).toBe("MissingParcel");

  await tab(worker, "DeliveryToCustomer");
  // PX-7101 was never scanned at the depot, so its delivery is refused. PX-7201 was, and only
  // needs a confirmation because no appointment is started.
  await scan(worker, "PX-7101");
  await worker.see("This package has not been picked up");
  await scan(worker, "PX-7201");
  await worker.see("No appointment is started.");
  await worker.press("Proceed");
  await worker.see("PX-7201");
  await expect.poll(() => rowOf(worker, "PX-7201").status).toBe("DeliveryToCustomer");

  await worker.press(".scan-delete");
  await worker.press("Yes");
  await worker.see("Package shifted back to Pickup status");
  // Undoing the delivery also clears its time and place, so nothing of it remains beside the
  // earlier status.
  await expect
    .poll(() => rowOf(worker, "PX-7201"))
    .toMatchObject({ status: "PickupFromDepot", datetimeDeliveryToCustomer: "", latitudeDeliveryToCustomer: "0" });
  await worker.press("#scan-history");
  await worker.see("Fulfillment");
  await worker.see("Not available at the depot");
});

test("a scan whose position is denied after the worker has left is told of until he has read it", async () => {
  const worker = await openScans();
  const { page } = worker;
  // Keeps the request for a position open until the test sends its own "deny" event. Code 1 means
  // that permission was denied.
  await page.evaluate(() => {
    const service = phoneBridge!.position!;
    service.getCurrentPosition = (_, deny) =>
      document.addEventListener("deny", () => deny({ code: 1, message: "" }), { once: true });
  });
  await scan(worker, "PX-7001");
  // The loading notice shows that the position has been asked for. Leaving earlier would test
  // nothing.
  await worker.see("Loading...");
  await worker.goTo("/settings");
  await worker.isGone("#scanPage");
  await page.evaluate(() => document.dispatchEvent(new Event("deny")));
  // The notification must still be there to be closed, although the scan page that caused it is
  // gone.
  await worker.press(".notification .close");
  await worker.isGone("Please enable location access");
});

test("a parcel that was scanned while the phone had no position shows no place", async () => {
  const worker = await openScans();
  await worker.page.evaluate(() => {
    // Code 3 is a timeout: the scan goes through, but without a position.
    phoneBridge!.position!.getCurrentPosition = (_, fail) => fail({ code: 3, message: "" });
  });
  await scan(worker, "PX-7001");
  await worker.press("PX-7001");
  await worker.see("Books");
  // The text also matches the divs around the stamp. The last one in the document is the
  // innermost.
  const stamp = worker.page.locator("#scanDetailsPage div", { hasText: /^Picked from depot/ }).last();
  // The text has to end with the time, so a place after it would fail the match.
  expect((await stamp.innerText()).trim()).toMatch(/ - \d\d?:\d\d\S*$/);
});

test("scans made without a network, a photo and the reason of an abandonment arrive after a restart", async () => {
  const worker = await openScans("/eventNewPage/0-T-3", "Abandon");
  const { server } = worker;
  // From here until the network returns, the abandonment, two scans, a comment and a photo all
  // have to be kept on the phone.
  await server.loseNetwork();
  await worker.press("Abandon");
  await worker.type("Why give up?", "Wrong lamp");
  await worker.press("Confirm");
  await worker.see("Waiting for a network connection...");
  await worker.goTo("/scans");
  await scan(worker, "PX-7201");
  await worker.see("Waiting for a network connection...");
  await tab(worker, "DeliveryToDepot");
  await scan(worker, "PX-7201");
  await worker.press("PX-7201");
  await worker.type("scan-comment", "Nobody at home");
  await worker.press("Photo");
  await worker.press("Camera");
  await worker.press("Select");
  await worker.press(".photo-thumbnail");
  await worker.press("Send");
  await worker.see("Waiting for a network connection...");

  await server.findNetwork();
  await worker.startAgain();
  // The restarted application sends the waiting changes and the photo one after another, so this
  // gets more time than usual.
  await expect
    .poll(() => rowOf(worker, "PX-7201"), { timeout: 30_000 })
    .toMatchObject({
      status: "DeliveryToDepot",
      comment: "Nobody at home",
      photo: "scan",
    });
  // The parcel belongs to the abandoned appointment itself. Its later changes must not undo the
  // cancelled status or the reason.
  expect(server.office.find("T-3")).toMatchObject({ status: "CANCELLED", achievement: { comment: "Wrong lamp" } });
  expect((await server.uploads()).at(-1)?.part).toBe("AppointmentDetails/T-3-parcel-1");
});

test("a parcel is known by its whole code, and a refused change stays to be sent", async () => {
  const worker = await openScans();
  // Without a number of times the refusal lasts until disturb is called again without an answer,
  // which happens before the second send.
  worker.server.disturb("updateEvent", { code: 100 });
  await scan(worker, "PX-7001");
  await worker.see("Package update failed");
  await worker.press("#scan-history");
  // The list shows a short form of the code, while the parcel's page and the server use the whole
  // address.
  await worker.press("url_PX-7103");
  await worker.see("https://example.org/track/PX-7103");
  await worker.type("scan-comment", "Left at the desk");
  const send = worker.page.locator("#scanDetailsPage .icon-send-background");
  await worker.tap(send);
  await worker.see("Send fail");
  worker.server.disturb("updateEvent");
  // The comment is not typed again, so the one that was refused must still be on the page.
  await worker.tap(send);
  await worker.see("Package updated");
  expect(rowOf(worker, "https://example.org/track/PX-7103").comment).toBe("Left at the desk");
});

test("photos that have arrived bring their parcel's appointment to the server once", async () => {
  const rows = [{ qrcode: "PX-1", status: "DeliveryToDepot", datetimeDeliveryToDepot: at(0, "08:00") }];
  const planning = [mission("A-1", 0, [0, "09:00", "10:00"], "ACCEPTED", { data: parcels("A-1", rows) })];
  const worker = await openWorker({ phone: true, sample: { planning } });
  await worker.logIn();
  await worker.goTo("/scanDetails/PX-1");
  await worker.see("4 Market Square QX4 2AB Aldermere");
  await worker.press("Photo");
  await worker.press("Camera");
  await worker.press("Select");
  await worker.press(".photo-thumbnail");
  await worker.press("Send");
  await worker.see("1 photo sent");
  await worker.see("#scan-comment");
  await worker.see("Package updated");
  // Counted after the notice of the update, so a second one caused by the photo's arrival would be
  // an error.
  expect(await worker.server.received("updateEvent")).toHaveLength(1);
  expect(rowOf(worker, "PX-1").photo).toBe("scan");

  // The same photo has a screen of its own.
  await worker.goTo("/photoPage/parcel/PX-1");
  await worker.press(".photo-thumbnail");
  // The page before may still be in the document during the change, so the header that came last
  // is used.
  await worker.tap(worker.page.locator("#header").last().locator("a").nth(2));
  await worker.isAt("/scanDetails/PX-1");
  // Both photos go up under the same name, which is made from the appointment and the parcel's
  // place in it.
  expect((await worker.server.uploads(2)).map(({ part }) => part)).toEqual(
    Array(2).fill("AppointmentDetails/A-1-parcel-1"),
  );
});
