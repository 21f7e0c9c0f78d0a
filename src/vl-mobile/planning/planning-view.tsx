import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import type { ChangeEvent, MouseEvent } from "react";
import { connect } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { refreshPlanning } from "requests/planning-refresh";
import {
  Content,
  createOption,
  Header,
  headerIcon,
  IconButton,
  IconButtonMenu,
  Page,
} from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { MenuButton } from "../components/menu-components";
import { Navbar, NavbarItem, RefreshDate } from "../components/navbar-components";
import {
  ConfirmPopup,
  MenuPopup,
  PopupLoader,
  PopupRefreshLoader,
  returnBtnParameters,
} from "../components/popup-components";
import type { ScreenProps } from "../components/screen-props";
import { fetchEventHandling } from "../event/event-actions";
import { dayOf } from "../store/event-dates";
import {
  countMissions,
  fixedMissions,
  placeOfDay,
  planningDays,
  recordsOfDay,
  selectEventsListFromState,
  shownDay,
} from "../store/planning-day";
import { screenSettings } from "../store/settings-values";
import type { Dispatch, RootState } from "../store/state";
import { steady } from "../store/steady";
import { presentDay, presentMoment } from "../store/today";
import { isUnderWay } from "../store/visits";
import { updatePlanning } from "./planning-actions";
import { PlanningRows } from "./planning-rows";
import { dayOption, SelectDate } from "./select-date";

export { SelectDate };

/** Milliseconds after which the age of the planning is told anew. */
const clockPace = 100_000;

/** What the worker may answer to all appointments of a day. */
const answers = {
  accept: {
    accepts: true,
    title: "planning.titleAcceptAll",
    one: "planning.strAcceptAll.single",
    several: "planning.strAcceptAll.begin",
    done: "task.labelPopupToDo",
  },
  refuse: {
    accepts: false,
    title: "planning.titleRefuseAll",
    one: "planning.strRefuseAll.single",
    several: "planning.strRefuseAll.begin",
    done: "task.labelPopupRejected",
  },
} as const;

type Answer = keyof typeof answers;

const dayRecords = steady((state: RootState) => recordsOfDay(state.events, shownDay(state)));

const mapSelectStateToProps = (state: RootState) => ({ selectedDate: shownDay(state) });

export const ReduxSelectDate = connect(mapSelectStateToProps, {})(SelectDate);

const mapStateToProps = (state: RootState) => ({
  list: dayRecords(state),
  events: state.events,
  // One that was forgotten on another day must not stop this one, and nobody would see which it is.
  hasAnEventStarted: [...selectEventsListFromState(state), ...dayRecords(state)].some(isUnderWay),
  ...mapSelectStateToProps(state),
  // The days on offer and the planning's age change with the day, also where the shown one stays.
  today: dayOf(presentDay(state.settings)),
  settings: screenSettings(state),
  lastPlanningRefresh: state.events.lastRefresh,
  eventParcels: state.events.eventParcels,
  isSessionNotFound: state.app.isSessionNotFound,
});

interface PlanningViewProps extends ReturnType<typeof mapStateToProps>, Pick<ScreenProps, "onClickMenu"> {
  dispatch: Dispatch;
}

interface PlanningViewState extends ReportFields {
  /** The last that the worker chose, and the day that it is for: another one may begin before he confirms. */
  answer?: Answer;
  answeredDay?: number;
  iconButton: HTMLElement | null;
}

export default class PlanningView extends ChangeScreen<PlanningViewProps, PlanningViewState> {
  override state: PlanningViewState = { iconButton: null };
  declare menu?: PopupHandle | null;
  declare confirm?: PopupHandle | null;
  protected override readonly download = refreshPlanning;
  private clock?: ReturnType<typeof setInterval>;
  /** Keeps the loader of an answer out of the request's reach: it stays until the outcome is told. */
  private readonly answerLoader = {};

  protected override get notices() {
    return { success: answers[this.state.answer ?? "accept"].done };
  }

  override componentDidMount() {
    this.clock = setInterval(() => this.forceUpdate(), clockPace);
  }

  override componentWillUnmount() {
    super.componentWillUnmount();
    clearInterval(this.clock);
  }

  private showDay(day: number) {
    const { dispatch, settings } = this.props;
    dispatch(updatePlanning(day, dayOf(presentDay(settings))));
  }

  private readonly updateDay = (event: ChangeEvent<HTMLSelectElement>) => this.showDay(Number(event.target.value));

  private readonly handleRefresh = (event: MouseEvent) => {
    event.preventDefault();
    this.refresh();
  };

  private readonly openMenu = (event: MouseEvent<HTMLElement>) => {
    event.preventDefault();
    this.setState({ iconButton: event.currentTarget }, () => this.menu?.open());
  };

