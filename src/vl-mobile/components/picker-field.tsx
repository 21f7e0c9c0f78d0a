import Popup, { type PopupProps } from "bv-components/popup";
import SVGIcon from "bv-components/svg-icon";
import { ignoreRestOfTap } from "bv-react-utils/double-tap";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { Component, type InputHTMLAttributes, type ReactNode } from "react";
import { inputClasses } from "./form-rows";

/** The properties that callers give a field for its look; those left over belong to its text element. */
export interface FieldLook extends Omit<InputHTMLAttributes<HTMLInputElement>, "onChange" | "onSubmit" | "value"> {
  label?: string;
  labelClass?: string;
  isInline?: boolean;
  isDisabled?: boolean;
  noInputClass?: boolean;
  errorStyleClass?: string;
  /** What a form model holds is not shown: the field has its own text. */
  value?: unknown;
}

export const fieldClasses = ({ isInline, isDisabled, noInputClass, errorStyleClass }: FieldLook) =>
  clsx(!noInputClass && [inputClasses, isInline && "inline-block", errorStyleClass], isDisabled && "ui-state-disabled");

interface PickerFieldProps extends FieldLook {
  icon?: IconName;
  text: string;
  hasLabel?: boolean;
  fieldClass?: string;
  popup?: Pick<PopupProps, "dimmer" | "position" | "className">;
  /** Makes what the popup shows; a choice closes it. */
  picker: (close: () => void) => ReactNode;
}

/** A text that cannot be typed; a touch on it opens a popup to choose another. */
export class PickerField extends Component<PickerFieldProps> {
  private popup: Popup | null = null;

  private readonly keep = (popup: Popup | null) => {
    this.popup = popup;
  };

  private readonly open = () => {
    if (!this.props.readOnly) this.popup?.open();
  };

  private readonly close = () => this.popup?.close();

  override render() {
    const { icon, text, hasLabel = true, fieldClass, popup, picker, ...look } = this.props;
    const { label, labelClass = "label-input-field", isInline, isDisabled, noInputClass, ...rest } = look;
    const { errorStyleClass, value, readOnly, ...input } = rest;
    return (
      <div className={clsx("picker-field", fieldClass)}>
        {hasLabel && (
          <label className={labelClass}>
            <Message id={label} />
          </label>
        )}
        <Popup {...popup} ref={this.keep} onCancel={ignoreRestOfTap} content={picker(this.close)}>
          <div className={clsx("ui input", icon && "icon", fieldClasses(look))} onClick={this.open}>
            <input {...input} type="text" readOnly value={text} />
            {icon && <SVGIcon name={icon} size={26} className="icon" />}
          </div>
        </Popup>
      </div>
    );
  }
}
