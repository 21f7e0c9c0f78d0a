/*
 * Shows the parcels in tabs by scan status and turns scans and taps of the worker into store
 * actions. A scan is first put to objectionTo: it is recorded at once, refused with a notice, or
 * kept in wrongDelivery until the worker confirms it in a popup. Missed parcels use that same
 * popup, and wrongDelivery decides which of the two questions it shows. The lists come from the
 * store by way of the props, while notices, sorting and pending questions live in the component's
 * state. The component hands itself to the actions as their screen, so that they can report back
 * to it.
 */
import SVGIcon from "bv-components/svg-icon";
import Tabs from "bv-components/tabs";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import type { MouseEvent } from "react";
import { connect } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import {
  Content,
  createOption,
  Header,
  headerIcon,
  IconButtonMenu,
  Notif,
  Page,
  sortList,
} from "../components/base-components";
import { nameOfIcon } from "../components/icon-names";
import { MenuButton } from "../components/menu-components";
import {
  ConfirmPopup,
  MenuPopupSort,
  PopupLoader,
  PopupScan,
  returnBtnParameters,
} from "../components/popup-components";
import { ScanComponent, type ShownParcel } from "../components/scan-component";
import type { ScreenProps } from "../components/screen-props";
import { SendingScreen } from "../components/sending-screen";
import { SessionNotice } from "../components/session-notice";
import type { EventParcel } from "../store/event-types";
import { todaysKeys } from "../store/planning-day";
import type { Scan, ScanRecord, ScansState } from "../store/scan-types";
import { screenSettings } from "../store/settings-values";
import type { Dispatch, RootState, Thunk } from "../store/state";
import { MissedParcels } from "./missed-parcels";
import { isPickup } from "./parcel-status";
import { parcelsInReach, presentAppointment } from "./parcels";
import { forgetClearedParcels, takeInPlannedParcels } from "./planned-scans";
import { keepScanLists } from "./scan-lists";
import {
  cancelScan,
  declareMissing,
  freshNotice,
  missedParcels,
  objectionTo,
  recordHere,
  type ScanNotice,
} from "./scan-recording";

export { modifyParcelValues } from "../store/event-records";
export { getParcelCurrentPosition } from "./scan-recording";

/**
 * A tab whose id doubles as a scan status and whose list names the reducer's list of that same
 * status.
 */
interface StatusTab {
  /** Also the status that its scans give. */
  id: string;
  icon: IconName;
  list: keyof ScansState & ("pickedFromDepot" | "undeliveredItems" | "deliveredItems" | "pickedFromCustomer");
}

const statusTabs: readonly StatusTab[] = [
  { id: "PickupFromDepot", icon: "warehouse_pickup", list: "pickedFromDepot" },
  { id: "DeliveryToDepot", icon: "warehouse_return", list: "undeliveredItems" },
  { id: "DeliveryToCustomer", icon: "account_arrow_left", list: "deliveredItems" },
  { id: "PickupFromCustomer", icon: "account_arrow_right", list: "pickedFromCustomer" },
];

/** Every parcel of the day; reached by the history button only. */
const dayTab = "Fulfillment";

/** Where a link of a status leads that no tab bears. */
const tabsOfStatuses: Readonly<Partial<Record<string, string>>> = {
  PickupFromColleague: "TransferItems",
  "DeliveryToColleague-Pending": "TransferItems",
  "DeliveryToColleague-Confirmed": "TransferItems",
  MissingParcel: dayTab,
};

/**
 * MissingParcel gives Fulfillment, DeliveryToDepot is the id of a tab and passes unchanged, and an
 * absent or empty tab gives PickupFromDepot.
 */
const getCurrentTab = (tab: string | undefined) => (tab ? (tabsOfStatuses[tab] ?? tab) : statusTabs[0].id);

/** What each entry of the sort menu sorts by. */
const sortPaths = {
  "appli.textSortbyclient": "event.customerName",
  "appli.textSortbyCity": "event.location.city",
  "appli.textSortbyappointment": "event.id",
  "appli.textSortbyparcel": "qrcode",
} as const;

