/*
 * Checks how messages are filled: paths, nested values, escapes, unclosed braces and each format.
 * The cases run against the base string table, so the expected dates and numbers follow its
 * patterns.
 */
import { intlBase } from "locales/intl-base";
import { expect, test } from "vitest";
import { formatMessage, getDeepProperty, substitute } from "./format";

/**
 * For 7 the first two alternatives fail, as 7 is past the limit that follows each, and "1<" wins;
 * its text is then filled in turn.
 */
const CHOICE = "{n,choice,0#none|1#one|1<{n} items}";

test.each([
  ["Updated at {infoRefresh.time}", { infoRefresh: { time: "9:05AM" } }, "Updated at 9:05AM"],
  ["Updated at {infoRefresh.time}", {}, "Updated at "],
  ["{a}{b}{c}", { a: 1, b: 0, c: null }, "10"],
  ["{x.y}", { x: 0 }, ""],
  ["{constructor}", {}, ""],
  ["{list.1} of {list}", { list: ["a", "b"] }, "b of a,b"],
  ["a\\{b\\}", { b: 1 }, "a\\{b\\}"],
  ["Hello {name", { name: "x" }, "Hello name"],
  ["a} {b} {b}", { b: 1 }, "a} {b} {b}"],
  ["{n, choice}", { n: 2 }, "2"],
  ["{n,choice}", { n: 2 }, "No format!"],
  [CHOICE, { n: 0 }, "none"],
  [CHOICE, { n: 1 }, "one"],
  [CHOICE, { n: 7 }, "7 items"],
  [CHOICE, {}, "none"],
  ["{n,choice,2#two}", { n: 1 }, "1"],
  ["{d,date}, {d,time}", { d: new Date(2024, 2, 5, 14, 7) }, "03/05/2024, 2:07PM"],
  ["{n,number} {n,number,#.00}", { n: 1234.5 }, "1,234.5 1,234.50"],
  ["{n,duration}", { n: 3725 }, "1:02:05"],
])("fills %s with %o", (message, values, expected) => {
  expect(formatMessage(message, values, intlBase)).toBe(expected);
});

test("substitutes plain paths, without formats", () => {
  // The dollar sign goes with its block, and 0 gives an empty text here, whereas formatMessage
  // writes "0".
  expect(substitute("$".concat("{a} and {b.c}"), { a: 0, b: { c: "x" } })).toBe(" and x");
});

test("reads a last segment that begins with a digit as an index", () => {
  expect(getDeepProperty({ items: ["a", "b", "c"] }, "items.2x")).toBe("c");
});
