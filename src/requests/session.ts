import type { AnyAction, RootState, Thunk } from "vl-mobile/store/state";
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

export const log = (line: unknown): Thunk => door.log(line);

/** Takes the notice of a lost session away, if it is up. */
export const sessionFound = (): Thunk => (dispatch, getState) => {
  if (door.isNotFound(getState())) dispatch(door.notFound(false));
};

/** Opens a lost session again and gives its id, or nothing: then the screens show that the session was not found. */
export const reopenSession = (): Thunk<Promise<string | undefined>> => async (dispatch) => {
  const reply = await dispatch(door.open()).catch(() => undefined);
  if (!reply) {
    dispatch(log("[Velmora Mobile] OpenSession failed!"));
    dispatch(door.notFound(true));
    return undefined;
  }
  if (reply.result.detail) dispatch(log(`[Velmora Mobile] [info] ${reply.result.detail}`));
  dispatch(door.notFound(false));
  return reply.sessionId;
};
