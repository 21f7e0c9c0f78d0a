/*
 * Shows the customer's previous and next visit, each only if the settings allow it and the date is
 * known.
 */
import { Message } from "bv-react-utils/intl";
import type { EventRecord } from "../store/event-types";
import type { ServerConfiguration } from "../store/settings-types";
import { FieldDetailsBlock } from "./base-components";
import { longDate } from "./dates";
import { TextInlineField } from "./form-components";

interface CustomerHistoryProps {
  /** The appointment or the site that knows the dates. */
  of: Pick<EventRecord, "customerPreviousEventDate" | "customerNextEventDate">;
  settings: Pick<ServerConfiguration, "canViewCustomerPreviousEventDate" | "canViewCustomerNextEventDate">;
}

/** When the customer was visited last, and will be next. */
export function CustomerHistory({ of, settings }: CustomerHistoryProps) {
  const { canViewCustomerPreviousEventDate: showsPrevious, canViewCustomerNextEventDate: showsNext } = settings;
  // A forbidden date becomes false and an unknown one stays empty; the filter drops both. If both
  // are allowed but only the next date is known, one line remains.
  const lines = [
    { label: "task.labelPreviousEvent", date: showsPrevious && of.customerPreviousEventDate },
    { label: "task.labelNextEvent", date: showsNext && of.customerNextEventDate },
  ].filter(({ date }) => date);
  // Returning here keeps the title and border from standing over an empty block.
  if (!lines.length) return null;
  return (
    <FieldDetailsBlock title="task.labelHistory" hasBorder>
      {lines.map(({ label, date }) => (
        <TextInlineField key={label} leftElement={<Message id={label} />} rightElement={longDate(date)} />
      ))}
    </FieldDetailsBlock>
  );
}
