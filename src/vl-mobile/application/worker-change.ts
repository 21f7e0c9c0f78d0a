import type { Waiting } from "../store/app-slice";
import { isSameId } from "../store/same-id";
import type { Reduce, RootState } from "../store/state";
import { withWaiting } from "../store/waiting-lists";
import { leftBy } from "./left-behind";

/** What is the phone's own, whoever uses it. All else belongs to a worker. */
const slicesOfPhone = [
  "app",
  "login",
  "loginForm",
  "loginForm_form",
  "settings",
  "settingsForm",
  "settingsForm_form",
] as const;

const isEmpty = (waiting: Waiting) =>
  Object.values(waiting).every((fields) => Object.values(fields).every((field) => !Object.keys(Object(field)).length));

/**
 * What one worker did must neither show nor leave in the session of another: when another one logs in, all starts anew
 * for him, and what the one before has not sent is laid aside until he is back. An answer that comes meanwhile still
 * reaches it, by the action's `worker`.
 */
export function withStateOfEachWorker(reduce: Reduce): Reduce {
  const withOthers = (state: RootState, others: Readonly<Record<string, Waiting>>): RootState => {
    const waitingOfOthers = Object.fromEntries(Object.entries(others).filter(([, left]) => !isEmpty(left)));
    return { ...state, app: { ...state.app, waitingOfOthers } };
  };

  /** The state as a worker finds it. */
  const stateWith = (state: RootState, left: Waiting = {}): RootState => {
    const ofPhone = Object.fromEntries(slicesOfPhone.map((slice) => [slice, state[slice]]));
    return withWaiting({ ...reduce(undefined, { type: "" }), ...ofPhone }, left);
  };

  return (state, action) => {
    const present = state?.login?.workerId;
    if (!state || !present) return reduce(state, action);
    const { worker = present } = action;
    const others = state.app.waitingOfOthers ?? {};
    if (!isSameId(worker, present))
      return withOthers(state, { ...others, [worker]: leftBy(reduce(stateWith(state, others[worker]), action)) });
    const next = reduce(state, action);
    const { workerId } = next.login;
    // A reply that names no worker does not bring another one.
    if (!workerId || isSameId(workerId, present)) return next;
    const { [workerId]: own, ...absent } = others;
    // What was laid aside on an earlier day may have become needless.
    const stillLeft = Object.entries(absent).map(([id, left]) => [id, leftBy(stateWith(next, left))]);
    return withOthers(stateWith(next, own), { ...Object.fromEntries(stillLeft), [present]: leftBy(next) });
  };
}
