import { expect, test } from "vitest";
import { detectLanguage } from "./choice";
import text, { type MessageKey } from "./text";

test.each([
  ["fr-CA", "fr"],
  ["es-419", "es"],
  ["de", "de"],
  ["zh-SG", "zh_CN"],
  ["zh-tw", "zh_TW"],
  ["zh-Hant-TW", "en"],
  ["pt_PT", "pt"],
  ["pt-AO", "en"],
  ["FR", "en"],
  ["", "en"],
])("chooses for the device language %s the table %s", (tag, language) => {
  expect(detectLanguage(tag).language).toBe(language);
});

test.each(["de", "es", "fr", "it", "ja", "pt", "ro", "zh", "zh-TW", "en"])("the table for %s is sound", (tag) => {
  const table = detectLanguage(tag);
  const blocks = (value: string) => (value.match(/\{.*?\}/g) ?? []).sort().join();
  const faulty = (Object.keys(text) as MessageKey[]).filter(
    (key) => !table[key].trim() || table[key].includes("\\") || blocks(table[key]) !== blocks(text[key]),
  );
  expect(faulty).toEqual([]);

  const lists = (["date.months", "date.abbrMonths", "date.days", "date.abbrDays"] as const).map((key) =>
    table[key].split("|").filter(Boolean),
  );
  expect(lists.map((names) => names.length)).toEqual([12, 12, 7, 7]);
});
