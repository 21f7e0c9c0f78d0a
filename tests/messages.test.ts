/*
 * Checks the messages of a worker on a phone, from the list through reading, answering and drafts
 * to a new message. Each test logs in through openMessages and then compares what the screen says
 * with the requests the server received or the messages it holds. The server is told to lose its
 * session or network, or to hold an answer back, before the step that should suffer from it.
 * Tapping the picture of a row selects it, while tapping its text opens it.
 */
import { expect, test } from "vitest";
import { openWorker, type Worker } from "./harness";

async function openMessages() {
  const worker = await openWorker({ phone: true });
  await worker.logIn();
  await worker.goTo("/messageList");
  await worker.see("Messages");
  // The list must have finished loading, or the loader could still cover the rows that the tests
  // tap.
  await worker.isGone(".loader-popup");
  return worker;
}

/**
 * The patterns are tied to the start of a text, so a row is found by its first words only.
 */
const texts = { key: /^The key to the surgery/, library: /^Thanks for taking/, draft: /^Who has the long ladder/ };
const row = ({ page }: Worker, text: keyof typeof texts) =>
  page.locator(".message-tile").filter({ has: page.getByText(texts[text]) });

/**
 * Expects no row to be selected, since a selection changes the links in the header and the second
 * one then does something else.
 */
async function show(worker: Worker, filter: string) {
  await worker.press("#header a:nth-of-type(2)");
  await worker.press(filter);
  await worker.press("OK");
}

test("messages are marked together, also when the session is lost", async () => {
  const worker = await openMessages();
  const { page, server } = worker;
  for (const text of ["key", "library"] as const) await worker.tap(row(worker, text).locator(".message-picture"));
  // The session goes after the rows are selected, so the marking itself meets the loss and has to
  // succeed after a new login.
  server.loseSession();
  await worker.press("#header > a >> nth=1");
  await worker.see("Message marked as unread successfully");
  await expect.poll(() => page.locator(".field-block-bold-text.message-moment").count()).toBe(2);
  // On the server "SEND" is the status of an unread message here. The exact comparison also shows
  // that no other incoming message has it.
  const ids = server.office.messages.ingoingMessages.filter(({ status }) => status === "SEND").map(({ id }) => id);
  expect(ids).toEqual(["M-1", "M-2"]);
});

test("a message goes when the server has deleted it, and not before", async () => {
  const worker = await openMessages();
  const { page, server } = worker;
  await worker.tap(row(worker, "key").locator(".message-picture"));
  await server.loseNetwork();
  await worker.press("#header > a >> nth=3");
  await worker.see("Message update failed");
  // The row must still be there after the failure. It has to be selected again before the second
  // attempt.
  await row(worker, "key").waitFor();
  await server.findNetwork();
  await worker.tap(row(worker, "key").locator(".message-picture"));
  await worker.press("#header > a >> nth=3");
  await row(worker, "key").waitFor({ state: "detached" });

  await show(worker, "All");
  await worker.tap(row(worker, "draft").locator(".message-picture"));
  // What the worker wrote cannot be marked.
  expect(await page.locator("#header > a").count()).toBe(2);
});

test("a message is read, answered and deleted", async () => {
  const worker = await openMessages();
  const { page, server } = worker;
  await worker.tap(row(worker, "key").locator(".message-text"));
  await worker.see("Message marked as read successfully");
  await worker.see("A-1003 Mill Lane Surgery");
  // These locators look up their element at each use, so "remove" still works after the reply page
  // has come and gone.
  const [remove, , reply] = [0, 1, 2].map((place) => page.locator(".message-actions a").nth(place));

  await worker.tap(reply);
  await worker.isAt("/newMessage/reply/M-1");
  await worker.see("Idris Vaughan");
  await page.getByPlaceholder("Write your message").fill("Thank you");
  await server.loseNetwork();
  await worker.press(".message-actions a");
  await worker.see("Message sent failed");
  await server.findNetwork();
  await worker.press(".message-actions a");
  await worker.see("Replied successfully");
  const answers = await server.received("replyMessage");
  // An array in toMatchObject must have the same length, so this also proves that the attempt
  // without a network left no second answer on the server.
  expect(answers).toMatchObject([
    { message: { id: "M-1" }, replyMessage: { addresseeIds: ["W-2"], content: "Thank you" } },
  ]);

  await worker.isAt("/messageDetails/M-1");
  await worker.tap(remove);
  await worker.see("Message deleted successfully");
  await worker.isAt("/messageList");
  await row(worker, "library").waitFor();
  expect(await row(worker, "key").count()).toBe(0);
});

