/*
 * Shows the contacts of the appointments: a list that can be sorted and searched, and a page for
 * one contact with buttons to call or write. The store's table becomes an array in a selector, the
 * list view keeps a sorted copy of it in its state, and each render names and filters that copy.
 * On the page a press runs a launcher, which also gets the popup handle of the page for when no
 * phone is there.
 */
import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import {
  AddressLines,
  BackButton,
  Content,
  FieldDetailsBlock,
  FieldDetailsInfo,
  filterList,
  Header,
  IconButton,
  ListView,
  LongList,
  Page,
  sortList,
} from "../components/base-components";
import { ContactItem } from "../components/list-components";
import { ListHeader } from "../components/list-header";
import { MailAddress } from "../components/mail-address";
import { MobileOnlyAlert } from "../components/mobile-only-alert";
import type { ScreenProps } from "../components/screen-props";
import type { Contact } from "../store/contact-types";
import type { RootState } from "../store/state";
import { steady } from "../store/steady";
import { callContact, type Launcher, MTContact, mailToContact, smsContact } from "./contact-links";
import { fullName } from "./contact-widgets";

export { mailToContact } from "./contact-links";
export { ContactBlock, ContactButton, isReachable } from "./contact-widgets";

/** The field that each choice of the sort menu sorts by. */
const sortFields = {
  "appli.textSortbyName": "lastName",
  "appli.textSortbyFistname": "firstName",
  "appli.textSortbyCustomer": "customerName",
} as const;

type SortType = keyof typeof sortFields;

/**
 * Object.keys keeps the order in which the fields are written above, so that is the order the
 * header receives.
 */
const sortTypes = Object.keys(sortFields) as SortType[];

/**
 * The copy keeps the store's own array out of reach of the sort.
 */
const sorted = (contacts: readonly Contact[], sortType: SortType) =>
  sortList([...contacts], sortFields[sortType], "ascending");

interface ListProps extends Pick<ScreenProps, "onClickMenu"> {
  contacts: readonly Contact[];
}

interface ListState {
  /** As the store has them. */
  contacts?: readonly Contact[];
  /** In the chosen order. Where two are equal there, the order chosen before holds. */
  list: readonly Contact[];
  sortType: SortType;
  /** Nothing while the search bar is closed. */
  searchText?: string;
}

export class ContactsListView extends PureComponent<ListProps, ListState> {
  /**
   * One array for the whole class: a missing list is then the same object at each render, and
   * getDerivedStateFromProps does not take it for a new one.
   */
  static defaultProps = { contacts: [] };
  /**
   * The state has no contacts yet, so the first list in the props counts as new and gets sorted.
   */
  override state: ListState = { list: [], sortType: "appli.textSortbyName" };

  static getDerivedStateFromProps({ contacts }: ListProps, state: ListState) {
    // Compared by reference. React also calls this after each setState, and without the check the
    // list would then be sorted from the store's order again, which loses the order chosen before.
    // A new list does start from the store's order, with the current field alone.
    return contacts === state.contacts ? null : { contacts, list: sorted(contacts, state.sortType) };
  }

  /**
   * Sorts the list as it stands, not the store's. By first name, Ann Hollis comes before Ruth
   * Hollis; sorting by last name next finds the two equal and leaves Ann first. This rests on
   * sortList keeping equal entries in place.
   */
  private readonly sortBy = (sortType: SortType) =>
    this.setState(({ list }) => ({ sortType, list: sorted(list, sortType) }));

  override render() {
    const { list, sortType, searchText } = this.state;
    // The filter searches one field, so first and last name are joined into contactName for it.
    const named = list.map((contact) => ({ ...contact, contactName: fullName(contact) }));
    // Only a closed search bar skips the filter; an open one with an empty text still goes through
    // it.
    const shown = searchText === undefined ? named : filterList(named, "contactName", searchText);
    // There are two messages for two kinds of emptiness: no contacts at all, or a search text that
    // matches none.
    return (
      <Page>
        <ListHeader
          title="menu.buttonContact"
          searchPlaceholder="contact.searchPlaceholder"
          sortTypes={sortTypes}
          sortType={sortType}
          onSort={this.sortBy}
          onSearch={(text) => this.setState({ searchText: text })}
          onClickMenu={this.props.onClickMenu}
        />
        <Content>
          {list.length === 0 && <Message id="appli.msgNocontact" as="p" className="empty-list" />}
          {shown.length > 0 && (
            <ListView>
              <LongList>
                {shown.map((contact, place) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: one appointment may stand in the planning twice
                  <ContactItem key={`${contact.eventId} ${place}`} contact={contact} filterText={searchText} />
                ))}
              </LongList>
            </ListView>
          )}
          {searchText && shown.length === 0 && <Message id="appli.noResultsFound" as="p" className="empty-list" />}
        </Content>
      </Page>
    );
  }
}

