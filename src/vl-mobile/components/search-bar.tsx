/*
 * Draws a header with a back link and a search field that takes the focus at once. The text lives
 * in the state here, and typing and the clear icon both go through `search`, which stores it and
 * then tells the owner. The owner does the searching itself and decides what going back means.
 */
import Input from "bv-components/base/input";
import { I18n } from "bv-react-utils/intl";
import { asButton } from "bv-react-utils/keyboard";
import { type ChangeEvent, type MouseEvent, PureComponent } from "react";
import { Link } from "router/router";
import { nameOfIcon } from "./icon-names";
import { Header } from "./page";

interface SearchListBarProps {
  placeholder?: string;
  searchText?: string;
  onSearch: (text: string) => void;
  onBack: (event: MouseEvent<HTMLAnchorElement>) => void;
}

export class SearchListBar extends PureComponent<SearchListBarProps, { text: string }> {
  /**
   * Just the first `searchText` counts; a later one does not replace what has been typed.
   */
  override state = { text: this.props.searchText ?? "" };

  private search(text: string) {
    // Reported from the callback, so the state already holds the text when the owner hears of it.
    // There is no delay: each change of the input leads to a call, and clearing reports an empty
    // text.
    this.setState({ text }, () => this.props.onSearch(text));
  }

  private readonly handleChange = (event: ChangeEvent<HTMLInputElement>) => this.search(event.target.value);

  private readonly clearText = (event: MouseEvent) => {
    event.preventDefault();
    this.search("");
  };

  /**
   * The link's `#` is a mere placeholder, so its default is cancelled and `onBack` does the
   * leaving.
   */
  private readonly closeSearchBar = (event: MouseEvent<HTMLAnchorElement>) => {
    event.preventDefault();
    this.props.onBack(event);
  };

  override render() {
    const { placeholder } = this.props;
    return (
      <Header>
        <Link
          to="#"
          aria-label={nameOfIcon("back-white")}
          className="back-button header-menu-icon-left icon-back-white ui-link"
          onClick={this.closeSearchBar}
        />
        <div className="search-bar">
          <I18n>
            {(intl) => (
              <Input
                fluid
                autoFocus
                className="search-input-bar"
                placeholder={placeholder && intl.getString(placeholder)}
                value={this.state.text}
                onChange={this.handleChange}
                icon="close"
                iconProps={{ ...asButton, color: "#FFFFFF", "aria-label": intl.getString("task.buttonDelete") }}
                onClickIcon={this.clearText}
              />
            )}
          </I18n>
        </div>
      </Header>
    );
  }
}
