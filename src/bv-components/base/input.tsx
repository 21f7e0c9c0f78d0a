/*
 * Draws an input, textarea or select together with what surrounds it. The element is built first
 * and then wrapped from the inside out: in a div for an icon, fluid or a label, in a slider box
 * for a range, and in a Field for a label or an error; each step returns its content untouched
 * when it has nothing to add. One ref callback keeps the element for autosize, which fits the
 * height of a textarea to its text, and passes it on to innerRef.
 */
import autosize from "autosize";
import SVGIcon, { type SVGIconProps } from "bv-components/svg-icon";
import type { MessageValues } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import {
  type AllHTMLAttributes,
  createRef,
  type ElementType,
  type HTMLAttributes,
  type InputEvent,
  type MouseEventHandler,
  PureComponent,
  type ReactElement,
} from "react";
import Field from "./field";

/** Whichever of the three it is: a handler may name the one that it knows to be drawn. */
type InputElement = HTMLInputElement & HTMLTextAreaElement & HTMLSelectElement;

export type InputProps = Omit<AllHTMLAttributes<InputElement>, "as" | "label"> & {
  /** "textarea" and "select" choose those elements; any other value is an input's type. */
  type?: string;
  as?: ElementType;
  innerRef?(element: InputElement | null): void;
  label?: string;
  labelId?: string;
  labelValues?: MessageValues;
  error?: string;
  errorKey?: string;
  inline?: boolean;
  fluid?: boolean;
  inputClassName?: string;
  icon?: IconName;
  iconLeft?: boolean;
  iconId?: string;
  iconProps?: SVGIconProps;
  onClickIcon?: MouseEventHandler<HTMLElement>;
  useRawIcon?: boolean;
  inputLabel?: string;
};

export default class Input extends PureComponent<InputProps> {
  private element: InputElement | null = null;
  private readonly output = createRef<HTMLOutputElement>();

  override componentDidMount() {
    if (this.props.type === "textarea" && this.element) autosize(this.element);
  }

  override componentDidUpdate() {
    // A value written by the owner raises no input event.
    if (this.props.type === "textarea" && this.element) autosize.update(this.element);
  }

  /**
   * A fixed function: a new one at each drawing would make React detach and attach the ref, and so
   * end the autosizing every time.
   */
  private readonly refInput = (element: InputElement | null) => {
    // React passes null on removal, so the stored element is needed here before the next line
    // clears it.
    if (!element && this.element) autosize.destroy(this.element);
    this.element = element;
    this.props.innerRef?.(element);
  };

  private readonly showRangeValue = (event: InputEvent<InputElement>) => {
    // Without a value prop the number lives in the browser and typing draws nothing again, so the
    // output is written by hand; with one, the owner's new value redraws it.
    if (this.props.value === undefined) this.output.current!.value = event.currentTarget.value;
    this.props.onInput?.(event);
  };

  private renderRange(content: ReactElement) {
    const { type, value, defaultValue } = this.props;
    if (type !== "range") return content;
    return (
      <div className="ui slider range">
        {content}
        <output ref={this.output}>{value ?? defaultValue}</output>
      </div>
    );
  }

  private renderIcon() {
    const { icon, iconId, iconProps, onClickIcon, useRawIcon } = this.props;
    if (!icon) return null;
    if (!useRawIcon) {
      // Merged here and placed after the spread below, or the class from iconProps would replace
      // link.
      const className = clsx(iconProps?.className, onClickIcon && "link");
      return <SVGIcon name={icon} id={iconId} onClick={onClickIcon} {...iconProps} className={className} />;
    }
    return (
      <span onClick={onClickIcon} {...(iconProps as HTMLAttributes<HTMLSpanElement>)}>
        <SVGIcon raw name={icon} id={iconId} />
      </span>
    );
  }

  private embedInDiv(element: ReactElement) {
    const { label, fluid, inputClassName, icon, iconLeft, error, inputLabel } = this.props;
    if (!icon && !fluid && !label) return element;
    // Two classes one letter apart: labelled comes from label, labeled and right from inputLabel.
    const flags = { fluid, labelled: label, left: iconLeft, icon, error, right: inputLabel, labeled: inputLabel };
    return (
      <div className={clsx("ui", inputClassName, flags, "input")}>
        {element}
        {this.renderIcon()}
        {inputLabel && <span className="ui basic">{inputLabel}</span>}
      </div>
    );
  }

  private embedInField(content: ReactElement) {
    const { label, labelId, labelValues, error, errorKey, required, inline } = this.props;
    // Either one is enough for a Field, even without a label. Field prefers errorKey, which it
    // translates, to the ready text in error.
    const isWrong = error || errorKey;
    if (!label && !labelId && !isWrong) return content;
    return (
      <Field
        type={isWrong ? "error" : undefined}
        messageLabel={error}
        messageLabelId={errorKey}
        {...{ required, inline, label, labelId, labelValues }}
      >
        {content}
      </Field>
    );
  }

  private getComponentType(): ElementType {
    const { as, type } = this.props;
    // An explicit element wins; a type such as range or email falls through to input.
    return as ?? (type === "textarea" || type === "select" ? type : "input");
  }

  private getComponent() {
    // Props meant for the wrappers are taken out by name, so that they do not reach the element as
    // unknown attributes. The label doubles as placeholder unless one is given, and a placeholder
    // is what makes Field manage its empty class.
    const {
      type,
      as,
      label,
      placeholder = label,
      onInput,
      innerRef,
      labelId,
      labelValues,
      error,
      errorKey,
      required,
      inline,
      fluid,
      inputClassName,
      icon,
      iconLeft,
      iconId,
      iconProps,
      onClickIcon,
      useRawIcon,
      inputLabel,
      ...elementProps
    } = this.props;
    const Element = this.getComponentType();
    return (
      <Element
        {...elementProps}
        ref={this.refInput}
        type={type === "textarea" || type === "select" ? undefined : type}
        placeholder={placeholder}
        onInput={type === "range" ? this.showRangeValue : onInput}
      />
    );
  }

  override render() {
    return this.embedInField(this.renderRange(this.embedInDiv(this.getComponent())));
  }
}
