// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Loader } from "./loader";
import { page } from "./page";
import type { LoaderConfig, ModuleRecord } from "./registry";

/**
 * Filled by the mock of `console.error` below.
 */
let errors: string[];

/** What the scripts of the server do when they run; an address that is not here cannot be fetched. */
let scripts: Record<string, () => void>;
/**
 * The addresses of scripts and style sheets, in the order in which their elements reach the head.
 */
let fetched: string[];

/**
 * Plays the server: it answers each script element that the loader appends to the head.
 */
const server = new MutationObserver((changes) => {
  for (const node of changes.flatMap(({ addedNodes }) => [...addedNodes])) {
    const url = (node as Element).getAttribute("src") ?? (node as Element).getAttribute("href") ?? "";
    fetched.push(url);
    // `loadCss` goes on after a timer without waiting for an event, so a style sheet needs no
    // answer.
    if (node.nodeName !== "SCRIPT") continue;
    // The script runs before its load event, as in a browser, because the loader names and counts
    // the definitions when that event arrives.
    scripts[url]?.();
    node.dispatchEvent(new Event(scripts[url] ? "load" : "error"));
  }
});

beforeEach(() => {
  errors = [];
  scripts = {};
  fetched = [];
  vi.spyOn(console, "error").mockImplementation((text) => errors.push(text));
  vi.spyOn(console, "warn").mockImplementation(() => {});
  server.observe(document.head, { childList: true });
});

// `beforeEach` connects the observer again, with fresh tables.
afterEach(() => server.disconnect());

function urls(config: Partial<LoaderConfig>, modules: ModuleRecord[]): string[] {
  const loader = new Loader(config);
  loader.addGroup({ name: "other", base: "/other" });
  // `getQueueInfos` goes through its list from the end, so the reversed list yields URLs in the
  // order of `modules`.
  const queues = loader.getQueueInfos(modules.map((module) => loader.addModule(module)).reverse());
  return [...queues.values()].flatMap(({ loadTasks }) => loadTasks.map(({ url }) => url));
}

// Each row holds the configuration, the module paths and the expected URLs. In the row with
// `maxUrlSize` 14, "/c?aaaa" has 7 characters and "&bbbb" makes 12; "&cccc" would make 17, so a
// second URL begins. In the last row "my_lib" contains an underscore, which keeps the language out
// of that path.
test.each<[Partial<LoaderConfig>, string[], string[]]>([
  [{}, ["a/b", "c"], ["/a/b", "/c"]],
  [{ addVersion: 12 }, ["a/b", "c"], ["/a/b?v=12", "/c?v=12"]],
  [{ baseUrl: "/combo", combine: true }, ["a/b", "c"], ["/combo?a/b&c"]],
  [{ baseUrl: "/combo", combine: true, addVersion: 12 }, ["a/b", "c"], ["/combo?v=12&a/b&c"]],
  [{ combine: true }, ["a/b", "c"], ["?a/b&c"]],
  [{ baseUrl: "/combo?", addVersion: 12 }, ["a/b"], ["/combo?v=12&a/b"]],
  [{ baseUrl: "/c", combine: true, maxUrlSize: 14 }, ["aaaa", "bbbb", "cccc"], ["/c?aaaa&bbbb", "/c?cccc"]],
  [{ debug: true, pathPrefix: "p/" }, ["lib/x.min.js"], ["/p/lib/x.js"]],
  [{ lang: "fr" }, ["lang/text.props.js", "my_lib/text.props.js"], ["/lang/text_fr.props.js", "/my_lib/text.props.js"]],
])("with %j the paths %j are fetched from %j", (config, paths, expected) => {
  // The names have no extension, so the modules are all of type "js" and share one queue.
  const modules = paths.map((path, position) => ({ name: `module${position}`, path }));
  expect(urls(config, modules)).toEqual(expected);
});

test("only script modules of one base travel together", () => {
  const modules: ModuleRecord[] = [
    { name: "a", path: "a.js" },
    { name: "b", path: "b.js", group: "other" },
    { name: "c", path: "c.css", type: "css" },
    { name: "d", path: "d.js", polyfill: true },
    { name: "e", path: "e.js", fullpath: "https://e.example/e.js" },
    { name: "f", path: "f.js" },
  ];
  // `f` joins the URL that `a` opened although others came between them. The style sheet comes
  // last because URLs are grouped by type and "js" was met first.
  const expected = ["/x?a.js&f.js", "/other?b.js", "/x/d.js", "https://e.example/e.js", "/x?c.css"];
  expect(urls({ baseUrl: "/x", combine: true }, modules)).toEqual(expected);
});

