import { expect, test } from "vitest";
import { openWorker } from "./harness";

test.each([
  { phone: true, version: "3.5.39", day: 1 },
  { phone: true, version: "3.5.38", day: undefined },
  { phone: true, version: "", day: undefined },
  { phone: false, version: "", day: 1 },
])("phone $phone: the state that version $version saved", async ({ phone, version, day }) => {
  const { page } = await openWorker({ phone });
  await page.addInitScript((version) => {
    sessionStorage.setItem("key-store/version", version);
    localStorage.setItem("state", JSON.stringify({ planning: { day: 1 } }));
  }, version);
  await page.reload();
  await page.locator("#main > *").waitFor();
  const state = await page.evaluate(() => JSON.parse(localStorage.getItem("state") ?? "{}"));
  expect(state.planning?.day ?? undefined).toBe(day);
  if (phone) expect(await page.evaluate(() => sessionStorage.getItem("key-store/version"))).toBe("3.5.39");
});
