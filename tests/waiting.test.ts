/*
 * Drives the application in a browser against a server that the tests can make fail, and checks
 * that whatever cannot be sent is kept and arrives later. The path that recurs is to disturb an
 * operation, make a change on the page, see it wait, call disturb again without a disturbance and
 * poll the server until the change is there. In between, some tests restart the page, open a
 * second tab or change the worker, to see what the saved state holds.
 */
import { expect, test } from "vitest";
import { mission, sampleDay } from "../stand-in/sample-day";
import { openAppointment, openWorker, Worker } from "./harness";

const planned = mission("A-1", 0, [0, "09:00", "10:00"], "FIXED");
/** Every third second. */
const refreshed = { configuration: { synchroTimeout: 0.05 } };

/**
 * Asks the server and not the page, so a poll on it ends only when the change has arrived there.
 */
const statusAt = ({ server }: Worker) => server.office.find("A-1").status;
/** A refresh, and the time that waiting changes leave the network to settle. */
const soon = { timeout: 30_000 };

/** Takes so many photos of a megabyte and a half each, as text, in an open appointment, and sees their sending fail. */
async function sendPhotosInVain(worker: Worker, count: number) {
  await worker.press("#Report");
  await worker.press("Photo");
  // The seed is both the number of the photo and the start of its noise, so the photos of one call
  // can be told apart by their bytes. It begins at 1 because a seed of 0 would stay 0 in the
  // multiplication below.
  for (let seed = 1; seed <= count; seed++) {
    await worker.page.evaluate((seed) => {
      const canvas = Object.assign(document.createElement("canvas"), { width: 1000, height: 760 });
      const context = canvas.getContext("2d") as CanvasRenderingContext2D;
      const noise = context.createImageData(canvas.width, canvas.height);
      // Noise hardly compresses, which keeps the JPEG large. With seed 1 the values are 16807,
      // 282475249 and 1622650073, so the first pixel gets red 167, green 241 and blue 217; its
      // fourth byte is the opacity, 255. The products stay below 2 to the power of 53 and are
      // therefore exact.
      for (let place = 0, value = seed; place < noise.data.length; place++) {
        value = (value * 16807) % 2147483647;
        noise.data[place] = place % 4 === 3 ? 255 : value % 256;
      }
      context.putImageData(noise, 0, 0);
      // Only the part after the comma is the picture in base64. It has to be in place before the
      // press on Camera.
      fakePhone.cameraPicture = canvas.toDataURL("image/jpeg", 0.97).split(",")[1];
    }, seed);
    await worker.press("Camera");
    await expect.poll(() => worker.page.locator(".photo-thumbnail").count()).toBe(seed);
  }
  await worker.press("Select");
  await worker.press("Select all");
  await worker.press("Send");
  await worker.see("An error has occurred while sending at least one of the photos");
}

test("what a weak signal held back arrives after a restart, whatever screen it shows", async () => {
  const worker = await openAppointment(planned);
  const { page, server } = worker;
  for (const operation of ["updateEvent", "upload"] as const) server.disturb(operation, { status: 502 });
  await worker.press("Accept");
  await worker.see("Waiting for a network connection...");
  await worker.press("Begin");
  await sendPhotosInVain(worker, 3);

  // All is well again only once the application has ended: a photo whose answer a restart cuts off is sent twice.
  const failed = (await server.uploads(3)).length;
  // Commit returns as soon as the new document has replaced the old one, without waiting for it to
  // load, so only the new start meets a server that is well again.
  await page.reload({ waitUntil: "commit" });
  for (const operation of ["updateEvent", "upload"] as const) server.disturb(operation);
  await expect.poll(() => statusAt(worker), soon).toBe("STARTED");
  const uploads = await server.uploads(failed + 3);
  // The failed uploads are cut off. Three different contents among the rest mean that each photo
  // arrived; a repeated one in place of another would leave two.
  expect(new Set(uploads.slice(failed).map(({ bytes }) => bytes.toString("base64"))).size).toBe(3);
});

