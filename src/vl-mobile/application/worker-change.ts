import type { Waiting } from "../store/app-slice";
import type { AnyAction, RootState } from "../store/state";
import { waitingOf, withWaiting } from "../store/waiting-lists";

type Reduce = (state: RootState | undefined, action: AnyAction) => RootState;

const isEmpty = (waiting: Waiting) =>
  Object.values(waiting).every((fields) => Object.values(fields).every((field) => !Object.keys(Object(field)).length));

/**
 * What one worker did must not leave in the session of another: when another one logs in, the lists of the one before
 * are laid aside until he is back. An answer that comes meanwhile still reaches them, by the action's `worker`.
 */
export function withListsOfEachWorker(reduce: Reduce): Reduce {
  const keep = (state: RootState, worker: string, waiting?: Waiting): RootState => {
    const { [worker]: _, ...others } = state.app.waitingOfOthers ?? {};
    const waitingOfOthers = waiting && !isEmpty(waiting) ? { ...others, [worker]: waiting } : others;
    return { ...state, app: { ...state.app, waitingOfOthers } };
  };

  return (state, action) => {
    const present = state?.login?.workerId;
    if (!state || !present) return reduce(state, action);
    const { worker = present } = action;
    if (worker !== present) {
      const theirs = state.app.waitingOfOthers?.[worker];
      return theirs ? keep(state, worker, waitingOf(reduce(withWaiting(state, theirs), action))) : state;
    }
    const next = reduce(state, action);
    const { workerId } = next.login;
    // A reply that names no worker does not bring another one.
    if (!workerId || workerId === present) return next;
    const own = next.app.waitingOfOthers?.[workerId] ?? waitingOf({});
    return keep(keep(withWaiting(next, own), workerId), present, waitingOf(next));
  };
}
