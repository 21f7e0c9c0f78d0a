/*
 * Pins down the order of mixed, empty and absent values, the second key that settles ties, and the
 * text search. The sorting cases compare whole lists, so the order among equals counts as well.
 */
import { expect, test } from "vitest";
import { filterList, sortList, sortListFunction } from "./sorting";

const names = ["Bernard", "", "alain"];
const missing = undefined;

test.each([
  ["ascending", names, ["alain", "Bernard", ""]],
  ["descending", names, ["", "Bernard", "alain"]],
  ["sideways", names, names],
  ["ascending", ["item 10", "Émile", "item 9", "emile"], ["Émile", "emile", "item 9", "item 10"]],
  ["ascending", ["2020/01/05 10:00:00", "2020/01/05 9:30:00"], ["2020/01/05 9:30:00", "2020/01/05 10:00:00"]],
  ["ascending", [1200, missing, 12.7, "900", null, "", 12.15], [12.15, 12.7, "900", 1200, missing, null, ""]],
  ["descending", [900, missing, 1200], [1200, 900, missing]],
  ["ascending", [missing, "b", missing, "a"], ["a", "b", missing, missing]],
])("sorts %s: %j", (order, values, expected) => {
  // Wraps each value two levels deep, so the path is followed too.
  const list = values.map((key) => ({ place: { key } }));
  expect(sortList(list, "place.key", order)).toBe(list);
  expect(list.map(({ place }) => place.key)).toEqual(expected);
  expect(sortList(undefined, "place.key", order)).toEqual([]);
});

// Case does not separate "Fitter" from "fitter", so three colleagues tie behind the driver. Their
// first jobs decide: "Boilers", then "Pumps", then the empty list, which counts as an empty text
// and comes last.
test("the first job orders colleagues of one function", () => {
  const colleagues = [
    { resource: { function: "Fitter", jobs: [] } },
    { resource: { function: "fitter", jobs: ["Pumps", "Boilers"] } },
    { resource: { function: "Driver", jobs: ["Vans"] } },
    { resource: { function: "Fitter", jobs: ["Boilers"] } },
  ];
  const [jobless, pumps, driver, boilers] = colleagues;
  sortListFunction(colleagues, "resource.function", "resource.jobs", "ascending");
  expect(colleagues).toEqual([driver, boilers, pumps, jobless]);
});

test("a search keeps the entries that hold the text", () => {
  const entries = [{ name: "Dupont" }, { name: "la dupuis" }, { name: "Dûpont" }, { name: 4 }, {}];
  // Case is ignored but accents are not, so "Dûpont" is left out, as are the number and the entry
  // without a name.
  expect(filterList(entries, "name", "DUP")).toEqual(entries.slice(0, 2));
  expect(filterList(entries, "name", "")).toEqual([]);
});
