/*
 * Puts the home screen together and connects it to the store. The menu is built from the rights in
 * the settings and the agenda markers. A chosen marker goes from `askAbout`, which saves its
 * appointment and time, through a confirmation to `fetchSetAgendaMarker`; the outcome comes back
 * as `error` or `success` and is shown by `createNotif`. Popups are opened and closed through
 * handles on the instance. Changing the picture swaps the whole page for the photo page without
 * leaving this component.
 */
import { Message } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import type { MouseEvent } from "react";
import { connect } from "react-redux";
import { sessionLost } from "requests/ask";
import type { CallingScreen, PopupHandle } from "requests/calling-screen";
import { refreshPlanning } from "requests/planning-refresh";
import {
  Content,
  createOption,
  forgetPlaces,
  formatToJSONLocalDate,
  Header,
  headerIcon,
  IconButtonMenu,
  Notif,
  Page,
} from "../components/base-components";
import { MenuButton } from "../components/menu-components";
import { PhotoManagement } from "../components/photo-component";
import { ConfirmPopup, MenuPopup, PopupRefreshLoader, returnBtnParameters } from "../components/popup-components";
import type { ScreenProps } from "../components/screen-props";
import { SendingScreen } from "../components/sending-screen";
import { SessionNotice } from "../components/session-notice";
import { appDisconnected, fetchOpenSession } from "../login/login-actions";
import { fetchSolutionReset } from "../scheduling/scheduling-appt-actions";
import { dayOf } from "../store/event-dates";
import { isMission } from "../store/event-records";
import { nextMission, selectEventsListFromState } from "../store/planning-day";
import type { Dispatch, RootState } from "../store/state";
import { presentDay, presentMoment } from "../store/today";
import { agendaMarkers } from "./agenda-markers";
import {
  addAvatarPhoto,
  canSendAvatarPhoto,
  deleteAvatarPhoto,
  fetchSendAvatarPhotos,
  fetchSetAgendaMarker,
  resetAgendaMarker,
  resetSearchEvent,
  saveNextEvent,
} from "./home-actions";
import { NextAppointment, Today } from "./home-day";
import { HomeFooter } from "./home-footer";
import { HomeProfile } from "./home-profile";
import { selectSettingsFromState } from "./home-selectors";
import { ReduxSearchAround, searchAround } from "./search-around";

export { getSearchEventsListChoice } from "./search-around";
export { selectEventsListFromState };

const mapStateToProps = (state: RootState) => ({
  events: selectEventsListFromState(state),
  // What the screen tells of the planning's age changes with the day, also where the entries stay.
  today: dayOf(presentDay(state.settings)),
  settings: selectSettingsFromState(state),
  travel: state.home.travel,
  error: state.home.error,
  successAgendaMarker: state.home.success,
  nextEvent: state.home.nextEvent,
  avatar: state.home.avatar,
  eventParcels: state.events.eventParcels,
  dateLastRefresh: state.events.lastRefresh,
  successAskEvent: state.tasks.success,
  successCommitResult: state.tasks.successCommitResult,
  disconnected: state.login.disconnected,
  isSessionNotFound: state.app.isSessionNotFound,
  unreadMessages: state.messages.unreadMessages,
});

const mapDispatchToProps = (dispatch: Dispatch) => ({
  dispatch,
  // The photo page asks for these two.
  canSendAvatarPhoto: (isSent: boolean) => void dispatch(canSendAvatarPhoto(isSent)),
  // The rest tuple takes its types from `fetchOpenSession`, so a change there shows up here; the
  // last argument is fixed to true.
  openSession: (...[language, url, name, password, rememberMe, apply]: Parameters<typeof fetchOpenSession>) =>
    void dispatch(fetchOpenSession(language, url, name, password, rememberMe, apply, true)),
});

type HomeViewProps = ReturnType<typeof mapStateToProps> &
  ReturnType<typeof mapDispatchToProps> &
  Pick<ScreenProps, "onClickMenu">;

