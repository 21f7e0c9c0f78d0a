import { readdirSync, readFileSync } from "node:fs";
import { resolve } from "node:path";
import { expect, it } from "vitest";
import { Icons } from "./bv-base";

const sources = resolve(import.meta.dirname, "..");

// An unknown name draws a black square, and names also travel as plain texts, which the compiler cannot check.
// A name with a hyphen is a picture of the style sheet.
const iconName = /\b(?:svgIcon|icon|iconName)(?:=|: ?)\{?"([a-z_]+)"|<SVGIcon\b[^>]*?\bname="([^"]+)"/g;

it("holds every icon that the sources name", () => {
  const files = readdirSync(sources, { recursive: true, encoding: "utf8" }).filter((file) => /\.tsx?$/.test(file));
  const missing = files.flatMap((file) =>
    [...readFileSync(resolve(sources, file), "utf8").matchAll(iconName)]
      .map(([, property, element]) => property ?? element)
      .filter((name) => !(name in Icons))
      .map((name) => `${file}: ${name}`),
  );
  expect(missing).toEqual([]);
});
