import type { Waiting } from "./app-slice";
import type { QueuedPhoto } from "./event-types";
import { leadKey, withUnsentPhotos } from "./lead-records";
import type { Lead } from "./lead-types";
import { isSameId } from "./same-id";
import type { RootState } from "./state";

interface WaitingList {
  slice: keyof RootState;
  list: string;
  /** Tells that the list waits for the network. */
  flag?: string;
  /** Gives what of the list waits, where that is not all. */
  unsent?(list: unknown): object;
  /**
   * Whether an entry that another version saved can be sent; one on which this throws cannot. Without it none outlasts an
   * update.
   */
  isSound?(entry: unknown): boolean;
}

const waiting = <Slice extends keyof RootState, List extends keyof RootState[Slice] & string>(
  slice: Slice,
  list: List,
  more: {
    flag?: keyof RootState[Slice] & string;
    unsent?: (list?: RootState[Slice][List]) => object;
    isSound?: (entry: never) => boolean;
  } = {},
): WaitingList => ({ slice, list, ...(more as Partial<WaitingList>) });

const isDocument = (entry: string) => Boolean(JSON.parse(entry).id);
const isPhoto = ({ id, path }: QueuedPhoto) => Boolean(id) && path.startsWith("data:");
const holdsPhoto = ({ photo }: { photo: QueuedPhoto }) => isPhoto(photo);
const isLead = (lead: Lead) => Boolean((lead.name || lead.leadId) && leadKey(lead));

/**
 * What a worker did and the server has not confirmed, one line for each list. They outlast a restart, whatever else of
 * their slice is saved, and each worker of the phone has lists of his own.
 */
export const waitingLists: readonly WaitingList[] = [
  waiting("events", "pausedEvent", { flag: "errorEventOffline", isSound: isDocument }),
  waiting("events", "replacedEvent", { isSound: isDocument }),
  waiting("events", "refusedEvent"),
  waiting("events", "unsentChanges"),
  waiting("events", "pausedPhoto", { flag: "errorPhotoOffline", isSound: isPhoto }),
  waiting("sites", "pausedSitePhoto", { flag: "errorSitePhotoOffline", isSound: holdsPhoto }),
  waiting("leads", "pausedLead", { flag: "errorLeadOffline", isSound: isLead }),
  waiting("leads", "refusedLead", { isSound: isLead }),
  waiting("leads", "pausedLeadPhoto", { flag: "errorLeadPhotoOffline", isSound: holdsPhoto }),
  waiting("leads", "value", { unsent: withUnsentPhotos }),
  waiting("scans", "pausedParcelPhoto", { flag: "errorParcelPhotoOffline", isSound: isPhoto }),
];

export function waitingOf(state: object): Waiting {
  const slices = state as Record<string, Record<string, unknown> | undefined>;
  const waiting: Record<string, Record<string, unknown>> = {};
  for (const { slice, list, flag, unsent } of waitingLists) {
    const held = slices[slice]?.[list];
    const entries = unsent ? unsent(held) : (held ?? []);
    waiting[slice] = { ...waiting[slice], [list]: entries, ...(flag && { [flag]: (entries as unknown[]).length > 0 }) };
  }
  return waiting;
}

/** What waits in a state that another version saved: the slices may have any shape, and only sound entries stay. */
export function soundWaitingOf(state: unknown): Waiting {
  const slices = state as Partial<Record<string, Record<string, unknown> | null>> | null;
  const sound: Record<string, Record<string, unknown>> = {};
  for (const { slice, list, isSound } of waitingLists) {
    const entries = slices?.[slice]?.[list];
    const canBeSent = (entry: unknown) => {
      try {
        return isSound?.(entry);
      } catch {
        return false;
      }
    };
    sound[slice] = { ...sound[slice], [list]: Array.isArray(entries) ? entries.filter(canBeSent) : [] };
  }
  return waitingOf(sound);
}

export function withWaiting<State extends object>(state: State, waiting: Waiting): State {
  const slices = state as Record<string, object | undefined>;
  const changed = Object.entries(waiting).map(([slice, fields]) => [slice, { ...slices[slice], ...fields }]);
  return { ...state, ...Object.fromEntries(changed) };
}

/** The state with what a worker has left on the phone, when another one uses it by now. */
export const stateOf = (state: RootState, worker: string): RootState =>
  isSameId(worker, state.login.workerId) ? state : withWaiting(state, state.app.waitingOfOthers?.[worker] ?? {});
