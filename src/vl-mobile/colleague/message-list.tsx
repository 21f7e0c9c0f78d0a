/*
 * Shows the worker's messages as one list, narrowed by the filter kept in the store and by a
 * search text kept on the screen. The header has three forms, chosen by the screen's state:
 * selection, search, or the plain one. Tapping rows builds up a selection, and the header's
 * buttons hand it over to be marked or deleted, emptying it at once. Each such request gets its
 * own listener, which writes the outcome back into this screen's state, where the notice reads it.
 * The lists themselves change only in the store and come back as props.
 */
import { Message } from "bv-react-utils/intl";
import type { MouseEvent } from "react";
import { connect } from "react-redux";
import { behindLoader, type PopupHandle } from "requests/calling-screen";
import {
  AddButton,
  Content,
  filterList,
  Header,
  headerIcon,
  IconButton,
  ListView,
  LongList,
  Page,
  SearchListBar,
} from "../components/base-components";
import { MessageItem } from "../components/list-components";
import { MenuButton } from "../components/menu-components";
import { PopupLoader, PopupRadioFilter } from "../components/popup-components";
import type { ScreenProps } from "../components/screen-props";
import { SendingScreen } from "../components/sending-screen";
import { fetchMessage } from "../event/event-actions";
import type { MessageFilter, StoredMessage } from "../store/message-types";
import type { Dispatch, RootState } from "../store/state";
import {
  fetchDeleteMessages,
  fetchMarkReadMessage,
  fetchMarkUnReadMessage,
  inSession,
  markMessages,
  setMessageFilterType,
} from "./message-actions";
import { listener, noOutcome, type Outcome, OutcomeNotice } from "./message-notice";
import { isUnread, namedForDeletion, namedForMark, selectMessageSettings } from "./message-records";

interface MessageListProps extends Pick<ScreenProps, "onClickMenu"> {
  ingoingMessages: readonly StoredMessage[];
  outgoingMessages: readonly StoredMessage[];
  filterType: MessageFilter;
  settings: ReturnType<typeof selectMessageSettings>;
  dispatch: Dispatch;
}

/**
 * Outcome is merged in at the top level because listeners call setState with those fields
 * directly, and the notice is given the whole state.
 */
interface MessageListState extends Outcome {
  openSearchBar: boolean;
  searchText: string;
  selectedMsgs: readonly StoredMessage[];
}

/** The worker's messages. Several can be marked or deleted together. */
export class MessageListView extends SendingScreen<MessageListProps, MessageListState> {
  override state: MessageListState = { openSearchBar: false, searchText: "", selectedMsgs: [], ...noOutcome };
  /**
   * With declare, these two fields exist for the type checker only. No initialiser is emitted that
   * could overwrite with undefined what was put there before.
   */
  declare loader?: PopupHandle | null;
  declare filter?: PopupHandle | null;

  /**
   * Retrieves on every mount, even when the store already holds messages, which stay on view
   * meanwhile.
   */
  override componentDidMount() {
    this.onRefreshMessages();
  }

  /**
   * The event is optional because mounting calls this without one, while the refresh button passes
   * its click.
   */
  readonly onRefreshMessages = (event?: MouseEvent) => {
    event?.preventDefault();
    const retrieve = () => this.props.dispatch(inSession((session) => fetchMessage(session, this)));
    behindLoader(this, retrieve, "loader");
  };

  readonly openSearchComponent = (event: MouseEvent) => {
    event.preventDefault();
    this.setState({ openSearchBar: true });
  };

  /**
   * The text is emptied along with the bar. Rows receive searchText as their filterText even when
   * the bar is closed, so a leftover text would still reach them.
   */
  readonly closeSearchComponent = (event: MouseEvent) => {
    event.preventDefault();
    this.setState({ openSearchBar: false, searchText: "" });
  };

  private readonly search = (searchText: string) => this.setState({ searchText });

