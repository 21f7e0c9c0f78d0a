import type { StringTable } from "bv-react-utils/patterns";
import { type CallingScreen, type PopupHandle, tell } from "requests/calling-screen";
import { post } from "requests/post";
import { log } from "../settings/settings-actions";
import type { Alerts } from "../settings/settings-types";
import type { Thunk } from "./state";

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

interface AlertSettings {
  alerts?: Alerts;
  serverUrl: string;
  sessionId: string;
}

/** Sends the alert that the server has configured; `component` is the button that counted down to it. */
export function fetchSendAlertMessage(
  { alerts, serverUrl, sessionId }: AlertSettings,
  component: CallingScreen & { sosPopup?: PopupHandle | null },
): Thunk<Promise<void>> {
  tell(component, { sendProcess: true });
  return async (dispatch) => {
    dispatch(sendAlertMessage());
    const end = (isSent: boolean) => {
      tell(component, { seconds: 5, sendProcess: false, delayedNotif: !isSent, successNotif: isSent });
      component.sosPopup?.close();
    };

    const [alert] = alerts?.alertMessage ?? [];
    if (!alert) return end(false);
    const message = {
      id: "",
      addresseeIds: alert.messageAdressees.split(","),
      linkedEntityId: "",
      linkedEntityName: "Appointment",
      content: alert.messageResource,
      status: "SEND",
      replyToId: "",
    };
    const reply = await post(serverUrl, "sendMessage", { sessionId, message });
    const isSent = reply.ok && reply.body.result.success;
    if (isSent) dispatch(log(`[Velmora Mobile] [info] ${reply.body.result.detail ?? ""}`));
    else if (reply.ok) dispatch(log("[Velmora Mobile] [error] Connection to sendMessage failed!"));
    else dispatch(log(`[error] ${reply.failure}`));
    end(isSent);
  };
}
