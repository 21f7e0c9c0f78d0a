/*
 * Gives a button that shows only an icon a readable name. The table leads from an icon to a
 * message key, and `nameOfIcon` turns that key into text from `usedStrings` at the moment of the
 * call, so no text is kept here. The table is partial: an icon without an entry compiles and
 * simply has no name. Several icons may share one key, as `cancel` and `delete_icon` do.
 */
import type { IconName } from "icons/bv-base";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";

/**
 * The template part expands to five names, such as "call-black". Joined with `IconName`, it makes
 * the compiler refuse a misspelt entry in the table, so a new picture has to be added here first.
 */
type PictureName = "back-white" | "send-background" | `${"call" | "contacts" | "email" | "sms" | "videocam"}-black`;

/** What a button does that shows nothing but this icon, or this picture of the style sheet. */
const names: Partial<Record<IconName | PictureName, MessageKey>> = {
  account_arrow_left: "scan.deliveryToCustomer",
  account_arrow_right: "scan.pickupFromCustomer",
  arrow_expand: "map.buttonHTC",
  "back-white": "appli.buttonBack",
  barcode_scan: "menu.scanmenu",
  basket: "task.labelProducts",
  calendar_edit: "task.newApptLabel",
  calendar_range: "hours.weekType.title",
  "call-black": "contact.buttonCall",
  camera: "task.buttonTakePhoto",
  cancel: "task.buttonDelete",
  check: "settings.buttonSave",
  checkbox_multiple_marked: "site.labelActions",
  chevron_left: "appli.buttonBack",
  chevron_right: "site.nextText",
  close: "planning.buttonClose",
  close_circle: "task.buttonDelete",
  "contacts-black": "task.header",
  content_save: "settings.buttonSave",
  crosshairs_gps: "map.myPosition",
  delete_icon: "task.buttonDelete",
  dots_vertical: "home.labelOthers",
  email: "contact.buttonMail",
  "email-black": "contact.buttonMail",
  email_mark_as_unread: "message.unread.success",
  email_open: "message.read.success",
  email_outline: "contact.buttonMail",
  file_document_box: "task.labelReport",
  filter_variant: "unavailabilities.filter",
  incognito_circle: "settings.privLife",
  history: "task.labelHistory",
  information: "appli.information",
  keyboard_outline: "scan.manualCode",
  magnify: "site.searchText",
  map: "map.buttonHTC",
  map_marker: "site.detailsHeader",
  menu: "appli.title",
  message_processing: "contact.buttonSMS",
  message_text_outline: "contact.buttonSMS",
  navigation: "planning.buttonNavigation",
  open: "appli.details",
  pencil: "task.buttonUpdate",
  phone: "contact.buttonCall",
  phone_outline: "contact.buttonCall",
  refresh: "planning.buttonRefresh",
  reply: "message.writePlaceholder",
  send: "task.buttonSend",
  "send-background": "task.buttonSend",
  "sms-black": "contact.buttonSMS",
  sort_alphabetical: "unavailabilities.sort",
  tooltip_account: "menu.buttonColleague",
  video: "contact.buttonHangouts",
  video_outline: "contact.buttonHangouts",
  "videocam-black": "contact.buttonHangouts",
  warehouse_pickup: "scan.pickupFromDepot",
  warehouse_return: "scan.deliveryToDepot",
};

/** How a screen reader calls a button that shows an icon only. */
export const nameOfIcon = (icon: string | undefined): string | undefined => {
  // The cast only satisfies the compiler; the icon may be undefined or have no entry. The lookup
  // then gives undefined, which `key &&` hands on instead of indexing the strings with it. For
  // "camera" the key is "task.buttonTakePhoto", and the result is the string stored under it.
  const key = names[icon as keyof typeof names];
  return key && usedStrings[key];
};
