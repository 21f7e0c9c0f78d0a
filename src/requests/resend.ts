import type { AnyAction, RootState, Thunk } from "vl-mobile/store/state";
import type { CallingScreen } from "./calling-screen";

/** What waits for the network beside photos: appointment documents, new leads. */
export interface RequestQueue<Entry> {
  /** Oldest first. */
  entries(state: RootState): readonly Entry[];
  /** Whether a request is on its way to the server that this entry must not follow yet. */
  isHeldBack?(entry: Entry): boolean;
  /** Sends an entry. The server's answer, be it a refusal, takes it out of the queue; tells whether one came. */
  send(entry: Entry, application: CallingScreen): Thunk<Promise<boolean>>;
  offline(isWaiting: boolean): AnyAction;
}

/** Milliseconds between two entries, and before the first. */
const pace = 5000;

/**
 * Sends what waits, one entry after the other, each once. The queue is read anew each time, for the worker goes on
 * meanwhile: entries come, are replaced by newer ones, or become needless. Ends when all have been tried; when the
 * server has answered any, what the screens show of them is loaded anew.
 */
export const resend =
  <Entry>(queue: RequestQueue<Entry>, reload: (application: CallingScreen) => Thunk<Promise<void>>) =>
  (application: CallingScreen): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const handedOver = new Set<Entry>();
    const sends: Promise<boolean>[] = [];
    const waiting = () => queue.entries(getState()).filter((entry) => !handedOver.has(entry));
    if (!waiting().length) return;

    const handOver = async (entry: Entry) => {
      handedOver.add(entry);
      const isAnswered = await dispatch(queue.send(entry, application));
      if (!isAnswered) dispatch(queue.offline(true));
      return isAnswered;
    };

    dispatch(queue.offline(false));
    while (waiting().length) {
      await new Promise((resolve) => setTimeout(resolve, pace));
      const next = waiting().find((entry) => !queue.isHeldBack?.(entry));
      if (next !== undefined) sends.push(handOver(next));
    }
    if ((await Promise.all(sends)).includes(true)) await dispatch(reload(application));
  };

/** Makes one run at a time of an errand. What calls for it meanwhile gets another run afterwards, once. */
export function inTurn(run: () => Promise<void>): () => void {
  let isRunning = false;
  let isWanted = false;
  return async () => {
    isWanted = true;
    if (isRunning) return;
    isRunning = true;
    try {
      while (isWanted) {
        isWanted = false;
        await run();
      }
    } finally {
      isRunning = false;
    }
  };
}
