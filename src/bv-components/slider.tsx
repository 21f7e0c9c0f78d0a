/*
 * Draws one or two native range inputs over a shared track, with optional marks, labels and a
 * tooltip. The state holds the value during a slide: a move goes through `sliderChange` into the
 * state, and the release hands the state's value to the owner through `onChanged`. A value from
 * the owner is copied into the state after an update. Whether that value is an array decides
 * between one handle and two.
 */
import Tooltip, { TooltipKind } from "bv-components/tooltip";
import clsx from "clsx";
import { type CSSProperties, PureComponent, type ReactNode } from "react";

/** A number, or in the range form the low and the high one. */
type SliderValue = number | [number, number];

interface SliderProps {
  min?: number;
  max?: number;
  step?: number;
  /** Taken again at each new drawing by the owner; 0 counts as not given. */
  value?: SliderValue;
  defaultValue?: SliderValue;
  range?: boolean;
  /** The handle stands alone on an unfilled track. */
  cursor?: boolean;
  /** Where the filled part of the track begins. */
  startPoint?: number;
  disabled?: boolean;
  marks?: Record<number, ReactNode>;
  displayValue?: boolean;
  hideLeftLabel?: boolean;
  style?: CSSProperties;
  /** Called once for each slide, when the handle is released. */
  onChanged?: (value: SliderValue) => void;
  tooltipFn?: (value: number) => string;
}

export default class Slider extends PureComponent<SliderProps, { value: SliderValue }> {
  override state = { value: this.getInitialValue() };

  private getInitialValue(): SliderValue {
    const { value, defaultValue, range, min = 0, max = 100 } = this.props;
    // `range` matters here alone, when neither value is given: the handles then start at both
    // ends.
    return value || defaultValue || (range ? [min, max] : min);
  }

  override componentDidUpdate(previous: SliderProps) {
    const { value } = this.props;
    // A slide changes the state but keeps the same props object, so the owner's older value does
    // not undo it. Only new props bring their value in.
    if (previous !== this.props && value) setTimeout(() => this.setState({ value }));
  }

  private sliderChange(handle: number, position: number) {
    this.setState(({ value }) => {
      if (!Array.isArray(value)) return { value: position };
      const [low, high] = value;
      // The handles may meet but not cross: with [20, 60], moving the low one to 75 gives [60,
      // 60], and moving the high one to 10 gives [20, 20].
      return { value: handle === 0 ? [Math.min(position, high), high] : [low, Math.max(position, low)] };
    });
  }

  private readonly endSlide = () => this.props.onChanged?.(this.state.value);

  // React's own change event comes with every move; the native one when the handle is released.
  private readonly watchRelease = (input: HTMLInputElement) => {
    input.addEventListener("change", this.endSlide);
    // React runs this when the input goes away. As `watchRelease` stays the same function, a new
    // drawing during a slide does not detach the listener.
    return () => input.removeEventListener("change", this.endSlide);
  };

  private renderControl() {
    const { min = 0, max = 100, step = 1, cursor, startPoint = min, disabled, marks = {}, tooltipFn } = this.props;
    const { value } = this.state;
    // The place on the track as a fraction: 35 between 10 and 60 gives 0.5. An empty or reversed
    // span gives 0 instead of dividing by zero.
    const part = (position: number) => (max > min ? (position - min) / (max - min) : 0);
    // A single value fills the track from `startPoint` in either direction: -20 with a start of 0
    // gives from -20 to 0.
    const [from, to] = Array.isArray(value) ? value : [Math.min(startPoint, value), Math.max(startPoint, value)];
    // With `cursor` both ends are equal, so the filled stretch has no length.
    const track = { "--from": part(from), "--to": part(cursor ? from : to) } as CSSProperties;
    return (
      <div className={clsx("slider-control", { disabled })} style={track}>
        {[value].flat().map((position, handle) => (
          <input
            key={handle === 0 ? "low" : "high"}
            ref={this.watchRelease}
            type="range"
            {...{ min, max, step, disabled }}
            value={position}
            title={Array.isArray(value) ? tooltipFn?.(position) : undefined}
            onChange={(event) => this.sliderChange(handle, event.target.valueAsNumber)}
          />
        ))}
        {Object.entries(marks).map(([position, label]) => (
          <span key={position} className="slider-mark" style={{ "--at": part(Number(position)) } as CSSProperties}>
            {label}
          </span>
        ))}
      </div>
    );
  }

  private renderInner() {
    const { displayValue = true, hideLeftLabel, style } = this.props;
    const { value } = this.state;
    // The owner's style comes last and can replace the width and the margin.
    const rowStyle: CSSProperties = { width: 400, margin: 5, display: "inline-flex", ...style };
    if (Array.isArray(value))
      return (
        <div>
          <div className="ui" style={rowStyle}>
            {displayValue && <div className="left-label">{value[0]}</div>}
            {this.renderControl()}
            {displayValue && <div className="right-label">{value[1]}</div>}
          </div>
        </div>
      );
    // `hideLeftLabel` has an effect in this form alone; the range form shows its low value there.
    return (
      <div className="ui" style={rowStyle}>
        {!hideLeftLabel && <div className="left-label" />}
        {this.renderControl()}
        {displayValue && (
          <output id="right-label" className="right-label">
            {value}
          </output>
        )}
      </div>
    );
  }

  override render() {
    const { tooltipFn } = this.props;
    if (!tooltipFn) return this.renderInner();
    // The tooltip joins both values of a range, as in "20 – 60". `map` also passes the index, so a
    // `tooltipFn` with a second parameter would receive it.
    return (
      <Tooltip kind={TooltipKind.PERMANENT_HOVER} content={[this.state.value].flat().map(tooltipFn).join(" – ")}>
        {this.renderInner()}
      </Tooltip>
    );
  }
}
