/*
 * Draws one month as a grid of weeks and lets the user pick a day or move between months by
 * buttons, lists and keys. The month on view and the picked day live in the state; most moves go
 * through moveTo, which tells the owner about the month before it stores it. A click on a day goes
 * through select instead and leaves the month as it is. The calendar functions supply the dates,
 * and small function components draw the header lists, the day names and the days.
 */
import Loader from "bv-components/base/loader";
import { SVGIcon } from "bv-components/svg-icon";
import { isDate } from "bv-react-utils/date-value";
import { I18n, type StringTable } from "bv-react-utils/intl";
import clsx, { type ClassValue } from "clsx";
import { chevron_left, chevron_right } from "icons/bv-base";
import { intlBase } from "locales/intl-base";
import { type KeyboardEvent, type MouseEvent, PureComponent } from "react";
import {
  getFirstDayOfMonth,
  getISOWeekNumber,
  getUSWeekNumber,
  incrementDate,
  incrementMonths,
  isSameDay,
  isSameMonth,
  weekPlaces,
  weeksOfMonth,
} from "./calendar";

interface DatePickerProps {
  selected?: Date;
  onSelect?: (day: Date) => void;
  /**
   * Without this function every day can be picked.
   */
  isDateAllowed?: (day: Date) => boolean;
  customClsFn?: (day: Date) => ClassValue;
  currentDate?: Date;
  showDate?: Date;
  weekStart?: number;
  showWeekNumbers?: boolean;
  /**
   * "us" in any letter case numbers weeks the US way; any other text, or none, means ISO.
   */
  weekNumbering?: string;
  onModifyMonthOrYear?: (firstDayOfMonth: Date) => void;
  isLoading?: boolean;
  /** The text "true" shows the Today button. */
  showToday?: string;
  strings?: StringTable;
}

interface DatePickerState {
  /**
   * Must be the first of a month: weeksOfMonth counts back from it to the start of the week.
   */
  firstDayOfMonth: Date;
  selected?: Date;
}

interface Names {
  months: string[];
  abbrDays: string[];
  weekStart: number;
}

/**
 * Indexed by keyCode: Page Up and Page Down move a month, End and Home a year, the arrows a day or
 * a week.
 */
const keyMoves: Record<number, (picker: DatePicker) => void> = {
  33: (picker) => picker.incrementMonth(-1),
  34: (picker) => picker.incrementMonth(1),
  35: (picker) => picker.incrementMonth(12),
  36: (picker) => picker.incrementMonth(-12),
  37: (picker) => picker.incrementDay(-1),
  38: (picker) => picker.incrementDay(-7),
  39: (picker) => picker.incrementDay(1),
  40: (picker) => picker.incrementDay(7),
};

export default class DatePicker extends PureComponent<DatePickerProps, DatePickerState> {
  /**
   * Filled by the first render and kept from then on, so the texts are split once and not at each
   * drawing.
   */
  private names?: Names;
  private readonly currentDate = this.props.currentDate;

  /**
   * The first valid date of the three decides the month, and today does if there is none. The
   * props are read here once, so a later showDate prop does not move the view; the method of that
   * name does.
   */
  override state: DatePickerState = {
    firstDayOfMonth: getFirstDayOfMonth(
      [this.props.showDate, this.props.selected, this.props.currentDate].find(isDate) ?? new Date(),
    ),
    selected: isDate(this.props.selected) ? this.props.selected : undefined,
  };

  /**
   * Changes the month without calling onModifyMonthOrYear, unlike moveTo.
   */
  showDate(date: Date) {
    this.setState({ firstDayOfMonth: getFirstDayOfMonth(date) });
  }

  /**
   * The month and day texts are lists parted by "|". Months must begin with January and days with
   * Sunday, because getMonth and getDay style numbers index them.
   */
  initNames(intl: I18n): Names {
    const text = (key: string, defaultText: string) => intl.getString(key, defaultText, this.props.strings, intlBase);
    return {
      months: text("date.months", "").split("|"),
      abbrDays: text("date.abbrDays", "").split("|"),
      weekStart: Number.parseInt(text("date.weekStart", "0"), 10),
    };
  }

