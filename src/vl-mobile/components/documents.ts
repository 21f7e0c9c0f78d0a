import { openOutside } from "phone/phone";

const name = String.raw`(?:[a-z\d]+(?:-+[a-z\d]+)*\.)+[a-z]{2,}`;
const numbers = String.raw`(?:\d{1,3}\.){3}\d{1,3}`;
const path = String.raw`(?:/[-a-z\d%_.~+]*)*`;
const query = String.raw`(?:\?[;&a-z\d%_.~+=-]*)?`;
// No two repeated pieces can take the same letter, so that any text is judged in one pass.
const webAddress = new RegExp(`^(?:https?://)?(?:${name}|${numbers})(?::\\d+)?${path}${query}(?:#[-a-z\\d_]*)?$`, "i");

export const isValidUrl = (text: string): boolean => webAddress.test(text);

/** Escapes what an address may not hold and leaves what is escaped already. */
const escapeAddress = (address: string) => encodeURI(address).replace(/%25(?=[\da-f]{2})/gi, "%");

/** The web address that a text from outside names, or nothing: such a text must not choose another scheme. */
export function toWebAddress(text: string): string | undefined {
  if (/^https?:\/\//i.test(text)) return escapeAddress(text);
  return isValidUrl(text) ? `http://${text}` : undefined;
}

export function openDocument(url: string, event: { preventDefault(): void }): void {
  event.preventDefault();
  const address = toWebAddress(url);
  if (address) openOutside(address);
}
