/*
 * Keeps the worker's messages in the office's two lists, ingoing and outgoing. Reading, unreading
 * and answering change the status of an ingoing message; writing goes through keep into the
 * outgoing list. Lists are replaced on the shared messages object, so the next retrieveMessage
 * sees the result. The operations that change something return undefined, which the caller reports
 * as plain success.
 */
import { type Message, type Sample, wireTime, worker } from "./sample-day";

type Body = Record<string, unknown>;

/** What the office knows that the messages' operations need. */
interface Office {
  messages: Sample["messages"];
  newId(kind: string): string;
}

/** Keeps what the worker wrote; a draft that it was before gives way to it. */
function keep({ messages, newId }: Office, written: Message, more: Partial<Message> = {}) {
  // An empty id means a new message; an id already given is kept, so that the older version can be
  // found and removed.
  const id = written.id || newId("W-M");
  const others = messages.outgoingMessages.filter((message) => message.id !== id);
  const dateTime = wireTime(new Date());
  // The order matters: `more` overrides what was written, while id, sender and time are set here
  // whatever the phone sent.
  messages.outgoingMessages = [...others, { ...written, ...more, id, senderId: worker.id, dateTime }];
}

/**
 * Looks at ingoing messages only; an id that is not among them changes nothing.
 */
function setStatus({ messages }: Office, { id }: Message, status: string) {
  for (const message of messages.ingoingMessages) if (message.id === id) message.status = status;
}

export const messageOperations = {
  retrieveMessage: (office: Office) => office.messages,

  sendMessage(office: Office, { message }: Body) {
    keep(office, message as Message);
    return undefined;
  },

  // Stored just as a sent message is; the status that the phone wrote into it is what tells them
  // apart.
  saveDraftMessage(office: Office, { message }: Body) {
    keep(office, message as Message);
    return undefined;
  },

  replyMessage(office: Office, { message, replyMessage }: Body) {
    const answered = message as Message;
    setStatus(office, answered, "REPLY");
    keep(office, replyMessage as Message, { replyToId: answered.id });
    return undefined;
  },

  readMessage(office: Office, { message }: Body) {
    setStatus(office, message as Message, "READ");
    return undefined;
  },

  unreadMessage(office: Office, { message }: Body) {
    setStatus(office, message as Message, "SEND");
    return undefined;
  },

  // The ids may belong to either list, so both are filtered.
  deleteMessages({ messages }: Office, body: Body) {
    const ids = (body.messages as Message[]).map(({ id }) => id);
    const isKept = ({ id }: Message) => !ids.includes(id);
    messages.ingoingMessages = messages.ingoingMessages.filter(isKept);
    messages.outgoingMessages = messages.outgoingMessages.filter(isKept);
    return undefined;
  },
};
