import type { Thunk } from "vl-mobile/store/state";
import { behindLoader, type CallingScreen } from "./calling-screen";

type PlanningDownload = (
  serverUrl: string,
  sessionId: string,
  workerId: string,
  depth: number | undefined,
  demoDate: unknown,
  onlyIfChanges: boolean | undefined,
  screen: CallingScreen,
) => Thunk<Promise<void>>;

let fetchGetEvents: PlanningDownload;

/** The appointments hand their download over at the start, so that this layer knows no feature. */
export function connectPlanning(download: PlanningDownload) {
  fetchGetEvents = download;
}

/**
 * Downloads the planning of the open session; on request only when it has changed. `usualDepth` counts the days where
 * the server does not set them.
 */
export const downloadPlanning =
  (screen: CallingScreen, onlyChanged = false, usualDepth?: number): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    const { serverUrl, sessionId, workerId } = getState().login;
    const { planningDaysDepth, demoDate, canGetEventsOnlyIfChanges } = getState().settings;
    // A server that does not know the question is not asked it.
    const onlyIfChanges = canGetEventsOnlyIfChanges && onlyChanged;
    const depth = planningDaysDepth || usualDepth;
    return dispatch(fetchGetEvents(serverUrl, sessionId, workerId, depth, demoDate, onlyIfChanges, screen));
  };

/** Downloads the planning with the screen's loader up meanwhile, or for as long as the worker can be asked to wait. */
export const refreshPlanning =
  (screen: CallingScreen, onlyChanged?: boolean, usualDepth?: number): Thunk<Promise<void>> =>
  (dispatch) =>
    behindLoader(screen, () => dispatch(downloadPlanning(screen, onlyChanged, usualDepth)));
