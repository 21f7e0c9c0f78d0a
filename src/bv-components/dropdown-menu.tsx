/*
 * Holds the building blocks of a dropdown's menu and turns the children given to a dropdown into a
 * flat list of entries. collectEntries walks the children, opens groups and gives each entry a
 * key; filterKeys then narrows those keys by typed text. The dropdown clones the entries with
 * EntryProps, and a click on an item comes back through onChooseValue, with a flag that tells weak
 * items from normal ones.
 */
import { SVGIcon } from "bv-components/svg-icon";
import Tooltip from "bv-components/tooltip";
import { I18n, Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import {
  Children,
  type CSSProperties,
  isValidElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
  type Ref,
} from "react";

export type DropdownValue = string | number;

export interface MenuProps {
  children?: ReactNode;
  className?: string;
  menuClass?: string;
  style?: CSSProperties;
  maxHeight?: number | string;
  nodeRef?: Ref<HTMLDivElement>;
}

/** Inside a dropdown's children: a group, whose items are the dropdown's own. */
export const Menu = ({ children, className, menuClass, style, maxHeight, nodeRef }: MenuProps) => (
  <div
    role="option"
    ref={nodeRef}
    className={clsx("ui menu transition visible", className, menuClass)}
    style={{ ...style, position: "relative", width: "100%", ...(maxHeight && { maxHeight, overflowX: "auto" }) }}
  >
    {children}
  </div>
);

/** What the dropdown gives to each entry that it draws. */
export interface EntryProps {
  /**
   * Active marks a chosen value, selected the entry that the keyboard stands on.
   */
  active?: boolean;
  selected?: boolean;
  multiple?: boolean;
  menuClass?: string;
  onChooseValue?: (value: DropdownValue | undefined, isWeak: boolean) => void;
}

interface ItemProps extends EntryProps {
  value?: DropdownValue;
  children?: ReactNode;
  label?: string;
  labelKey?: string;
  icon?: IconName;
  id?: string;
  className?: string;
  style?: CSSProperties;
  disabled?: boolean;
  onClick?: (event: MouseEvent) => void;
  tootipLabelId?: string;
}

function ItemBlock({ isWeak, ...props }: ItemProps & { isWeak: boolean }) {
  const { value, children, label, labelKey, icon, tootipLabelId, disabled } = props;
  const block = (
    <div
      role="option"
      id={props.id}
      style={props.style}
      className={clsx(
        "item",
        props.className,
        props.active && "active",
        props.selected && "selected",
        tootipLabelId && "tooltipable",
        disabled && "disabled",
      )}
      onClick={(event) => {
        // The menu is drawn inside the control, so a click that went on up would run the control's
        // own handler and open the menu again. It stops for disabled items too.
        event.stopPropagation();
        if (disabled) return;
        // The dropdown handles the pick before the item's own onClick runs.
        props.onChooseValue?.(value, isWeak);
        props.onClick?.(event);
      }}
    >
      {children}
      {icon && <SVGIcon name={icon} />}
      {labelKey ? <I18n>{(intl) => intl.getString(labelKey)}</I18n> : label}
    </div>
  );
  if (!tootipLabelId) return block;
  return (
    <Tooltip info content={<Message id={tootipLabelId} />}>
      {block}
    </Tooltip>
  );
}

export const Item = (props: ItemProps) => <ItemBlock {...props} isWeak={false} />;

/** A pick is reported apart from the others and never stored. */
export const WeakItem = (props: ItemProps) => <ItemBlock {...props} isWeak />;

export const Header = ({ children }: { children?: ReactNode }) => <div className="header">{children}</div>;

export const Divider = () => <div className="divider" />;

export interface DropdownEntry {
  item: ReactElement<ItemProps>;
  value?: DropdownValue;
  label?: string;
  children?: ReactNode;
}

export interface Entries {
  /** One key for each entry, in order: its value, or a name made up for an entry without one. */
  keys: DropdownValue[];
  /** Of two entries with one value the later counts. */
  byKey: Map<DropdownValue, DropdownEntry>;
  /**
   * If there are several groups, the last one's class stays.
   */
  menuClassName?: string;
}

/**
 * Keys keep the order of the children across groups, which the dropdown's keyboard index relies
 * on.
 */
export function collectEntries(children: ReactNode): Entries {
  const entries: Entries = { keys: [], byKey: new Map() };
  let unnamed = 0;
  const collect = (nodes: ReactNode) =>
    Children.forEach(nodes, (child) => {
      // Skips plain text, null and false, so conditional children may be used.
      if (!isValidElement<ItemProps>(child)) return;
      const { props } = child;
      // A group adds no entry itself. Fragments are not opened: one would count as a single entry.
      if (child.type === Menu) {
        entries.menuClassName = props.className;
        collect(props.children);
        return;
      }
      const value = props.value ?? undefined;
      // Only a missing or null value gets a made-up key, such as "_0" for a first divider; 0 and
      // "" remain keys.
      const key = value ?? `_${unnamed++}`;
      // Without a label prop the last piece of direct text serves as the label, for the filter and
      // for the chosen value.
      const texts = Children.toArray(props.children).filter((content) => typeof content === "string");
      entries.keys.push(key);
      entries.byKey.set(key, {
        item: child.type === "option" ? <Item {...props} /> : child,
        value,
        label: props.label || texts.at(-1),
        children: props.children,
      });
    });
  collect(children);
  return entries;
}

/** The keys of the entries whose label holds the text, or begins with it. */
export function filterKeys({ keys, byKey }: Entries, filter: string, searchType?: string): DropdownValue[] {
  // With no filter, entries without a label, such as dividers, stay in the list; any typed text
  // drops them.
  if (!filter) return keys;
  const text = filter.toLowerCase();
  // The text "pan" finds "Japan" with "contains", but otherwise only labels such as "Panama".
  return keys.filter((key) => {
    const label = byKey.get(key)?.label?.toLowerCase();
    return label && (searchType === "contains" ? label.includes(text) : label.startsWith(text));
  });
}
