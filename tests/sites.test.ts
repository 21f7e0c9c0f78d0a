/*
 * Follows a worker through the list of sites and the page of a single site, where he can move the
 * site to his position and take, send or delete photos. openSites logs in on a fake phone with the
 * sample appointments and goes to a route; the tests then act on the page or change the office's
 * planning on the server. Results are read from the rows shown and from the requests that the
 * server received. The planning is given anew to each worker, and headerButton finds the header's
 * links by their place.
 */
import { expect, test } from "vitest";
import { mission } from "../stand-in/sample-day";
import { openWorker, type Worker, type WorkerOptions } from "./harness";

const inTown = (city: string) => ({ city, country: "United Kingdom", lat: 52.21, lon: -1.62 });

/** Two sites of one customer, one of another, and one of nobody whom the server knows. */
const planning = [
  mission("A-1", 0, [0, "08:00", "09:00"], "FIXED", { location: inTown("Netherby") }),
  mission("A-2", 0, [1, "08:00", "09:00"], "FIXED", { location: inTown("Netherby") }),
  mission("A-3", 1, [0, "10:00", "11:00"], "FIXED", { location: inTown("Aldermere") }),
  mission("A-4", 2, [0, "12:00", "13:00"], "FIXED", { location: inTown("Little Aldham"), customerId: undefined }),
];

async function openSites(route: string, options: WorkerOptions = {}) {
  // The options are spread last, so a test that brings its own sample replaces the four
  // appointments as a whole and adds nothing to them.
  const worker = await openWorker({ phone: true, sample: { planning }, ...options });
  await worker.logIn();
  await worker.goTo(route);
  return worker;
}

const names = ({ page }: Worker) => page.locator("#sitesPage .list-paragraph-line-up").allTextContents();
/**
 * The place counts from 1, as nth-of-type does: on the list, 2 opens the sorting, 3 refreshes and
 * 4 opens the search.
 */
const headerButton = (place: number) => `#sitesPage .ui-header > a:nth-of-type(${place})`;

async function moveHere(worker: Worker) {
  await worker.press("Move to my position");
  await worker.press("Yes");
}

test("sites are sorted, searched and refreshed", async () => {
  const worker = await openSites("/sites");
  const [bakery, school, surgery] = ["Hollis Bakery", "Greenfield Primary School", "Mill Lane Surgery"];
  // The list starts in the order of names, and a customer with two appointments has two rows.
  await expect.poll(() => names(worker)).toEqual([school, bakery, bakery, surgery]);
  await worker.press(headerButton(2));
  await worker.press("Sort by city");
  // By city the order is Aldermere, Little Aldham, Netherby, Netherby, so the surgery overtakes
  // the bakery.
  await expect.poll(() => names(worker)).toEqual([school, surgery, bakery, bakery]);

  await worker.press(headerButton(4));
  // An open search without a text shows no rows at all, rather than all of them.
  await expect.poll(() => names(worker)).toEqual([]);
  const search = worker.page.locator("#header input");
  // The dot is taken literally. Read as a pattern it would match every name.
  await search.fill(".");
  await worker.see("No results found");
  await search.fill("LANE");
  await expect.poll(() => names(worker)).toEqual([surgery]);
  await worker.press("#sitesPage .back-button");

  // Just A-1 stays in the office's planning, and the refresh must drop the other rows from the
  // phone.
  worker.server.office.planning.splice(1);
  await worker.press(headerButton(3));
  await expect.poll(() => names(worker)).toEqual([bakery]);
  await worker.press(bakery);
  await worker.isAt("/site/A-1");
});

test("a search where there are no sites finds nothing", async () => {
  const worker = await openSites("/sites", { sample: { planning: [] } });
  // An empty list and a search without a match have different messages, and the search must give
  // its own even here.
  await worker.see("No site found");
  await worker.press(headerButton(4));
  await worker.page.locator("#header input").fill("Lane");
  await worker.see("No results found");
});

test("the way back from a row leads to where it stood, and the menu to the list's top", async () => {
  const visits = Array.from({ length: 90 }, (_, place) => mission(`B-${place}`, place, [0, "08:00", "09:00"], "FIXED"));
  const worker = await openSites("/sites", { sample: { planning: visits } });
  const { page } = worker;
  const row = page.locator("#sitesPage li").nth(70);
  // The edge is measured from the top of the window, so an equal value means that the list is
  // scrolled as it was.
  const top = async () => (await row.boundingBox())?.y;
  const open = async () => {
    // A screen that fades in takes no taps, and the next try would scroll.
    await page.locator(".fade-enter").waitFor({ state: "detached" });
    await worker.tap(row);
    await worker.see("Description");
    // Until the old list has left the document, its row would still answer and the check after the
    // way back would prove nothing.
    await page.locator("#sitesPage").waitFor({ state: "detached" });
  };
  await row.scrollIntoViewIfNeeded();
  const before = await top();
  await open();
  await worker.press(".back-button");
  await expect.poll(top).toBe(before);
  await open();
  // The browser's own way back must restore the place just as the button does.
  await page.goBack();
  await expect.poll(top).toBe(before);

  await worker.press("#menuPanel-home");
  await worker.press("#panelLink-planning");
  await page.locator("#sitesPage").waitFor({ state: "detached" });
  await worker.press("#menuPanel-home");
  await worker.press("#panelLink-sites");
  await row.waitFor();
  // Opened from the menu, the list forgets the kept place, so the row lies far down again.
  expect(await top()).toBeGreaterThan(844);

  // The row is the same when the search through which it was found has closed.
  await worker.press(headerButton(4));
  await page.locator("#header input").fill("Riverside");
  const found = page.locator("#sitesPage li").nth(4);
  // The row's number differs between the search results and the full list, so its link is what
  // identifies it later.
  const link = await found.locator("a").getAttribute("href");
  const place = (await found.boundingBox())?.y ?? 0;
  await worker.tap(found);
  await worker.press(".back-button");
  const opened = page.locator(`#sitesPage a[href="${link}"]`);
  // A precision of -1 allows a difference of less than 5 pixels.
  await expect.poll(async () => (await opened.boundingBox())?.y).toBeCloseTo(place, -1);
});

