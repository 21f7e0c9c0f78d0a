/*
 * Lets the user pick an hour and then a minute on a round dial. Clock turns a press or a drag into
 * an offset from its center, onPoint turns the offset into a value in the state, and the release
 * leads from the hours to the minutes, or from the minutes to the submission if autoSubmit is set.
 * The owner gets no time before handleSubmit joins hour, minute and half of the day into a Date.
 * The components below TimePicker hold no state of their own; they draw what they are given and
 * report back through callbacks.
 */
import { isDate } from "bv-react-utils/date-value";
import { Drag } from "bv-react-utils/drag";
import { I18n, type StringTable } from "bv-react-utils/intl";
import { ESCAPE } from "bv-react-utils/keyboard";
import { twoDigits } from "bv-react-utils/patterns";
import clsx from "clsx";
import { Component, createRef, type MouseEvent, PureComponent, type TouchEvent } from "react";
import {
  createRound,
  DIAL_WIDTH,
  handRotation,
  hourAt,
  INNER_RING_MARGIN,
  ITEM_RADIUS,
  minuteAt,
  type Placement,
} from "./clock-dial";

const STEP_DELAY = 300;

type Meridiem = "AM" | "PM";

interface TimePickerProps {
  /**
   * Gives the starting hour and minute, and the date on which the chosen time is submitted.
   */
  time?: Date;
  /** 24, or any other value for 12 hours with AM and PM. */
  mode?: number;
  showHours?: boolean;
  onSubmit?: (time: Date) => void;
  onCancel?: () => void;
  /** A click outside the picker. */
  onBlur?: () => void;
  autoSubmit?: boolean;
  roundMinutes?: number;
  strings?: StringTable;
  className?: string;
}

interface TimePickerState {
  showHours: boolean;
  /**
   * As the dial shows it: 0 to 23 with mode 24, otherwise 1 to 12 together with ampm.
   */
  hour: number;
  minute: number;
  /**
   * Absent with mode 24. Its presence is what makes the submission and the drawing treat the hour
   * as one of a 12-hour clock.
   */
  ampm?: Meridiem;
}

function startState({ time = new Date(1899, 11, 31), mode, showHours = true }: TimePickerProps): TimePickerState {
  // The default above stands in for an undefined time only; another value that is no date starts
  // at 0:00.
  const [hours, minute] = isDate(time) ? [time.getHours(), time.getMinutes()] : [0, 0];
  if (mode === 24) return { showHours, hour: hours, minute };
  // The remainder is 0 at midnight and at noon, which a 12-hour clock shows as 12: 0 gives 12 AM,
  // 12 gives 12 PM and 13 gives 1 PM. A value that is no date shows as 12 PM.
  return { showHours, hour: hours % 12 || 12, minute, ampm: isDate(time) && hours < 12 ? "AM" : "PM" };
}

export default class TimePicker extends Component<TimePickerProps, TimePickerState> {
  private readonly root = createRef<HTMLDivElement>();
  private readonly cancel = this.props.onCancel;
  private nextStep?: ReturnType<typeof setTimeout>;

  /**
   * Read once, when the picker is created. A new time given later does not move the hand; it only
   * changes the date that handleSubmit starts from.
   */
  override state = startState(this.props);

  override componentDidMount() {
    // In the capture phase the click that opened the picker is already past the document, and a click on
    // something that goes away by it (an hour, once the minutes show) still finds its target in the picker.
    document.addEventListener("click", this.documentClick, true);
    document.addEventListener("keydown", this.onKeyDown);
  }

  override componentWillUnmount() {
    document.removeEventListener("click", this.documentClick, true);
    document.removeEventListener("keydown", this.onKeyDown);
    // A step still waiting would otherwise submit a time, or set the state, after the picker has
    // closed.
    clearTimeout(this.nextStep);
  }

  documentClick = (event: Event) => {
    if (!this.root.current?.contains(event.target as Node)) this.props.onBlur?.();
  };

  onKeyDown = (event: KeyboardEvent) => {
    if (event.keyCode === ESCAPE) this.props.onCancel?.();
  };

