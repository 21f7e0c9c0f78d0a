/*
 * Gives screens their frame: a page, headers of several kinds, content areas and footers. Each
 * component draws one div with fixed class names around its children and keeps no state. Where a
 * caller may pass a `className`, `clsx` joins it to the fixed names and drops it when undefined,
 * so a caller can add to the look but not take the base classes away.
 */
import clsx from "clsx";
import { type CSSProperties, type MouseEventHandler, PureComponent, type ReactNode } from "react";

type Block = { className?: string; children?: ReactNode };
type StyledBlock = Block & { style?: CSSProperties };

export class Page extends PureComponent<{ id?: string; children?: ReactNode }> {
  override render() {
    const { id, children } = this.props;
    return (
      <div id={id} className="ui-page ui-page-theme-a ui-page-active">
        {children}
      </div>
    );
  }
}

export class Header extends PureComponent<Block & { bgStyleClass?: string }> {
  override render() {
    // The default applies only to an undefined `bgStyleClass`. An empty string is kept and then
    // dropped by `clsx`, which leaves the header without a background class.
    const { bgStyleClass = "ui-header-background", className, children } = this.props;
    return (
      <div id="header" className={clsx("ui-grid-solo ui-header header-shadow", bgStyleClass, className)}>
        {children}
      </div>
    );
  }
}

export class SubHeader extends PureComponent<Block & { color?: string }> {
  override render() {
    const { color, className, children } = this.props;
    return (
      <div className={clsx("ui-grid-solo sub-header position-center", className)} style={{ backgroundColor: color }}>
        {children}
      </div>
    );
  }
}

export class TabHeader extends PureComponent<Block> {
  override render() {
    const { className, children } = this.props;
    return <div className={clsx("ui-grid-solo ui-header ui-header-background tab-header", className)}>{children}</div>;
  }
}

export class HeaderLarge extends PureComponent<{ children?: ReactNode }> {
  override render() {
    return <div className="ui-header ui-header-large ui-header-background header-shadow">{this.props.children}</div>;
  }
}

export class HeaderMedium extends PureComponent<{ children?: ReactNode }> {
  override render() {
    return <div className="ui-header leadsHeader ui-header-background header-shadow">{this.props.children}</div>;
  }
}

export class Footer extends PureComponent<{ onClickCapture?: MouseEventHandler; children?: ReactNode }> {
  override render() {
    // The children and the capture handler arrive through the spread, so a property added to the
    // type reaches the div without further code.
    return <div {...this.props} className="position-footer ui-footer ui-bar-inherit" />;
  }
}

export class FooterHomePage extends PureComponent<{ children?: ReactNode }> {
  override render() {
    return <div className="position-footer-homePage ui-footer ui-bar-inherit">{this.props.children}</div>;
  }
}

export class Content extends PureComponent<StyledBlock & { onClickCapture?: MouseEventHandler }> {
  override render() {
    // `className` must come after the spread: in front of it, the caller's own value would replace
    // the joined one and `ui-content` would be lost.
    return <div {...this.props} className={clsx("ui-content", this.props.className)} />;
  }
}

export class ContentColleague extends PureComponent<StyledBlock> {
  override render() {
    const { className, style, children } = this.props;
    return (
      <div className={clsx("ui-content-Superlarge", className)} style={style}>
        {children}
      </div>
    );
  }
}
