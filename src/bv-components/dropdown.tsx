/*
 * Draws a dropdown that can hold one value or several, filter its entries by typed text and be
 * worked by mouse or keyboard. Each drawing collects the entries from the children, and the popup
 * shows those that pass the filter. Clicks on items and the Enter key meet in chooseValue, which
 * reports the pick and, with selection set, also goes through dispatchChange to store it if no
 * owner controls the value. Steps that need the redrawn menu, or must wait for a click to end, run
 * through later.
 */
import Popup from "bv-components/popup";
import { ignoreRestOfTap } from "bv-react-utils/double-tap";
import { drawnElement } from "bv-react-utils/drawn-element";
import { Message } from "bv-react-utils/intl";
import { ENTER } from "bv-react-utils/keyboard";
import clsx from "clsx";
import {
  type ChangeEvent,
  type CSSProperties,
  cloneElement,
  createRef,
  type DOMAttributes,
  type FocusEvent,
  Fragment,
  type FragmentInstance,
  type KeyboardEvent,
  type MouseEvent,
  PureComponent,
  type ReactElement,
  type ReactNode,
} from "react";
import {
  collectEntries,
  Divider,
  type DropdownValue,
  type Entries,
  type EntryProps,
  filterKeys,
  Header,
  Item,
  Menu,
  type MenuProps,
  WeakItem,
} from "./dropdown-menu";

export { Divider, Header, Item, Menu, WeakItem };

type Value = DropdownValue | readonly DropdownValue[] | null;

/**
 * Has the shape of a DOM change event, so a handler can read target.value as it does for an input.
 */
export interface DropdownChangeEvent {
  target: { type: "dropdown"; value: Value | undefined };
}

interface DropDownProps {
  children?: ReactNode;
  /** Keeps a value; without it the dropdown only reports picks. */
  selection?: boolean;
  multiple?: boolean;
  value?: Value;
  defaultValue?: Value;
  onChange?: (event: DropdownChangeEvent) => void;
  onSelectWeakItem?: (event: DropdownChangeEvent) => void;
  search?: boolean;
  /** "contains" finds the typed text anywhere in a label, else at its start. */
  searchType?: string;
  placeholder?: ReactNode;
  text?: string;
  textId?: string;
  labelClass?: string;
  alwaysShowChildren?: boolean;
  /**
   * Chosen values whose label has no usable cross.
   */
  mandatory?: readonly DropdownValue[];
  showDelete?: boolean;
  disabled?: boolean;
  open?: boolean;
  /**
   * Keeps the menu open after a pick when onClose is given, and stops Enter from choosing.
   */
  keepOpen?: boolean;
  /**
   * Runs after each pick of a selection dropdown, once the popup has been aligned again.
   */
  onClose?: () => void;
  onCancel?: () => void;
  onClosePopup?: () => void;
  onShowMenu?: () => void;
  onOpenChange?: (isOpen: boolean) => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
  onEnter?: () => void;
  onDelete?: () => void;
  onMouseLeave?: (event: MouseEvent) => void;
  onMouseOver?: (event: MouseEvent) => void;
  /**
   * Replaces the usual control: it keeps its own children, gets the click handler and has the
   * popup added behind them.
   */
  trigger?: ReactElement<Pick<DOMAttributes<Element>, "children" | "onClick">>;
  /**
   * Draws the popup without a control, so alignElt has to say where it belongs.
   */
  displayOnlyItems?: boolean;
  checkIsOutsideMouseClick?: (event: Event) => boolean;
  alignElt?: () => Element | null | undefined;
  id?: string;
  className?: string;
  style?: CSSProperties;
  fluid?: boolean;
  inline?: boolean;
  labeled?: boolean;
  checkable?: boolean;
  showSelection?: boolean;
  zIndex?: number;
  whiteDimmer?: boolean;
  closeOnShortcut?: boolean;
  menuProps?: MenuProps;
  menuClass?: string;
}

interface DropDownState {
  open: boolean;
  /**
   * Position among the keys that pass the filter, not among all entries; -1 if none matches.
   */
  selectedItemIndex: number;
  filter: string;
  /** The value of a dropdown that no owner controls. */
  value?: Value;
}

