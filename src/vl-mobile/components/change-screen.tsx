import type { MessageKey } from "language/text";
import { PureComponent } from "react";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { Dispatch, Thunk } from "../store/state";
import { Notif } from "./notices";
import { SessionNotice } from "./session-notice";

interface ScreenProps {
  dispatch: Dispatch;
  isSessionNotFound: boolean;
}

interface Notices {
  success: MessageKey;
  failure?: MessageKey;
  /** Of what waits for the network; without it, that is a failure as well. */
  waiting?: MessageKey;
}

/** A screen that sends the worker's changes, and then shows what the next download makes of them. */
export abstract class ChangeScreen<
  Props extends ScreenProps,
  State extends ReportFields = ReportFields,
> extends PureComponent<Props, State> {
  declare loader?: PopupHandle | null;
  declare refreshLoader?: PopupHandle | null;
  protected abstract readonly notices: Notices;
  protected abstract readonly download: (screen: CallingScreen) => Thunk<Promise<void>>;

  /** The download is wanted as well when the worker leaves before the notice has gone, or before the answer. */
  override componentWillUnmount() {
    const follow = ({ successNotif }: ReportFields) => {
      if (successNotif) this.refresh();
    };
    follow(this.state);
    this.setState = (fields: object | null) => follow(fields ?? {});
  }

  private readonly refresh = () => this.props.dispatch(this.download(this));

  private readonly forgetError = () => this.setState({ errorNotif: false, errorType: null });

  protected onWaitingRead() {
    this.forgetError();
  }

  protected onSuccessRead() {
    this.setState({ successNotif: false });
    this.refresh();
  }

  protected createNotif() {
    const { errorNotif, errorType, successNotif } = this.state;
    const { success, failure = "task.sendFailed", waiting } = this.notices;
    if (errorNotif && errorType === "offline" && waiting)
      return <Notif type="INFO" text={waiting} onClose={() => this.onWaitingRead()} />;
    if (errorNotif) return <Notif type="ERROR" text={failure} onClose={this.forgetError} />;
    if (successNotif) return <Notif type="SUCCESS" text={success} onClose={() => this.onSuccessRead()} />;
    return this.props.isSessionNotFound && <SessionNotice />;
  }
}
