/*
 * Draws one appointment as a single scrolling page by filling in what AppointmentScreen leaves
 * open: the footer buttons, a few settings and the render method. On each render the class takes
 * one set of tabProps and hands it to most of the sections, while plainer ones get only the part
 * of the record they show. The section functions keep no state of their own, and some give nothing
 * when a setting is off or the record has no data for them. Popups, footer, capture page and the
 * goOn and stay handlers come from the base class.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import { isApple } from "phone/phone";
import { Link } from "router/router";
import {
  ActionButtonsGroup,
  BlockDivider,
  Content,
  FieldDetailsInfo,
  getFormattedDateTime,
  IconButton,
  Page,
  scanColor,
} from "../components/base-components";
import { CheckboxField } from "../components/form-components";
import { nameOfIcon } from "../components/icon-names";
import { ContactButton, isReachable } from "../contact/contact-view";
import { taskTypesOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { DetailSetFields } from "../store/settings-types";
import { DetailTables, ReportForm, UnderWay } from "./appointment/actions-tab";
import type { TabProps } from "./appointment/appointment-props";
import { AppointmentScreen } from "./appointment/appointment-screen";
import { Attachments } from "./appointment/attachments";
import { AppointmentHeader, bindAppointment } from "./appointment/bound-appointment";
import type { FooterButton, FooterButtons } from "./appointment/footer-bar";
import { LinkedAppointments } from "./appointment/linked-appointments";
import { HeaderMapButtons } from "./appointment/map-parts";
import { hasOpeningHours, OpeningHours } from "./appointment/opening-hours";
import { EventSchedule } from "./appointment/plain-schedule";
import { parcelsOf } from "./appointment/product-values";
import { captureButtons } from "./appointment/report-tab";
import { ReplanButton } from "./appointment/schedule";

export { getExtension } from "./appointment/attachments";
export { isTimeWholeDay } from "./appointment/schedule";
export { formatEventToSend } from "./event-actions";

/**
 * Draws its label whatever the intervals hold, so the caller asks hasOpeningHours first.
 */
export const CustomerHours = ({ intervals }: { intervals: EventRecord["timeOfDayIntervals"] }) => (
  <FieldDetailsInfo label="task.labelOpenHours">
    <OpeningHours intervals={intervals} />
  </FieldDetailsInfo>
);

/**
 * The label is a message id and not the text itself; without an icon only the text stands above
 * the divider.
 */
const SectionTitle = ({ label, icon }: { label: string; icon?: IconName }) => (
  <>
    <p className="title-bloc-detail-page">
      {icon && <SVGIcon raw name={icon} size={18} color="#808080" />} <Message id={label} />
    </p>
    <BlockDivider />
  </>
);

/**
 * The address of the site takes the appointment's id, but the way back takes the record key: one
 * appointment can have several records, and the id alone would not tell which of them was open.
 */
function SiteLink({ event, recordKey, appColor }: TabProps) {
  return (
    <Link
      to={{ pathname: `/site/${event.id}`, state: { navigateFrom: `/event/${recordKey}` } }}
      aria-label={nameOfIcon("map_marker")}
      className="site-link"
    >
      <SVGIcon raw name="map_marker" size={25} color={appColor ?? "#228ec3"} />
    </Link>
  );
}

function History({ event, settings }: TabProps) {
  const { canViewCustomerPreviousEventDate: showsPrevious, canViewCustomerNextEventDate: showsNext } = settings;
  // With both lines switched off the label would stand over an empty field, so the whole field
  // goes.
  if (!showsPrevious && !showsNext) return null;
  // A missing or empty date gives the message `none`, without the label; otherwise only the date
  // part of the formatted value is shown, not its time.
  const line = (label: string, none: string, date?: string) =>
    date ? (
      <>
        <Message id={label} /> {getFormattedDateTime(date).date}{" "}
      </>
    ) : (
      <Message id={none} />
    );
  return (
    <FieldDetailsInfo label="task.labelHistory">
      {showsPrevious && line("task.labelPreviousEvent", "appli.msgNopreviousevent", event.customerPreviousEventDate)}
      <br />
      {showsNext && line("task.labelNextEvent", "appli.msgNonextevent", event.customerNextEventDate)}
    </FieldDetailsInfo>
  );
}

/**
 * A plain function and not a component, for LinkedAppointments also receives it as a prop and
 * gives its own task types to it. Without task types it returns a falsy value, which React draws
 * as nothing.
 */
const taskList = (taskTypes: EventRecord["taskTypes"]) =>
  taskTypes?.taskType && (
    <FieldDetailsInfo label="task.labelTaskType">
      {taskTypesOf({ taskTypes }).map(({ taskTypeId, taskTypeName }) => (
        <CheckboxField
          key={taskTypeId}
          id={`taskType-${taskTypeId}-checkbox`}
          label={taskTypeName}
          value={taskTypeId}
        />
      ))}
    </FieldDetailsInfo>
  );