type SortType = keyof typeof sortPaths;

/**
 * These are keys of the store, not ids of appointments: an appointment A with several slots is
 * kept under 0-A, 1-A and so on.
 */
export const getEventIdValuesFromState = ({ events }: Pick<RootState, "events">): string[] => Object.keys(events.byId);

/**
 * componentDidUpdate compares scans, today and events.byId by identity, so these have to keep
 * their reference while nothing in them changes.
 */
const mapStateToProps = (state: RootState) => ({
  scans: state.scans,
  events: state.events,
  settings: screenSettings(state),
  today: todaysKeys(state),
  isSessionNotFound: state.app.isSessionNotFound,
});

interface ScanMenuProps extends ReturnType<typeof mapStateToProps>, Pick<ScreenProps, "onClickMenu"> {
  tab?: string;
  dispatch: Dispatch;
}

interface ScanMenuState extends ReportFields, ScanNotice {
  currentTab: string;
  sortType: SortType;
  iconButton: Element | null;
  /** Whose last scan the worker may take back. */
  cancelItem?: ScanRecord;
  cancelItemStatus?: "pickup" | "delivery";
  /** A delivery that waits for the worker's word, and why. */
  wrongDelivery?: { scan: Scan; reason: string };
  /**
   * A snapshot from the moment the worker asked, so the list does not shift under his fingers
   * while the popup is open.
   */
  missedParcels: readonly EventParcel[];
  /**
   * Codes rather than parcels: where two appointments plan one code, a single tick stands for
   * both.
   */
  selectedMissingParcels: readonly string[];
}

/**
 * setState merges, so a field that is left out would keep its old value. Every field that can
 * bring up a notice is therefore named here and set to undefined.
 */
const noNotice = {
  notifMsg: undefined,
  notifType: undefined,
  isNotifClosable: undefined,
  notifTimer: undefined,
  errorNotif: undefined,
  errorType: undefined,
  cancelItemStatus: undefined,
};

const cancelTexts = { pickup: "scan.pickup.cancelItem", delivery: "scan.delivery.cancelItem" } as const;

/**
 * The screen has to know whether a question is still open, since a change of day must not replace
 * the records beneath it.
 */
type Question = PopupHandle & { isOpen(): boolean };

/** The parcels of the day, which the worker scans as they come and go. */
export default class ScanMenuView extends SendingScreen<ScanMenuProps, ScanMenuState> {
  override state: ScanMenuState = {
    currentTab: getCurrentTab(this.props.tab),
    sortType: "appli.textSortbyclient",
    iconButton: null,
    missedParcels: [],
    selectedMissingParcels: [],
  };
  readonly tellsNoReason = true;
  /**
   * No method here assigns these handles; the popups are given the component. With declare no
   * field is created, so constructing the object cannot reset a handle to undefined.
   */
  declare menu?: PopupHandle | null;
  declare confirm?: Question | null;
  declare loader?: PopupHandle | null;
  declare scanPopup?: Question | null;

  override componentDidMount() {
    this.props.dispatch(takeInPlannedParcels());
    // The props are still those from before the dispatch above. If it changed the scans,
    // componentDidUpdate stores the lists once more.
    keepScanLists(this.props.scans);
  }

  /**
   * Takes the planned parcels in again when the day changes while the screen is open, unless a
   * popup is waiting for an answer.
   */
  override componentDidUpdate({ scans, events, today }: ScanMenuProps) {
    // What the worker is being asked about stays until he opens the screen anew.
    if (today !== this.props.today && ![this.confirm, this.scanPopup].some((question) => question?.isOpen()))
      this.props.dispatch(takeInPlannedParcels());
    if (scans !== this.props.scans) keepScanLists(this.props.scans);
    // The dispatch can change the store and so lead back here. The round ends as soon as scans and
    // byId keep their identity.
    if (scans !== this.props.scans || events.byId !== this.props.events.byId)
      this.props.dispatch(forgetClearedParcels());
  }

