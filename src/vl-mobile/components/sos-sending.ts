/*
 * Posts the first configured alert as a message and tells the button how that went. The work has
 * two stages: calling the function marks the button as sending, and the thunk it returns does the
 * posting and logging. Both ways out of the thunk pass through `end`, which resets the button and
 * closes the popup.
 */
import { type CallingScreen, type PopupHandle, tell } from "requests/calling-screen";
import { post } from "requests/post";
import { log } from "requests/session";
import { sendAlertMessage } from "../store/app-slice";
import { listOf } from "../store/list-of";
import type { Alerts } from "../store/settings-types";
import type { Thunk } from "../store/state";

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
  // Runs before the thunk is dispatched, so that the button already refuses a new countdown.
  tell(component, { sendProcess: true });
  return async (dispatch) => {
    dispatch(sendAlertMessage());
    const end = (isSent: boolean) => {
      tell(component, { seconds: 5, sendProcess: false, delayedNotif: !isSent, successNotif: isSent });
      component.sosPopup?.close();
    };

    // With an empty list `alert` is undefined, and the attempt ends as not sent.
    const [alert] = listOf(alerts?.alertMessage);
    // Without addressees it would reach nobody.
    if (!alert?.messageAdressees) return end(false);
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
    // An answer alone is not enough: the server must also report success in its body.
    const isSent = reply.ok && reply.body.result.success;
    if (isSent) dispatch(log(`[Velmora Mobile] [info] ${reply.body.result.detail ?? ""}`));
    else if (reply.ok) dispatch(log("[Velmora Mobile] [error] Connection to sendMessage failed!"));
    else dispatch(log(`[error] ${reply.failure}`));
    end(isSent);
  };
}