interface HomeViewState {
  /** The marker that the worker is asked about, with the time at which it was chosen. */
  marker?: (typeof agendaMarkers)[number] & { date: string };
  /**
   * The button that opened the menu, for the popup to align with; null until the first click.
   */
  iconButton: HTMLElement | null;
  redirectToPhotos: boolean;
}

/** The start of the day: what is next, what the day brings, and the ways to everything else. */
export default class HomeView extends SendingScreen<HomeViewProps, HomeViewState> {
  override state: HomeViewState = { iconButton: null, redirectToPhotos: false };
  declare menu?: PopupHandle | null;
  declare confirm?: PopupHandle | null;
  declare refreshLoader?: PopupHandle | null;

  override componentDidMount() {
    const { dispatch, settings, successAskEvent, successCommitResult } = this.props;
    forgetPlaces();
    // The keyboard of the login may have pushed the page up.
    window.scrollTo(0, 0);
    // Looked at on mounting only, so a success that comes while the screen stands does not refresh
    // the planning by itself.
    if (successAskEvent || successCommitResult) {
      dispatch(fetchSolutionReset());
      this.refreshPlanning();
    }
    // The flag is raised when a new picture has reached the server. The session is then opened
    // again with the login held in the state, for a worker who already had a picture.
    if (settings.sendAvatar && settings.avatarURL) {
      const { serverUrl, userLogin, userPassword, rememberMe, name } = settings;
      // Lowered first, so that another mount does not open the session a second time.
      this.props.canSendAvatarPhoto(false);
      this.props.openSession(usedStrings.language, serverUrl, userLogin, userPassword, rememberMe, { name });
    }
  }

  override componentWillUnmount() {
    // Otherwise the notice of disconnected mode could show again on the next visit.
    if (this.props.disconnected) this.props.dispatch(appDisconnected(false));
  }

  readonly refreshPlanning = () => {
    this.menu?.close();
    // The name is that of the import here, not of the method, so there is no recursion.
    this.props.dispatch(refreshPlanning(this));
  };

  private readonly openMenu = (event: MouseEvent<HTMLElement>) => {
    event.preventDefault();
    // The menu opens in the callback, once the popup has been rendered with the new element to
    // align with.
    this.setState({ iconButton: event.currentTarget }, () => this.menu?.open());
  };

  private getMenuOptions() {
    const { dispatch, settings, travel } = this.props;
    const closeMenu = () => this.menu?.close();
    // A marker without `isDue` gives undefined, which passes the test; only a plain false hides
    // it. While `onGoing` is true, that hides the way and offers the arrival.
    return [
      createOption("planning.buttonRefresh", this.refreshPlanning),
      ...(settings.canAskImmediateMissionsAround
        ? [createOption("planning.addEventHeader", () => dispatch(searchAround(closeMenu)))]
        : []),
      ...agendaMarkers
        .filter(({ right, isDue }) => settings[right] && isDue?.(travel) !== false)
        .map((marker) => createOption(marker.title, () => this.askAbout(marker))),
    ];
  }

  private askAbout(marker: (typeof agendaMarkers)[number]) {
    this.menu?.close();
    const { dispatch, events, settings } = this.props;
    // For the way and the arrival the next mission comes first; when there is none, and for the
    // start and end of the day, the day's first mission is named.
    const mission = (marker.isOfNext && nextMission(events)) || events.find(isMission);
    // A day without appointments must not name another day's.
    dispatch(saveNextEvent(mission ?? {}));
    // Fixed when the marker is chosen, so that a question left open does not move the time sent.
    const date = formatToJSONLocalDate(presentDay(settings));
    // The confirm popup is only rendered while `marker` is set, so it can be opened no sooner than
    // in the callback.
    this.setState({ marker: { ...marker, date } }, () => this.confirm?.open());
  }