  /** Reads the store as it is now: a tap may come before the screen has shown the last change. */
  private read<Result>(select: (state: RootState) => Result): Result {
    // Dispatching a thunk hands back what the thunk returns, which makes this a synchronous look
    // at the store without a subscription.
    const thunk: Thunk<Result> = (_, getState) => select(getState());
    return this.props.dispatch(thunk);
  }

  /**
   * Takes a scan from a tab. With PX-1 in the vehicle and no appointment started,
   * DeliveryToCustomer meets an objection that the worker may overrule, so the scan waits in
   * wrongDelivery. A second pickup of PX-1 is refused with a notice instead.
   */
  private readonly parcelUpdationWithLocation = (scan: Scan): boolean => {
    const objection = this.read((state) => objectionTo(scan, state));
    if (!objection) this.props.dispatch(recordHere(scan, this));
    else if (objection.canProceed)
      this.setState({ wrongDelivery: { scan, reason: objection.text } }, () => this.scanPopup?.open());
    else this.setState(freshNotice({ notifMsg: objection.text, notifType: "WARNING" }));
    // True means that nothing spoke against the scan, not that it is stored already: recordHere
    // asks for the position first. A delivery that waits for the worker's word gives false.
    return !objection;
  };

  private readonly isTicked = ({ parcelValues }: EventParcel) =>
    this.state.selectedMissingParcels.includes(parcelValues.qrcode ?? "");

  /**
   * Looks for parcels that nobody has handled and asks the worker about them. The array is a fresh
   * one from missedParcels, so sorting it in place leaves the store alone. The sort is stable:
   * with only the third of three parcels ticked, the order becomes third, first, second.
   */
  private readonly checkForgotParcel = () => {
    // The list has room for two parcels: what is ticked still comes first, so that the worker sees it.
    const missed = this.read(missedParcels).sort(
      (first, second) => Number(this.isTicked(second)) - Number(this.isTicked(first)),
    );
    // wrongDelivery has to be cleared, or the popup would show an earlier delivery question in
    // place of this list. The popup opens only once the new state is in place.
    if (missed.length) this.setState({ missedParcels: missed, wrongDelivery: undefined }, () => this.scanPopup?.open());
    else if (this.props.events.eventParcels.length)
      this.setState(freshNotice({ notifMsg: "scan.beginTour.success", notifType: "SUCCESS" }));
    else this.setState(freshNotice({ notifMsg: "appli.msgNoDetails", notifType: "INFO" }));
  };

  /**
   * Works from the state React passes in, so two quick ticks build on each other and neither is
   * lost.
   */
  private readonly handleSelectType = (code: string, _: unknown, isChecked: boolean) =>
    this.setState(({ selectedMissingParcels }) => ({
      selectedMissingParcels: isChecked
        ? [...selectedMissingParcels, code]
        : selectedMissingParcels.filter((selected) => selected !== code),
    }));

  private readonly confirmMissingPopup = () => {
    // Filtering the snapshot by the ticks passes over a ticked code that has left the list since.
    const missing = this.state.missedParcels.filter(this.isTicked);
    this.scanPopup?.close();
    this.props.dispatch(declareMissing(missing, this));
    // Ticks outlast a popup that is closed without confirming, and are dropped only here. The next
    // list therefore starts with none.
    this.setState({ selectedMissingParcels: [] });
  };

  private readonly proceedToScanAction = () => {
    const { wrongDelivery } = this.state;
    this.scanPopup?.close();
    // objectionTo is not asked again, as the worker has just overruled it. recordScan still drops
    // the delivery if the parcel no longer counts as picked up by then.
    if (wrongDelivery) this.props.dispatch(recordHere(wrongDelivery.scan, this));
  };

  /**
   * The cast holds because only the status tabs get this function, and their lists consist of scan
   * records. The tab of the day, which mixes in planned parcels, does not get it.
   */
  private readonly cancelScanItem = (item: ShownParcel) =>
    this.setState({ cancelItem: item as ScanRecord }, () => this.confirm?.open());

