/*
 * Checks which texts count as web addresses, and which address is opened for a text.
 */
import { expect, test } from "vitest";
import { isValidUrl, toWebAddress } from "./documents";

test.each([
  ["parts.example", true],
  ["HTTPS://shop-1.parts.example:8080/a%20b/~c?d=1&e;f#g_h", true],
  ["10.0.0.7:81/manual", true],
  ["localhost", false],
  ["two words.example", false],
  ["ends-.example", false],
  ["user@parts.example", false],
  [`${"a-".repeat(50_000)}!`, false],
  [`${"a.".repeat(50_000)}!`, false],
])("%.40s is a web address: %s", (text, expected) => {
  // The two long texts, of 100,001 characters each, end in a sign that the pattern refuses. A
  // pattern that tried every split of the repeated pieces would not finish in time.
  expect(isValidUrl(text)).toBe(expected);
});

test.each([
  ["http://parts.example/a%20b c/50%?d=é", "http://parts.example/a%20b%20c/50%25?d=%C3%A9"],
  ["parts.example/manual", "http://parts.example/manual"],
  ["javascript:alert(1)", undefined],
  ["file:///etc/hosts", undefined],
])("%s opens %s", (text, expected) => {
  expect(toWebAddress(text)).toBe(expected);
});
