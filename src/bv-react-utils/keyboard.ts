/** Key codes. */
export const ENTER = 13;
export const ESCAPE = 27;

interface KeyPress {
  key: string;
  target: unknown;
  currentTarget: unknown;
  preventDefault(): void;
}

/** Makes an element that takes clicks a button for the keyboard and for screen readers too. */
export const asButton = {
  role: "button",
  tabIndex: 0,
  onKeyDown(press: KeyPress) {
    if ((press.key !== "Enter" && press.key !== " ") || press.target !== press.currentTarget) return;
    press.preventDefault();
    (press.currentTarget as HTMLElement).click();
  },
} as const;

type ShortcutEvent = Pick<KeyboardEvent, "key" | "altKey" | "ctrlKey" | "metaKey" | "shiftKey">;

const taken = ["Ctrl+n", "Ctrl+Shift+n", "Ctrl+w", "Ctrl+t", "Ctrl+Shift+t"];

const isControlKey = (key: string) =>
  key === "Control" || (key === "Meta" && globalThis.navigator?.platform.startsWith("Mac"));

/** The text of a key press with its modifiers: "Alt+Ctrl+Shift+a". */
export function keyEvent2String({ key, altKey, ctrlKey, metaKey, shiftKey }: ShortcutEvent): string | undefined {
  if (!key) return undefined;
  let text = "";
  if (altKey && key !== "Alt" && key !== "AltGraph") text += "Alt+";
  if ((ctrlKey || metaKey) && !isControlKey(key)) text += "Ctrl+";
  if (shiftKey && key !== "Shift") text += "Shift+";
  return text + (key.length === 1 ? key.toLowerCase() : key);
}

/** Whether a text names a key with a modifier that browsers leave to the page. */
export function isValidShortcut(text: string | undefined): boolean {
  if (!text || taken.includes(text)) return false;
  const [first, ...rest] = text.split("+");
  return rest.length > 0 && ["Alt", "Ctrl", "Shift"].includes(first);
}
