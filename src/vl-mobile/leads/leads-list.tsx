/*
 * Shows the leads around the worker, with sorting, text search, filters and a button for a new
 * lead. On mounting it downloads the category lists and starts a search: the position is found
 * first, then fetchLeads dispatches findLeadsAround with the filters from the view's state. The
 * leads come back through the store as props, while the progress and failure of the search are
 * told to the view itself. Sort order is kept in the store; filters and search text live in the
 * view and are gone when it unmounts.
 */
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { navigate } from "router/history";
import {
  AddButton,
  Content,
  filterList,
  headerIcon,
  IconButton,
  ListView,
  LongList,
  Notif,
  Page,
  sortList,
} from "../components/base-components";
import { CheckboxRadioLead } from "../components/form-components";
import { ListItem } from "../components/list-components";
import { ListHeader } from "../components/list-header";
import { ConfirmPopup, PopupLoader, returnBtnParameters, wholeRow } from "../components/popup-components";
import type { ScreenProps } from "../components/screen-props";
import { SessionNotice } from "../components/session-notice";
import { getCurrentPosition } from "../map/utils/utils";
import { leadsOf } from "../store/lead-records";
import type { Lead, LeadCategory, LeadSort, LeadsState } from "../store/lead-types";
import { isSameId } from "../store/same-id";
import { searchLimits } from "../store/settings-values";
import type { Dispatch, RootState } from "../store/state";
import { steady } from "../store/steady";
import {
  fetchGetLeadKinds,
  fetchGetLeadTypes,
  fetchGetSectors,
  findLeadsAround,
  setLeadsSortType,
} from "./leads-actions";

/** The field that each choice of the sort menu sorts by; without one the server's order holds. */
const sortFields: Partial<Record<LeadSort, string>> = {
  "appli.textSortbyName": "name",
  "appli.textSortbyCity": "location.address.city",
};

/**
 * The menu offers exactly the keys of sortFields, in the order they are written there, so a new
 * choice needs only an entry in that table.
 */
const sortTypes = Object.keys(sortFields) as LeadSort[];

function sorted(leads: readonly Lead[], sortType: LeadSort): readonly Lead[] {
  const field = sortFields[sortType];
  // The copy keeps sortList away from the array that belongs to the store.
  return field ? sortList([...leads], field, "ascending") : leads;
}

interface ListProps extends Pick<ScreenProps, "onClickMenu"> {
  leads: LeadsState["leadslist"];
  types: readonly LeadCategory[];
  kinds: readonly LeadCategory[];
  sectors: readonly LeadCategory[];
  sortType: LeadSort;
  settings: ReturnType<typeof selectLeadsSettingsFromState>;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

type Filter = string | readonly string[];

/**
 * The search that gets this view as its component tells it loading and error; the view itself only
 * ever clears error.
 */
interface ListState {
  typeFilter: Filter;
  kindFilter: Filter;
  sectorFilter: readonly string[];
  loading: boolean;
  /** The last search has failed, or found no position to search around. */
  error: boolean;
  errorGPS: boolean;
  /** The worker has read that the search failed. */
  isErrorRead: boolean;
  /** Nothing while the search bar is closed. */
  searchText?: string;
}

const idsOf = (categories: readonly LeadCategory[]) => categories.map(({ id }) => id);

/** Several ids are all that there are, which is no filter. */
const unlessAll = <Value extends Filter, None>(filter: Value, none: None) =>
  Array.isArray(filter) && filter.length > 1 ? none : filter;

/** Milliseconds until a search follows the choice of its filters: their popup leaves first. */
const popupTime = 500;

/** The leads around the worker. */
export class LeadsListView extends PureComponent<ListProps, ListState> {
  declare loader?: PopupHandle | null;
  declare confirm?: PopupHandle | null;
  /**
   * The search that is due after a change of filters. It is held so that a newer choice or leaving
   * the view can cancel it.
   */
  private filterTimer?: ReturnType<typeof setTimeout>;
  /**
   * The filters start with every id known at this moment, or with none if the lists have not
   * arrived; both mean no filter. Loading starts as true, so that the first rendering does not
   * claim that there are no leads.
   */
  override state: ListState = {
    typeFilter: idsOf(this.props.types),
    kindFilter: idsOf(this.props.kinds),
    sectorFilter: idsOf(this.props.sectors),
    loading: true,
    error: false,
    errorGPS: false,
    isErrorRead: false,
  };

