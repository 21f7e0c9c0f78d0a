import { resolve } from "node:path";

export const sourceRoot = resolve(import.meta.dirname, "../src").replaceAll("\\", "/");

/** The folders of `src/` that modules are imported from by an absolute name ("vl-mobile/home/home-view"). */
const roots = "vl-mobile|bv-components|bv-react-utils|language|locales|icons|phone|form-model|router|requests";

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
