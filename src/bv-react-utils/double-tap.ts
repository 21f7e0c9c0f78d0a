/** Milliseconds and pixels between the two halves of a double tap, at the most. */
const pause = 350;
const distance = 30;

const swallow = (event: Event) => {
  event.preventDefault();
  event.stopPropagation();
};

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
  for (const type of ["touchstart", "mousedown", "click"]) shield.addEventListener(type, swallow, { passive: false });
  document.documentElement.append(shield);
  setTimeout(() => shield.remove(), pause);
}
