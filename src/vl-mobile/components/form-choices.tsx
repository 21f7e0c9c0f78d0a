/*
 * Draws checkboxes, radio entries and flip switches from styled elements, with a native input
 * beside them that only mirrors the value. Clicks are caught on the surrounding element, not on
 * the input. The entries hold no state: they report a tap and change once their owner passes a new
 * checked value. The flip switch keeps its own state and tells its owner afterwards.
 */
import SVGIcon, { type SVGIconProps } from "bv-components/svg-icon";
import { I18n, Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { type CSSProperties, type MouseEvent, PureComponent, type ReactNode } from "react";

interface EntryProps {
  id?: string;
  name?: string;
  label?: ReactNode;
  value?: string;
  /**
   * Undefined is drawn as off, and the first tap then reports true.
   */
  checked?: boolean;
  style?: CSSProperties;
  // biome-ignore lint/suspicious/noExplicitAny: the label comes back as the owner gave it, a key or an element
  onChange?: (value: any, label: any, checked: boolean) => void;
  children?: ReactNode;
}

/** A checkbox or radio entry that shows what its owner says and reports each tap on it. */
abstract class Entry extends PureComponent<EntryProps> {
  /**
   * Subclasses differ only in these three fields. They are read while rendering and not in a
   * constructor, because a subclass's field values are set after the base constructor has run.
   */
  protected abstract readonly type: "checkbox" | "radio";
  protected readonly labelClass: string = "";
  protected readonly inputClass: string | undefined = undefined;

  private readonly handleChange = (event: MouseEvent) => {
    // The label would click the native input, and that click would count as a second tap.
    if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
    // What is reported is the opposite of the value now shown. Nothing changes here, so an owner
    // that ignores the call leaves the entry as it was. This holds for radio entries too: a tap on
    // one that is on reports false.
    const { value, label, checked, onChange } = this.props;
    onChange?.(value, label, !checked);
  };

  /**
   * A label is treated as a message id and wins over the children. The input is marked readOnly
   * because React warns about a checked value that has neither a change handler nor that mark.
   */
  override render() {
    const { type } = this;
    const { id, name, label, value, checked = false, style, children } = this.props;
    return (
      <div className={`ui-${type} ui-mini checkbox-margin`} style={style} onClick={this.handleChange}>
        <label
          id={id && `labelFor-${id}`}
          htmlFor={id}
          className={clsx(
            "ui-btn ui-corner-all ui-btn-inherit ui-btn-icon-left vlm-checkbox",
            this.labelClass,
            `ui-${type}-${checked ? "on" : "off"}`,
          )}
        >
          {label ? <Message id={label} /> : children}
        </label>
        <input type={type} id={id} name={name} value={value} className={this.inputClass} checked={checked} readOnly />
      </div>
    );
  }
}

export class CheckboxField extends Entry {
  protected override readonly type = "checkbox";
}

/**
 * Differs from the plain checkbox in its classes alone; taps are reported in the same way.
 */
export class CheckboxFieldLogin extends CheckboxField {
  protected override readonly labelClass = "login-check";
  protected override readonly inputClass = "checkbox-invisible";
}

export class CheckboxRadio extends Entry {
  protected override readonly type = "radio";
}

interface ToggleProps {
  id?: string;
  name?: string;
  label?: ReactNode;
  labelClass?: string;
  labelStyle?: CSSProperties;
  /** Read once, when the switch is created. */
  checked?: boolean;
  /**
   * Taps are ignored and neither callback runs, but the switch keeps its normal look.
   */
  readOnly?: boolean;
  icon?: IconName;
  iconProps?: SVGIconProps;
  /** Appended as it is: begin it with a blank. */
  activeStyleClass?: string;
  onChange?: (checked: boolean) => void;
  onBoxChange?: (checked: boolean) => void;
  children?: ReactNode;
}

/** A flip switch with a state of its own. */
export class ToggleCheckBox extends PureComponent<ToggleProps, { checked: boolean }> {
  /**
   * Later changes of the checked prop don't reach the switch. An owner that must set it anew has
   * to give it another key, which makes React create it again.
   */
  override state = { checked: Boolean(this.props.checked) };

  private readonly handleChange = (event: MouseEvent) => {
    // Comes before the readOnly test, since the anchor inside points to "#" and a tap on a locked
    // switch would otherwise still follow it.
    event.preventDefault();
    if (this.props.readOnly) return;
    // The new value is kept in a constant because setState may not have changed this.state yet
    // when the callbacks run. Both callbacks receive this same value, onChange first.
    const checked = !this.state.checked;
    this.setState({ checked });
    this.props.onChange?.(checked);
    this.props.onBoxChange?.(checked);
  };

  /**
   * The anchor has no text of its own, so the label names it for screen readers. That works for a
   * label given as a message key; an element can't become an attribute text, and no name is set
   * then.
   */
  override render() {
    const { id, name, label, labelClass = "label-input-field", labelStyle, readOnly, icon, iconProps } = this.props;
    const { checked } = this.state;
    // A given class replaces the default one and is not added to it. An empty string counts as not
    // given.
    const activeClass = checked ? this.props.activeStyleClass || " ui-flipswitch-active" : "";
    return (
      <>
        <label className={labelClass} style={labelStyle}>
          <Message id={label} />
        </label>
        {icon && <SVGIcon raw name={icon} {...iconProps} />}
        <div
          className={`settings-input ui-flipswitch ui-shadow-inset ui-bar-inherit ui-mini${activeClass}`}
          onClick={this.handleChange}
        >
          <I18n>
            {(intl) => (
              <a
                href="#"
                role="switch"
                aria-label={typeof label === "string" ? intl.getString(label) : undefined}
                aria-checked={checked}
                aria-readonly={readOnly}
                className="ui-flipswitch-on ui-btn ui-shadow ui-btn-inherit ui-first-child ui-last-child"
              />
            )}
          </I18n>
          <span className="ui-flipswitch-off" />
          <input type="checkbox" id={id} name={name} className="vlm-masked-field" checked={checked} readOnly />
        </div>
      </>
    );
  }
}

/** The same switch, as the appointments' data items name it. */
export const ToggleCheckBoxRRF = ToggleCheckBox;