test("a site moves to the worker, also when the session was lost", async () => {
  const worker = await openSites("/site/A-3");
  await worker.see("Description");
  // The first request meets a lost session and the application has to send it again by itself. The
  // server therefore receives two; the empty object below matches the first, whatever it holds.
  worker.server.loseSession();
  await moveHere(worker);
  await worker.see("The site has been moved to your position");
  expect(await worker.server.received("updateCustomer", 2)).toMatchObject([
    {},
    {
      customer: {
        customerId: "C-201",
        customerName: "Greenfield Primary School",
        location: { lon: -1.6188, lat: 52.2037 },
      },
    },
  ]);
  // What the phone has told takes the place of what it was told.
  await worker.isGone("Description");
});

test("each relocation that fails is told, and another try is possible", async () => {
  const worker = await openSites("/site/A-3");
  const { page, server } = worker;
  await worker.see("Description");
  const fails = async () => {
    await moveHere(worker);
    await worker.see("Send fail");
    // The message has to go before the next try, or that try would pass on the sight of the old
    // one.
    await worker.isGone("Send fail");
  };
  server.disturb("updateCustomer", { code: 5, times: 1 });
  await fails();
  await server.loseNetwork();
  await fails();
  await server.findNetwork();
  await page.evaluate(() => void (fakePhone.position = undefined));
  await fails();
  // Of the three tries just the refused one reached the server: the second had no network and the
  // third no position to send.
  expect(await server.received("updateCustomer")).toHaveLength(1);
  await worker.see("Description");
});

test("the sites of one customer share their photos", async () => {
  const worker = await openSites("/site/A-1");
  await worker.press("Photo");
  await worker.press("Camera");
  await worker.see(".photo-thumbnails img");
  await worker.press("#managePhotosPage .ui-header > a");
  await worker.see("#detailSitePage .svg-icon-counter-photo");

  // A new appointment of the customer comes last and has no photos of its own.
  worker.server.office.planning.push(mission("A-5", 0, [2, "08:00", "09:00"], "FIXED"));
  await worker.goTo("/sites");
  await worker.press(headerButton(3));
  // The fifth row shows that the refresh has brought A-5; before that its page would have nothing
  // to show.
  await expect.poll(() => names(worker)).toHaveLength(5);
  await worker.goTo("/site/A-5");
  await worker.press("Photo");
  await worker.press("Select");
  await worker.press("Select all");
  await worker.press("Send");
  await worker.see("1 photo sent");
  // The photo was taken at A-1 but is sent from A-5. Folder and file name carry the customer,
  // C-200, and neither appointment.
  expect(await worker.server.uploads()).toMatchObject([
    { part: "Customers/C-200", fileName: "photo_for_C-200_0.jpeg" },
  ]);
  await worker.press("Photo");
  await worker.press("Select");
  await worker.press("Select all");
  await worker.press("Delete");
  await worker.see("Delete selected photos?");
  await worker.press("Confirm");
  await worker.see("No photo found");
});

test("nothing is asked or sent for a customer whom nobody knows", async () => {
  const worker = await openSites("/site/A-4");
  await worker.see("Mill Lane Surgery");
  await worker.see("Schedule an appointment");
  expect(await worker.page.getByText("Photo", { exact: true }).count()).toBe(0);
  // A site with a known customer is opened next because its request is sure to come. Once it is
  // there, a list with C-201 alone proves that A-4 asked for nothing.
  await worker.goTo("/site/A-3");
  await worker.see("Description");
  expect(await worker.server.received("getCustomer")).toMatchObject([{ customerId: "C-201" }]);
});

test("a site that a refresh takes away leaves the way back", async () => {
  const worker = await openSites("/site/A-3", { configuration: { synchroTimeout: 0.05 } });
  await worker.see("Photo");
  // Takes out A-3, the third appointment, while its page is open. The flag on the next line tells
  // the phone's regular refresh that there is something to fetch.
  worker.server.office.planning.splice(2, 1);
  worker.server.office.hasChanged = true;
  await worker.isGone("Photo");
  await worker.see("Site");
  await worker.press("#detailSitePage .back-button");
  await worker.isAt("/sites");
});
