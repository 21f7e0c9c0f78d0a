/*
 * Searches for colleagues from the worker's position and shows them as a sorted list without the
 * worker. Mounting and the refresh button both run findWorkers, which gets a position and passes
 * it to fetchWorkers. The component's state tells how the search went, while the list itself is
 * read from map.workers in the store. Sorting happens at render from the stored sort type, so a
 * choice in the menu is a dispatch and the new prop redraws the list.
 */
import { Message } from "bv-react-utils/intl";
import type { PositionFix } from "phone/bridge";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import { behindLoader, closePopup, openPopup, type PopupHandle } from "requests/calling-screen";
import {
  BackButton,
  ContentColleague,
  createOption,
  HeaderLarge,
  headerIcon,
  IconButton,
  IconButtonMenu,
  ListView,
  LongList,
  Page,
  privateModeColor,
  sortList,
  sortListFunction,
} from "../components/base-components";
import { ListItemColleague } from "../components/list-components";
import { IconPopup, MenuPopupSort, PopupRefreshLoader } from "../components/popup-components";
import { SessionNotice } from "../components/session-notice";
import { findColleagues } from "../map/map-actions";
import { getCurrentPosition } from "../map/utils/utils";
import type { ResourceLocation } from "../store/map-types";
import type { ColleagueSort } from "../store/message-types";
import { isSameId } from "../store/same-id";
import type { CoWorker } from "../store/settings-types";
import { isPrivateLife } from "../store/settings-values";
import type { Dispatch, RootState } from "../store/state";
import { launchers } from "./colleague-launchers";
import { describeColleague } from "./colleague-records";
import { setColleagueSortType } from "./message-actions";

interface ColleagueProps {
  serverUrl: string;
  workerId: string;
  /**
   * Used to find the pictures; who is listed depends on colleague alone.
   */
  coWorkers: readonly CoWorker[];
  /** Where they were when they were last asked for; the worker may be among them. */
  colleague: readonly ResourceLocation[];
  isNetworkAvailable: boolean;
  privateLifeMode: boolean;
  sortType: ColleagueSort;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface ColleagueState {
  iconButton: Element | null;
  /** The worker's position, or the server's answer, is awaited. */
  loading: boolean;
  /** One of them did not come. */
  error: boolean;
}

type Sort = (colleagues: ResourceLocation[]) => ResourceLocation[];

/**
 * The path is fixed first and the list comes later, so the table below can hold ready functions
 * that all take just the colleagues.
 */
const by =
  (path: string): Sort =>
  (colleagues) =>
    sortList(colleagues, path, "ascending");

/** In the order of the menu. */
const sorts: Readonly<Record<ColleagueSort, Sort>> = {
  "appli.textSortbyDistance": by("distAndTime.distance"),
  "appli.textSortbyName": by("resource.lastName"),
  "appli.textSortbyFistname": by("resource.firstName"),
  "appli.textSortbyFunction": (colleagues) =>
    sortListFunction(colleagues, "resource.function", "resource.jobs", "ascending"),
};

/**
 * Object.keys gives these string keys in the order they were written, so the table decides both
 * which options the menu has and how they follow each other. Each key is at once the stored sort
 * type and the text id of its option.
 */
const sortTypes = Object.keys(sorts) as ColleagueSort[];

/** The colleagues, with the way to each of them. */
export class ColleagueView extends PureComponent<ColleagueProps, ColleagueState> {
  /**
   * Loading starts as true because the search begins on mounting; otherwise the first render would
   * show an empty list with no word of waiting.
   */
  override state: ColleagueState = { iconButton: null, loading: true, error: false };
  /**
   * This class never assigns the handle, hence the optional calls on it. With declare no field is
   * emitted that could set it to undefined.
   */
  declare menu?: PopupHandle | null;
  /**
   * openPopup and closePopup are given this name as a string, so a rename must cover those strings
   * too.
   */
  declare refreshLoader?: PopupHandle | null;

  override componentDidMount() {
    this.findWorkers();
  }

  private findWorkers() {
    // Without a network no position is asked for. The error set here shows once the network is
    // back, because nothing searches again until the worker refreshes.
    if (this.props.isNetworkAvailable) getCurrentPosition(this.fetchWorkers, this, this.closeLoader);
    else this.setState({ loading: false, error: true });
  }

  /**
   * An arrow property, since it is handed over as a bare function and still needs this.
   */
  private readonly closeLoader = () => closePopup(this, "refreshLoader");

