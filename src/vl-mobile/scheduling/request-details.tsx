/*
 * Holds the small read-only pieces that the request screens share: date and time texts, the back
 * button, and labelled facts about a customer or a lead. The two larger blocks are built from
 * `RequestFact` and `AddressFact` and accept records with missing parts.
 */
import { formatDateValue, Message } from "bv-react-utils/intl";
import { usedStrings } from "language/choice";
import type { ReactNode } from "react";
import { BackButton, BlockDivider, CustomBackButton, FieldDetailsInfo, writeDay } from "../components/base-components";
import { streetOf } from "../store/event-records";
import type { EventContact, EventLocation } from "../store/event-types";
import { contactOf } from "../store/lead-records";
import type { Lead } from "../store/lead-types";

/**
 * Takes `unknown` because callers pass optional fields of a record as they are; an absent value is
 * left to `writeDay`.
 */
export const dayText = (value: unknown) => writeDay(value, "%EEE, %MMM %d %yyyy");
export const clockText = (value: unknown) => formatDateValue(value, "%h:%mm%a", usedStrings);

/** Leads to the screen that the request started from; after a reload only the history knows it. */
export const RequestBackButton = ({ path }: { path?: string }) =>
  path ? <CustomBackButton href={path} /> : <BackButton />;

/** One fact of whom or what the request is for. */
export const RequestFact = ({ label, children }: { label: string; children?: ReactNode }) => (
  <FieldDetailsInfo label={label} className="request-fact">
    {children}
  </FieldDetailsInfo>
);

/**
 * Empty parts are dropped before joining, so a street, no city and a country give two lines
 * without a gap. HTML collapses line breaks, so they show only if the style of `request-address`
 * keeps them.
 */
export const AddressFact = ({ label, lines }: { label: string; lines: readonly (string | undefined)[] }) => (
  <RequestFact label={label}>
    <span className="request-address">{lines.filter(Boolean).join("\n")}</span>
  </RequestFact>
);

/**
 * The names match those of an event record, so that a whole event can be spread into the props.
 */
interface CustomerProps {
  customerName?: string;
  location?: EventLocation;
  contact?: EventContact;
}

/** Whom an appointment at a site is for. */
export function CustomerFacts({ customerName, location, contact }: CustomerProps) {
  const { city, country } = location ?? {};
  // Both names are needed here; with just one, the text for no contact is shown. `LeadFacts`
  // writes whichever names there are.
  const { firstName, lastName } = contact ?? {};
  return (
    <>
      <RequestFact label="site.newOptimApptClient">{customerName}</RequestFact>
      <AddressFact label="site.newCustAddress" lines={[streetOf(location), city, country]} />
      <RequestFact label="contact.detailsHeader">
        {firstName && lastName ? `${firstName} ${lastName}` : <Message id="appli.msgNocontact" as="em" />}
      </RequestFact>
    </>
  );
}

/** Whom an appointment with a lead is for. */
export function LeadFacts({ lead }: { lead?: Lead }) {
  // Covers a missing lead, location or address alike; the address row is then left out altogether.
  const { addressLine, city, postalCode } = lead?.location?.address ?? {};
  const address = [addressLine, city, postalCode];
  const contact = lead && contactOf(lead);
  return (
    <>
      <Message id="appli.details" as="h2" className="title-bloc-detail-page" />
      <RequestFact label="lead.detailsHeader">{lead?.name}</RequestFact>
      {address.some(Boolean) && <AddressFact label="task.labelAddress" lines={address} />}
      {contact && (
        <RequestFact label="contact.detailsHeader">
          {[contact.firstName, contact.lastName].filter(Boolean).join(" ")}
        </RequestFact>
      )}
      <BlockDivider />
    </>
  );
}
