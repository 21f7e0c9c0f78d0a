/*
 * Checks, with a stubbed `loadJs`, that a script is fetched again after a failure or an answer
 * without definitions, and that the next one follows unasked.
 */
import { expect, test } from "vitest";
import { LaterScripts } from "./later-scripts";
import { Loader } from "./loader";

test("a later script is fetched until it has come, and the one after it follows by itself", async () => {
  const loader = new Loader();
  const fetched: string[] = [];
  const answers = [
    () => Promise.reject(new Error("no network")),
    // The sign-in page of a public network defines nothing.
    async () => {},
    async () => loader.define("screen", [], () => "the screen"),
    async () => loader.define("map", [], () => "the map"),
  ];
  loader.loadJs = (url, callback) => {
    fetched.push(url);
    // A rejected answer reaches the callback as its error, a fulfilled one calls it without
    // arguments.
    answers
      .shift()?.()
      .then(() => callback(), callback);
  };
  const scripts = new LaterScripts(loader);
  scripts.urls = ["second", "third"];

  await expect(scripts.import("screen")).rejects.toThrow("no network");
  await expect(scripts.import("screen")).rejects.toThrow();
  // Both imports wait for the same fetch, so "second" is fetched three times in all, not four.
  expect(await Promise.all([scripts.import("screen"), scripts.import("screen")])).toEqual(["the screen", "the screen"]);
  // Polled, because "third" is fetched from an idle callback and not by an import.
  await expect.poll(() => fetched).toEqual(["second", "second", "second", "third"]);
  expect(await scripts.import("map")).toBe("the map");
});
