/*
 * Shows the worker's absences grouped by type, and lets the worker sort them, filter them and
 * start a new one. `selectUnavailabilitiesListFromState` picks the absences out of the planning's
 * events; the types come from a slice of their own. The sort order and the two filters live in the
 * component's state, so they are gone once the screen is unmounted. The popups are rendered with
 * the page and opened through handles on the instance; their choices come back as state changes or
 * lead to another route.
 */
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { navigate } from "router/history";
import {
  AddButton,
  BackButton,
  Content,
  createOption,
  Header,
  headerIcon,
  IconButton,
  IconButtonMenu,
  LongList,
  Page,
  sortList,
} from "../components/base-components";
import { UnavailabilityItem } from "../components/list-components";
import {
  ConfirmPopup,
  MenuPopupSort,
  PopupFilter,
  returnBtnParameters,
  wholeRow,
} from "../components/popup-components";
import type { EventRecord } from "../store/event-types";
import type { RootState } from "../store/state";
import { steady } from "../store/steady";
import type { UnavailabilityType } from "../store/unavailability-types";

/**
 * The keys serve both as text ids in the menu and as the sort state; the values are what
 * `sortList` takes.
 */
const orders = {
  "appli.textSortAscending": "ascending",
  "appli.textSortdescending": "descending",
} as const;

type SortType = keyof typeof orders;

/** Ids are compared and handed on as they are, so that a number does as well as a text. */
type ListedType = UnavailabilityType & { id: string };

interface ListProps {
  unavailabilities: readonly EventRecord[];
  types: readonly ListedType[];
  unavailabilitiesRequiresValidation?: boolean;
}

interface ListState {
  sortType: SortType;
  /** What the list lets through. */
  filterTypes: readonly string[];
  filterStatus: readonly string[];
  iconButton: HTMLElement | null;
}

/** The absences of one type. */
export const UnavListView = ({ label, children }: { label: string; children?: ReactNode }) => (
  <div className="ui-field-contain field-contain-unavailability popup-divTypes">
    <span className="unavailabilityTypeLabel">{label}</span>
    <ul className="unavailability-ul ui-listview ui-listview-inset ui-corner-all ui-shadow">{children}</ul>
  </div>
);

/** The worker's absences in the planning. */
export class UnavailabilitiesListView extends PureComponent<ListProps, ListState> {
  /**
   * The filter starts with the id of every type, read once when the component is built: a later
   * change of the `types` prop leaves it as it is.
   */
  override state: ListState = {
    sortType: "appli.textSortAscending",
    filterTypes: this.props.types.map(({ id }) => id),
    filterStatus: ["validated", "requested", "refused", "none"],
    iconButton: null,
  };
  /**
   * `declare` emits no field, so construction does not set the handle to undefined. The popups get
   * this instance as `component`; the class itself assigns none of the handles, hence the optional
   * calls.
   */
  declare menu?: PopupHandle | null;
  declare filter?: PopupHandle | null;
  declare confirm?: PopupHandle | null;

  /**
   * The menu is aligned to the pressed button, so it opens in the callback of `setState`, when
   * `alignObject` has been rendered with that button. `currentTarget` must be read during the
   * event, as it is reset afterwards.
   */
  private readonly handleClick = (event: MouseEvent<HTMLElement>) => {
    event.preventDefault();
    this.setState({ iconButton: event.currentTarget }, () => this.menu?.open());
  };

  private readonly openFilter = (event: MouseEvent) => {
    event.preventDefault();
    this.filter?.open();
  };

  private readonly openNew = (event: MouseEvent) => {
    event.preventDefault();
    this.confirm?.open();
  };

  private getHomeMenuOptions() {
    return (Object.keys(orders) as SortType[]).map((sortType) =>
      createOption(sortType, () => {
        this.setState({ sortType });
        this.menu?.close();
      }),
    );
  }

  private readonly changeFilters = (filterTypes: readonly string[], filterStatus: readonly string[]) =>
    this.setState({ filterTypes, filterStatus });

