/** The screens of the messages. */
export { MessageDetailsView, ReduxMessageDetailsView } from "./message-details";
export { MessageListView, ReduxMessageListView } from "./message-list";
export { NewMessageView, ReduxNewMessageView } from "./new-message";
