/*
 * Lays out the times and the address of an appointment as separate fields, in one of two forms.
 * With more than one slot, the hours become a small table that sets today's slot against the whole
 * span; otherwise begin and end are fields of their own. Both forms share the formatted times, the
 * announced window and the address block, which are prepared first.
 */
import { Message } from "bv-react-utils/intl";
import type { ReactNode } from "react";
import {
  AddressLines,
  FieldDetailsInfo,
  FieldDetailsInfoAnnounced,
  getFormattedDateTime,
} from "../../components/base-components";
import { TextInlineField } from "../../components/form-components";
import { slotsOf } from "../../store/event-records";
import type { TabProps } from "./appointment-props";
import { announcedWindow, SlotSpan } from "./schedule";

/** Two texts with a word between them. */
const joined = (first: string, word: string, second: string) => (
  <>
    {first} <Message id={word} /> {second}
  </>
);

/** When and where, a field for each. */
export function EventSchedule({ event, settings: { timeFormat } }: TabProps) {
  const { location = {}, start, end, startDay, endDay } = event;
  // The results come back in the order of the list, so the names on the left must keep that order.
  // The days are used only in the form for several slots.
  const [from, to, firstDay, lastDay] = [start, end, startDay, endDay].map((time) =>
    getFormattedDateTime(time, timeFormat),
  );
  // May be empty, in which case both forms leave out the arrival.
  const announced = announcedWindow(event, timeFormat);
  // An address can arrive as the text "null - null", which is passed on as undefined so that the
  // worker does not read it. The override has to follow the spread, or the original text would
  // win.
  const address = (
    <FieldDetailsInfo label="task.labelAddress">
      <AddressLines {...location} address={location.address === "null - null" ? undefined : location.address} />
    </FieldDetailsInfo>
  );
  if (slotsOf(event).length > 1) {
    // The label is also the React key of its row, so no two rows may share one; the empty label is
    // used once, for the span. A row whose text is falsy is skipped, as the arrival is without an
    // announced window.
    const rows: [label: string, text: ReactNode][] = [
      ["appli.textToday", joined(from.time, "appli.textTo", to.time)],
      ["", <SlotSpan key="span" event={event} />],
      [
        "task.labelArrivaldate",
        announced && (
          <>
            <Message id="appli.textBetween" /> {joined(announced.start, "appli.textAnd", announced.end)}
          </>
        ),
      ],
      ["task.labelBegindate", joined(firstDay.date, "appli.textTo", firstDay.time)],
      ["task.labelEnddate", joined(lastDay.date, "appli.textTo", lastDay.time)],
    ];
    return (
      <>
        {address}
        <FieldDetailsInfo label="task.labelHours">
          {rows.map(
            ([label, text]) =>
              text && <TextInlineField key={label} leftElement={<Message id={label} />} rightElement={text} />,
          )}
        </FieldDetailsInfo>
      </>
    );
  }
  return (
    <>
      <FieldDetailsInfo label="task.labelBegindate" value={`${from.date} - ${from.time}`} />
      {announced && (
        <FieldDetailsInfoAnnounced
          label="task.labelArrivaldate"
          textBetween="appli.textBetween"
          value1={announced.start}
          textAnd="appli.textAnd"
          value2={announced.end}
        />
      )}
      <FieldDetailsInfo label="task.labelEnddate" value={`${to.date} - ${to.time}`} />
      {address}
      <FieldDetailsInfo label="task.labelComplementAddress" value={location.addressInfo} className="vlm-masked-field" />
    </>
  );
}
