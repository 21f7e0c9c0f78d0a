/*
 * Draws one chosen day as text with a native select over the same box. The parent holds the
 * choice: it passes the moment and the options in and hears of a new pick through onChange.
 */
import SVGIcon from "bv-components/svg-icon";
import { formatDate, Message } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import { type ChangeEventHandler, PureComponent } from "react";

interface DayOption {
  text: string;
  /** Milliseconds since 1970. */
  value: number;
}

/**
 * Chosen once, when the module loads, by the language in use then.
 */
const dayPattern = usedStrings.language === "fr" ? "%EEE %dd %MMM " : "%EEE, %MMM %d";

/**
 * The closed field and a caller's options both get their text here, so the same value reads the
 * same in both.
 */
export const dayOption = (value: number): DayOption => ({
  text: formatDate(new Date(value), dayPattern, usedStrings),
  value,
});

interface SelectDateProps {
  id: string;
  label?: string;
  options: readonly DayOption[];
  /**
   * Null shows the present day.
   */
  selectedDate: number | null;
  onChange: ChangeEventHandler<HTMLSelectElement>;
}

/** Shows a day in words; the phone's own list of days opens on a tap. */
export class SelectDate extends PureComponent<SelectDateProps> {
  override render() {
    const { id, label, options, selectedDate, onChange } = this.props;
    const { text, value } = dayOption(selectedDate ?? Date.now());
    return (
      <div className="select-day">
        <label htmlFor={id} id={`label-${id}`}>
          <Message id={label} />
        </label>
        <div id={`${id}-button`} className="ui-btn">
          <span>{text}</span>
          <SVGIcon raw name="menu_down" />
          <select id={id} value={value} onChange={onChange}>
            {options.map((option) => (
              <option key={option.value} value={option.value}>
                {option.text}
              </option>
            ))}
          </select>
        </div>
      </div>
    );
  }
}
