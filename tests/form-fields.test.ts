/*
 * Operates the form widgets of the gallery as a finger and a keyboard would, then compares the
 * page's state with what was done. The first test reads the model and the sent form as JSON from
 * the page. The second sets the real state of boxes and radio buttons against their look.
 */
import { expect, test } from "vitest";
import { openGallery } from "./harness";

test("each tap on a field changes its model once, and a header button sends the form", async () => {
  const worker = await openGallery("fields");
  const { page } = worker;
  const values = async () => JSON.parse((await page.locator("#values").textContent()) ?? "");
  expect(await values()).toEqual({ allDay: false, "A.1": { leak: true }, priority: "0", remember: false });
  // No priority on offer, but it is the one that would be sent.
  expect(await page.locator("#visit-priority option:checked").innerText()).toBe("0");

  await worker.type("visit-name", "Clara");
  await worker.type("visit-note", "Ring twice");
  const [allDay, leak, readOnly] = ["All day", "Leak found", "Read only"].map((name) =>
    page.getByRole("switch", { name }),
  );
  // One tap must turn All day from false to true and Leak found from true to false; a change made
  // twice would put both back.
  await worker.tap(allDay);
  await worker.tap(leak);
  await worker.tap(readOnly);
  await worker.press("Remember me");
  await worker.press("Urgent");
  await page.selectOption("#visit-priority", "High");
  await worker.press(".ui.dropdown");
  await worker.press("Idris Vaughan");
  const expected = {
    name: "Clara",
    note: "Ring twice",
    allDay: true,
    "A.1": { leak: false },
    priority: "1",
    remember: true,
    urgent: true,
    colleagueIds: ["7"],
  };
  expect(await values()).toEqual(expected);
  // The tap on the read-only switch leaves it on.
  expect(await readOnly.getAttribute("aria-checked")).toBe("true");

  await worker.press(".header-button-right");
  expect(JSON.parse((await page.locator("#sent").textContent()) ?? "")).toEqual(expected);
});

test("entries show what their owner keeps, by touch and by keyboard", async () => {
  const worker = await openGallery("fields");
  const { page } = worker;
  const isChecked = (id: string) => page.locator(`[id="${id}"]`).isChecked();
  // The look comes from a class on the label, apart from the input's own state, so the two could
  // disagree.
  const looksChecked = (id: string) => page.locator(`#labelFor-${id}:is(.ui-checkbox-on, .ui-radio-on)`).isVisible();
  const state = async () =>
    Promise.all(
      ["repair", "inspection", "ascending", "descending"].map(async (id) => [
        await isChecked(id),
        await looksChecked(id),
      ]),
    );

  await worker.press("inspection");
  await worker.press("descending");
  await page.locator("#repair").press("Space");
  // Pairs of real state and look, in the order of the ids above.
  expect(await state()).toEqual([
    [false, false],
    [true, true],
    [false, false],
    [true, true],
  ]);
});
