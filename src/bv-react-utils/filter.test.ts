/*
 * Checks how cells are filtered by column type, how footers are worked out and how rows are
 * coloured, with weight on unreadable, missing and borderline input.
 */
import { expect, test } from "vitest";
import { access, adaptColorFromBackground, getFooter, manageSyntaxColoring, matchFilter } from "./filter";

/**
 * Counted from today, as the day operators are; `setDate` carries over the ends of months.
 */
const day = (days: number) => {
  const date = new Date();
  date.setDate(date.getDate() + days);
  return `${date.getFullYear()}/${date.getMonth() + 1}/${date.getDate()} 14:00:00`;
};

// A time that cannot be read fails even `notequals`, while an unknown operator lets the row pass.
// 10:30 comes after 9:00, which a comparison as text would turn round.
test.each([
  ["text", "contains", "Paris", "par", true],
  ["text", "notcontains", null, "par", true],
  ["number", "equals", 12.7, "12", true],
  ["number", "lt", "none", 12, false],
  ["date", "daysle", day(0), 0, true],
  ["date", "daysle", day(1), 0, false],
  ["date", "daysminusge", day(-2), 2, true],
  ["date", "daysminusge", day(-3), 2, false],
  ["date", "le", "soon", "2024/01/01", false],
  ["time", "gt", "10:30", "9:00", true],
  ["time", "notequals", "n/a", "9:00", false],
  ["list", "among", "a;b", ["b"], true],
  ["list", "among", "a;b", ["c"], false],
  ["text", "empty", "  ", undefined, true],
  ["text", "unheard of", "a", "b", true],
])("a %s column under %s: %j against %j gives %j", (type, operator, cell, value, passes) => {
  const columns = { place: { type, separator: ";" } };
  expect(matchFilter({ place: cell }, { column: "place", operator, value }, columns)).toBe(passes);
});

test("reads a hidden column's cell under the shown column's key", () => {
  // The `hidden_` column brings its type and the cell comes from `place`, so "12 km" is read as
  // the number 12.
  const columns = { place: { type: "text" }, hidden_place: { type: "number" } };
  expect(matchFilter({ place: "12 km" }, { column: "hidden_place", operator: "equals", value: 12 }, columns)).toBe(
    true,
  );
  expect(matchFilter({ place: 1 }, { column: "town", operator: "notEmpty" }, columns)).toBe(false);
  expect(access({ a: { b: [{}, { c: 7 }] } }, "a.b[1].c")).toBe(7);
});

// Sums are cut to two decimals, not rounded: 3.239 gives 3.23. Yet 0.29 must stay whole, although
// 0.29 * 100 falls just short of 29 in floating point. An unknown footer is shown as text.
test.each([
  ["sum", "number", [1.239, 2], "3.23 km"],
  ["sum", "number", [0.29], "0.29 km"],
  ["average", "number", [1, 2], "1.5 km"],
  ["median", "number", [10, 1, 2], "2 km"],
  ["max", "percent", [-5, -3], "-3% km"],
  ["sum", "number", [], "-"],
  ["Total", "text", [1], "Total km"],
])("the footer %s of a %s column over %j is %s", (footer, type, values, text) => {
  const column = { key: "n", footer, type, unitSuffix: "km" };
  expect(
    getFooter(
      [column, { key: "other" }],
      values.map((n) => ({ n })),
    ),
  ).toEqual({ n: text });
});

test("a footer puts the selected rows before all rows", () => {
  const rows = [{ n: 1, isSelected: true }, { n: 2 }];
  expect(getFooter([{ key: "n", type: "percent", footer: "sum" }], rows)).toEqual({ n: "1% / 3%" });
  expect(getFooter([{ key: "n" }], rows)).toBeNull();
});

test("colours a row by its first matching rule and takes the colour back", () => {
  const rows = [{ n: 1 }];
  const rule = (color: string, value: number) => ({
    isActivated: true,
    color,
    filters: [{ column: "n", operator: "ge", value }],
  });
  const columns = [{ key: "n", type: "number" }];
  // Both rules match an n of 1, and the first wins.
  expect(manageSyntaxColoring(rows, false, [rule("#FFFFFF", 1), rule("#000000", 0)], columns)).toBe(true);
  expect(rows).toEqual([{ n: 1, backgroundColor: "#FFFFFF", adaptedColor: "#333333" }]);
  // No rule matches now, but taking the old colour back still gives true.
  expect(manageSyntaxColoring(rows, false, [rule("#FFFFFF", 2)], columns)).toBe(true);
  expect(rows).toEqual([{ n: 1 }]);
  manageSyntaxColoring(rows, false, [{ isActivated: true, color: "#FFFFFF" }], columns);
  expect(rows[0]).toMatchObject({ backgroundColor: "#FFFFFF" });
});

// 80 and 7f lie on either side of the switch; the hash may be left out, and three digits will do.
test.each([
  ["808080", "#333333"],
  ["#7f7f7f", "#FFFFFF"],
  ["#777", "#FFFFFF"],
])("text on %s is %s", (background, text) => {
  expect(adaptColorFromBackground(background)).toBe(text);
});
