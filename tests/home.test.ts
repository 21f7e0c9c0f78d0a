/*
 * Plays a worker's way through the home screen on a fake phone, against a server that belongs to
 * the test. Each test begins logged in with the next appointment in view, and goes on from the
 * Others menu or the avatar. On the way the session or the network is lost, or an answer is
 * refused or held back; the tests then check both what the screen tells and which requests
 * arrived.
 */
import { expect, test } from "vitest";
import { mission } from "../stand-in/sample-day";
import { openWorker, type WorkerOptions } from "./harness";

async function openHome(options: WorkerOptions = {}) {
  const worker = await openWorker({ phone: true, ...options });
  await worker.logIn();
  await worker.see("Next appointment");
  const choose = async (entry: string) => {
    await worker.press("Others");
    await worker.press(entry);
  };
  return Object.assign(worker, { choose });
}

test("the way and the arrival name the next appointment, and the beginning of the day its first", async () => {
  const planning = [
    mission("A-1", 0, [0, "08:00", "09:00"], "FINISHED"),
    mission("A-2", 1, [0, "10:00", "11:00"], "FIXED"),
  ];
  const worker = await openHome({ sample: { planning } });
  expect(await worker.find(".home-next").innerText()).toContain("Greenfield Primary School");

  // A lost session is opened again without troubling the worker.
  worker.server.loseSession();
  await worker.choose("On my way");
  await worker.press("Confirm");
  await worker.see("Your notification has been sent");
  // The first request met the lost session, so the second one is its repeat in a new session.
  const [, marker] = await worker.server.received("setAgendaMarker", 2);
  expect(marker).toMatchObject({ agendaMarkerKind: "mission_goingto", missionLinkedId: "A-2" });

  await worker.server.loseNetwork();
  await worker.choose("Arrived on site");
  await worker.press("Confirm");
  await worker.see("Send fail");
  await worker.server.findNetwork();
  await worker.choose("Start of day");
  await worker.press("Confirm");
  await worker.server.received("setAgendaMarker", 3);

  const { office } = worker.server;
  office.setStatus(office.find("A-2"), "FINISHED");
  await worker.choose("Refresh");
  await worker.isGone("Next appointment");
  await worker.choose("Arrived on site");
  await worker.press("Confirm");
  // The arrival that failed without network is not sent later: the third marker is the start of
  // the day. With both appointments finished, the new arrival falls back on A-1, the first of the
  // day.
  expect((await worker.server.received("setAgendaMarker", 4)).slice(2)).toMatchObject([
    { agendaMarkerKind: "day_beginning", missionLinkedId: "A-1" },
    { agendaMarkerKind: "mission_onsite", missionLinkedId: "A-1" },
  ]);
});

test("the worker finds an appointment around and puts it into the planning", async () => {
  const worker = await openHome();
  await worker.choose("Search around me");
  await worker.see("Appointments suggested around you:");
  // Nothing is sent before a choice.
  await worker.press("Confirm");
  const nearest = worker.page.locator(".proposal").first();
  // With the m flag the street must fill a line of its own, and 450 m must end a later line.
  expect(await nearest.innerText()).toMatch(/^12 Bridge Street$[\s\S]*450 m/m);
  await worker.tap(nearest);
  worker.server.disturb("addEvent", { code: 7, times: 1 });
  await worker.press("Confirm");
  // In sight, also over the popup that stays.
  await worker.press("Send fail", { trial: true });
  // The promise runs its function at once, so answer holds the real resolver before Confirm is
  // pressed, and the reply stays back until the test calls it.
  let answer = () => {};
  worker.server.disturb("addEvent", { wait: new Promise<void>((resolve) => (answer = resolve)) });
  await worker.press("Confirm");
  await worker.see("Search...");
  // While the server searches, the button is out of reach: a second search would number other proposals.
  const isCovered = (button: Element) => {
    // Asks what lies on top 5 px inside the button's corner; visibility alone would not tell, as a
    // covered button still counts as visible.
    const { x, y } = button.getBoundingClientRect();
    return !button.contains(document.elementFromPoint(x + 5, y + 5));
  };
  expect(await worker.find("Confirm").evaluate(isCovered)).toBe(true);
  answer();
  await worker.see("Possible time slot(s):");
  await worker.tap(worker.page.locator(".proposal").nth(1));
  await worker.press("Confirm");
  const [commit] = await worker.server.received("commitOptimizationResult");
  // The second proposal has index 1 in the list but solution number 2, as the numbers begin at 1.
  expect(commit).toMatchObject({ optimizationId: "O-1", optimizationSolutionId: 2 });
  // The refused request and the held one; Confirm without a choice added none.
  expect(await worker.server.received("addEvent")).toHaveLength(2);
  await worker.server.received("getEvents", 2);
  await worker.press("Agenda");
  await worker.press("#next-button");
  await worker.see("12:15 - 13:00 (45 min)");
});

test("a search that finds nothing says so", async () => {
  const worker = await openHome({ sample: { candidates: [] } });
  await worker.choose("Search around me");
  await worker.see("No appointment found around you");
  await worker.press("OK");
  await worker.choose("Search around me");
  await worker.server.received("searchEventAround", 2);
});

test("a new picture of the worker takes the place of the old one", async () => {
  const worker = await openHome();
  await worker.press(".home-avatar");
  await worker.press("Change the photo");
  await worker.press("Camera");
  await worker.press("Select");
  await worker.press(".photo-thumbnails > *");
  await worker.server.loseNetwork();
  await worker.press("Send");
  await worker.see("An error has occurred while sending at least one of the photos");
  await worker.server.findNetwork();
  // Sends the same picture again: it must survive the failure, as no new one is taken.
  await worker.press("Send");
  await worker.see("Next appointment");
  const [sent] = await worker.server.uploads();
  expect(sent).toMatchObject({
    part: "HumanResources/W-1/Avatars/",
    fileName: "nora.svg",
    overwrites: true,
    fields: { entityType: "HumanResources", entityExtref: "W-1", documentType: "Avatars" },
  });
  // The image is a data URL; the part after the comma, decoded, must be the very bytes that were
  // uploaded.
  const shown = await worker.find(".home-avatar").locator("img").getAttribute("src");
  expect(Buffer.from(String(shown).split(",")[1], "base64")).toEqual(sent.bytes);
});
