import { Message } from "bv-react-utils/intl";
import { Link } from "router/router";
import { BlockDivider, Content, FieldDetailsBlock, FieldDetailsInfo } from "../../components/base-components";
import { TextInlineField } from "../../components/form-components";
import { ContactBlock, isReachable } from "../../contact/contact-view";
import type { TabProps } from "./appointment-props";
import { Attachments } from "./attachments";
import { LinkedAppointments } from "./linked-appointments";
import { LocationButtons, RouteFigures, RoutePreview } from "./map-parts";
import { CustomerHours, hasOpeningHours } from "./opening-hours";
import { EventScheduleAndTasks, longDate, TaskTypes } from "./schedule";

/** Who, and where. */
function Customer({ event, settings, recordKey }: TabProps) {
  const { number, address, postCode, city, country } = event.location ?? {};
  const site = { pathname: `/site/${event.id}`, state: { navigateFrom: `/eventNewPage/${recordKey}` } };
  return (
    <Link to={settings.canViewSites ? site : "#"} className="appointment-customer">
      <span className="appointment-customer-name">{event.customerName}</span>
      <span>{[number, address, postCode, city, country].filter(Boolean).join(" ")}</span>
    </Link>
  );
}

function History({ event, settings }: TabProps) {
  const { canViewCustomerPreviousEventDate: showsPrevious, canViewCustomerNextEventDate: showsNext } = settings;
  const lines = [
    { label: "task.labelPreviousEvent", date: showsPrevious && event.customerPreviousEventDate },
    { label: "task.labelNextEvent", date: showsNext && event.customerNextEventDate },
  ].filter(({ date }) => date);
  if (!lines.length) return null;
  return (
    <FieldDetailsBlock title="task.labelHistory" hasBorder>
      {lines.map(({ label, date }) => (
        <TextInlineField key={label} leftElement={<Message id={label} />} rightElement={longDate(date)} />
      ))}
    </FieldDetailsBlock>
  );
}

const taskList = (taskTypes: TabProps["event"]["taskTypes"]) => (
  <FieldDetailsInfo label="task.labelTaskType">
    <TaskTypes taskTypes={taskTypes} />
  </FieldDetailsInfo>
);

/** What the worker needs to reach and serve the customer. */
export function InformationTab(props: TabProps) {
  const { event, settings } = props;
  const { contact, description } = event;
  return (
    <Content>
      {event.location && settings.canAccessBrevalisMap !== false && <RoutePreview {...props} />}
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
      <History {...props} />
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
