/*
 * Draws a row of tabs and, unless only the names are wanted, the content of the active one. The
 * active tab is kept in the state by its id, so the list may change its order without losing it.
 * After the start the id changes through changeActiveTab alone, which a click, the mount and an
 * update of the props lead to, and which also tells the owner. An update goes there by way of a
 * timer, so that the change comes after the render that caused it.
 */
import Tooltip from "bv-components/tooltip";
import { Message } from "bv-react-utils/intl";
import { asButton } from "bv-react-utils/keyboard";
import clsx from "clsx";
import { Component, type CSSProperties, type ReactElement, type ReactNode } from "react";

export interface Tab {
  id: string;
  /** A text is a message key. */
  label?: ReactNode;
  content?: ReactNode;
  tooltip?: string;
  /**
   * A hidden tab stays in the menu under a class of its own, keeps its index and can still be the
   * active one.
   */
  hidden?: boolean;
  disabled?: boolean;
  hasBorder?: boolean;
}

interface TabsProps {
  tabs?: Tab[];
  /** Active at first, again when it changes, and when the active tab leaves the list. */
  initActiveTab?: string;
  /**
   * The index counts hidden tabs too, and is undefined for an id that is not in the list.
   */
  onChangeActiveTab?: (tab: { id: string; index?: number }) => void;
  noChangeOnMount?: boolean;
  flex?: boolean;
  style?: CSSProperties;
  isIconTab?: boolean;
  /** One line that scrolls sideways. */
  inline?: boolean;
  right?: ReactNode;
  onlyTabsNames?: boolean;
  menuId?: string;
}

/** Of several tabs with one id, the last counts. */
const indexOf = (tabs: Tab[] = [], id: string) => tabs.map((tab) => tab.id).lastIndexOf(id);
const hasTab = (tabs: Tab[] | undefined, id: string) => indexOf(tabs, id) >= 0;

export default class Tabs extends Component<TabsProps, { activeTab: string }> {
  override state = { activeTab: this.props.initActiveTab ?? "" };
  private restart?: number;

  override componentDidMount() {
    const { activeTab } = this.state;
    // The state holds this id already; the call is there to tell the owner which tab is open at
    // the start. A disabled tab is not reported.
    if (!this.props.noChangeOnMount && activeTab) this.changeActiveTab(activeTab);
  }

  override componentDidUpdate(previous: TabsProps) {
    const { tabs, initActiveTab } = this.props;
    const { activeTab } = this.state;
    // Once, when the tab goes: the initial tab may be missing too, and would be asked for without end.
    const isLost = hasTab(previous.tabs, activeTab) && !hasTab(tabs, activeTab);
    // A tab that was missing before this update as well does not count as lost, so an id given
    // ahead of its tab is left alone.
    if (initActiveTab === previous.initActiveTab && !isLost) return;
    // One change waits at a time, the latest. tabInstead reads the props when the timer runs,
    // whereas isLost and initActiveTab are those of this update.
    clearTimeout(this.restart);
    this.restart = window.setTimeout(() => this.changeActiveTab(isLost ? this.tabInstead() : (initActiveTab ?? "")));
  }

  /** An owner that follows the active tab may still name the one that has just gone. */
  private tabInstead(): string {
    const { tabs = [], initActiveTab = "" } = this.props;
    // The initial tab wins whenever it is in the list. If it is named but missing, the first tab
    // that is neither hidden nor disabled takes over: with a hidden "a", a disabled "b" and a
    // plain "c", that is "c".
    if (!initActiveTab || hasTab(tabs, initActiveTab)) return initActiveTab;
    return tabs.find(({ hidden, disabled }) => !hidden && !disabled)?.id ?? initActiveTab;
  }

  override componentWillUnmount() {
    // A change still waiting would otherwise set the state and call the owner after the tabs are
    // gone.
    clearTimeout(this.restart);
  }

  private changeActiveTab(id: string) {
    const { tabs = [], onChangeActiveTab } = this.props;
    const index = indexOf(tabs, id);
    // The menu marks a disabled tab by a class only and keeps its click handler, so the refusal
    // has to happen here. An id that is not in the list finds no tab and passes.
    if (tabs[index]?.disabled === true) return;
    this.setState({ activeTab: id });
    onChangeActiveTab?.({ id, index: index < 0 ? undefined : index });
  }

  private addTooltip(title: ReactElement, tooltip: string | undefined, id: string) {
    if (!tooltip) return title;
    // The wrapper is now the item of the menu's list, so it needs the key that the link alone
    // would have carried.
    return (
      <Tooltip key={id} content={tooltip}>
        {title}
      </Tooltip>
    );
  }

  private renderMenu() {
    const { tabs = [], isIconTab, inline, right, menuId = "" } = this.props;
    const { activeTab } = this.state;
    const line = inline ? "no-wrapped thin-scrollbars" : "wrapped";
    return (
      <div id={menuId} className={clsx("ui pointing secondary menu", line, isIconTab && "inverted mobiletab")}>
        {tabs.map(({ id, label, tooltip, hidden, disabled }) =>
          this.addTooltip(
            <a
              {...asButton}
              key={id}
              id={id}
              className={clsx({ active: id === activeTab, hidden, disabled: disabled === true }, "item")}
              onClick={() => this.changeActiveTab(id)}
            >
              {typeof label === "string" ? <Message id={label} /> : label}
            </a>,
            tooltip,
            id,
          ),
        )}
        {right && <div className="menu right">{right}</div>}
      </div>
    );
  }

  override render() {
    const { tabs = [], flex = true, style, onlyTabsNames } = this.props;
    if (onlyTabsNames) return this.renderMenu();
    // An id without a tab gives index -1 and so undefined: the menu is drawn with no content below
    // it.
    const active = tabs[indexOf(tabs, this.state.activeTab)];
    // The content is keyed by the tab's id, so React builds it anew on a change of tab instead of
    // carrying state over from the last one.
    return (
      <div className={clsx("tabs", { flex })}>
        {this.renderMenu()}
        {active && (
          <div key={active.id} className={clsx("active", active.hasBorder && "segment", "ui")} style={style}>
            {active.content}
          </div>
        )}
      </div>
    );
  }
}