  /**
   * The search starts in the callback of setState, so loading is already true when the answer is
   * judged below.
   */
  readonly fetchWorkers = (position: PositionFix, screen: ColleagueView = this) =>
    // A screen that has closed takes no state, and then nobody needs the colleagues.
    screen.setState({ loading: true, error: false }, async () => {
      // The outcome is read from the state after the wait. Loading still true becomes error true;
      // loading already false leaves error as it was. The updater form is needed because the state
      // may have changed during the wait.
      await behindLoader(screen, () => screen.props.dispatch(findColleagues(position, screen)));
      // A success has told the screen that nothing loads any more.
      screen.setState(({ loading, error }) => ({ loading: false, error: error || loading }));
    });

  readonly onRefreshData = (event: MouseEvent) => {
    event.preventDefault();
    // The loader opens before the search, so it also covers the time spent waiting for the
    // position.
    openPopup(this, "refreshLoader");
    this.findWorkers();
  };

  /**
   * Nothing is sorted here: the stored type returns as a prop, and renderList applies it.
   */
  private sortBy(sortType: ColleagueSort) {
    this.props.dispatch(setColleagueSortType(sortType));
    this.menu?.close();
  }

  getHomeMenuOptions() {
    return sortTypes.map((sortType) => createOption(sortType, () => this.sortBy(sortType)));
  }

  readonly handleClick = (event: MouseEvent) => {
    event.preventDefault();
    // The menu opens in the callback, when the clicked button has already been passed to it as
    // alignObject. Opened earlier, it would be placed by the previous button, or by null the first
    // time.
    this.setState({ iconButton: event.currentTarget }, () => this.menu?.open());
  };

  createNotif() {
    return this.props.isSessionNotFound && <SessionNotice />;
  }

  private renderHeader() {
    return (
      <HeaderLarge>
        <BackButton />
        <Message id="menu.buttonColleague" as="h1" className="header-title" />
        <IconButtonMenu svgIcon="sort_alphabetical" svgIconProps={headerIcon} onClick={this.handleClick} />
        <IconButton svgIcon="refresh" svgIconProps={headerIcon} onClick={this.onRefreshData} />
        <div className="colleague-launchers">
          {launchers.map(({ icon, launch }) => (
            <IconButton key={icon} svgIcon={icon} svgIconProps={headerIcon} onClick={launch} />
          ))}
        </div>
        <MenuPopupSort
          component={this}
          alignObject={this.state.iconButton}
          sortType={this.props.sortType}
          menuOptions={this.getHomeMenuOptions()}
        />
      </HeaderLarge>
    );
  }

  private renderList() {
    const { colleague, workerId, sortType, privateLifeMode } = this.props;
    // The filter also makes a new array, so whatever the sorting does to it cannot reorder the
    // list in the store.
    const others = colleague.filter(({ resource }) => !isSameId(resource.id, workerId));
    // This also holds when the search found the worker alone: one entry in the store, none here.
    if (!others.length) {
      const { loading, error } = this.state;
      // Error goes before loading. When both are false the search has ended without colleagues,
      // and the id is false instead of a text.
      return <Message id={error ? "error.textNetwork" : loading && "loader.loading"} as="p" className="empty-list" />;
    }
    // A sort type that has no entry in sorts leaves the colleagues in the order of the store.
    return (
      <ListView>
        <LongList>
          {(sorts[sortType]?.(others) ?? others).map((entry) => (
            <ListItemColleague
              key={entry.resource.id}
              path="colleague/"
              {...describeColleague(entry, this.props, privateLifeMode)}
            />
          ))}
        </LongList>
      </ListView>
    );
  }

  private renderContent() {
    // Offline the whole content gives way to this text, even when the store still holds colleagues
    // from an earlier search.
    if (!this.props.isNetworkAvailable) return <Message id="appli.msgPendingPhoto" as="p" className="empty-list" />;
    return (
      <>
        {this.createNotif()}
        <PopupRefreshLoader component={this} />
        {this.props.privateLifeMode && (
          <IconPopup component={this} isOpen iconProps={{ icon: "incognito", color: privateModeColor }} />
        )}
        {this.renderList()}
      </>
    );
  }

  override render() {
    return (
      <Page id="colleaguePage">
        {this.renderHeader()}
        <ContentColleague>{this.renderContent()}</ContentColleague>
      </Page>
    );
  }
}

/**
 * One shared array, because a new one on each store change would count as a changed prop and
 * redraw the list for nothing.
 */
const nobody: readonly CoWorker[] = [];

const mapStateToProps = ({ login, settings, map, messages, app }: RootState) => ({
  serverUrl: login.serverUrl,
  workerId: login.workerId,
  coWorkers: settings.coWorkersList ?? nobody,
  colleague: map.workers,
  isNetworkAvailable: settings.isNetworkAvailable,
  privateLifeMode: isPrivateLife(settings, login.workerId),
  sortType: messages.colleague.sortType,
  isSessionNotFound: app.isSessionNotFound,
});

/**
 * Without a second argument connect passes dispatch as a prop, which the class relies on.
 */
export const ReduxColleagueView = connect(mapStateToProps)(ColleagueView);
