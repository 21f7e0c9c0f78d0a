/*
 * Draws one planning entry in one of three forms: a linked tile, a short row with a status
 * tooltip, or the lines of a pop-up. The render method picks the form from the props, and the
 * forms share the helpers for name, city and hours. Missions and other entries part ways at nearly
 * every step: link, colors, icons and wording depend on isMission or on the entry's type. The
 * settings decide whether hours or a duration are told. The one thing remembered between renders
 * is the key of the entry last tapped.
 */
import SVGIcon from "bv-components/svg-icon";
import Tooltip from "bv-components/tooltip";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import type { MessageKey } from "language/text";
import { type MouseEvent, PureComponent } from "react";
import { Link } from "router/router";
import { isMission, recordKey, taskTypesOf } from "../store/event-records";
import type { EventParcel, EventRecord } from "../store/event-types";
import type { SettingsState } from "../store/settings-types";
import { createDurationLabel, getHours, getTimeDisplay, showCreateDurationLabel } from "./event-times";
import { nameOfIcon } from "./icon-names";
import { textTooltips } from "./status-tables";
import { hatching, noBreakSpace } from "./tile-parts";

interface EventItemProps {
  event: EventRecord;
  settings: Pick<
    SettingsState,
    "timeFormat" | "displayTimetableInformations" | "displayFirstDailyMove" | "agendaViewTime" | "canScanCodes"
  >;
  /** A link to the entry's own screen; without it, a short row that tells the entry's status when tapped. */
  clickable?: boolean;
  /**
   * Counts only while clickable is not set; with both, the linked tile is drawn.
   */
  popUp?: boolean;
  /** Whether the screen that opens may start the appointment. */
  canBeOpenned?: boolean;
  /** Where that screen's back button leads. */
  previousPath?: string;
  /**
   * May hold several items for one event; the last of them decides whether the scan link appears.
   */
  eventParcels?: readonly Pick<EventParcel, "eventId" | "count">[];
}

/**
 * Statuses not listed here get the plain calendar icon in statusIcon.
 */
const missionIcons: Partial<Record<string, IconName>> = {
  REFUSED: "calendar_remove",
  ACCEPTED: "calendar_check",
  STARTED: "play",
  FINISHED: "check",
  CANCELLED: "undo",
  PAUSED: "pause",
  RESUMED: "play",
};

/**
 * ROUTE is absent because such an entry brings its own label, which entryName uses instead.
 */
const entryNames: Partial<Record<string, MessageKey>> = {
  BREAK: "appli.apptBreak",
  REST: "appli.apptRest",
  UNAVAILABILITY: "appli.apptUnavailability",
};

/**
 * A mission is addressed by its record key, any other entry by its plain id, so the two routes
 * expect different kinds of value.
 */
const linkTo = (event: EventRecord) =>
  isMission(event) ? `/eventNewPage/${recordKey(event)}` : `/unavailability/${event.id}`;

/**
 * The customer's name is shown untranslated and wins for every type. Without it, a route's label
 * or the name from the table serves as message id.
 */
const entryName = ({ customerName, type, label }: EventRecord) =>
  customerName || <Message id={type === "ROUTE" ? label : entryNames[type]} />;

/**
 * The no-break space keeps the line's height when there is no city, so that rows with and without
 * one line up.
 */
const cityOf = ({ location }: EventRecord) => location?.city || noBreakSpace;

/**
 * Gives an empty string when there are no task types, and the tile then leaves out the whole
 * paragraph.
 */
const createTasksLabel = (event: EventRecord) =>
  taskTypesOf(event)
    .map(({ taskTypeName }) => taskTypeName)
    .join("; ");

/**
 * A mission's bar has the color that came with its record; the grey hatching marks everything that
 * is not a mission.
 */
const getColorStyle = (event: EventRecord) =>
  isMission(event)
    ? { background: event.colorStatus, border: `1px solid ${event.colorStatus}` }
    : { background: hatching("#CCCCCC") };

/** The hours of a rest take their room and are not told. */
const hoursStyle = ({ type }: EventRecord) => ({ color: type === "REST" ? "transparent" : "black" });

function statusIcon(event: EventRecord): IconName {
  if (isMission(event)) return missionIcons[event.status ?? ""] ?? "calendar";
  return event.type === "ROUTE" ? "car" : "cancel";
}

/**
 * Last is tested before first, so an entry that is both gets the red flag. One that is neither
 * gets the orange flag for a slot that goes on.
 */
function flagColor({ first, last }: EventRecord) {
  if (last) return "#FF0000";
  return first ? "#038209" : "#ffba4a";
}

/** One entry of the worker's planning. */
export class EventItem extends PureComponent<EventItemProps> {
  /**
   * A plain field and not state, since a tap changes nothing that is drawn and needs no new
   * render.
   */
  private opened?: string;

  /** A double tap opens an entry once. */
  private readonly onClickItem = (click: MouseEvent) => {
    // The first tap stores the key and goes through; a second tap on the same entry finds it and
    // has its default action prevented. Comparing keys and not a mere flag matters when this
    // component is given another event: the new key differs, so its first tap works. The stored
    // key lasts as long as the component stays mounted.
    const key = recordKey(this.props.event);
    if (this.opened === key) click.preventDefault();
    this.opened = key;
  };

  /**
   * Needs the scan setting, a mission and a count above zero in the last matching item: counts of
   * 3 and then 0 for the same event give false. The filter makes a new array, so pop leaves the
   * prop untouched.
   */
  private hasParcels() {
    const { event, settings, eventParcels = [] } = this.props;
    const last = eventParcels.filter(({ eventId }) => eventId === event.id).pop();
    return settings.canScanCodes && isMission(event) && Boolean(last?.count);
  }

