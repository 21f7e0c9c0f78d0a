/*
 * Lists the days declared as worked and lets the worker add one in a popup; it also connects the
 * one-day and typical-week screens to the store. The popup's state starts from the model week,
 * follows the date and hour fields, and is turned into JSON when it is saved. The request receives
 * the screen itself, and through it closes the popups and sets the notice. The list comes from the
 * store, so a saved day shows up there once the store has it.
 */
import { Message } from "bv-react-utils/intl";
import type { MouseEvent, ReactNode } from "react";
import { connect } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { refreshPlanning } from "requests/planning-refresh";
import {
  AddButton,
  BackButton,
  Content,
  Header,
  headerIcon,
  IconButton,
  LongList,
  Page,
} from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { HourItem } from "../components/list-components";
import { ConfirmPopup, PopupLoader, PopupRefreshLoader, returnBtnParameters } from "../components/popup-components";
import type { WorkDay } from "../store/hours-types";
import type { Dispatch, RootState } from "../store/state";
import { presentDay } from "../store/today";
import { type DayHours, modelHours, newWorkDay } from "./day-hours";
import { DetailsHoursDateField, FreeDay, HourFields } from "./hour-fields";
import { fetchAddWorkDay } from "./hours-actions";
import { HoursWeekTypeView } from "./week-type";
import { HoursDetailsView } from "./work-day-view";

export { HoursDetailsView, HoursWeekTypeView };

export const HoursListView = ({ children }: { children?: ReactNode }) => (
  <div className="ui-field-contain">
    <ul className="unavailability-ul ui-listview ui-listview-inset ui-corner-all ui-shadow">{children}</ul>
  </div>
);

/**
 * One shared array stands in for a missing list. A new [] on each call would look like a changed
 * prop to connect and draw the screen again at every store change.
 */
const noWorkDays: readonly WorkDay[] = [];

/**
 * The props that both screens sending changes need; each connect call below adds its own to them.
 */
const changeProps = ({ hours, login, app }: RootState) => ({
  modelDays: hours.model,
  login,
  isSessionNotFound: app.isSessionNotFound,
});

const mapStateToProps = (state: RootState) => ({
  ...changeProps(state),
  workDays: state.hours.workDays ?? noWorkDays,
  demoMode: state.settings.demoMode,
  demoDate: state.settings.demoDate,
});

type HoursViewProps = ReturnType<typeof mapStateToProps> & { dispatch: Dispatch };

interface HoursViewState extends ReportFields {
  /**
   * The day the popup opened with. It stays as it is while the worker picks dates; the picked date
   * goes to currentSelection, which is the one that is saved.
   */
  defaultDay: Date;
  currentSelection: Date;
  hours: DayHours;
}

/** The days on which the worker declared to work. */
export default class HoursView extends ChangeScreen<HoursViewProps, HoursViewState> {
  /**
   * Runs after the base constructor has set this.props, which newDay reads.
   */
  override state: HoursViewState = this.newDay();
  declare confirm?: PopupHandle | null;
  protected override readonly notices = { success: "hours.success.notif", failure: "error.addNewDay" } as const;
  protected override readonly download = refreshPlanning;

  /**
   * Builds the whole popup state again, with both dates on the present day and the hours that the
   * model has for its week day.
   */
  private newDay() {
    const defaultDay = presentDay(this.props);
    return { defaultDay, currentSelection: defaultDay, hours: modelHours(this.props.modelDays, defaultDay) };
  }

  /**
   * Starts from a fresh state, so a choice that was cancelled earlier does not come back. The
   * popup opens in the setState callback, once the fields hold the new values.
   */
  private readonly openNewDay = (event: MouseEvent) => {
    event.preventDefault();
    this.setState(this.newDay(), () => this.confirm?.open());
  };

  /**
   * Takes the model's hours when the week day changes. From Tuesday 5 March 2024 to Tuesday 12
   * March the hours stay; to Wednesday 6 March they are replaced, and changes made by hand are
   * lost.
   */
  private readonly selectDate = (date: Date) =>
    this.setState(({ currentSelection, hours }, { modelDays }) => ({
      currentSelection: date,
      // Another day of the same week day keeps what the worker has chosen.
      hours: date.getDay() === currentSelection.getDay() ? hours : modelHours(modelDays, date),
    }));

