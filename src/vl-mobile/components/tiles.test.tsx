// @vitest-environment jsdom
import { StringSource } from "bv-react-utils/intl";
import text from "language/text";
import { act, type ReactElement } from "react";
import { currentLocation, navigate } from "router/history";
import { expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import type { EventRecord } from "../store/event-types";
import { EventItem, MessageItem, ScanItem } from "./list-components";
import { RefreshDate } from "./navbar-components";

/**
 * The expected texts below are those of `language/text`, which the tiles find through this
 * wrapper.
 */
const drawTile = (element: ReactElement) => draw(<StringSource strings={text}>{element}</StringSource>);
/**
 * `\s` also matches no-break spaces, so these compare as plain ones.
 */
const shown = () => document.body.textContent?.replace(/\s+/g, " ").trim();

/**
 * By default a visit of 90 minutes that begins before noon and ends after it; each case overrides
 * what it is about.
 */
const visit = (more: Partial<EventRecord> = {}): EventRecord => ({
  id: "A",
  type: "MISSION",
  start: "2024/03/05 11:00:00",
  end: "2024/03/05 12:30:00",
  customerName: "Mill",
  ...more,
});
/**
 * A window of 30 minutes around the start. The tile still has to tell the 90 minutes of the visit
 * itself, not the length of the window.
 */
const announced = { announcedArrivalStartTime: "2024/03/05 10:45:00", announcedArrivalEndTime: "2024/03/05 11:15:00" };

// Without `timeFormat` the hours are expected with AM and PM. The last of several slots reads
// "End" where the duration would stand, and a break shows no duration. A visit that was never
// announced falls back to its planned hours. The period follows the end: 12:30 makes it an
// afternoon although the visit starts at 11:00.
test.each<[string, Partial<EventRecord>, object, string]>([
  ["usual", {}, { timeFormat: "H24" }, "11:00 - 12:30 (01h 30min) Mill"],
  ["12-hour clock", { end: "2024/03/05 11:59:00" }, {}, "11:00 AM - 11:59 AM (59 min) Mill"],
  [
    "last of several slots",
    { slotId: "1-A", first: true, last: true },
    { agendaViewTime: "SCHEDULED" },
    "11:00 AM - 12:30 PM End Mill",
  ],
  [
    "announced",
    announced,
    { timeFormat: "H24", agendaViewTime: "ANNOUNCED" },
    "Between 10:45 and 11:15 (01h 30min) Mill",
  ],
  ["never announced", {}, { timeFormat: "H24", agendaViewTime: "ANNOUNCED" }, "11:00 - 12:30 (01h 30min) Mill"],
  ["period, told by the end", {}, { agendaViewTime: "MORNING_AFTERNOON" }, "Afternoon (01h 30min) Mill"],
  ["without hours", {}, { displayTimetableInformations: false }, "01h 30m Mill"],
  [
    "break",
    { type: "BREAK", customerName: "" },
    { timeFormat: "H24", agendaViewTime: "ANNOUNCED" },
    "11:00 - 12:30 Break",
  ],
])("a tile tells its time: %s", (_, event, settings, expected) => {
  drawTile(<EventItem event={visit(event)} settings={settings} clickable />);
  // The first two paragraphs of a tile are its time and its customer.
  const [hours, customer] = Array.from(document.querySelectorAll("p"), (line) => line.textContent?.trim());
  expect(`${hours} ${customer}`).toBe(expected);
});

test("a tile opens the entry that it shows now, once", () => {
  // The parcels belong to entry B, whose scan link is tapped further down.
  const tile = (event: EventRecord) => (
    <EventItem
      event={event}
      settings={{ canScanCodes: true }}
      eventParcels={[{ eventId: "B", count: 2 }]}
      clickable
      canBeOpenned
      previousPath="/home"
    />
  );
  const tap = (selector: string) => act(() => document.querySelector<HTMLElement>(selector)?.click());
  drawTile(tile(visit()));
  tap(".event-link-text");
  expect(currentLocation()).toMatchObject({
    pathname: "/eventNewPage/A",
    state: { canStartEvent: true, backToPath: "/home" },
  });
  // Leaves the page by hand, so that a second opening by the same tile would show in the location.
  navigate("/home");
  tap(".event-link-text");
  expect(currentLocation().pathname).toBe("/home");

  // Another entry must open although A has been opened before. Its path carries the slot's id
  // `0-B`, not the record's id `B`, and tapping the scan link first does not use up the opening.
  drawTile(tile(visit({ id: "B", slotId: "0-B" })));
  tap(".event-scan-link");
  expect(currentLocation().pathname).toBe("/scans/Fulfillment");
  tap(".event-link-text");
  expect(currentLocation().pathname).toBe("/eventNewPage/0-B");
});

// The colours change at exact ages: two hours old is orange, one second less has no colour, and a
// full day is red. From three days back the weekday is named, but only below seven days: at
// exactly a week it would be today's own weekday, so the date appears. The first case lies half an
// hour ahead of the clock and still reads as today.
test.each([
  ["2024/03/05 12:30:00", "Updated today at 12:30", ""],
  ["2024/03/05 10:00:01", "Updated today at 10:00", ""],
  ["2024/03/05 10:00:00", "Updated today at 10:00", "orange"],
  ["2024/03/04 12:30:00", "Not updated since yesterday at 12:30", "orange"],
  ["2024/03/04 12:00:00", "Not updated since yesterday at 12:00", "red"],
  ["2024/03/03 12:00:00", "Not updated since before yesterday at 12:00", "red"],
  ["2024/03/02 12:00:00", "Not updated since saturday at 12:00", "red"],
  ["2024/02/27 12:00:01", "Not updated since tuesday at 12:00", "red"],
  ["2024/02/27 12:00:00", "Not updated since 2024-02-27 at 12:00", "red"],
  ["", "", ""],
])("at noon, a refresh of %s reads: %s %s", (dateLastUpdate, expected, color) => {
  // Months count from 0, so this is noon on 5 March 2024, a Tuesday.
  drawTile(<RefreshDate dateLastUpdate={dateLastUpdate} dateCurrent={new Date(2024, 2, 5, 12)} />);
  expect(shown()).toBe(expected);
  expect(document.querySelector("#label_lastRefresh")?.className).toBe(
    `vlm-lastRefresh${color && ` vlm-lastRefresh-${color}`}`,
  );
});

test("a parcel is known by the end of a web address, and by the time of its last step", () => {
  // The end of the address stays encoded, so `%2FPX1` shows as `2FPX1`. The status carries the
  // suffix `-Pending`, yet its time comes from the field without it. There is no customer, hence
  // "Unknown customer".
  const item = {
    qrcode: "https://parcels.example/a%20b%2FPX1",
    status: "DeliveryToColleague-Pending",
    datetimeDeliveryToColleague: "2024/03/05 07:20:00",
  };
  drawTile(<ScanItem item={item} settings={{ timeFormat: "H24" }} />);
  expect(shown()).toContain("Unknown customerurl_2FPX12024-03-05 - 07:20");
});

test("holding a message selects it and does not open it", () => {
  vi.useFakeTimers();
  navigate("/messageList");
  const onSelect = vi.fn();
  const message = {
    id: "M",
    senderId: "W",
    content: "Hello",
    dateTime: "2024-03-05T07:40:00",
    status: "READ" as const,
    resource: [],
    messageType: "incoming" as const,
  };
  drawTile(<MessageItem message={message} index={0} onSelect={onSelect} component="list" settings={{}} />);
  const row = document.querySelector("#message_item_0 p") as HTMLElement;
  // As in a browser, a click follows the release. After a long press the row has to ignore that
  // click.
  const press = (time: number) =>
    act(() => {
      row.dispatchEvent(new Event("pointerdown", { bubbles: true }));
      vi.advanceTimersByTime(time);
      row.dispatchEvent(new Event("pointerup", { bubbles: true }));
      row.click();
    });
  // 500 ms is the shortest press that selects; 499 ms still counts as a tap and opens the message.
  press(500);
  expect(onSelect.mock.calls).toEqual([[message, "list"]]);
  expect(currentLocation().pathname).toBe("/messageList");
  press(499);
  expect(onSelect).toHaveBeenCalledTimes(1);
  expect(currentLocation().pathname).toBe("/messageDetails/M");
  vi.useRealTimers();
});
