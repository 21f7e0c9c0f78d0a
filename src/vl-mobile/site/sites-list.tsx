/*
 * Lists the sites of the planning, sorted by customer or city and narrowed by a search on the
 * customer's name. The sites and the sort type come from the store, while the search text is the
 * screen's own state and is gone when it unmounts. Each render derives the rows anew from these
 * three, sorting before filtering. A new choice of sorting and a refresh are dispatched, and their
 * effect comes back through the props.
 */
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { refreshPlanning } from "requests/planning-refresh";
import {
  Content,
  filterList,
  headerIcon,
  IconButton,
  ListView,
  LongList,
  Page,
  sortList,
} from "../components/base-components";
import { ListItem } from "../components/list-components";
import { ListHeader } from "../components/list-header";
import { PopupRefreshLoader } from "../components/popup-components";
import type { ScreenProps } from "../components/screen-props";
import { SessionNotice } from "../components/session-notice";
import { isSite } from "../store/site-records";
import type { Site, SiteSort } from "../store/site-types";
import type { Dispatch, RootState } from "../store/state";
import { steady } from "../store/steady";
import { setSitesSortType } from "./site-actions";

/** The field that each choice of the sort menu sorts by. */
const sortFields: Readonly<Record<SiteSort, string>> = {
  "appli.textSortbyCustomer": "customerName",
  "appli.textSortbyCity": "location.city",
};

/**
 * Built once from the table above, so a new sort choice needs just one entry there; the menu gets
 * them in the order of that table.
 */
const sortTypes = Object.keys(sortFields) as SiteSort[];

/** Days of planning to refresh where the server does not set them. */
const usualDepth = 15;

interface SitesListProps extends Pick<ScreenProps, "onClickMenu"> {
  sites: readonly Site[];
  /**
   * Must be a key of sortFields to have an effect on the order.
   */
  sortType: SiteSort;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface SitesListState {
  /** Nothing while the search bar is closed. */
  searchText?: string;
}

/** The customers' sites of the planning. */
export class SitesListView extends PureComponent<SitesListProps, SitesListState> {
  static defaultProps = { sites: [] };
  override state: SitesListState = {};
  /**
   * With declare this is a type alone: the class creates no field and assigns nothing at
   * construction.
   */
  declare refreshLoader?: PopupHandle | null;

  /**
   * The event is optional, so a refresh can also be started without a click. The screen hands
   * itself over with the request.
   */
  private readonly onRefreshData = (event?: MouseEvent) => {
    event?.preventDefault();
    this.props.dispatch(refreshPlanning(this, false, usualDepth));
  };

  /**
   * Works on props and state without changing either, so it can run at every render.
   */
  private rows(): readonly Site[] {
    const { sites, sortType } = this.props;
    const { searchText } = this.state;
    // A sort type without an entry gives undefined, and the rows then keep the order of the
    // planning.
    const field = sortFields[sortType];
    // The copy keeps the array of the store out of reach of a sort in place.
    const sorted = field ? sortList([...sites], field, "ascending") : sites;
    // A closed search bar skips the filter; an open one with empty text still passes through it.
    return searchText === undefined ? sorted : filterList(sorted, "customerName", searchText);
  }

  /**
   * The two messages have separate conditions. With no sites and a search text both appear; with
   * sites and no match, just the second.
   */
  private renderList() {
    const { searchText } = this.state;
    const rows = this.rows();
    if (!rows.length)
      return (
        <>
          {this.props.sites.length === 0 && <Message id="appli.msgNosites" as="p" className="empty-list" />}
          {searchText && <Message id="appli.noResultsFound" as="p" className="empty-list" />}
        </>
      );
    // The key joins the event id and the row's place, so an appointment A in the first and fourth
    // rows gets "A 0" and "A 3". The search text goes to each row as well.
    return (
      <ListView>
        <LongList>
          {rows.map(({ eventId, customerName, location }, place) => (
            <ListItem
              // biome-ignore lint/suspicious/noArrayIndexKey: one appointment may stand in the planning twice
              key={`${eventId} ${place}`}
              path="site/"
              keyLink={eventId}
              keyFirst={customerName}
              keySecond={location.city}
              filterText={searchText}
            />
          ))}
        </LongList>
      </ListView>
    );
  }

  /**
   * The session notice stands above the list and does not replace it: sites that are already
   * loaded remain readable.
   */
  override render() {
    const { sortType, isSessionNotFound, dispatch, onClickMenu } = this.props;
    return (
      <Page id="sitesPage">
        <ListHeader
          title="menu.buttonSites"
          searchPlaceholder="site.searchPlaceholder"
          sortTypes={sortTypes}
          sortType={sortType}
          onSort={(type) => dispatch(setSitesSortType(type))}
          onSearch={(text) => this.setState({ searchText: text })}
          onClickMenu={onClickMenu}
        >
          <IconButton svgIcon="refresh" svgIconProps={headerIcon} onClick={this.onRefreshData} />
        </ListHeader>
        <Content>
          {isSessionNotFound && <SessionNotice />}
          <PopupRefreshLoader component={this} />
          {this.renderList()}
        </Content>
      </Page>
    );
  }
}

/** In the order of the planning. */
const selectSitesListFromState = steady(({ sites }: RootState) =>
  sites.eventIdList.map((id) => sites.byEvent[id]).filter(isSite),
);

/**
 * The list passes through isSite, so an id whose entry is absent or is a customer yields no row.
 * With no second argument to connect, dispatch itself arrives as a prop, and onClickMenu comes
 * from the parent.
 */
export const ReduxSitesListView = connect((state: RootState) => ({
  sites: selectSitesListFromState(state),
  sortType: state.sites.sortType,
  isSessionNotFound: state.app.isSessionNotFound,
}))(SitesListView);
