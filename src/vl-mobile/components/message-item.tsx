/*
 * Shows one row of the message list and tells a tap from a long press. Pressing starts a timer; if
 * it runs out before the pointer lifts or leaves, the row is reported through `onSelect` and the
 * click that follows is stopped before it reaches the links. A short tap goes through to the
 * picture, which selects, or to the text, which opens the message. Whether the row is selected
 * comes back from the owner as `isSelected`; the row itself remembers only the press.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { usedStrings } from "language/choice";
import { type MouseEvent, PureComponent } from "react";
import { Link } from "router/router";
import type { StoredMessage } from "../store/message-types";
import type { CoWorker, DateValue } from "../store/settings-types";
import { mainColor } from "./main-color";
import { MessagePicture, messageMarks, namesOf, writeMoment } from "./message-parts";
import { SearchedText } from "./tile-parts";

interface MessageItemProps<Screen> {
  message: StoredMessage;
  index: number;
  resource?: readonly CoWorker[];
  /** The day whose messages show their time, and all others their day. */
  today?: DateValue;
  filterText?: string;
  isSelected?: boolean;
  onSelect: (message: StoredMessage, component: Screen) => void;
  /**
   * Handed back as the second argument of `onSelect`, so the callback learns which screen it
   * serves.
   */
  component: Screen;
  settings: { serverUrl?: string };
}

/** Milliseconds. */
const longPress = 500;

/** A message of the list. A tap on its picture selects it, and so does holding the row. */
export class MessageItem<Screen> extends PureComponent<MessageItemProps<Screen>> {
  private pressing?: ReturnType<typeof setTimeout>;
  /**
   * A plain field and not state, because nothing drawn depends on it. It is set when the timer
   * runs out and cleared by the click or by the next press.
   */
  private wasHeld = false;

  /**
   * Without this a timer still running would call `onSelect` for a row that is gone.
   */
  override componentWillUnmount() {
    this.release();
  }

  private readonly select = () => this.props.onSelect(this.props.message, this.props.component);

  /**
   * The old timer is cleared first, since a second finger would otherwise overwrite its handle and
   * leave it impossible to stop. Resetting `wasHeld` matters when a hold ended without a click:
   * the next short tap would be swallowed.
   */
  private readonly press = () => {
    this.release();
    this.wasHeld = false;
    this.pressing = setTimeout(() => {
      this.wasHeld = true;
      this.select();
    }, longPress);
  };

  private readonly release = () => clearTimeout(this.pressing);

  /** The click that ends a long press must not open the message. */
  private readonly swallowClick = (event: MouseEvent) => {
    // This is bound to the capture phase, so it runs before the handlers of the links inside. A
    // hold on the picture therefore selects once, at 500 ms, and not again by its click.
    if (!this.wasHeld) return;
    this.wasHeld = false;
    event.preventDefault();
    event.stopPropagation();
  };

  private renderNames(textClass: string) {
    const { message, resource = [] } = this.props;
    if (!resource.length) return null;
    return (
      <p className={textClass}>
        {message.messageType === "outgoing" && (
          <>
            <SVGIcon raw name="reply" color="#FFFFFF" className="msg-list-out-icon button-group-icon" />
            {"  "}
            <Message id="appli.textToCaps" />
            {": "}
          </>
        )}
        {namesOf(resource)}
      </p>
    );
  }

  /**
   * The linked id alone is enough for the line to appear, and so is a single mark; with neither
   * there is no empty paragraph. Marks keep the order of `messageMarks`.
   */
  private renderMarks() {
    const { message } = this.props;
    const shown = messageMarks.filter(({ field }) => message[field]);
    if (!message.linkedEntityId && !shown.length) return null;
    return (
      <p className="field-block-text">
        {message.linkedEntityId && <span className="link-text-bold field-inline-right">{message.linkedEntityId}</span>}
        {shown.map(({ icon, color }) => (
          <SVGIcon key={icon} raw name={icon} color={color} />
        ))}
      </p>
    );
  }

  override render() {
    const { message, index, resource, today, filterText, isSelected, settings } = this.props;
    const isDraft = message.status === "DRAFT";
    // Only incoming messages can be unread; an outgoing one with the same status stays in normal
    // weight.
    const isUnread = message.messageType === "incoming" && message.status === "SEND";
    const textClass = isUnread ? "field-block-bold-text" : "field-block-text";
    // A draft with id 12 leads to /newMessage/sendDraft/12, any other message to
    // /messageDetails/12. While the row is selected its text link uses "#" instead.
    const target = `${isDraft ? "/newMessage/sendDraft" : "/messageDetails"}/${message.id}`;
    return (
      <li
        id={`message_item_${index}`}
        className={clsx("message-tile", isSelected && "selected")}
        onPointerDown={this.press}
        onPointerUp={this.release}
        onPointerLeave={this.release}
        onPointerCancel={this.release}
        onContextMenu={(event) => event.preventDefault()}
        onClickCapture={this.swallowClick}
      >
        <Link
          to="#"
          aria-label={usedStrings["task.labelDefaultOption"]}
          className="message-picture"
          onClick={this.select}
        >
          {isSelected ? (
            <SVGIcon raw name="check_circle" color={mainColor} size={55} />
          ) : (
            <MessagePicture resource={resource} serverUrl={settings.serverUrl} />
          )}
        </Link>
        <Link to={isSelected ? "#" : target} className="message-text">
          <p className={clsx(textClass, "message-moment")}>{writeMoment(message.dateTime, today)}</p>
          <div>
            {isDraft && (
              <p className="field-block-bold-text" style={{ color: "#ad1111" }}>
                <Message id="message.draft" />
              </p>
            )}
            {this.renderNames(textClass)}
            <p className={textClass}>
              <SearchedText text={message.content} search={filterText} />
            </p>
            {this.renderMarks()}
          </div>
        </Link>
      </li>
    );
  }
}