  override componentDidMount() {
    const { dispatch, settings } = this.props;
    // The downloads are not awaited, so the search starts at once. Lists that arrive later come in
    // as props and leave the filters in the state as they are.
    for (const fetchCategories of [fetchGetLeadTypes, fetchGetLeadKinds, fetchGetSectors])
      dispatch(fetchCategories(settings.serverUrl, settings.sessionId));
    this.search();
  }

  override componentWillUnmount() {
    // Stops a search that is still waiting for its delay. One that has already begun goes on.
    clearTimeout(this.filterTimer);
  }

  /**
   * An arrow function in a field, because setTimeout calls it without the view as its this.
   */
  private readonly search = () => getCurrentPosition(this.fetchLeads, this);

  private readonly fetchLeads = async (position: Parameters<typeof findLeadsAround>[0]) => {
    // Read when the position has arrived, not when the search was asked for, so filters chosen in
    // between already count.
    const { typeFilter, kindFilter, sectorFilter } = this.state;
    this.loader?.open();
    // For example, the types ["1", "2"] become "" and leave the search open, while ["4"] passes
    // unchanged and is sent as "4". Sectors use an empty array in place of the empty text, because
    // they are sent as an array.
    await this.props.dispatch(
      findLeadsAround(
        position,
        this,
        unlessAll(typeFilter, ""),
        unlessAll(kindFilter, ""),
        unlessAll(sectorFilter, []),
      ),
    );
    // Not before the answer: the failure of the last search would be told once more.
    this.setState({ isErrorRead: false });
  };

  private readonly onRefreshData = (event: MouseEvent) => {
    event.preventDefault();
    // Opened here already, since finding the position can take a while and fetchLeads opens the
    // loader only after that.
    this.loader?.open();
    this.search();
  };

  private readonly changeFilters = (typeFilter: Filter, kindFilter: Filter, sectorFilter: readonly string[]) => {
    this.setState({ typeFilter, kindFilter, sectorFilter });
    // Only the last of several quick choices searches: with a second one 200 ms after the first, a
    // single search starts 500 ms after the second. By then the new filters are in the state that
    // fetchLeads reads.
    clearTimeout(this.filterTimer);
    this.filterTimer = setTimeout(this.search, popupTime);
  };

  private readonly sortBy = (sortType: LeadSort) => this.props.dispatch(setLeadsSortType(sortType));

  private readonly searchBy = (searchText: string | undefined) => this.setState({ searchText });

  private renderFilter() {
    const { types, kinds, sectors, settings } = this.props;
    // Without any categories there is nothing to filter by, so the button stays away until at
    // least one list has entries.
    if (!types.length && !kinds.length && !sectors.length) return null;
    // Only an explicit false hides the types or kinds; a setting that is undefined leaves them
    // visible.
    return (
      <CheckboxRadioLead
        component={this}
        openByClickOn={<IconButton svgIcon="filter_variant" svgIconProps={headerIcon} />}
        listTypes={settings.canViewType === false ? [] : types}
        listKinds={settings.canViewKind === false ? [] : kinds}
        listSectors={sectors}
        onValidate={this.changeFilters}
      />
    );
  }

  private renderHeader() {
    return (
      <ListHeader
        title="menu.buttonLeads"
        searchPlaceholder="leads.searchPlaceholder"
        sortTypes={sortTypes}
        sortType={this.props.sortType}
        onSort={this.sortBy}
        onSearch={this.searchBy}
        onClickMenu={this.props.onClickMenu}
      >
        <PopupLoader component={this} idTextLoader="loader.loading" />
        <IconButton svgIcon="refresh" svgIconProps={headerIcon} onClick={this.onRefreshData} />
        {this.renderFilter()}
      </ListHeader>
    );
  }

  private renderRow(lead: Lead) {
    const { types, kinds } = this.props;
    // Gives undefined for an id that is not in the list, as while the lists are still on their
    // way.
    const nameIn = (categories: readonly LeadCategory[], id: unknown) =>
      categories.find((category) => isSameId(category.id, id))?.name;
    // A lead without a name is shown by its id, so that the row still has a first line.
    return (
      <ListItem
        key={`${lead.name}_${lead.leadId}`}
        path="lead/"
        keyLink={lead.leadId}
        keyFirst={lead.name || String(lead.leadId)}
        keySecond={lead.location?.address?.city}
        keyTrird={nameIn(types, lead.type)}
        keyFourth={nameIn(kinds, lead.kind)}
        filterText={this.state.searchText}
      />
    );
  }

