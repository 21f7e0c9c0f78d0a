/*
 * Makes the requests that send, save, delete and mark messages, and the actions that change them
 * in the store. The request functions differ in name, fields and follow-up action, and hand these
 * to change, which posts the request and reports to the screen through successNotif and
 * errorNotif. A store action runs after a success only. The session is an argument of each
 * request, so inSession can supply the one that is current when the request starts.
 */
import { ask } from "requests/ask";
import { type CallingScreen, tell } from "requests/calling-screen";
import { type SessionSettings, workerOf } from "requests/session";
import type {
  ColleagueSort,
  Message,
  MessageFilter,
  MessageForm,
  MessageReference,
  MessageStatus,
} from "../store/message-types";
import type { CoWorker } from "../store/settings-types";
import type { AnyAction, Thunk } from "../store/state";

/** The first three come from the retrieval of the messages, which goes with the planning download. */
export type MessageAction =
  | { type: "FETCH_MESSAGES_BEGIN" }
  | {
      type: "FETCH_MESSAGES_SUCCESS";
      params: {
        messages: { ingoingMessages?: readonly Message[]; outgoingMessages?: readonly Message[] };
        coWorkersList: readonly CoWorker[] | undefined;
      };
    }
  | { type: "FETCH_MESSAGES_FAILURE"; params: { error?: number } }
  | { type: "COLLEAGUE_SORT_TYPE"; params: ColleagueSort }
  | { type: "DELETE_MESSAGE"; params: { deleteMsgs: readonly Pick<Message, "id">[] } }
  | { type: "MESSAGE_STATUS"; params: { message: Pick<Message, "id">; status: MessageStatus } }
  | { type: "MESSAGE_FILTER_TYPE"; params: { filterType: MessageFilter } };

export const setColleagueSortType = (sortType: ColleagueSort): MessageAction => ({
  type: "COLLEAGUE_SORT_TYPE",
  params: sortType,
});
export const deleteMessages = (deleteMsgs: readonly Pick<Message, "id">[]): MessageAction => ({
  type: "DELETE_MESSAGE",
  params: { deleteMsgs },
});
export const setMessageStatus = (message: Pick<Message, "id">, status: MessageStatus): MessageAction => ({
  type: "MESSAGE_STATUS",
  params: { message, status },
});
export const setMessageFilterType = (filterType: MessageFilter): MessageAction => ({
  type: "MESSAGE_FILTER_TYPE",
  params: { filterType },
});

/**
 * The screen may be absent: a request can be made with nobody to tell.
 */
type Screen = CallingScreen | null | undefined;

/** Posts an operation on messages and tells the calling screen how it went; a success may change the store. */
const change =
  (
    name: string,
    { serverUrl, sessionId }: SessionSettings,
    fields: object,
    component: Screen,
    onSuccess?: AnyAction,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    // A failure comes back as an answer with a reason, so the cases are told apart here without a
    // catch.
    const answer = await dispatch(ask({ name, serverUrl, sessionId, fields, lines: { lost: "[warn] " } }));
    if (answer.ok) {
      // Both flags are set each time, so an earlier failure does not stay beside a new success.
      // The screen is told before the store changes, because that change may take away the message
      // it is showing.
      tell(component, { successNotif: true, errorNotif: false });
      if (onSuccess) dispatch(onSuccess);
      return;
    }
    // The screen hears nothing in this case: neither flag changes, so no notice of success or
    // failure follows from here.
    if (answer.reason === "session") return;
    // A refusal is the one failure logged here with its detail and code; the screen is told of the
    // others in the same way.
    if (answer.reason === "refused") console.error(answer.detail, answer.code);
    tell(component, { errorNotif: true, successNotif: false });
  };

type Addressees = readonly string[] | string | undefined;
type Values = Partial<MessageForm>;

/**
 * One addressee may come as a bare string: "12" becomes ["12"], and undefined becomes an empty
 * list.
 */
const listed = (addressees: Addressees) => (typeof addressees === "string" ? [addressees] : (addressees ?? []));

/**
 * Flags that were never set are sent as false, so the request carries all three.
 */
const flags = ({ expectReply, confidential, emergency }: Values) => ({
  expectReply: Boolean(expectReply),
  confidential: Boolean(confidential),
  emergency: Boolean(emergency),
});

