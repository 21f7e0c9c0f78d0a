import Checkbox from "bv-components/base/checkbox";
import Select, { Option } from "bv-components/base/select";
import { DropDown, type DropdownChangeEvent } from "bv-components/dropdown";
import { I18n, Message } from "bv-react-utils/intl";
import { type ChangeEvent, PureComponent, type ReactNode } from "react";

export type Choice = string | number;

export interface ChoiceOption {
  value: Choice;
  /** A message key, used instead of `label`. */
  labelId?: string;
  label?: string;
}

/**
 * What a select offers. A value that is none of its options is offered as well: a select would show its first option in
 * place of it, and the form would send that one.
 */
export function SelectOptions({ options, value }: { options: readonly ChoiceOption[]; value?: Choice }) {
  const isOffered = value === undefined || options.some((option) => String(option.value) === String(value));
  const offered: readonly ChoiceOption[] = isOffered ? options : [{ value, label: String(value) }, ...options];
  return (
    <I18n>
      {(intl) =>
        offered.map((option) => (
          <Option key={option.value} value={option.value}>
            {option.labelId ? intl.getString(option.labelId) : (option.label ?? "")}
          </Option>
        ))
      }
    </I18n>
  );
}

interface DropdownCompProps {
  id?: string;
  label?: string;
  /** Entries that are their own value and text. */
  options?: readonly Choice[];
  /** Used instead of `options`. */
  optionsLabel?: readonly ChoiceOption[];
  /** Read once, when the field is created. */
  selected?: Choice;
  className?: string;
  disabled?: boolean;
  onChange: (value: string) => void;
}

/** A select with a selection of its own. */
export class DropdownComp extends PureComponent<DropdownCompProps, { value?: Choice }> {
  override state = { value: this.props.selected };

  private readonly handleChange = (event: ChangeEvent<HTMLSelectElement>) => {
    event.preventDefault();
    const { value } = event.target;
    this.setState({ value });
    this.props.onChange(value);
  };

  override render() {
    const { id, label, options = [], className, disabled } = this.props;
    const { value } = this.state;
    return (
      <Select
        id={id}
        label={label}
        className={className}
        disabled={disabled}
        value={value}
        onChange={this.handleChange}
      >
        <SelectOptions
          options={this.props.optionsLabel ?? options.map((option) => ({ value: option, label: String(option) }))}
          value={value}
        />
      </Select>
    );
  }
}

interface CustomDropdownProps {
  id?: string;
  label?: ReactNode;
  options: readonly { value: Choice; label: string }[];
  value?: Choice | readonly Choice[];
  multiple?: boolean;
  search?: boolean;
  /** Told a list in every mode. */
  onChange: (values: Choice[]) => void;
}

export class CustomDropdown extends PureComponent<CustomDropdownProps> {
  private readonly handleChange = ({ target: { value } }: DropdownChangeEvent) =>
    this.props.onChange((this.props.multiple ? value : [value]) as Choice[]);

  /** A field for one choice may be given several, and then names them all. */
  private textOfSeveral() {
    const { options, value, multiple } = this.props;
    if (multiple || !Array.isArray(value) || value.length < 2) return undefined;
    const labels = options.filter((option) => value.includes(option.value)).map((option) => option.label);
    return labels.join(", ");
  }

  override render() {
    const { label, options, value = [], multiple, search } = this.props;
    return (
      <>
        <label className="label-input-field">
          <Message id={label} />
        </label>
        <DropDown
          selection
          fluid
          multiple={multiple}
          search={search}
          searchType="contains"
          text={this.textOfSeveral()}
          value={value}
          onChange={this.handleChange}
        >
          <DropDown.Menu>
            {options.map((option) => (
              <DropDown.Item key={option.value} value={option.value}>
                {option.label}
              </DropDown.Item>
            ))}
          </DropDown.Menu>
        </DropDown>
      </>
    );
  }
}

interface CheckboxCompProps {
  id?: string;
  name?: string;
  className?: string;
  label?: ReactNode;
  value?: boolean;
  readOnly?: boolean;
  disabled?: boolean;
  onChange: (checked: boolean) => void;
}

export class CheckboxComp extends PureComponent<CheckboxCompProps> {
  private readonly handleChange = (event: ChangeEvent<HTMLInputElement>) => {
    // Browsers let a read-only checkbox change.
    if (!this.props.readOnly) this.props.onChange(event.target.checked);
  };

  override render() {
    const { label = "", value = false, ...checkbox } = this.props;
    return <Checkbox {...checkbox} label={label} checked={value} onChange={this.handleChange} />;
  }
}