  /** Why there are no rows. */
  private renderReason() {
    // The order matters: loading comes before any failure, and a missing position before the
    // general error, because error may be set along with it. Only when none of them holds is the
    // empty list a real result, told with the search distance.
    const { loading, error, errorGPS } = this.state;
    if (loading) return <Message id="loader.loading" />;
    if (errorGPS) return <Message id="geolocation.errorCode.1" />;
    if (error) return <Message id="error.textServer" />;
    return (
      <>
        <Message id="appli.msgNolead" /> <Message id="appli.msgNoleadWithin" /> {this.props.settings.maxDis} km
      </>
    );
  }

  private renderList() {
    const { leads, sortType, settings } = this.props;
    const { searchText } = this.state;
    const isSearching = searchText !== undefined;
    // Without a network the message replaces the list, even if the store still holds leads from an
    // earlier search.
    if (!settings.isNetworkAvailable) return <Message id="appli.msgPendingPhoto" as="p" className="empty-list" />;
    const found = leadsOf({ leadslist: leads });
    // With the search bar open this reason is skipped, and the end of the method decides what an
    // empty result shows.
    if (!found.length && !isSearching) return <p className="empty-list">{this.renderReason()}</p>;
    const all = sorted(found, sortType);
    const shown = isSearching ? filterList(all, "name", searchText) : all;
    if (shown.length)
      return (
        <ListView>
          <LongList>{shown.map((lead) => this.renderRow(lead))}</LongList>
        </ListView>
      );
    // An open bar with nothing typed renders nothing; the message appears only for a text that
    // matches no lead.
    return searchText && <Message id="appli.noResultsFound" as="p" className="empty-list" />;
  }

  private createNotif() {
    // One notice at a time: a lost session comes first, then a missing position, then a failed
    // search. Closing the position notice clears error too, or the server notice would follow it.
    // Closing the server notice only marks it as read, so the empty list can still give the
    // failure as its reason.
    const { error, errorGPS, isErrorRead } = this.state;
    if (this.props.isSessionNotFound) return <SessionNotice />;
    if (errorGPS)
      return (
        <Notif type="ERROR" text="error.errorGPS" onClose={() => this.setState({ errorGPS: false, error: false })} />
      );
    return (
      error &&
      !isErrorRead &&
      this.props.settings.isNetworkAvailable && (
        <Notif type="ERROR" text="error.textServer" onClose={() => this.setState({ isErrorRead: true })} />
      )
    );
  }

  /**
   * The button only opens the question; the first choice in the popup leads to the form for a new
   * lead.
   */
  private getPopupNewLead() {
    return (
      <>
        <AddButton
          label="lead.popupLabelNew"
          styleClass="btn-circle-primary float-icon-position-bottom"
          onClick={(event) => {
            event.preventDefault();
            this.confirm?.open();
          }}
        />
        <ConfirmPopup
          component={this}
          titleString="lead.popupLabelNew"
          buttonsArray={[
            returnBtnParameters("lead.popupAsk", true, () => navigate("/newLead"), wholeRow),
            returnBtnParameters("settings.buttonCancel", false, () => this.confirm?.close(), wholeRow),
          ]}
        />
      </>
    );
  }

  override render() {
    return (
      <Page id="leadsPage">
        {this.renderHeader()}
        <Content>
          {this.createNotif()}
          {this.renderList()}
          {this.props.settings.canAddLead !== false && this.getPopupNewLead()}
        </Content>
      </Page>
    );
  }
}

/**
 * The selector builds a new object at each call, which connect's shallow comparison would take for
 * a change; that is why it is wrapped in steady. The distance comes from the same searchLimits
 * that findLeadsAround uses, so the kilometres named for an empty list are those of the search.
 */
const selectLeadsSettingsFromState = steady(({ login, settings }: RootState) => ({
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
  maxDis: searchLimits(settings).maxDis,
  isNetworkAvailable: settings.isNetworkAvailable,
  canAddLead: settings.canAddLead,
  canViewType: settings.canHandleLeadsTypes,
  canViewKind: settings.canHandleLeadsKinds,
}));

/**
 * One shared array for lists that are not there yet. Writing [] in its place would make a new prop
 * at each store change and render the view again for nothing.
 */
const none: readonly LeadCategory[] = [];

const leadsStateToProps = (state: RootState) => ({
  leads: state.leads.leadslist,
  types: state.leads.types ?? none,
  kinds: state.leads.kinds ?? none,
  sectors: state.leads.sectors ?? none,
  sortType: state.leads.sortType,
  isSessionNotFound: state.app.isSessionNotFound,
  settings: selectLeadsSettingsFromState(state),
});

/**
 * With no second argument, connect passes dispatch as a prop, which the view uses for its
 * downloads, searches and sorting.
 */
export const ReduxLeadsListView = connect(leadsStateToProps)(LeadsListView);
