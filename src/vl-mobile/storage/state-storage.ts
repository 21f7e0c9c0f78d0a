import { phoneBridge } from "phone/phone";

/** The key store holds texts only; a date or a record is written as JSON. */
const storedText = (value: unknown): string =>
  typeof value === "string" ? value : value === undefined ? "" : JSON.stringify(value);

/** Reads a flag back. */
export const isStoredFlag = (text: string | undefined) => text === "true";

/** Tells the console how it went, never the value. */
const report = (key: string, outcome: Promise<void> | undefined, done: string) =>
  outcome?.then(
    () => console.log(`[Velmora Mobile] ${key} ${done}`),
    () => console.warn(`[Velmora Mobile] ${key} could not be ${done}`),
  );

export function saveFieldByEncrypt(key: string, value: unknown): void {
  report(key, phoneBridge()?.keyStore?.set(key, storedText(value)), "saved");
}

/** Keeps each field of the session under its own name. */
export function saveLoginState(record: object): void {
  for (const [key, value] of Object.entries(record)) saveFieldByEncrypt(key, value);
}

export async function retrieveFieldByEncrypt(key: string): Promise<string | undefined> {
  return phoneBridge()
    ?.keyStore?.get(key)
    .catch(() => undefined);
}

export function removeField(key: string): void {
  report(key, phoneBridge()?.keyStore?.remove(key), "removed");
}
