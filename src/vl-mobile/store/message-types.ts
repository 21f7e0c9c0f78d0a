import type { CoWorker } from "./settings-types";

export type MessageStatus = "SEND" | "DRAFT" | "READ" | "ACKNOWLEDGE" | "REPLY";

interface MessageFlags {
  expectReply?: boolean;
  confidential?: boolean;
  emergency?: boolean;
}

/** A message as the server sends it. */
export interface Message extends MessageFlags {
  id: string;
  addresseeIds?: string[];
  /** The appointment that the message is about. */
  linkedEntityId?: string;
  linkedEntityName?: string;
  content: string;
  /** An incoming message in the status "SEND" is unread. */
  status: MessageStatus;
  replyToId?: string;
  senderId: string;
  dateTime: string;
}

export interface StoredMessage extends Message {
  /** The sender of an incoming message, the addressees of an outgoing one, as far as they are known. */
  resource: CoWorker[];
  messageType: "incoming" | "outgoing";
}

/** What a request about a stored message names it by. */
export type MessageReference = Pick<Message, "id" | "addresseeIds" | "linkedEntityId" | "linkedEntityName">;

export interface MessageForm extends Required<MessageFlags> {
  id: string;
  addresseeIds: string[];
  content: string;
  dateTime: string;
  replyToId: string;
  senderId: string;
  linkedEntityId: string;
  linkedEntityName: string;
}

export type ColleagueSort =
  "appli.textSortbyDistance" | "appli.textSortbyName" | "appli.textSortbyFistname" | "appli.textSortbyFunction";

export type MessageFilter = "all" | "received" | "sent" | "unread";

export interface MessagesState {
  ingoingMessages: readonly StoredMessage[];
  outgoingMessages: readonly StoredMessage[];
  /** Counted by the menu and the home screen. */
  unreadMessages: readonly StoredMessage[];
  loading: boolean;
  error: number | null;
  colleague: { sortType: ColleagueSort };
  filterType: MessageFilter;
}
