/*
 * Shows a list's title with its sort and search buttons, and swaps the whole header for a search
 * bar while one is open. Only two things are kept here: whether that bar is open, and which button
 * the sort menu aligns to. The chosen sort and the search text belong to the owner, who hears of
 * them through `onSort` and `onSearch`. The sort menu is opened and closed through the handle in
 * `menu`.
 */
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { headerIcon, IconButton, IconButtonMenu } from "./buttons";
import { MenuButton } from "./menu-components";
import { createOption } from "./menu-option";
import { MenuPopupSort } from "./menu-popups";
import { Header } from "./page";
import type { ScreenProps } from "./screen-props";
import { SearchListBar } from "./search-bar";

interface ListHeaderProps<Sort extends string> extends Pick<ScreenProps, "onClickMenu"> {
  title: string;
  searchPlaceholder: string;
  /** The entries of the sort menu, by their message keys. */
  sortTypes: readonly Sort[];
  sortType: Sort;
  onSort: (sortType: Sort) => void;
  /** Hears the text that the list is searched for; nothing once the search bar has closed. */
  onSearch: (searchText: string | undefined) => void;
  /** Further buttons, before that of the search. */
  children?: ReactNode;
}

interface ListHeaderState {
  /**
   * The sort button that was clicked, which the menu is aligned to; null until the first click.
   */
  iconButton: Element | null;
  openSearchBar: boolean;
}

/** The header of a list that is sorted and searched: the search bar takes its place. */
export class ListHeader<Sort extends string> extends PureComponent<ListHeaderProps<Sort>, ListHeaderState> {
  override state: ListHeaderState = { iconButton: null, openSearchBar: false };
  /**
   * `declare` emits no field, so the class itself never initialises this property. The popup
   * receives this instance as `component`. The handle is optional because the popup is not drawn
   * while the search bar is open.
   */
  declare menu?: PopupHandle | null;

  private readonly handleClick = (event: MouseEvent) => {
    event.preventDefault();
    // Opening waits for the callback, so that the popup has already been rendered with the button
    // to align to. `currentTarget` is read at once, since it is valid only while the event is
    // being handled.
    this.setState({ iconButton: event.currentTarget }, () => this.menu?.open());
  };

  /**
   * The owner is told first, then the menu closes. The new sort comes back as the `sortType` prop
   * and is not stored here.
   */
  private sortBy(sortType: Sort) {
    this.props.onSort(sortType);
    this.menu?.close();
  }

  private readonly openSearchComponent = (event: MouseEvent) => {
    event.preventDefault();
    this.setState({ openSearchBar: true });
    // An empty text says that a search has begun with nothing typed yet, as opposed to the
    // undefined that ends it. The owner can thus tell an open search bar from a closed one.
    this.props.onSearch("");
  };

  private readonly closeSearchComponent = () => {
    this.setState({ openSearchBar: false });
    this.props.onSearch(undefined);
  };

  override render() {
    const { title, searchPlaceholder, sortTypes, sortType, onSearch, onClickMenu, children } = this.props;
    // This early return unmounts the header together with its sort popup; closing the bar mounts
    // them afresh.
    if (this.state.openSearchBar)
      return <SearchListBar placeholder={searchPlaceholder} onSearch={onSearch} onBack={this.closeSearchComponent} />;
    return (
      <Header>
        <MenuButton onClick={onClickMenu} />
        <Message id={title} as="h1" className="header-title" />
        <IconButtonMenu svgIcon="sort_alphabetical" svgIconProps={headerIcon} onClick={this.handleClick} />
        {children}
        <IconButton svgIcon="magnify" svgIconProps={headerIcon} onClick={this.openSearchComponent} />
        <MenuPopupSort
          component={this}
          alignObject={this.state.iconButton}
          sortType={sortType}
          menuOptions={sortTypes.map((type) => createOption(type, () => this.sortBy(type)))}
        />
      </Header>
    );
  }
}
