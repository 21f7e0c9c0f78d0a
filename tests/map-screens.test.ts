/*
 * Follows the map through its screens: the way to an appointment, the day, colleagues and leads.
 * Since a map's view cannot be read from the page directly, the tests use the text of the scale
 * line as a measure of it and wait for that text to change or settle. The phone is a fake living
 * in the page, so its position is removed, delayed or reported from there. Pins are hit by tapping
 * the middle of the map, which works only once the view has centred on them.
 */
import { expect, test } from "vitest";
import { at, mission } from "../stand-in/sample-day";
import { openWorker, type Worker } from "./harness";

/** The scale under the map tells how near the view is. */
const scale = (worker: Worker) => worker.find(".ol-scale-line").innerText();

/**
 * The scale has to be read before the action; afterwards it is polled until it differs, so an
 * action that leaves the scale alone fails the test.
 */
async function changesScale(worker: Worker, act: () => Promise<unknown>) {
  const before = await scale(worker);
  await act();
  await expect.poll(() => scale(worker)).not.toBe(before);
}

/** Taps the pin in the middle of the map; its head stands above its point. */
async function tapMiddle(worker: Worker) {
  const { width = 0, height = 0 } = (await worker.find(".map").boundingBox()) ?? {};
  // On a map 390 wide and 600 high this taps at 195 and 288, twelve pixels above the centre.
  await worker.press(".map", { position: { x: width / 2, y: height / 2 - 12 } });
}

async function openMap(path: string, options: Parameters<typeof openWorker>[0] = {}) {
  // The options come last, so a test can override the phone as well.
  const worker = await openWorker({ phone: true, ...options });
  await worker.logIn();
  await worker.goTo(path);
  return worker;
}

test("an appointment shows the way to it, and leads to the map of the day", async () => {
  const worker = await openMap("/eventNewPage/A-1002");
  await worker.see("1.1 km");
  await worker.press("#btn-accessFullMap");
  await worker.isAt("/map/A-1002");
  await worker.press("Other sites");
  await worker.press("Mill Lane Surgery");
  // The exact text also shows that the popup belongs to the site picked from the list, not to the
  // appointment the map was opened for.
  expect(await worker.find(".map-popup-content").innerText()).toBe("27 Mill Lane\nQX4 2AB\nAldermere");
  await worker.press(".popup-close");
  await worker.isGone(".map-popup-content");
  await worker.press(".header-menu-map-back");
  await worker.isAt("/eventNewPage/A-1002");
});

test("the worker sends the own position, and the reports of the phone leave the view alone", async () => {
  const worker = await openMap("/map/A-1002");
  await worker.press(".header-menu-map-gps");
  await expect.poll(() => scale(worker)).toBe("200 m");
  await tapMiddle(worker);
  await worker.press("Send my position");
  await expect
    .poll(() => worker.phoneCalls("backgroundPosition.st"))
    .toMatchObject([
      { name: "backgroundPosition.start" },
      { name: "backgroundPosition.stop" },
      { name: "backgroundPosition.start" },
    ]);
  await changesScale(worker, () => worker.press(".zoomOut"));
  const before = await scale(worker);
  await worker.page.evaluate(() => fakePhone.reportPosition());
  // A view that stays as it is gives nothing to wait for, so one animation frame is let pass
  // before the scale is compared.
  await worker.page.evaluate(() => new Promise(requestAnimationFrame));
  expect(await scale(worker)).toBe(before);
});

test("a map stays where the worker has moved it, and shows what was chosen over the other pins", async () => {
  const library = mission("A-1", 5, [0, "09:00", "10:00"], "FIXED");
  const worker = await openMap("/map/A-1", { sample: { planning: [library] } });
  await expect.poll(() => scale(worker)).toBe("100 m");
  // Both uses follow the opening of a popup, and one step out ends at 500 m each time.
  const zoomOut = async () => {
    await worker.press(".zoomOut");
    await expect.poll(() => scale(worker)).toBe("500 m");
  };
  await tapMiddle(worker);
  await worker.page.locator(".mapPopup", { hasText: "Priory Gardens" }).waitFor();
  await zoomOut();
  await worker.press(".popup-close");
  await worker.isGone(".mapPopup");
  // Closing the popup must not bring back the view from before the worker zoomed out.
  expect(await scale(worker)).toBe("500 m");
  await tapMiddle(worker);
  await expect.poll(() => scale(worker)).toBe("200 m");
  await zoomOut();
  await worker.press(".header-menu-map-gps");
  await worker.isGone(".mapPopup");
  await expect.poll(() => scale(worker)).toBe("200 m");
  // The own position was chosen last, so the tap in the middle must open its popup and no longer
  // the appointment's.
  await tapMiddle(worker);
  await worker.see("Send my position");
});

