/*
 * Asks for a new appointment, placed by hand or by the optimiser, for a site or a lead.
 * NewAppointment draws the form inside OwnRequest and passes its values, with the send and warn
 * functions it gets there, to submitRequest. That thunk takes one of three ways out: a warning
 * when no task type is chosen, a request at once when the types ask for nothing more, or a move to
 * the validation screen, which finishes the request from what was saved in the store.
 */
import { Message } from "bv-react-utils/intl";
import type { MessageKey } from "language/text";
import type { ReactNode } from "react";
import { useDispatch } from "react-redux";
import { navigate } from "router/history";
import { Content, CustomBackButton, Header, Page } from "../components/base-components";
import type { AppointmentKind, ManualForm, OptimForm } from "../store/scheduling-types";
import type { Dispatch, Thunk } from "../store/state";
import { OwnRequest, requestAppointment } from "./own-request";
import { RequestForm, RequestSubmit } from "./request-form";
import { type Placing, requestForms } from "./request-forms";
import { checkErrorType, dayWindow, getDataItems, getEventToAsk, timeWindow } from "./request-rules";
import { type AppointmentRequest, saveDataItem, saveNewAppointment } from "./scheduling-appt-actions";

interface Submission {
  kind: AppointmentKind;
  placing: Placing;
  customerId?: string;
  customerName?: string;
  /** The screen of the site or lead. */
  startPath: string;
}

interface Followers {
  send: (request: AppointmentRequest) => void;
  warn: (text: MessageKey) => void;
}

/** Sends what the form holds, or has the worker fill in first what its task types ask for. */
const submitRequest =
  (
    { kind, placing, customerId, customerName, startPath }: Submission,
    values: ManualForm & OptimForm,
    { send, warn }: Followers,
  ): Thunk =>
  (dispatch, getState) => {
    // This covers both a missing list and an empty one, and must come first because the lines
    // below need the chosen types.
    if (!values.typeAppt?.length) return warn(checkErrorType("missing"));
    const chosen = getDataItems(values.typeAppt, getState().tasks.tasks);
    // The event is built before the branch because both ways use it: one sends it now, the other
    // stores it to be completed.
    const { eventToAsk } = getEventToAsk(values, customerId, customerName, chosen);
    if (!chosen.length) {
      const dateInterval = placing === "byHand" ? timeWindow(values) : dayWindow(values);
      return send(requestAppointment(placing, eventToAsk, dateInterval));
    }
    // Both saves must precede navigate: the validation screen draws its blocks from the saved data
    // items and adds the typed values to the saved appointment of this kind.
    dispatch(saveDataItem(chosen));
    dispatch(saveNewAppointment(eventToAsk, kind));
    // Replacing the history entry keeps the browser's back step from returning to this form. The
    // state tells the next screen where its back button leads and which form holds the dates.
    navigate(`/validation/${kind}/newAppointment`, { replace: true, state: { prevPath: startPath, placing } });
  };

interface NewAppointmentProps extends Submission {
  /** False when the store does not hold the site or lead: there is nobody to ask for. */
  isKnown: boolean;
  /** Who it is. */
  children?: ReactNode;
}

/** The screen that asks for a new appointment, at a site or with a lead. */
export function NewAppointment({ isKnown, children, ...submission }: NewAppointmentProps) {
  const dispatch = useDispatch<Dispatch>();
  const { kind, placing, startPath } = submission;
  const { page, model } = requestForms[kind][placing];
  const isByHand = placing === "byHand";
  // For an unknown site or lead this is false, which React draws as nothing, so the button
  // disappears along with the form. Otherwise it stands in the header for the optimiser and below
  // the form for an appointment by hand.
  const submit = isKnown && <RequestSubmit kind={kind} placing={placing} />;
  return (
    <OwnRequest kind={kind} startPath={startPath} model={model}>
      {(send, warn) => (
        <Page id={page}>
          <Header>
            <CustomBackButton href={startPath} />
            <Message
              id={isByHand ? "task.newApptHeader" : "task.newOptimApptHeaderPage"}
              as="h1"
              className="header-title"
            />
            {!isByHand && submit}
          </Header>
          <Content className="request-content">
            {children}
            {isKnown && (
              <RequestForm
                kind={kind}
                placing={placing}
                onSubmit={(values) => dispatch(submitRequest(submission, values, { send, warn }))}
              />
            )}
            {isByHand && submit}
          </Content>
        </Page>
      )}
    </OwnRequest>
  );
}
