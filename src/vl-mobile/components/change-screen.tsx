/*
 * Adds notices and a refresh to a screen that sends changes. The report fields in the state decide
 * which notice `createNotif` returns, and closing that notice clears its fields. A success, once
 * read or once the screen's closing is reported with it, leads to `refresh`, which dispatches the
 * subclass's `download` if there is one.
 */
import type { MessageKey } from "language/text";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { Dispatch, Thunk } from "../store/state";
import { Notif } from "./notices";
import { SendingScreen } from "./sending-screen";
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

/** A screen that tells how the worker's changes went, and then shows what the next download makes of them. */
export abstract class ChangeScreen<
  Props extends ScreenProps,
  State extends ReportFields = ReportFields,
> extends SendingScreen<Props, State> {
  /**
   * `declare` only states the type; a plain field could be set to undefined after the base
   * constructor has run.
   */
  declare loader?: PopupHandle | null;
  declare refreshLoader?: PopupHandle | null;
  protected abstract readonly notices: Notices;
  protected readonly download?: (screen: CallingScreen) => Thunk<Promise<void>>;

  override afterClosing({ successNotif }: ReportFields) {
    if (successNotif) this.refresh();
  }

  protected refresh() {
    if (this.download) this.props.dispatch(this.download(this));
  }

  private readonly forgetError = () => this.setState({ errorNotif: false, errorType: null });

  /**
   * Called through `this` when the notice is closed, so a subclass can override it and do more.
   */
  protected onWaitingRead() {
    this.forgetError();
  }

  protected onSuccessRead() {
    this.setState({ successNotif: false });
    this.refresh();
  }

  /**
   * The order decides: errors come before success, and the session notice last. An "offline" error
   * without a `waiting` text falls through to the ERROR notice with `failure`.
   */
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