function Scans(props: TabProps) {
  // Without the right to scan, the parcels are not even looked up; the empty list then takes the
  // same way out as an appointment without parcels.
  const parcels = props.settings.canScanCodes ? parcelsOf(props) : [];
  if (!parcels.length) return null;
  // A code that holds a web address is left out of the line, and so is an empty part, so no stray
  // slash remains: code "A12" with order "7" gives "A12/7", while a web address with order "7"
  // gives "7". A parcel without a status links to the general scan page, and an icon style without
  // a colour of its own is drawn black.
  return (
    <FieldDetailsInfo label="task.labelScans">
      {parcels.map(({ parcelId, parcelValues: { status, iconStyle, qrcode = "", order } }) => (
        <div key={parcelId} className="scan-line">
          <Link
            to={status ? `/scans/${status}` : "/scans"}
            aria-label={nameOfIcon("barcode_scan")}
            className="float-right"
          >
            <SVGIcon raw name="barcode_scan" size={32} color={scanColor[iconStyle] ?? "#000000"} />
          </Link>
          {[!/https?:/.test(qrcode) && qrcode, order].filter(Boolean).join("/")}
        </div>
      ))}
    </FieldDetailsInfo>
  );
}

/**
 * The form always stands here, whereas the capture buttons are children of UnderWay, which gets
 * the event. captureButtons runs on each render of this section, even if UnderWay then draws
 * nothing, so it must cope with an event in any state.
 */
function Report(props: TabProps) {
  return (
    <>
      <SectionTitle label="task.labelReport" />
      <ReportForm {...props} />
      <UnderWay event={props.event}>
        <SectionTitle label="site.labelActions" />
        <ActionButtonsGroup className="float-right" actionButtonArrays={captureButtons(props)} />
      </UnderWay>
    </>
  );
}

/** The older screen of an appointment: everything on one page. Only its address leads to it. */
export class DetailsEventView extends AppointmentScreen {
  /**
   * Only sets whose mode is exactly "table" pass; one without a mode does not. Like the two flags
   * below, this is set after the base constructor has run, so code in that constructor cannot rely
   * on it.
   */
  protected override readonly sentTables = ({ displayMode }: DetailSetFields) => displayMode === "table";
  protected override readonly checksCancel = true;
  protected override readonly keepsMarks = true;

  /**
   * Has the same handler as the button of a finished appointment: any difference between ending
   * and sending must be made in goOn, not here.
   */
  protected endButton(): FooterButton {
    return { icon: "check", label: "task.buttonEnd", onPress: this.goOn };
  }

  /**
   * Fills the left place alone, with an icon and no label.
   */
  protected finishedButtons(): FooterButtons {
    return { left: { icon: "send", onPress: this.goOn } };
  }

  override render() {
    const { event, settings, recordKey } = this.props;
    const { contact, description } = event;
    // Made once per render, so that the sections agree on what they show.
    const props = this.tabProps();
    // A capture page takes the place of the whole page; only null or undefined lets the normal one
    // through. Clicks inside Content reach `stay` before the handlers of the elements clicked,
    // while header and footer lie outside it. DetailTables gets a copy of the state with
    // isMandatoryNotFilled off, and Report the unchanged props, so the tables never see that flag
    // set.
    return (
      this.renderCapturePage() ?? (
        <Page id="detailEventPage">
          <AppointmentHeader className={isApple() ? "header-apart" : undefined}>
            <HeaderMapButtons {...props} />
            <IconButton
              href={`/eventNewPage/${recordKey}`}
              svgIcon="open"
              svgIconProps={{ color: "#FFFFFF", size: 33 }}
            />
          </AppointmentHeader>
          <Content className="report" onClickCapture={this.stay}>
            <h2 className="title-page-detail-page">
              {event.customerName}
              <br />
              {settings.canViewSites && <SiteLink {...props} />}
            </h2>
            <SectionTitle label="task.labelInfos" />
            {settings.canReplanEventOnCustomerUnavailability && <ReplanButton {...props} />}
            <EventSchedule {...props} />
            {hasOpeningHours(event) && <CustomerHours intervals={event.timeOfDayIntervals} />}
            {description && <FieldDetailsInfo label="task.labelDescription" value={description} />}
            <History {...props} />
            {taskList(event.taskTypes)}
            <Scans {...props} />
            {isReachable(contact) && (
              <>
                <SectionTitle label="task.labelContact" />
                <ContactButton {...contact} />
              </>
            )}
            {event.linkedEventType && (
              <>
                <SectionTitle label="task.labelLinkedAppt" icon="link" />
                <LinkedAppointments event={event} timeFormat={settings.timeFormat} taskList={taskList} />
              </>
            )}
            <Attachments attachment={event.attachment} />
            <DetailTables {...props} state={{ ...this.state, isMandatoryNotFilled: false }} />
            <Report {...props} />
            {this.renderPopups()}
          </Content>
          {this.renderFooter()}
        </Page>
      )
    );
  }
}

export default DetailsEventView;

/**
 * The default export is the bare class, which must be given its event, settings and recordKey;
 * this one has gone through bindAppointment.
 */
export const ReduxDetailsEventView = bindAppointment(DetailsEventView);
