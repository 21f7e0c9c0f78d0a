import type { StringTable } from "bv-react-utils/patterns";
import { tableReducer } from "./reducer-table";

/** What waits to be sent, by slice and field. */
export type Waiting = Readonly<Record<string, Readonly<Record<string, unknown>>>>;

export interface AppState {
  /** A lost session could not be opened again. */
  isSessionNotFound: boolean;
  isLocationInfoShown: boolean;
  hidePrivateModeInfo: boolean;
  /** The style rule that paints the application in the private-mode colour; null when there is none. */
  privateStyleIndex: number | null;
  appColor: string | null;
  usedStrings: StringTable | null;
  /**
   * What was today's when the application last came to the front. Screens look at the clock only when the state changes,
   * so a new day must be such a change.
   */
  todayInFront?: string;
  /** What waits of workers who used the phone before, by their ids. */
  waitingOfOthers?: Readonly<Record<string, Waiting>>;
}

export const appInitialState: AppState = {
  isSessionNotFound: false,
  isLocationInfoShown: false,
  hidePrivateModeInfo: false,
  privateStyleIndex: null,
  appColor: null,
  usedStrings: null,
};

export const applicationReduce = tableReducer<AppState, ApplicationAction>(appInitialState, {
  SESSION_NOT_FOUND: (app, isSessionNotFound) => ({ ...app, isSessionNotFound }),
  LOCATION_INFO_SHOWN: (app, isLocationInfoShown) => ({ ...app, isLocationInfoShown }),
  HIDE_PRIVATE_MODE_INFO: (app, hidePrivateModeInfo) => ({ ...app, hidePrivateModeInfo }),
  PRIVATE_MODE_STYLE: (app, { index, color }) => ({ ...app, privateStyleIndex: index, appColor: color }),
  SET_USED_STRINGS: (app, usedStrings) => ({ ...app, usedStrings }),
  CAME_TO_FRONT: (app, todayInFront) => (todayInFront === app.todayInFront ? app : { ...app, todayInFront }),
});

export type ApplicationAction =
  | { type: "SEND_ALERT_MESSAGE" }
  | { type: "SESSION_NOT_FOUND"; params: boolean }
  | { type: "LOCATION_INFO_SHOWN"; params: boolean }
  | { type: "HIDE_PRIVATE_MODE_INFO"; params: boolean }
  | { type: "PRIVATE_MODE_STYLE"; params: { index: number | null; color: string | null } }
  | { type: "SET_USED_STRINGS"; params: StringTable }
  | { type: "CAME_TO_FRONT"; params: string };

export const sendAlertMessage = (): ApplicationAction => ({ type: "SEND_ALERT_MESSAGE" });
export const appWSSession = (isSessionNotFound: boolean): ApplicationAction => ({
  type: "SESSION_NOT_FOUND",
  params: isSessionNotFound,
});
export const appLocationInfo = (isLocationInfoShown: boolean): ApplicationAction => ({
  type: "LOCATION_INFO_SHOWN",
  params: isLocationInfoShown,
});
export const cameToFront = (todayInFront: string): ApplicationAction => ({
  type: "CAME_TO_FRONT",
  params: todayInFront,
});
export const appPrivateModeInfo = (hidePrivateModeInfo: boolean): ApplicationAction => ({
  type: "HIDE_PRIVATE_MODE_INFO",
  params: hidePrivateModeInfo,
});
export const setPrivateStyleIndex = (index: number | null, color: string | null): ApplicationAction => ({
  type: "PRIVATE_MODE_STYLE",
  params: { index, color },
});
export const setUsedStrings = (strings: StringTable): ApplicationAction => ({
  type: "SET_USED_STRINGS",
  params: strings,
});
