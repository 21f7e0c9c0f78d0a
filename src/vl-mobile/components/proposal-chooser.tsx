/*
 * Turns appointments found around a worker, or proposals from an optimization, into radio choices
 * with a few lines of text each. The group maps whichever list it gets to pairs of id and text,
 * with one describing function for each kind of record. The chosen id lives in the group's own
 * state, and the owner learns of it through `onChange`. Date and time texts share one pattern for
 * the day and the `timeFormat` setting for the hour.
 */
import { readDateValue } from "bv-react-utils/date-value";
import { formatDateValue, Message } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import { PureComponent, type ReactNode } from "react";
import { streetOf } from "../store/event-records";
import type { CandidateEvent } from "../store/home-types";
import type { Measure, OptimizationSolution } from "../store/scheduling-types";
import { writeDay } from "./dates";
import { tileTimePattern } from "./event-times";
import { CheckboxRadio } from "./form-choices";
import { MailAddress } from "./mail-address";

type ChoiceId = string | number;

interface CheckboxRadioGroupProps {
  name?: string;
  /** Appointments around the worker; they go before proposals. */
  choicesEvents?: readonly CandidateEvent[];
  choicesSolutions?: readonly OptimizationSolution[];
  timeFormat?: string;
  className?: string;
  // biome-ignore lint/suspicious/noExplicitAny: an appointment's id is a text, a proposal's a number
  onChange: (id: any) => void;
}

const write = (value: unknown, pattern: string) => formatDateValue(value, pattern, usedStrings);

const dayPattern = "%MM/%dd/%yyyy";

/**
 * A start at exactly 00:00 counts as a day without a time: 08:30 gives "day - time", midnight the
 * day alone. A start that yields no date also skips the time.
 */
function startOf({ start }: CandidateEvent, timeFormat?: string): string {
  const date = readDateValue(start);
  const hasTime = date && (date.getHours() || date.getMinutes());
  const day = writeDay(start, dayPattern);
  return hasTime ? `${day} - ${write(start, tileTimePattern(timeFormat))}` : day;
}

function describeCandidate(candidate: CandidateEvent, timeFormat?: string): ReactNode {
  // The defaults cover a missing location or contact, but not null, which would throw where the
  // fields are read below.
  const { location = {}, contact = {}, searchedLocationTime: seconds, searchedLocationDistance: metres } = candidate;
  const lines = [
    startOf(candidate, timeFormat),
    streetOf(location),
    [location.postCode, location.city].filter(Boolean).join(" "),
    [contact.firstName, contact.lastName].filter(Boolean).join(" "),
    contact.phone,
    contact.email,
  ];
  // A zero or missing measure gives null instead of a line, so no bare 0 appears. 125 seconds read
  // "2 min 5 sec"; fractions of a second are cut off.
  return (
    <>
      <MailAddress>{lines.filter(Boolean).join("\n")}</MailAddress>
      {seconds ? (
        <div>
          <Message id="colleague.time" /> {Math.floor(seconds / 60)} min {Math.floor(seconds % 60)} sec
        </div>
      ) : null}
      {metres ? (
        <div>
          <Message id="colleague.distance" /> {metres} m
        </div>
      ) : null}
    </>
  );
}

/**
 * Tests for undefined, not for falsiness, so a value of 0 is still written, as "0 km". A missing
 * measure gives an empty text, which the caller filters out.
 */
const measureText = ({ value, unit }: Measure = {}) =>
  value === undefined ? "" : [value, unit].filter((part) => part !== undefined).join(" ");

function describeSolution(solution: OptimizationSolution, timeFormat?: string): ReactNode {
  const { startDateTime, endDateTime, moveDistanceAdded, moveTimeAdded } = solution;
  const [start, end] = [startDateTime, endDateTime].map((value) => write(value, tileTimePattern(timeFormat)));
  // With 3 km added and no added time, the last line is "3 km" without a dangling dash; with
  // neither, the line is dropped.
  return [
    writeDay(startDateTime, dayPattern),
    `${start} - ${end}`,
    [moveDistanceAdded, moveTimeAdded].map(measureText).filter(Boolean).join(" - "),
  ]
    .filter(Boolean)
    .join("\n");
}

/** One appointment, or one proposal, to choose. */
export class CheckboxRadioGroup extends PureComponent<CheckboxRadioGroupProps, { checkedValue: ChoiceId }> {
  /**
   * Stays as it is when the lists change: an id that has left the list simply checks nothing.
   */
  override state = { checkedValue: "" };

  private handleChange(checkedValue: ChoiceId) {
    this.setState({ checkedValue });
    this.props.onChange(checkedValue);
  }

  /**
   * Appointments win as soon as their list is given, even an empty one. The result is undefined
   * when neither list is given, and that, not an empty list, brings up the fallback sentence in
   * `render`.
   */
  private getChoices(): { id: ChoiceId; text: ReactNode }[] | undefined {
    const { choicesEvents, choicesSolutions, timeFormat } = this.props;
    if (choicesEvents)
      return choicesEvents.map((candidate) => ({ id: candidate.id, text: describeCandidate(candidate, timeFormat) }));
    return choicesSolutions?.map((solution) => ({
      id: solution.optimizationSolutionId,
      text: describeSolution(solution, timeFormat),
    }));
  }

  override render() {
    const { name, className } = this.props;
    // The input gets the id as text, but the comparison and `handleChange` use the id itself, so a
    // proposal's number reaches the owner as a number.
    return (
      <div className={className}>
        {this.getChoices()?.map(({ id, text }) => (
          <CheckboxRadio
            key={id}
            name={name}
            value={String(id)}
            checked={id === this.state.checkedValue}
            onChange={() => this.handleChange(id)}
          >
            <div className="proposal">{text}</div>
          </CheckboxRadio>
        )) ?? <p>Aucune proposition</p>}
      </div>
    );
  }
}
