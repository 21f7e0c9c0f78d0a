/*
 * Draws how far a value lies between two bounds, as a bar or a ring with the rounded percentage.
 * Without `animated` the percentage comes straight from the props. With it, a changed value starts
 * a chain of timers that moves `animValue` in the state towards the new value, and the drawing
 * follows the state. `step` and `nextStep` carry the run from one timer to the next and are kept
 * out of the state, since changing them needs no new drawing.
 */
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { type CSSProperties, PureComponent, type ReactNode } from "react";

interface ProgressBarProps {
  value?: number;
  minValue?: number;
  maxValue?: number;
  /** Moves to a new value in steps, in about a second. */
  animated?: boolean;
  /** A ring instead of a bar. */
  circular?: boolean;
  circularSize?: number;
  circularAlign?: "top" | "bottom" | "left" | "right";
  regularSize?: string;
  message?: ReactNode;
  insideBarMessage?: string;
  success?: boolean;
  warning?: boolean;
  error?: boolean;
  active?: boolean;
}

const STEP_TIME = 50;
const ANIMATION_TIME = 1000;

/**
 * The side to which ring and message both float. The ring comes first and takes that edge, so with
 * `left` both float right and the message ends up left of the ring.
 */
const opposite = { left: "right", right: "left", top: undefined, bottom: undefined } as const;

export default class ProgressBar extends PureComponent<ProgressBarProps, { animValue: number }> {
  override state = { animValue: this.props.value ?? 0 };
  private step = 0;
  /**
   * Also tells whether a run is under way, so it must be undefined whenever no timer is pending.
   */
  private nextStep?: number;

  override componentDidUpdate(previous: ProgressBarProps) {
    const { value = 0, animated } = this.props;
    // The state changes of a run come through here too, with the value unchanged, and must not
    // compute the step again.
    if (value === (previous.value ?? 0)) return;
    if (!animated || !previous.animated) {
      this.stop();
      if (animated) this.setState({ animValue: value });
      return;
    }
    // A twentieth of the distance still to go: from 0 to 60 the step is 3. A value that changes
    // during a run sets a new step from the point reached, and the pending timer carries on with
    // it instead of a second chain starting.
    this.step = ((value - this.state.animValue) * STEP_TIME) / ANIMATION_TIME;
    if (!this.nextStep) this.advance();
  }

  override componentWillUnmount() {
    this.stop();
  }

  private stop() {
    clearTimeout(this.nextStep);
    this.nextStep = undefined;
  }

  private readonly advance = () => {
    const { value = 0 } = this.props;
    const reached = this.state.animValue + this.step;
    // The product works in both directions: falling from 50 to 20 the step is -1.5, and at 48.5 it
    // gives 42.75, so the run goes on. A step of 0 ends it at once. The last step sets the exact
    // value, so rounding errors don't remain.
    const isPast = (value - reached) * this.step <= 0;
    this.setState({ animValue: isPast ? value : reached });
    this.nextStep = isPast ? undefined : window.setTimeout(this.advance, STEP_TIME);
  };

  private getPercent() {
    const { value = 0, minValue = 0, maxValue = 100, animated } = this.props;
    // Equal bounds would divide by zero; they count as complete.
    if (minValue === maxValue) return 100;
    const shown = animated ? this.state.animValue : value;
    return Math.max(0, Math.min(100, Math.round((100 * (shown - minValue)) / (maxValue - minValue))));
  }

  private renderCircular(percent: number, message: ReactNode, classes: string) {
    const { circularSize: size = 100, circularAlign: align = "bottom" } = this.props;
    const isBeside = align === "left" || align === "right";
    const float = opposite[align];
    const ringStyle = {
      "--percent": `${percent}%`,
      fontSize: size,
      float,
      margin: [
        align === "top" ? "20px" : 0,
        align === "right" ? 0 : "auto",
        align === "bottom" ? "20px" : 0,
        align === "left" ? 0 : "auto",
      ].join(" "),
    } as CSSProperties;
    // Beside a ring of 100 the message gets the full width less 120 pixels, which leaves room for
    // the ring and a gap.
    const besideStyle = isBeside && { height: size, width: `calc(100% - ${size + 20}px)` };
    return (
      <div className={classes}>
        {align === "top" && message}
        <div className="radial-progress" style={ringStyle}>
          <div className="inset">
            <div className="percentage">{percent}%</div>
          </div>
        </div>
        {align !== "top" && (
          <div className={clsx("circular-message", isBeside && align)} style={{ float, ...besideStyle }}>
            {message}
          </div>
        )}
        <div className="clear" />
      </div>
    );
  }

  private renderRegular(percent: number, message: ReactNode, classes: string) {
    const { regularSize, insideBarMessage } = this.props;
    return (
      <div>
        {message && <div className="progressBarLabel">{message}&nbsp;</div>}
        <div className={classes}>
          <div className="ui bar" style={{ width: `${percent}%` }}>
            <div className={clsx("ui", regularSize, "progress", { insideBarMessage })}>
              {insideBarMessage ? <Message id={insideBarMessage} /> : `${percent}%`}
            </div>
          </div>
        </div>
      </div>
    );
  }

  override render() {
    const { circular, regularSize, message, success, warning, error, active } = this.props;
    // A string is taken as a message id; other nodes are drawn as they are.
    const label = typeof message === "string" && message ? <Message id={message} /> : message;
    const kind = circular ? "circular-progress" : clsx("ui", regularSize, "progress");
    const classes = clsx({ success, warning, error, active }, kind);
    return circular
      ? this.renderCircular(this.getPercent(), label, classes)
      : this.renderRegular(this.getPercent(), label, classes);
  }
}
