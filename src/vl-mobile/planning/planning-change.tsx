import { readDateValue } from "bv-react-utils/date-value";
import type { MessageKey } from "language/text";
import { PureComponent } from "react";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { Notif } from "../components/notices";
import { SessionNotice } from "../components/session-notice";
import type { SettingsState } from "../store/settings-types";
import type { Dispatch } from "../store/state";
import { refreshPlanning } from "./refresh";

interface ScreenProps {
  dispatch: Dispatch;
  isSessionNotFound: boolean;
}

/** Today, or the day of the demonstration. */
export const presentDay = ({ demoMode, demoDate }: Pick<SettingsState, "demoMode" | "demoDate">): Date =>
  // Outside a demonstration `demoDate` is the day of the login, which may lie days back.
  readDateValue(demoMode === false ? undefined : demoDate) ?? new Date();

/** A screen that asks the server for something which the next planning download brings. */
export abstract class PlanningChange<
  Props extends ScreenProps,
  State extends ReportFields = ReportFields,
> extends PureComponent<Props, State> {
  declare loader?: PopupHandle | null;
  declare refreshLoader?: PopupHandle | null;
  protected abstract readonly notices: { success: MessageKey; failure: MessageKey };

  /** The planning is wanted as well when the worker leaves before the notice has gone, or before the answer. */
  override componentWillUnmount() {
    const follow = ({ successNotif }: ReportFields) => {
      if (successNotif) this.onRefreshData();
    };
    follow(this.state);
    this.setState = (fields: object | null) => follow(fields ?? {});
  }

  private readonly onRefreshData = () => this.props.dispatch(refreshPlanning(this));

  protected onSuccessRead() {
    this.setState({ successNotif: false });
    this.onRefreshData();
  }

  protected createNotif() {
    const { errorNotif, successNotif } = this.state;
    const { success, failure } = this.notices;
    if (errorNotif) return <Notif type="ERROR" text={failure} onClose={() => this.setState({ errorNotif: false })} />;
    if (successNotif) return <Notif type="SUCCESS" text={success} onClose={() => this.onSuccessRead()} />;
    return this.props.isSessionNotFound && <SessionNotice />;
  }
}
