/*
 * Opens one declared day for correction, saves it with a new date or hours, or asks the server to
 * reset it. The day from the props is copied into the state once; from then on the fields change
 * that copy and both requests are built from it. Sending passes through one guard that stops a
 * second request while one is running or its success is on show. When the success has been read,
 * the screen goes back.
 */
import { readDateValue } from "bv-react-utils/date-value";
import { Message } from "bv-react-utils/intl";
import type { MouseEvent } from "react";
import type { ReportFields } from "requests/calling-screen";
import { refreshPlanning } from "requests/planning-refresh";
import { goBackFrom } from "router/history";
import { BackButton, Content, Header, headerIcon, IconButton, Page } from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { PopupLoader, PopupRefreshLoader } from "../components/popup-components";
import type { HoursState, WorkDay } from "../store/hours-types";
import type { LoginState } from "../store/login-types";
import type { Dispatch, Thunk } from "../store/state";
import { changedWorkDay, type DayHours, declaredHours } from "./day-hours";
import { DetailsHoursDateField, HourFields } from "./hour-fields";
import { fetchAddWorkDay, fetchReinitWorkDay } from "./hours-actions";

interface DetailsProps {
  eventId: string;
  /**
   * Missing while the list is not loaded or has nothing at this place; the page is then drawn
   * empty.
   */
  workDay?: WorkDay | null;
  modelDays: HoursState["model"];
  login: LoginState;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface OpenDay {
  /**
   * The record as it was opened. It stays unchanged, so saving can start from all its fields and
   * deleting can name the original day.
   */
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
export class HoursDetailsView extends ChangeScreen<DetailsProps, DetailsState> {
  override state: DetailsState = {};
  protected override readonly notices = { success: "hours.success.notif", failure: "error.addNewDay" } as const;
  protected override readonly download = refreshPlanning;
  /**
   * A plain field and not state: it takes effect at once, even for a second tap that comes before
   * the next draw.
   */
  private isSending = false;

  /**
   * Runs before every draw but fills `open` a single time, at the first props that have a day.
   * Later downloads therefore neither swap the day nor overwrite what the worker has typed.
   */
  static getDerivedStateFromProps({ workDay, modelDays }: DetailsProps, { open }: DetailsState) {
    if (open || !workDay) return null;
    // A start date that cannot be read falls back to the present moment, so the date field has a
    // value to show.
    const defaultDay = readDateValue(workDay.startDate) ?? new Date();
    return {
      open: { workDay, defaultDay, currentSelection: defaultDay, hours: declaredHours(workDay, modelDays) },
    };
  }

  /**
   * Merges into the latest state through an updater, so two changes in a row both count. With no
   * open day it leaves `open` undefined.
   */
  private change(changes: Partial<OpenDay>) {
    this.setState(({ open }) => ({ open: open && { ...open, ...changes } }));
  }

  private readonly selectDate = (currentSelection: Date) => this.change({ currentSelection });

  /** No loader covers the buttons while a day is saved, nor while the success is told: a second tap sends nothing. */
  private async send(request: Thunk<Promise<void>>) {
    this.isSending = true;
    await this.props.dispatch(request);
    this.isSending = false;
  }

  /**
   * Remains true after a success until the notice is gone. A failure sets no successNotif, so the
   * worker can try again as soon as the request has ended.
   */
  private get isSent() {
    return this.isSending || this.state.successNotif;
  }

  private readonly saveDay = (event: MouseEvent) => {
    event.preventDefault();
    if (this.isSent) return;
    const { login } = this.props;
    // `open` is set here, because the button is drawn by renderDay, which render calls only with
    // an open day.
    const { workDay, currentSelection, hours } = this.state.open!;
    const changed = JSON.stringify(changedWorkDay(workDay, currentSelection, hours));
    this.send(fetchAddWorkDay(login.serverUrl, login.sessionId, login.workerId, changed, this));
  };

  /**
   * Sends the record as it was opened: a date or hours changed on screen but not saved play no
   * part. The loader opens after the guard, so an ignored tap does not leave it standing.
   */
  private readonly deleteDay = (event: MouseEvent) => {
    event.preventDefault();
    if (this.isSent) return;
    const { login } = this.props;
    this.loader?.open();
    this.send(fetchReinitWorkDay(login.serverUrl, login.sessionId, login.workerId, this.state.open!.workDay, this));
  };

  /**
   * Leaves once the worker has read the success, after the base class has done its own part. The
   * path is the one this day was opened under.
   */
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
