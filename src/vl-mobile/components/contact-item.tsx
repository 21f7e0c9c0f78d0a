import { type MouseEvent, PureComponent } from "react";
import { Link } from "router/router";
import type { Contact } from "../contact/contact-reducers";

/** The second tap of a double tap would open the route again. */
export function preventDoubleClick(event: MouseEvent): void {
  if (event.detail === 2) event.preventDefault();
}

/** A text in which every occurrence of what the worker searches stands out. */
export function SearchedText({ text, search }: { text: string; search?: string }) {
  if (!search) return text;
  const literally = search.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&");
  // The group makes the occurrences every second piece.
  return text.split(new RegExp(`(${literally})`, "gi")).map((piece, place) =>
    place % 2 ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a piece is its place in the text
      <span key={place} className="char-color-text">
        {piece}
      </span>
    ) : (
      piece
    ),
  );
}

interface ContactItemProps {
  contact?: Partial<Contact> & { contactName?: string };
  /** The list's search text. */
  filterText?: string;
}

export class ContactItem extends PureComponent<ContactItemProps> {
  override render() {
    const { contact = {}, filterText } = this.props;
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
