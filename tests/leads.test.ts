/*
 * Takes a worker through the list of leads, a single lead and the form for a new one, and compares
 * the screen with the requests the server received. The tests start from a loaded list and then
 * disturb single operations, cut the network or drop the session to see what is kept, sent again
 * or refused. Disturbances stay with the server between steps, so their order relative to each
 * press decides which request they hit.
 */
import { expect, test } from "vitest";
import { openWorker, type Worker } from "./harness";

async function openLeads() {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  await worker.goTo("/leads");
  // Waiting for a lead from the sample makes sure the first search has been answered, so a
  // disturbance set afterwards can only hit a later one.
  await worker.see("Dunmore Dairy");
  return worker;
}

const names = ({ page }: Worker) => page.locator("#leadsPage .list-paragraph-line-up").allTextContents();
/**
 * Gives undefined for an empty list, although the type does not say so.
 */
const last = <Item>(items: readonly Item[]) => items[items.length - 1];

/** Fills in what a new lead needs. */
async function enterLead(worker: Worker, name: string) {
  const { page } = worker;
  await page.locator("[name=nameLead-defName]").fill(name);
  // The choice between an address and the own position is the last select on the page. It has to
  // be made before the address is filled in.
  await page.locator("select").last().selectOption("anAddress");
  await page.locator("[name=placeLead-defAddress]").fill("9 Mill Lane");
}

async function findPlace(worker: Worker) {
  await worker.page.locator("select").last().selectOption("myPosition");
  await worker.press("#buttonMyGeolocation");
  await worker.see("Position found");
}

test("leads are sorted, searched by name, and narrowed to one type", async () => {
  const worker = await openLeads();
  // The header's links are found by their position: the second sorts, the third refreshes, the
  // fourth narrows by type and the last one searches. A link added among them shifts these
  // numbers.
  await worker.press("#leadsPage .ui-header > a:nth-of-type(2)");
  await worker.press("Sort by last name");
  await expect
    .poll(() => names(worker))
    .toEqual([
      "Dunmore Dairy",
      "Orchard Road Nursery",
      "St Brannock's College",
      "The Hartleys",
      "Weaver's Yard Studios",
    ]);

  await worker.press("#leadsPage .ui-header > a:last-of-type");
  // Capitals in the search text show that case does not matter: "ORC" finds "Orchard Road
  // Nursery".
  await worker.page.locator("#header input").fill("ORC");
  await expect.poll(() => names(worker)).toEqual(["Orchard Road Nursery"]);
  await worker.press("#leadsPage .back-button");

  await worker.press("#leadsPage .ui-header > a:nth-of-type(4)");
  await worker.press("School");
  await worker.press("OK");
  await expect.poll(() => names(worker)).toEqual(["Orchard Road Nursery", "St Brannock's College"]);
  // The type is narrowed by the server, so the latest search must carry it; a kind that was not
  // chosen goes as empty text.
  expect(last(await worker.server.received("findLeads"))).toMatchObject({ typeFilter: "2", kindFilter: "" });
});

test("a failed search is told, and goes away with the next one", async () => {
  const worker = await openLeads();
  const refresh = "#leadsPage .ui-header > a:nth-of-type(3)";
  // Empties the office's own array in place, so the next search finds nothing but still succeeds.
  worker.server.office.leads.length = 0;
  await worker.press(refresh);
  await worker.see("No lead found within 50 km");
  worker.server.disturb("findLeads", { status: 500 });
  await worker.press(refresh);
  await worker.see("The connection to the server has failed! Please try again later");
  // Without a second argument the disturbance ends, and the same refresh gives the plain "nothing
  // found" text again.
  worker.server.disturb("findLeads");
  await worker.press(refresh);
  await worker.see("No lead found within 50 km");
  await worker.press("#leadsPage .ui-header > a:last-of-type");
  await worker.page.locator("#header input").fill("Dairy");
  await worker.see("No results found");
});

