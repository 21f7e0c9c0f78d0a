/*
 * Renders a div whose scroll class follows two flags: with neither x nor y it gets "scrollable",
 * otherwise one class for each axis that is set, possibly both.
 */
import clsx from "clsx";
import { type CSSProperties, PureComponent, type ReactNode } from "react";

interface ScrollableProps {
  x?: boolean;
  y?: boolean;
  classname?: string;
  style?: CSSProperties;
  children?: ReactNode;
}

export default class Scrollable extends PureComponent<ScrollableProps> {
  override render() {
    const { x, y, classname, style, children } = this.props;
    return (
      <div
        className={clsx(classname, !x && !y && "scrollable", x && "scrollable--x", y && "scrollable--y")}
        style={style}
      >
        {children}
      </div>
    );
  }
}