  /**
   * Opens the loader before dispatching, since the request closes it by way of the screen passed
   * as the last argument. The day travels as JSON text.
   */
  private readonly createNewWorkDay = () => {
    const { dispatch, login } = this.props;
    const { currentSelection, hours } = this.state;
    this.loader?.open();
    const workDay = JSON.stringify(newWorkDay(currentSelection, hours));
    dispatch(fetchAddWorkDay(login.serverUrl, login.sessionId, login.workerId, workDay, this));
  };

  private renderNewDay() {
    const { modelDays } = this.props;
    const { defaultDay, currentSelection, hours } = this.state;
    // Merges a partial change into the hours in three layers, where the later one wins: present
    // hours, the model's afternoon, then the change itself.
    const changeHours = (changes: Partial<DayHours>) => {
      // The afternoon comes back as the typical week has it.
      const { start_pm, end_pm } = modelHours(modelDays, currentSelection);
      // Unless hasAfternoon is true in the change, the middle spread adds nothing: a new start_am
      // leaves the afternoon alone. Switching the afternoon on puts the model's start_pm and
      // end_pm back, whatever they were before.
      this.setState({ hours: { ...hours, ...(changes.hasAfternoon && { start_pm, end_pm }), ...changes } });
    };
    return (
      <ConfirmPopup
        component={this}
        titleString="hours.addNewWorkDay"
        buttonsArray={[
          returnBtnParameters("settings.buttonCancel", false, () => this.confirm?.close()),
          returnBtnParameters("settings.buttonSave", true, this.createNewWorkDay),
        ]}
      >
        <DetailsHoursDateField defaultDay={defaultDay} onChange={this.selectDate} />
        {!modelDays.days[currentSelection.getDay()].worked && <FreeDay />}
        <HourFields hours={hours} names={["am", "pm"]} onChange={changeHours} />
      </ConfirmPopup>
    );
  }

  override render() {
    const { workDays } = this.props;
    return (
      <Page id="userHoursPage">
        <Header>
          <BackButton />
          <Message id="hours.title" as="h1" className="header-title" />
          <IconButton id="weekTypeHours-btn" href="/weekType" svgIcon="calendar_range" svgIconProps={headerIcon} />
        </Header>
        <Content className="ui-content-large workingDaysContent">
          <AddButton
            label="hours.addNewWorkDay"
            styleClass="btn-circle-primary float-icon-position-bottom"
            onClick={this.openNewDay}
          />
          {this.createNotif()}
          {this.renderNewDay()}
          <PopupLoader component={this} idTextLoader="loader.upload" />
          <PopupRefreshLoader component={this} />
          {workDays.length ? (
            <HoursListView>
              <LongList>
                {workDays
                  .filter(({ isWorked }) => isWorked)
                  .map((workDay) => (
                    <HourItem key={workDay.id} hour={workDay} />
                  ))}
              </LongList>
            </HoursListView>
          ) : (
            <Message id="hours.noWorkDays" as="p" className="event-li-text-noData" />
          )}
        </Content>
      </Page>
    );
  }
}

export const ReduxHoursView = connect(mapStateToProps)(HoursView);

/**
 * The number after the underscore is the place in workDays: "workday_1" reads element 1. A missing
 * list, a place past its end or an id without a number gives undefined, and the details screen
 * then has no day to open. The place can hold another day after a download, which is why that
 * screen keeps its own copy of the reference.
 */
export const ReduxHoursDetailsView = connect((state: RootState, { eventId }: { eventId: string }) => ({
  ...changeProps(state),
  workDay: state.hours.workDays?.[Number(eventId.split("_")[1])],
}))(HoursDetailsView);

export const ReduxHoursWeekTypeView = connect(({ hours }: RootState) => ({ model: hours.model }))(HoursWeekTypeView);
