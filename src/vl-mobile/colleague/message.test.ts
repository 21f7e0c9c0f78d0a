/*
 * Runs the message actions against a store whose server gives prepared replies, then checks what
 * was sent, what the store holds and what the screen was told. Every test starts from the same
 * retrieval of three messages, dispatched straight into the store without a request. The cases
 * cover the reducer's bookkeeping, the outcomes of a single marking, the shape of the request
 * bodies, and marking in sequence while sessions change.
 */
import { afterEach, expect, test, vi } from "vitest";
import { accepted, refused, storeWithServer } from "../../../tests/store-and-server";
import {
  deleteMessages,
  fetchDeleteMessages,
  fetchMarkReadMessage,
  fetchReplyMessage,
  fetchSaveDraftMessage,
  fetchSendMessage,
  markMessages,
  setMessageStatus,
} from "./message-actions";

// Undoes fake timers, stubbed globals and the silenced console, so that no test leaks into the
// next.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const settings = { serverUrl: "http://x/", sessionId: "s1" };
/**
 * One id is a string and the other a number on purpose: the outgoing message below names "7",
 * which must still find colleague 7.
 */
const [a, b] = ["a", 7].map((id) => ({ id, firstName: "Ada", lastName: "Lind" }));
const retrieved = {
  type: "FETCH_MESSAGES_SUCCESS",
  params: {
    messages: {
      ingoingMessages: [
        { id: "1", status: "SEND", senderId: "a" },
        { id: "2", status: "ACKNOWLEDGE", senderId: "gone" },
      ],
      outgoingMessages: [{ id: "3", status: "SEND", addresseeIds: ["a", "7", "gone", "a"] }],
    },
    coWorkersList: [b, a],
  },
};

function messagesWith(...replies: object[]) {
  const store = storeWithServer(...replies);
  store.dispatch(retrieved);
  // Reads the store anew at each call, so it can be asked again after every dispatch.
  const unread = () => store.getState().messages.unreadMessages.map(({ id }) => id);
  return { ...store, unread };
}

test("messages know their colleagues, and only incoming ones count as unread", () => {
  const { dispatch, getState, unread } = messagesWith();
  const { ingoingMessages, outgoingMessages } = getState().messages;
  // The sender "gone" yields an empty list. For message 3 the result follows the order of
  // coWorkersList, b before a, and a appears twice because it is addressed twice.
  expect([...ingoingMessages, ...outgoingMessages].map(({ resource }) => resource)).toEqual([[a], [], [b, a, a]]);
  expect(unread()).toEqual(["1"]);
  // Both get the status SEND, but only message 2 becomes unread, since 3 is outgoing.
  for (const id of ["2", "3"]) dispatch(setMessageStatus({ id }, "SEND"));
  expect(unread()).toEqual(["1", "2"]);
  dispatch(deleteMessages([{ id: "1" }, { id: "3" }]));
  expect(unread()).toEqual(["2"]);
  dispatch({ type: "FETCH_MESSAGES_FAILURE", params: { error: 5 } });
  expect(getState().messages).toMatchObject({ ingoingMessages: [], outgoingMessages: [], error: 5 });
  // A failed retrieval empties the lists, yet the unread messages stay as they were.
  expect(unread()).toEqual(["2"]);
});

// Rows without unread expect message 1 to remain unread, through the default in the parameters. A
// reply of refused(10) leads to one more attempt: followed by success, the screen hears only of
// the success, and a second refusal(10) is reported as an error.
test.each([
  { name: "a success", replies: [accepted()], unread: [], told: [{ successNotif: true, errorNotif: false }] },
  { name: "a lost session", replies: [refused(10), accepted()], unread: [], told: [{ successNotif: true }] },
  { name: "a session lost twice", replies: [refused(10), refused(10)], told: [{ errorNotif: true }] },
  { name: "a refusal", replies: [refused(5)], told: [{ errorNotif: true, successNotif: false }] },
  { name: "no network", replies: [new TypeError("no net")], told: [{ errorNotif: true, successNotif: false }] },
])("marking a message as read meets $name", async ({ replies, unread = ["1"], told }) => {
  // Keeps errors logged on the way out of the test output.
  vi.spyOn(console, "error").mockReturnValue();
  const store = messagesWith(...replies);
  const screen = { setState: vi.fn() };
  await store.dispatch(fetchMarkReadMessage(settings, { id: "1" }, screen));
  expect(store.unread()).toEqual(unread);
  // Only the listed fields are compared, but the arrays must be equally long, so the screen has to
  // be told exactly once.
  expect(screen.setState.mock.calls.map(([fields]) => fields)).toMatchObject(told);
});

test("messages are written as the server reads them", async () => {
  const { dispatch, sent, getState } = messagesWith(accepted(), accepted(), accepted(), accepted());
  const off = { expectReply: false, confidential: false, emergency: false };
  const plain = { linkedEntityId: "", linkedEntityName: "", status: "SEND", replyToId: "" };
  await dispatch(fetchSendMessage(settings, "a", "Hi", null, { emergency: true }, "draft"));
  await dispatch(fetchReplyMessage(settings, { id: "1", linkedEntityId: "A-1" }, undefined, "Yes", null, {}));
  await dispatch(fetchSaveDraftMessage(settings, undefined, undefined, { addresseeIds: ["a"] }, null));
  await dispatch(fetchDeleteMessages(settings, [{ id: "1" }], null, false));
  // The session id is taken out of each body first, so that only the message parts are compared.
  // Flags left out of the form must arrive as false, and a missing id or text as an empty string.
  expect(sent.map(({ operation, body: { sessionId, ...body } }) => [operation, body])).toEqual([
    [
      "sendMessage.json",
      { message: { id: "draft", addresseeIds: ["a"], content: "Hi", ...plain, ...off, emergency: true } },
    ],
    [
      "replyMessage.json",
      {
        message: { id: "1", linkedEntityId: "A-1", linkedEntityName: "" },
        replyMessage: { id: "", addresseeIds: [], content: "Yes", ...plain, ...off },
      },
    ],
    ["saveDraftMessage.json", { message: { id: "", addresseeIds: ["a"], content: "", status: "DRAFT", ...off } }],
    ["deleteMessages.json", { messages: [{ id: "1" }] }],
  ]);
  // With false as its last argument the deletion leaves the store alone, so message 1 is still
  // listed although the server accepted.
  expect(getState().messages.ingoingMessages).toHaveLength(2);
});

test("messages are marked one after the other, each in the session that is open by then", async () => {
  // Fake timers let the test change the session between two markings without really waiting.
  vi.useFakeTimers();
  const { dispatch, sent, unread } = messagesWith(accepted(), accepted(), accepted());
  const open = (sessionId: string, workerId = "") => dispatch({ type: "APP_LOGGED", params: { sessionId, workerId } });
  open("s1");
  const marked = dispatch(markMessages([{ id: "1" }, { id: "2" }, { id: "3" }], fetchMarkReadMessage, null));
  await vi.advanceTimersByTimeAsync(500);
  // Only the session id changes here, the worker being the same, so message 2 goes out with s2.
  open("s2");
  await vi.advanceTimersByTimeAsync(500);
  // Now another worker is logged in. Message 3 must not be sent in that worker's session, and the
  // sequence ends after two requests.
  open("s3", "another worker");
  await vi.advanceTimersByTimeAsync(500);
  await marked;
  expect(sent.map(({ body }) => [body.sessionId, body.message])).toEqual([
    ["s1", { id: "1" }],
    ["s2", { id: "2" }],
  ]);
  expect(unread()).toEqual([]);
});
