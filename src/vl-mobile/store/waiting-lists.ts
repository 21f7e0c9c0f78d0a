import type { Waiting } from "./app-slice";
import { withUnsentPhotos } from "./lead-records";
import { isSameId } from "./same-id";
import type { RootState } from "./state";

interface WaitingList {
  slice: keyof RootState;
  list: string;
  /** Tells that the list waits for the network. */
  flag?: string;
  /** Gives what of the list waits, where that is not all. */
  unsent?(list: unknown): object;
}

const waiting = <Slice extends keyof RootState, List extends keyof RootState[Slice] & string>(
  slice: Slice,
  list: List,
  flag?: keyof RootState[Slice] & string,
  unsent?: (list?: RootState[Slice][List]) => object,
): WaitingList => ({ slice, list, flag, unsent: unsent as WaitingList["unsent"] });

/**
 * What a worker did and the server has not confirmed, one line for each list. They outlast a restart, whatever else of
 * their slice is saved, and each worker of the phone has lists of his own.
 */
export const waitingLists: readonly WaitingList[] = [
  waiting("events", "pausedEvent", "errorEventOffline"),
  waiting("events", "replacedEvent"),
  waiting("events", "refusedEvent"),
  waiting("events", "unsentChanges"),
  waiting("events", "pausedPhoto", "errorPhotoOffline"),
  waiting("sites", "pausedSitePhoto", "errorSitePhotoOffline"),
  waiting("leads", "pausedLead", "errorLeadOffline"),
  waiting("leads", "pausedLeadPhoto", "errorLeadPhotoOffline"),
  waiting("leads", "value", undefined, withUnsentPhotos),
  waiting("scans", "pausedParcelPhoto", "errorParcelPhotoOffline"),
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

export function withWaiting<State extends object>(state: State, waiting: Waiting): State {
  const slices = state as Record<string, object | undefined>;
  const changed = Object.entries(waiting).map(([slice, fields]) => [slice, { ...slices[slice], ...fields }]);
  return { ...state, ...Object.fromEntries(changed) };
}

/** The state with what a worker has left on the phone, when another one uses it by now. */
export const stateOf = (state: RootState, worker: string): RootState =>
  isSameId(worker, state.login.workerId) ? state : withWaiting(state, state.app.waitingOfOthers?.[worker] ?? {});