const BACKSPACE = 8;
const TAB = 9;

/**
 * Entries to move by for each keyCode: Page Up and Home go back 6, Page Down and End forward 6,
 * the up and down arrows 1. Left and right are absent and so still move the caret in the search
 * box.
 */
const keySteps: Record<number, number> = { 33: -6, 34: 6, 35: 6, 36: -6, 38: -1, 40: 1 };

/** Time for the click that ends a press outside the menu: the menu closes after it, whatever the click did. */
const CANCEL_DELAY = 100;

// A press on an icon of the control would else focus the control, which opens the menu.
const keepFocus = (event: MouseEvent) => event.preventDefault();

export class DropDown extends PureComponent<DropDownProps, DropDownState> {
  static Menu = Menu;
  static Item = Item;
  static WeakItem = WeakItem;
  static Header = Header;
  static Divider = Divider;

  /**
   * Settled once, at construction: a dropdown that starts with null or no value keeps its own
   * value from then on, even if the prop is set later.
   */
  private readonly controlled = this.props.value !== undefined && this.props.value !== null;
  private readonly popup = createRef<Popup>();
  private readonly menu = createRef<HTMLDivElement>();
  private readonly searchBox = createRef<HTMLInputElement>();
  /**
   * A fragment ref reaches whatever is drawn, be it the control or a trigger of the owner's.
   */
  private readonly drawn = createRef<FragmentInstance>();
  private mounted = false;

  /**
   * Must come after the fields that startState may need; it reads nothing but the props.
   */
  override state = this.startState();

  private startState(): DropDownState {
    const { children, open = false, multiple, value, defaultValue } = this.props;
    const chosen = multiple ? null : singleValue(value);
    // With two entries of one value the later is marked, in line with byKey. A value without an
    // entry gives -1, and no value gives the first entry.
    return {
      open,
      selectedItemIndex: chosen ? collectEntries(children).keys.lastIndexOf(chosen) : 0,
      filter: "",
      value: defaultValue || null,
    };
  }

  override componentDidMount() {
    this.mounted = true;
  }

  /**
   * Reporting here, from the state itself, covers every way of opening and closing and stays
   * silent when nothing changed. A menu that starts open is not reported.
   */
  override componentDidUpdate(_previous: DropDownProps, { open }: DropDownState) {
    if (this.state.open !== open) this.props.onOpenChange?.(this.state.open);
  }

  override componentWillUnmount() {
    this.mounted = false;
  }

  /** The chosen values; a single choice is a list of one. */
  getValue(): readonly DropdownValue[] {
    // Once controlled, the prop alone counts: a pick shows when the owner passes the new value
    // back.
    const value = this.controlled ? this.props.value : this.state.value;
    // With multiple, a value that is not a list counts as nothing chosen.
    if (this.props.multiple) return Array.isArray(value) ? value : [];
    const chosen = singleValue(value);
    return chosen ? [chosen] : [];
  }

  filterChanged = (event: ChangeEvent<HTMLInputElement>) => {
    const filter = event.target.value;
    // The old index may lie outside the shorter list, so the mark goes to the first match.
    this.setState({ filter, selectedItemIndex: this.shownKeys(filter).length ? 0 : -1 });
    // Waits until the filtered list is drawn, because the popup's size may have changed.
    this.later(() => this.popup.current?.align(true));
  };

  /**
   * The drawn menu and the keyboard both use this list, so that selectedItemIndex means the same
   * entry in both.
   */
  private shownKeys(filter = this.state.filter) {
    return filterKeys(collectEntries(this.props.children), filter, this.props.searchType);
  }

  private later(step: () => void, delay = 0) {
    // The timer is not cancelled on unmounting; the check makes a late step do nothing.
    setTimeout(() => this.mounted && step(), delay);
  }

  handleClick = (event: MouseEvent) => {
    event.stopPropagation();
    if (this.props.disabled) return;
    this.props.onShowMenu?.();
    // Focusing the box runs handleFocus, which opens the menu as well. The call below is still
    // needed when there is no search box or it already has the focus.
    this.searchBox.current?.focus();
    this.showMenu();
  };

