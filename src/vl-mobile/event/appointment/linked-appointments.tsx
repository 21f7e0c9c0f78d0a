/*
 * Shows the neighbours of an appointment, each as a block with a coloured bar beside its text.
 * LinkedAppointments picks the neighbours that exist from the event and passes the time format and
 * the drawing of tasks through to each block. The caller supplies taskList, so this code does not
 * decide how tasks look.
 */
import { Message } from "bv-react-utils/intl";
import type { ReactNode } from "react";
import { getFormattedDateTime } from "../../components/base-components";
import { TextInlineField } from "../../components/form-components";
import { taskTypesOf } from "../../store/event-records";
import type { EventRecord } from "../../store/event-types";

/** The height of the colour bar, by the number of task types beside it. */
const barHeights = [100, 170, 210, 250];

interface LinkedProps {
  event: EventRecord;
  timeFormat?: string;
  /** Draws what is to be done there. */
  taskList: (taskTypes: EventRecord["taskTypes"]) => ReactNode;
}

function LinkedAppointment({
  linked,
  title,
  timeFormat,
  taskList,
}: Omit<LinkedProps, "event"> & { linked: Partial<EventRecord>; title: string }) {
  // The linked record is partial: a missing customer, place or task type leaves its part of the
  // text empty.
  const { colorStatus, customerName, location, start, end, taskTypes } = linked;
  // Both ends are formatted, but only the date of the start is shown; the end gives just its time.
  const [from, to] = [start, end].map((value) => getFormattedDateTime(value, timeFormat));
  // The cap keeps the index inside the table: no task type gives 100, two give 210, and five are
  // counted as three and give 250. Without it, a longer list would leave the bar with no height.
  const height = barHeights[Math.min(taskTypesOf(linked).length, 3)];
  return (
    <div className="linked-appointment">
      <p className="linked-appointment-title">
        <Message id={title} /> {" - "}
        {linked.linkedEventType}
      </p>
      <div
        className="linked-appointment-bar"
        style={{ height, backgroundColor: colorStatus, border: `1px solid ${colorStatus}` }}
      />
      <div className="linked-appointment-text">
        <div>{customerName}</div>
        <div>{[location?.address, location?.city].filter(Boolean).join(" - ")}</div>
        <TextInlineField leftElement={from.date} rightElement={`${from.time} - ${to.time}`} />
        {taskTypes?.taskType && taskList(taskTypes)}
      </div>
    </div>
  );
}

/** The appointments before and after this one in the same piece of work. */
export function LinkedAppointments({ event, ...look }: LinkedProps) {
  // The next appointment is drawn above the previous one; either may be absent.
  const { nextLinkedEvent, previousLinkedEvent } = event;
  return (
    <>
      {nextLinkedEvent && <LinkedAppointment {...look} linked={nextLinkedEvent} title="appli.msgNextEvent" />}
      {previousLinkedEvent && (
        <LinkedAppointment {...look} linked={previousLinkedEvent} title="appli.msgPreviousEvent" />
      )}
    </>
  );
}
