import { readFileSync } from "node:fs";
import { posix } from "node:path";
import { alias, sourceModules, sourceRoot } from "./modules";

/** Everything in `src/`: each imports only from itself and from what stands above it. */
const order = [
  "deployment",
  "phone",
  "language",
  "locales",
  "icons",
  "bv-react-utils",
  "bv-components",
  "form-model",
  "router",
  "vl-mobile/store",
  "vl-mobile/storage",
  "requests",
  "vl-mobile/components",
  "vl-mobile/contact",
  "vl-mobile/settings",
  "vl-mobile/map",
  "vl-mobile/site",
  "vl-mobile/hours",
  "vl-mobile/unavailability",
  "vl-mobile/scheduling",
  "vl-mobile/event",
  "vl-mobile/planning",
  "vl-mobile/leads",
  "vl-mobile/login",
  "vl-mobile/home",
  "vl-mobile/scan",
  "vl-mobile/colleague",
  "vl-mobile/application",
  "vl-mobile/css",
  "vl-mobile/bv-main",
];

/** The place of a module's folder in the order; -1 for none. */
const placeOf = (name: string) => order.findIndex((folder) => name === folder || name.startsWith(`${folder}/`));

/** The module that a file names, or nothing for a library's. */
function imported(by: string, name: string): string | undefined {
  if (name.startsWith(".")) return posix.join(posix.dirname(by), name);
  return alias.some(({ find }) => find.test(name)) ? name : undefined;
}

const faults = Object.entries(sourceModules()).flatMap(([name, file]) => {
  if (placeOf(name) < 0) return [`${name}: its folder has no place in the order`];
  const path = file.slice(sourceRoot.length + 1);
  return [...readFileSync(file, "utf8").matchAll(/^(?! \*).*(?:from|import)\s*\(?\s*"(.+?)"/gm)]
    .map(([, target]) => imported(path, target))
    .filter((target) => target !== undefined && placeOf(target) > placeOf(name))
    .map((target) => `${name} imports ${target}, which comes after it in the order of folders`);
});

for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
