import type { AnyAction, Dispatch, RootState, Thunk } from "vl-mobile/store/state";
import { stateOf } from "vl-mobile/store/waiting-lists";
import type { Envelope } from "./post";

/** The open session, as screens hand it to their requests. */
export interface SessionSettings {
  serverUrl: string;
  sessionId: string;
}

/** What a lost session needs of the features; they hand it over at the start, so that this layer knows none. */
interface SessionDoor {
  /** Opens a session with the credentials of the present worker. */
  open(): Thunk<Promise<({ sessionId: string } & Envelope) | undefined>>;
  notFound(isSessionNotFound: boolean): AnyAction;
  isNotFound(state: RootState): boolean;
  log(line: unknown): Thunk;
}

let door: SessionDoor;

export function connectSession(features: SessionDoor) {
  door = features;
}

/** Who uses the phone: what was asked for in one worker's session is not the next one's. */
export const workerOf = ({ login }: RootState): string => login.workerId;

/** Lets an answer change what belongs to the worker who asked, whoever uses the phone by now. */
export const inNameOf =
  (worker: string, action: Thunk | AnyAction): Thunk =>
  (dispatch, getState) => {
    const act = ((one: Thunk | AnyAction) =>
      typeof one === "function"
        ? one(act, () => stateOf(getState(), worker))
        : dispatch({ ...one, worker })) as Dispatch;
    act(action as AnyAction);
  };

/** A session that the server has lost counts too: it is opened again. One of a worker who has left does not. */
export const hasSession = ({ login }: RootState): boolean => Boolean(login.sessionId) && !login.login.isLogOut;

export const log = (line: unknown): Thunk => door.log(line);

/** Takes the notice of a lost session away, if it is up. */
export const sessionFound = (): Thunk => (dispatch, getState) => {
  if (door.isNotFound(getState())) dispatch(door.notFound(false));
};

/**
 * Opens the lost session of a worker again and gives its id, or nothing: then the screens show that the session was not
 * found, unless another worker uses them by now.
 */
export const reopenSession =
  (worker: string): Thunk<Promise<string | undefined>> =>
  async (dispatch, getState) => {
    const isPresent = () => workerOf(getState()) === worker;
    const reply = isPresent() ? await dispatch(door.open()).catch(() => undefined) : undefined;
    if (!isPresent()) return undefined;
    if (!reply) {
      dispatch(log("[Velmora Mobile] OpenSession failed!"));
      dispatch(door.notFound(true));
      return undefined;
    }
    if (reply.result.detail) dispatch(log(`[Velmora Mobile] [info] ${reply.result.detail}`));
    dispatch(door.notFound(false));
    return reply.sessionId;
  };