  readonly changeFilter = (filter?: string) => this.props.dispatch(setMessageFilterType(filter as MessageFilter));

  /**
   * Only three filters have an entry in the table. With "all" the lookup gives undefined, and both
   * lists are joined, incoming messages first. An empty list is not undefined, so "sent" without
   * sent messages stays empty and does not fall back to everything.
   */
  getMessasgeList(): readonly StoredMessage[] {
    const { ingoingMessages, outgoingMessages, filterType } = this.props;
    const lists: Partial<Record<MessageFilter, readonly StoredMessage[]>> = {
      received: ingoingMessages,
      sent: outgoingMessages,
      unread: ingoingMessages.filter(isUnread),
    };
    return lists[filterType] ?? [...ingoingMessages, ...outgoingMessages];
  }

  /**
   * Compares ids and not objects, because the reducer replaces a message object when its status
   * changes or the lists are retrieved again. By identity, the row would then lose its selection.
   */
  private isSelected(message: StoredMessage) {
    return this.state.selectedMsgs.some(({ id }) => id === message.id);
  }

  /**
   * Toggles one message. With 1 and 2 selected, tapping 2 leaves 1, and tapping 3 gives 1, 2, 3. A
   * new array is built each time, so the old state is never altered.
   */
  readonly onSelectMsg = (message: StoredMessage, screen: MessageListView) => {
    const others = this.state.selectedMsgs.filter(({ id }) => id !== message.id);
    screen.setState({ selectedMsgs: this.isSelected(message) ? others : [...others, message] });
  };

  readonly onClickSelectBack = (event: MouseEvent) => {
    event.preventDefault();
    this.setState({ selectedMsgs: [] });
  };

  /** Gives the selected messages, which are selected no more. */
  private takeSelected(event: MouseEvent) {
    event.preventDefault();
    // React batches state updates made in an event handler, so the next line still reads the old
    // selection. Call this from click handlers only; elsewhere the update could already have been
    // applied, and the result would be empty.
    this.setState({ selectedMsgs: [] });
    return this.state.selectedMsgs;
  }

  /**
   * Names the messages before dispatching, since the selection is gone from the screen by the time
   * an answer comes. markMessages sends one request per message, whereas deletion below puts all
   * of them into a single request.
   */
  readonly markMessagesAsRead = (event: MouseEvent) => {
    const messages = this.takeSelected(event).map(namedForMark);
    this.props.dispatch(markMessages(messages, fetchMarkReadMessage, listener(this, "read")));
  };

  readonly markMessagesAsUnread = (event: MouseEvent) => {
    const messages = this.takeSelected(event).map(namedForMark);
    this.props.dispatch(markMessages(messages, fetchMarkUnReadMessage, listener(this, "unread")));
  };

  readonly onDeleteMessages = (event: MouseEvent) => {
    const messages = this.takeSelected(event).map(namedForDeletion);
    const report = listener(this, "delete");
    this.props.dispatch(inSession((session) => fetchDeleteMessages(session, messages, report, true)));
  };

  /**
   * Closing the notice restores noOutcome. Without that the flags would stay set and the notice
   * would be rendered again.
   */
  createNotif() {
    return (
      <OutcomeNotice outcome={this.state} failure="message.update.fail" onClose={() => this.setState(noOutcome)} />
    );
  }

  defineFilterGroup() {
    return {
      title: "message.filterStatusTitle",
      options: [
        { id: "all", text: "appli.filterAll" },
        { id: "received", text: "message.filterReceived" },
        { id: "sent", text: "message.filterSent" },
        { id: "unread", text: "message.filterUnread" },
      ],
    };
  }

