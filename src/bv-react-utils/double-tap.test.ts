// @vitest-environment jsdom
import { expect, test, vi } from "vitest";
import { ignoreSecondTap } from "./double-tap";

/** A click at this moment of the page's life, whenever the page comes to it. */
const click = (timeStamp: number, clientX: number) =>
  Object.defineProperty(new MouseEvent("click", { clientX, detail: 1, bubbles: true }), "timeStamp", {
    value: timeStamp,
  });

// Against the first tap at x 100 and 5000 ms, 105 lies within the 30 pixels and 200 ms within the
// 350; the other rows break one limit each.
test.each([
  { name: "the second half of a double tap", after: 200, x: 105, arrives: false },
  { name: "a tap at another place", after: 200, x: 300, arrives: true },
  { name: "a later tap", after: 400, x: 105, arrives: true },
])("a phone that was busy for a second: $name", ({ after, x, arrives }) => {
  vi.useFakeTimers();
  // `ignoreSecondTap` reads the tap from the global `event`.
  vi.stubGlobal("event", click(5000, 100));
  ignoreSecondTap();
  // The shield goes after 350 ms, so only the second click's own time and place are left to tell.
  vi.advanceTimersByTime(1000);
  const heard = vi.fn();
  document.body.addEventListener("click", heard, { once: true });
  document.body.dispatchEvent(click(5000 + after, x));
  expect(heard).toHaveBeenCalledTimes(arrives ? 1 : 0);
});
