/*
 * Lets a parent send the worker's position by calling start through the ref that connect forwards.
 * A private worker confirms in the popup first; otherwise the request goes out at once. Sending
 * raises openNotif, and the reply's status comes back through the store, so the notice appears
 * only when both are there. Mounting and closing the notice both clear the stored reply, which
 * keeps an old result from being told as a new one.
 */
import { PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { Notif } from "../../components/base-components";
import { PrivateModePopup } from "../../components/private-mode-popup";
import { bvLocationResponseSave } from "../../settings/settings-actions";
import { isPrivateLife } from "../../store/settings-values";
import type { Dispatch, RootState } from "../../store/state";
import { sendMyPosition } from "../position-sending";

interface BoundProps {
  /** The status of the tracking server's last reply. */
  status?: number;
  isPrivate: boolean;
  dispatch: Dispatch;
  /** Called when the position is sent. */
  onSend?: () => void;
}

/** Sends the worker's position, after a question when the worker is private, and tells how that went. */
export class PositionSender extends PureComponent<BoundProps, { openNotif: boolean }> {
  override state = { openNotif: false };
  declare customPopup?: PopupHandle | null;

  override componentDidMount() {
    this.forgetReply();
  }

  /** What was sent before is not what is told of here. */
  private forgetReply() {
    // Without a stored status nothing is dispatched, so a first mount causes no store update.
    if (this.props.status !== undefined) this.props.dispatch(bvLocationResponseSave(null));
  }

  readonly start = () => {
    if (this.props.isPrivate) this.customPopup?.open();
    else this.send();
  };

  private readonly send = () => {
    const { dispatch, onSend } = this.props;
    // The parent hears of it before the request is dispatched, so onSend says nothing about
    // success.
    onSend?.();
    dispatch(sendMyPosition());
    this.setState({ openNotif: true });
  };

  private readonly closeNotice = () => {
    this.setState({ openNotif: false });
    this.forgetReply();
  };

  private renderNotice() {
    const { status } = this.props;
    // The flag goes up at sending while the status arrives later; until then nothing is shown.
    if (!this.state.openNotif || status === undefined) return null;
    // Any status but 201, even 200, is told as a failure.
    const isSent = status === 201;
    return (
      <Notif
        type={isSent ? "SUCCESS" : "ERROR"}
        icon={isSent ? "checkbox_marked_circle_outline" : "alert"}
        text={isSent ? "colleague.locationSent" : "colleague.locationFailed"}
        timer={3}
        onClose={this.closeNotice}
      />
    );
  }

  override render() {
    return (
      <>
        {this.renderNotice()}
        <PrivateModePopup
          component={this}
          content={["location.confirm.send", "location.current.collect"]}
          buttonParams={[{ label: "task.buttonSend", onClickFunc: this.send }, { label: "task.buttonCancel" }]}
        />
      </>
    );
  }
}

const senderProps = ({ login, settings }: RootState) => ({
  status: settings.bvLocationResStored?.status,
  isPrivate: isPrivateLife(settings, login.workerId),
});

/**
 * Without forwardRef a parent's ref would not reach the instance, and start could not be called.
 */
export const ReduxPositionSender = connect(senderProps, null, null, { forwardRef: true })(PositionSender);
