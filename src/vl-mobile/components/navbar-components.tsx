/*
 * Builds navigation bars and the notice of how old the downloaded planning is. `Navbar` draws the
 * list, and the item, link and submit components each put their content into a `Cell`, which alone
 * decides the width. The two refresh components differ only in markup: both take text and colour
 * from `readAge`, which turns two dates into an age in hours and looks that up in `levels`.
 */
import { readDateValue } from "bv-react-utils/date-value";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { MessageKey } from "language/text";
import { type CSSProperties, type MouseEvent, type MouseEventHandler, PureComponent, type ReactNode } from "react";
import { goBack } from "router/history";
import { Link } from "router/router";
import { dayOf, diffDays } from "../store/event-dates";
import type { DateValue } from "../store/settings-types";
import { SubmitButton } from "./buttons";
import { getFormattedDateTime } from "./dates";

interface CellProps {
  /** A CSS length; without it the cells share the bar. */
  width?: string;
  /** The cell's column: "a" to "d". */
  uiBlockType?: string;
  children?: ReactNode;
}

interface NavbarLinkProps extends CellProps {
  href?: string;
  /** Goes before `href`. */
  path?: string;
  id?: string;
  icon?: string;
  /**
   * Wrapped once more than usual: the CSS properties sit in an inner `style`, unlike those of
   * `NavbarSubmit`.
   */
  style?: { style?: CSSProperties };
  className?: string;
  type?: string;
  /** For a button that shows an icon only. */
  "aria-label"?: string;
  /** Leads one step back in the history, whatever else is given. */
  back?: boolean;
  onClick?: MouseEventHandler<HTMLAnchorElement>;
}

interface NavbarSubmitProps extends CellProps {
  id?: string;
  icon?: string;
  float?: "left" | "right";
  className?: string;
  style?: CSSProperties;
  onClick?: MouseEventHandler<HTMLButtonElement>;
}

/**
 * `currentNavClass` is only the ending of the grid class, so the default gives `ui-grid-b`.
 */
export class Navbar extends PureComponent<{ className?: string; currentNavClass?: string; children?: ReactNode }> {
  override render() {
    const { className, currentNavClass = "b", children } = this.props;
    return (
      <div className={className} data-role="navbar" role="navigation">
        <ul className={`ui-grid-${currentNavClass}`}>{children}</ul>
      </div>
    );
  }
}

/**
 * A cell with a width must also leave the flexible layout, or it would still grow or shrink with
 * its neighbours.
 */
function Cell({ width, uiBlockType, className, children }: CellProps & { className?: string }) {
  return (
    <li
      className={clsx(uiBlockType && `ui-block-${uiBlockType}`, className)}
      style={width ? { width, flex: "none" } : undefined}
    >
      {children}
    </li>
  );
}

export class NavbarItem extends PureComponent<CellProps> {
  override render() {
    return <Cell {...this.props} className="navbar-item" />;
  }
}

/**
 * Takes the whole props of a link or a button and reads just these two, so both look alike.
 */
const buttonClasses = ({ className, icon }: { className?: string; icon?: string }) =>
  clsx(className, icon && `icon-${icon}`, "ui-link ui-btn");

export class NavbarLink extends PureComponent<NavbarLinkProps> {
  /**
   * With `back` set, `onClick` is not called. The default is prevented so that the link does not
   * also navigate to its own address while the history steps back.
   */
  private readonly handleClick = (event: MouseEvent<HTMLAnchorElement>) => {
    const { back, onClick } = this.props;
    if (!back) return onClick?.(event);
    event.preventDefault();
    goBack();
  };

  /**
   * An empty `path` counts as not given, so `href` is used.
   */
  override render() {
    const { href, path, id, type, style, width, uiBlockType, children } = this.props;
    return (
      <Cell width={width} uiBlockType={uiBlockType}>
        <Link
          to={path || href}
          id={id}
          type={type}
          aria-label={this.props["aria-label"]}
          style={style?.style}
          className={buttonClasses(this.props)}
          onClick={this.handleClick}
        >
          {children}
        </Link>
      </Cell>
    );
  }
}

export class NavbarSubmit extends PureComponent<NavbarSubmitProps> {
  override render() {
    const { id, float, style, onClick, width, uiBlockType, children } = this.props;
    return (
      <Cell width={width} uiBlockType={uiBlockType}>
        <SubmitButton id={id} float={float} style={style} onClick={onClick} className={buttonClasses(this.props)}>
          {children}
        </SubmitButton>
      </Cell>
    );
  }
}

interface RefreshDateProps {
  /** Of the last planning download; empty before the first. */
  dateLastUpdate?: string | null;
  dateCurrent: DateValue;
  timeFormat?: string;
}

/** From so many whole hours on. Days are 24 hours here, whatever the calendar says. */
const levels: readonly { hours: number; text: MessageKey; color?: "red" | "orange"; namesDay?: boolean }[] = [
  { hours: 7 * 24, text: "task.lastRefreshLateWeek", color: "red" },
  { hours: 3 * 24, text: "task.lastRefreshLateDay", color: "red", namesDay: true },
  { hours: 2 * 24, text: "task.lastRefreshBeforeYesterday", color: "red" },
  { hours: 24, text: "task.lastRefreshYesterday", color: "red" },
  { hours: 2, text: "task.lastRefreshLateHour", color: "orange" },
  { hours: 0, text: "task.lastRefreshOnTime" },
];

/**
 * Returns an empty object when there was no download or a date cannot be read; the callers then
 * draw their element without text or colour. The order of `levels` matters, because the first one
 * reached wins: 3 days and 5 hours make 77, which misses 168 but reaches 72, so the text is
 * `task.lastRefreshLateDay` in red.
 */
function readAge({ dateLastUpdate, dateCurrent, timeFormat = "H_24" }: RefreshDateProps) {
  if (!dateLastUpdate || !readDateValue(dateLastUpdate) || !readDateValue(dateCurrent)) return {};
  const { days, hours } = diffDays(dateLastUpdate, dateCurrent);
  const level = levels.find((candidate) => days * 24 + hours >= candidate.hours);
  // Under a day old but from another calendar day. A download at 23:00 seen at 01:00 is 2 hours
  // old: the text says yesterday, while the colour stays the orange of its level.
  const isOfYesterday = !days && dayOf(dateLastUpdate) !== dayOf(dateCurrent);
  const { date, time, day } = getFormattedDateTime(dateLastUpdate, timeFormat);
  // The texts have a single slot for the date, so a level with `namesDay` puts the lower-cased day
  // there instead.
  return {
    colorClass: level?.color && `vlm-lastRefresh-${level.color}`,
    message: (
      <Message
        id={isOfYesterday ? "task.lastRefreshYesterday" : level?.text}
        values={{ infoRefresh: { time, date: level?.namesDay ? day.toLowerCase() : date } }}
      />
    ),
  };
}

/** How old the planning on the phone is. */
export class RefreshDate extends PureComponent<RefreshDateProps> {
  override render() {
    const { colorClass, message } = readAge(this.props);
    return (
      <span>
        <span id="label_lastRefresh" className={clsx("vlm-lastRefresh", colorClass)}>
          {" "}
          {message}{" "}
        </span>
      </span>
    );
  }
}

/**
 * Carries the same element id as `RefreshDate`, so one page should show only one of the two.
 */
export class RefreshDateHome extends PureComponent<RefreshDateProps> {
  override render() {
    const { colorClass, message } = readAge(this.props);
    return (
      <span>
        <div className={clsx("vlm-lastRefresh-home", colorClass)}>
          <span id="label_lastRefresh"> {message} </span>
        </div>
      </span>
    );
  }
}