interface ReachProps {
  label: string;
  /** The number or address; a contact without one has no buttons. */
  target?: string;
  /**
   * The icon also serves as the React key of its button, so one block must not use the same icon
   * twice.
   */
  buttons: readonly (readonly [icon: string, launcher: Launcher])[];
  /**
   * The component rather than its popup: the handle is read at the press, so one that was set
   * after the render is found too.
   */
  owner: { popup?: PopupHandle | null };
}

/** A number or an address with the buttons that use it. */
function Reach({ label, target, buttons, owner }: ReachProps) {
  // The test is for a string, not for a filled one: an empty target still shows the buttons, and a
  // missing one brings the message.
  return (
    <FieldDetailsBlock title={label} hasBorder>
      {typeof target === "string" ? (
        <div className="contact-reach">
          <span>
            <MailAddress>{target}</MailAddress>
          </span>
          {buttons.map(([icon, launcher]) => (
            <IconButton key={icon} icon={icon} onClick={(event) => launcher(event, target, owner.popup)} />
          ))}
        </div>
      ) : (
        <Message id="appli.msgNocontact" as="em" />
      )}
    </FieldDetailsBlock>
  );
}

export class ContactDetailsView extends PureComponent<{ contact?: Partial<Contact> }> {
  /**
   * Only a type: declare creates no field on the instance. Both Reach blocks read the handle
   * through owner.
   */
  declare popup?: PopupHandle | null;

  override render() {
    // Without a contact the page still renders: the defaults leave a blank name, an empty address,
    // and the message in place of both sets of buttons.
    const { contact = {} } = this.props;
    const { customerName, location = {}, phone, email } = contact;
    return (
      <Page>
        <Header>
          <BackButton />
          <Message id="contact.detailsHeader" as="h1" className="header-title" />
        </Header>
        <Content>
          <h2 className="title-page-detail-page">{fullName(contact)}</h2>
          <FieldDetailsBlock title="task.labelInfos" hasBorder>
            <strong>{customerName}</strong>
            <AddressLines {...location} />
            <FieldDetailsInfo
              label="task.labelComplementAddress"
              value={location.addressInfo}
              className="vlm-masked-field"
            />
          </FieldDetailsBlock>
          <Reach
            label="contact.labelPhone"
            target={phone}
            buttons={[
              ["call-black", callContact],
              ["sms-black", smsContact],
            ]}
            owner={this}
          />
          <Reach
            label="contact.labelMail"
            target={email}
            buttons={[
              ["videocam-black", MTContact],
              ["email-black", mailToContact],
            ]}
            owner={this}
          />
        </Content>
        <MobileOnlyAlert component={this} />
      </Page>
    );
  }
}

/** In the order of the planning. */
export const selectContactsListFromState = ({ contacts: { byEvent, eventIdList } }: RootState) =>
  eventIdList.map((id) => byEvent[id]);

/**
 * An unknown id gives undefined. Object.hasOwn keeps an id such as "constructor" from finding what
 * plain objects inherit.
 */
export const selectContactFromReduxState = ({ contacts }: RootState, eventId: string): Contact | undefined =>
  Object.hasOwn(contacts.byEvent, eventId) ? contacts.byEvent[eventId] : undefined;

/**
 * The selector makes a new array at each call, and connect compares its results by reference. Used
 * bare, it would make the view render and sort again after each change of the store, whatever had
 * changed.
 */
const steadyList = steady(selectContactsListFromState);

export const ReduxContactsListView = connect((state: RootState) => ({ contacts: steadyList(state) }))(ContactsListView);

/**
 * Because it takes a second parameter, connect runs this for new own props as well, so another
 * eventId finds its contact.
 */
export const ReduxContactDetailsView = connect((state: RootState, { eventId }: { eventId: string }) => ({
  contact: selectContactFromReduxState(state, eventId),
}))(ContactDetailsView);

export default ContactsListView;
