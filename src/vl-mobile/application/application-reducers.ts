import type { StringTable } from "bv-react-utils/patterns";
import type { ApplicationAction } from "./application-actions";
import { tableReducer } from "./reducer-table";

export interface AppState {
  /** A lost session could not be opened again. */
  isSessionNotFound: boolean;
  isLocationInfoShown: boolean;
  hidePrivateModeInfo: boolean;
  /** The style rule that paints the application in the private-mode colour; null when there is none. */
  privateStyleIndex: number | null;
  appColor: string | null;
  usedStrings: StringTable | null;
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
});

export default applicationReduce;