test("a list that was lost with a change and its search tells why it is empty", async () => {
  const worker = await openLeads();
  await worker.press("Dunmore Dairy");
  // Set after the list has loaded, this leaves the move itself alone and hits the search that
  // follows it. The move is therefore reported as done while the list is lost.
  worker.server.disturb("findLeads", { status: 500 });
  await worker.press("Move to my position");
  await worker.press("Yes");
  await worker.see("The lead has been moved to your position");
  await worker.press("#detailLeadPage .back-button");
  const text = "The connection to the server has failed! Please try again later";
  // Looks inside the empty list, so the same words in a passing message would not be enough.
  await worker.page.locator(".empty-list", { hasText: text }).waitFor();
});

test("a new lead is sent once, and the list shows it", async () => {
  const worker = await openLeads();
  const { page, server } = worker;
  await worker.press("#leadsPage .btn-circle");
  await worker.press("Create a lead");
  // Saving the untouched form must bring up a message, which OK closes, instead of a request.
  await worker.press("#btnSave-lead");
  await worker.press("OK");
  await findPlace(worker);
  await enterLead(worker, 'The "New" Mill');
  // Neither the typed address nor the position from before counts as the place now.
  await page.locator("select").last().selectOption("myPosition");
  await worker.press("#btnSave-lead");
  await worker.press("OK");
  await findPlace(worker);
  let answer = () => {};
  // A promise runs its function at once, so `answer` already holds resolve when the button is
  // pressed. The reply stays open until answer() is called, which leaves time for a second try at
  // sending.
  server.disturb("addLead", { wait: new Promise<void>((resolve) => (answer = resolve)) });
  await worker.press("#btnSave-lead");
  // The loader keeps fingers off the button, but not the keyboard.
  await page.locator("[name=nameLead-defName]").press("Enter");
  answer();
  await worker.see("The new lead has been sent to the server");
  await worker.isAt("/leads");
  await worker.see('The "New" Mill');
  // The expected array has one entry, so a second addLead would fail the match. The typed address
  // is absent and the coordinates are those of the position found last.
  expect(await server.received("addLead")).toMatchObject([
    { lead: { location: { address: { addressLine: "" }, xycoordinates: { x: "-1.6188", y: "52.2037" } }, type: "" } },
  ]);
});

test("a lead made without a network survives a restart, and arrives once", async () => {
  const worker = await openLeads();
  const { page, server } = worker;
  await worker.goTo("/newLead");
  await worker.see("#leadForm");
  await findPlace(worker);
  // The position is found while there is still a network. enterLead then switches to an address,
  // which is why x and y arrive empty.
  await server.loseNetwork();
  await enterLead(worker, "Offline Farm");
  await worker.press("#btnSave-lead");
  await worker.see("Waiting for a network connection...");
  // The first lead is already waiting at this point. Pressing Enter on the changed name must not
  // replace it or add another: "Offline Farm" is what gets stored and sent.
  await page.locator("[name=nameLead-defName]").fill("Corrected Farm");
  await page.locator("[name=nameLead-defName]").press("Enter");
  await worker.isAt("/leads");
  // The reload may come only when the lead is in the saved state, otherwise the restart would have
  // nothing to bring back.
  await page.waitForFunction(() => localStorage.getItem("state")?.includes("Offline Farm"));
  await server.findNetwork();
  await page.reload();
  await worker.goTo("/");
  await worker.logIn();
  await worker.see("The new lead has been sent to the server");
  await worker.goTo("/leads");
  await worker.see("Offline Farm");
  expect(await server.received("addLead")).toMatchObject([
    { lead: { location: { address: { addressLine: "9 Mill Lane" }, xycoordinates: { x: "", y: "" } } } },
  ]);
});

