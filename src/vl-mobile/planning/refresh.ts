import { type CallingScreen, openPopup } from "requests/calling-screen";
import type { Thunk } from "../application/state";
import { fetchGetEvents } from "../event/event-actions";

/** Downloads the whole planning, with the screen's loader up meanwhile. */
export const refreshPlanning =
  (screen: CallingScreen): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    const { login, settings } = getState();
    const { planningDaysDepth, demoDate, canGetEventsOnlyIfChanges } = settings;
    openPopup(screen, "refreshLoader");
    return dispatch(
      fetchGetEvents(
        login.serverUrl,
        login.sessionId,
        login.workerId,
        planningDaysDepth,
        demoDate,
        // A server that knows the question is told that all is wanted; another is not asked it.
        canGetEventsOnlyIfChanges === undefined ? undefined : false,
        screen,
      ),
    );
  };