test("more photos than the saved state can hold wait over restarts, also while their database gives no answer", async () => {
  const worker = await openAppointment(mission("A-1", 0, [0, "09:00", "10:00"], "STARTED"), refreshed);
  const { page, server } = worker;
  // The script runs in each new document before the page's own, and session storage outlasts a
  // reload, so a state set later takes effect at the next reload.
  await page.addInitScript(() => {
    const state = sessionStorage.getItem("database");
    if (state)
      IDBFactory.prototype.open = () => {
        // A request whose handlers are never called, while the other state throws at once.
        if (state === "silent") return {} as IDBOpenDBRequest;
        throw new Error("No database");
      };
  });
  server.disturb("upload", { status: 502 });
  await sendPhotosInVain(worker, 6);
  await server.uploads(6);
  for (const state of ["silent", "failing"]) {
    await page.evaluate((state) => sessionStorage.setItem("database", state), state);
    await page.reload();
    const refreshes = (await server.received("getEvents")).length;
    // Two further refreshes give the application time to try the photos while the database is out
    // of reach.
    await server.received("getEvents", refreshes + 2);
  }
  await page.evaluate(() => sessionStorage.removeItem("database"));
  await page.reload({ waitUntil: "commit" });
  const failed = (await server.uploads()).length;
  server.disturb("upload");
  const sent = (await server.uploads(failed + 6)).map(({ bytes }) => bytes.toString("base64"));
  expect(sent).toHaveLength(failed + 6);
  // A photo sent twice in place of another would leave fewer than six contents here. The check
  // over all uploads below would count a photo damaged in an earlier attempt as a seventh.
  expect(new Set(sent.slice(failed)).size).toBe(6);
  // None was sent empty while the database gave no answer.
  expect(new Set(sent).size).toBe(6);
  await worker.goTo("/eventNewPage/A-1");
  await worker.press("#Report");
  await worker.press("Photo");
  const widths = () =>
    page
      .locator(".photo-thumbnail img")
      .evaluateAll((images) => images.map((image) => (image as HTMLImageElement).naturalWidth));
  // An image that did not load has a natural width of 0, so six times 1000, the width of the
  // canvas, shows that the pictures themselves came back.
  await expect.poll(widths).toEqual(Array(6).fill(1000));
});

test("a change that waits outlasts an update of the application, and the planning shows it", async () => {
  const worker = await openAppointment(planned);
  const { page, server } = worker;
  server.disturb("updateEvent", { status: 502 });
  await worker.press("Accept");
  await worker.see("Waiting for a network connection...");
  await page.evaluate(() => sessionStorage.setItem("key-store/version", "3.5.38"));
  await page.goto(server.url);
  await worker.logIn();
  await worker.goTo("/eventNewPage/A-1");
  // The server still refuses the acceptance here, so Begin can only come from the change that was
  // kept.
  await worker.see("Begin");
  server.disturb("updateEvent");
  await expect.poll(() => statusAt(worker), soon).toBe("ACCEPTED");
});

test.each([
  { name: "an HTTP error", status: 502 },
  { name: "a cut connection", cut: true },
])("a change that met $name arrives with the next refresh", async (disturbance) => {
  const worker = await openAppointment(planned, refreshed);
  worker.server.disturb("updateEvent", disturbance);
  await worker.press("Accept");
  await worker.find("Waiting for a network connection...").waitFor(soon);
  worker.server.disturb("updateEvent");
  await expect.poll(() => statusAt(worker), soon).toBe("ACCEPTED");
});

test("a change whose session was not opened again arrives once it is", async () => {
  const worker = await openAppointment(planned, refreshed);
  // Comes before the session is lost, or a refresh could open a new one in between.
  worker.server.disturb("openSession", { code: 20 });
  worker.server.loseSession();
  await worker.press("Accept");
  await worker.see("Information not synchronized. Please log into the app again.");
  worker.server.disturb("openSession");
  await expect.poll(() => statusAt(worker), soon).toBe("ACCEPTED");
});

test("a start that is refused later leaves no trace, and what waited behind it arrives", async () => {
  const worker = await openAppointment(planned);
  const { server } = worker;
  const sent = async () => (await server.received("updateEvent")).map(({ event }) => event as Record<string, unknown>);
  await server.loseNetwork();
  await worker.press("Accept");
  await worker.press("Begin");
  await worker.see("Cancel");
  // The start is sent first and takes the single refusal; the acceptance follows it and gets
  // through.
  server.disturb("updateEvent", { code: 100, detail: "The week is closed", times: 1 });
  await server.findNetwork();
  await worker.find("Abandon").waitFor(soon);
  expect((await sent()).map(({ status }) => status)).toEqual(["STARTED", "ACCEPTED"]);
  await worker.press("OK");
  await worker.press("Abandon");
  await worker.type("Why give up?", "No key");
  await worker.press("Confirm");
  await expect.poll(() => statusAt(worker), soon).toBe("CANCELLED");
  // Nothing but the comment may be there: a value left over from the refused start would be a
  // further field.
  expect((await sent()).at(-1)?.["achievement"]).toEqual({ comment: "No key" });
});

