import { twoDigits } from "bv-react-utils/patterns";

const DAY_FORM = /^([01]?\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/;
const HALF_DAY_FORM = /^(0?[1-9]|1[0-2]):[0-5]\d(:[0-5]\d)? [ap]m$/i;

/** Whether the text is a complete time of a 24-hour clock (mode 24), or of a 12-hour one. */
export const isTimeText = (text: string, mode?: number) => (mode === 24 ? DAY_FORM : HALF_DAY_FORM).test(text);

export function writeTime(time: Date, mode?: number): string {
  const hours = time.getHours();
  const minutes = twoDigits(time.getMinutes());
  return mode === 24 ? `${twoDigits(hours)}:${minutes}` : `${hours % 12 || 12}:${minutes} ${hours < 12 ? "am" : "pm"}`;
}

/** The time of day on a fixed day; no valid date when the text is no time. */
export function parseTime(text: string, mode?: number): Date {
  const [time, meridiem = ""] = mode === 24 ? [text] : text.split(" ");
  const [hours, minutes] = time.split(":");
  let hour = Number(hours);
  if (/^pm$/i.test(meridiem) && hour !== 12) hour += 12;
  if (/^am$/i.test(meridiem) && hour === 12) hour = 0;
  return new Date(1899, 11, 31, hour, mode === 24 ? Number(minutes) : Number.parseInt(minutes, 10));
}
