/*
 * Draws a loading sign with an optional label: a dimmed box, by default at least 60 pixels high,
 * or a bare inline loader when simple is set.
 */
import clsx from "clsx";
import { type CSSProperties, PureComponent } from "react";

interface LoaderProps {
  label?: string;
  /** A small loader in the line instead of the dimmed box. */
  simple?: boolean;
  size?: string;
  style?: CSSProperties;
}

export default class Loader extends PureComponent<LoaderProps> {
  override render() {
    const { label, simple, size = "medium", style } = this.props;
    const classes = clsx("ui text loader", size, { simple });
    if (simple) {
      // The caller's style may change the offsets and the padding, but display and position come
      // after it and stay fixed.
      const place = { top: 0, left: 0, paddingTop: "0.8em", ...style, display: "inline-block", position: "relative" };
      return (
        <div className={classes} style={place as CSSProperties}>
          {label}
        </div>
      );
    }
    return (
      <div className="ui active inverted dimmer" style={{ position: "relative", minHeight: "60px", ...style }}>
        <div className={classes}>{label}</div>
      </div>
    );
  }
}