/**
 * The || also turns null into an empty string, which here means that nothing is linked.
 */
const link = ({ linkedEntityId, linkedEntityName }: Partial<MessageReference>) => ({
  linkedEntityId: linkedEntityId || "",
  linkedEntityName: linkedEntityName || "",
});

/**
 * The common shape of new messages, sent drafts and replies. An empty id marks a message that has
 * not been saved before; a draft keeps its own id.
 */
const written = (id: string, addressees: Addressees, content: string, values: Values) => ({
  id,
  addresseeIds: listed(addressees),
  ...link(values),
  content,
  status: "SEND",
  replyToId: values.replyToId || "",
  ...flags(values),
});

/** Sends a new message, or a saved draft. */
export const fetchSendMessage = (
  settings: SessionSettings,
  addressees: Addressees,
  text: string,
  component: Screen,
  values: Values,
  draftMessageId = "",
) => change("sendMessage", settings, { message: written(draftMessageId, addressees, text, values) }, component);

/**
 * Two messages travel together: the one that is answered, reduced to its id and link, and the
 * reply. The reply takes its link and its replyToId from values, not from message, so the caller
 * has to fill them in there.
 */
export const fetchReplyMessage = (
  settings: SessionSettings,
  message: MessageReference,
  addressees: Addressees,
  text: string,
  component: Screen,
  values: Values,
) =>
  change(
    "replyMessage",
    settings,
    { message: { id: message.id, ...link(message) }, replyMessage: written("", addressees, text, values) },
    component,
  );

export const fetchSaveDraftMessage = (
  settings: SessionSettings,
  draftId: string | undefined,
  text: string | undefined,
  values: Values,
  component: Screen,
) => {
  // Id, addressees and text may all be missing, so a draft can be saved at any stage of writing.
  const message = {
    id: draftId ?? "",
    addresseeIds: values.addresseeIds ?? [],
    content: text ?? "",
    status: "DRAFT",
    ...flags(values),
  };
  return change("saveDraftMessage", settings, { message }, component);
};

/** `canUpdateStore`: the messages go from the store at once; else the caller removes them when it is ready. */
export const fetchDeleteMessages = (
  settings: SessionSettings,
  messages: readonly Pick<Message, "id" | "addresseeIds">[],
  component: Screen,
  canUpdateStore: boolean,
) => change("deleteMessages", settings, { messages }, component, canUpdateStore ? deleteMessages(messages) : undefined);

/**
 * The action is built at once, but change dispatches it after a success only, so a failed request
 * leaves the message unread in the store.
 */
export const fetchMarkReadMessage = (settings: SessionSettings, message: MessageReference, component: Screen) =>
  change("readMessage", settings, { message }, component, setMessageStatus(message, "READ"));

/**
 * Unread has no status of its own: the message goes back to "SEND", the status it was sent with.
 */
export const fetchMarkUnReadMessage = (settings: SessionSettings, message: MessageReference, component: Screen) =>
  change("unreadMessage", settings, { message }, component, setMessageStatus(message, "SEND"));

/** Makes a request in the session that is open when it starts: an earlier request may have had to open a new one. */
export const inSession =
  (request: (session: SessionSettings) => Thunk<Promise<void>>): Thunk<Promise<void>> =>
  (dispatch, getState) =>
    dispatch(request(getState().login));

/** Milliseconds between two messages that are marked together, and before the first. */
const pace = 500;

/** Marks messages one after the other, also when the worker has left the screen meanwhile. */
export const markMessages =
  (
    messages: readonly MessageReference[],
    mark: typeof fetchMarkReadMessage | typeof fetchMarkUnReadMessage,
    component: Screen,
  ): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Remembered before the first wait, to be compared after each one.
    const worker = workerOf(getState());
    for (const message of messages) {
      // Three messages start at about 500, 1000 and 1500 milliseconds.
      await new Promise((resolve) => setTimeout(resolve, pace));
      // Checked after the wait, as another worker may have logged in during it; the remaining
      // messages must not be marked in that worker's session.
      if (workerOf(getState()) !== worker) return;
      // The request is not awaited, so a slow answer does not hold up the next message. inSession
      // reads the login anew for each one.
      dispatch(inSession((session) => mark(session, message, component)));
    }
  };