test.each([
  ["/map/A-1002", "Other sites", "500 m"],
  ["/colleagueMap/W-2", "Colleagues", "500 m"],
  ["/leadMap/L-1", "Leads", "1000 m"],
  ["/colleaguesMap", ".header-menu-refresh-colleague", "500 m"],
])("on %s a moved map shows all again after a tap on %s", async (path, control, all) => {
  // Passing through the list first means the leads are loaded before the lead's map opens; the
  // other rows take the same way without needing it.
  const worker = await openMap("/leads");
  await worker.see("Dunmore Dairy");
  await worker.goTo(path);
  await expect.poll(() => scale(worker)).toBe(all);
  await changesScale(worker, () => worker.press(".zoomOut"));
  await worker.press(control);
  await expect.poll(() => scale(worker)).toBe(all);
});

test("the colleagues' map shows all again when a later search finds the worker's position", async () => {
  const worker = await openMap("/colleaguesMap");
  await expect.poll(() => scale(worker)).toBe("500 m");
  await worker.goTo("/home");
  await worker.isGone("#mapPage");
  // The function runs in the page, so the position is returned to the test and later handed back
  // as an argument. Without it, the next search for the worker's place finds nothing.
  const position = await worker.page.evaluate(() => {
    const { position } = fakePhone;
    fakePhone.position = undefined;
    return position;
  });
  await worker.goTo("/colleaguesMap");
  await worker.press("Colleagues");
  await worker.press("Clara Moreau");
  await expect.poll(() => scale(worker)).toBe("200 m");
  await worker.page.evaluate((found) => void (fakePhone.position = found), position);
  // The view rests on one colleague at 200 m; with a position found again, the refresh has to
  // widen it to 500 m.
  await worker.press(".header-menu-refresh-colleague");
  await expect.poll(() => scale(worker)).toBe("500 m");
});

test("a private worker is asked first, sends one position and is not followed after it", async () => {
  const worker = await openMap("/settings");
  await worker.press(".ui-flipswitch");
  await worker.press("Save");
  await worker.see("Settings saved");
  await worker.goTo("/colleaguesMap");
  await expect.poll(() => scale(worker)).toBe("200 m");
  await tapMiddle(worker);
  await worker.press("Send my position");
  const positions = () => worker.phoneCalls("backgroundPosition.getCurrentPosition");
  // Counted before the worker confirms, so the comparison covers exactly the one position that
  // "Send" asks for.
  const before = (await positions()).length;
  await worker.press("Send");
  await expect.poll(positions).toHaveLength(before + 1);
  const [last] = (await worker.phoneCalls("backgroundPosition.st")).slice(-1);
  // For a private worker the last call is a stop, whereas other workers' reports start again after
  // sending.
  expect(last.name).toBe("backgroundPosition.stop");
});

test("the colleagues' map can be used after a refused position, and leads to each of them", async () => {
  const worker = await openMap("/colleaguesMap");
  const [{ coWorkers }] = await worker.server.received("getWorkersPositions");
  expect(coWorkers).toHaveLength(3);
  await worker.goTo("/home");
  await worker.isGone("#mapPage");
  // The phone finds its position when a colleague is in view already.
  await worker.page.evaluate(() => {
    // Replaces the position request for one call: the first call puts the original back and holds
    // its request until the "found" event. The test can thus choose a colleague before the
    // position arrives.
    const { position } = phoneBridge ?? {};
    if (!position) return;
    const find = position.getCurrentPosition;
    position.getCurrentPosition = (...request) => {
      position.getCurrentPosition = find;
      addEventListener("found", () => find(...request), { once: true });
    };
  });
  await worker.goTo("/colleaguesMap");
  await worker.press("Colleagues");
  await worker.press("Clara Moreau");
  await expect.poll(() => scale(worker)).toBe("200 m");
  await worker.page.evaluate(() => dispatchEvent(new Event("found")));
  // The late position sets off a second search; waiting for it makes sure the scale is read after
  // the position has had its effect.
  await worker.server.received("getWorkersPositions", 2);
  expect(await scale(worker)).toBe("200 m");

  await worker.page.evaluate(() => {
    fakePhone.position = undefined;
  });
  await worker.press(".header-menu-refresh-colleague");
  await worker.press("Clara Moreau");
  await worker.press("07700 900103");
  await worker.see("Send a SMS");
  // A tap outside closes the choice, and the same number must then open it again.
  await worker.page.touchscreen.tap(30, 700);
  await worker.isGone("Send a SMS");
  await worker.press("07700 900103");
  await worker.see("Send a SMS");
});

