import { beforeEach, expect, test, vi } from "vitest";
import { Loader } from "./loader";
import type { ModuleFunction, ModuleRecord } from "./registry";
import { toposort } from "./toposort";

let loader: Loader;
let errors: string[];

beforeEach(() => {
  loader = new Loader();
  errors = [];
  vi.spyOn(console, "error").mockImplementation((text) => errors.push(text));
});

function define(name: string, deps: string[], def: ModuleFunction): void {
  loader.define(name, deps, def);
}

function required(...names: string[]): Promise<unknown[]> {
  return new Promise((resolve) => loader.require(names, (...exports) => resolve(exports)));
}

test("instantiates each needed module once, after its dependencies, whatever name it is called by", async () => {
  const ran: string[] = [];
  define("app/home/view", ["exports", "./rows", "../kit", "text"], (exports, rows, kit, text) => {
    ran.push("view");
    exports.shown = [rows, kit.name, text];
  });
  define("app/home/rows", ["app/kit"], (kit) => ran.push("rows") && `rows of ${kit.name}`);
  define("app/kit", ["module", "require", "text"], (own, require) => {
    ran.push("kit");
    own.exports = { name: `kit ${require("text")}` };
  });
  loader.define("text", ["a", "list"]);
  loader.define("app/unused", () => ran.push("unused"));

  const [view] = await required("app/home/view");
  expect(view).toEqual({ shown: ["rows of kit a,list", "kit a,list", ["a", "list"]] });
  expect(await required("app/kit", "app/home/view")).toEqual([{ name: "kit a,list" }, view]);
  expect(ran).toEqual(["kit", "rows", "view"]);
  expect(errors).toEqual([]);
});

test("a body that throws is reported and its dependants go on", async () => {
  define("broken", ["exports"], (exports) => {
    exports.half = 1;
    throw new Error("no luck");
  });
  define("user", ["broken"], ({ half }) => half + 1);
  expect(await required("user")).toEqual([2]);
  expect(errors).toEqual(['error: "Error: no luck" in instantiating module: broken']);
});

test("modules in a circle end their own require, and the next one is served", async () => {
  define("a", ["b", "free"], () => "a");
  define("b", ["a"], () => "b");
  loader.define("free", () => "free");
  const neverCalled = vi.fn();
  loader.require(["a"], neverCalled);
  expect(await required("free")).toEqual(["free"]);
  expect(errors).toEqual(["cannot instantiate: b, a"]);
  expect(neverCalled).not.toHaveBeenCalled();
});

test("a require made during another one waits for it", async () => {
  const order: string[] = [];
  loader.define("outer", () => {
    loader.require(["inner"], () => order.push("inner ready"));
    order.push("outer runs");
  });
  loader.define("inner", () => order.push("inner runs"));
  loader.require(["outer"], () => order.push("outer ready"));
  expect(order).toEqual(["outer runs"]);
  await vi.waitFor(() => expect(order).toEqual(["outer runs", "outer ready", "inner runs", "inner ready"]));
});

test.each<[string, Partial<ModuleRecord>, string[]]>([
  ["a module whose condition fails has no body and needs nothing", { condition: () => false }, ["main"]],
  ["a polyfill that is not needed holds nothing up", { polyfill: true, condition: () => false }, ["main"]],
  ["a preload is taken along with what it needs", { preload: true }, ["needed", "extra", "main"]],
])("%s", async (_title, fields, expected) => {
  const ran: string[] = [];
  loader.define("needed", () => ran.push("needed"));
  loader.addModule({ name: "extra", deps: ["needed"], def: () => ran.push("extra"), ...fields });
  loader.define("main", fields.preload ? [] : ["extra"], () => ran.push("main"));
  await required("main");
  expect(ran.sort()).toEqual(expected.sort());
});

test("sorts every name once and reports the pair that closes a circle", () => {
  const sorted = toposort([
    ["leaf", "middle"],
    ["middle", "root"],
    ["leaf", "root"],
    ["root", "middle"],
  ]);
  expect(sorted).toEqual(["leaf", "middle", "root"]);
  expect(errors).toEqual(["Circular dependency : middle is in root"]);
});