  handleFocus = (event: FocusEvent) => {
    this.props.onFocus?.(event);
    this.showMenu();
  };

  showMenu() {
    this.setState({ open: true });
  }

  closeMenu = () => this.setState({ open: false });

  handleCancel = (press?: Event) => {
    // On the control itself, the rest of the tap would open the menu again; but a cross there does its work.
    const pressed = press?.target as Element | undefined;
    // A press on a cross inside the control is let through, so that its click can still remove the
    // value.
    const control = drawnElement(this.drawn.current);
    if (!(control?.contains(pressed ?? null) && pressed?.closest(".delete"))) ignoreRestOfTap(press);
    this.props.onCancel?.();
    this.props.onClosePopup?.();
    this.later(this.closeMenu, CANCEL_DELAY);
  };

  /**
   * Sits on the search box if there is one and otherwise on the control, so a key is handled once.
   */
  handleKey = (event: KeyboardEvent) => {
    const step = keySteps[event.keyCode];
    if (step) {
      event.preventDefault();
      this.offSetItem(step);
    } else if (event.keyCode === ENTER) {
      event.preventDefault();
      this.doEnter();
    } else if (event.keyCode === TAB) this.closeMenu();
    else if (event.keyCode === BACKSPACE && !(event.target as HTMLInputElement).value) {
      // Runs just when there is no text left to erase. Without a search box the target has no
      // value, so Backspace gets here each time.
      event.preventDefault();
      this.props.onDelete?.();
    }
  };

  doEnter() {
    const { open, selectedItemIndex } = this.state;
    const { keepOpen, onEnter, children } = this.props;
    // Undefined if nothing matches the filter, as the index is then -1; Enter then chooses nothing
    // but still calls onEnter.
    const key = this.shownKeys()[selectedItemIndex];
    if (!keepOpen && open && key !== undefined) this.chooseValue(collectEntries(children).byKey.get(key)?.value);
    onEnter?.();
  }

  offSetItem(step: number) {
    const { length } = this.shownKeys();
    if (!length) return;
    const { open, selectedItemIndex } = this.state;
    // Wraps at both ends. With 5 entries, -1 from the first gives (-1 % 5 + 5) % 5 = 4; adding the
    // length is needed because % keeps the minus sign. A closed menu opens on its first entry.
    const index = open ? (((selectedItemIndex + step) % length) + length) % length : 0;
    this.setState({ open: true, selectedItemIndex: index });
    // The menu may just be opening, so its items exist only after the next drawing.
    this.later(() => this.scrollSelectionIntoView(index));
  }

  scrollSelectionIntoView(index: number) {
    const menu = this.menu.current;
    // Counts on every entry drawing exactly one element, in the order of shownKeys.
    const item = menu?.children[index] as HTMLElement | undefined;
    if (!menu || !item) return;
    // Offsets count from the menu, as Menu is positioned relative. An item from 200 to 230 in a
    // menu 150 high scrolls it to 230 - 150 = 80, just far enough.
    const bottom = item.offsetTop + item.offsetHeight;
    if (item.offsetTop < menu.scrollTop) menu.scrollTop = item.offsetTop;
    else if (bottom > menu.scrollTop + menu.clientHeight) menu.scrollTop = bottom - menu.clientHeight;
  }

  /**
   * Three ways out: without selection the pick is only reported, with onClose the menu follows
   * keepOpen, and otherwise a single choice closes it while a multiple one leaves it open.
   */
  chooseValue = (picked?: DropdownValue, isWeak = false) => {
    const { children, selection, multiple, keepOpen = false, onClose } = this.props;
    // Clearing the filter brings back the full list, which is why the index below is looked up
    // among all keys.
    this.setState({ filter: "" });
    if (!selection) {
      this.report(picked, isWeak);
      this.later(this.closeMenu);
      return;
    }
    if (onClose) this.setState({ open: keepOpen });
    else if (!multiple)
      this.setState({ open: false, selectedItemIndex: collectEntries(children).keys.lastIndexOf(picked ?? "") });
    // With multiple the owner gets the whole new list, not the one value picked.
    this.dispatchChange(multiple ? toggle(this.getValue(), picked as DropdownValue) : picked, isWeak);
    // Runs after the new labels are drawn, since they can change the control's size and with it
    // the popup's place.
    this.later(() => {
      if (multiple) this.searchBox.current?.focus();
      this.popup.current?.align();
      onClose?.();
    });
  };

