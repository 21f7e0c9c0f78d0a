/*
 * Turns the start and end of an entry into the texts shown for it: a duration, a pair of hours, a
 * part of the day or an announced arrival. The time format picks the clock, and the agenda view
 * picks the kind of text for missions. Where an announced arrival lacks an hour, the planned hours
 * are used instead.
 */
import { momentOf, readDateValue } from "bv-react-utils/date-value";
import { formatDateValue, Message } from "bv-react-utils/intl";
import { twoDigits } from "bv-react-utils/patterns";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import type { ReactNode } from "react";
import { isMission } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { SettingsState } from "../store/settings-types";
import { isDayClock } from "./dates";

type TimeSettings = Pick<SettingsState, "timeFormat" | "agendaViewTime">;

function duration(start: unknown, end: unknown, long: boolean) {
  const difference = momentOf(end) - momentOf(start);
  // Rounding comes before the split into hours, so 59 minutes 40 seconds becomes 60 and shows as
  // 01 and 00, and 125 minutes as 02 and 05. The absolute value makes the order of start and end
  // irrelevant, and a difference that is not a number counts as 0.
  const minutes = Math.abs(Math.round(difference / 60_000)) || 0;
  if (minutes < 60)
    return <Message id={long ? "task.durationLabel.minutes" : "task.showDurationLabel.minutes"} values={{ minutes }} />;
  const values = { hours: twoDigits(Math.floor(minutes / 60)), minutes: twoDigits(minutes % 60) };
  return <Message id={long ? "task.durationLabel.hours" : "task.showDurationLabel.hours"} values={values} />;
}

/** "(45 min)", "(02h 05min)" */
export const createDurationLabel = (start: unknown, end: unknown) => duration(start, end, true);

/** "45m", "02h 05m" */
export const showCreateDurationLabel = (start: unknown, end: unknown) => duration(start, end, false);

/** Tiles and proposals write a blank before the half of the day, the rest of the application none. */
export const tileTimePattern = (timeFormat?: string) => (isDayClock(timeFormat) ? "%HH:%mm" : "%h:%mm %a");

/**
 * The result keeps the order start, end, on which callers rely when they destructure it.
 */
export function getHours(start: unknown, end: unknown, timeFormat?: string): string[] {
  const pattern = tileTimePattern(timeFormat);
  return [start, end].map((value) => formatDateValue(value, pattern, usedStrings));
}

/**
 * Last wins over first, as with the flag's color, so icon and wording agree.
 */
function slotLabel({ first, last }: EventRecord): MessageKey {
  if (last) return "task.labelEnddate";
  return first ? "task.labelBegindate" : "task.infoApptContinuation";
}

/**
 * The end decides, with each limit belonging to the later part: 11:59 is morning, 12:00 afternoon,
 * 18:00 evening. An end that can't be read counts as hour 0 and so as morning.
 */
function periodOfDay(end: unknown): MessageKey {
  const hour = readDateValue(end)?.getHours() ?? 0;
  if (hour < 12) return "time.morning";
  return hour < 18 ? "time.afternoon" : "time.evening";
}

/** When an entry takes place, told as the server's configuration wants appointments to be told. */
export function getTimeDisplay(event: EventRecord, { timeFormat, agendaViewTime }: TimeSettings): ReactNode {
  // False for anything but a mission, so breaks, rests and routes skip both special views and show
  // their planned hours.
  const view = isMission(event) && agendaViewTime?.toUpperCase();
  if (view === "ANNOUNCED") {
    const [start, end] = getHours(event.announcedArrivalStartTime, event.announcedArrivalEndTime, timeFormat);
    // Both hours must be there; with one empty text the code goes on to the planned hours below.
    if (start && end) return <Message id="task.arrivalDateFormat" values={{ start, end }} />;
  }
  // A meeting is told with its exact hours even in this view.
  if (view === "MORNING_AFTERNOON" && !event.meeting) return <Message id={periodOfDay(event.end)} />;
  const [start, end] = getHours(event.start, event.end, timeFormat);
  return (
    <>
      {`${start} - ${end}`}
      {event.slotId && (
        <>
          {" "}
          <Message id={slotLabel(event)} />
        </>
      )}
    </>
  );
}
