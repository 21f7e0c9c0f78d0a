/*
 * Draws a native select with an optional label, and the plain options to go in it; props that it
 * does not use itself pass straight through.
 */
import { type CSSProperties, type OptionHTMLAttributes, PureComponent, type SelectHTMLAttributes } from "react";

type SelectProps = SelectHTMLAttributes<HTMLSelectElement> & { label?: string; additionalStyle?: CSSProperties };

export default class Select extends PureComponent<SelectProps> {
  override render() {
    // The id stays in others, so label and select share it; without one they are not linked.
    const { label, additionalStyle, ...others } = this.props;
    return (
      <div className="field" style={additionalStyle}>
        {label && <label htmlFor={others.id}>{label}</label>}
        <select {...others} />
      </div>
    );
  }
}

export function Option(props: OptionHTMLAttributes<HTMLOptionElement>) {
  return <option {...props} />;
}