test("a new lead whose form was left waits, and fills the next form when it is refused", async () => {
  const worker = await openLeads();
  const { page, server } = worker;
  await worker.goTo("/newLead");
  await worker.see("#leadForm");
  await enterLead(worker, "Left Farm");
  let answer = () => {};
  // A 502 is a failure of the connection, so the lead goes on waiting. The reply is held until the
  // form has been left, so that the failure arrives without it.
  server.disturb("addLead", { status: 502, wait: new Promise<void>((resolve) => (answer = resolve)) });
  await worker.press("#btnSave-lead");
  await worker.see("Uploading data...");
  await page.goBack();
  answer();
  await worker.see("Waiting for a network connection...");
  // Now the server itself refuses, and only once. Losing and finding the network brings on the
  // next attempt, which ends in "Send fail" and gives the values back to the form.
  server.disturb("addLead", { code: 5, times: 1 });
  await server.loseNetwork();
  await server.findNetwork();
  await worker.find("Send fail").waitFor({ timeout: 20_000 });

  await worker.goTo("/newLead");
  await worker.see("#leadForm");
  expect(await page.locator("[name=nameLead-defName]").inputValue()).toBe("Left Farm");
  expect(await page.locator("[name=placeLead-defAddress]").inputValue()).toBe("9 Mill Lane");
  // Leaving the form unsaved must not use up the returned values: it is opened again and saved
  // without typing. Only after that successful save is the next form empty.
  await page.goBack();
  await worker.isGone("#leadForm");
  await worker.goTo("/newLead");
  await worker.see("#leadForm");
  await worker.press("#btnSave-lead");
  await worker.isAt("/leads");
  await worker.isGone("#leadForm");
  await worker.goTo("/newLead");
  await worker.see("#leadForm");
  expect(await page.locator("[name=nameLead-defName]").inputValue()).toBe("");
});

test("two changes made offline arrive as one, and a lost session is opened on the way", async () => {
  const worker = await openLeads();
  const { server } = worker;
  await worker.press("Dunmore Dairy");
  await worker.see("Aldermere South");
  await server.loseNetwork();
  await worker.press("#detailLeadPage .lead-sector button");
  await worker.page.locator("#leadSectorDropdown").selectOption("N");
  await worker.press("Update");
  await worker.see("Send fail");
  await worker.press("Move to my position");
  await worker.press("Yes");
  await worker.isGone("Do you want to move it to your current position?");
  // The session is dropped while the network is still away, so the waiting change meets a closed
  // session as soon as it can go out.
  server.loseSession();
  await server.findNetwork();
  const updates = await server.received("updateLead", 2);
  // One lead carries both the sector chosen first and the position set later, so the second change
  // has not overwritten the first.
  expect(last(updates)).toMatchObject({
    lead: { leadId: "L-3", sectorId: "N", location: { xycoordinates: { x: "-1.6188" } } },
  });
  await worker.see("Aldermere North");
  expect(await server.received("addLead", 0)).toEqual([]);
});

test("a refused removal keeps the lead, and an accepted one leads back to the list", async () => {
  const worker = await openLeads();
  const { server } = worker;
  await worker.press("The Hartleys");
  // Refuses one removal only; the second call of remove() goes through.
  server.disturb("removeLead", { code: 5, times: 1 });
  const remove = async () => {
    await worker.press("Remove the lead");
    await worker.press("Yes");
  };
  await remove();
  await worker.see("Send fail");
  await worker.isGone("Send fail");
  await remove();
  await worker.isAt("/leads");
  await worker.isGone("The Hartleys");
});

test("a photo of a lead lasts over a restart until it is sent", async () => {
  const worker = await openLeads();
  const { page } = worker;
  await worker.press("Dunmore Dairy");
  await worker.press("Photo");
  await worker.press("Camera");
  await worker.see(".photo-thumbnail");
  // Unlike the restart with a waiting lead, no login follows here: the lead's page comes back by
  // itself and the photo must still be on offer.
  await page.reload();
  await worker.see("Photo");
  await worker.press("Photo");
  await worker.press("Select");
  await worker.press("Select all");
  await worker.press("Send");
  await worker.see("1 photo sent");
  expect(await worker.server.uploads()).toMatchObject([
    { part: "Customers/L-3", fileName: "photo_for_L-3_0.jpeg", type: "image/jpeg" },
  ]);
  await worker.see("#detailLeadPage .svg-icon-counter-photo");
});