  /**
   * Missions alone carry these marks: a flag when the entry belongs to a slot, a link sign when it
   * has a linked event type.
   */
  private renderIcons() {
    const { event } = this.props;
    if (!isMission(event)) return null;
    return (
      <span className="event-icons">
        {event.slotId && <SVGIcon raw name="flag" size={28} color={flagColor(event)} />}
        {event.linkedEventType && <SVGIcon raw name="link" size={28} color="#808080" />}
      </span>
    );
  }

  private renderHours() {
    const { event, settings } = this.props;
    // Only an explicit false hides the hours; an undefined setting shows them. The duration then
    // stands alone, in its short form.
    if (settings.displayTimetableInformations === false) return showCreateDurationLabel(event.start, event.end);
    // The view name is compared without regard to case, and a missing one counts as not scheduled,
    // so the duration is added then.
    const hasDuration = isMission(event) && settings.agendaViewTime?.toUpperCase() !== "SCHEDULED";
    return (
      <>
        {getTimeDisplay(event, settings)} {hasDuration && createDurationLabel(event.start, event.end)}
      </>
    );
  }

  /**
   * The scan link stands beside the main link and not inside it, because HTML doesn't allow one
   * anchor within another. The route state carries canStartEvent and backToPath to the screen that
   * opens.
   */
  private getClickableEventItem() {
    const { event, canBeOpenned, previousPath } = this.props;
    const tasks = createTasksLabel(event);
    return (
      <li className="event-tile">
        <div id="vlm-color-line" className="vlm-dimension-line-mobile" style={getColorStyle(event)}>
          {noBreakSpace}
        </div>
        <Link
          to={{ pathname: linkTo(event), state: { canStartEvent: canBeOpenned, backToPath: previousPath } }}
          className="event-link-text event-contrast remove-ui-btn ui-link"
          onClick={this.onClickItem}
        >
          <div className="event-li-svg">
            <p className="event-link-text-hours event-contrast-bold" style={hoursStyle(event)}>
              {this.renderIcons()}
              {this.renderHours()}
            </p>
            <p className="event-link-text-details event-contrast event-customer">
              <SVGIcon raw name="chevron_right" size={30} color="#000000" className="event-chevron" />
              {entryName(event)}
            </p>
            {tasks && <p className="event-link-text-details event-contrast list-content">{tasks}</p>}
            <p className="event-link-text-details event-contrast list-content">{cityOf(event)}</p>
          </div>
        </Link>
        {this.hasParcels() && (
          <Link to="/scans/Fulfillment" aria-label={nameOfIcon("barcode_scan")} className="event-scan-link">
            <SVGIcon raw name="barcode_scan" size={28} color="#000000" />
          </Link>
        )}
      </li>
    );
  }

  private getNonClickableEventItem() {
    const { event, settings } = this.props;
    const [start, end] = getHours(event.start, event.end, settings.timeFormat);
    const hasHours = settings.displayTimetableInformations !== false;
    // Entries other than missions are looked up by their type, so textTooltips is asked for
    // statuses and types alike.
    const status = isMission(event) ? event.status : event.type;
    const tooltip = (
      <>
        <Message id={textTooltips[status ?? ""]} />{" "}
      </>
    );
    // The start stands above the end. With hours hidden, the short duration takes the start's
    // place and the end is left out. A rest keeps both texts in transparent color, so its row is
    // laid out like the others.
    return (
      <Tooltip position="top center" openOnClick info content={tooltip}>
        <li className="home-li-planning-event">
          <span
            className={hasHours ? "home-event-link-text-hours-max" : "home-event-link-text-duration"}
            style={hoursStyle(event)}
          >
            {hasHours ? start : showCreateDurationLabel(event.start, event.end)}
          </span>
          <span className="home-event-link-text-details">{entryName(event)}</span>
          <br />
          {hasHours && (
            <span
              className="home-event-link-text-hours-min"
              style={event.type === "REST" ? hoursStyle(event) : { color: "#858585" }}
            >
              {end}
            </span>
          )}
          <span className="home-event-link-text-details-address">{cityOf(event)}</span>
          <div className="home-line-icon" style={{ background: isMission(event) ? event.colorStatus : "#999999" }}>
            <SVGIcon raw name={statusIcon(event)} size={25} color="#FFFFFF" className="menu-svg-icon-list" />
          </div>
        </li>
      </Tooltip>
    );
  }

  /**
   * Uses getTimeDisplay directly, so the setting that hides hours in the other two forms has no
   * effect here.
   */
  private getPopupItem() {
    const { event, settings } = this.props;
    return (
      <>
        <p className="home-li-nextEvent-popUp-customer">{entryName(event)}</p>
        <p className="home-li-nextEvent-popUp-location">{cityOf(event)}</p>
        <p className="home-li-nextEvent-popUp-time">{getTimeDisplay(event, settings)}</p>
      </>
    );
  }

  /**
   * The order matters: the pop-up is chosen before routes are dropped, so a route still shows
   * there when displayFirstDailyMove is false. In the other two forms it then draws nothing.
   */
  override render() {
    const { event, settings, clickable, popUp } = this.props;
    if (popUp && !clickable) return this.getPopupItem();
    if (event.type === "ROUTE" && settings.displayFirstDailyMove === false) return null;
    return clickable ? this.getClickableEventItem() : this.getNonClickableEventItem();
  }
}
