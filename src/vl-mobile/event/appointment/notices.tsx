/*
 * Chooses what the worker is told after a change or a failed attempt, from flags in the state of
 * the screen. AppointmentNotice shows a single notice, and closing it clears its flag, so that one
 * of lower rank can then appear. AppointmentAlerts draws the popups, which do not depend on that
 * ranking.
 */
import type { MessageKey } from "language/text";
import { FailureNotice, Notif } from "../../components/base-components";
import { PopupAlert, PopupLoader } from "../../components/popup-components";
import { SessionNotice } from "../../components/session-notice";
import type { TabProps } from "./appointment-props";

/** What the worker reads when the server has taken a change, by the new status; all but a start end the visit. */
const successTexts: Readonly<Partial<Record<string, MessageKey>>> = {
  REFUSED: "task.labelPopupRejected",
  STARTED: "task.labelPopupBegun",
  FINISHED: "task.labelPopupFinished",
  ACCEPTED: "task.labelPopupToDo",
  CANCELLED: "task.labelPopupAbandonned",
};

/** The one notice that matters most now. */
export function AppointmentNotice({ screen, state, event, isSessionNotFound }: TabProps) {
  // The order of the checks is the ranking: a failure hides a success, which hides the hint about
  // mandatory fields, and the session notice comes last.
  if (state.errorNotif) {
    const close = () => screen.setState({ errorNotif: false, errorType: null });
    return <FailureNotice isWaiting={state.errorType === "offline"} onClose={close} />;
  }
  if (state.successNotif) {
    const { status = "" } = event;
    // The flag is cleared before leaving. FINISHED leaves the screen unless staysHere is set,
    // STARTED stays so that the work can go on, and a status without a text of its own also stays,
    // although it is announced with the text for "to do".
    const close = () => {
      screen.setState({ successNotif: false });
      if (!state.staysHere && status !== "STARTED" && successTexts[status]) screen.leave();
    };
    return <Notif type="SUCCESS" text={successTexts[status] ?? "task.labelPopupToDo"} onClose={close} />;
  }
  if (state.openMandatoryNotif)
    return (
      <Notif
        type="WARNING"
        text="task.fillMandatoryFields"
        onClose={() => screen.setState({ openMandatoryNotif: false })}
      />
    );
  return isSessionNotFound ? <SessionNotice /> : null;
}

/** The alerts, each with an owner of its own: they would take the handle from each other. */
export function AppointmentAlerts({ screen, state, settings }: TabProps) {
  // The refusal alert exists only while the response code is 100, which is why its isOpen is
  // fixed; the order alert stays mounted and follows its flag. The loader is drawn only with a
  // network, even if updateLoading is set.
  return (
    <>
      <PopupAlert component={screen} idTitle={state.alertTitle} idText={state.alertText} />
      <PopupAlert
        component={screen.orderAlert}
        isOpen={state.popUpAlertOpened}
        idText="error.chronologicalMission"
        onClose={() => screen.setState({ popUpAlertOpened: false })}
      />
      {state.eventResponseCode === 100 && (
        <PopupAlert
          component={screen.refusalAlert}
          isOpen
          idTitle="error.validationRefused"
          idText={state.eventResponseMsg ?? undefined}
          onClose={screen.onCloseResPopupAlert}
        />
      )}
      {settings.isNetworkAvailable && (
        <PopupLoader component={screen} idTextLoader="loader.upload" isOpen={Boolean(state.updateLoading)} />
      )}
    </>
  );
}