  private renderSelectionHeader() {
    // One sent message in the selection is enough to hide both marking buttons: two received and
    // one sent leave only deletion. The check runs over all sent messages and not just the visible
    // ones, so it also holds for a selection made under another filter.
    const onlyAllowDelete = this.props.outgoingMessages.some((message) => this.isSelected(message));
    return (
      <Header className="selection-header">
        <IconButton svgIcon="chevron_left" svgIconProps={headerIcon} onClick={this.onClickSelectBack} />
        {!onlyAllowDelete && (
          <>
            <IconButton svgIcon="email_mark_as_unread" svgIconProps={headerIcon} onClick={this.markMessagesAsUnread} />
            <IconButton svgIcon="email_open" svgIconProps={headerIcon} onClick={this.markMessagesAsRead} />
          </>
        )}
        <IconButton svgIcon="delete_icon" svgIconProps={headerIcon} onClick={this.onDeleteMessages} />
      </Header>
    );
  }

  private renderHeader() {
    const { openSearchBar, searchText, selectedMsgs } = this.state;
    // A selection takes precedence over the search bar. openSearchBar and the text are left alone,
    // so the search returns as it was once nothing is selected.
    if (selectedMsgs.length) return this.renderSelectionHeader();
    if (openSearchBar)
      return (
        <SearchListBar
          placeholder="message.searchPlaceholder"
          searchText={searchText}
          onSearch={this.search}
          onBack={this.closeSearchComponent}
        />
      );
    return (
      <Header>
        <MenuButton onClick={this.props.onClickMenu} />
        <Message id="message.title" as="h1" className="header-title" />
        <PopupRadioFilter
          component={this}
          openByClickOn={<IconButton svgIcon="filter_variant" svgIconProps={headerIcon} />}
          filterOptions={this.defineFilterGroup()}
          filterType={this.props.filterType}
          onValidate={this.changeFilter}
        />
        <IconButton svgIcon="magnify" svgIconProps={headerIcon} onClick={this.openSearchComponent} />
        <IconButton svgIcon="refresh" svgIconProps={headerIcon} onClick={this.onRefreshMessages} />
      </Header>
    );
  }

  private renderList() {
    const { filterType, settings } = this.props;
    const { openSearchBar, searchText } = this.state;
    const messages = this.getMessasgeList();
    const rows = openSearchBar ? filterList(messages, "content", searchText) : messages;
    // The notice appears only when a search with some text finds nothing. In the other empty cases
    // the expression gives false or an empty string, and React draws nothing for either.
    if (!rows.length)
      return openSearchBar && searchText && <Message id="appli.noResultsFound" as="p" className="empty-list" />;
    // Keying the list by filter makes React build a new one when the filter changes, so nothing
    // the old list kept carries over. The row keys join type and id, which keeps an incoming and
    // an outgoing message with equal ids apart.
    return (
      <ListView>
        <LongList key={filterType}>
          {rows.map((message, index) => (
            <MessageItem
              key={`${message.messageType} ${message.id}`}
              index={index}
              message={message}
              resource={message.resource}
              today={settings.today}
              filterText={searchText}
              isSelected={this.isSelected(message)}
              settings={settings}
              component={this}
              onSelect={this.onSelectMsg}
            />
          ))}
        </LongList>
      </ListView>
    );
  }

  override render() {
    return (
      <Page id="messageListPage">
        {this.renderHeader()}
        <Content>
          {this.renderList()}
          <AddButton
            label="message.writePlaceholder"
            href="/newMessage/create/new"
            styleClass="float-icon-position-bottom"
          />
          {this.createNotif()}
          <PopupLoader component={this} idTextLoader="loader.loading" />
        </Content>
      </Page>
    );
  }
}

/**
 * No dispatch mapping is given to connect, so react-redux passes dispatch itself as a prop, which
 * the methods above rely on.
 */
const mapMessageListStateToProps = (state: RootState) => ({
  ingoingMessages: state.messages.ingoingMessages,
  outgoingMessages: state.messages.outgoingMessages,
  filterType: state.messages.filterType,
  settings: selectMessageSettings(state),
});

export const ReduxMessageListView = connect(mapMessageListStateToProps)(MessageListView);
