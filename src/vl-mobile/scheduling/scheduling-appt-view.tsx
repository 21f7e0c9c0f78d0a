/*
 * Builds the screens for requesting an appointment out of two shared components, NewAppointment
 * and MovedAppointment. Each screen fixes the placing, by hand or optimised, and for new
 * appointments siteProps or leadProps turns the record into the common props. The connected
 * versions at the end look the record up in the store by the id they are given and pass it to the
 * plain view.
 */
import { Message } from "bv-react-utils/intl";
import { connect } from "react-redux";
import { recordAt } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import { leadOf } from "../store/lead-records";
import type { Lead } from "../store/lead-types";
import { siteAt } from "../store/site-records";
import type { Site } from "../store/site-types";
import type { RootState } from "../store/state";
import { NewAppointment } from "./new-appointment";
import { MovedAppointment } from "./replan-view";
import { CustomerFacts, LeadFacts } from "./request-details";

export { DataItemsValidationView, ReduxDataItemsValidationView } from "./data-items-view";
export { ReduxTimeFrameField } from "./day-range";
export { ReduxResultsOptimSchedulingView, ResultsOptimSchedulingView } from "./proposals-view";
export { checkErrorType } from "./request-rules";

/**
 * The record may be absent. Then isKnown is false, the customer's fields are undefined and the
 * path is just "/site/", so isKnown is what tells the cases apart.
 */
const siteProps = (site?: Site) => ({
  kind: "site" as const,
  isKnown: site !== undefined,
  customerId: site?.customerId,
  customerName: site?.customerName,
  startPath: `/site/${site?.eventId ?? ""}`,
});

export const ManualSchedulingView = ({ site }: { site?: Site }) => (
  <NewAppointment {...siteProps(site)} placing="byHand" />
);

/**
 * Spreading an undefined site is allowed in JSX and simply gives CustomerFacts no props.
 */
export const OptimSchedulingView = ({ site }: { site?: Site }) => (
  <NewAppointment {...siteProps(site)} placing="optimised">
    <Message id="site.titleNewOptimAppt" as="h2" className="title-bloc-detail-page" />
    <CustomerFacts {...site} />
  </NewAppointment>
);

/**
 * A lead's own id serves as the customerId. The facts are passed as children here, so both lead
 * screens show them, whereas for a site only the optimised screen adds its facts.
 */
const leadProps = (lead?: Lead) => ({
  kind: "lead" as const,
  isKnown: lead !== undefined,
  customerId: lead?.leadId,
  customerName: lead?.name,
  startPath: `/lead/${lead?.leadId ?? ""}`,
  children: <LeadFacts lead={lead} />,
});

export const LeadManualSchedulingView = ({ lead }: { lead?: Lead }) => (
  <NewAppointment {...leadProps(lead)} placing="byHand" />
);
export const LeadOptimSchedulingView = ({ lead }: { lead?: Lead }) => (
  <NewAppointment {...leadProps(lead)} placing="optimised" />
);

/**
 * The id is required and the record optional, so MovedAppointment knows which appointment is meant
 * even when the store has no record of it.
 */
interface MovedProps {
  eventId: string;
  event?: EventRecord;
}

export const ManualReSchedulingView = (props: MovedProps) => <MovedAppointment {...props} placing="byHand" />;
export const OptimReSchedulingView = (props: MovedProps) => <MovedAppointment {...props} placing="optimised" />;

interface OfEvent {
  eventId: string;
}

/**
 * connect hands the caller's own props on beside the selected one, which is how eventId also
 * reaches the views of moved appointments.
 */
const withSite = connect((state: RootState, { eventId }: OfEvent) => ({ site: siteAt(state.sites, eventId) }));
/**
 * Leads are looked up by leadId, so these screens need another prop from their caller than the
 * ones for sites and events.
 */
const withLead = connect(({ leads }: RootState, { leadId }: { leadId: string }) => ({ lead: leadOf(leads, leadId) }));
const withEvent = connect(({ events }: RootState, { eventId }: OfEvent) => ({ event: recordAt(events, eventId) }));

export const ReduxManualSchedulingView = withSite(ManualSchedulingView);
export const ReduxOptimSchedulingView = withSite(OptimSchedulingView);
export const ReduxManualReSchedulingView = withEvent(ManualReSchedulingView);
export const ReduxOptimReSchedulingView = withEvent(OptimReSchedulingView);
export const ReduxLeadManualSchedulingView = withLead(LeadManualSchedulingView);
export const ReduxLeadOptimSchedulingView = withLead(LeadOptimSchedulingView);
