/*
 * Draws the outcome of a request from fields in the state of the screen that sent it. The
 * components keep nothing themselves: closing a notice writes the fields back through the screen's
 * `setState`, and the next drawing leaves it out.
 */
import type { CallingScreen, ReportFields } from "requests/calling-screen";
import { PopupAlert } from "../components/alert-popups";
import { FailureNotice, Notif, photosSentText } from "../components/base-components";

interface NoticeProps {
  screen: Required<Pick<CallingScreen, "setState">>;
  state: ReportFields;
}

function successText({ successType, photosSent = 0 }: ReportFields) {
  // The photo text takes a count, which is 0 when the screen has none; the other texts are plain
  // keys.
  if (successType === "PHOTO") return photosSentText(photosSent);
  return successType === "add" ? "leads.askNewLeadSuccess" : "task.sendSuccess";
}

/** Tells over any screen what became of what was sent. */
export function ApplicationNotice({ screen, state }: NoticeProps) {
  const { errorNotif, errorType, successNotif } = state;
  const closeError = () => screen.setState({ errorNotif: false, errorType: null });
  // Has to come before the general failure below, which tests `errorNotif` alone and would take
  // this case too. Either error hides a success that is set at the same time.
  if (errorNotif && errorType === "position")
    return <Notif type="WARNING" text="geolocation.errorCode.1" closable timer={-1} onClose={closeError} />;
  if (errorNotif) return <FailureNotice isWaiting={Boolean(errorType)} onClose={closeError} />;
  return (
    successNotif && (
      <Notif
        type="SUCCESS"
        text={successText(state)}
        onClose={() => screen.setState({ successNotif: false, successType: null })}
      />
    )
  );
}

/** Why the server did not accept an appointment. */
export const RefusalAlert = ({ screen, state: { eventResponseCode, eventResponseMsg } }: NoticeProps) =>
  eventResponseCode === 100 && (
    <PopupAlert
      component={screen}
      isOpen
      idTitle="error.validationRefused"
      idText={eventResponseMsg ?? undefined}
      onClose={() => screen.setState({ eventResponseCode: null, eventResponseMsg: null })}
    />
  );
