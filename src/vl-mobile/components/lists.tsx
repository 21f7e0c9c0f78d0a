import clsx from "clsx";
import { type CSSProperties, PureComponent, type ReactNode, startTransition } from "react";

type ListProps = { style?: CSSProperties; children?: ReactNode };

const inset = "ui-listview ui-listview-inset ui-corner-all ui-shadow";

export class ListView extends PureComponent<ListProps> {
  override render() {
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
    return <ol {...this.props} />;
  }
}

export class BlockDivider extends PureComponent<{ style?: CSSProperties }> {
  override render() {
    return <div className="block-divider" style={this.props.style} />;
  }
}

/** Rows that fill the screen; the others follow without making the worker wait. */
const firstRows = 20;

/** The entries of a list that may be hundreds; a list of other entries needs a key of its own. */
export class LongList extends PureComponent<{ children: readonly ReactNode[] }, { isWhole: boolean }> {
  override state = { isWhole: false };

  override componentDidMount() {
    startTransition(() => this.setState({ isWhole: true }));
  }

  override render() {
    const { children } = this.props;
    return this.state.isWhole ? children : children.slice(0, firstRows);
  }
}
