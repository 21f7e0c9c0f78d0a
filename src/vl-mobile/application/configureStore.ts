import { applyMiddleware, createStore } from "redux";
import { thunk } from "redux-thunk";
import { connectPlanning } from "requests/planning-refresh";
import { connectSession } from "requests/session";
import { fetchGetEvents } from "../event/event-actions";
import { reopenWithCredentials } from "../login/login-actions";
import { log } from "../settings/settings-actions";
import { claimState, throttle } from "../storage/localStorage";
import { todaysKeys } from "../store/planning-day";
import type { AnyAction, Dispatch, RootState } from "../store/state";
import { appWSSession, cameToFront } from "./application-actions";
import rootReducer from "./main";
import { initialState, stateSaver } from "./saved-state";

export interface AppStore {
  dispatch: Dispatch;
  getState(): RootState;
  subscribe(listener: () => void): () => void;
}

export function configureStore(): AppStore {
  // Before the state is read: another tab may be about to save.
  claimState();
  const store = createStore(
    rootReducer as (state: RootState | undefined, action: AnyAction) => RootState,
    initialState(),
    applyMiddleware(thunk as never) as never,
  ) as unknown as AppStore;

  connectSession({
    open: reopenWithCredentials,
    notFound: appWSSession,
    isNotFound: ({ app }) => app.isSessionNotFound,
    log,
  });
  connectPlanning(fetchGetEvents);

  // The first display only restates what was read just now, and a save of it all would hold that display up.
  const restsFirst = true;
  const save = throttle(
    stateSaver(store.getState, () => save()),
    1000,
    restsFirst,
  );
  store.subscribe(save);
  // Phones end applications without warning, as soon as another one is in view.
  document.addEventListener("visibilitychange", () => {
    if (document.visibilityState === "hidden") save.flush();
    else store.dispatch(cameToFront(todaysKeys(store.getState())));
  });
  window.addEventListener("pagehide", () => save.flush());
  // The worker may turn to another window of the page, which starts anew from what is saved.
  window.addEventListener("blur", () => save.flush());
  return store;
}