  private readonly cancelAction = () => {
    const { cancelItem } = this.state;
    this.confirm?.close();
    if (!cancelItem) return;
    // cancelItem is the record as it was when tapped, so its status names the scan being taken
    // back even after the store has moved on. cancelScan compares that same status with the store
    // and ignores a repeated tap.
    this.setState({ cancelItemStatus: isPickup(cancelItem.status) ? "pickup" : "delivery" });
    this.props.dispatch(cancelScan(cancelItem, this));
  };

  private readonly showDay = () => this.setState({ currentTab: dayTab });

  private readonly setCurrentTabId = ({ id }: { id: string }) => this.setState({ currentTab: id });

  private readonly handleClick = (event: MouseEvent) => {
    event.preventDefault();
    // The clicked button is kept as the element to which the sort menu aligns, so it must be in
    // the state before the menu opens.
    this.setState({ iconButton: event.currentTarget }, () => this.menu?.open());
  };

  private sortBy(sortType: SortType) {
    this.setState({ sortType });
    this.menu?.close();
  }

  private scanSort(items: readonly ShownParcel[]): ShownParcel[] {
    // The copy shields the store's own lists in case sorting works in place.
    return sortList([...items], sortPaths[this.state.sortType], "ascending");
  }

  /** The parcels planned for today or in the vehicle, and what else was scanned for today. */
  private parcelsOfDay(): ShownParcel[] {
    const planned = parcelsInReach(this.props);
    // Codes of the planned parcels, which decide below which scan records are extra.
    const codes = new Set(planned.map(({ parcelValues }) => parcelValues.qrcode));
    const events = new Map(planned.map(({ eventId }) => [eventId, presentAppointment(this.props, eventId)]));
    // A code planned by two appointments gives two entries, each with its own event. A scan record
    // joins them only if it has an event and its code is not among the planned ones, so a planned
    // parcel that has been scanned is not listed a second time.
    return [
      ...planned.map(({ eventId, parcelId, parcelValues }) => ({
        ...parcelValues,
        parcelId,
        event: events.get(eventId),
      })),
      ...this.props.scans.items.filter(({ qrcode, event }) => event && !codes.has(qrcode)),
    ];
  }

  /**
   * Lists are handed over as functions, so that the list of the day, which has to be put together,
   * is built only while its tab is in view. That tab gets no functions for scanning or cancelling
   * and is there to look at; the search for missed parcels belongs to the depot pickup alone.
   */
  private tabsBar() {
    const { scans, settings } = this.props;
    const { currentTab } = this.state;
    // Only the list in view is sorted.
    const shown = (id: string, items: () => readonly ShownParcel[]) =>
      id === currentTab ? this.scanSort(items()) : [];
    return (
      <Tabs
        isIconTab
        inline
        initActiveTab={currentTab}
        onChangeActiveTab={this.setCurrentTabId}
        tabs={[
          ...statusTabs.map(({ id, icon, list }) => ({
            id,
            label: (
              <span role="img" aria-label={nameOfIcon(icon)}>
                <SVGIcon raw name={icon} color="#FFFFFF" size={42} />
              </span>
            ),
            content: (
              <ScanComponent
                tabId={id}
                items={shown(id, () => scans[list])}
                settings={settings}
                addFunc={this.parcelUpdationWithLocation}
                beginFunc={id === "PickupFromDepot" ? this.checkForgotParcel : undefined}
                deleteFunc={this.cancelScanItem}
                historyFunc={this.showDay}
              />
            ),
          })),
          {
            id: dayTab,
            hidden: true,
            content: (
              <ScanComponent tabId={dayTab} items={shown(dayTab, () => this.parcelsOfDay())} settings={settings} />
            ),
          },
        ]}
      />
    );
  }

