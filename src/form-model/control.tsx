import { type ComponentType, createElement, PureComponent } from "react";
import { connect } from "react-redux";
import { changeForm, loadForm } from "./form-actions";
import { type Path, pathText, sameValue, toPath, valueAt } from "./path";

/**
 * text: the field reports a change event or a text. value: it reports a plain value, or an event whose target holds it.
 * flag: whatever the field reports, the model takes the negation of what it holds.
 */
type ControlKind = "text" | "value" | "flag";

interface ControlProps {
  path: string | Path;
  kind?: ControlKind;
  // biome-ignore lint/suspicious/noExplicitAny: any component can be bound, each with properties of its own
  component: ComponentType<any> | string;
  /** Written into the model when the field is created; undefined writes nothing. */
  startValue?: unknown;
  /** The model's value wins over the starting one, and the field is created showing it. */
  keepsModel?: boolean;
  parser?: (reported: unknown) => unknown;
  /** Told of each true change by the worker, not of what the field reports while it is created. */
  onWorkerChange?: (value: unknown, path: Path) => void;
  /** Properties made from the model's value; without it a text or value field gets `value`, a flag `checked`. */
  mapProps?: (value: unknown) => object;
  /** Everything else belongs to the field. */
  [property: string]: unknown;
}

interface BoundProps extends ControlProps {
  modelValue: unknown;
  /** The model's value at the moment of the call, which a report may have changed since the last display. */
  read: (path: Path) => unknown;
  change: (path: Path, value: unknown) => void;
  load: (path: Path, value: unknown) => void;
}

function reportedValue(report: unknown): unknown {
  const target = (report as { target?: { value?: unknown } } | null | undefined)?.target;
  return target && typeof target === "object" && "value" in target ? target.value : report;
}

class BoundControl extends PureComponent<BoundProps> {
  private created = false;
  private startValue = this.props.startValue;

  override componentDidMount() {
    const { keepsModel, load, read } = this.props;
    const path = toPath(this.props.path);
    this.created = true;
    if (this.startValue !== undefined && !(keepsModel && read(path) !== undefined)) load(path, this.startValue);
  }

  private readonly handleChange = (report: unknown) => {
    const { kind, parser, change, onWorkerChange, read } = this.props;
    const path = toPath(this.props.path);
    const held = this.created ? read(path) : this.startValue;
    const plain = kind === "flag" ? !held : reportedValue(report);
    const value = parser ? parser(plain) : plain;
    // What a field reports while it is being created is its starting value; it may do so in the middle of a display,
    // when nothing may be dispatched.
    if (!this.created) this.startValue = value;
    else if (!sameValue(held, value)) {
      change(path, value);
      onWorkerChange?.(value, path);
    }
  };

  private shownValue() {
    const { keepsModel, modelValue } = this.props;
    return this.created || (keepsModel && modelValue !== undefined) ? modelValue : (this.startValue ?? modelValue);
  }

  private valueProps() {
    const { kind, mapProps } = this.props;
    const value = this.shownValue();
    if (mapProps) return mapProps(value);
    if (kind === "flag") return { checked: Boolean(value) };
    return { value: kind === "value" ? value : (value ?? "") };
  }

  override render() {
    const { path, kind, component, startValue, keepsModel, parser, onWorkerChange, mapProps, ...rest } = this.props;
    const { modelValue, read, change, load, ...own } = rest;
    const bound = { name: pathText(toPath(path)), ...own, ...this.valueProps(), onChange: this.handleChange };
    return createElement(component, bound);
  }
}

// biome-ignore lint/suspicious/noExplicitAny: thunks pass through the store's own dispatch
type Dispatch = (action: any) => any;

/** Binds a field to a path of a form model. */
export const Control = connect(
  (state: object, { path }: ControlProps) => ({ modelValue: valueAt(state, toPath(path)) }),
  (dispatch: Dispatch) => ({
    read: (path: Path) => dispatch((_: Dispatch, getState: () => object) => valueAt(getState(), path)),
    change: (path: Path, value: unknown) => dispatch(changeForm(path, value)),
    load: (path: Path, value: unknown) => dispatch(loadForm(path, value)),
  }),
)(BoundControl) as unknown as ComponentType<ControlProps>;