  override render() {
    return <I18n>{(intl) => this.renderCalendar(intl)}</I18n>;
  }

  private renderCalendar(intl: I18n) {
    const { isLoading, showToday, showWeekNumbers, strings } = this.props;
    const names = (this.names ??= this.initNames(intl));
    const weekStart = this.props.weekStart ?? names.weekStart;
    // Counts from 0, so the button labels wrap round the year: for January the previous one is (0
    // + 11) % 12 = 11, December.
    const month = this.state.firstDayOfMonth.getMonth();
    return (
      <div className={clsx("ui date-picker", showWeekNumbers && "week")} tabIndex={0} onKeyDown={this.handleKey}>
        <div className="ui inverted background header">
          <button
            type="button"
            className="move previous"
            aria-label={names.months[(month + 11) % 12]}
            onClick={this.previous}
          >
            <SVGIcon raw paths={chevron_left} />
          </button>
          <MonthYear
            months={names.months}
            firstDayOfMonth={this.state.firstDayOfMonth}
            onMonth={this.chooseMonth}
            onYear={this.chooseYear}
          />
          {isLoading && <Loader simple size="mini" style={{ top: "0.2em", marginRight: 5 }} />}
          <button type="button" className="move next" aria-label={names.months[(month + 1) % 12]} onClick={this.next}>
            <SVGIcon raw paths={chevron_right} />
          </button>
        </div>
        <DayNames abbrDays={names.abbrDays} weekStart={weekStart} showWeekNumbers={showWeekNumbers} />
        {this.renderWeeks(weekStart)}
        {showToday === "true" ? (
          <button type="button" className="ui basic small button" onClick={this.setToday}>
            {intl.getString("button.today", "", strings, intlBase)}
          </button>
        ) : (
          <br />
        )}
      </div>
    );
  }

  /**
   * Starting from the first of the month keeps incrementMonths from carrying over, as every month
   * has a day 1.
   */
  previous = () => this.moveTo(incrementMonths(this.state.firstDayOfMonth, -1));

  next = () => this.moveTo(incrementMonths(this.state.firstDayOfMonth, 1));

  /**
   * The owner hears of the pick first. A day of a neighbouring month gets selected too, but the
   * view stays on the current month.
   */
  select = (day: Date) => {
    this.props.onSelect?.(day);
    this.setState({ selected: day });
  };

  setToday = (event: MouseEvent) => {
    event.preventDefault();
    // Brings the month of today into view and leaves the selected day alone.
    this.showDate(this.currentDate ?? new Date());
  };

  incrementDay(days: number) {
    const { selected } = this.state;
    // The arrow keys count from the selected day, so without one in the state they do nothing.
    if (!selected) return;
    const day = incrementDate(selected, days);
    // The view follows the day: one step on from 31 January shows February. The owner's callback
    // runs even if the month stays the same.
    this.moveTo(getFirstDayOfMonth(day), day);
  }

  incrementMonth(months: number) {
    const { firstDayOfMonth, selected } = this.state;
    // The view and the selected day move together, and as with the arrows nothing happens without
    // a selected day.
    if (selected) this.moveTo(incrementMonths(firstDayOfMonth, months), incrementMonths(selected, months));
  }

  chooseMonth = (month: number) => this.moveTo(new Date(this.state.firstDayOfMonth.getFullYear(), month, 1));

  chooseYear = (year: number) => this.moveTo(new Date(year, this.state.firstDayOfMonth.getMonth(), 1));

  handleKey = (event: KeyboardEvent) => {
    // Keys outside the table keep their normal effect; for the others preventDefault stops the
    // page from scrolling.
    const move = keyMoves[event.keyCode];
    if (!move) return;
    event.preventDefault();
    move(this);
  };

