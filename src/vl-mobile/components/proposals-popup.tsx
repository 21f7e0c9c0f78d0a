/*
 * Shows found appointments in a modal popup, where the worker can sort them through a menu in the
 * title bar. The outer component splits its props: those about ownership go to the popup, the rest
 * to the content, along with the function that closes it. The content keeps the sort order in its
 * state, sorts a copy of the list at each render and passes it to the owner's render function or
 * to a default radio group.
 */
import { PureComponent, type ReactNode } from "react";
import type { PopupHandle } from "requests/calling-screen";
import type { CandidateEvent } from "../store/home-types";
import { headerIcon, IconButtonMenu } from "./buttons";
import { createOption } from "./menu-option";
import { MenuPopupSort } from "./menu-popups";
import { framedBox, modal, type PopupButtonConfig, PopupButtons, PopupFrame } from "./popup-frame";
import { OwnedPopup, type OwnedProps } from "./popup-handle";
import { CheckboxRadioGroup } from "./proposal-chooser";
import { sortList } from "./sorting";

interface ProposalsProps {
  titleString?: string;
  /**
   * A button without `onClick` closes the popup. The texts serve as keys in the row, so they must
   * differ.
   */
  buttonsArray?: readonly PopupButtonConfig[];
  /** The setting `timeFormat`. */
  time?: string;
  list?: readonly CandidateEvent[];
  /** Shown in place of the popup's own choices; a function gets the list in the order that the worker has chosen. */
  children?: ReactNode | ((sorted: readonly CandidateEvent[]) => ReactNode);
}

/**
 * Maps each menu entry's message key to the field that it sorts by. The order here is the order in
 * the menu, and a new entry needs nothing else.
 */
const sortKeys = {
  "searcharound.distance": "searchedLocationDistance",
  "searcharound.time": "searchedLocationTime",
  "searcharound.priority": "priority",
};

type SortType = keyof typeof sortKeys;

interface ProposalsState {
  sortType: SortType;
  /**
   * The element that the menu aligns to. It is in the state so that the menu is rendered again
   * with it before it opens.
   */
  iconButton?: Element | null;
}

/** A component of its own, so that each opening starts with the order by distance. */
class Proposals extends PureComponent<ProposalsProps & { onClose: () => void }, ProposalsState> {
  override state: ProposalsState = { sortType: "searcharound.distance" };
  /**
   * Not assigned in this class, which hands itself to the menu as `component`; hence the `?.` at
   * each use.
   */
  menu?: PopupHandle | null;
  private menuIcon: IconButtonMenu | null = null;

  private readonly keepIcon = (icon: IconButtonMenu | null) => {
    this.menuIcon = icon;
  };

  /**
   * Opening waits for the callback of `setState`: by then the menu has been rendered with the icon
   * as its `alignObject`. Opened directly, the first time it would still have nothing to align to.
   */
  private readonly openMenu = () => this.setState({ iconButton: this.menuIcon?.iconButton }, () => this.menu?.open());

  /**
   * Built once for each mounted content, so the menu gets the same array at every render. Choosing
   * an entry sets the order and closes the menu, while the popup itself stays open.
   */
  private readonly menuOptions = (Object.keys(sortKeys) as SortType[]).map((sortType) =>
    createOption(sortType, () => {
      this.setState({ sortType });
      this.menu?.close();
    }),
  );

  private renderList() {
    const { list = [], time, children } = this.props;
    // The copy keeps the owner's list in its own order, whatever sorting does to its argument.
    const sorted = sortList([...list], sortKeys[this.state.sortType], "ascending");
    // Only a function receives the sorted list; a ready element is shown untouched by the menu.
    // The default group below reports its choice to nobody, so an owner that needs the chosen id
    // passes a function and renders its own choices.
    if (typeof children === "function") return children(sorted);
    return (
      children ?? (
        <CheckboxRadioGroup
          name="optimSolution-result"
          choicesEvents={sorted}
          timeFormat={time}
          onChange={() => undefined}
        />
      )
    );
  }

  override render() {
    const { titleString, buttonsArray = [], onClose } = this.props;
    const { sortType, iconButton } = this.state;
    const tools = (
      <>
        <IconButtonMenu
          ref={this.keepIcon}
          className="header-popup-tool"
          svgIcon="sort_alphabetical"
          svgIconProps={headerIcon}
          onClick={this.openMenu}
        />
        <MenuPopupSort
          component={this}
          alignObject={iconButton}
          sortType={sortType}
          menuOptions={this.menuOptions}
          customPosition="menu-popup"
        />
      </>
    );
    // The frame gets no `onClose`, so it shows no close icon: the buttons in the footer do the
    // closing.
    return (
      <PopupFrame
        title={titleString}
        tools={tools}
        footer={<PopupButtons buttonsConfig={buttonsArray} onClose={onClose} />}
      >
        {this.renderList()}
      </PopupFrame>
    );
  }
}

/** The appointments found around the worker, to choose one. */
export class ConfirmPopupSA extends PureComponent<ProposalsProps & OwnedProps> {
  override render() {
    // Whatever is not about ownership goes on to the content, so a new content prop needs no
    // change here. The popup takes the owner's `confirm` field; an owner with a second popup on
    // that field gives each its own `component` object.
    const { component, isOpen, openByClickOn, ...content } = this.props;
    return (
      <OwnedPopup {...{ component, isOpen, openByClickOn }} {...modal} handle="confirm" className={framedBox}>
        {(close) => <Proposals {...content} onClose={close} />}
      </OwnedPopup>
    );
  }
}