  /**
   * `open` returns a handler, so that the navigation waits for the press instead of running during
   * render. Where absences require validation, the "climb" button is left out and only asking
   * remains.
   */
  private getPopupNewUnavailability() {
    const open = (type: string) => () => navigate(`/newUnavailability/${type}`);
    return (
      <ConfirmPopup
        component={this}
        titleString="unavailabilities.popupLabelNew"
        buttonsArray={[
          ...(this.props.unavailabilitiesRequiresValidation
            ? []
            : [returnBtnParameters("unavailabilities.popupClimb", true, open("climb"), wholeRow)]),
          returnBtnParameters("unavailabilities.popupAsk", true, open("ask"), wholeRow),
          returnBtnParameters("settings.buttonCancel", false, () => this.confirm?.close(), wholeRow),
        ]}
      />
    );
  }

  private defineUnavailabilitiesList() {
    const { unavailabilities, types } = this.props;
    const { sortType, filterTypes, filterStatus } = this.state;
    if (!unavailabilities.length || !types.length || !filterTypes.length)
      return <Message id="appli.msgNoUnavailability" as="p" className="event-li-text-noData" />;
    // The copy keeps the selector's remembered array from being reordered. Sorting comes before
    // the split by type, and filtering keeps the order: with ascending starts on 4, 5 and 6 March,
    // a type that owns the first and the last lists 4, then 6.
    const shown = sortList([...unavailabilities], "start", orders[sortType]).filter(({ unavailabilityStatus = "" }) =>
      filterStatus.includes(unavailabilityStatus),
    );
    return types
      .filter(({ id }) => filterTypes.includes(id))
      .map(({ id, name }) => {
        // The comparison is strict, so 7 does not match "7". A type without a match yields false,
        // which React does not draw, so its label disappears too.
        const ofType = shown.filter(({ unavailabilityTypeId }) => unavailabilityTypeId === id);
        return (
          ofType.length > 0 && (
            <UnavListView key={id} label={name}>
              <LongList>
                {ofType.map((unavailability) => (
                  <UnavailabilityItem key={unavailability.id} unavailability={unavailability} />
                ))}
              </LongList>
            </UnavListView>
          )
        );
      });
  }

  override render() {
    const { types } = this.props;
    const { sortType, filterTypes, filterStatus, iconButton } = this.state;
    return (
      <Page id="listUnavailabilityPage">
        <Header>
          <BackButton />
          <Message id="unavailabilities.title" as="h1" className="header-title" />
          <IconButtonMenu svgIcon="sort_alphabetical" svgIconProps={headerIcon} onClick={this.handleClick} />
          <IconButton svgIcon="filter_variant" svgIconProps={headerIcon} onClick={this.openFilter} />
        </Header>
        <MenuPopupSort
          component={this}
          menuOptions={this.getHomeMenuOptions()}
          sortType={sortType}
          alignObject={iconButton}
          customPosition="menu-popup"
        />
        <PopupFilter
          component={this}
          listTypes={types}
          filterType={filterTypes}
          filterStatus={filterStatus}
          onValidate={this.changeFilters}
        />
        {this.getPopupNewUnavailability()}
        <Content className="ui-content-large unavailabilityContent">
          {types.length > 0 && (
            <AddButton
              label="unavailabilities.popupLabelNew"
              styleClass="btn-circle-primary float-icon-position-bottom"
              onClick={this.openNew}
            />
          )}
          {this.defineUnavailabilitiesList()}
        </Content>
      </Page>
    );
  }
}

/**
 * `filter` builds a new array on every call; `steady` returns the former one while the records and
 * their order are the same, which spares the list a redraw when other parts of the store change.
 * Each key in `idList` needs its record in `byId`, or the destructuring throws.
 */
export const selectUnavailabilitiesListFromState = steady(({ events }: RootState) =>
  events.idList.map((key) => events.byId[key]).filter(({ type }) => type === "UNAVAILABILITY"),
);

const mapStateToProps = (state: RootState) => ({
  unavailabilities: selectUnavailabilitiesListFromState(state),
  types: state.unavailabilities.types as readonly ListedType[],
  unavailabilitiesRequiresValidation: state.settings.unavailabilitiesRequiresValidation,
});

export const ReduxUnavailabilitiesListView = connect(mapStateToProps)(UnavailabilitiesListView);
