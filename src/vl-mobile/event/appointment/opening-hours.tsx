import { Message } from "bv-react-utils/intl";
import { checkValue, FieldDetailsBlock } from "../../components/base-components";
import type { EventRecord, TimeOfDay, TimeOfDayInterval } from "../../store/event-types";
import { listOf } from "../../store/list-of";

type Intervals = EventRecord["timeOfDayIntervals"];

const hourOf = (time?: TimeOfDay) => String(checkValue(time?.hourOfDay ?? 0));
const timeText = (time?: TimeOfDay) => `${hourOf(time)}h${checkValue(time?.minuteOfHour ?? 0)}`;

/** One day's hours: a break in the middle when there are two intervals. Midnight in the middle stands for no break. */
function dayText([first, second]: readonly TimeOfDayInterval[]): string {
  if (!first) return "";
  const start = timeText(first.start);
  if (!second) return `${start} - ${timeText(first.end)}`;
  const morning = hourOf(first.end) === "00" ? start : `${start} - ${timeText(first.end)}`;
  const isOpenAgain = hourOf(second.start) !== "00";
  return `${morning} / ${isOpenAgain ? `${timeText(second.start)} - ` : ""}${timeText(second.end)}`;
}

/** The customer's opening hours, a line for each entry of a list, or for each interval of a single record. */
export function openingLines(intervals: Intervals): string[] {
  if (Array.isArray(intervals)) return intervals.map(({ timeOfDayInterval }) => dayText(listOf(timeOfDayInterval)));
  return listOf(intervals?.timeOfDayInterval).map((interval) => dayText([interval]));
}

interface HoursProps {
  intervals?: Intervals;
}

export const hasOpeningHours = ({ timeOfDayIntervals: intervals }: EventRecord): boolean =>
  Array.isArray(intervals) ? intervals.length > 0 : Boolean(intervals);

export function OpeningHours({ intervals }: HoursProps) {
  const lines = openingLines(intervals);
  if (!lines.length) return <Message id="appli.msgNohours" />;
  // biome-ignore lint/suspicious/noArrayIndexKey: two days may have the same hours
  return lines.map((line, place) => <div key={place}>{line}</div>);
}

export const CustomerHours = (props: HoursProps) => (
  <FieldDetailsBlock title="task.labelOpenHours" hasBorder>
    <OpeningHours {...props} />
  </FieldDetailsBlock>
);