  /**
   * Picks a single notice by rank: a lost session, then a reported error, then a scan taken back,
   * then the plain message. Closing clears the fields of all but the first, which comes from the
   * store.
   */
  private createNotif() {
    const { errorNotif, errorType, cancelItemStatus, notifMsg, notifType, isNotifClosable, notifTimer } = this.state;
    const close = () => this.setState(noNotice);
    const shared = { closable: isNotifClosable, timer: notifTimer, onClose: close };
    if (this.props.isSessionNotFound) return <SessionNotice />;
    // An upload without network is told as information, since its photo stays queued. Other error
    // types share the text below.
    if (errorNotif && errorType === "offline") return <Notif type="INFO" text="appli.msgPendingPhoto" {...shared} />;
    if (errorNotif) return <Notif type="ERROR" text="scan.parcelFailed" {...shared} />;
    if (cancelItemStatus) return <Notif type="INFO" text={cancelTexts[cancelItemStatus]} {...shared} />;
    return notifMsg && notifType ? <Notif type={notifType} text={notifMsg} {...shared} /> : null;
  }

  private getConfirmationPopup() {
    // The popup is rendered even before anything is to be cancelled; cancelItem is undefined then,
    // which gives the delivery text.
    const isPickedUp = isPickup(this.state.cancelItem?.status);
    return (
      <ConfirmPopup
        component={this}
        titleString="settings.buttonCancel"
        contentString={isPickedUp ? "scan.pickup.cancelItemLabel" : "scan.delivery.cancelItemLabel"}
        buttonsArray={[
          returnBtnParameters("exit.textButtonNo", false, () => this.confirm?.close()),
          returnBtnParameters("exit.textButtonYes", true, this.cancelAction),
        ]}
      />
    );
  }

  /**
   * One popup serves two questions. A pending wrongDelivery takes precedence, which is why
   * checkForgotParcel clears it before opening the popup.
   */
  private getScanPopup() {
    const { wrongDelivery, missedParcels, selectedMissingParcels } = this.state;
    const common = { component: this, type: "ALERT", closeOnOutsideClick: false, isClosable: true };
    if (wrongDelivery)
      return (
        <PopupScan
          {...common}
          title="scan.wrongDeliveryparcel.title"
          confirmBtnLabel="appli.proceed"
          onConfirm={this.proceedToScanAction}
        >
          <Message id={wrongDelivery.reason} as="p" />
          <Message id="scan.wrongDeliveryparcel.proceed" as="p" />
        </PopupScan>
      );
    return (
      <PopupScan
        {...common}
        title={<Message id="scan.beginTour.fail" values={{ n: missedParcels.length }} />}
        onConfirm={this.confirmMissingPopup}
      >
        <MissedParcels
          parcels={missedParcels}
          selected={selectedMissingParcels}
          appointmentOf={(eventId) => presentAppointment(this.props, eventId)}
          onSelect={this.handleSelectType}
        />
      </PopupScan>
    );
  }

  /**
   * The title's message id comes from the tab: PickupFromDepot becomes scan.pickupFromDepot.title.
   * A new tab therefore needs a message of that form.
   */
  override render() {
    const { currentTab, sortType, iconButton } = this.state;
    return (
      <Page id="scanPage">
        <Header>
          <MenuButton onClick={this.props.onClickMenu} />
          <Message
            id={`scan.${currentTab.charAt(0).toLowerCase()}${currentTab.slice(1)}.title`}
            as="h1"
            className="header-title"
          />
          <IconButtonMenu svgIcon="sort_alphabetical" svgIconProps={headerIcon} onClick={this.handleClick} />
        </Header>
        <Content className="scan-tab-content">
          {this.tabsBar()}
          {this.createNotif()}
        </Content>
        <MenuPopupSort
          component={this}
          alignObject={iconButton}
          sortType={sortType}
          menuOptions={(Object.keys(sortPaths) as SortType[]).map((type) =>
            createOption(type, () => this.sortBy(type)),
          )}
        />
        <PopupLoader component={this} idTextLoader="loader.loading" />
        {this.getScanPopup()}
        {this.getConfirmationPopup()}
      </Page>
    );
  }
}

/**
 * Without a second argument connect passes dispatch itself as a prop, and the class relies on
 * that.
 */
export const ReduxScanView = connect(mapStateToProps)(ScanMenuView);
