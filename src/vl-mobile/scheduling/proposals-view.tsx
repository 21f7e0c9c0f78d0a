/*
 * Shows the slots found for an appointment and books the one the worker confirms. The connected
 * view takes the solutions, the cost thresholds and the moved appointment from the store, and
 * draws one list item per solution. A tap opens a confirmation; confirming hands the solution back
 * to the view, which wraps it in a commit request and passes it to `send` of `OwnRequest`. From
 * there `OwnRequest` shows progress, failure and success. Leaving the screen resets the search
 * result in the store.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { type ComponentProps, type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import { sessionLost } from "requests/ask";
import type { PopupHandle } from "requests/calling-screen";
import { type RoutedProps, withLocation } from "router/router";
import { Content, Header, Page } from "../components/base-components";
import { ConfirmPopup, returnBtnParameters } from "../components/popup-components";
import type { EventRecord } from "../store/event-types";
import { listOf } from "../store/list-of";
import { findAppointment } from "../store/planning-day";
import type { OptimizationSolution } from "../store/scheduling-types";
import type { Dispatch, RootState } from "../store/state";
import { OwnRequest } from "./own-request";
import { clockText, dayText, RequestBackButton } from "./request-details";
import { type RequestKind, requestForms } from "./request-forms";
import { getOptimOptions, gradeCost } from "./request-rules";
import { type AppointmentRequest, fetchCommitOptimizationResult, fetchSolutionReset } from "./scheduling-appt-actions";

/** The rating of a proposal, in stars of five. */
export const defineCost = (cost: number | null | undefined, thresholds: readonly (number | null | undefined)[]) => {
  // `gradeCost` yields how many stars are filled. With 3, the stars 0, 1 and 2 are filled and 3
  // and 4 stay outlined, while the label reads "3 / 5".
  const filled = gradeCost(cost, thresholds);
  return (
    <div className="proposal-rating" role="img" aria-label={`${filled} / 5`}>
      {[0, 1, 2, 3, 4].map((star) => (
        <i key={star} className={star < filled ? "material-icons star-filled" : "material-icons"}>
          {star < filled ? "star" : "star_border"}
        </i>
      ))}
    </div>
  );
};

/**
 * `event` is part of the props although the times don't need it: `ResultsOptimSlot` puts either
 * this component or `LinkedSlot` in the same place with the same props, and `LinkedSlot` derives
 * its prop type from this one.
 */
const SlotTimes = ({ start, end }: { start?: string; end?: string; event?: EventRecord }) => (
  <>
    <div>{dayText(start)}</div>
    <div>
      {clockText(start)} - {clockText(end)}
    </div>
  </>
);

/** The place of an appointment that is linked to the moved one. */
const LinkedSlot = ({ event, ...times }: ComponentProps<typeof SlotTimes>) => (
  <div className="linked-slot">
    <SVGIcon raw name="link" size={20} /> {(event?.nextLinkedEvent ?? event?.previousLinkedEvent)?.linkedEventType}
    <SlotTimes {...times} />
  </div>
);

interface SlotProps {
  solution: OptimizationSolution;
  costThreshold: readonly number[];
  /** The appointment that is being moved. */
  event?: EventRecord;
  /**
   * Called after the confirmation, not on the first tap.
   */
  onCommit: (solution: OptimizationSolution) => void;
}

/** A proposed slot; a tap on it asks whether to book it. */
export class ResultsOptimSlot extends PureComponent<SlotProps> {
  /**
   * `declare` emits no field. This class doesn't assign the handle itself but passes `this` to the
   * popup, so the calls are optional and do nothing while there is no handle.
   */
  declare confirm?: PopupHandle | null;

  /**
   * Without `preventDefault` the link's `href="#"` would change the address, and with it the
   * router's location.
   */
  private readonly ask = (event: MouseEvent) => {
    event.preventDefault();
    this.confirm?.open();
  };

  private readonly commit = () => {
    this.confirm?.close();
    this.props.onCommit(this.props.solution);
  };

