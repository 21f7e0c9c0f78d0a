import { initialEventsState } from "../event/event-reducers";
import { dropState, isStateReplaced, loadState, saveState } from "../storage/localStorage";
import type { RootState } from "../store/state";
import { soundWaitingOf, waitingLists, waitingOf, withWaiting } from "../store/waiting-lists";
import rootReducer from "./main";

type Saved = Partial<Record<string, unknown>> & {
  login?: { login?: { isLogOut?: boolean } };
  settings?: object;
};

const savedKeys = [
  "app",
  "contacts",
  "events",
  "eventForms",
  "login",
  "hours",
  "planning",
  "settings",
  "sites",
  "tasks",
  "unavailabilities",
  "messages",
] as const;

/** The slices of which only what waits to be sent is saved. */
const partlySavedKeys = [...new Set(waitingLists.map(({ slice }) => slice))].filter(
  (key) => !(savedKeys as readonly string[]).includes(key),
);

const isPartlySaved = (key: string) => (partlySavedKeys as string[]).includes(key);

/** What survives a restart. The password lives in the phone's secure key store alone. */
export function savedDocument(state: object): object {
  const { login, settings, ...slices } = state as Saved;
  // Nobody may go on in the name of a worker who has left.
  const hasLeft = Boolean(login?.login?.isLogOut);
  const saved: Record<string, unknown> = {
    ...slices,
    settings: settings && {
      ...settings,
      userPassword: undefined,
      ...(hasLeft && { sessionId: "", trackingServerAppToken: "" }),
    },
    login: login && {
      ...login,
      userPassword: "",
      login: { error: "", isFetching: false, isLogged: false },
      ...(hasLeft && { sessionId: "" }),
    },
  };
  const waiting = waitingOf(state);
  return Object.fromEntries([
    ...savedKeys.filter((key) => saved[key] !== undefined).map((key) => [key, saved[key]]),
    ...partlySavedKeys.map((key) => [key, waiting[key]]),
  ]);
}

type SavedSlice = Record<string, unknown>;

/**
 * No request survives a start, so nothing may wait for one or tell of its failure; nor does what an offline start has
 * opened. What an earlier run had not finished sending waits for the network again.
 */
export function restoredState(document: Record<string, unknown> | undefined): Record<string, unknown> | undefined {
  if (!document) return undefined;
  const waiting = Object.entries(waitingOf(document)).filter(([slice]) => document[slice]);
  const { events, login, tasks, messages, ...rest } = withWaiting(document, Object.fromEntries(waiting)) as Record<
    string,
    SavedSlice | undefined
  >;
  return {
    ...rest,
    ...(events && { events: { ...events, state: initialEventsState.state } }),
    ...(login && { login: { ...login, disconnected: false } }),
    ...(tasks && { tasks: { ...tasks, loading: false, loadingResult: false, successResult: false } }),
    ...(messages && { messages: { ...messages, loading: false } }),
  };
}

/** What stays of a document that another version saved: what waits, and whose it is. The server knows its shape. */
export function carriedOver(document: Record<string, unknown>): object {
  const { app, login } = document as { app?: { waitingOfOthers?: object }; login?: { workerId?: unknown } };
  const initial = rootReducer(undefined, { type: "" });
  const others = Object.entries(app?.waitingOfOthers ?? {}).map(([worker, left]) => [worker, soundWaitingOf(left)]);
  const kept = {
    ...initial,
    app: { ...initial.app, waitingOfOthers: Object.fromEntries(others) },
    login: { ...initial.login, workerId: String(login?.workerId ?? "") },
  };
  return savedDocument(withWaiting(kept, soundWaitingOf(document)));
}

/** The state that a start begins with. */
export function initialState(): RootState {
  const initial = rootReducer(undefined, { type: "" }) as unknown as Record<string, object>;
  const restored = Object.entries(restoredState(loadState()) ?? {})
    .filter(([key]) => Object.hasOwn(initial, key))
    .map(([key, slice]) => [key, isPartlySaved(key) ? { ...initial[key], ...(slice as object) } : slice]);
  return Object.fromEntries(restored) as unknown as RootState;
}

/** Makes the saved state one of this version. */
export function renewSavedState(): void {
  const document = loadState();
  // Written over the old one, not after its removal: the phone may end the application in between.
  if (!document || saveState(carriedOver(document)) === undefined) dropState();
}

/** Saves what has changed since the last time, and tells of a storage that does not take all of it. */
export function stateSaver(getState: () => RootState, saveAgain: () => void): () => void {
  let saved: RootState | undefined;
  let leftOut = 0 as number | undefined;
  return () => {
    if (isStateReplaced()) return;
    const state = getState();
    // Much of what changes, like the fields of most forms, is not in the document.
    if (leftOut === 0 && [...savedKeys, ...partlySavedKeys].every((key) => state[key] === saved?.[key])) return;
    const result = saveState(savedDocument(state), () => {
      saved = undefined;
      saveAgain();
    });
    if (result !== leftOut && result !== 0)
      console.warn(
        result === undefined
          ? "[Velmora Mobile] [error] The phone's storage refused the saved state"
          : `[Velmora Mobile] [warn] The phone's storage is full: ${result} photos are kept in memory only`,
      );
    saved = state;
    leftOut = result;
  };
}
