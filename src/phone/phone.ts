import type { PhoneBridge, PhoneEvents, PositionService } from "./bridge";

/** The shell's services, or nothing in a desktop browser. Ask at the moment of use: the shell may load later. */
export function phoneBridge(): PhoneBridge | undefined {
  return (globalThis as { phoneBridge?: PhoneBridge }).phoneBridge;
}

function userAgentNames(pattern: RegExp): boolean {
  return pattern.test(globalThis.navigator?.userAgent ?? "");
}

/** Whether the page runs on a phone, whatever services its shell offers. */
export const isPhone = () => userAgentNames(/android|iphone|ipad|windows phone/i);
export const isApple = () => userAgentNames(/iphone|ipad/i);
export const isAndroid = () => userAgentNames(/android/i);

/** The language tag as the web view reports it. */
export const languageTag = (): string => globalThis.navigator?.language ?? "";

export function isOnline(): boolean {
  const network = phoneBridge()?.network;
  return network ? network.type() !== "none" : globalThis.navigator?.onLine !== false;
}

/** Follows the loss and the return of the network; gives the function that stops it. */
export function onNetworkChange(name: "online" | "offline", listener: () => void): () => void {
  const bridge = phoneBridge();
  if (bridge) return bridge.on(name, listener);
  window.addEventListener(name, listener);
  return () => window.removeEventListener(name, listener);
}

/** Follows an event that only a phone has; without one nothing is ever reported. */
export function onPhoneEvent<Name extends keyof PhoneEvents>(
  name: Name,
  listener: (event: PhoneEvents[Name]) => void,
): () => void {
  return phoneBridge()?.on(name, listener) ?? (() => {});
}

export function positionService(): PositionService | undefined {
  return phoneBridge()?.position ?? globalThis.navigator?.geolocation;
}

/** Opens an address in the system's browser, or in the application made for it. */
export function openOutside(address: string): void {
  const browser = phoneBridge()?.browser;
  if (browser) browser.open(address, "_system", "location=yes");
  else {
    const page = window.open(address, "_system", "location=yes");
    // A page of somebody else's could send this one elsewhere.
    if (page) page.opener = null;
  }
}

/** Shows a page of the application's own, whose address no other application on the phone can open. */
export function openInside(address: string): void {
  const browser = phoneBridge()?.browser;
  if (browser) browser.open(address, "_blank", "location=yes");
  else openOutside(address);
}
