import type { ScansState } from "../store/scan-types";

/** Local storage key -> the list whose text it holds, for whoever looks into a phone; the application reads none. */
const keptLists = {
  itemsList: "items",
  PickedFromDepotList: "pickedFromDepot",
  delitemsList: "deliveredItems",
  undelitemsList: "undeliveredItems",
  PickedFromCustomerList: "pickedFromCustomer",
} as const satisfies Record<string, keyof ScansState>;

const kept = new Map<string, string>();

/** Appointments and pictures would take the room that the saved state needs. */
const textOf = (list: unknown) =>
  JSON.stringify(list, (name, value) => (name === "event" || name === "photosTaken" ? undefined : value));

function write(scans: ScansState) {
  for (const [key, name] of Object.entries(keptLists)) {
    const text = textOf(scans[name]);
    if (text === kept.get(key)) continue;
    try {
      localStorage.setItem(key, text);
      kept.set(key, text);
    } catch {
      // A full storage must not hold up the worker, and nothing here is needed again.
    }
  }
}

let timer: ReturnType<typeof setTimeout> | undefined;

/** Keeps the lists a moment later, for the worker waits to see a scan. */
export function keepScanLists(scans: ScansState): void {
  clearTimeout(timer);
  timer = setTimeout(() => write(scans), 200);
}