  override render() {
    const { solution, costThreshold, event } = this.props;
    const { optimizationSolutionId: id, startDateTime, endDateTime, cost, allAppointmentLinked } = solution;
    const linked = listOf(allAppointmentLinked?.appointmentLinked);
    // The parameter hides the solution's `id` from above. Without a moved appointment the
    // comparison is with `undefined`, so linked entries count as others.
    const isMoved = (id: string) => id === event?.id;
    const times = { start: startDateTime, end: endDateTime };
    // With a place of its own among the linked ones, the moved appointment leaves the slot to another.
    const Slot = linked.some(({ appointmentId }) => isMoved(appointmentId)) ? LinkedSlot : SlotTimes;
    return (
      <li className="proposed-slot">
        {defineCost(cost, costThreshold)}
        <a id={`openPopupChoice_${id}`} href="#" onClick={this.ask}>
          <Slot {...times} event={event} />
          {linked.map(({ appointmentId, startDateTime: start, endDateTime: end }) => {
            // The two components swap roles here. If A is moved and the linked entries are A and
            // B, the slot itself is drawn as linked, A's entry as plain times and B's as linked.
            // If B is the sole entry, the slot has the plain times and B is the linked one.
            const Place = isMoved(appointmentId) ? SlotTimes : LinkedSlot;
            return <Place key={appointmentId} event={event} start={start} end={end} />;
          })}
        </a>
        <ConfirmPopup
          component={this}
          titleString="site.newOptimApptHeader"
          contentString="site.newOptimApptConfirmSlot"
          buttonsArray={[
            returnBtnParameters("settings.buttonCancel", false, () => this.confirm?.close()),
            returnBtnParameters("task.buttonConfirm", true, this.commit),
          ]}
        >
          <SlotTimes {...times} />
        </ConfirmPopup>
      </li>
    );
  }
}

/**
 * Builds the booking as a thunk, so that login, settings and the id of the search are read from
 * the store when the request is dispatched, not when the list is drawn.
 */
const commitProposal =
  ({ optimizationSolutionId }: OptimizationSolution): AppointmentRequest =>
  (dispatch, getState) => {
    const { login, settings, tasks } = getState();
    return dispatch(
      fetchCommitOptimizationResult(getOptimOptions(login, settings, String(tasks.id), optimizationSolutionId)),
    );
  };

/**
 * `formType` comes from whoever places the screen; the connection below supplies the solutions,
 * the thresholds, the event and `dispatch`.
 */
interface ResultsProps extends RoutedProps {
  formType: RequestKind;
  solutions: readonly OptimizationSolution[];
  costThreshold: readonly number[];
  event?: EventRecord;
  dispatch: Dispatch;
}

/**
 * A lost session gets no alert, because `OwnRequest` shows its own notice of that by default. Any
 * other error gets the same text, whatever its code.
 */
const describeCommitFailure = (error: unknown) => (error === sessionLost ? undefined : "error.textUpdate");

/** The slots that the server proposes; the worker books one. */
export class ResultsOptimSchedulingView extends PureComponent<ResultsProps> {
  /**
   * The store outlives the screen, so the proposals are reset on leaving, whether or not one was
   * booked.
   */
  override componentWillUnmount() {
    this.props.dispatch(fetchSolutionReset());
  }

  override render() {
    const { formType, solutions, costThreshold, event, location } = this.props;
    // `prevPath` is put into the history state when the search moves on to this screen. It may be
    // absent; the back button then falls back to the history. `OwnRequest` also uses it to find
    // the typed items to empty after a booking.
    const { prevPath } = location.state ?? {};
    return (
      <OwnRequest
        kind={formType}
        startPath={prevPath}
        model={requestForms[formType].optimised.model}
        loaderText="loader.loading"
        describe={describeCommitFailure}
      >
        {(send) => (
          <Page id="newOptimizedMissionResultPage">
            <Header>
              <RequestBackButton path={prevPath} />
              <Message id="task.rescheduleApptLabel" as="h1" className="header-title" />
            </Header>
            <Content className="request-content">
              {event?.linkedEventType && (
                <div className="moved-appointment">
                  <div>{event.linkedEventType}</div>
                  <div>{event.customerName}</div>
                  <SlotTimes start={event.start} end={event.end} />
                </div>
              )}
              <Message id="site.newOptimApptResultLabel" as="h2" className="title-bloc-detail-page" />
              <ul className="ui-listview">
                {solutions.map((solution) => (
                  <ResultsOptimSlot
                    key={solution.optimizationSolutionId}
                    solution={solution}
                    costThreshold={costThreshold}
                    event={event}
                    onCommit={(chosen) => send(commitProposal(chosen))}
                  />
                ))}
              </ul>
            </Content>
          </Page>
        )}
      </OwnRequest>
    );
  }
}

/**
 * `event` stays undefined when the search was for a new appointment, that is, when `appointId` is
 * empty; the block on the moved appointment is then left out.
 */
export const ReduxResultsOptimSchedulingView = connect(({ tasks, events }: RootState) => ({
  solutions: tasks.solutions,
  costThreshold: tasks.costThreshold,
  event: tasks.appointId ? findAppointment(events, tasks.appointId) : undefined,
}))(withLocation(ResultsOptimSchedulingView));
