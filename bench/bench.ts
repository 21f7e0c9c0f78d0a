/*
 * Compares the built app with simpler yardsticks in a real Chromium and prints each result as a
 * ratio. The benchmark pages are first built into a temporary folder, then one server offers the
 * app at `/` and those pages at `/bench/`. Each measurement yields pairs of milliseconds, the
 * measured work first and its yardstick second, which `print` reduces to medians. The `finally`
 * block closes browser and server and deletes the folder, also when a measurement throws.
 */
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { type Browser, chromium } from "playwright-core";
import { build } from "vite";
import { alias } from "../build/modules";
import { startServer } from "../stand-in/server";
import { browserPath } from "../tests/browser-path";
import { scanning } from "./scanning";

/**
 * Sorts the given array in place, so callers pass a fresh one. Of 15 values it takes index 7, the
 * middle; of an even count, the upper of the two middle ones.
 */
const median = (values: number[]) => values.sort((one, other) => one - other)[Math.floor(values.length / 2)];

function print(what: string, than: string, pairs: [number, number][]) {
  // Each column gets its own median, so the ratio is one of medians: [10, 5], [30, 6], [20, 4]
  // give 20 and 5, printed as 4.0.
  const [time, yardstick] = [0, 1].map((place) => median(pairs.map((pair) => pair[place])));
  const ratio = (time / yardstick).toFixed(1);
  console.log(`${ratio.padStart(5)}  ${what} (${time.toFixed(1)} ms) to ${than} (${yardstick.toFixed(1)} ms)`);
}

/** Milliseconds from opening a page until the browser has painted the login form's first field. */
async function opening(browser: Browser, url: string): Promise<number> {
  // A context of its own for each opening starts with empty storage and cache, so no run profits
  // from the one before.
  const context = await browser.newContext({ viewport: { width: 390, height: 844 } });
  const page = await context.newPage();
  // Must be registered before `goto`, as it has to watch the document before the page's scripts
  // fill it.
  await page.addInitScript(() => {
    new MutationObserver((_, observer) => {
      if (!document.getElementById("userLogin")) return;
      observer.disconnect();
      // The frame callback runs just before painting and the timeout after it. `performance.now()`
      // counts from the start of the navigation, so it is already the duration.
      requestAnimationFrame(() => setTimeout(() => Object.assign(globalThis, { shownAt: performance.now() })));
    }).observe(document, { childList: true, subtree: true });
  });
  await page.goto(url);
  const shownAt = await page.waitForFunction(() => (globalThis as { shownAt?: number }).shownAt);
  const time = (await shownAt.jsonValue()) as number;
  await context.close();
  return time;
}

const dist = process.env.DIST ?? resolve(import.meta.dirname, "../dist");
const pages = await mkdtemp(join(tmpdir(), "bench-"));
const root = resolve(import.meta.dirname, "pages");
// The relative `base` lets the built pages find their scripts under `/bench/`.
await build({
  configFile: false,
  root,
  base: "./",
  logLevel: "warn",
  resolve: { alias },
  build: {
    outDir: pages,
    emptyOutDir: true,
    target: "es2020",
    modulePreload: false,
    chunkSizeWarningLimit: 10_000,
    rollupOptions: { input: ["empty", "data", "maps"].map((name) => resolve(root, `${name}.html`)) },
  },
});
const server = await startServer({
  pages: { "/": dist, "/bench/": pages },
});
/**
 * Chromium does not start as root with its sandbox on; `getuid` is missing on Windows, hence the
 * optional call.
 */
const browser = await chromium.launch({
  executablePath: await browserPath(),
  args: process.getuid?.() === 0 ? ["--no-sandbox"] : [],
});
try {
  const openings: [number, number][] = [];
  // The two openings alternate, so a machine that slows down burdens both alike.
  for (let run = 0; run < 15; run++)
    openings.push([await opening(browser, server.url), await opening(browser, `${server.url}bench/empty.html`)]);
  print("opening the page, to the login form", "an empty React page", openings);

  const [many, few] = [await scanning(browser, dist, 500), await scanning(browser, dist, 50)];
  // Both lists hold one time per scan in the same order, so they are paired by place.
  print(
    "a scan among 500 parcels, from the position's answer",
    "one among 50",
    many.map((time, place) => [time, few[place]]),
  );

  const page = await browser.newPage();
  await page.goto(`${server.url}bench/data.html`);
  print("1,000 appointments into records", "JSON.parse of their text", await page.evaluate("records()"));
  print("one save of a 4 MB state", "JSON.stringify of it", await page.evaluate("save()"));
  print("one save while 20 full photos wait", "one without any", await page.evaluate("saveWithPhotos()"));
  print("of that, the browser's own writing", "JSON.stringify", await page.evaluate("write()"));

  await page.goto(`${server.url}bench/maps.html`);
  // The keys are the names of global functions on the maps page: `day` is run as `day()`.
  for (const [map, what] of Object.entries({ day: "a day of 100 appointments", crowd: "5,000 customers" })) {
    const { shown, pushed } = await page.evaluate<Record<string, [number, number][]>>(`${map}()`);
    print(`a map of ${what}`, "the map library alone", shown);
    print("the longest picture while it is moved", "the same", pushed);
  }
} finally {
  await browser.close();
  await server.close();
  await rm(pages, { recursive: true });
}
