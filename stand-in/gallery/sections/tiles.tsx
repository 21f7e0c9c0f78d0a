import { Component } from "react";
import { Router } from "router/router";
import { ListView } from "vl-mobile/components/base-components";
import { EventItem } from "vl-mobile/components/list-components";
import type { EventRecord } from "vl-mobile/event/event-types";
import { Sample } from "../sample";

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

const other = (type: string, start: string, end: string, label?: string): EventRecord => ({
  ...mission(type, start, end, ""),
  type,
  label,
  taskTypes: undefined,
  location: undefined,
});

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

const parcels = ["A1", "A2"].map((eventId) => ({ eventId, count: 3 }));

export class Tiles extends Component {
  override state = { timeFormat: "H24" };

  override render() {
    const settings = { ...this.state, canScanCodes: true };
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
          </>
        )}
      </Router>
    );
  }
}
