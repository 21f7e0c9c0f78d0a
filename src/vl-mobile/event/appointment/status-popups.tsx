/*
 * Draws the dialogs that an appointment's screen opens over itself, for a refusal, for open tasks,
 * for planning again and for corrected times. They are mounted together and share the same props.
 * Each confirmation dialog is tied to its own object of the screen, while the times dialog follows
 * a flag in the screen's state. Answers go back to the screen or to another route; only the
 * corrected times are dispatched from here.
 */
import { Message } from "bv-react-utils/intl";
import { navigate } from "router/history";
import {
  ConfirmPopup,
  PopupDelay,
  PopupTimePickerSumit,
  returnBtnParameters,
  wholeRow,
} from "../../components/popup-components";
import { setEndTime, setStartTime } from "../event-actions";
import { dayOfEnd } from "../record-times";
import type { TabProps } from "./appointment-props";
import { countedStatus } from "./status-rules";

/** Asks why the worker rejects or gives up. */
function RejectOrGiveUpPopup({ screen, state, event, settings }: TabProps) {
  // A FIXED appointment counts as ACCEPTED when the worker may neither accept nor reject, so that
  // worker reads the wording for giving up, not the one for rejecting.
  const isAccepted = countedStatus(event, settings) === "ACCEPTED";
  const close = () => screen.confirm?.close();
  const confirm = () => {
    close();
    // No reason is passed along: the textarea has already written it to commentGiveUp in the
    // screen's state.
    screen.rejectOrGiveUp();
  };
  return (
    <ConfirmPopup
      component={screen}
      titleString={isAccepted ? "task.buttonAbandon" : "task.buttonReject"}
      buttonsArray={[
        returnBtnParameters("settings.buttonCancel", false, close),
        returnBtnParameters("task.buttonConfirm", true, confirm),
      ]}
    >
      <label>
        <Message id={isAccepted ? "task.labelAbandon" : "task.labelReject"} />
        <textarea
          className="reason-box"
          rows={4}
          value={state.commentGiveUp}
          onChange={({ target }) => screen.setState({ commentGiveUp: target.value })}
        />
      </label>
    </ConfirmPopup>
  );
}

/**
 * Lets the worker go on although tasks are not done. It hangs on screen.tasksAlert, not on the
 * screen itself, so its confirm handle stays apart from that of the reason dialog.
 */
function TasksWarning({ screen }: TabProps) {
  const close = () => screen.tasksAlert.confirm?.close();
  const goOn = () => {
    close();
    screen.goOnInOrder();
  };
  return (
    <ConfirmPopup
      component={screen.tasksAlert}
      titleString="appli.warning"
      contentString="task.tasksNotDone"
      buttonsArray={[
        returnBtnParameters("settings.buttonCancel", false, close),
        returnBtnParameters("appli.continue", true, goOn),
      ]}
    >
      <Message id="appli.continueConfirmText" />
    </ConfirmPopup>
  );
}

/** The ways of planning the appointment again, as far as the worker may ask for them. */
function ReplanPopup({ screen, settings, recordKey }: TabProps) {
  const { canAskMissions, canAskOptimizedMissions } = settings;
  // With neither right there would be nothing but a cancel button, so no dialog is drawn.
  if (!canAskMissions && !canAskOptimizedMissions) return null;
  // The record's key is appended as it is, so the paths must end in a slash: "/reManual/" and key
  // "12" give "/reManual/12".
  const link = (label: string, path: string) =>
    returnBtnParameters(label, true, () => navigate(path + recordKey), wholeRow);
  return (
    <ConfirmPopup
      component={screen.plan}
      titleString="task.newApptLabel"
      buttonsArray={[
        ...(canAskMissions ? [link("task.replanApptHeader", "/reManual/")] : []),
        ...(canAskOptimizedMissions ? [link("task.newOptimApptHeader", "/reOptim/")] : []),
        { text: "settings.buttonCancel", style: wholeRow },
      ]}
    />
  );
}

/** Corrects the realised times of the shown record; they leave with its next send. */
function ModifyTimesPopup({ screen, state, settings, event, recordKey, demoDate, dispatch }: TabProps) {
  // A record without an achievement gets an empty one, and its corrected start then falls on
  // today. A demo date goes before both day functions, which are then not called.
  const { achievement = {} } = event;
  // The dial has no days: a corrected start stays on its own, and an end may go back to that of the start.
  const fields = [
    { label: "task.labelBegindate", setTime: setStartTime, dayOf: () => achievement.startAchievedDate || new Date() },
    { label: "task.labelEnddate", setTime: setEndTime, dayOf: (time: unknown) => dayOfEnd(time, achievement) },
  ];
  return (
    <PopupDelay
      label="task.updateInfo"
      isOpen={state.isOpenDelay}
      onPopUpClose={() => screen.setState({ isOpenDelay: false })}
    >
      {fields.map(({ label, setTime, dayOf }) => (
        <div key={label}>
          <h4>
            <Message id={label} />
          </h4>
          <PopupTimePickerSumit
            format={settings.timeFormat}
            onSubmit={(time) => dispatch(setTime(recordKey, time, demoDate || dayOf(time)))}
          />
        </div>
      ))}
    </PopupDelay>
  );
}

export function StatusPopups(props: TabProps) {
  return (
    <>
      <RejectOrGiveUpPopup {...props} />
      <ReplanPopup {...props} />
      <ModifyTimesPopup {...props} />
      <TasksWarning {...props} />
    </>
  );
}
