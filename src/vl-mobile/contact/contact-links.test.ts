/*
 * Checks the plan for opening a chat application: which link it gives, where to go otherwise, and
 * with which two times. The device comes in as a plain object, so the table can pair chats with
 * phones and browsers freely. The later tests cover what special characters in a target, or an
 * empty target, do to the link.
 */
import { expect, test } from "vitest";
import { planChat } from "./contact-links";

const android = { isAndroid: true, hasShell: true };
const iPhone = { isAndroid: false, hasShell: true };
/**
 * Without the shell no store is expected, but the chat's fallback or its link again.
 */
const browser = (device: typeof android) => ({ ...device, hasShell: false });

const address = "ana@example.org";
const skype = `skype:${address}?call`;
const person = "https://hangouts.google.com/chat/person/";
const start = "https://hangouts.google.com/";
const teams = `https://teams.microsoft.com/l/chat/0/0?users=<${address}>`;
const playStore = "https://play.google.com/store/apps/details?id=";
const appStore = "https://apps.apple.com/";

// Skype expects 25 and 200 on Android too, because it is marked as starting late; the others get
// 10 and 100 there.
test.each([
  ["skype", android, skype, `${playStore}com.skype.raider`, 25, 200],
  ["skype", browser(iPhone), skype, skype, 25, 200],
  ["hangouts", android, person, `${playStore}com.google.android.talk`, 10, 100],
  ["hangouts", browser(android), person, person, 10, 100],
  ["hangouts", iPhone, person, `${appStore}app/hangouts/id643496868`, 25, 200],
  ["hangouts", browser(iPhone), start, start, 25, 200],
  ["teams", iPhone, teams, `${appStore}app/microsoft-teams/id1113153706`, 25, 200],
  ["teams", browser(android), teams, "https://teams.microsoft.com/l/meeting", 10, 100],
] as const)("the way to %s from %o", (chat, device, link, otherwise, delay, limit) => {
  expect(planChat(chat, address, device)).toEqual({ link, otherwise, delay, limit });
});

test("a number goes as it stands, but adds nothing to the link", () => {
  const linkTo = (number: string) => planChat("whatsapp", number, android).link;
  expect(linkTo("+44 1632 960101")).toBe("https://wa.me/+44 1632 960101");
  // Each of the four characters is encoded once: the "%" that encoding brings in is not encoded
  // again.
  expect(linkTo("1?text=a&b#c%d")).toBe("https://wa.me/1%3Ftext=a%26b%23c%25d");
});

test.each([
  ["skype", "skype:"],
  ["teams", "https://teams.microsoft.com/l/meeting"],
] as const)("%s opens without anybody to reach", (chat, link) => {
  expect(planChat(chat, "", iPhone).link).toBe(link);
});