  handleSubmit = () => {
    const { hour, minute, ampm } = this.state;
    // A copy, because setHours changes the Date in place and the owner's own must stay as it is.
    // Without a valid time the chosen hour is set on today's date.
    const time = isDate(this.props.time) ? new Date(this.props.time) : new Date();
    // The 12 has to become 0 before the half of the day is added: 12 AM gives 0, 12 PM gives 12
    // and 9 PM gives 21. Without ampm the hour is already one of 24.
    time.setHours(ampm ? (hour % 12) + (ampm === "PM" ? 12 : 0) : hour, minute);
    this.props.onSubmit?.(time);
  };

  private readonly showHours = () => this.setState({ showHours: true });

  private readonly showMinutes = () => this.setState({ showHours: false });

  private readonly onRelease = () => {
    // On the minutes dial without autoSubmit there is no next step, and the picker waits for the
    // OK button.
    const step = this.state.showHours ? this.showMinutes : this.props.autoSubmit && this.handleSubmit;
    // The browser repeats a tap as a press of the mouse, whose release must not submit a second time.
    clearTimeout(this.nextStep);
    // The chosen value stays in view for the delay before the dial changes. handleSubmit reads the
    // state when it runs, so it sends what is chosen by then.
    if (step) this.nextStep = setTimeout(step, STEP_DELAY);
  };

  /**
   * The offset is in pixels from the center of the dial, positive to the right and downwards.
   */
  private readonly onPoint = (dx: number, dy: number) => {
    const { mode, roundMinutes } = this.props;
    // Without roundMinutes, or with 0, the step is a single minute.
    if (this.state.showHours) this.setState({ hour: hourAt(dx, dy, mode) });
    else this.setState({ minute: minuteAt(dx, dy, roundMinutes || 1) });
  };

  override render() {
    const { strings, className } = this.props;
    const { showHours, hour, minute, ampm } = this.state;
    // A choice of AM or PM also brings the hours dial back, since the hour on it belongs to that
    // half of the day. With mode 24 neither the choice nor the marker in the display is drawn.
    return (
      <div ref={this.root} className={clsx("mtp-wrapper mtp-events-set", className)}>
        <div className="mtp-display ui inverted background">
          <span className={clsx(showHours && "active")} onClick={this.showHours}>
            {hour}
          </span>
          :
          <span className={clsx(!showHours && "active")} onClick={this.showMinutes}>
            {twoDigits(minute)}
          </span>
          {ampm && <span className="mtp-display__meridiem">{strings?.[`date.${ampm}`] || ampm}</span>}
        </div>
        <div className="mtp-picker noselect">
          {ampm && (
            <Meridien
              strings={strings}
              chosen={ampm}
              onSelect={(choice) => this.setState({ ampm: choice, showHours: true })}
            />
          )}
          <Clock
            showHours={showHours}
            isDay={!ampm}
            value={showHours ? hour : minute}
            onPoint={this.onPoint}
            onRelease={this.onRelease}
          />
        </div>
        <Actions strings={strings} onCancel={this.cancel} onSubmit={this.handleSubmit} />
      </div>
    );
  }
}

interface MeridienProps {
  strings?: StringTable;
  chosen: Meridiem;
  onSelect: (choice: Meridiem) => void;
}

/**
 * The translated text is for display only. onSelect gets the plain "AM" or "PM", which is also the
 * fallback when no translation is found.
 */
const Meridien = ({ strings, chosen, onSelect }: MeridienProps) => (
  <I18n>
    {(intl) => (
      <div className="mtp-meridiem">
        {(["AM", "PM"] as const).map((choice) => (
          <span
            key={choice}
            className={clsx(choice === chosen && "mtp-clock--active ui inverted background")}
            onClick={() => onSelect(choice)}
          >
            {intl.getString(`date.${choice}`, choice, strings)}
          </span>
        ))}
      </div>
    )}
  </I18n>
);

interface ActionsProps {
  strings?: StringTable;
  onCancel?: () => void;
  onSubmit: () => void;
}

/**
 * The cancel handler is optional and is called without the click event, hence the function around
 * it.
 */
const Actions = ({ strings, onCancel, onSubmit }: ActionsProps) => (
  <I18n>
    {(intl) => (
      <div className="mtp-actions">
        <button type="button" className="mtp-actions__button" onClick={() => onCancel?.()}>
          {intl.getString("button.cancel", "Cancel", strings)}
        </button>
        <button type="button" className="mtp-actions__button" onClick={onSubmit}>
          {intl.getString("button.ok", "OK", strings)}
        </button>
      </div>
    )}
  </I18n>
);

