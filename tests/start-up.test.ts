/*
 * Checks how the application starts: which saved state it takes over, how it recovers when a
 * script cannot be fetched, and whether the built modules match the sources. The pages are
 * reloaded or the network is tampered with before the start that is being tested.
 */
import { expect, test } from "vitest";
import { sourceModules } from "../build/modules";
import { openWorker } from "./harness";

// On a phone the saved day survives just when the stored version is 3.5.39; an older or empty one
// discards it. In a browser the state is kept without regard to the version.
test.each([
  { phone: true, version: "3.5.39", day: 1 },
  { phone: true, version: "3.5.38", day: undefined },
  { phone: true, version: "", day: undefined },
  { phone: false, version: "", day: 1 },
])("phone $phone: the state that version $version saved", async ({ phone, version, day }) => {
  const { page } = await openWorker({ phone });
  // The script runs before the page's own ones, and from the next load on. That is why the reload
  // follows: the application must find the state already there when it starts.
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

test("screens that could not be fetched with the login form come when the worker asks again", async () => {
  const worker = await openWorker();
  // Just the application's script is blocked, so the login form still comes and can be sent.
  await worker.page.route("**/application-*.js", (route) => route.abort());
  await worker.page.reload();
  await worker.sendLogin();
  await worker.see("The connection to the server has failed! Please try again later");
  await worker.page.unroute("**/application-*.js");
  await worker.press("Refresh");
  await worker.see("Using your location");
});

test("every source file is a module of its name, with all its exports", async () => {
  const { page } = await openWorker();
  const loader = "BVUI.Loader.getCurrentLoader()";
  // Some scripts are loaded after the start. Until their queue is empty, modules would be missing
  // from the loader's list.
  await page.waitForFunction("!BVUI.laterScripts.urls.length");
  expect(await page.evaluate(`Object.keys(${loader}.modules)`)).toEqual(
    expect.arrayContaining(Object.keys(sourceModules())),
  );
  const exportsOf = (name: string) => page.evaluate(`${loader}.import("${name}").then(Object.keys)`);
  expect(await exportsOf("language/choice")).toEqual(["detectLanguage", "usedStrings"]);
  expect(await exportsOf("vl-mobile/event/event-actions")).toContain("fetchGetEvents");
  expect(await exportsOf("language/text_fr")).toEqual(["default"]);
});
