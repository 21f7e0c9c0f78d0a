import { PureComponent } from "react";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { Notif } from "../components/notices";
import { SessionNotice } from "../components/session-notice";
import type { Dispatch } from "../store/state";
import { refreshLeads } from "./leads-actions";

export interface LeadReport extends ReportFields {
  /** A lead is on its way to the server. */
  uploadProcess?: boolean;
}

interface ScreenProps {
  dispatch: Dispatch;
  isSessionNotFound: boolean;
}

/** What the two screens that change leads have in common. */
export abstract class LeadScreen<
  Props extends ScreenProps = ScreenProps,
  State extends LeadReport = LeadReport,
> extends PureComponent<Props, State> {
  declare loader?: PopupHandle | null;
  declare popup?: PopupHandle | null;

  /** The store has the id of the changed lead in place of the list, also when the worker has left before the answer. */
  override componentWillUnmount() {
    const refresh = ({ successNotif }: ReportFields) => {
      if (successNotif) this.props.dispatch(refreshLeads());
    };
    refresh(this.state);
    this.setState = (fields: object | null) => refresh(fields ?? {});
  }

  /** Whether it tells a lead that waits for the network from one that could not be sent. */
  protected readonly tellsWaiting: boolean = false;
  protected abstract successText(): string;
  protected abstract onSuccessRead(): void;

  private readonly forgetError = () => this.setState({ errorNotif: false, errorType: null });

  protected createNotif() {
    const { errorNotif, errorType, successNotif } = this.state;
    if (errorNotif)
      return errorType === "offline" && this.tellsWaiting ? (
        <Notif type="INFO" text="appli.msgPendingPhoto" onClose={this.forgetError} />
      ) : (
        <Notif type="ERROR" text="task.sendFailed" onClose={this.forgetError} />
      );
    if (successNotif) return <Notif type="SUCCESS" text={this.successText()} onClose={() => this.onSuccessRead()} />;
    return this.props.isSessionNotFound && <SessionNotice />;
  }
}
