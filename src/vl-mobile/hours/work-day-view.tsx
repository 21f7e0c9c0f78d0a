import { readDateValue } from "bv-react-utils/date-value";
import { Message } from "bv-react-utils/intl";
import type { MouseEvent } from "react";
import type { ReportFields } from "requests/calling-screen";
import { goBackFrom } from "router/history";
import { BackButton, Content, Header, headerIcon, IconButton, Page } from "../components/base-components";
import { PopupLoader, PopupRefreshLoader } from "../components/popup-components";
import { PlanningChange } from "../planning/planning-change";
import type { HoursState, WorkDay } from "../store/hours-types";
import type { LoginState } from "../store/login-types";
import type { Dispatch } from "../store/state";
import { changedWorkDay, type DayHours, declaredHours } from "./day-hours";
import { DetailsHoursDateField, HourFields } from "./hour-fields";
import { fetchAddWorkDay, fetchReinitWorkDay } from "./hours-actions";

interface DetailsProps {
  eventId: string;
  workDay?: WorkDay | null;
  modelDays: HoursState["model"];
  login: LoginState;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface OpenDay {
  workDay: WorkDay;
  defaultDay: Date;
  currentSelection: Date;
  hours: DayHours;
}

interface DetailsState extends ReportFields {
  /** The day that the screen was opened for: after a download its id may stand for another one. */
  open?: OpenDay;
}

/** One declared day: its date and hours can be corrected, or given back to the server's own. */
export class HoursDetailsView extends PlanningChange<DetailsProps, DetailsState> {
  override state: DetailsState = {};
  protected override readonly notices = { success: "hours.success.notif", failure: "error.addNewDay" } as const;

  static getDerivedStateFromProps({ workDay, modelDays }: DetailsProps, { open }: DetailsState) {
    if (open || !workDay) return null;
    const defaultDay = readDateValue(workDay.startDate) ?? new Date();
    return {
      open: { workDay, defaultDay, currentSelection: defaultDay, hours: declaredHours(workDay, modelDays) },
    };
  }

  private change(changes: Partial<OpenDay>) {
    this.setState(({ open }) => ({ open: open && { ...open, ...changes } }));
  }

  private readonly selectDate = (currentSelection: Date) => this.change({ currentSelection });

  private readonly saveDay = (event: MouseEvent) => {
    event.preventDefault();
    const { dispatch, login } = this.props;
    const { workDay, currentSelection, hours } = this.state.open!;
    const changed = JSON.stringify(changedWorkDay(workDay, currentSelection, hours));
    dispatch(fetchAddWorkDay(login.serverUrl, login.sessionId, login.workerId, changed, this));
  };

  private readonly deleteDay = (event: MouseEvent) => {
    event.preventDefault();
    const { dispatch, login } = this.props;
    this.loader?.open();
    dispatch(fetchReinitWorkDay(login.serverUrl, login.sessionId, login.workerId, this.state.open!.workDay, this));
  };

  protected override onSuccessRead() {
    super.onSuccessRead();
    goBackFrom(`/hour/${this.props.eventId}`);
  }

  private renderDay({ defaultDay, hours }: OpenDay) {
    return (
      <>
        <Header>
          <BackButton />
          <Message id="hours.details.title" as="h1" className="header-title" />
          <IconButton id="delete-workingDay" svgIcon="delete_icon" svgIconProps={headerIcon} onClick={this.deleteDay} />
          <IconButton id="saveDetails-workingDay" svgIcon="check" svgIconProps={headerIcon} onClick={this.saveDay} />
        </Header>
        <Content>
          {this.createNotif()}
          <PopupLoader component={this} idTextLoader="loader.upload" />
          <PopupRefreshLoader component={this} />
          <DetailsHoursDateField defaultDay={defaultDay} onChange={this.selectDate} />
          <HourFields
            hours={hours}
            names={["AM", "PM"]}
            fullPage
            onChange={(changes) => this.change({ hours: { ...hours, ...changes } })}
          />
        </Content>
      </>
    );
  }

  override render() {
    const { open } = this.state;
    return <Page id="detailsWorkingDayPage">{open && this.renderDay(open)}</Page>;
  }
}
