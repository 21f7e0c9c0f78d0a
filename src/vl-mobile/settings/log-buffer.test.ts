/*
 * Checks the in-app log through its public methods, with the clock frozen so that stamps and
 * durations can be compared as exact text. The cases cover the header and footer lines, the
 * printed form of different values, and the two bounds that keep the log finite: nesting depth and
 * number of lines. Times are built from local date parts, so the expected stamps don't depend on
 * the time zone.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { LogBuffer } from "./log-buffer";

beforeEach(() => void vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 7, 2) }));
afterEach(() => void vi.useRealTimers());

const start = String(new Date(2024, 2, 5, 9, 7, 2));
/**
 * Cuts off the header with its blank line, and at the end the blank line, the two footer lines and
 * the empty part after the last newline.
 */
const entries = (log: LogBuffer) => log.retrieve().split("\n").slice(2, -4);

test("the log tells when it began, was written and was read", () => {
  const log = new LogBuffer();
  // 3,723 seconds are 1 hour, 2 minutes and 3 seconds, hence 01:02:03 below.
  vi.advanceTimersByTime(3_723_000);
  log.add("[Velmora Mobile] [info] ready");
  expect(log.retrieve()).toBe(
    [
      `---- Session started: ${start} ----`,
      "",
      "[2024-03-5 10:09:05]: [Velmora Mobile] [info] ready",
      "",
      `---- Log retrieved: ${new Date()} ----`,
      "---- Session duration: 01:02:03 ----",
      "",
    ].join("\n"),
  );
  log.clear();
  expect(log.retrieve()).toMatch(/^---- Log cleared: .+ ----\n\n---- Log retrieved: /);
});

const loop: Record<string, unknown> = {};
loop.self = loop;

test.each([
  ["", ['""']],
  [false, ["false"]],
  [null, []],
  [undefined, []],
  [[1, "a", []], ['[1, "a", []]']],
  [{ a: 1, b: { c: "x" }, d: [true] }, ["{", "\ta: 1,", "\tb: {", '\t\tc: "x"', "\t},", "\td: [true]", "}"]],
])("%j is printed", (value, lines) => {
  const log = new LogBuffer();
  log.add(value);
  expect(entries(log)).toEqual(lines.map((line, index) => (index ? line : `[2024-03-5 9:07:02]: ${line}`)));
});

test("a record that holds itself ends, and the oldest lines go first", () => {
  const log = new LogBuffer();
  log.add(loop);
  expect(log.retrieve()).toContain("... (max-depth reached)");
  for (let line = 1; line <= 2600; line++) log.add(`line ${line}`);
  const kept = log.retrieve().split("\n").slice(0, -4);
  // 2500 parts include the empty one after the last newline, so 2499 lines stay: 2600 - 2499 + 1 =
  // 102 is the first.
  expect(kept).toHaveLength(2499);
  expect(kept[0]).toContain("line 102");
});
