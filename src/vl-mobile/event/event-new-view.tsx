/*
 * Shows one appointment as a page with a header, a row of tabs and a footer. The tabs are filtered
 * anew from the present props, and currentTab in the state decides which one is open and what the
 * footer's button does. AppointmentScreen supplies the popups, the footer and the steps between
 * statuses; the overrides here add the rules about tasks and tabs. Mounting also asks for the
 * route and for the lists that reports choose from.
 */
import SVGIcon from "bv-components/svg-icon";
import Tabs from "bv-components/tabs";
import type { IconName } from "icons/bv-base";
import type { ComponentType } from "react";
import { Content, Page, taskTabs } from "../components/base-components";
import { nameOfIcon } from "../components/icon-names";
import { findRouteFromCurrentPosition } from "../map/utils/utils";
import { ActionsTab, hasActions } from "./appointment/actions-tab";
import type { TabProps } from "./appointment/appointment-props";
import { AppointmentScreen } from "./appointment/appointment-screen";
import { AppointmentHeader, bindAppointment } from "./appointment/bound-appointment";
import type { FooterButton, FooterButtons } from "./appointment/footer-bar";
import { InformationTab } from "./appointment/information-tab";
import { hasProducts, ProductsTab } from "./appointment/products-tab";
import { hasReport, ReportFooter, ReportTab } from "./appointment/report-tab";
import { judgeTasks } from "./appointment/status-tasks";
import { fetchGetProducts, fetchGetSupplies } from "./event-actions";

export { getExtension } from "./appointment/attachments";
export { CustomerHours } from "./appointment/opening-hours";
export { isTimeWholeDay } from "./appointment/schedule";

interface AppointmentTab {
  id: string;
  icon: IconName;
  Content: ComponentType<TabProps>;
  /**
   * Asked again at each use of the tabs, so a tab can appear or vanish as the status changes.
   */
  isShown(props: TabProps): boolean;
}

const { information, actions, products, report } = taskTabs;

/**
 * Refused and cancelled appointments pass as well; for them hasReport alone decides whether the
 * report tab shows.
 */
const isUnderWay = ({ event }: TabProps) => event.status !== "FIXED" && event.status !== "ACCEPTED";

/**
 * The order here is the order on the screen and the one that proceed follows.
 */
const appointmentTabs: readonly AppointmentTab[] = [
  { id: information.id, icon: "information", Content: InformationTab, isShown: () => true },
  { id: actions.id, icon: "checkbox_multiple_marked", Content: ActionsTab, isShown: hasActions },
  { id: products.id, icon: "basket", Content: ProductsTab, isShown: hasProducts },
  {
    id: report.id,
    icon: "file_document_box",
    Content: ReportTab,
    isShown: (props) => isUnderWay(props) && hasReport(props),
  },
];

/** Tells of a report that waits, or that is complete. */
function ReportBadge({ event, state }: TabProps) {
  // Starting clears isReportSeen and opening the report tab sets it. A started appointment thus
  // shows the exclamation mark until that visit and nothing afterwards; a finished one shows the
  // check whatever the flag says.
  const isWaiting = event.status === "STARTED" && !state.isReportSeen;
  if (!isWaiting && event.status !== "FINISHED") return null;
  return (
    <SVGIcon
      raw
      name={isWaiting ? "exclamation" : "check"}
      size={18}
      color="#FFFFFF"
      className={isWaiting ? "tab-badge tab-badge-alert" : "tab-badge tab-badge-success"}
    />
  );
}

/** The screen of one appointment: everything about it in up to four tabs, and its next step at the bottom. */
class DetailsEventNewView extends AppointmentScreen {
  /** Tasks hold up nothing before the worker has seen them on this visit. */
  private hasShownTasks = false;

  /**
   * These requests go out once per mount; a later change of the event or the settings does not
   * repeat them here. The route needs a location, and each list its own permission.
   */
  override componentDidMount() {
    super.componentDidMount();
    const { dispatch, event, settings } = this.props;
    const { serverUrl, sessionId = "" } = settings;
    if (event.location) findRouteFromCurrentPosition(event.location, settings.mapServer, this);
    if (settings.canHandleSupplies) dispatch(fetchGetSupplies(serverUrl, sessionId));
    if (settings.canHandleProducts) dispatch(fetchGetProducts(serverUrl, sessionId));
  }

