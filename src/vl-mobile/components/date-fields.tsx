import { roundDate } from "bv-components/calendar";
import DatePicker from "bv-components/date-picker";
import { readDateValue } from "bv-react-utils/date-value";
import { PureComponent } from "react";
import { writeDay } from "./dates";
import { type FieldLook, PickerField } from "./picker-field";

/** A date, or the text of one in any form that records hold. */
type DateInput = Date | string | number | null;

const dateText = (date?: Date) => writeDay(date, "%EE, %MMM %dd %yyyy");

/** Allows the days from one date to another, both included; an absent end leaves that side open. */
const daysBetween = (from?: Date, to?: Date) => (day: Date) => (!from || day >= roundDate(from)) && (!to || day <= to);

interface DateFieldProps extends FieldLook {
  date?: Date;
  isDateAllowed: (day: Date) => boolean;
  onPick: (day: Date) => void;
  hasLabel?: boolean;
  fieldClass?: string;
}

function DateField({ date, isDateAllowed, onPick, ...field }: DateFieldProps) {
  const picker = (close: () => void) => (
    <DatePicker
      selected={date}
      isDateAllowed={isDateAllowed}
      onSelect={(day) => {
        onPick(day);
        close();
      }}
    />
  );
  return <PickerField {...field} icon="calendar" text={dateText(date)} picker={picker} />;
}

interface HeldDateProps extends FieldLook {
  defaultDate?: DateInput;
  /** Shown at first in place of the default, which still bounds the days on offer. */
  date?: DateInput;
  /** Told of the default when the field is created, so that a form has a date before the worker touches it. */
  onChange: (date: Date) => void;
  /** Picked days are reported with the present time of day. */
  isDateTime?: boolean;
  onlyUntilDefault?: boolean;
  hasLabel?: boolean;
  fieldClass?: string;
}

/** Keeps the chosen date itself. */
class HeldDate extends PureComponent<HeldDateProps, { date?: Date }> {
  override state = { date: readDateValue(this.props.date ?? this.props.defaultDate) };

  override componentDidMount() {
    // Without a readable default there is nothing to report: today would be a date that nobody chose.
    if (this.state.date) this.props.onChange(this.state.date);
  }

  private readonly handleChangeDate = (day: Date) => {
    const now = new Date();
    const time = [now.getHours(), now.getMinutes(), now.getSeconds()] as const;
    this.setState({ date: day });
    this.props.onChange(
      this.props.isDateTime ? new Date(day.getFullYear(), day.getMonth(), day.getDate(), ...time) : day,
    );
  };

  override render() {
    const { defaultDate, date, onChange, isDateTime, onlyUntilDefault, ...field } = this.props;
    const bound = readDateValue(defaultDate);
    return (
      <DateField
        {...field}
        date={this.state.date}
        isDateAllowed={onlyUntilDefault ? daysBetween(undefined, bound) : daysBetween(bound)}
        onPick={this.handleChangeDate}
      />
    );
  }
}

type DatePickerProps = Omit<HeldDateProps, "onlyUntilDefault" | "hasLabel" | "fieldClass">;

export const PopupDatePicker = (props: DatePickerProps) => <HeldDate {...props} />;

/** Shares its row with a time field; `isInitial` offers the days from the default on, else those up to it. */
export const PopupDatePickerPlan = ({ isInitial, ...props }: DatePickerProps & { isInitial?: boolean }) => (
  <HeldDate
    {...props}
    isDateTime={false}
    onlyUntilDefault={!isInitial}
    hasLabel={false}
    fieldClass="date-beside-time"
  />
);

interface OwnersDateProps extends Omit<FieldLook, "readOnly"> {
  date?: DateInput;
  defaultDate?: DateInput;
  limit?: DateInput;
  onDateChange: (day: Date, text: string) => void;
  onChange: (day: Date) => void;
}

/** Shows its owner's date and tells the owner of another. */
function OwnersDate({ from, to, ...props }: OwnersDateProps & { from?: Date; to?: Date }) {
  const { date, defaultDate, limit, onDateChange, onChange, ...field } = props;
  const report = (day: Date) => {
    onDateChange(day, dateText(day));
    onChange(day);
  };
  return (
    <DateField
      {...field}
      date={readDateValue(date)}
      isDateAllowed={daysBetween(from, to)}
      onPick={report}
      fieldClass="date-as-wide-as-text"
    />
  );
}

export const PopupDate = (props: OwnersDateProps) => (
  <OwnersDate {...props} from={readDateValue(props.defaultDate)} to={readDateValue(props.limit)} />
);

/** No day lies before or after it. */
const never = new Date(Number.NaN);

/** `isInitial` tells that the default is the range's first day and the limit its last, else the reverse. */
export function PopupDateReplan({ isInitial, ...props }: OwnersDateProps & { isInitial?: boolean }) {
  const ends = [readDateValue(props.defaultDate), readDateValue(props.limit) ?? never];
  const [from, to] = isInitial ? ends : ends.reverse();
  return <OwnersDate {...props} from={from} to={to} />;
}