  private dispatchChange(value: Value | undefined, isWeak = false) {
    // A controlled value is left to the owner, who is told in either case.
    if (!this.controlled && !isWeak) this.setState({ value });
    this.report(value, isWeak);
  }

  private report(value: Value | undefined, isWeak: boolean) {
    const { onChange, onSelectWeakItem } = this.props;
    (isWeak ? onSelectWeakItem : onChange)?.({ target: { type: "dropdown", value } });
  }

  private clearValue(event: MouseEvent, value: DropdownValue) {
    event.preventDefault();
    // Otherwise the click would reach the control and open the menu. The label is a link, hence
    // preventDefault too.
    event.stopPropagation();
    this.dispatchChange(this.getValue().filter((chosen) => chosen !== value));
  }

  clearValues = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    // The empty value is a list with multiple and null without.
    this.dispatchChange(this.props.multiple ? [] : null);
  };

  private calcLabels({ byKey }: Entries) {
    return this.getValue().map((value) => {
      const entry = byKey.get(value);
      // Happens when the children no longer hold a chosen value. It loses its label but remains
      // part of the value.
      if (!entry) {
        console.error("A selected element of yout item has gone missing");
        return null;
      }
      // The hidden cross still takes up its space, so fixed labels look as wide as others of the
      // same text.
      const isFixed = this.props.mandatory?.includes(value);
      return (
        <a className="ui label" key={value}>
          {entry.label}
          <i
            className="delete icon"
            style={isFixed ? { visibility: "hidden" } : undefined}
            onMouseDown={keepFocus}
            onClick={isFixed ? undefined : (event) => this.clearValue(event, value)}
          />
        </a>
      );
    });
  }

  private calcSearchInput() {
    return (
      <input
        type="text"
        className="search"
        name="-search"
        aria-autocomplete="list"
        autoComplete="off"
        tabIndex={0}
        ref={this.searchBox}
        autoFocus={this.state.open}
        value={this.state.filter}
        onChange={this.filterChanged}
        onKeyDown={this.handleKey}
      />
    );
  }

  private renderTextDiv({ byKey }: Entries) {
    const { text, textId, labelClass, alwaysShowChildren } = this.props;
    // Without multiple there is at most one value.
    const [value] = this.getValue();
    if (value === undefined && !text && !textId) return null;
    // The fallback covers both no choice and a value that no entry has; the text or textId is then
    // shown.
    const { children, label } = byKey.get(value) ?? {};
    if (!children) return <div className="text">{text ?? <Message id={textId} />}</div>;
    return (
      <div className="text">
        {(alwaysShowChildren || !labelClass) && children}
        {labelClass && <span className={labelClass}>{label !== children && label}</span>}
      </div>
    );
  }

  private calcDeleteIcon() {
    const { showDelete, mandatory = [] } = this.props;
    // The cross needs at least one chosen value that is not mandatory; otherwise the arrow stays.
    const canClear = showDelete && this.getValue().some((value) => !mandatory.includes(value));
    if (!canClear) return <i aria-hidden="true" className="dropdown icon" />;
    return <i aria-hidden="true" className="delete icon" onMouseDown={keepFocus} onClick={this.clearValues} />;
  }

  private renderPopup(entries: Entries) {
    const { props } = this;
    // The checkable look follows selection unless it is set on its own.
    const { selection, checkable = selection, showSelection = true } = props;
    return (
      <Popup
        ref={this.popup}
        isOpen={this.state.open}
        className={clsx(
          "ui dropdown active visible popup-box",
          entries.menuClassName,
          props.className && `${props.className}-popup`,
          selection && "selection",
          checkable && "checkable",
          props.displayOnlyItems && "display-only-items",
        )}
        margin={-1}
        adjustWidth
        ifSmaller
        style={{ zIndex: props.zIndex || 1200, padding: 0 }}
        getAlignElt={() => props.alignElt?.() ?? drawnElement(this.drawn.current)}
        onCancel={this.handleCancel}
        closeOnShortcut={props.closeOnShortcut}
        dimmer={props.whiteDimmer}
        dimmerClassName="light"
        onClose={props.whiteDimmer ? () => this.later(this.closeMenu, CANCEL_DELAY) : undefined}
        checkIsOutsideMouseClick={
          props.displayOnlyItems ? (event) => props.checkIsOutsideMouseClick?.(event) ?? false : undefined
        }
        content={
          <Menu {...props.menuProps} nodeRef={this.menu}>
            {this.shownKeys().map((key, index) => {
              // Never missing: the keys come from the same children as these entries.
              const { item } = entries.byKey.get(key)!;
              // Plain DOM elements get a key and nothing more, as they cannot use the entry props.
              // Options are no case of this, since collectEntries has turned them into items.
              if (typeof item.type === "string") return cloneElement(item, { key });
              const entryProps: EntryProps = {
                multiple: props.multiple,
                menuClass: props.menuClass,
                selected: showSelection && index === this.state.selectedItemIndex,
                active: this.getValue().includes(key),
                onChooseValue: this.chooseValue,
              };
              return cloneElement(item, { key, ...entryProps });
            })}
          </Menu>
        }
      />
    );
  }

  private renderControl(entries: Entries) {
    const { props } = this;
    const { selection, checkable = selection } = props;
    // The placeholder gives way as soon as something is typed or chosen.
    const isEmpty = !this.state.filter && !this.getValue().length;
    return (
      <div
        role="listbox"
        id={props.id && `listbox${props.id}`}
        className={clsx(
          "ui dropdown",
          props.className,
          this.state.open && "active",
          props.showDelete && "showDelete",
          selection && "selection",
          props.fluid && "fluid",
          props.multiple && "multiple",
          props.inline && "inline",
          props.labeled && "labeled",
          props.disabled && "disabled",
          props.search && "search",
          checkable && "checkable",
        )}
        style={props.style}
        tabIndex={props.search ? undefined : 0}
        onKeyDown={props.search ? undefined : this.handleKey}
        onClick={this.handleClick}
        onFocus={this.handleFocus}
        onBlur={props.onBlur}
        onMouseLeave={props.onMouseLeave}
        onMouseOver={props.onMouseOver}
      >
        {props.multiple && this.calcLabels(entries)}
        {props.search && this.calcSearchInput()}
        {!props.multiple && !this.state.filter && this.renderTextDiv(entries)}
        {isEmpty && props.placeholder && <div className="default text">{props.placeholder}</div>}
        {this.calcDeleteIcon()}
        {this.renderPopup(entries)}
      </div>
    );
  }

  override render() {
    const { trigger, displayOnlyItems } = this.props;
    // Collected afresh each time, because the children may change between drawings.
    const entries = collectEntries(this.props.children);
    if (displayOnlyItems) return this.renderPopup(entries);
    return (
      <Fragment ref={this.drawn}>
        {trigger
          ? cloneElement(trigger, { onClick: this.handleClick }, trigger.props.children, this.renderPopup(entries))
          : this.renderControl(entries)}
      </Fragment>
    );
  }
}

/** A form model may hold the one choice as a list of one. */
function singleValue(value?: Value): DropdownValue | null {
  // A list of none or of several has no single choice and gives null: [7] gives 7, [7, 8] gives
  // null.
  if (Array.isArray(value)) return value.length === 1 ? value[0] : null;
  // Falsy values such as 0 and "" count as no choice here, so they cannot be shown as chosen in a
  // single dropdown.
  return (value as DropdownValue) || null;
}

/**
 * Builds a new list and leaves the old one untouched, as it may belong to the owner: picking 2 in
 * [1, 2] gives [1], picking 3 gives [1, 2, 3].
 */
const toggle = (values: readonly DropdownValue[], picked: DropdownValue) =>
  values.includes(picked) ? values.filter((value) => value !== picked) : [...values, picked];

export default DropDown;
