/*
 * Keeps the worker's incoming and outgoing messages in the store, together with the unread ones
 * derived from them. A successful retrieval replaces both lists and attaches to each message its
 * direction and the colleagues it concerns. Later deletions and status changes go through one
 * helper, so the unread messages are worked out again whenever the lists are edited.
 */
import { listOf } from "../store/list-of";
import type { Message, MessageForm, MessagesState, StoredMessage } from "../store/message-types";
import { tableReducer } from "../store/reducer-table";
import { isSameId } from "../store/same-id";
import type { MessageAction } from "./message-actions";

export const initialMessageForm: MessageForm = {
  id: "",
  addresseeIds: [],
  expectReply: false,
  confidential: false,
  emergency: false,
  content: "",
  dateTime: "",
  replyToId: "",
  senderId: "",
  linkedEntityId: "",
  linkedEntityName: "",
};

const initialMessagesState: MessagesState = {
  ingoingMessages: [],
  outgoingMessages: [],
  unreadMessages: [],
  loading: false,
  error: null,
  colleague: { sortType: "appli.textSortbyDistance" },
  filterType: "received",
};

/**
 * Looks at the status alone, so it must be given incoming messages only: an outgoing one can have
 * the status SEND too.
 */
const unreadOf = (ingoingMessages: readonly StoredMessage[]) =>
  ingoingMessages.filter(({ status }) => status === "SEND");

/**
 * Copies the ids into a fresh plain array. A message without addresseeIds is returned as it is, so
 * the field stays absent.
 */
const withList = (message: Message): Message =>
  message.addresseeIds ? { ...message, addresseeIds: [...listOf(message.addresseeIds)] } : message;

/** Changes both lists alike, and counts the unread messages again. */
function changeLists(messages: MessagesState, change: (list: readonly StoredMessage[]) => StoredMessage[]) {
  const ingoingMessages = change(messages.ingoingMessages);
  return {
    ...messages,
    ingoingMessages,
    outgoingMessages: change(messages.outgoingMessages),
    unreadMessages: unreadOf(ingoingMessages),
  };
}

const manageMessage = tableReducer<MessagesState, MessageAction>(initialMessagesState, {
  FETCH_MESSAGES_BEGIN: (messages) => ({ ...messages, loading: true, error: null }),
  FETCH_MESSAGES_SUCCESS: (messages, { messages: reply, coWorkersList }) => {
    const coWorkers = listOf(coWorkersList);
    const ingoingMessages = listOf(reply.ingoingMessages).map((message): StoredMessage => {
      // Ids can differ in type, such as "7" and 7, hence isSameId. A sender who is not among the
      // colleagues gives an empty resource.
      const sender = coWorkers.find(({ id }) => isSameId(id, message.senderId));
      return { ...withList(message), resource: sender ? [sender] : [], messageType: "incoming" };
    });
    const outgoingMessages = listOf(reply.outgoingMessages).map((message): StoredMessage => {
      const addressees = listOf(message.addresseeIds);
      // Follows the order of the colleagues, not of the addressees, and keeps repeats. Colleagues
      // 7 and a with addressees a, "7", gone, a give 7, a, a.
      const resource = coWorkers.flatMap((one) => addressees.filter((id) => isSameId(id, one.id)).map(() => one));
      return { ...withList(message), resource, messageType: "outgoing" };
    });
    const unreadMessages = unreadOf(ingoingMessages);
    return { ...messages, ingoingMessages, outgoingMessages, unreadMessages, loading: false };
  },
  // Empties both lists but leaves unreadMessages untouched, so the last known unread messages
  // outlive a failed retrieval.
  FETCH_MESSAGES_FAILURE: (messages, { error = null }) => ({
    ...messages,
    loading: false,
    error,
    ingoingMessages: [],
    outgoingMessages: [],
  }),
  COLLEAGUE_SORT_TYPE: (messages, sortType) => ({ ...messages, colleague: { sortType } }),
  DELETE_MESSAGE: (messages, { deleteMsgs }) => {
    // A set keeps the test per message cheap. Ids are matched strictly here, so "7" would not
    // delete 7.
    const deleted = new Set(deleteMsgs.map(({ id }) => id));
    return changeLists(messages, (list) => list.filter(({ id }) => !deleted.has(id)));
  },
  MESSAGE_STATUS: (messages, { message, status }) =>
    changeLists(messages, (list) => list.map((one) => (one.id === message.id ? { ...one, status } : one))),
  MESSAGE_FILTER_TYPE: (messages, { filterType }) => ({ ...messages, filterType }),
});

export default manageMessage;
