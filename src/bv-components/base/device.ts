/**
 * Sorts the window into phone, tablet or computer by its width and tells listeners when the class
 * changes. The class is cached on first request; while a listener is registered, one shared resize
 * handler compares it with a fresh reading and replaces it. A separate helper measures the scroll
 * bar.
 */
export const PHONE = 1;
export const TABLET = 2;
export const COMPUTER = 3;
export const DeviceTypes = { PHONE, TABLET, COMPUTER } as const;
type DeviceType = (typeof DeviceTypes)[keyof typeof DeviceTypes];

/** The widest phone, and the narrowest computer, in pixels. */
export const PHONE_SIZE = 760;
export const TABLET_SIZE = 992;

type DeviceTypeListener = (type: DeviceType) => void;

let deviceType: DeviceType | undefined;
let scrollbarWidth = 0;
const listeners = new Set<DeviceTypeListener>();

/**
 * 760 pixels give PHONE, 761 to 991 TABLET, and 992 COMPUTER.
 */
export function calcDeviceType(): DeviceType {
  const width = window.innerWidth;
  if (width <= PHONE_SIZE) return PHONE;
  return width < TABLET_SIZE ? TABLET : COMPUTER;
}

export function getDeviceType(): DeviceType {
  deviceType ??= calcDeviceType();
  return deviceType;
}

/**
 * Without an argument it empties the cache, so the next getDeviceType measures again.
 */
export function setDeviceType(type?: DeviceType): void {
  deviceType = type;
}

function watchDeviceType() {
  const type = calcDeviceType();
  if (type === getDeviceType()) return;
  // Stored before the listeners run, as they may draw by getDeviceType.
  setDeviceType(type);
  for (const listener of listeners) listener(type);
}

export function addDeviceTypeChangeListener(listener: DeviceTypeListener): DeviceTypeListener {
  listeners.add(listener);
  window.addEventListener("resize", watchDeviceType);
  return listener;
}

export function removeDeviceTypeChangeListener(listener: DeviceTypeListener): void {
  listeners.delete(listener);
  if (!listeners.size) window.removeEventListener("resize", watchDeviceType);
}

/** The room that a vertical scroll bar takes: none where it lies over the content. */
export function getScrollbarWidth(): number {
  if (scrollbarWidth) return scrollbarWidth;
  const outer = document.createElement("div");
  outer.style.cssText = "visibility: hidden; width: 100px; overflow: scroll";
  const inner = outer.appendChild(document.createElement("div"));
  document.body.appendChild(outer);
  // The style forces a bar: if it takes 15 pixels, 100 - 85 gives 15. A result of 0 is measured
  // anew at each call.
  scrollbarWidth = outer.offsetWidth - inner.offsetWidth;
  outer.remove();
  return scrollbarWidth;
}
