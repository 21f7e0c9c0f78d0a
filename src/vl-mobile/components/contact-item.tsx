/*
 * Shows one contact as a list tile that links to the contact's page by `eventId`, with the search
 * text passed along for the name.
 */
import { PureComponent } from "react";
import { Link } from "router/router";
import type { Contact } from "../store/contact-types";
import { preventDoubleClick, SearchedText } from "./tile-parts";

interface ContactItemProps {
  contact?: Partial<Contact> & { contactName?: string };
  /** The list's search text. */
  filterText?: string;
}

export class ContactItem extends PureComponent<ContactItemProps> {
  override render() {
    const { contact = {}, filterText } = this.props;
    // An empty `contactName` also falls back to first and last name. Their defaults keep the word
    // "undefined" out of the joined text.
    const { contactName, firstName = "", lastName = "", customerName, eventId } = contact;
    return (
      <li>
        <Link to={`/contact/${eventId}`} onClick={preventDoubleClick}>
          <div className="contact-li">
            <p className="list-paragraph-line-up">
              <SearchedText text={contactName || `${firstName} ${lastName}`} search={filterText} />
            </p>
            <p className="list-paragraph-line-down">{customerName}</p>
          </div>
        </Link>
      </li>
    );
  }
}
