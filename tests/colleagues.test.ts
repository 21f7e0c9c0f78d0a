/*
 * Checks the list of colleagues from a configured set: who is shown, in which order, and that a
 * meeting link, a colleague's page and a phone number can be reached from it.
 */
import { expect, test } from "vitest";
import { openWorker, type Worker } from "./harness";

/**
 * Takes only the first child node of each line, so that further content in the line stays out of
 * the name.
 */
const names = ({ page }: Worker) =>
  page
    .locator(".colleague-tile .list-paragraph-line-up")
    .evaluateAll((lines) => lines.map((line) => line.firstChild?.textContent));

test("colleagues are listed with the way to them, and reached", async () => {
  const coWorkersList = [
    { id: "W-1", firstName: "Nora" },
    { id: "W-2", firstName: "Abel", lastName: "Young", phone: "07700 900102" },
    { id: "W-3", firstName: "Zoe" },
  ];
  const worker = await openWorker({ phone: true, configuration: { coWorkersList } });
  await worker.logIn();
  await worker.goTo("/colleagues");
  await worker.see("Distance: 820 m");
  // W-1 is configured but not listed. Zoe stands before Abel until the list is sorted by first
  // name.
  expect(await names(worker)).toEqual(["Zoe", "Abel"]);
  await worker.press("#colleaguePage .ui-header > a >> nth=1");
  await worker.press("Sort by first name");
  await expect.poll(() => names(worker)).toEqual(["Abel", "Zoe"]);

  await worker.press("#colleaguePage .colleague-launchers a >> nth=0");
  const opened = async () => (await worker.phoneCalls("browser.open _system"))[0]?.with;
  await expect.poll(opened).toBe("https://teams.microsoft.com/l/meeting");

  await worker.press(".colleague-tile a >> nth=0");
  // The first tile leads to W-2 because the sorting above has put Abel on top.
  await worker.isAt("/colleague/W-2");
  await worker.press("07700 900102");
  await worker.see("Call");
});