test("fetches what is not defined, names what comes without a name, and reports what cannot be had", async () => {
  const loader = new Loader();
  loader.installModuleFunctions();
  // Read after the installation, which is what puts `define` on the page.
  const define = page.define as (...args: unknown[]) => void;
  scripts["/app/view.js"] = () =>
    define(["./part", "./skin.css", "lost"], (part: string, _skin: unknown, lost: unknown) => [part, lost]);
  scripts["/app/part.js"] = () => define("app/part", [], () => "part");
  // This script defines nothing; its value is read from the global that `exports` names.
  scripts["/plain.js"] = () => {
    page.plainValue = 7;
  };
  loader.configure({ modules: { plain: { path: "plain.js", exports: "plainValue" } } });

  // A dependency that cannot be fetched arrives as `undefined` and does not stop the module that
  // asked for it.
  expect(await loader.import("app/view")).toEqual(["part", undefined]);
  expect(await loader.import("plain")).toBe(7);
  // Imported by itself, the same module rejects with the error kept in its record.
  await expect(loader.import("lost")).rejects.toThrow("cannot be fetched");
  // Sorted, because the order of the fetches is not what is tested. "/lost.js" is there once
  // although it was wanted twice.
  expect(fetched.sort()).toEqual(["/app/part.js", "/app/skin.css", "/app/view.js", "/lost.js", "/plain.js"]);
  expect(errors).toEqual(["error loading url /lost.js: Error: the script cannot be fetched"]);
});

test("a module without a file and without a plug-in does not block the loader", async () => {
  const loader = new Loader();
  loader.addModule({ name: "odd", type: "odd" });
  // The error comes out of the `require` call itself, since the missing plug-in is noticed before
  // anything is fetched.
  expect(() => loader.require(["odd"])).toThrow("unknown module type: odd");
  loader.define("next", () => "next");
  expect(await loader.import("next")).toBe("next");
});

test("takes the paths that other page loaders are configured with", () => {
  const loader = new Loader();
  loader.installModuleFunctions();
  const { config } = page.requirejs as { config: Loader["configureFromPaths"] };
  // Of the two paths for `z` the first is taken, the empty path of `none` gives no module, and the
  // shim for `unknown` is ignored.
  config({
    paths: { x: "lib/x", jar: "/webjars/x/1.0/x.js", y: "lib/y/index", z: ["a/z", "b/z"], none: "" },
    shim: { x: { deps: ["y"], exports: "X" }, unknown: { deps: ["y"] } },
    group: "libraries",
  });
  // The built-in records such as "exports" have no path and drop out here.
  const paths = Object.values(loader.modules).flatMap(({ path }) => path ?? []);
  expect(paths).toEqual(["lib/x.min.js", "x/1.0/x.js", "y.min.js", "a/z.min.js"]);
  expect(loader.getModule("x")).toMatchObject({ deps: ["y"], exports: "X", group: "libraries" });
});

test("skins and languages become dependencies", () => {
  const loader = new Loader({ lang: "de" });
  loader.addModule({ name: "grid", path: "ui/grid-min.js", skinnable: true, lang: ["en", "fr"] });
  // German is not among the module's languages, so English is taken. The skin's file name loses
  // the "-min" of the module's path.
  expect(loader.getModule("grid").deps).toEqual(["ui/assets/skins/sam/grid.css", "lang/grid_en"]);
  expect(loader.getModule("lang/grid_en")).toMatchObject({ path: "ui/lang/grid_en.js", deps: ["intl"] });
});

test("serves the modules of another kit", async () => {
  const instance = { UA: { touch: 1 }, merge: (...records: object[]) => Object.assign({}, ...records), BVUI: {} };
  const metadata = {
    swipe: { requires: ["kit-base"], condition: { ua: "touch" } },
    hover: { condition: { ua: "mouse" } },
    gestures: { use: ["swipe", "hover"] },
  };
  const kit = Object.assign(() => instance, {
    version: "3",
    Env: { 3: { modules: metadata } },
    prototype: { use: (..._args: unknown[]) => {} },
    add: (..._args: unknown[]) => {},
  });
  // The kit must be on the page before `installKitBridge` looks for it.
  page.otherKit = kit;
  const loader = new Loader({ kit: { global: "otherKit", baseModules: ["kit-base"] } });
  loader.installModuleFunctions();
  loader.installKitBridge();
  // `kit.add` is looked up when the script runs, so this reaches the function that the bridge has
  // put in its place.
  scripts["/swipe/swipe-min.js"] = () =>
    kit.add("swipe", (own: typeof instance) => {
      // The bridge merges this object into the page's `BVUI` after the definition has run.
      own.BVUI = { swipe: true };
    });
  const used = await new Promise((resolve) => kit.prototype.use("gestures", resolve));
  expect(used).toBe(instance);
  expect(page.BVUI).toEqual({ swipe: true });
  // "gestures" only stands for others, "kit-base" comes with the instance, and the condition of
  // "hover" fails as `UA` has no "mouse"; that leaves one file.
  expect(fetched).toEqual(["/swipe/swipe-min.js"]);
});
