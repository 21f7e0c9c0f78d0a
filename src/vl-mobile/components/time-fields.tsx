import TimePicker from "bv-components/time-picker";
import TimePickerInput from "bv-components/time-picker-input";
import { parseTime } from "bv-components/time-text";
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

function startTime(delayed?: boolean, start = new Date()) {
  if (!delayed) return start;
  const time = new Date();
  time.setHours(start.getHours() + 1);
  return time;
}

interface DialFieldProps extends TimeProps {
  onPick: (time: Date) => void;
  autoSubmit?: boolean;
}

/** A time that is chosen on a dial in the middle of the screen. */
class DialField extends PureComponent<DialFieldProps & { reportsStart?: boolean }, { time: Date }> {
  override state = { time: startTime(this.props.delayed) };

  override componentDidMount() {
    if (this.props.reportsStart) this.props.onPick(this.state.time);
  }

  private handleChangeTime(time: Date, close: () => void) {
    this.setState({ time });
    this.props.onPick(time);
    close();
  }

  override render() {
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

export const PopupTimePickerSumit = ({ onSubmit, ...props }: TimeProps & { onSubmit: (time: Date) => void }) => (
  <DialField {...props} onPick={onSubmit} />
);

type TimeInputProps = TimeProps & ReportsTime & { defaultTime?: Date | string | number | null };

const markers = [usedStrings["date.AM"], usedStrings["date.PM"]] as const;

/** Shares its row with a date field; keeps the day of its default and changes only the time of day. */
export class PopupTimePickerInput extends PureComponent<TimeInputProps> {
  private readonly start = startTime(this.props.delayed, readDateValue(this.props.defaultTime));

  override componentDidMount() {
    this.props.onChange(this.start);
  }

  private handleChangeTime(text: string) {
    const chosen = parseTime(text, dialMode(this.props.format), markers);
    const time = new Date(this.start);
    time.setHours(chosen.getHours(), chosen.getMinutes());
    this.props.onChange(time);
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
