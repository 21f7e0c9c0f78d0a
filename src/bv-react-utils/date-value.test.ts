/*
 * Checks that each accepted form of a date is read as the right moment and that the rest give
 * undefined.
 */
import { expect, test } from "vitest";
import { readDateValue } from "./date-value";

/**
 * Built from local fields, with 2 for March, so that the local texts match it in whatever zone the
 * tests run.
 */
const afternoon = new Date(2024, 2, 5, 14, 7, 9);

test.each([
  [afternoon, afternoon],
  [afternoon.getTime(), afternoon],
  ["2024/03/05 14:07:09", afternoon],
  ["2024-03-05T14:07:09", afternoon],
  [afternoon.toISOString(), afternoon],
  ["2024-03-05T14:07:09+0000", new Date(Date.UTC(2024, 2, 5, 14, 7, 9))],
  ["2024-03-05", new Date(2024, 2, 5)],
  ["0000-00-00 00:00:00", undefined],
  ["2024/03/05 soon", undefined],
  ["", undefined],
  [null, undefined],
  [new Date(Number.NaN), undefined],
])("reads %s", (value, expected) => {
  expect(readDateValue(value)).toEqual(expected);
});