test("a draft stays one message, also when a retrieval fails meanwhile", async () => {
  const worker = await openMessages();
  const { page, server } = worker;
  // The function given to a Promise runs at once, so "answer" can already release the waiting
  // response when disturb has been called.
  let answer = () => {};
  server.disturb("retrieveMessage", { code: 5, times: 1, wait: new Promise<void>((end) => (answer = end)) });
  // Opening the list has already fetched messages, so the count is taken first and the next wait
  // is for exactly one more.
  const retrievals = (await server.received("retrieveMessage")).length;
  await worker.press("#header > a:last-of-type");
  await server.received("retrieveMessage", retrievals + 1);
  await worker.goTo("/newMessage/sendDraft/M-6");
  await worker.see("Idris Vaughan, Clara Moreau");
  // The wait starts before the answer is released, otherwise the response could pass unnoticed.
  const failure = page.waitForResponse(/retrieveMessage/);
  answer();
  await failure;

  await worker.press("This message is important");
  await page.getByPlaceholder("Write your message").fill("Who has the long ladder?");
  await worker.press(".message-actions a >> nth=0");
  await worker.see("Message saved as draft successfully");
  await worker.isAt("/messageList");
  await show(worker, "Sent");
  await worker.tap(row(worker, "draft").locator(".message-text"));
  await worker.see("Idris Vaughan, Clara Moreau");
  await worker.press(".message-actions a >> nth=1");
  await worker.see("Message sent successfully");
  // Saving and sending must both carry the id of the opened draft. A new id in either would leave
  // two messages.
  const id = "M-6";
  const draft = { id, addresseeIds: ["W-2", "W-3"], content: "Who has the long ladder?", emergency: true };
  expect(await server.received("saveDraftMessage")).toMatchObject([{ message: { ...draft, status: "DRAFT" } }]);
  expect(await server.received("sendMessage")).toMatchObject([{ message: { ...draft, status: "SEND" } }]);
});

test("a new message goes once to the colleague who is chosen, and what is not sent is forgotten", async () => {
  const worker = await openMessages();
  const { page, server } = worker;
  const text = page.getByPlaceholder("Write your message");
  await worker.press("#messageListPage .btn-circle");
  await text.fill("Never mind");
  await worker.press("#newMessagePage #header a");
  await worker.isAt("/messageList");
  // Both visits to the page use the same selectors, so the old page must be out of the document
  // before the next one opens.
  await page.locator("#newMessagePage").waitFor({ state: "detached" });
  await worker.isGone(".loader-popup");

  await worker.press("#messageListPage .btn-circle");
  expect(await text.inputValue()).toBe("");
  await worker.press(".ui.dropdown input.search");
  // The search finds "Moreau" by a part of the name in small letters.
  await page.locator(".ui.dropdown input.search").fill("more");
  await worker.press("Clara Moreau");
  await text.fill("Where are you?");
  server.loseSession();
  // The new login is refused once, so the first attempt ends with a notice and the text stays on
  // the page.
  server.disturb("openSession", { code: 20, times: 1 });
  const send = page.locator(".message-actions a").nth(2);
  await worker.tap(send);
  await worker.see("Information not synchronized. Please log into the app again.");
  let answer = () => {};
  // The next login is held back, which leaves time for a second tap while the first is still under
  // way.
  server.disturb("openSession", { times: 1, wait: new Promise<void>((end) => (answer = end)) });
  await worker.tap(send);
  await worker.tap(send);
  answer();
  await worker.see("Message sent successfully");
  // Clicks in the document itself, without waiting for the link to be tappable, because the page
  // is about to leave. It may already be gone, hence the question mark.
  await page.evaluate(() => document.querySelectorAll<HTMLElement>("#newMessagePage .message-actions a")[2]?.click());
  await worker.isAt("/messageList");
  const message = { id: "", addresseeIds: ["W-3"], content: "Where are you?" };
  // The server took the last one only: it did not know the session of the others.
  expect(await server.received("sendMessage")).toMatchObject([{ message }, { message }, { message }]);
});
