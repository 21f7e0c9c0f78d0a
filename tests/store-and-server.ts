import { applyMiddleware, createStore } from "redux";
import { thunk } from "redux-thunk";
import { connectPlanning } from "requests/planning-refresh";
import { connectSession } from "requests/session";
import { vi } from "vitest";
import { appWSSession } from "vl-mobile/application/application-actions";
import rootReducer from "vl-mobile/application/main";
import { fetchGetEvents } from "vl-mobile/event/event-actions";
import { log } from "vl-mobile/settings/settings-actions";
import type { EventRecord } from "vl-mobile/store/event-types";
import type { Dispatch, RootState } from "vl-mobile/store/state";

export const accepted = (reply: object = {}) => ({ result: { success: true, detail: "" }, ...reply });
export const refused = (errorCode: number) => ({ result: { success: false, errorCode, detail: "no" } });

/** An appointment as a planning download brings it. */
export const entry = (id: string, more: Partial<EventRecord> = {}): EventRecord => ({
  id,
  type: "MISSION",
  start: "2024-03-05T08:00:00",
  end: "2024-03-05T09:00:00",
  ...more,
});

/**
 * The whole store, and a server that gives these replies in turn: an Error is a lost network, a Response a reply with a
 * status of its own. The first lost session is opened again as "s2", and no other.
 */
export function storeWithServer(...replies: object[]) {
  const store = createStore(rootReducer, applyMiddleware(thunk as never) as never) as unknown as {
    dispatch: Dispatch;
    getState(): RootState;
    subscribe(listener: () => void): void;
  };
  const sent: { operation: string; body: Record<string, unknown> }[] = [];
  const sessions = ["s2"];
  vi.spyOn(console, "log").mockReturnValue();
  vi.stubGlobal("fetch", async (address: string, { body }: { body: string }) => {
    sent.push({ operation: address.split("/json/")[1], body: JSON.parse(body) });
    const reply = replies.shift();
    if (reply instanceof Error) throw reply;
    return reply instanceof Response ? reply : new Response(JSON.stringify(reply));
  });
  connectSession({
    open: () => async () => {
      const sessionId = sessions.shift();
      return sessionId ? { sessionId, ...accepted() } : undefined;
    },
    notFound: appWSSession,
    isNotFound: ({ app }) => app.isSessionNotFound,
    log,
  });
  connectPlanning(fetchGetEvents);
  return { ...store, sent };
}
