/*
 * Draws a check box with its label, giving className and style to the surrounding div and the
 * remaining props to the input. After mounting and after each update it copies the mixed state
 * onto the element through the ref.
 */
import clsx from "clsx";
import { createRef, type InputHTMLAttributes, type LabelHTMLAttributes, PureComponent, type ReactNode } from "react";
import guid from "./guid";

type CheckboxProps = InputHTMLAttributes<HTMLInputElement> & {
  label?: ReactNode;
  labelProps?: LabelHTMLAttributes<HTMLLabelElement>;
  /** Shows the mixed state, beside `checked`. */
  indeterminate?: boolean;
  inline?: boolean;
  toggle?: boolean;
};

export default class Checkbox extends PureComponent<CheckboxProps> {
  /**
   * Made once per instance, so the id stays the same across drawings when the caller gives none.
   */
  private readonly id = guid();
  private readonly checkbox = createRef<HTMLInputElement>();

  override componentDidMount() {
    this.applyIndeterminateProp();
  }

  override componentDidUpdate() {
    this.applyIndeterminateProp();
  }

  // No attribute carries this state.
  private applyIndeterminateProp() {
    // React fills the ref before either lifecycle method runs, hence no null check.
    this.checkbox.current!.indeterminate = Boolean(this.props.indeterminate);
  }

  override render() {
    const { label, labelProps, indeterminate, inline, toggle, className, style, id = this.id, ...others } = this.props;
    return (
      <div className={clsx(className, "ui checkbox", { inline, toggle })} style={style}>
        <input {...others} ref={this.checkbox} type="checkbox" id={id} />
        <label htmlFor={id} {...labelProps}>
          {label}
        </label>
      </div>
    );
  }
}
