/*
 * Shows one message with its marks, the linked appointment and the worker's reply, and lets the
 * worker delete it, mark it as unread or answer it. The message is looked up in the store by the
 * id of the page, and requests run in the current session. Their outcome arrives in the
 * component's state through a listener, where OutcomeNotice shows it. Deleting takes two steps:
 * the server deletes first, and the store follows when the worker closes the notice.
 */
import Input from "bv-components/base/input";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import type { ReactNode } from "react";
import { connect } from "react-redux";
import { goBack } from "router/history";
import { Link } from "router/router";
import {
  ActionButtonsGroup,
  Content,
  Footer,
  getFormattedDateTime,
  Header,
  headerIcon,
  IconButton,
  Page,
} from "../components/base-components";
import { MessagePicture, messageMarks, namesOf, writeMoment } from "../components/message-parts";
import { SendingScreen } from "../components/sending-screen";
import { keysOf, recordAt, recordKey, taskTypesOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { StoredMessage } from "../store/message-types";
import type { Dispatch, RootState } from "../store/state";
import {
  deleteMessages,
  fetchDeleteMessages,
  fetchMarkReadMessage,
  fetchMarkUnReadMessage,
  inSession,
} from "./message-actions";
import { listener, noOutcome, type Outcome, OutcomeNotice } from "./message-notice";
import {
  isUnread,
  namedForDeletion,
  namedForMark,
  selectMessageFormState,
  selectMessageSettings,
} from "./message-records";

interface MessageDetailsProps {
  messageId: string;
  /** Nothing when it was deleted, or when the last retrieval has failed. */
  message?: StoredMessage;
  /** The appointment that the message is about, if the planning has it. */
  linkedMsgEvent?: EventRecord;
  /** The worker's answer. */
  replyMessageObj?: StoredMessage;
  /**
   * Typed by the selector itself, so the two cannot drift apart.
   */
  settings: ReturnType<typeof selectMessageSettings>;
  dispatch: Dispatch;
}

interface MarkProps {
  icon: IconName;
  color: string;
  textColor?: string;
  children: ReactNode;
}

/**
 * Without a textColor the style holds undefined, which React leaves out, so the text keeps the
 * colour of its surroundings.
 */
const MarkRow = ({ icon, color, textColor, children }: MarkProps) => (
  <p className="message-mark" style={{ color: textColor }}>
    <SVGIcon raw name={icon} color={color} />
    {children}
  </p>
);

/** One message, which counts as read once it is opened. */
export class MessageDetailsView extends SendingScreen<MessageDetailsProps, Outcome> {
  override state: Outcome = noOutcome;

  override componentDidMount() {
    const { message } = this.props;
    // Opening a message that has been read already sends no request.
    if (message && isUnread(message)) this.markMessageAsRead(message);
  }

  private markMessageAsRead(message: StoredMessage) {
    // The worker has asked for nothing that he could be told of elsewhere.
    const { setState } = listener(this, "read");
    this.props.dispatch(inSession((session) => fetchMarkReadMessage(session, namedForMark(message), { setState })));
  }

  /**
   * Reading is marked on mounting alone, so the message stays unread while this page remains open.
   * Opened again, it is marked as read once more.
   */
  private markMessageAsUnRead(message: StoredMessage) {
    const report = listener(this, "unread");
    this.props.dispatch(inSession((session) => fetchMarkUnReadMessage(session, namedForMark(message), report)));
  }

  private onDeleteMessage(message: StoredMessage) {
    const report = listener(this, "delete");
    const messages = [namedForDeletion(message)];
    // With false the store keeps the message after the success. Otherwise the message prop would
    // vanish and the page would go empty behind the notice.
    this.props.dispatch(inSession((session) => fetchDeleteMessages(session, messages, report, false)));
  }

  /**
   * Runs for the notices of every outcome. After a failed deletion, or after a mark, it just
   * clears the notice and the message stays.
   */
  private readonly closeNotice = () => {
    const { messageId, dispatch } = this.props;
    // Taken before the reset below, which clears the very fields it is read from.
    const isDeleted = this.state.successNotif && this.state.actionType === "delete";
    this.setState(noOutcome);
    if (!isDeleted) return;
    // If the worker has left the page meanwhile, going back would take him away from another one.
    if (!this.hasClosed) goBack();
    // The store comes last, after the page has been told to go back, so that the worker does not
    // see it without its message. It also runs when the page has closed, since the server has
    // deleted the message in any case.
    dispatch(deleteMessages([{ id: messageId }]));
  };

  private renderHead({ resource, dateTime }: StoredMessage) {
    const { serverUrl, today } = this.props.settings;
    return (
      <div className="message-head">
        <MessagePicture resource={resource} serverUrl={serverUrl} />
        <strong>{namesOf(resource)}</strong>
        <strong>{writeMoment(dateTime, today)}</strong>
      </div>
    );
  }

  /**
   * Each row of messageMarks names a field of the message, and a mark appears when that field is
   * set. The reply is no such field: it is a message of its own, so its row is added separately.
   */
  private renderMarks(message: StoredMessage) {
    const { replyMessageObj } = this.props;
    return (
      <>
        {messageMarks.map(
          ({ field, label, ...look }) =>
            message[field] && (
              <MarkRow key={field} {...look}>
                <Message id={label} />
              </MarkRow>
            ),
        )}
        {replyMessageObj?.dateTime && (
          <MarkRow icon="arrow_left_bold" color="#5ABBED">
            <Message id="message.reply.dateTime" values={{ reply: getFormattedDateTime(replyMessageObj.dateTime) }} />
          </MarkRow>
        )}
      </>
    );
  }

  /**
   * The link uses the key of the record and not the id of the appointment, because one appointment
   * may have several slots, each with a record of its own.
   */
  private getMessageEventDetails(event: EventRecord) {
    return (
      <Link to={`/eventNewPage/${recordKey(event)}`} className="message-event">
        <strong className="link-text-bold">
          {event.id} {event.customerName}
        </strong>
        <span>{getFormattedDateTime(event.start).date}</span>
        {taskTypesOf(event).map(({ taskTypeId, taskTypeName }) => (
          <span key={taskTypeId}>{taskTypeName}</span>
        ))}
      </Link>
    );
  }

  /**
   * Deleting and marking act on the spot, while a reply is written on a page of its own that gets
   * the id of this message in its path.
   */
  private getFooterActionBtns(message: StoredMessage) {
    return (
      <Footer>
        <ActionButtonsGroup
          className="message-actions"
          actionButtonArrays={[
            { icon: "delete_icon", onClickFunc: () => this.onDeleteMessage(message) },
            { icon: "email_mark_as_unread", onClickFunc: () => this.markMessageAsUnRead(message) },
            { icon: "reply", locationPath: `/newMessage/reply/${message.id}` },
          ]}
        />
      </Footer>
    );
  }

  /**
   * There are three cases for the appointment: no linked id shows nothing, a linked id found in
   * the planning shows the link to it, and one that is not found shows a text saying so.
   */
  private renderMessage(message: StoredMessage) {
    const { linkedMsgEvent } = this.props;
    return (
      <>
        {this.renderHead(message)}
        {this.renderMarks(message)}
        <Input type="textarea" readOnly rows={1} className="message-content" value={message.content ?? ""} />
        {message.linkedEntityId &&
          (linkedMsgEvent ? (
            this.getMessageEventDetails(linkedMsgEvent)
          ) : (
            <Message id="message.noLinkedAppointment" as="p" className="field-block-bold-text" />
          ))}
      </>
    );
  }

  /**
   * The page must also work without a message, and then shows an empty picture. The notice stands
   * outside that choice, so an outcome remains visible either way. The footer needs an incoming
   * message, so the worker's own messages offer no actions.
   */
  override render() {
    const { message } = this.props;
    return (
      <Page id="messageDetailsPage">
        <Header>
          <IconButton svgIcon="chevron_left" svgIconProps={headerIcon} href="/messageList" />
        </Header>
        <Content>
          {message ? this.renderMessage(message) : <MessagePicture />}
          <OutcomeNotice outcome={this.state} failure="message.update.fail" onClose={this.closeNotice} />
        </Content>
        {message?.messageType === "incoming" && this.getFooterActionBtns(message)}
      </Page>
    );
  }
}

/** The appointment that a message is about: of several slots the first. */
const selectMessageEventFromState = ({ events }: RootState, eventId: string): EventRecord | undefined =>
  recordAt(events, keysOf(events, eventId)[0] ?? "");

/**
 * The reply is recognised by its replyToId. If the worker has answered several times, the first
 * one in the store is shown.
 */
const selectReplyMessageFromState = ({ messages }: RootState, messageId: string) =>
  messages.outgoingMessages.find(({ replyToId }) => replyToId === messageId);

/**
 * The appointment is looked up through the message, so it is missing whenever the message is. The
 * reply is found by the id of the page and does not need the message.
 */
function mapMessageDetailsStateToProps(state: RootState, { messageId }: { messageId: string }) {
  const message = selectMessageFormState(state, messageId);
  return {
    message,
    linkedMsgEvent: message?.linkedEntityId ? selectMessageEventFromState(state, message.linkedEntityId) : undefined,
    replyMessageObj: selectReplyMessageFromState(state, messageId),
    settings: selectMessageSettings(state),
  };
}

export const ReduxMessageDetailsView = connect(mapMessageDetailsStateToProps)(MessageDetailsView);