test("the colleagues' map can be left while the server is silent", async () => {
  const worker = await openMap("/colleaguesMap");
  await worker.see(".ol-scale-line");
  await worker.page.clock.install();
  // This promise is never settled, so the request hangs for good and only the application's own
  // time limit can remove the loader.
  worker.server.disturb("getWorkersPositions", { wait: new Promise(() => {}) });
  await worker.press(".header-menu-refresh-colleague");
  await worker.see(".loader-popup");
  // Moves the page's clock on by 10.5 seconds without really waiting, so timers due within that
  // span fire.
  await worker.page.clock.runFor(10_500);
  await worker.isGone(".loader-popup");
});

// Each point's index serves as customer and as part of the id: A-0 lies at 52.2 and -1.6, while
// A-1 at 0 and 0 counts as a place that is not known. The long address on a narrow screen makes
// the popup large, and its close button must still be within reach.
test("the small map tells of a place over its buttons, and is left out for a place that is not known", async () => {
  const address = "The long and winding road to the old quarry";
  const planning = [
    { lat: 52.2, lon: -1.6 },
    { lat: 0, lon: 0 },
  ].map((point, customer) =>
    mission(`A-${customer}`, customer, [0, "09:00", "10:00"], "FIXED", { location: { ...point, address } }),
  );
  const worker = await openMap("/home", { sample: { planning } });
  await worker.page.setViewportSize({ width: 320, height: 568 });
  await worker.page.evaluate(() => {
    fakePhone.position = undefined;
  });
  await worker.goTo("/eventNewPage/A-0");
  await worker.see(".ol-scale-line");
  await tapMiddle(worker);
  await worker.press(".popup-close");
  await worker.isGone(".mapPopup");
  await worker.goTo("/eventNewPage/A-1");
  await worker.see("Greenfield Primary School");
  // Seeing the customer first matters, as counting does not wait and would find no map on a page
  // still loading.
  expect(await worker.page.locator(".map-preview").count()).toBe(0);
});

test("without a way the day has no map but a way back, and a site still has its colleagues", async () => {
  const worker = await openMap("/home", { configuration: { mapServer: undefined } });
  await worker.goTo("/map/A-1002");
  await worker.see("The network is not available for the moment");
  await worker.press(".header-menu-map-back");
  await worker.isAt("/home");
  await worker.goTo("/findColleagueMap/site/A-1002");
  await worker.press("Colleagues");
  await worker.see("Idris Vaughan");
  const [{ fromLatitude }] = await worker.server.received("getWorkersPositions");
  // The search starts from the site's latitude, so colleagues can be found although no way was
  // worked out.
  expect(fromLatitude).toBe(52.2094);
});

test("a day of one appointment shows the streets around it, and an absence elsewhere in the same view", async () => {
  const appointment = mission("A-1", 3, [0, "09:00", "10:00"], "FIXED");
  const { location } = mission("A-2", 5, [0, "09:00", "10:00"], "FIXED");
  // The absence borrows the location of another customer's appointment, which puts it away from
  // A-1. The day alone shows at 100 m; opened for the absence, the map shows at 200 m.
  const absence = { id: "U-1", type: "UNAVAILABILITY" as const, start: at(0, "16:00"), end: at(0, "17:00"), location };
  const worker = await openMap("/map/A-1", { sample: { planning: [appointment, absence] } });
  await expect.poll(() => scale(worker)).toBe("100 m");
  await worker.press(".header-menu-map-back");
  await worker.isAt("/home");
  await worker.goTo("/map/U-1");
  await expect.poll(() => scale(worker)).toBe("200 m");
});
