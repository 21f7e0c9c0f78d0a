/*
 * Works through the gallery's "tables" section, opened afresh before each test. The page holds a
 * long table, "many", and a small one, "owned", and writes what its tables report into an output
 * element. Tests either compare positions on the screen or read that report after a tap, a hover
 * or a drag. All helpers use the shared worker, so they may be called inside a test only.
 */
import { beforeEach, expect, test } from "vitest";
import { openGallery, type Worker } from "./harness";

let worker: Worker;
beforeEach(async () => {
  worker = await openGallery("tables");
});

const table = (id: string) => worker.page.locator(`#${id}`);
const report = () => worker.page.locator("output").innerText();
/**
 * Counts just the rows that carry an id.
 */
const rows = () => table("owned").locator("tr[id]").count();
/** Left and right edges of the cells of a row. */
const edges = (id: string, row: string) =>
  table(id)
    .locator(row)
    .first()
    .locator("th, td")
    .evaluateAll((cells) =>
      cells.flatMap((cell) => {
        // Rounding keeps fractions of a pixel from counting as a shift between header and body.
        const { left, right } = cell.getBoundingClientRect();
        return [Math.round(left), Math.round(right)];
      }),
    );

test("the header stays above its columns while 300 rows scroll, also on a narrower screen", async () => {
  const header = table("many").locator("thead th").first();
  await header.waitFor();
  // The header's place is taken before any scrolling, as the measure for the checks at the end.
  const place = await header.boundingBox();
  await table("many").locator("tr[id]").last().scrollIntoViewIfNeeded();
  await worker.tap(table("many").locator("tr[id]").last().locator("td").first());
  // Rows are counted from 0, so the last of 300 reports 299.
  expect(await report()).toMatch(/^299 /);

  await worker.page.setViewportSize({ width: 300, height: 844 });
  await table("many")
    .locator(".scrollable")
    .evaluate((area) => area.scrollTo(40, 0));
  await expect.poll(() => edges("many", "thead tr")).toEqual(await edges("many", "tbody tr"));
  // The area was scrolled 40 pixels to the right, so the header must have moved as far to the left
  // as the cells below it.
  expect((await header.boundingBox())!.x).toBe(place!.x - 40);
  expect((await header.boundingBox())!.height).toBe(place!.height);
});

test("the owner selects, filters and expands", async () => {
  await worker.tap(table("owned").locator("thead input[type=checkbox]").first());
  expect(await table("owned").locator("tr.active").count()).toBe(6);
  await worker.see("15 / 15 pcs");
  await worker.press("Elbow joint 2");
  await worker.see("On shelf 4");
  // An input without a type is a text field too, but the attribute selector does not match it, so
  // both forms are named.
  await table("owned").locator("thead input[type=text], thead input:not([type])").first().fill("elbow");
  expect(await rows()).toBe(2);
  await worker.tap(table("owned").getByLabel("Part").first());
  expect(await report()).toBe("column part asc");
});

test("the actions of the row on which the pointer rests show at its end", async () => {
  const hover = (text: string) => table("owned").getByText(text, { exact: true }).hover();
  await hover("Elbow joint 2");
  await hover("Sealing tape 3");
  await worker.press("Order 3");
  // The pointer passed over two rows, and the actions of the first must have gone. The report says
  // 2 for "Order 3" because it counts from 0.
  expect(await worker.page.locator(".action-div-table").count()).toBe(1);
  expect(await report()).toContain("order 2");
  await worker.page.mouse.move(5, 5);
  await worker.isGone("Order 3");
});

test("a row is dropped in the body, or nowhere", async () => {
  const row = table("owned").locator("tr[id]").first();
  const other = table("owned").locator("tr[id]").nth(3);
  // A page that scrolls between press and move drags nothing.
  await worker.find("What the tables reported").scrollIntoViewIfNeeded();
  await row.dragTo(other);
  await row.dragTo(worker.find("What the tables reported"));
  // The first drag ends on another row and names the row that was moved; the second ends outside
  // the table and changes nothing but the report.
  expect(await report()).toBe('dropped "Copper pipe 22 mm 1"\nnot dropped');
});
