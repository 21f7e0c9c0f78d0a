/*
 * Lays out the rows of forms and settings screens: a label beside a fixed value, a label beside an
 * icon link, two free halves, or a label with an input. The components keep no state, so values
 * live with their owners or in the native inputs. The rows for fixed values fall back to their
 * children when label or value is missing. The input components take out the few props that
 * concern layout and pass the others on to the native element.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import {
  type CSSProperties,
  type InputHTMLAttributes,
  type MouseEvent,
  PureComponent,
  type ReactNode,
  type TextareaHTMLAttributes,
} from "react";
import { Link } from "router/router";
import { nameOfIcon } from "./icon-names";
import { mainColor } from "./main-color";

export class Form extends PureComponent<{ children?: ReactNode }> {
  override render() {
    return <form>{this.props.children}</form>;
  }
}

interface RowProps {
  label?: ReactNode;
  defaultValue?: ReactNode;
  className?: string;
  style?: CSSProperties;
  children?: ReactNode;
}

/**
 * Label and defaultValue must both be truthy for the two-column form; otherwise the children are
 * drawn and a lone label is not shown. The value goes through Message as an id, just like the
 * label.
 */
export class FormField extends PureComponent<RowProps> {
  override render() {
    const { label, defaultValue, className, style, children } = this.props;
    return (
      <div className={clsx("ui-field-contain", className)} style={style}>
        {label && defaultValue ? (
          <>
            <label className="settings-label settings-label-width">
              <Message id={label} />
            </label>
            <div className="settings-field settings-field-width">
              <Message id={defaultValue} />
            </div>
          </>
        ) : (
          children
        )}
      </div>
    );
  }
}

/**
 * Message keys whose rows get the other label width. The list is matched by identity with the
 * label prop, so a label given as an element takes the usual width even if it shows the same text.
 */
const longLabels: ReactNode[] = [
  "settings.numberPosition",
  "settings.distance",
  "settings.travelTime",
  "settings.numberRes",
];

/**
 * The func handler belongs to the icon's link and is not used in a row without an icon.
 */
type SettingsRowProps = RowProps & { icon?: IconName; func?: (event: MouseEvent<HTMLAnchorElement>) => void };

export class FormFieldSettings extends PureComponent<SettingsRowProps> {
  private renderValue() {
    const { icon, func, defaultValue } = this.props;
    if (!icon)
      return (
        <div className="settings-field-new">
          {" "}
          <Message id={defaultValue} />
        </div>
      );
    // The link holds nothing but an icon, so its accessible name is derived from the icon's name.
    // The value stands outside the link, and a tap on it doesn't call func.
    return (
      <div className="settings-field-new" style={{ color: mainColor }}>
        <Link to="#" aria-label={nameOfIcon(icon)} onClick={func}>
          <SVGIcon raw name={icon} color={mainColor} className="setting-about-support" />{" "}
        </Link>
        <Message id={defaultValue} />
      </div>
    );
  }

  override render() {
    const { label, defaultValue, className, style, children } = this.props;
    // The width depends on the label alone, so it is the same with and without an icon.
    const width = longLabels.includes(label) ? "settings-label-width-new" : "settings-label-width";
    return (
      <div className={clsx("ui-field-contain ui-field-contain-custom", className)} style={style}>
        {label && defaultValue ? (
          <>
            <label className={clsx("settings-label-new", width)}>
              <Message id={label} />
            </label>
            {this.renderValue()}
          </>
        ) : (
          children
        )}
      </div>
    );
  }
}

type InlineProps = { leftElement?: ReactNode; rightElement?: ReactNode; className?: string; style?: CSSProperties };

/**
 * The given style is spread last and can override the transparent border and the black text. A
 * side that is not given leaves out its wrapper as well.
 */
export class TextInlineField extends PureComponent<InlineProps> {
  override render() {
    const { leftElement, rightElement, className, style } = this.props;
    return (
      <div
        className={clsx("ui-field-contain", className)}
        style={{ borderBottomColor: "transparent", color: "#000000", ...style }}
      >
        {leftElement && <div className="field-inline-left">{leftElement}</div>}
        {rightElement && <div className="field-inline-right">{rightElement}</div>}
      </div>
    );
  }
}

type LabelledInput = { labelClass?: string; noInputClass?: boolean };

/**
 * TextField puts these classes on the box around its input, Textarea on the textarea itself. In
 * both, noInputClass drops them.
 */
export const inputClasses = "ui-input-text ui-body-inherit ui-corner-all ui-shadow-inset";

/**
 * The children are the label's text. They are taken out before the spread because React refuses
 * children on an input element. The label is tied to the input through the id, so without one a
 * tap on the label doesn't focus the field.
 */
export class TextField extends PureComponent<InputHTMLAttributes<HTMLInputElement> & LabelledInput> {
  override render() {
    const { labelClass = "label-input-field", noInputClass, children, ...input } = this.props;
    return (
      <>
        <label className={labelClass} htmlFor={input.id}>
          {children}
        </label>
        <div className={noInputClass ? undefined : inputClasses}>
          <input {...input} />
        </div>
      </>
    );
  }
}

/**
 * The native onChange is omitted so that this one can hand over the text instead of an event;
 * merely joining the types would ask for a function that fits both.
 */
type TextareaProps = Omit<TextareaHTMLAttributes<HTMLTextAreaElement>, "onChange"> &
  LabelledInput & {
    label?: ReactNode;
    resizable?: boolean;
    styleClassName?: string;
    onChange?: (text: string) => void;
  };

/**
 * The props set after the spread win over those in it: a className passed in is replaced by the
 * shared classes or by none. Unless resizable is set, resize is forced to "none" even if the given
 * style says otherwise, while its other entries are kept.
 */
export class Textarea extends PureComponent<TextareaProps> {
  override render() {
    const {
      label,
      labelClass = "label-input-field",
      noInputClass,
      resizable,
      styleClassName,
      onChange,
      ...area
    } = this.props;
    return (
      <div className={styleClassName}>
        <label id={area.id && `label-${area.id}`} className={labelClass} htmlFor={area.id}>
          <Message id={label} />
        </label>
        <textarea
          {...area}
          className={noInputClass ? undefined : inputClasses}
          style={resizable ? area.style : { ...area.style, resize: "none" }}
          onChange={(event) => onChange?.(event.target.value)}
        />
      </div>
    );
  }
}
