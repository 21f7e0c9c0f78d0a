/*
 * Shows what an appointment is about and when it takes place: its task types, day and hours, the
 * arrival window announced to the customer and, with several slots, how far they reach.
 * EventScheduleAndTasks puts the parts together and reads everything from the event and the
 * settings. The one action is the replan button, which leaves the rest to the screen's
 * confirmation popup.
 */
import SVGIcon from "bv-components/svg-icon";
import { readDateValue } from "bv-react-utils/date-value";
import { Message } from "bv-react-utils/intl";
import type { ReactNode } from "react";
import { Link } from "router/router";
import { getFormattedDateTime } from "../../components/base-components";
import { longDate } from "../../components/dates";
import { showCreateDurationLabel } from "../../components/event-times";
import { TextInlineField } from "../../components/form-components";
import { nameOfIcon } from "../../components/icon-names";
import { diffDays } from "../../store/event-dates";
import { slotsOf, taskTypesOf } from "../../store/event-records";
import type { EventRecord } from "../../store/event-types";
import type { TabProps } from "./appointment-props";

/**
 * Compares local hours and minutes only. Days and seconds are ignored, so 00:00 to 23:59 counts as
 * a whole day even across several dates.
 */
export function isTimeWholeDay(start: unknown, end: unknown): boolean {
  const minutes = [start, end].map((value) => {
    const date = readDateValue(value);
    // Without a date the entry is not a number, so the strict comparisons below fail and the
    // answer is false. Falling back to 0 would pass for midnight.
    return date && date.getHours() * 60 + date.getMinutes();
  });
  // The end has to be minute 23 * 60 + 59 = 1439. From 08:00 to 23:59 gives 480 and 1439, which is
  // no whole day.
  return minutes[0] === 0 && minutes[1] === 23 * 60 + 59;
}

/** When the customer was told to expect the worker; a whole day tells nothing. */
export function announcedWindow(event: EventRecord, timeFormat?: string) {
  const { announcedArrivalStartTime: start, announcedArrivalEndTime: end } = event;
  // One end alone makes no window. On undefined, EventScheduleAndTasks leaves the row out.
  if (!start || !end || isTimeWholeDay(start, end)) return undefined;
  // The object goes as it is into the message task.arrivalDateFormat as its values, so these two
  // keys must match the message's placeholders.
  return { start: getFormattedDateTime(start, timeFormat).time, end: getFormattedDateTime(end, timeFormat).time };
}

/** How far an appointment with several slots reaches. */
export function SlotSpan({ event }: { event: EventRecord }) {
  // Exactly two slots have a text of their own; otherwise the span from the first to the last day
  // is given in days. Whether there are several slots at all is for the caller to check.
  if (slotsOf(event).length === 2) return <Message id="task.infoTwoAppt" />;
  return (
    <>
      <Message id="task.infoApptDay" /> {diffDays(event.startDay, event.endDay).dayRound}{" "}
      <Message id="appli.textDays" />
    </>
  );
}

/**
 * Takes the list straight as a prop, so it can be used without a whole event. An empty list
 * renders nothing.
 */
export function TaskTypes(event: Pick<EventRecord, "taskTypes">) {
  return taskTypesOf(event).map(({ taskTypeId, taskTypeName }) => (
    <div key={taskTypeId} className="task-type">
      {taskTypeName}
    </div>
  ));
}

export function ReplanButton({ screen, appColor }: TabProps) {
  return (
    <Link
      to="/"
      aria-label={nameOfIcon("calendar_edit")}
      className="plan-icon-right"
      onClick={(event) => {
        // Keeps the press from following the link to "/", so the worker stays on the appointment
        // while the popup asks.
        event.preventDefault();
        screen.openConfirmPopup(true);
      }}
    >
      <SVGIcon raw name="calendar_edit" size={30} color={appColor ?? "#228ec3"} />
    </Link>
  );
}

/** What is to be done, and when. */
export function EventScheduleAndTasks(props: TabProps) {
  const { event, settings } = props;
  const { timeFormat } = settings;
  const timeOf = (value?: string) => getFormattedDateTime(value, timeFormat).time;
  const announced = announcedWindow(event, timeFormat);
  // Only an explicit false puts the duration in place of the hours; a setting that is undefined
  // still shows start and end.
  const hours: ReactNode = (
    <>
      {settings.canReplanEventOnCustomerUnavailability && <ReplanButton {...props} />}
      {settings.displayTimetableInformations === false
        ? showCreateDurationLabel(event.start, event.end)
        : `${timeOf(event.start)} - ${timeOf(event.end)}`}
    </>
  );
  // The slot rows appear from two slots on. There startDay and endDay each supply both the date on
  // the left and the time on the right.
  return (
    <div className="appointment-schedule">
      <TaskTypes taskTypes={event.taskTypes} />
      <TextInlineField className="appointment-hours" leftElement={longDate(event.start)} rightElement={hours} />
      {announced && (
        <TextInlineField
          leftElement={<Message id="task.labelArrivaldate" />}
          rightElement={<Message id="task.arrivalDateFormat" values={announced} />}
        />
      )}
      {slotsOf(event).length > 1 && (
        <>
          <SlotSpan event={event} />
          {[event.startDay, event.endDay].map((day) => (
            <TextInlineField key={day} leftElement={longDate(day)} rightElement={timeOf(day)} />
          ))}
        </>
      )}
    </div>
  );
}
