// @vitest-environment jsdom
import { act } from "react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import { AlertButton } from "./sos-component";

const dispatch = vi.fn();

/**
 * A tap is a mousedown followed by a click. Both bubble, so the button's handler and the listener
 * on the document each see it.
 */
const tap = (element?: Element | null) =>
  act(() => {
    element?.dispatchEvent(new MouseEvent("mousedown", { bubbles: true }));
    (element as HTMLElement)?.click();
  });
const tapButton = () => tap(document.querySelector("#sos"));
const wait = (seconds: number) => act(() => vi.advanceTimersByTime(seconds * 1000));

beforeEach(() => {
  vi.useFakeTimers();
  dispatch.mockClear();
  draw(<AlertButton id="sos" href="#" serverUrl="" sessionId="" dispatch={dispatch} />);
});
afterEach(() => void vi.useRealTimers());

test("only a second tap begins the countdown, and a tap elsewhere takes the first one back", () => {
  tapButton();
  tap(document.body);
  tapButton();
  // The tap on the body undid the first one, so this second tap on the button only enlarges it
  // again, and ten seconds pass without a countdown.
  wait(10);
  expect(dispatch).not.toHaveBeenCalled();
  tapButton();
  wait(4.9);
  expect(dispatch).not.toHaveBeenCalled();
  wait(0.1);
  expect(dispatch).toHaveBeenCalledTimes(1);
});

test("a countdown out of sight goes on alone, also without its button, until it is cancelled", () => {
  const arm = () => {
    tapButton();
    tapButton();
    wait(1);
  };
  arm();
  tap(document.body);
  wait(1);
  // The countdown is already running, so these taps only reopen the popup: three seconds have
  // passed and 5 - 3 = 2 is shown. A restarted countdown would show 4.
  arm();
  expect(document.querySelector("#text-popup-sos-timer")?.textContent).toBe("2");
  tap(document.querySelector(".custom-popup .primary-button"));
  wait(10);
  expect(dispatch).not.toHaveBeenCalled();

  arm();
  // Removes the button one second into the countdown.
  draw(null);
  wait(10);
  expect(dispatch).toHaveBeenCalledTimes(1);
});
