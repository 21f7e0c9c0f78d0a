/*
 * Wraps plain list elements and a divider in the class names that the style sheet expects. The
 * three `ul` variants share one set of classes and differ only in an added one; the `ol` leaves
 * its class to the caller.
 */
import clsx from "clsx";
import { type CSSProperties, PureComponent, type ReactNode } from "react";

type ListProps = { style?: CSSProperties; children?: ReactNode };

const inset = "ui-listview ui-listview-inset ui-corner-all ui-shadow";

export class ListView extends PureComponent<ListProps> {
  override render() {
    // The children arrive with the spread. `className` stands after it, so the fixed classes win
    // over one slipped in through the props.
    return <ul {...this.props} className={inset} />;
  }
}

export class ListViewWelcomePage extends PureComponent<ListProps> {
  override render() {
    return <ul {...this.props} className={clsx(inset, "welcomePage")} />;
  }
}

export class ListWelcomePage extends PureComponent<ListProps> {
  override render() {
    return <ul {...this.props} className={clsx(inset, "welcomePage-list")} />;
  }
}

export class ListViewAlphabet extends PureComponent<{ className?: string; children?: ReactNode }> {
  override render() {
    // Nothing is fixed here: `className` and children both come from the caller through the
    // spread.
    return <ol {...this.props} />;
  }
}

export class BlockDivider extends PureComponent<{ style?: CSSProperties }> {
  override render() {
    return <div className="block-divider" style={this.props.style} />;
  }
}
