import { readdirSync } from "node:fs";
import { resolve } from "node:path";

export const sourceRoot = resolve(import.meta.dirname, "../src").replaceAll("\\", "/");

/** The folders of `src/`, and its one file, that modules are imported from by an absolute name ("vl-mobile/home/home-view"). */
const roots =
  "vl-mobile|bv-components|bv-react-utils|language|locales|icons|phone|form-model|router|requests|deployment";

export const alias = [{ find: new RegExp(`^(${roots})(?=/|$)`), replacement: `${sourceRoot}/$1` }];

/** The name under which a source file is known to the module loader, or nothing for a library's file. */
export function moduleName(id: string): string | undefined {
  const file = id.split("?")[0].replaceAll("\\", "/");
  if (!file.startsWith(`${sourceRoot}/`)) return undefined;
  return file
    .slice(sourceRoot.length + 1)
    .replace(/\.(tsx?|css)$/, "")
    .replace(/\/index$/, "");
}

/** Every source file by its module's name. The loader is none: it stands before them. */
export function sourceModules(): Record<string, string> {
  const files = readdirSync(sourceRoot, { recursive: true, encoding: "utf8" }).map(
    (file) => `${sourceRoot}/${file.replaceAll("\\", "/")}`,
  );
  const modules = files.filter((file) => /(?<!\.test)\.tsx?$/.test(file) && !file.startsWith(`${sourceRoot}/loader/`));
  return Object.fromEntries(modules.map((file) => [moduleName(file), file]));
}
