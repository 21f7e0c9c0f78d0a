/*
 * Lets the worker choose a first and a last day, by calendar or by stepping a count of days from
 * today. The component's own state holds the two dates; pick and step change that state, and the
 * lifecycle methods then copy the dates into the optimised forms through write. Data flows one
 * way: the dates are not read back from the store. getRange supplies both the dates at the start
 * and the limits for the popups, and is worked out anew at each render, while dates already chosen
 * stay as they are.
 */
import { readDateValue } from "bv-react-utils/date-value";
import { Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { changeForm, loadForm } from "form-model/form-actions";
import { PureComponent } from "react";
import { connect } from "react-redux";
import {
  InputDecreIncrement,
  InputDecreIncrementReplan,
  PopupDate,
  PopupDateReplan,
  PopupDelay,
} from "../components/popup-components";
import type { DateValue } from "../store/settings-types";
import type { Dispatch, RootState } from "../store/state";
import { dayOfDemo } from "../store/today";
import { requestForms } from "./request-forms";

const models = Object.values(requestForms).map(({ optimised }) => optimised.model);

/**
 * The copy matters, since setDate changes its object and the dates passed in are held in state.
 * setDate also carries over month ends: 31 March plus 1 gives 1 April.
 */
function addDays(date: Date, days: number): Date {
  const later = new Date(date);
  later.setDate(later.getDate() + days);
  return later;
}

/**
 * The local calendar day is taken as midnight UTC, so the time of day drops out and a day of 23 or
 * 25 hours still counts as one. 10 March 14:07 and 11 March 00:30 are exactly 1 apart.
 */
const dayNumber = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;

interface TimeFrameProps {
  /** A message key. */
  label?: string;
  hasDateError?: boolean;
  /** The days between which an appointment may be moved. */
  earliestDate?: DateValue;
  latestDate?: DateValue;
  demoDate?: DateValue;
  dispatch: Dispatch;
}

type End = "startDate" | "endDate";

interface TimeFrameState {
  startDate: Date;
  endDate: Date;
  isOpenDelay: boolean;
}

/**
 * The days between which the server may place an appointment, as dates and as numbers of days from today. The range is
 * that of all optimised forms at once.
 */
export class TimeFrameField extends PureComponent<TimeFrameProps, TimeFrameState> {
  /** An open form keeps its day past midnight, as it keeps the chosen days. */
  private readonly today = readDateValue(this.props.demoDate) ?? new Date();
  /**
   * Field order counts here: getRange reads today, and the state below reads this range.
   */
  private readonly firstRange = this.getRange();
  override state: TimeFrameState = {
    startDate: this.firstRange.start,
    endDate: this.firstRange.end,
    isOpenDelay: false,
  };

  /**
   * The forms get their dates at mount, so a request sent without touching the field still carries
   * a range.
   */
  override componentDidMount() {
    this.write(loadForm, ["startDate", "endDate"]);
  }

  /**
   * Just the ends that differ from the previous state are written. Opening or closing the counters
   * changes neither date, so the list is empty and nothing is dispatched.
   */
  override componentDidUpdate(_: TimeFrameProps, state: TimeFrameState) {
    this.write(
      changeForm,
      (["startDate", "endDate"] as const).filter((end) => this.state[end] !== state[end]),
    );
  }

  private write(action: typeof changeForm, ends: readonly End[]) {
    for (const model of models) for (const end of ends) this.props.dispatch(action([model, end], this.state[end]));
  }

  /** The range at first, and the days that the calendars offer. */
  private getRange() {
    const [earliest, latest] = [readDateValue(this.props.earliestDate), readDateValue(this.props.latestDate)];
    const usualStart = addDays(this.today, 1);
    const usualEnd = addDays(usualStart, 15);
    // The comparison includes the time of day. With today at 10 March 14:07 the usual start is 11
    // March 14:07; an earliest date of 11 March 08:00 is not late, and the start stays on the same
    // day.
    const isLate = earliest !== undefined && usualStart <= earliest;
    return { isLate, start: isLate ? earliest : usualStart, end: latest ?? usualEnd, latest };
  }

  /**
   * Today gives 0 and a past day a negative number.
   */
  private daysUntil(date: Date) {
    return dayNumber(date) - dayNumber(this.today);
  }

  /**
   * The computed key has the type of either end, which TypeScript does not accept as a partial
   * state, hence the cast. This field must stand above pickStart and pickEnd, which call it while
   * the instance is being built.
   */
  private readonly pick = (end: End) => (day: Date) => this.setState({ [end]: day } as Pick<TimeFrameState, End>);
  private readonly pickStart = this.pick("startDate");
  private readonly pickEnd = this.pick("endDate");

  /**
   * The date is read at the click, so a handler drawn earlier still steps from the current day.
   */
  private readonly step = (end: End, days: number) => () => this.pick(end)(addDays(this.state[end], days));

  private readonly openCounters = () => this.setState({ isOpenDelay: true });
  private readonly closeCounters = () => this.setState({ isOpenDelay: false });

  private renderCounters() {
    const { start, end } = this.getRange();
    const counters = {
      inputFrom: this.daysUntil(this.state.startDate),
      inputTo: this.daysUntil(this.state.endDate),
      onStartDecrement: this.step("startDate", -1),
      onStartIncrement: this.step("startDate", 1),
      onEndDecrement: this.step("endDate", -1),
      onEndIncrement: this.step("endDate", 1),
    };
    // A latest date selects the variant that also gets the initial days as its limits; for a range
    // of 19 to 20 March seen from the 10th these are 9 and 10.
    if (!this.props.latestDate) return <InputDecreIncrement {...counters} />;
    return (
      <InputDecreIncrementReplan {...counters} fromInitial={this.daysUntil(start)} toInitial={this.daysUntil(end)} />
    );
  }

  private renderEnd(end: End, label: string) {
    const { isLate, latest, ...range } = this.getRange();
    const isStart = end === "startDate";
    // A range with both ends given is bounded on both sides.
    const isBounded = isStart ? isLate : latest !== undefined;
    // With a late start, last is the end of the range even if no latest date was given; otherwise
    // it is the latest date, or undefined for an open calendar.
    const [first, last] = [range.start, isLate ? range.end : latest];
    // Each calendar is limited by the opposite end: the start by last, the end by first. The end
    // has no limit unless a latest date is given.
    const bounds = isStart
      ? { defaultDate: first, limit: last }
      : { defaultDate: range.end, limit: isBounded ? first : undefined };
    return (
      <div className="day-range-end">
        <label>
          <Message id={label} />
          <input type="text" readOnly value={this.daysUntil(this.state[end])} onClick={this.openCounters} />
        </label>
        <Control
          path={["scheduleOptimForm", end]}
          component={isBounded ? PopupDateReplan : PopupDate}
          label="appli.textDays"
          date={this.state[end]}
          {...(isBounded && { isInitial: isStart })}
          {...bounds}
          onDateChange={isStart ? this.pickStart : this.pickEnd}
          errorStyleClass={this.props.hasDateError ? "error-form-field" : undefined}
        />
      </div>
    );
  }

  override render() {
    const { label } = this.props;
    return (
      <div className="day-range">
        {label && <Message id={label} className="label-input-field" />}
        {this.renderEnd("startDate", "appli.textFrom")}
        {this.renderEnd("endDate", "appli.textTo")}
        <PopupDelay label="site.newOptimApptDelay" isOpen={this.state.isOpenDelay} onPopUpClose={this.closeCounters}>
          {this.renderCounters()}
        </PopupDelay>
      </div>
    );
  }
}

export const ReduxTimeFrameField = connect(({ settings }: RootState) => ({ demoDate: dayOfDemo(settings) }))(
  TimeFrameField,
);
