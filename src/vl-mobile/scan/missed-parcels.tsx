/*
 * Lists parcels as checkboxes inside an accordion panel, which is active as soon as one listed
 * code is selected. The component keeps no state: ticks come from `selected`, and changes go out
 * through onSelect.
 */
import Accordion from "bv-components/accordion";
import { Message } from "bv-react-utils/intl";
import Scrollable from "bv-react-utils/scrollable";
import { usedStrings } from "language/choice";
import { CheckboxField } from "../components/form-components";
import type { EventParcel, EventRecord } from "../store/event-types";

interface MissedParcelsProps {
  /**
   * Two appointments may plan one code, so rows are keyed by eventId and parcelId. Ticks compare
   * codes alone, so such rows are ticked together.
   */
  parcels: readonly EventParcel[];
  /** Codes. */
  selected: readonly string[];
  /**
   * Without a record, or with an empty customerName, the label falls back to the text for an
   * unknown customer.
   */
  appointmentOf(eventId: string): EventRecord | undefined;
  onSelect(code: string, label: string, isChecked: boolean): void;
}

/** The parcels that nobody has handled yet, to tick those that the depot does not have. */
export const MissedParcels = ({ parcels, selected, appointmentOf, onSelect }: MissedParcelsProps) => (
  <>
    <Message id="scan.notAvailable" as="p" />
    <Accordion single fluid>
      <Accordion.Panel
        titleId="appli.details"
        active={parcels.some(({ parcelValues: { qrcode = "" } }) => selected.includes(qrcode))}
      >
        <Scrollable y style={{ height: 100 }}>
          {parcels.map(({ eventId, parcelId, parcelValues: { qrcode = "" } }) => (
            <CheckboxField
              key={`${eventId} ${parcelId}`}
              name={qrcode}
              label={`${appointmentOf(eventId)?.customerName || usedStrings["scan.unknownCustomer"]} - ${qrcode}`}
              value={qrcode}
              checked={selected.includes(qrcode)}
              onChange={onSelect}
            />
          ))}
        </Scrollable>
      </Accordion.Panel>
    </Accordion>
  </>
);
