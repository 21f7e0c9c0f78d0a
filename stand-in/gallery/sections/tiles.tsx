/*
 * Lays out the list items of the mobile application with fixed data: events, contacts, absences,
 * working hours, parcels, colleagues and messages. The constants at the top build that data once,
 * and render maps it onto the items inside a Router. Only the messages have live state:
 * MessageItem calls select, which stores one id, and the next render passes isSelected back to
 * each message. The same events are listed twice, once with parcels and clickable, once without
 * either.
 */
import { Component } from "react";
import { Router } from "router/router";
import { ListView } from "vl-mobile/components/base-components";
import {
  ContactItem,
  EventItem,
  HourItem,
  ItemColleague,
  ListItem,
  ListItemColleague,
  MessageItem,
  ScanItem,
  UnavailabilityItem,
} from "vl-mobile/components/list-components";
import type { EventRecord } from "vl-mobile/store/event-types";
import type { StoredMessage } from "vl-mobile/store/message-types";
import { Sample } from "../sample";

/**
 * The fields in more are spread last and so win over the defaults: A1 passes status "FINISHED" and
 * loses "FIXED". The times are given as "HH:mm"; the fixed date and the seconds are added here.
 */
const mission = (id: string, start: string, end: string, customerName: string, more: Partial<EventRecord> = {}) => ({
  id,
  type: "MISSION",
  status: "FIXED",
  colorStatus: "#4a90d9",
  start: `2024/03/05 ${start}:00`,
  end: `2024/03/05 ${end}:00`,
  customerName,
  location: { city: "Aldermere" },
  taskTypes: { taskType: [{ taskTypeId: "1", taskTypeName: "Boiler maintenance" }] },
  ...more,
});

/**
 * Starts from a mission and blanks what does not apply. taskTypes and location have to be set to
 * undefined after the spread, or the mission's values would remain. The type doubles as the id,
 * and the lists use the id as React key, so a type may occur only once in the day.
 */
const other = (type: string, start: string, end: string, label?: string): EventRecord => ({
  ...mission(type, start, end, ""),
  type,
  label,
  taskTypes: undefined,
  location: undefined,
});

/**
 * Listed by start time, which is the order in which render shows them. The missions differ in
 * status and colour, and the long customer name of A3 gives the layout something to cope with.
 */
const day: EventRecord[] = [
  other("ROUTE", "07:40", "08:00", "appli.route"),
  mission("A1", "08:00", "09:05", "Hollis Bakery", { status: "FINISHED", colorStatus: "#3fa45b" }),
  mission("A2", "09:30", "11:00", "Greenfield Primary School", {
    status: "STARTED",
    colorStatus: "#8e5bd0",
    linkedEventType: "NEXT",
    slotId: "0-A2",
    first: true,
  }),
  other("BREAK", "12:00", "12:45"),
  mission("A3", "13:00", "13:45", "Fenwick & Daughters Joinery and Restoration Workshop", {
    status: "ACCEPTED",
    colorStatus: "#f2a33a",
  }),
  other("UNAVAILABILITY", "15:00", "16:00"),
  other("REST", "16:00", "17:00"),
];

/**
 * Takes plain numbers without padding, so at(8, 5) stands for 08:05.
 */
const at = (hourOfDay: number, minuteOfHour: number) => ({ hourOfDay, minuteOfHour });

/**
 * The two intervals last 3 h 55 min and 4 h 30 min, 8 h 25 min together. The hour from 12:00 to
 * 13:00 is simply the gap between them, while lunchDuration is 0.
 */
const hour = {
  id: "1",
  startDate: "2024-03-05T00:00:00",
  endDate: "2024-03-05T00:00:00",
  isWorked: true,
  nightsAwayAllowed: false,
  isLunchLocated: false,
  lunchDuration: 0,
  timeOfDayIntervals: [
    { start: at(8, 5), end: at(12, 0) },
    { start: at(13, 0), end: at(17, 30) },
  ],
};

const person = { id: "W-2", firstName: "Idris", lastName: "Vaughan" };

/**
 * The two messages differ on purpose in what an item can show: the first is incoming, an emergency
 * and linked to an entity, the second an outgoing draft with two people. Measured against the
 * today value given in render, 2024-03-05, the first is from the same day and the second from the
 * day before.
 */
