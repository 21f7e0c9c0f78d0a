/*
 * Holds what views of a message share: its marks, the names of its people, its moment and its
 * picture. The functions keep no state and fall back to something that can be drawn when a name,
 * date or picture is missing.
 */
import SVGIcon from "bv-components/svg-icon";
import { readDateValue } from "bv-react-utils/date-value";
import { formatDate } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import type { CoWorker, DateValue } from "../store/settings-types";
import { getFormattedDateTime } from "./dates";
import { pictureAddress, UserPicture } from "./user-picture";

/** What a message can be marked as. Only the first colour is dark enough for words. */
export const messageMarks = [
  { field: "emergency", icon: "alert_circle", color: "#ad1111", textColor: "#ad1111", label: "message.emergency" },
  {
    field: "confidential",
    icon: "account_alert",
    color: "#ECB25A",
    textColor: "var(--text)",
    label: "message.confidential",
  },
  {
    field: "expectReply",
    icon: "account_arrow_left",
    color: "#5ABBED",
    textColor: "var(--text)",
    label: "message.expectReply",
  },
] as const;

/**
 * A missing first or last name is dropped before joining, so no stray space remains.
 */
export const nameOf = ({ firstName, lastName }: Pick<CoWorker, "firstName" | "lastName">) =>
  [firstName, lastName].filter(Boolean).join(" ");

export const namesOf = (people: readonly CoWorker[]) => people.map(nameOf).join(", ");

/** The time of a message of today, the day of every other. */
export function writeMoment(dateTime: string, today?: DateValue): string {
  // Compares calendar days in local time, not a span of 24 hours: a message from 23:50 shows its
  // day ten minutes later. A `dateTime` that cannot be read is left to `getFormattedDateTime`.
  const [date, reference] = [readDateValue(dateTime), readDateValue(today)];
  if (!date || date.toDateString() === reference?.toDateString()) return getFormattedDateTime(dateTime).time;
  return formatDate(date, "%d %MMM", usedStrings);
}

interface MessagePictureProps {
  /** Several people have no picture in common. */
  resource?: readonly CoWorker[];
  serverUrl?: string;
}

export function MessagePicture({ resource = [], serverUrl }: MessagePictureProps) {
  // False for no person or several, and empty when the one person has no picture address; all
  // these cases end in the general icon.
  const avatar = resource.length === 1 && pictureAddress(serverUrl, resource[0].avatarURL);
  if (avatar) return <UserPicture src={avatar} className="msg-li-img" />;
  return <SVGIcon raw name="account_circle" color="#808080" size={55} />;
}