  /**
   * Rendering, tab changes and proceed all go through this filter, so they agree on which tabs
   * exist at that moment.
   */
  private eventTabs() {
    const props = this.tabProps();
    return appointmentTabs.filter(({ isShown }) => isShown(props));
  }

  /**
   * Until the actions tab has been opened through onChangeEventTab, this answers true without
   * judging the tasks.
   */
  protected override areTasksDone() {
    return !this.hasShownTasks || judgeTasks(this.props).isValidated;
  }

  /**
   * The base class's own check applies in either case; only the part about tasks is waived while
   * they are unseen.
   */
  protected override isMandatoryFilled() {
    return (!this.hasShownTasks || judgeTasks(this.props).isMandatoryFilled) && super.isMandatoryFilled();
  }

  /**
   * FINISHED leaves the open tab and the badge's flag as they are.
   */
  protected override afterFix(status: "STARTED" | "FINISHED") {
    // A started appointment always has something to note there, be it the first time that the tab shows.
    if (status === "STARTED") this.setState({ isReportSeen: false, currentTab: actions.id });
  }

  private readonly onChangeEventTab = ({ id }: { id: string }) => {
    if (id === actions.id) this.hasShownTasks = true;
    if (id === report.id) {
      this.keepReport();
      this.setState({ isReportSeen: true });
    }
    // An id whose tab is hidden at present must not become currentTab, since proceed looks for its
    // place among the shown tabs.
    if (this.eventTabs().some((tab) => tab.id === id)) this.setState({ currentTab: id });
  };

  private readonly proceed = () => {
    const ids = this.eventTabs().map(({ id }) => id);
    // With information, actions and report shown, actions has index 1 and leads to ids[2], the
    // report. After the last tab the lookup gives undefined and the tab stays.
    const next = ids[ids.indexOf(this.state.currentTab ?? "") + 1];
    if (next) this.setState({ currentTab: next });
  };

  /**
   * Ending is offered on the report tab only; on the others the same button moves one tab forward.
   */
  protected endButton(): FooterButton {
    if (this.state.currentTab !== report.id)
      return { icon: "chevron_right", label: "appli.proceed", onPress: this.proceed };
    return { icon: "check", label: "task.buttonEnd", className: "task-navbar-end-btn", onPress: this.goOn };
  }

  protected finishedButtons(): FooterButtons {
    // Compared with undefined and not tested for truth, so a falsy key would still give a button.
    // Without a key, `right` is false.
    const { nextKey } = this.props;
    return {
      left: { icon: "send", iconSize: 30, label: "task.buttonResend", onPress: this.goOn },
      right: nextKey !== undefined && {
        icon: "chevron_right",
        label: "appli.msgNextEvent",
        path: `/nextEventPage/${nextKey}`,
      },
    };
  }

  override render() {
    const { event } = this.props;
    const { currentTab, openClientReport } = this.state;
    const props = this.tabProps();
    const tabs = this.eventTabs();
    const hasActionsTab = tabs.some(({ id }) => id === actions.id);
    // Counts only while currentTab is unset; after that the worker's choice, or the tab set by
    // afterFix, wins.
    const firstTab = event.status === "STARTED" && hasActionsTab ? actions.id : information.id;
    return (
      this.renderCapturePage() ?? (
        <Page id="detailEventNewPage">
          <AppointmentHeader />
          <Content className="appointment-content" onClickCapture={this.stay}>
            <Tabs
              isIconTab
              menuId="mobile-tab-menu"
              initActiveTab={currentTab ?? firstTab}
              onChangeActiveTab={this.onChangeEventTab}
              tabs={tabs.map(({ id, icon, Content: TabContent }) => ({
                id,
                label: (
                  <span role="img" aria-label={nameOfIcon(icon)} className="tab-icon">
                    <SVGIcon raw name={icon} size={28} color="#FFFFFF" />
                    {id === report.id && <ReportBadge {...props} />}
                  </span>
                ),
                content: <TabContent {...props} />,
              }))}
            />
            {this.renderPopups()}
          </Content>
          {this.renderFooter(openClientReport ? <ReportFooter {...props} /> : undefined)}
        </Page>
      )
    );
  }
}

export const ReduxDetailsEventNewView = bindAppointment(DetailsEventNewView);
