/*
 * Draws the screen on which a planned appointment is given another time, either by hand within a
 * window of times or by an optimised search within a range of days. The facts of the appointment
 * are shown above the form and can't be edited. On submit the form's values and the event are
 * turned into one request, which `OwnRequest` sends and follows. Both ways share the layout;
 * `placing` selects the form model, the texts, the window and the wording of failures.
 */
import { Message } from "bv-react-utils/intl";
import type { MessageKey } from "language/text";
import { sessionLost } from "requests/ask";
import {
  BlockDivider,
  Content,
  CustomBackButton,
  Header,
  HeaderSubmitIcon,
  headerIcon,
  Page,
} from "../components/base-components";
import { SecToMin } from "../map/travel-figures";
import { taskTypesOf } from "../store/event-records";
import type { EventRecord } from "../store/event-types";
import type { ManualForm, OptimForm } from "../store/scheduling-types";
import { describeFailure, OwnRequest, requestAppointment } from "./own-request";
import { CustomerFacts, dayText, RequestFact } from "./request-details";
import { RequestForm } from "./request-form";
import { type Placing, requestForms } from "./request-forms";
import { checkErrorType, dayWindow, getEventToMove, timeOfDayOf, timeWindow } from "./request-rules";

/**
 * Yields null when no type is recorded. The place is part of the key because a type may occur
 * twice: type 7 planned twice gives "7 0" and "7 1". A duration of zero is still written, since
 * the test is for null and undefined alone.
 */
function getTaskTypes({ taskTypes }: Pick<EventRecord, "taskTypes">) {
  if (!taskTypes?.taskType) return null;
  const types = taskTypesOf({ taskTypes });
  return (
    <div className="moved-task-types">
      {types.map(({ taskTypeId, taskTypeName, defaultDuration }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: one type may be planned twice
        <div key={`${taskTypeId} ${place}`}>
          <span>{taskTypeName}</span>
          <span>{defaultDuration !== undefined && defaultDuration !== null && SecToMin(Number(defaultDuration))}</span>
        </div>
      ))}
    </div>
  );
}

/**
 * The event is partial because the screen passes an empty object while it has none. The customer's
 * facts are drawn even then; the other rows need a value. Priority uses a conditional with null,
 * as `&&` would print a bare 0.
 */
function AppointmentFacts({ event, placing }: { event: Partial<EventRecord>; placing: Placing }) {
  const { taskTypes, description, dateMinStart, dateMaxEnd, priority } = event;
  return (
    <>
      <CustomerFacts {...event} />
      {taskTypes && <RequestFact label="site.newApptType">{getTaskTypes({ taskTypes })}</RequestFact>}
      {description && <RequestFact label="site.newCustDescription">{description}</RequestFact>}
      {dateMinStart && <RequestFact label="site.newOptimApptFloorDate">{dayText(dateMinStart)}</RequestFact>}
      {dateMaxEnd && <RequestFact label="site.newOptimApptCeilingDate">{dayText(dateMaxEnd)}</RequestFact>}
      {placing === "optimised" && priority ? <RequestFact label="site.newApptPriority">{priority}</RequestFact> : null}
    </>
  );
}

/** No notice of a lost session shows here, so that it could not be opened again is told as a failure. */
const failures: Record<Placing, (error: number | string | null, isUnderWay: boolean) => MessageKey | undefined> = {
  // By hand the text is the same for every error, a lost session included.
  byHand: () => "site.askNewApptFail",
  optimised: (error, isUnderWay) => {
    // While the session is being reopened the request may still succeed, so nothing is told. Once
    // `isUnderWay` turns false with the same error, the result changes from undefined to a text,
    // and that change is what makes `OwnRequest` open the alert.
    if (error === sessionLost) return isUnderWay ? undefined : "site.askNewApptFail";
    return error === 0 || error === 50 ? "error.textUpdate" : describeFailure(error);
  },
};

interface MovedAppointmentProps {
  /** The key of the record. */
  eventId: string;
  /**
   * Without it the screen shows neither the form nor the submit icon, so nothing can be sent.
   */
  event?: EventRecord;
  placing: Placing;
}

/** The screen that asks for another time for an appointment of the planning. */
export function MovedAppointment({ eventId, event, placing }: MovedAppointmentProps) {
  const { page, model, submit } = requestForms.rePlan[placing];
  const isByHand = placing === "byHand";
  // Serves both as the target of the back button and as the path handed on to the proposals, so
  // that their back button leads here too.
  const startPath = `/eventNewPage/${eventId}`;

  // The priority chosen in the form is spread last and so replaces one that `getEventToMove` may
  // have set. By hand no priority is added, and the window has times instead of whole days.
  const requestFor = (moved: EventRecord, values: ManualForm & OptimForm) => {
    const appointment = getEventToMove(moved);
    return isByHand
      ? requestAppointment(placing, appointment, timeWindow(values), timeOfDayOf(moved))
      : requestAppointment(
          placing,
          { ...appointment, priority: values.priority },
          dayWindow(values),
          timeOfDayOf(moved),
        );
  };

  return (
    <OwnRequest
      kind="rePlan"
      startPath={startPath}
      model={model}
      describe={failures[placing]}
      tellsOfLostSession={false}
    >
      {(send, warn) => (
        <Page id={page}>
          <Header>
            <CustomBackButton href={startPath} />
            <Message
              id={isByHand ? "task.replanApptHeader" : "task.newOptimApptHeaderPage"}
              as="h1"
              className="header-title"
            />
            {event && <HeaderSubmitIcon id={submit} form={model} svgIcon="send" svgIconProps={headerIcon} />}
          </Header>
          <Content className="request-content">
            <Message id="appli.details" as="h2" className="title-bloc-detail-page" />
            <AppointmentFacts event={event ?? {}} placing={placing} />
            <BlockDivider />
            {isByHand && <Message id="task.fulfillment" as="h2" className="title-bloc-detail-page" />}
            {event && (
              <RequestForm
                kind="rePlan"
                placing={placing}
                event={event}
                onSubmit={(values) =>
                  event.taskTypes ? send(requestFor(event, values)) : warn(checkErrorType("missingTask"))
                }
              />
            )}
          </Content>
        </Page>
      )}
    </OwnRequest>
  );
}
