/*
 * Offers a text field for a time of day, with a clock icon that opens a dial in a popup. Typed
 * text enters the state unchecked and is judged when the field is left or when Enter or Down is
 * pressed; a refused text gives way to oldValue, the last accepted one. A time from the dial is
 * written to both at once. The owner hears of texts through onValueChange and of a dial's time
 * through onSubmit, and can replace the text by changing the time property.
 */
import guid from "bv-components/base/guid";
import Input from "bv-components/base/input";
import Popup from "bv-components/popup";
import { SVGIcon } from "bv-components/svg-icon";
import TimePicker from "bv-components/time-picker";
import { ignoreRestOfTap } from "bv-react-utils/double-tap";
import { ENTER, ESCAPE } from "bv-react-utils/keyboard";
import clsx from "clsx";
import { clock } from "icons/bv-base";
import { intlBase } from "locales/intl-base";
import { type ChangeEvent, Component, type CSSProperties, createRef, type FocusEvent, type KeyboardEvent } from "react";
import { isTimeText, type Markers, parseTime, timeOfDay, writeTime } from "./time-text";

const DOWN = 40;

interface TimePickerInputProps {
  id?: string;
  time?: string;
  /** 24, or any other value for 12 hours with am and pm. */
  mode?: number;
  /** Written in place of " am" and " pm", which may be typed as well. */
  markers?: Markers;
  /** An emptied field gets its time back. */
  required?: boolean;
  placeholder?: string;
  label?: string;
  /**
   * Only false matters: every text that is not empty is then accepted as it stands.
   */
  autoCorrection?: boolean;
  autoSubmit?: boolean;
  /**
   * Applies to the dial, not to typed minutes; when absent or 0 the dial gets 5.
   */
  roundMinutes?: number;
  disabled?: boolean;
  iconClassName?: string;
  className?: string;
  style?: CSSProperties;
  /** Without the outer container element. */
  simple?: boolean;
  /** Told, too, the text that would stay if the field were left now. */
  onValueChange?: (text: string, accepted: string) => void;
  /**
   * Called for a time chosen in the dial, not for a typed one.
   */
  onSubmit?: (time: Date) => void;
  onCancel?: () => void;
  /** Told the text that stays in the field, too. */
  onBlur?: (event: FocusEvent, accepted: string) => void;
  onFocus?: (event: FocusEvent) => void;
}

export default class TimePickerInput extends Component<TimePickerInputProps, { inputValue: string }> {
  /**
   * Fixed for the life of the field. The popup's alignment and the label's update look the input
   * up by this id.
   */
  private readonly id = this.props.id ?? guid();
  private readonly popup = createRef<Popup>();
  private closing?: ReturnType<typeof setTimeout>;
  /** The last accepted text. */
  private oldValue = this.props.time ?? "";

  override state = { inputValue: this.props.time ?? "" };

  override componentDidUpdate(previous: TimePickerInputProps) {
    const { time = "" } = this.props;
    // A missing time and an empty one count as the same. Without this check, each render of the
    // owner would overwrite what is being typed.
    if (time === (previous.time ?? "")) return;
    // An owner that keeps what is typed gives it back at once, accepted or not.
    if (time !== this.state.inputValue) this.oldValue = time;
    // Setting the state here does not loop: the update that follows has the same time before and
    // after, and leaves above.
    this.setValueFromInput(time);
  }

  override componentWillUnmount() {
    clearTimeout(this.closing);
  }

  onInputKeyDown = (event: KeyboardEvent) => {
    // Other keys go on to the input untouched. These three are used up here, so that Enter does
    // not submit a surrounding form and Escape does not reach the key handlers of React elements
    // further out.
    if (![ENTER, ESCAPE, DOWN].includes(event.keyCode)) return;
    event.preventDefault();
    event.stopPropagation();
    // Escape brings back the accepted text without telling onValueChange. Enter does no more than
    // accept the text; Down goes on to the dial only if the text was accepted.
    if (event.keyCode === ESCAPE) this.setValueFromInput(this.oldValue);
    else if (this.acceptText() && event.keyCode === DOWN) this.showTimePicker(true);
  };

  onInputChange = (event: ChangeEvent<HTMLInputElement>) => {
    const { value } = event.target;
    this.setValueFromInput(value);
    // oldValue does not move while typing. On the way from "7:05" to "7:00" in a 24-hour field,
    // "7:0" is reported with "7:05" as the text that would stay.
    this.props.onValueChange?.(value, this.isAccepted(value) ? value : this.oldValue);
  };

