/*
 * Drives the sample maps of the gallery through a browser and checks their popups, the drawing of
 * a circle, the reports of a marker and the requests for tiles. The popup tests turn a longitude
 * and latitude into a pixel with the map's own projection and tap there, which holds only while
 * the map still stands at the centre they pass in. The others work from the box of the map on the
 * screen or intercept its requests. Each test opens its own gallery page, so no state passes
 * between them.
 */
import { expect, test } from "vitest";
import { openGallery, type Worker } from "./harness";

/** The pixel of a place on a sample map of zoom 13 around this centre, from the map's top left corner. */
const pixel = (lon: number, lat: number, center: { lon: number; lat: number }, [width, height]: number[]) => {
  // Web Mercator draws the world 256 pixels wide at zoom 0 and doubles it with each zoom, so at 13
  // it is 2097152 pixels wide, or about 5825 pixels per degree of longitude.
  const scale = (256 * 2 ** 13) / (2 * Math.PI);
  const x = (degrees: number) => (scale * degrees * Math.PI) / 180;
  const y = (degrees: number) => scale * Math.log(Math.tan(Math.PI / 4 + (degrees * Math.PI) / 360));
  // Screen rows grow downwards while latitude grows upwards, hence the opposite signs. Around
  // -1.59, 52.2 the place "rest" comes out about 45 pixels right of the middle and 97 below it.
  return [width / 2 + x(lon) - x(center.lon), height / 2 - y(lat) + y(center.lat)];
};

async function tapMap(worker: Worker, sample: string, lon: number, lat: number, center: { lon: number; lat: number }) {
  const map = worker.find(`${sample} .ready`);
  await map.scrollIntoViewIfNeeded();
  // A map without a box would count as 0 by 0. The box must be read after scrolling, on the map
  // that is ready.
  const { width = 0, height = 0 } = (await map.boundingBox()) ?? {};
  const [x, y] = pixel(lon, lat, center, [width, height]);
  // The head of a pin stands above its point.
  await worker.tap(map, { position: { x, y: y - 12 }, force: true });
}

const rest = [-1.5822, 52.1898] as const;
const bakery = [-1.6188, 52.2037] as const;

