import type { Thunk } from "vl-mobile/store/state";
import { type Envelope, type PostOptions, post } from "./post";
import { log, reopenSession, sessionFound, workerOf } from "./session";

export type Answer<Body> =
  | { ok: true; body: Body & Envelope; sessionId: string }
  /** The server's own refusal, with its code and text. */
  | { ok: false; reason: "refused"; code: number | undefined; detail: string; body: Partial<Body> & Envelope }
  /** The session was lost and could not be opened again, or another worker uses the phone by now. */
  | { ok: false; reason: "session" }
  /** No reply, a status that counts as a failure, or a body that cannot be read. */
  | { ok: false; reason: "transfer"; detail: string; status?: number };

export interface Operation extends PostOptions {
  /** "getEvents" */
  name: string;
  serverUrl: string;
  sessionId: string;
  /** The body beside the session id, in the order of sending; `again` on the repeat after a lost session. */
  fields?: object | ((again: boolean) => object);
  /** How the log lines of this operation begin, where they differ from the usual ones. */
  lines?: { info?: string; refused?: string; lost?: string };
  /** Called with an HTTP status other than 200; the body is read all the same. */
  onStatus?(status: number): void;
  /** Called when the reply says that the session is lost, before it is opened again. */
  onLost?(detail: string): void;
  /** Called before the request is repeated with the new session. */
  onRepeat?(): void;
  /** False: a lost session is a refusal like any other, and its notice is left alone. */
  reopens?: boolean;
  /** True: the answer counts whoever uses the phone by now. */
  concernsWorker?: boolean;
  /** False: a success leaves the notice of a lost session alone. */
  clearsNotice?: boolean;
}

/** The reply's code of a lost session. */
export const sessionLost = 10;

/** Whether the server has judged a request: a lost session says nothing about it. */
export const isJudged = (answer: Answer<unknown>): boolean =>
  answer.ok || (answer.reason === "refused" && answer.code !== sessionLost);

/**
 * Posts an operation, writes its outcome to the log, and opens a lost session again: the same request is then repeated
 * once with the new id, and a second loss is a refusal like any other.
 */
export const ask =
  <Body = object>(operation: Operation): Thunk<Promise<Answer<Body>>> =>
  async (dispatch, getState) => {
    const { name, serverUrl, fields, lines = {}, reopens = true, clearsNotice = reopens } = operation;
    const worker = workerOf(getState());
    let { sessionId } = operation;
    for (let again = false; ; again = true) {
      const body = { sessionId, ...(typeof fields === "function" ? fields(again) : fields) };
      const reply = await post<Body>(serverUrl, name, body, operation);
      if (!operation.concernsWorker && workerOf(getState()) !== worker) return { ok: false, reason: "session" };
      if (reply.status !== undefined && reply.status !== 200) operation.onStatus?.(reply.status);
      if (!reply.ok) return { ok: false, reason: "transfer", detail: reply.failure, status: reply.status };

      const { success, detail = "", errorCode } = reply.body.result;
      if (success) {
        if (detail) dispatch(log(`${lines.info ?? "[Velmora Mobile] [info] "}${detail}`));
        if (clearsNotice) dispatch(sessionFound());
        return { ok: true, body: reply.body, sessionId };
      }
      dispatch(log(lines.refused ?? `[Velmora Mobile] [error] Connection to ${name} failed!`));
      if (errorCode !== sessionLost || again || !reopens) {
        if (clearsNotice) dispatch(sessionFound());
        return { ok: false, reason: "refused", code: errorCode, detail, body: reply.body };
      }
      operation.onLost?.(detail);
      dispatch(log(`${lines.lost ?? " [warn] "}${detail}${errorCode}`));
      const opened = await dispatch(reopenSession(worker));
      if (!opened) return { ok: false, reason: "session" };
      sessionId = opened;
      operation.onRepeat?.();
    }
  };
