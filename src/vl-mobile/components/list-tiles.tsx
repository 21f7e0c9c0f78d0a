/*
 * Draws the rows of several lists: sites or leads, unavailabilities and working days. Each row is
 * a list item whose whole content is one link, with `preventDoubleClick` as its click handler. The
 * rows keep no state and show what their props say. Days are written by one shared function, so
 * unavailabilities and working days look alike.
 */
import { formatDateValue } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import { PureComponent, type ReactNode } from "react";
import { Link } from "router/router";
import type { EventRecord } from "../store/event-types";
import type { WorkDay, WorkInterval } from "../store/hours-types";
import { clockText, intervalsOf } from "../store/work-days";
import { noBreakSpace, preventDoubleClick, SearchedText } from "./tile-parts";

/**
 * Chosen once, when the module is loaded, so the language has to be settled before that. French
 * puts the day before the month; every other language gets the month first.
 */
const longDatePattern = usedStrings.language === "fr" ? "%EEE %dd %MMM %yyyy" : "%EEE, %MMM %dd %yyyy";

/**
 * Unlike the pattern, `usedStrings` is read at every call.
 */
const writeDay = (value: unknown) => formatDateValue(value, longDatePattern, usedStrings);

interface ListItemProps {
  /** "site/" or "lead/". */
  path?: string;
  /**
   * Appended to `path` as it is, so `path` has to bring its own slash: "site/" and "12" make
   * "/site/12".
   */
  keyLink?: string;
  keyFirst?: string;
  keySecond?: ReactNode;
  keyTrird?: ReactNode;
  keyFourth?: ReactNode;
  /** The list's search text, which the first line is searched for. */
  filterText?: string;
}

/** A site or a lead. */
export class ListItem extends PureComponent<ListItemProps> {
  override render() {
    // `path` and `keyLink` have no default, and leaving one out would put the word "undefined"
    // into the address. The first line falls back to an empty text. A missing second line loses
    // its paragraph, whereas the third and fourth keep theirs even when empty.
    const { path, keyLink, keyFirst = "", keySecond, keyTrird, keyFourth, filterText } = this.props;
    return (
      <li>
        <Link to={`/${path}${keyLink}`} onClick={preventDoubleClick}>
          <div className="site-li">
            <p className="list-paragraph-line-up">
              <SearchedText text={keyFirst} search={filterText} />
            </p>
            {keySecond && <p className="list-paragraph-line-down">{keySecond}</p>}
            <p className="list-paragraph-line-down">{keyTrird}</p>
            <p className="list-paragraph-line-down">{keyFourth}</p>
          </div>
        </Link>
      </li>
    );
  }
}

/**
 * Only these three fields are needed, so a row can be drawn from less than a full event record.
 */
type Unavailability = Pick<EventRecord, "id" | "start" | "unavailabilityStatus">;

export class UnavailabilityItem extends PureComponent<{ unavailability: Unavailability }> {
  override render() {
    // The status is used solely as the end of a class name. The circle contains nothing but a
    // no-break space, so its look depends on the style sheet having a class for that status.
    const { id, start, unavailabilityStatus } = this.props.unavailability;
    return (
      <li className="marker-allStatus">
        <Link to={`/unavailability/${id}`} onClick={preventDoubleClick}>
          <div className="unavailability-li">
            <span className={`unavailability-statut-circle unavailability-${unavailabilityStatus}`}>
              {noBreakSpace}
            </span>
            <span className="unavailability-link-text">{writeDay(start)}</span>
          </div>
        </Link>
      </li>
    );
  }
}

/**
 * Both ends go through `clockText`, joined by a spaced hyphen.
 */
const writeInterval = ({ start, end }: WorkInterval) => `${clockText(start)} - ${clockText(end)}`;

/** A declared working day: its morning and its afternoon. */
export class HourItem extends PureComponent<{ hour: WorkDay }> {
  override render() {
    const { id, startDate } = this.props.hour;
    // A day without intervals leaves the times empty but keeps its link. The first interval is
    // drawn whenever there is one, and the second, on a line of its own, when there are exactly
    // two.
    const intervals = intervalsOf(this.props.hour);
    return (
      <li className="hoursPage-li">
        <Link to={`/hour/${id}`} className="hoursPage-link-text transparent-li" onClick={preventDoubleClick}>
          <span>{writeDay(startDate)}</span>
          <span className="hoursPage-intervals">
            {intervals.length > 0 && writeInterval(intervals[0])}
            {intervals.length === 2 && (
              <>
                <br />
                {writeInterval(intervals[1])}
              </>
            )}
          </span>
        </Link>
      </li>
    );
  }
}
