import SVGIcon from "bv-components/svg-icon";
import { I18n } from "bv-react-utils/intl";
import clsx from "clsx";
import { Control } from "form-model/control";
import type { IconName } from "icons/bv-base";
import type { ChangeEvent, ReactNode } from "react";
import { type Choice, type ChoiceOption, SelectOptions } from "./form-selects";

interface RowProps {
  icon?: IconName;
  className?: string;
  children?: ReactNode;
}

/** A line of a form, told by its icon. */
export const IconRow = ({ icon, className, children }: RowProps) => (
  <div className={clsx("icon-row", className)}>
    {icon && <SVGIcon raw name={icon} size={32} />}
    <div className="icon-row-fields">{children}</div>
  </div>
);

interface FieldProps {
  /** Where the form's model keeps the value. */
  path: string;
  name?: string;
  id?: string;
}

interface TextProps extends FieldProps {
  placeholder?: string;
  /** Written into the model when the field is shown. */
  startValue?: unknown;
  isLong?: boolean;
}

interface BoundTextProps extends Omit<TextProps, "path"> {
  value: string;
  onChange: (event: ChangeEvent<HTMLInputElement & HTMLTextAreaElement>) => void;
}

function BoundText({ placeholder, isLong, ...field }: BoundTextProps) {
  const Element = isLong ? "textarea" : "input";
  return (
    <I18n>
      {(intl) => {
        const text = placeholder && intl.getString(placeholder);
        return <Element {...field} placeholder={text} aria-label={text} />;
      }}
    </I18n>
  );
}

/** A text of a form's model; the placeholder is its label. */
export const ModelText = (props: TextProps) => <Control kind="text" component={BoundText} {...props} />;

interface SelectProps extends FieldProps {
  options: readonly ChoiceOption[];
  onChoice?: () => void;
}

interface BoundSelectProps extends Omit<SelectProps, "path" | "onChoice"> {
  value: Choice;
  onChange: (event: ChangeEvent<HTMLSelectElement>) => void;
}

const BoundSelect = ({ options, ...field }: BoundSelectProps) => (
  <select {...field}>
    <SelectOptions options={options} value={field.value} />
  </select>
);

/** One of several values of a form's model. */
export const ModelSelect = ({ onChoice, ...props }: SelectProps) => (
  <Control kind="value" component={BoundSelect} onWorkerChange={onChoice} {...props} />
);