test("a tapped marker shows its popup, also while another one is open, and a tap beside closes it", async () => {
  const worker = await openGallery("maps");
  const tap = (lon: number, lat: number) => tapMap(worker, "#day", lon, lat, { lon: -1.59, lat: 52.2 });
  await tap(...rest);
  await worker.see("Rest");
  await tap(...bakery);
  await worker.see("Hollis Bakery");
  expect(await worker.page.locator("#day .mapPopup").count()).toBe(1);
  // At the edge of the map the popup has moved it, and there it stays.
  const box = async (selector: string) =>
    (await worker.find(selector).boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const map = await box("#day .map");
  await expect.poll(async () => Math.round((await box("#day .mapPopup")).x - map.x)).toBe(20);
  await worker.press("14 Mill Lane, Aldermere");
  const { x, y, width, height } = await box("#day .mapPopup");
  await worker.press("#day .popup-close");
  await worker.isGone("Hollis Bakery");
  // The popup has shifted the map, so the projection in tapMap no longer fits. The marker is found
  // from the popup's old box instead: the middle of its lower edge, 22 pixels further down.
  await worker.page.touchscreen.tap(x + width / 2, y + height + 22);
  await worker.see("Hollis Bakery");
  await worker.page.touchscreen.tap(map.x + 150, map.y + 400);
  await worker.isGone("Hollis Bakery");
  await worker.page.touchscreen.tap(x + width / 2, y + height + 22);
  await worker.see("Hollis Bakery");
  await worker.press("Close the map");
  await worker.see("Closed");
});

test("a popup stands where the map has room for it, and hides the markers under it from the finger", async () => {
  const worker = await openGallery("mapTools");
  const town = { lon: -1.6, lat: 52.2 };
  const tap = (lon: number, lat: number) => tapMap(worker, "#bubbles", lon, lat, town);
  const placing = () => worker.find("#bubbles .mapPopup").getAttribute("positionning");
  await tap(-1.6, 52.211);
  await worker.see("north");
  expect(await placing()).toBe("top-center");
  // The press lands on the popup's own text. If it went through to a marker underneath, another
  // popup would take this one's place.
  await worker.press("It stands where there is room.");
  await worker.press("#bubbles .popup-close");
  await worker.isGone("north");
  await tap(-1.576, 52.2045);
  await worker.see("east");
  expect(await placing()).toBe("top-right");
});

test("a drawn circle is handed over as a polygon, and shows its radius while it is drawn", async () => {
  const worker = await openGallery("mapTools");
  await worker.page.locator("#mode").selectOption("SELECT_MODE_CIRCLE");
  const map = worker.find("#select .ready");
  await map.scrollIntoViewIfNeeded();
  const { x = 0, y = 0 } = (await map.boundingBox()) ?? {};
  const { mouse } = worker.page;
  await mouse.move(x + 150, y + 100);
  await mouse.down();
  // The steps send several moves instead of one jump, as a real drag does. The 50 pixels are about
  // 11.7 metres each at this latitude, which gives the 0.59 km below.
  await mouse.move(x + 200, y + 100, { steps: 5 });
  expect(await worker.find(".tooltip-measure").innerText()).toBe("0.59\u00a0km");
  await mouse.up();
  await worker.isGone(".tooltip-measure");
  const shape = await worker.find("#select output").innerText();
  expect(shape).toMatch(/^POLYGON\(\(-1\.59/);
  // The points are separated by commas, so 33 parts are 32 corners and the first one again, which
  // closes the ring.
  expect(shape.split(",")).toHaveLength(33);
});

test("a marker under the mouse is reported, and where it is dropped", async () => {
  const worker = await openGallery("mapTools");
  const map = worker.find("#reports .ready");
  await map.scrollIntoViewIfNeeded();
  const { x = 0, y = 0, width = 0, height = 0 } = (await map.boundingBox()) ?? {};
  const { mouse } = worker.page;
  const [middle, pin] = [x + width / 2, y + height / 2 - 12];
  // Under the mouse the pin has another picture, for which a busy machine takes its time.
  await worker.page.evaluate(() => void (HTMLImageElement.prototype.decode = () => new Promise(() => {})));
  await mouse.move(middle, pin);
  await worker.see('enter ["middle"]');
  await worker.drag([middle, pin], [middle - 60, pin + 40]);
  // Sixty pixels left are about 0.0103 degrees and forty down about 0.0042, so a marker from -1.6,
  // 52.2 lands near -1.6103, 52.1958.
  await expect.poll(() => worker.find("#reports output").innerText()).toMatch(/drop \[\{"lon":-1\.61\d*,"lat":52\.19/);
});

test.each([
  ["with its version", 'answer({ result: { version: "42" } })', "42"],
  ["without one, where the service has none", "", null],
])("the maker's tiles are asked for %s", async (_, answer, v) => {
  const worker = await openGallery("notices");
  const asked: URL[] = [];
  await worker.page.route(/\/api\/lbs\/layer\/json|\/wmts/, (route) => {
    const url = new URL(route.request().url());
    asked.push(url);
    // The service answers with a script that calls the function named in the request, so the
    // placeholder gives way to that name.
    const body = answer.replace("answer", url.searchParams.get("callback") ?? "");
    return url.pathname === "/wmts" ? route.abort() : route.fulfill({ contentType: "text/javascript", body });
  });
  // The routes are set while another gallery page is open, so that the very first request of the
  // maps page is already caught.
  await worker.page.goto(worker.page.url().replace("notices", "maps"));
  await expect.poll(() => asked.length, { timeout: 10_000 }).toBeGreaterThan(1);
  // This relies on the order of the requests: the version is asked for before the first tile,
  // because the tile's address has to carry it.
  const [version, tile] = asked;
  expect(version.href).toMatch(
    /\/api\/lbs\/layer\/json\?name=STANDARD&appkey=key&apptoken=token&callback=callback\d+$/,
  );
  // Parameter names are compared in capitals, so their spelling in the address does not matter.
  const parameters = new Map(Array.from(tile.searchParams, ([name, value]) => [name.toUpperCase(), value]));
  expect(tile.searchParams.get("v")).toBe(v);
  // At zoom 13 there are 8192 columns: (180 - 1.59) / 360 * 8192 is 4059.8, so the centre lies in
  // column 4059. Latitude 52.2 falls in row 2698 in the same way.
  expect(Object.fromEntries(parameters)).toMatchObject({
    REQUEST: "GetTile",
    LAYER: "STANDARD",
    TILEMATRIXSET: "EPSG:3857",
    TILEMATRIX: "13",
    TILECOL: expect.stringMatching(/^40(59|60)$/),
    TILEROW: expect.stringMatching(/^269\d$/),
  });
});