  /**
   * Callers that change just the month leave out the second argument, and the selected day stays.
   */
  private moveTo(firstDayOfMonth: Date, selected = this.state.selected) {
    this.props.onModifyMonthOrYear?.(firstDayOfMonth);
    this.setState({ firstDayOfMonth, selected });
  }

  renderWeeks(weekStart: number) {
    // Without the prop, today is worked out anew at each drawing, so the mark is right after
    // midnight once something redraws.
    const { currentDate = new Date(), customClsFn, isDateAllowed, showWeekNumbers, weekNumbering } = this.props;
    // The prop counts as long as the state holds no day; after a pick the state wins.
    const { firstDayOfMonth, selected = this.props.selected } = this.state;
    const getWeekNumber = weekNumbering?.toLowerCase() === "us" ? getUSWeekNumber : getISOWeekNumber;
    return weeksOfMonth(firstDayOfMonth, weekStart).map((firstDay) => (
      <div className="week" key={firstDay.getTime()}>
        {showWeekNumbers && <div className="day week number">{getWeekNumber(firstDay)[1]}</div>}
        {weekPlaces.map((place) => {
          // Steps by calendar day from the start of the row, so a row may begin or end in a
          // neighbouring month.
          const day = incrementDate(firstDay, place);
          return (
            <Day
              key={place}
              day={day}
              onSelect={!isDateAllowed || isDateAllowed(day) ? this.select : undefined}
              className={clsx(
                isSameDay(day, currentDate) && "today",
                !isSameMonth(day, firstDayOfMonth) && "different-month",
                selected && isSameDay(day, selected) && "ui inverted background selected",
                customClsFn?.(day),
              )}
            />
          );
        })}
      </div>
    ));
  }
}

interface MonthYearProps {
  months: string[];
  firstDayOfMonth: Date;
  onMonth: (month: number) => void;
  onYear: (year: number) => void;
}

function MonthYear({ months, firstDayOfMonth, onMonth, onYear }: MonthYearProps) {
  // The year list offers five years to either side and is centred anew after each choice: 2026
  // gives 2021 to 2031.
  const year = firstDayOfMonth.getFullYear();
  return (
    <>
      <select
        className="month selector"
        value={firstDayOfMonth.getMonth()}
        onChange={(event) => onMonth(Number.parseInt(event.target.value, 10))}
      >
        {months.map((name, month) => (
          <option key={name} value={month}>
            {name}
          </option>
        ))}
      </select>
      <select
        className="year selector"
        value={year}
        onChange={(event) => onYear(Number.parseInt(event.target.value, 10))}
      >
        {Array.from({ length: 11 }, (_, index) => year - 5 + index).map((choice) => (
          <option key={choice}>{choice}</option>
        ))}
      </select>
    </>
  );
}

interface DayNamesProps {
  abbrDays: string[];
  weekStart: number;
  showWeekNumbers?: boolean;
}

/**
 * With weekStart 1 the last column is (1 + 6) % 7 = 0, Sunday. The empty cell keeps the names in
 * line with the days when week numbers take up the first column.
 */
const DayNames = ({ abbrDays, weekStart, showWeekNumbers }: DayNamesProps) => (
  <div className="week names">
    {showWeekNumbers && <div className="day-name" />}
    {weekPlaces.map((place) => (
      <div className="day-name" key={place}>
        {abbrDays[(weekStart + place) % 7]}
      </div>
    ))}
  </div>
);

interface DayProps {
  day: Date;
  className: string;
  /** None: the day is not allowed. */
  onSelect?: (day: Date) => void;
}

/**
 * A missing onSelect both marks the day as not allowed and makes its click do nothing.
 */
const Day = ({ day, className, onSelect }: DayProps) => (
  <div className={clsx("day", !onSelect && "not-allowed", className)} onClick={() => onSelect?.(day)}>
    <span className="day-num">{day.getDate()}</span>
  </div>
);