  private acceptOrRefuseAll(answer: Answer) {
    this.menu?.close();
    this.setState({ answer, answeredDay: this.props.selectedDate }, () => this.confirm?.open());
  }

  private askedMissions() {
    return fixedMissions(recordsOfDay(this.props.events, this.state.answeredDay));
  }

  private send(answer: Answer) {
    const { dispatch, settings } = this.props;
    this.confirm?.close();
    const ids = this.askedMissions().map(({ id }) => id);
    dispatch(fetchEventHandling(settings.serverUrl, settings.sessionId ?? "", ids, answers[answer].accepts, this));
  }

  private getMenuOptions() {
    const { list, settings } = this.props;
    if (!fixedMissions(list).length) return [];
    const rights = { accept: settings.canAcceptAllDayMissions, refuse: settings.canRejectAllDayMissions };
    return (["accept", "refuse"] as const)
      .filter((answer) => rights[answer])
      .map((answer) => createOption(answers[answer].title, () => this.acceptOrRefuseAll(answer)));
  }

  private renderMenu() {
    const menuOptions = this.getMenuOptions();
    if (!menuOptions.length) return null;
    return (
      <>
        <IconButtonMenu svgIcon="dots_vertical" svgIconProps={headerIcon} onClick={this.openMenu} />
        <MenuPopup
          component={this}
          menuOptions={menuOptions}
          alignObject={this.state.iconButton}
          customPosition="menu-popup"
        />
      </>
    );
  }

  private renderQuestion() {
    const { answer } = this.state;
    if (!answer) return null;
    const { title, one, several } = answers[answer];
    const count = this.askedMissions().length;
    return (
      <ConfirmPopup
        component={this}
        titleString={title}
        buttonsArray={[
          returnBtnParameters("exit.textButtonNo", false, () => this.confirm?.close()),
          returnBtnParameters("exit.textButtonYes", true, () => this.send(answer)),
        ]}
      >
        {count > 1 ? (
          <>
            <Message id={several} /> {count} <Message id="planning.strAcceptRefuseAll.end" />
          </>
        ) : (
          <Message id={one} />
        )}
      </ConfirmPopup>
    );
  }

  private renderArrow(id: string, svgIcon: IconName, day: number | undefined) {
    const show = (event: MouseEvent) => {
      event.preventDefault();
      if (day !== undefined) this.showDay(day);
    };
    return (
      <NavbarItem width="16%">
        {day !== undefined && <IconButton id={id} svgIcon={svgIcon} svgIconProps={{ size: 36 }} onClick={show} />}
      </NavbarItem>
    );
  }

  private renderDays() {
    const { events, settings, selectedDate } = this.props;
    const days = planningDays(events, settings);
    const place = placeOfDay(days, selectedDate);
    return (
      <Navbar className="planning-days">
        {this.renderArrow("previous-button", "chevron_left", days[place - 1])}
        <NavbarItem width="68%">
          <ReduxSelectDate id="select-date" options={days.map(dayOption)} onChange={this.updateDay} />
        </NavbarItem>
        {this.renderArrow("next-button", "chevron_right", days[place + 1])}
      </Navbar>
    );
  }

  override render() {
    const { list, hasAnEventStarted, settings, eventParcels, lastPlanningRefresh, selectedDate, onClickMenu } =
      this.props;
    const { updateProcess = false } = this.state;
    return (
      <Page id="planningPage">
        <Header>
          <MenuButton onClick={onClickMenu} />
          <Message id="menu.buttonPlanning" as="h1" className="header-title" />
          <IconButton svgIcon="refresh" svgIconProps={headerIcon} onClick={this.handleRefresh} />
          {this.renderMenu()}
        </Header>
        {this.renderQuestion()}
        <PopupRefreshLoader component={this} />
        <PopupLoader component={this.answerLoader} idTextLoader="loader.upload" isOpen={updateProcess} />
        {this.createNotif()}
        {this.renderDays()}
        {/* Another day is read from its top. */}
        <Content key={selectedDate}>
          <div className="planning-summary">
            <span id="total-daily-events">
              {countMissions(list)} <Message id="appli.apptMission" />
            </span>
            <RefreshDate
              dateLastUpdate={lastPlanningRefresh}
              dateCurrent={presentMoment(settings)}
              timeFormat={settings.timeFormat}
            />
          </div>
          <PlanningRows
            records={list}
            hasAnEventStarted={hasAnEventStarted}
            settings={settings}
            eventParcels={eventParcels}
          />
        </Content>
      </Page>
    );
  }
}

export const ReduxPlanningView = connect(mapStateToProps)(PlanningView);
