import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { type MouseEvent, PureComponent } from "react";
import { OwnedPopup, type OwnedProps } from "./popup-handle";

/** One entry, as `createOption` makes it or written by hand. */
export interface MenuEntry {
  /** Message key, unique within the menu. */
  label: string;
  /** The menu stays open unless this closes it. */
  onClick: (event: MouseEvent<HTMLElement>) => void;
  isDisabled?: boolean;
  /** Shown by the menu at the bottom of the screen only. */
  icon?: IconName;
}

interface MenuProps extends OwnedProps {
  menuOptions: readonly MenuEntry[];
  /** The element that the menu opens at. */
  alignObject?: Element | null;
  centeredPosition?: boolean;
  customPosition?: string;
  customWidth?: string;
}

interface EntryProps {
  option: MenuEntry;
  isActive?: boolean;
  hasIcon?: boolean;
}

function Entry({ option: { label, onClick, isDisabled, icon }, isActive, hasIcon }: EntryProps) {
  return (
    <li>
      <button
        type="button"
        className={clsx("ui-btn menu-entry", isDisabled && "btn-disabled", isActive && "active-sort")}
        disabled={isDisabled}
        onClick={onClick}
      >
        {hasIcon && icon && <SVGIcon raw name={icon} size={32} color="#808080" />}
        <Message id={label} />
      </button>
    </li>
  );
}

export class MenuPopup extends PureComponent<MenuProps & { sortType?: string }> {
  override render() {
    const { component, isOpen, openByClickOn, menuOptions, alignObject, centeredPosition, sortType } = this.props;
    const { customPosition, customWidth = "homePage-dropdown-size" } = this.props;
    return (
      <OwnedPopup
        {...{ component, isOpen, openByClickOn }}
        handle="menu"
        position={centeredPosition ? "screenCenter" : "auto"}
        getAlignElt={alignObject ? () => alignObject : undefined}
        className="popup-box menu-box"
      >
        {() => (
          <div className={customPosition}>
            <ul className={clsx("menu-entries", customWidth)}>
              {menuOptions.map((option) => (
                <Entry key={option.label} option={option} isActive={option.label === sortType} />
              ))}
            </ul>
          </div>
        )}
      </OwnedPopup>
    );
  }
}

/** A menu that marks the entry labelled `sortType`. */
export const MenuPopupSort = MenuPopup;

type BottomProps = Omit<MenuProps, "centeredPosition" | "customWidth"> & {
  /** Told when the sheet has closed, also by a tap beside it. */
  onClose?: () => void;
};

export class MenuPopupBottom extends PureComponent<BottomProps> {
  override render() {
    const { component, isOpen, openByClickOn, menuOptions, customPosition, onClose } = this.props;
    return (
      <OwnedPopup
        {...{ component, isOpen, openByClickOn, onClose }}
        handle="menu"
        dimmer
        left={0}
        className="popup-box-bottom"
      >
        {() => (
          <div className={customPosition}>
            <div className="menu-handle" />
            <ul className="menu-entries">
              {menuOptions.map((option) => (
                <Entry key={option.label} option={option} hasIcon />
              ))}
            </ul>
          </div>
        )}
      </OwnedPopup>
    );
  }
}
