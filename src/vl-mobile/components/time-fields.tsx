/*
 * Provides fields for choosing a time, either on a dial in a popup or by typing into an input.
 * Both start from `startTime` and hand a `Date` to their callback. The setting `format` decides
 * between 24 and 12 hours, and the same choice must reach the picker, the text and the parsing.
 * `PopupTimePicker` and the input report their starting time on mounting, while
 * `PopupTimePickerSumit` reports only what the worker chooses.
 */
import { incrementDate } from "bv-components/calendar";
import TimePicker from "bv-components/time-picker";
import TimePickerInput from "bv-components/time-picker-input";
import { parseTime, timeOfDay } from "bv-components/time-text";
import { readDateValue } from "bv-react-utils/date-value";
import { formatDate } from "bv-react-utils/intl";
import clsx from "clsx";
import { usedStrings } from "language/choice";
import { PureComponent } from "react";
import { isDayClock, timePattern } from "./dates";
import { type FieldLook, fieldClasses, PickerField } from "./picker-field";

interface TimeProps extends FieldLook {
  /** The setting `timeFormat`. */
  format?: string;
  /** Starts an hour later, for the end of what starts now. */
  delayed?: boolean;
}

const dialMode = (format?: string) => (isDayClock(format) ? 24 : 12);
const timeText = (time: Date, format?: string) => formatDate(time, timePattern(format), usedStrings);

/**
 * `delayed` adds one hour as a number: 14:20 becomes 15:20. From 23:20 the hour passed on is 24;
 * the day that goes with it comes from `dayOfDelayed`, which adds a day for a start in that hour.
 */
const startTime = (delayed = false, start = new Date()) =>
  timeOfDay(start.getHours() + Number(delayed), start.getMinutes());

/** The day of a delayed field's time, for a start on the given day. */
export const dayOfDelayed = (day: Date, start = new Date()) => incrementDate(day, start.getHours() === 23 ? 1 : 0);

interface DialFieldProps extends TimeProps {
  onPick: (time: Date) => void;
  autoSubmit?: boolean;
}

/** A time that is chosen on a dial in the middle of the screen. */
class DialField extends PureComponent<DialFieldProps & { reportsStart?: boolean }, { time: Date }> {
  /**
   * Taken once on creation, so the field does not follow the clock while it is open.
   */
  override state = { time: startTime(this.props.delayed) };

  override componentDidMount() {
    if (this.props.reportsStart) this.props.onPick(this.state.time);
  }

  private handleChangeTime(time: Date, close: () => void) {
    // Kept here as well as reported, so that the field's text and the next opening of the dial
    // show the chosen time.
    this.setState({ time });
    this.props.onPick(time);
    close();
  }

  override render() {
    // Takes out what the dial needs, so that `field` passes only the remaining props to
    // `PickerField`.
    const { format, delayed, onPick, autoSubmit, reportsStart, ...field } = this.props;
    const { time } = this.state;
    return (
      <PickerField
        {...field}
        icon="clock"
        text={timeText(time, format)}
        popup={{ dimmer: true, position: "screenCenter" }}
        picker={(close) => (
          <TimePicker
            time={time}
            mode={dialMode(format)}
            roundMinutes={5}
            autoSubmit={autoSubmit}
            strings={usedStrings}
            onSubmit={(chosen) => this.handleChangeTime(chosen, close)}
            onCancel={close}
          />
        )}
      />
    );
  }
}

/** Told of the starting time when the field is created, so that a form has one before the worker touches it. */
type ReportsTime = { onChange: (time: Date) => void };

export const PopupTimePicker = ({ onChange, ...props }: TimeProps & ReportsTime) => (
  <DialField {...props} onPick={onChange} autoSubmit reportsStart />
);

/**
 * Without `reportsStart` the form hears nothing until a time is submitted, and without
 * `autoSubmit` the dial is not told to submit by itself.
 */
export const PopupTimePickerSumit = ({ onSubmit, ...props }: TimeProps & { onSubmit: (time: Date) => void }) => (
  <DialField {...props} onPick={onSubmit} />
);

type TimeInputProps = TimeProps & ReportsTime & { defaultTime?: Date | string | number | null };

/**
 * Read once, when the module loads. The input and `parseTime` get the same pair, so that a text
 * written with a marker can be read back.
 */
const markers = [usedStrings["date.AM"], usedStrings["date.PM"]] as const;

/** Shares its row with a date field. */
export class PopupTimePickerInput extends PureComponent<TimeInputProps> {
  /**
   * Fixed for the life of the field: a later `defaultTime` changes neither this value nor the text
   * drawn from it.
   */
  private readonly start = startTime(this.props.delayed, readDateValue(this.props.defaultTime));

  override componentDidMount() {
    this.props.onChange(this.start);
  }

  /**
   * Called on a change of value and again on leaving the input, so `onChange` may get the same
   * time twice.
   */
  private handleChangeTime(text: string) {
    this.props.onChange(parseTime(text, dialMode(this.props.format), markers));
  }

  override render() {
    const { format } = this.props;
    return (
      <div className={clsx("time-beside-date", fieldClasses(this.props))}>
        <TimePickerInput
          simple
          time={timeText(this.start, format)}
          mode={dialMode(format)}
          markers={markers}
          required
          autoSubmit
          roundMinutes={5}
          onValueChange={(_, accepted) => this.handleChangeTime(accepted)}
          onBlur={(_, accepted) => this.handleChangeTime(accepted)}
        />
      </div>
    );
  }
}