  private renderMarkerQuestion() {
    const { marker } = this.state;
    if (!marker) return null;
    const { dispatch, settings, nextEvent } = this.props;
    const send = () => {
      const { serverUrl, sessionId } = settings;
      // The appointment was saved by `askAbout`; without one its id is undefined and goes out as
      // an empty string.
      dispatch(fetchSetAgendaMarker(serverUrl, sessionId, marker.kind, nextEvent.id, marker.date));
      // Closes without waiting for the answer, which `createNotif` shows when it comes.
      this.confirm?.close();
    };
    // Cancel closes the popup through `resetSearchEvent`, which also puts the search around back
    // to idle. `marker` stays set, and the next choice replaces it.
    return (
      <ConfirmPopup
        component={this}
        titleString={marker.title}
        contentString={marker.question}
        buttonsArray={[
          returnBtnParameters("settings.buttonCancel", false, () => dispatch(resetSearchEvent(this.confirm))),
          returnBtnParameters("task.buttonConfirm", true, send),
        ]}
      />
    );
  }

  /**
   * One notice at a time, the first that applies: an error hides a success, and both hide the
   * disconnected mode and a session not found.
   */
  private createNotif() {
    const { dispatch, error, successAgendaMarker, disconnected, settings, isSessionNotFound } = this.props;
    const reset = () => dispatch(resetAgendaMarker());
    // A lost session is being opened again, and an empty search has an alert of its own.
    if (!["", sessionLost, "noSolution"].includes(error))
      return <Notif type="ERROR" text="task.sendFailed" onClose={reset} />;
    // Without the reset on closing, `success` would stay true and keep calling for the notice.
    if (successAgendaMarker) return <Notif type="SUCCESS" text="notification.sent" timer={2} onClose={reset} />;
    if (disconnected && !settings.isNetworkAvailable)
      return <Notif type="WARNING" text="home.disconnectedMode" timer={3} />;
    return isSessionNotFound ? <SessionNotice onClose={reset} /> : null;
  }

  private renderPhotoPage() {
    const { dispatch, settings, avatar } = this.props;
    return (
      <PhotoManagement
        id={settings.workerId}
        photosTaken={avatar}
        addFunction={(id, photo) => dispatch(addAvatarPhoto(id, photo))}
        deleteFunction={(id, photo) => dispatch(deleteAvatarPhoto(id, photo))}
        uploadFunction={(photos, page: CallingScreen) =>
          dispatch(fetchSendAvatarPhotos(settings, settings.workerId, photos, page))
        }
        comp={this}
        settings={settings}
        usedStrings={usedStrings}
      />
    );
  }

  private readonly openPhoto = () => this.setState({ redirectToPhotos: true });

  override render() {
    // Replaces the page from within, so the component is not unmounted on the way to the photos
    // and keeps its state.
    if (this.state.redirectToPhotos) return this.renderPhotoPage();
    const { events, settings, eventParcels, avatar, unreadMessages, dateLastRefresh, onClickMenu } = this.props;
    return (
      <Page id="homePage">
        <Header>
          <MenuButton onClick={onClickMenu} />
          <Message id="menu.header" as="h1" className="header-title" />
          <IconButtonMenu svgIcon="dots_vertical" svgIconProps={headerIcon} text onClick={this.openMenu} />
          <MenuPopup
            component={this}
            menuOptions={this.getMenuOptions()}
            alignObject={this.state.iconButton}
            customPosition="menu-popup"
          />
        </Header>
        <Content className="home-content">
          {this.renderMarkerQuestion()}
          <PopupRefreshLoader component={this} />
          <ReduxSearchAround refreshPlanning={this.refreshPlanning} />
          <HomeProfile
            settings={settings}
            avatar={avatar}
            unreadCount={unreadMessages.length}
            dateLastRefresh={dateLastRefresh}
            now={presentMoment(settings)}
            onChangePhoto={this.openPhoto}
          />
          {this.createNotif()}
          <NextAppointment events={events} settings={settings} eventParcels={eventParcels} />
          <Today events={events} settings={settings} />
        </Content>
        <HomeFooter settings={settings} />
      </Page>
    );
  }
}

export const ReduxHomeView = connect(mapStateToProps, mapDispatchToProps)(HomeView);