  onInputBlur = (event: FocusEvent) => {
    // Has to come before the owner is told: it updates oldValue at once, while the state may
    // change only later, so oldValue is the value to report.
    this.acceptText();
    this.props.onBlur?.(event, this.oldValue);
  };

  /** Keeps the text when it is a time, else puts the last accepted one back. */
  private acceptText(): boolean {
    const { inputValue } = this.state;
    const isAccepted = this.isAccepted(inputValue);
    if (isAccepted) this.oldValue = inputValue;
    else this.setValueFromInput(this.oldValue);
    return isAccepted;
  }

  private isAccepted(text: string): boolean {
    // For an empty text only required counts; autoCorrection has no say in it.
    return text === "" ? !this.props.required : this.matchRegEx(text, this.props.mode);
  }

  onTimePickerBlur = () => {
    // A press on the clock icon opens the popup too: closing comes last, so that the press closes an open one.
    this.closing = setTimeout(() => this.showTimePicker(false), 10);
  };

  matchRegEx(text: string, mode?: number) {
    return this.props.autoCorrection === false || isTimeText(text, mode, this.props.markers);
  }

  setValueFromInput(text: string) {
    this.setState({ inputValue: text });
  }

  showTimePicker = (shown: boolean) => {
    if (shown) this.popup.current?.open();
    else this.popup.current?.close();
  };

  submitTimePicker(time: Date) {
    const { mode, markers } = this.props;
    const text = writeTime(time, mode, markers);
    // A time from the dial is accepted without a check. Were oldValue left as it was, Escape or a
    // later refused text would bring back the time from before the choice.
    this.oldValue = text;
    this.setValueFromInput(text);
    this.showTimePicker(false);
    this.props.onValueChange?.(text, text);
  }

  onCancel = () => {
    this.showTimePicker(false);
    this.props.onCancel?.();
  };

  onSubmitTimePicker = (time: Date) => {
    // Comes first, so that the text is in place and onValueChange has been called by the time
    // onSubmit gets the Date.
    this.submitTimePicker(time);
    this.props.onSubmit?.(time);
    // The field raises its label at the events of typing only.
    const field = document.getElementById(this.id)?.parentElement?.parentElement;
    if (field?.classList.contains("field")) field.classList.remove("empty");
  };

  private startTime(): Date {
    const { mode, markers, placeholder } = this.props;
    const { inputValue } = this.state;
    // The dial starts from the typed text even before it is accepted: "7:" in a 24-hour field
    // gives 7:00, as the missing minutes count as 0.
    if (inputValue) return parseTime(inputValue, mode, markers);
    // A placeholder serves only if it passes as a time itself: with the usual check in a 24-hour
    // field, "08:00" starts the dial at eight, while "hh:mm" is passed over and the present time
    // is used.
    if (placeholder && this.matchRegEx(placeholder, mode)) return parseTime(placeholder, mode, markers);
    const now = new Date();
    return timeOfDay(now.getHours(), now.getMinutes());
  }

  private renderInput() {
    const { mode, label, placeholder, autoSubmit, roundMinutes, disabled, className, style, onFocus } = this.props;
    const { iconClassName = "mtp-icon" } = this.props;
    return (
      <div className="ui icon input">
        <Input
          type="text"
          id={this.id}
          label={label}
          placeholder={placeholder}
          value={this.state.inputValue}
          disabled={disabled}
          style={style}
          className={className}
          onFocus={onFocus}
          onKeyDown={this.onInputKeyDown}
          onChange={this.onInputChange}
          onBlur={this.onInputBlur}
        />
        <SVGIcon
          paths={clock}
          className={clsx(iconClassName, "icon", disabled ? "disabled" : "blue link")}
          onClick={disabled ? undefined : () => this.showTimePicker(true)}
        />
        <Popup
          ref={this.popup}
          position="auto"
          style={{ zIndex: 100000 }}
          getAlignElt={() => document.getElementById(this.id)}
          onCancel={ignoreRestOfTap}
          content={
            <TimePicker
              time={this.startTime()}
              mode={mode}
              autoSubmit={autoSubmit}
              roundMinutes={roundMinutes || 5}
              onCancel={this.onCancel}
              onSubmit={this.onSubmitTimePicker}
              onBlur={this.onTimePickerBlur}
              strings={intlBase}
            />
          }
        />
      </div>
    );
  }

  override render() {
    return this.props.simple ? this.renderInput() : <div className="time-picker-input">{this.renderInput()}</div>;
  }
}
