import { dayOf } from "../store/event-dates";
import type { Message, MessageReference, StoredMessage } from "../store/message-types";
import type { RootState } from "../store/state";
import { steady } from "../store/steady";
import { presentDay } from "../store/today";

/** What the screens of the messages read of the session. */
export const selectMessageSettings = steady(({ login, settings }: RootState) => ({
  serverUrl: login.serverUrl,
  today: dayOf(presentDay(settings)),
}));

export const selectMessageFormState = (
  { messages }: Pick<RootState, "messages">,
  messageId: string,
): StoredMessage | undefined =>
  [...messages.ingoingMessages, ...messages.outgoingMessages].find(({ id }) => id === messageId);

export const isUnread = ({ messageType, status }: Pick<StoredMessage, "messageType" | "status">) =>
  messageType === "incoming" && status === "SEND";

/** How a request to delete a message names it. */
export const namedForDeletion = ({ id, addresseeIds = [] }: Message) => ({ id, addresseeIds });

/** How a request to mark a message names it. */
export const namedForMark = (message: Message): MessageReference => ({
  ...namedForDeletion(message),
  linkedEntityId: message.linkedEntityId ?? "",
  linkedEntityName: message.linkedEntityName ?? "",
});