const messages: StoredMessage[] = [
  {
    id: "M-1",
    senderId: "W-2",
    content: "The key to the surgery is in the safe, code on the back of the plan.",
    dateTime: "2024-03-05T07:40:00",
    status: "SEND",
    messageType: "incoming",
    resource: [person],
    linkedEntityId: "A-1003",
    emergency: true,
  },
  {
    id: "M-2",
    senderId: "W-1",
    content: "On my way.",
    dateTime: "2024-03-04T08:15:00",
    status: "DRAFT",
    messageType: "outgoing",
    resource: [person, { id: "W-3", firstName: "Clara", lastName: "Moreau" }],
  },
];

/**
 * Only A1 and A2 have parcels, so the planning list shows events with and without an entry.
 */
const parcels = ["A1", "A2"].map((eventId) => ({ eventId, count: 3 }));

export class Tiles extends Component {
  override state = { selected: "" };

  /**
   * Choosing the selected message again clears the selection, while choosing another replaces it:
   * with "M-1" selected, "M-2" leads to "M-2" alone. At most one message is selected at a time.
   * The previous state is typed by hand because the class gives Component no state type.
   */
  private select = ({ id }: StoredMessage) =>
    this.setState(({ selected }: { selected: string }) => ({ selected: selected === id ? "" : id }));

  override render() {
    // Shared by both event lists and the second parcel, while the messages get an empty settings
    // object. The search text "ol" in the contacts sample occurs in "Hollis" but not in "Ruth" or
    // "Aldermere", so matching and other text stand side by side.
    const settings = { timeFormat: "H24", canScanCodes: true };
    return (
      <Router>
        {() => (
          <>
            <Sample title="The planning" id="planning">
              <ListView>
                {day.map((event) => (
                  <EventItem key={event.id} event={event} settings={settings} eventParcels={parcels} clickable />
                ))}
              </ListView>
            </Sample>
            <Sample title="The day on the home screen" id="day">
              <ListView>
                {day.map((event) => (
                  <EventItem key={event.id} event={event} settings={settings} />
                ))}
              </ListView>
            </Sample>
            <Sample title="Contacts, sites and leads, searched for &quot;ol&quot;">
              <ListView>
                <ContactItem
                  contact={{ firstName: "Ruth", lastName: "Hollis", customerName: "Hollis Bakery", eventId: "A1" }}
                  filterText="ol"
                />
                <ListItem path="site/" keyLink="A1" keyFirst="Hollis Bakery" keySecond="Aldermere" filterText="ol" />
              </ListView>
            </Sample>
            <Sample title="Absences and working days">
              <ListView>
                {["validated", "requested", "refused"].map((unavailabilityStatus) => (
                  <UnavailabilityItem
                    key={unavailabilityStatus}
                    unavailability={{ id: "1", start: "2024/03/05 00:00:00", unavailabilityStatus }}
                  />
                ))}
                <HourItem hour={hour} />
              </ListView>
            </Sample>
            <Sample title="Parcels">
              <ListView>
                <ScanItem item={{ qrcode: "PX-2041", event: { customerName: "Hollis Bakery" } }} isFulfillmentTab />
                <ScanItem
                  item={{
                    qrcode: "PX-2042",
                    status: "PickupFromDepot",
                    pickupStatus: "PickupFromDepot",
                    iconStyle: "DeliveryToCustomer",
                    datetimePickupFromDepot: "2024/03/05 07:20:00",
                  }}
                  settings={settings}
                />
              </ListView>
            </Sample>
            <Sample title="Colleagues">
              <ListView>
                <ListItemColleague
                  path="colleague/"
                  keyLink="W-2"
                  keyFirst="Idris"
                  keySecond="Vaughan"
                  keyFifth="Fitter"
                  keySixth="Boilers"
                  dis
                />
                <ListItemColleague path="colleague/" keyLink="W-3" keyFirst="Clara" keySecond="Moreau" />
              </ListView>
              <ItemColleague keyFirst="Idris" keySecond="Vaughan" keyFifth="Fitter" dis />
            </Sample>
            <Sample title="Messages: hold one, or tap its picture" id="messages">
              <ListView>
                {messages.map((message, index) => (
                  <MessageItem
                    key={message.id}
                    message={message}
                    index={index}
                    resource={message.resource}
                    today="2024-03-05T12:00:00"
                    isSelected={this.state.selected === message.id}
                    onSelect={this.select}
                    component={this}
                    settings={{}}
                  />
                ))}
              </ListView>
            </Sample>
          </>
        )}
      </Router>
    );
  }
}