interface ClockProps {
  showHours: boolean;
  /** The hours dial has the inner ring of a 24-hour day. */
  isDay: boolean;
  value: number;
  onPoint: (dx: number, dy: number) => void;
  onRelease: () => void;
}

/**
 * Draws again only when a property changes. The picker passes its two handlers as fixed fields, so
 * a drag that stays on one value causes no new drawing.
 */
class Clock extends PureComponent<ClockProps> {
  private readonly dial = createRef<HTMLDivElement>();

  beginDrag = (event: MouseEvent | TouchEvent) => {
    // No minimum distance is asked for, because a tap that does not move has to choose a value
    // just as a drag does.
    new Drag({ minMove: 0, onDrag: this.handleDrag, onEndDrag: this.endDrag }).start(event);
  };

  handleDrag = ({ clientX, clientY }: Drag) => {
    const box = this.dial.current?.getBoundingClientRect();
    // The center is measured afresh at each call, so it stays right if the page scrolls during a
    // drag. With edges at 100 and 300, a pointer at 250 gives an offset of 50.
    if (box) this.props.onPoint(clientX - (box.left + box.right) / 2, clientY - (box.top + box.bottom) / 2);
  };

  endDrag = () => this.props.onRelease();

  override render() {
    const { showHours, isDay, value } = this.props;
    // A full turn of the hand is 12 hours even with the inner ring, since both rings share one
    // center and hold 12 hours each.
    return (
      <div
        ref={this.dial}
        className="mtp-clock"
        style={{ width: DIAL_WIDTH, height: DIAL_WIDTH }}
        onMouseDown={this.beginDrag}
        onTouchStart={this.beginDrag}
      >
        <span className="mtp-clock__center ui inverted background" />
        <span
          className="mtp-clock__hand ui inverted background"
          style={{ transform: `rotate(${handRotation(value, showHours ? 12 : 60)}deg)` }}
        />
        {showHours ? <Hours hour={value} isDay={isDay} /> : <Minutes minute={value} />}
      </div>
    );
  }
}

/**
 * Both ends are included: from 13 to 23 makes 11 numbers.
 */
const range = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, index) => first + index);
/**
 * Starts with 12 rather than 1, and matches the inner ring place by place: 12 with 0, 1 with 13,
 * and so on up to 11 with 23. Changing the order of one ring alone would break these pairs.
 */
const OUTER_HOURS = [12, ...range(1, 11)];
const INNER_HOURS = [0, ...range(13, 23)];
const MINUTES = range(0, 59);

interface ItemProps {
  value: number;
  placement: Placement;
  isActive: boolean;
  /**
   * Drawn as a mark without its number.
   */
  isSmall?: boolean;
}

const Item = ({ value, placement, isActive, isSmall }: ItemProps) => (
  <span
    className={clsx("number", isSmall && "mtp-clock-small", isActive && "ui inverted background mtp-clock--active")}
    style={placement}
  >
    {!isSmall && value}
  </span>
);

const Hours = ({ hour, isDay }: { hour: number; isDay: boolean }) => {
  const item = (value: number, placement: Placement) => (
    <Item key={value} value={value} placement={placement} isActive={value === hour} />
  );
  // The two rings share no value, so one hour at most is marked: with mode 24, midnight is the 0
  // of the inner ring and noon the 12 of the outer one. The hours of a 12-hour clock all lie on
  // the outer ring.
  return (
    <>
      <div className="mtp-clock__time mtp-clock__outer mtp-clock__hours">
        {createRound(OUTER_HOURS, DIAL_WIDTH, ITEM_RADIUS, 0, item)}
      </div>
      {isDay && (
        <div className="mtp-clock__time mtp-clock__outer mtp-clock__hours mtp-clock__hours--inner">
          {createRound(INNER_HOURS, DIAL_WIDTH, ITEM_RADIUS, INNER_RING_MARGIN, item)}
        </div>
      )}
    </>
  );
};

/**
 * Each of the 60 minutes has an item, so that a minute such as 7 can be marked as well; only
 * multiples of five carry their number.
 */
const Minutes = ({ minute }: { minute: number }) => (
  <div className="mtp-clock__time mtp-clock__outer mtp-clock__minutes">
    {createRound(MINUTES, DIAL_WIDTH, ITEM_RADIUS, 0, (value, placement) => (
      <Item key={value} value={value} placement={placement} isActive={value === minute} isSmall={value % 5 !== 0} />
    ))}
  </div>
);
