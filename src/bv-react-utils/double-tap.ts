/** Milliseconds and pixels between the two halves of a double tap, at the most. */
const pause = 350;
const distance = 30;

const presses = ["touchstart", "mousedown", "click"] as const;

const swallow = (event: Event) => {
  event.preventDefault();
  event.stopPropagation();
};

function isNear(tap: MouseEvent, press: MouseEvent | TouchEvent): boolean {
  const { clientX, clientY } = "changedTouches" in press ? press.changedTouches[0] : press;
  return Math.abs(clientX - tap.clientX) <= distance && Math.abs(clientY - tap.clientY) <= distance;
}

/**
 * To call when something comes or goes on the page. Where a tap has caused it, the second half of a double tap is kept
 * from what lies under the finger now: it was meant for what lay there before.
 */
export function ignoreSecondTap(): void {
  const tap = globalThis.event;
  // A click without a count comes from a key.
  if (!(tap instanceof MouseEvent) || tap.type !== "click" || !tap.detail) return;
  const shield = document.createElement("div");
  const [left, top] = [tap.clientX - distance, tap.clientY - distance];
  shield.style.cssText = `position: fixed; inset: ${top}px auto auto ${left}px; z-index: 200000; padding: ${distance}px`;
  document.documentElement.append(shield);
  const end = new AbortController();
  const judge = (event: MouseEvent | TouchEvent) => {
    // A busy phone comes to the second half only when the shield has gone: then the time of the press itself tells.
    const isLate = !shield.isConnected && event.timeStamp - tap.timeStamp < pause && isNear(tap, event);
    if (event.target === shield || isLate) swallow(event);
    else if (!shield.isConnected) end.abort();
  };
  // On the window, before whoever listens on the document for taps beside something.
  for (const type of presses)
    window.addEventListener(type, judge, { capture: true, passive: false, signal: end.signal });
  setTimeout(() => shield.remove(), pause);
}

/** To call when a press has closed something: what lies under the finger feels nothing of the rest of this tap. */
export function ignoreRestOfTap(press?: Event): void {
  if (!press) return;
  // Else a mouse would still give the focus to what it has pressed.
  if (press.type === "mousedown") press.preventDefault();
  const end = new AbortController();
  const listening = { capture: true, signal: end.signal };
  for (const type of ["mousedown", "mouseup", "click"])
    window.addEventListener(type, (event) => (event as MouseEvent).detail && swallow(event), listening);
  // A map makes taps of its own from these, and looks whether it may.
  window.addEventListener("pointerup", (event) => event.preventDefault(), listening);
  window.addEventListener("pointerdown", () => end.abort(), listening);
}
