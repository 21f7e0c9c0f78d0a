import { Message } from "bv-react-utils/intl";
import { checkValue, FieldDetailsBlock } from "../../components/base-components";
import type { EventRecord } from "../../store/event-types";

type Intervals = EventRecord["timeOfDayIntervals"];
type Interval = Extract<Intervals, unknown[]>[number]["timeOfDayInterval"][number];
type TimeOfDay = Interval["start"];

const hourOf = ({ hourOfDay }: TimeOfDay) => String(checkValue(hourOfDay));
const timeText = (time: TimeOfDay) => `${hourOf(time)}h${checkValue(time.minuteOfHour)}`;

/** One day's hours: a break in the middle when there are two intervals. Midnight in the middle stands for no break. */
function dayText([first, second]: Interval[] = []): string {
  if (!first) return "";
  const start = timeText(first.start);
  if (!second) return `${start} - ${timeText(first.end)}`;
  const morning = hourOf(first.end) === "00" ? start : `${start} - ${timeText(first.end)}`;
  const isOpenAgain = hourOf(second.start) !== "00";
  return `${morning} / ${isOpenAgain ? `${timeText(second.start)} - ` : ""}${timeText(second.end)}`;
}

/** The customer's opening hours, a line for each entry of a list, or for each interval of a single record. */
export function openingLines(intervals: Intervals): string[] {
  if (Array.isArray(intervals)) return intervals.map(({ timeOfDayInterval }) => dayText(timeOfDayInterval));
  return (intervals?.timeOfDayInterval ?? []).map((interval) => dayText([interval]));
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
