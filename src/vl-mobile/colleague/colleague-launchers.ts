/*
 * Builds the header buttons that open a phone application with an empty contact. Each entry pairs
 * an icon with a click handler, and the phone entry picks its application by platform at the
 * moment of the click.
 */
import { isAndroid, isApple } from "phone/phone";
import type { MouseEvent } from "react";
import {
  callContact as call,
  type Launcher,
  mailToContact,
  MTContact as meet,
  skypeContact,
  smsContact,
} from "../contact/contact-links";

/** Opens an application of the phone without naming anybody. */
const open = (launcher: Launcher) => (event: MouseEvent) => launcher(event, "");

/** An iPhone calls by Skype. */
function callContact(event: MouseEvent) {
  // With neither platform detected, as in a desktop browser, the ordinary call is used.
  if (isAndroid() || !isApple()) open(call)(event);
  if (isApple()) open(skypeContact)(event);
}

export const launchers = [
  { icon: "video_outline", launch: open(meet) },
  { icon: "email_outline", launch: open(mailToContact) },
  { icon: "message_text_outline", launch: open(smsContact) },
  { icon: "phone_outline", launch: callContact },
] as const;
