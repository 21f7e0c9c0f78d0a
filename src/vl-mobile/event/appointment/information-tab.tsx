/*
 * Draws the tab with the customer, the way there, the schedule and the papers of one appointment.
 * InformationTab passes its props on whole to the parts that need the screen's state, and picks
 * single values for the rest. Parts without data or without the right for them are left out, so
 * the tab grows and shrinks with the record. Nothing here changes the event.
 */
import { Link } from "router/router";
import { BlockDivider, Content, FieldDetailsBlock, FieldDetailsInfo } from "../../components/base-components";
import { CustomerHistory } from "../../components/customer-history";
import { ContactBlock, isReachable } from "../../contact/contact-view";
import { isPlace } from "../../map/day-places";
import type { TabProps } from "./appointment-props";
import { Attachments } from "./attachments";
import { LinkedAppointments } from "./linked-appointments";
import { LocationButtons, RouteFigures, RoutePreview } from "./map-parts";
import { CustomerHours, hasOpeningHours } from "./opening-hours";
import { EventScheduleAndTasks, TaskTypes } from "./schedule";

/** Who, and where. */
function Customer({ event, settings, recordKey }: TabProps) {
  // An event without a location gives an empty object, so the parts are undefined and drop out of
  // the joined line: number 12, address "High Street" and no post code, city or country read "12
  // High Street".
  const { number, address, postCode, city, country } = event.location ?? {};
  // The site is looked up by event.id, while the path to come back to uses recordKey, the key this
  // screen was opened with. The two should not be swapped.
  const site = { pathname: `/site/${event.id}`, state: { navigateFrom: `/eventNewPage/${recordKey}` } };
  return (
    <Link to={settings.canViewSites ? site : "#"} className="appointment-customer">
      <span className="appointment-customer-name">{event.customerName}</span>
      <span>{[number, address, postCode, city, country].filter(Boolean).join(" ")}</span>
    </Link>
  );
}

/**
 * Handed to LinkedAppointments as a function, which calls it only for a linked appointment that
 * has a task type.
 */
const taskList = (taskTypes: TabProps["event"]["taskTypes"]) => (
  <FieldDetailsInfo label="task.labelTaskType">
    <TaskTypes taskTypes={taskTypes} />
  </FieldDetailsInfo>
);

/** What the worker needs to reach and serve the customer. */
export function InformationTab(props: TabProps) {
  const { event, settings } = props;
  const { contact, description } = event;
  // The two map rights are compared with false, so a setting that is absent counts as granted;
  // canViewSites in Customer works the other way and must be set.
  return (
    <Content>
      {isPlace(event.location) && settings.canAccessBrevalisMap !== false && <RoutePreview {...props} />}
      <div className="appointment-who">
        <Customer {...props} />
        {settings.canAccessExternalApp !== false && <LocationButtons {...props} />}
      </div>
      <RouteFigures {...props} />
      {isReachable(contact) && <ContactBlock {...contact} />}
      <BlockDivider />
      <EventScheduleAndTasks {...props} />
      <BlockDivider />
      {description && <FieldDetailsBlock title="task.labelDescription" content={description} hasBorder />}
      <CustomerHistory of={event} settings={settings} />
      {hasOpeningHours(event) && <CustomerHours intervals={event.timeOfDayIntervals} />}
      {event.linkedEventType && (
        <FieldDetailsBlock title="task.labelLinkedAppt" titleIcon="link" hasBorder>
          <LinkedAppointments event={event} timeFormat={settings.timeFormat} taskList={taskList} />
        </FieldDetailsBlock>
      )}
      <Attachments attachment={event.attachment} />
    </Content>
  );
}
