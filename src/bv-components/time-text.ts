import { twoDigits } from "bv-react-utils/patterns";

const DAY_FORM = /^([01]?\d|2[0-3]):[0-5]\d(:[0-5]\d)?$/;
const HALF_DAY_FORM = /^(0?[1-9]|1[0-2]):[0-5]\d(:[0-5]\d)? [ap]m$/i;

/** What stands right behind a time of a 12-hour clock before noon, and from noon on. */
export type Markers = readonly [morning: string, afternoon: string];

const usualMarkers: Markers = [" am", " pm"];

/** The text with the usual marker in place of the field's own one. */
function withUsualMarker(text: string, markers: readonly string[] = []): string {
  const place = markers.findIndex((marker) => text.toLowerCase().endsWith(marker.toLowerCase()));
  return place < 0 ? text : text.slice(0, -markers[place].length).trimEnd() + usualMarkers[place];
}

/** Whether the text is a complete time of a 24-hour clock (mode 24), or of a 12-hour one. */
export const isTimeText = (text: string, mode?: number, markers?: Markers) =>
  mode === 24 ? DAY_FORM.test(text) : HALF_DAY_FORM.test(withUsualMarker(text, markers));

export function writeTime(time: Date, mode?: number, [morning, afternoon] = usualMarkers): string {
  const hours = time.getHours();
  const minutes = twoDigits(time.getMinutes());
  return mode === 24
    ? `${twoDigits(hours)}:${minutes}`
    : `${hours % 12 || 12}:${minutes}${hours < 12 ? morning : afternoon}`;
}

/** A time of day on a fixed day. The present one may lack it: on the day that summer time begins an hour is missing. */
export const timeOfDay = (hours: number, minutes: number) => new Date(1899, 11, 31, hours, minutes);

/** The time of day that a text tells; no valid date when it is no time. */
export function parseTime(text: string, mode?: number, markers?: Markers): Date {
  const [time, meridiem = ""] = mode === 24 ? [text] : withUsualMarker(text, markers).split(" ");
  const [hours, minutes] = time.split(":");
  let hour = Number(hours);
  if (/^pm$/i.test(meridiem) && hour !== 12) hour += 12;
  if (/^am$/i.test(meridiem) && hour === 12) hour = 0;
  return timeOfDay(hour, mode === 24 ? Number(minutes) : Number.parseInt(minutes, 10));
}
