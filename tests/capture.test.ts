/*
 * Takes a started appointment's report through photos and a client signature. The photo tests
 * share helpers that count thumbnails and marks in the page, while the server's recorded uploads,
 * compared byte by byte, show which photo went out and how often. Server answers are held back or
 * refused through disturb, which has to be set before Send is pressed. The signature test measures
 * the drawn pixels on the pad and again in the saved picture.
 */
import type { Locator } from "playwright-core";
import { expect, test } from "vitest";
import { mission } from "../stand-in/sample-day";
import { openAppointment, type Worker } from "./harness";

/** A worker in front of the report of a started appointment. */
async function openReport() {
  const worker = await openAppointment(mission("A-1", 0, [0, "09:00", "10:00"], "STARTED"));
  await worker.press("#Report");
  return worker;
}

const thumbnails = ({ page }: Worker) => page.locator(".photo-thumbnail");

/** The mark of a photo that isn't selected is grey. */
const selectedCount = ({ page }: Worker) => page.locator('.photo-mark:not([fill="#858585"])').count();

async function takePhotos(worker: Worker, count: number) {
  // Counting starts from the thumbnails already there: with 2 present and a count of 1, the poll
  // waits for 3. Each photo must show before Camera is pressed again. The increment sits outside
  // the polled callback, so it runs once per photo however often the poll retries.
  for (let taken = await thumbnails(worker).count(); count > 0; count--) {
    await worker.press("Camera");
    await expect.poll(() => thumbnails(worker).count()).toBe(++taken);
  }
}

test("photos are taken, viewed and sent, and the first refusal is told and mended", async () => {
  const worker = await openReport();
  await worker.press("Photo");
  await takePhotos(worker, 3);

  await worker.tap(thumbnails(worker).nth(1));
  await worker.see("2 / 3");
  await worker.tap(worker.page.getByRole("button", { name: "Close" }));

  await worker.press("Select");
  await worker.press("Select all");
  // Select all has marked three photos, and this tap takes the first out again, which leaves the
  // two uploads awaited below.
  await worker.tap(thumbnails(worker).first());
  // Only one upload is refused, so one of the two photos arrives and the other has to be sent
  // again.
  worker.server.disturb("upload", { status: 500, times: 1 });
  await worker.press("Send");
  await worker.see("An error has occurred while sending at least one of the photos");
  const uploads = await worker.server.uploads(2);
  expect(uploads).toMatchObject([{ part: "Appointments/A-1" }, { part: "Appointments/A-1" }]);
  // Differing bytes prove that the two uploads are two photos and not one sent twice.
  expect(uploads[0].bytes.equals(uploads[1].bytes)).toBe(false);

  // What has arrived is selected no more.
  await expect.poll(() => selectedCount(worker)).toBe(1);
  await worker.press("Send");
  await worker.see("1 photo sent");
  await worker.see("+ 2 photo(s)");
  // The single refusal falls on the first upload, so the list reads refused, arrived, then
  // whatever the second Send added. That must be exactly one upload with the refused photo's
  // bytes.
  const [refused, arrived, ...again] = await worker.server.uploads();
  expect(again.map(({ bytes }) => bytes.equals(refused.bytes))).toEqual([true]);
  expect(arrived.bytes.equals(refused.bytes)).toBe(false);
});

test("photos that arrive while their page is open again are sent once more only when tapped", async () => {
  const worker = await openReport();
  const { server } = worker;
  const selectAll = async () => {
    await worker.press("Select");
    await worker.press("Select all");
  };
  let answer = () => {};
  // Uploads stay unanswered until answer() is called, which lets the test leave the page and come
  // back while they are under way.
  server.disturb("upload", { wait: new Promise<void>((resolve) => (answer = resolve)) });
  await worker.press("Photo");
  await takePhotos(worker, 2);
  await selectAll();
  await worker.press("Send");
  await server.uploads(2);
  await worker.press("#managePhotosPage .ui-header > a");
  await worker.press("Photo");
  await selectAll();
  // Both photos are selected on the reopened page while their uploads still wait. Once the answers
  // come, the count has to fall from 2 to 0 without a tap.
  await expect.poll(() => selectedCount(worker)).toBe(2);
  answer();
  await expect.poll(() => selectedCount(worker)).toBe(0);
  await worker.press("Select all");
  await worker.press("Send");
  await worker.see("2 photos sent");
  await worker.press("OK");
  expect(await selectedCount(worker)).toBe(0);

  await worker.press("Cancel");
  await takePhotos(worker, 1);
  await selectAll();
  // All three photos carry the mark, though two have already arrived. The message after Send
  // speaks of 1 photo, since only the new one goes out.
  expect(await selectedCount(worker)).toBe(3);
  await worker.press("Send");
  await worker.see("1 photo sent");
  await worker.press("Photo");
  await selectAll();
  // The photo is selected before and after these two taps, but having been tapped, it is sent
  // again although it had arrived.
  for (const _ of ["out of the selection", "into it again"]) await worker.tap(thumbnails(worker).first());
  await worker.press("Send");
  await worker.see("1 photo sent");
  // The record must hold four uploads: two from the first Send, one for the third photo and one
  // for the photo tapped out and in. Pressing Select all and Send after the first two had arrived
  // therefore added none.
  const [first, second, third, ...again] = (await server.uploads()).map(({ bytes }) => bytes.toString("base64"));
  expect(new Set([first, second, third]).size).toBe(3);
  expect(again).toEqual([first]);
});

