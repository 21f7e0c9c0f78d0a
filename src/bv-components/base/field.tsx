/*
 * Lays out one form field: label, optional help, the input, further children and a message below.
 * The label and the first child get the same id, taken from that child or newly made. Once
 * mounted, the field looks up the real input element inside its block and listens to its events,
 * keeping the focused and empty classes of the block in step without drawing again. Every update
 * repeats that step, because a new className from React wipes classes set by hand.
 */
import Information from "bv-components/tooltips/information";
import { Message, type MessageValues } from "bv-react-utils/intl";
import clsx from "clsx";
import {
  Children,
  cloneElement,
  createRef,
  isValidElement,
  PureComponent,
  type ReactElement,
  type ReactNode,
} from "react";
import guid from "./guid";

interface FieldProps {
  /** The first child is the field's input. */
  children?: ReactNode;
  labelId?: string;
  label?: string;
  labelValues?: MessageValues;
  labelColor?: string;
  /**
   * Only marks the label; the input has to be disabled on its own.
   */
  disabled?: boolean;
  messageLabelId?: string;
  messageLabel?: ReactNode;
  type?: string;
  className?: string;
  inline?: boolean;
  required?: boolean;
  /** Percent of the width. */
  size?: number;
  help?: ReactNode;
  helpRaw?: boolean;
  helpSize?: string;
  helpAfterLabel?: boolean;
  dontRemoveLabelIfThereIsAPlaceholder?: boolean;
}

type InputElement = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;

const watchedEvents = ["input", "focus", "blur"];

export default class Field extends PureComponent<FieldProps> {
  private readonly block = createRef<HTMLDivElement>();
  /**
   * Found once at mount, so the events are taken off the same element that they were put on.
   */
  private input: InputElement | null = null;

  // Set on the element itself: typing and focus change nothing that React draws here.
  private readonly updateField = () => {
    const { input } = this;
    if (!input) return;
    const classes = this.block.current!.classList;
    const focused = document.activeElement === input;
    classes.toggle("focused", focused);
    // Only a field with a placeholder gets the empty class, and only while it has neither value
    // nor focus: focusing it or typing one letter removes the class.
    const hasPlaceholder = input.getAttribute("placeholder") || input.dataset.placeholder;
    if (hasPlaceholder && !this.props.dontRemoveLabelIfThereIsAPlaceholder)
      classes.toggle("empty", !input.value && !focused);
  };

  override componentDidMount() {
    // The input may lie deeper than the first child, say in a div beside an icon. Without one this
    // stays null and updateField returns at once.
    this.input = this.block.current!.querySelector<InputElement>("input, textarea, select");
    for (const event of watchedEvents) this.input?.addEventListener(event, this.updateField);
    this.updateField();
  }

  override componentDidUpdate() {
    this.updateField();
  }

  override componentWillUnmount() {
    for (const event of watchedEvents) this.input?.removeEventListener(event, this.updateField);
  }

  private renderLabel(id: string) {
    const { labelId, label, labelValues, labelColor, disabled, help, helpRaw, helpSize, helpAfterLabel } = this.props;
    // labelId wins over label. With neither this is false and React draws nothing, while an empty
    // string still draws a label element.
    const labelElement = (labelId || typeof label === "string") && (
      <label
        id={`labelFor_${id}`}
        htmlFor={id}
        className={clsx({ "disabled-label": disabled }) || undefined}
        style={{ color: labelColor }}
      >
        {labelId ? <Message id={labelId} values={labelValues} /> : label}
      </label>
    );
    if (!help) return labelElement;
    const helpElement = helpRaw ? help : <Information size={helpSize} content={help} className="field-help-tooltip" />;
    return (
      <span className={`field-help ${helpAfterLabel ? "help-after" : "help-before"}`}>
        {helpAfterLabel && labelElement}
        {helpElement}
        {!helpAfterLabel && labelElement}
      </span>
    );
  }

  override render() {
    const { children, labelValues, messageLabelId, messageLabel, type, className, inline, required, size } = this.props;
    // toArray drops null and false children and gives elements keys, so the others can be drawn as
    // a list.
    const [first, ...others] = Children.toArray(children);
    const input = isValidElement(first) ? (first as ReactElement<{ id?: string }>) : undefined;
    const id = input?.props.id || guid();
    return (
      <div
        ref={this.block}
        className={clsx("field", type, className, { inline, required })}
        style={size ? { width: `${size}%` } : undefined}
      >
        {this.renderLabel(id)}
        {input ? cloneElement(input, { id }) : first}
        {others}
        {(messageLabelId || messageLabel) && (
          <div className={clsx(type, "message")}>
            {messageLabelId ? <Message id={messageLabelId} values={labelValues} /> : messageLabel}
          </div>
        )}
      </div>
    );
  }
}
