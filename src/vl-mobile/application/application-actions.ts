import type { StringTable } from "bv-react-utils/patterns";

export type ApplicationAction =
  | { type: "SEND_ALERT_MESSAGE" }
  | { type: "SESSION_NOT_FOUND"; params: boolean }
  | { type: "LOCATION_INFO_SHOWN"; params: boolean }
  | { type: "HIDE_PRIVATE_MODE_INFO"; params: boolean }
  | { type: "PRIVATE_MODE_STYLE"; params: { index: number | null; color: string | null } }
  | { type: "SET_USED_STRINGS"; params: StringTable };

export const sendAlertMessage = (): ApplicationAction => ({ type: "SEND_ALERT_MESSAGE" });
export const appWSSession = (isSessionNotFound: boolean): ApplicationAction => ({
  type: "SESSION_NOT_FOUND",
  params: isSessionNotFound,
});
export const appLocationInfo = (isLocationInfoShown: boolean): ApplicationAction => ({
  type: "LOCATION_INFO_SHOWN",
  params: isLocationInfoShown,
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
