/*
 * Measures how long the app takes to show a parcel as scanned once the phone's position is known.
 * `scanning` serves the app with a planning of its own, logs in, opens the scan page and enters
 * codes by hand one after another. `watchScans` runs inside the page, where it answers position
 * requests itself and notes both moments in the global `watched`, from which `scanning` reads the
 * difference.
 */
import type { Browser } from "playwright-core";
import { parcels } from "../stand-in/driver-day";
import { at, mission, worker } from "../stand-in/sample-day";
import { startServer } from "../stand-in/server";

interface Watched {
  foundAt: number;
  shownAt?: number;
  codeSeen(code: string): void;
}

/**
 * Also the number of parcels left unscanned at the start, as each scan uses one up.
 */
const scans = 15;

/** Runs in the page before its own scripts. */
function watchScans() {
  const watched: Watched = {
    foundAt: 0,
    codeSeen(code) {
      // Cleared first, or the wait for this scan would end at once with the time of the last one.
      watched.shownAt = undefined;
      new MutationObserver((_, observer) => {
        const tiles = [...document.querySelectorAll(".scan-tile")];
        if (!tiles.some((tile) => tile.textContent?.includes(code))) return;
        observer.disconnect();
        requestAnimationFrame(() => setTimeout(() => (watched.shownAt = performance.now())));
      }).observe(document, { childList: true, subtree: true, characterData: true });
    },
  };
  navigator.geolocation.getCurrentPosition = (found) => {
    // Answers with a fixed position after 100 ms. `foundAt` is taken just before the callback, so
    // this delay is not part of the result.
    setTimeout(() => {
      watched.foundAt = performance.now();
      found({ coords: { latitude: 52.2, longitude: -1.6 } } as GeolocationPosition);
    }, 100);
  };
  Object.assign(globalThis, { watched });
}

/** Milliseconds from the position's answer until a scan is painted, where nearly all of so many parcels are scanned. */
export async function scanning(browser: Browser, dist: string, count: number): Promise<number[]> {
  // With a count of 50, indexes 0 to 14 get no status and 15 to 49 count as picked up, which makes
  // the 35 tiles waited for below.
  const rows = Array.from({ length: count }, (_, index) => ({
    qrcode: `PX-${10_000 + index}`,
    ...(index >= scans && { status: "PickupFromDepot", datetimePickupFromDepot: at(0, "07:30") }),
  }));
  const planning = [mission("T-1", 3, [0, "09:00", "10:00"], "STARTED", { data: parcels("T-1", rows) })];
  const server = await startServer({ pages: { "/": dist }, sample: { planning } });
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  await page.addInitScript(watchScans);
  await page.goto(server.url);
  await page.fill("#userLogin", worker.login);
  await page.fill("#userPassword", worker.password);
  await page.fill("#serverUrl", server.url);
  await page.click("#login-btnConnection");
  await page.waitForURL(/#\/(locationInfo|home)$/);
  // Changing only the hash keeps the page loaded, and with it the login and `watched`.
  await page.evaluate(() => void (location.hash = "/scans"));
  await page.waitForFunction((rest) => document.querySelectorAll(".scan-tile").length === rest, count - scans);

  const times: number[] = [];
  for (const { qrcode } of rows.slice(0, scans)) {
    await page.click("#scan-keyboard_outline");
    await page.fill("#manual_scan", qrcode);
    // The observer must be in place before the click, or a tile that appears quickly could be
    // missed.
    await page.evaluate((code) => (globalThis as unknown as { watched: Watched }).watched.codeSeen(code), qrcode);
    await page.click(".custom-popup .primary-button");
    // Undefined keeps the wait going; a `foundAt` of 5,000 and a `shownAt` of 5,042 end it with
    // 42.
    const time = await page.waitForFunction(() => {
      const { shownAt, foundAt } = (globalThis as unknown as { watched: Watched }).watched;
      return shownAt && shownAt - foundAt;
    });
    times.push((await time.jsonValue()) as number);
    // The next scan starts only when the loading popup has left the page.
    await page.locator(".loader-popup").waitFor({ state: "detached" });
  }
  await context.close();
  await server.close();
  return times;
}
