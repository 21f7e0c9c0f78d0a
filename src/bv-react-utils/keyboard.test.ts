/*
 * Turns key presses into shortcut texts, then feeds each resulting text to the validity check, so
 * both functions are tested on the same cases.
 */
import { expect, test } from "vitest";
import { isValidShortcut, keyEvent2String } from "./keyboard";

/**
 * Each case is spread over this and names only the modifiers held down.
 */
const none = { altKey: false, ctrlKey: false, metaKey: false, shiftKey: false };

test.each([
  [{ key: "T", ctrlKey: true, shiftKey: true }, "Ctrl+Shift+t", false],
  [{ key: "s", metaKey: true, altKey: true }, "Alt+Ctrl+s", true],
  [{ key: "F4", altKey: true }, "Alt+F4", true],
  [{ key: "A", shiftKey: true }, "Shift+a", true],
  [{ key: "Control", ctrlKey: true }, "Control", false],
  [{ key: "Enter" }, "Enter", false],
  [{ key: "" }, undefined, false],
])("%j is %s, a shortcut: %s", (event, text, isShortcut) => {
  expect(keyEvent2String({ ...none, ...event })).toBe(text);
  expect(isValidShortcut(text)).toBe(isShortcut);
});
