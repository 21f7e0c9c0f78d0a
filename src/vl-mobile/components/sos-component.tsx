/*
 * Draws an alert button that waits for two taps and then for five seconds before it dispatches the
 * sending of the message. The second tap opens the popup and starts an interval, whose count
 * reaches the popup through the state. Cancelling there stops the interval; otherwise the last
 * tick hands the component itself to `fetchSendAlertMessage`, which reports progress and outcome
 * back into this state. The connected variant at the end takes the alerts, the server address and
 * the session from the store.
 */
import clsx from "clsx";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { Link } from "router/router";
import type { Alerts } from "../store/settings-types";
import type { Dispatch, RootState } from "../store/state";
import { Notif } from "./notices";
import { PopupSOSMessage } from "./sos-popup";
import { fetchSendAlertMessage } from "./sos-sending";

interface AlertButtonProps {
  href?: string;
  id?: string;
  alerts?: Alerts;
  serverUrl: string;
  sessionId: string;
  dispatch: Dispatch;
}

interface AlertButtonState {
  seconds: number;
  isLarge: boolean;
  /** The alert is on its way. */
  sendProcess: boolean;
  /**
   * Sending sets this and `successNotif` to opposite values, so one attempt raises one notice.
   */
  delayedNotif: boolean;
  successNotif: boolean;
}

/**
 * In seconds. `sos-sending.ts` puts `seconds` back to a literal 5 after sending, so change both
 * together, or the next popup opens with the wrong number.
 */
const countdown = 5;

/** Sends the office an alert: a first tap makes the button large, a second one begins the countdown. */
export class AlertButton extends PureComponent<AlertButtonProps, AlertButtonState> {
  override state: AlertButtonState = {
    seconds: countdown,
    isLarge: false,
    sendProcess: false,
    delayedNotif: false,
    successNotif: false,
  };
  declare sosPopup?: PopupHandle | null;
  /**
   * Undefined while no countdown runs, which is what `clickAlert` tests before it starts one.
   */
  private timer?: ReturnType<typeof setInterval>;

  override componentDidMount() {
    document.addEventListener("click", this.documentClick);
  }

  // A running countdown goes on: an alert that was raised must not get lost with the screen.
  override componentWillUnmount() {
    document.removeEventListener("click", this.documentClick);
  }

  private readonly documentClick = ({ target }: Event) => {
    // A tap on the button bubbles up to the document as well. Without this test it would shrink
    // the button at once, and no tap would ever count as the second.
    if (!(target as Element).closest(".btn-sos")) this.setState({ isLarge: false });
  };

  private readonly clickAlert = (event: MouseEvent) => {
    event.preventDefault();
    const { isLarge, sendProcess } = this.state;
    // The second tap makes the button small again, so reopening the popup during a countdown takes
    // two more taps.
    this.setState({ isLarge: !isLarge });
    if (!isLarge) return;
    this.sosPopup?.open();
    if (!this.timer && !sendProcess) this.startTimer();
  };

  private startTimer() {
    // Counted here, since the state of a button that has gone stands still.
    let seconds = countdown;
    this.timer = setInterval(() => {
      // Ticks show 4, 3, 2, 1 and 0; the alert leaves on the fifth, five seconds after the second
      // tap.
      seconds -= 1;
      this.setState({ seconds });
      if (seconds > 0) return;
      this.stopTimer();
      // The props are read now, not when the countdown began, so the alert goes out with the
      // latest session and settings.
      this.props.dispatch(fetchSendAlertMessage(this.props, this));
    }, 1000);
  }

  private stopTimer() {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  private readonly cancel = () => {
    this.stopTimer();
    this.setState({ seconds: countdown });
    this.sosPopup?.close();
  };

  private createNotif() {
    const { delayedNotif, successNotif } = this.state;
    if (delayedNotif)
      return (
        <Notif
          type="ERROR"
          text="appli.sosMessageNotifDelayed"
          onClose={() => this.setState({ delayedNotif: false })}
        />
      );
    return (
      successNotif && (
        <Notif type="SUCCESS" text="appli.sosMessageNotifSent" onClose={() => this.setState({ successNotif: false })} />
      )
    );
  }

  override render() {
    const { href, id } = this.props;
    const { isLarge, seconds } = this.state;
    return (
      <>
        {this.createNotif()}
        <PopupSOSMessage component={this} counter={seconds} onCancel={this.cancel} />
        <Link
          to={href}
          id={id}
          className={clsx("ui-btn btn-sos", isLarge ? "btn-sos-maxi" : "btn-sos-mini")}
          aria-label="S.O.S"
          onClick={this.clickAlert}
        />
        <span id="label-buttonSOS" className={clsx("label-btn-sos", !isLarge && "vlm-masked-field")}>
          S.O.S
        </span>
      </>
    );
  }
}

export const ReduxAlertButton = connect(({ login, settings }: RootState) => ({
  alerts: settings.alerts,
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
}))(AlertButton);