test("a tab that another one has replaced starts anew at the next touch", async () => {
  const worker = await openAppointment(planned);
  const page = await worker.page.context().newPage();
  const other = new Worker(page, worker.server);
  await page.goto(worker.server.url);
  await other.logIn();
  await other.goTo("/eventNewPage/A-1");
  await other.press("Accept");
  await other.see("New status of appointment: Scheduled");
  await page.evaluate(() => void dispatchEvent(new Event("blur")));
  await worker.see("Accept");
  // This tab still shows the old state. The press may only make it start anew; if it also
  // accepted, the server would have received a second change.
  await worker.press("Accept");
  await worker.see("Begin");
  expect(await worker.server.received("updateEvent")).toHaveLength(1);
});

test("a tab that starts holds the saved state at once, even when the one left behind has more to save", async () => {
  const worker = await openAppointment(planned, { phone: false });
  // The new tab starts from this storage without a login, so the state has to be saved before it
  // opens.
  await worker.page.waitForFunction(() => localStorage.getItem("state")?.includes("A-1"));
  const page = await worker.page.context().newPage();
  await page.goto(`${worker.server.url}#/eventNewPage/A-1`);
  await worker.page.evaluate(() => void dispatchEvent(new Event("offline")));
  const other = new Worker(page, worker.server);
  await other.press("Accept");
  await other.see("New status of appointment: Scheduled");
});

test("a refresh that the server does not answer keeps the worker neither from the alert button nor from the screen", async () => {
  const worker = await openWorker({ configuration: { synchroTimeout: 2 } });
  // Replaced before the login, so that the timers set from then on wait for runFor. With a
  // synchroTimeout of 2 minutes, a refresh falls due within the 120 seconds below.
  await worker.page.clock.install();
  await worker.logIn();
  await worker.see(".btn-sos");
  // This promise never settles, so the refresh is still open when the loader has to be gone.
  worker.server.disturb("getEvents", { wait: new Promise(() => {}) });
  await worker.page.clock.runFor(120_000);
  await worker.see(".loader-popup");
  await worker.press(".btn-sos");
  await worker.press(".btn-sos");
  await worker.press("Cancel");
  await worker.page.clock.runFor(10_500);
  await worker.isGone(".loader-popup");
});

test("of a worker who has left nothing shows to the next, and his unsent report is there when he is back", async () => {
  const data = sampleDay().planning.find(({ id }) => id === "A-1002")?.data;
  const worker = await openAppointment(mission("A-1", 2, [0, "09:00", "10:00"], "STARTED", { data }));
  const { page, server } = worker;
  const logInAs = async (workerId: string) => {
    // The office decides whom the next login belongs to, so the worker changes there first.
    server.office.workerId = workerId;
    await worker.goTo("/home");
    await worker.press("#menuPanel-home");
    await worker.press("Log out");
    await worker.logIn();
  };
  const openForm = async () => {
    await worker.goTo("/manual/A-1");
    return page.locator("#manualMission-description").inputValue();
  };
  const openReport = async () => {
    await worker.goTo("/eventNewPage/A-1");
    const meter = await page.getByLabel("Meter reading").inputValue();
    const comment = await page.getByLabel("Comments").inputValue();
    const rows = await page.locator(".detail-table tbody > tr").count();
    await worker.press("#Report");
    await worker.press("Photo");
    await worker.see("Camera");
    // The count does not wait for anything, so the sight of Camera has to come before it.
    return { meter, comment, rows, photos: await page.locator(".photo-thumbnail").count() };
  };

  await worker.type("Meter reading", "4711");
  await worker.type("Comments", "Come by the back door");
  await worker.press(".detail-add");
  await worker.press("#Report");
  await worker.press("Photo");
  await worker.press("Camera");
  await page.locator(".photo-thumbnail").waitFor();
  await openForm();
  await worker.type("manualMission-description", "Third door");

  await logInAs("W-2");
  expect(await openForm()).toBe("");
  // The same appointment with its three given rows, without the texts, the photo and the fourth
  // row that the first worker added.
  expect(await openReport()).toEqual({ meter: "", comment: "", rows: 3, photos: 0 });
  await page.goto(server.url);
  server.office.workerId = "W-1";
  await worker.logIn();
  expect(await openReport()).toEqual({ meter: "4711", comment: "Come by the back door", rows: 4, photos: 1 });
});