test("a picture that cannot be had leaves the camera ready, and deleted photos go", async () => {
  const worker = await openReport();
  await worker.press("Photo");
  for (const failure of [{ cameraFailure: "No Image Selected" }, { cameraPicture: "AAAA" }]) {
    // The callback runs inside the page and can't see the test's variables, so the failure is
    // handed over as an argument. The void keeps the assigned object from being returned to the
    // test.
    await worker.page.evaluate((failure) => void Object.assign(fakePhone, failure), failure);
    await worker.press("Camera");
    await worker.see("Camera");
    // Both settings are cleared after each round, so that neither failure reaches the next round
    // or the photos taken after the loop.
    await worker.page.evaluate(
      () => void Object.assign(fakePhone, { cameraFailure: undefined, cameraPicture: undefined }),
    );
  }
  await takePhotos(worker, 2);
  await worker.press("Select");
  await worker.press("Delete");
  await worker.see("No photo was selected");
  await worker.press("OK");
  await worker.tap(thumbnails(worker).first());
  await worker.press("Delete");
  await worker.press("Confirm");
  await expect.poll(() => thumbnails(worker).count()).toBe(1);

  // The same photos have a screen of their own.
  await worker.goTo("/photoPage/event/A-1");
  await worker.page.waitForURL(/photoPage/);
  const header = worker.page.locator("#header").last();
  // The tap on nth(1) below picks a link by its place, so the header must have its three links
  // first.
  await expect.poll(() => header.locator("a").count()).toBe(3);
  await worker.tap(thumbnails(worker).last());
  await worker.tap(header.locator("a").nth(1));
  await worker.press("Confirm");
  await expect.poll(() => thumbnails(worker).count()).toBe(0);
});

/** Where the ink of a drawing begins and ends, in pixels of the surface that it was drawn on. */
const inkBounds = (drawing: Locator) =>
  drawing.evaluate((element: HTMLCanvasElement | HTMLImageElement) => {
    const { clientWidth, clientHeight } = element;
    // An image brings its natural size. A canvas has no such properties, so the defaults apply and
    // its displayed size is used.
    const { naturalWidth: width = clientWidth, naturalHeight: height = clientHeight } = element as HTMLImageElement;
    const context = Object.assign(document.createElement("canvas"), { width, height }).getContext("2d")!;
    // Transparent pixels read as 0, the same as black. Without the white ground, the empty parts
    // of a drawing would count as ink.
    context.fillStyle = "white";
    context.fillRect(0, 0, width, height);
    context.drawImage(element, 0, 0, width, height);
    const { data } = context.getImageData(0, 0, width, height);
    // Pixels take four bytes each, so place * 4 is the red value of a pixel; below 128 counts as
    // ink.
    const ink = Array.from({ length: width * height }, (_, place) => place).filter((place) => data[place * 4] < 128);
    // Places run row by row: with a width of 390, place 800 is column 20 of row 2.
    const [columns, rows] = [ink.map((place) => place % width), ink.map((place) => Math.floor(place / width))];
    // The result is left, right, top, bottom. A drawing without ink gives Infinity and -Infinity.
    return [columns, rows].flatMap((places) => [Math.min(...places), Math.max(...places)]);
  });

test("a signature outlives a turn of the phone, is kept, and can be taken back", async () => {
  const worker = await openReport();
  const { page } = worker;
  await worker.press("Client signature");
  const pad = page.locator("canvas");
  await worker.drawOnPad();
  await page.setViewportSize({ width: 844, height: 390 });
  // Measured after the turn, so the saved picture is compared with the pad as it looks in
  // landscape.
  const drawn = await inkBounds(pad);

  const [again, done] = [page.locator(".capture-buttons a").first(), page.locator(".capture-buttons a").last()];
  await worker.tap(done);
  const saved = page.locator("#imageSign");
  const source = await saved.getAttribute("src");
  expect(atob(source!.split(",")[1])).toContain("<path");
  // The pad's own text of this line is more than twice as long, and a day's signatures would fill the phone's storage.
  expect(source!.length).toBeLessThan(1000);
  // The bounds are compared pair by pair, and the worst of the four may be off by less than 3
  // pixels.
  const distances = (await inkBounds(saved)).map((bound, place) => Math.abs(bound - drawn[place]));
  expect(Math.max(...distances)).toBeLessThan(3);

  await worker.press("Client signature");
  await worker.tap(again);
  await pad.waitFor();
  // Confirming the pad after it has been cleared removes the signature kept earlier, so its image
  // must vanish from the report.
  await worker.tap(done);
  await expect.poll(() => saved.count()).toBe(0);
});
