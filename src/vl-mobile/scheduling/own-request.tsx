import { resetForm } from "form-model/form-actions";
import { type Path, valueAt } from "form-model/path";
import type { MessageKey } from "language/text";
import { PureComponent, type ReactNode } from "react";
import { connect } from "react-redux";
import { sessionLost } from "requests/ask";
import type { PopupHandle } from "requests/calling-screen";
import { downloadPlanning } from "requests/planning-refresh";
import { currentLocation, navigate } from "router/history";
import { type RoutedProps, withLocation } from "router/router";
import { Notif } from "../components/base-components";
import { PopupAlert, PopupLoader } from "../components/popup-components";
import { SessionNotice } from "../components/session-notice";
import type { TasksState } from "../store/scheduling-types";
import type { Dispatch, RootState } from "../store/state";
import type { ManualModel, OptimModel, Placing, RequestKind } from "./request-forms";
import type { DateInterval } from "./request-rules";
import { type AppointmentRequest, fetchAddEvent, fetchAskEvent, fetchSolutionReset } from "./scheduling-appt-actions";
import { Unanswered } from "./unanswered";

const byHand = new Unanswered<boolean | undefined>();

/** Asks for an appointment in the worker's session. What an earlier request has left is not the outcome of this one. */
export const requestAppointment =
  (placing: Placing, event: object, dateInterval: DateInterval, timeOfDay?: object): AppointmentRequest =>
  (dispatch, getState) => {
    const { serverUrl, sessionId, workerId } = getState().login;
    const texts = [event, dateInterval].map((part) => JSON.stringify(part)) as [string, string];
    const send = placing === "byHand" ? fetchAskEvent : fetchAddEvent;
    const ask = () => {
      dispatch(fetchSolutionReset());
      return dispatch(send(serverUrl, sessionId, ...texts, timeOfDay && JSON.stringify(timeOfDay)));
    };
    if (placing === "byHand") return byHand.askOnce([workerId, event, timeOfDay], dateInterval, ask);
    // The progress in the store is from now on that of this search.
    byHand.forget();
    return ask();
  };

type RequestError = TasksState["error"];

/** What to tell of a failed request; nothing while a lost session is opened again, of which there is a notice. */
export function describeFailure(error: RequestError): MessageKey | undefined {
  if (error === sessionLost) return undefined;
  return error === "noSolution" ? "home.labelAddEventFail" : "site.askNewApptFail";
}

interface OwnRequestProps extends RoutedProps {
  kind: RequestKind;
  /** The screen that the request started from. */
  startPath?: string;
  /** Emptied of what was sent once the request was accepted. */
  model: ManualModel | OptimModel;
  loaderText?: MessageKey;
  /** `isUnderWay` also while a lost session is opened again, before the request is repeated. */
  describe?: (error: RequestError, isUnderWay: boolean) => MessageKey | undefined;
  tellsOfLostSession?: boolean;
  /** Draws the screen; `send` follows a request, `warn` says why there is none. */
  children: (send: (request: AppointmentRequest) => void, warn: (text: MessageKey) => void) => ReactNode;

  isLoading: boolean;
  error: RequestError;
  isAccepted: boolean;
  hasProposals: boolean;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface OwnRequestState {
  /** The store shows the progress of whichever request was the last: only one that left from here concerns this page. */
  isSent: boolean;
  isUnderWay: boolean;
  alertText?: MessageKey;
}

/**
 * Follows the request that its screen sends: shows that it is under way and why it fails, and moves on with its success,
 * to the proposals or home.
 */
class FollowedRequest extends PureComponent<OwnRequestProps, OwnRequestState> {
  override state: OwnRequestState = { isSent: false, isUnderWay: false };
  declare popup?: PopupHandle | null;
  private isGone = false;

  override componentDidUpdate(props: OwnRequestProps, state: OwnRequestState) {
    const failure = this.failure();
    if (failure !== this.failure(props, state)) {
      if (failure) this.warn(failure);
      else this.popup?.close();
    }
    if (this.state.isSent && this.props.hasProposals && !props.hasProposals) {
      const { kind, startPath } = this.props;
      this.moveOn(`/OptimizedMissionResult/${kind}`, startPath);
    }
  }

  override componentWillUnmount() {
    const { error, isAccepted, dispatch } = this.props;
    this.isGone = true;
    if (!this.state.isSent) return;
    if (error !== null || isAccepted) dispatch(fetchSolutionReset());
    if (isAccepted) this.refresh();
  }

  /** The worker did not wait for the way home, where the planning that holds the appointment is asked for. */
  private refresh() {
    this.props.dispatch(downloadPlanning({}, true));
  }

  private failure({ error, describe = describeFailure } = this.props, { isSent, isUnderWay } = this.state) {
    return isSent && error !== null ? describe(error, isUnderWay) : undefined;
  }

  /** Where the form keeps what the worker fills in. The window is left out: a form that opens sets its own. */
  private filledIn(): Path[] {
    const { kind, model, startPath = "" } = this.props;
    if (kind === "rePlan") return [];
    return [["typeAppt"], ["description"], ["duration"], ["priority"], ["typedItems", startPath]].map((keys) => [
      model,
      ...keys,
    ]);
  }

  private readonly send = async (request: AppointmentRequest) => {
    const { isAccepted, dispatch } = this.props;
    if (this.state.isUnderWay || (this.state.isSent && isAccepted)) return;
    this.setState({ isSent: true, isUnderWay: true });
    const read = (path: Path) => dispatch((_, getState) => valueAt(getState(), path));
    const sent = this.filledIn().map((path) => ({ path, value: read(path) }));
    const isPlanned = await dispatch(request);
    this.setState({ isUnderWay: false });
    if (!isPlanned) return;
    // The worker may have gone back meanwhile, and have filled in the next request.
    for (const { path, value } of sent) if (read(path) === value) dispatch(resetForm(path));
    if (this.isGone) this.refresh();
  };

  private readonly warn = (alertText: MessageKey) => this.setState({ alertText }, () => this.popup?.open());

  private moveOn(path: string, prevPath?: string) {
    // The worker may have gone back, and this screen only fades out.
    if (currentLocation() === this.props.location) navigate(path, { replace: true, state: { prevPath } });
  }

  private readonly goHome = () => this.moveOn("/home");

  private notice() {
    const { isAccepted, isSessionNotFound, tellsOfLostSession = true } = this.props;
    if (this.state.isSent && isAccepted)
      return <Notif type="SUCCESS" text="site.askNewApptSuccess" timer={2} onClose={this.goHome} />;
    return tellsOfLostSession && isSessionNotFound ? <SessionNotice /> : null;
  }

  override render() {
    const { children, isLoading, error, isAccepted, hasProposals, loaderText = "loader.search" } = this.props;
    const isWaiting = this.state.isSent && isLoading && error === null && !isAccepted && !hasProposals;
    return (
      <>
        {children(this.send, this.warn)}
        <PopupLoader component={this} isOpen={isWaiting} idTextLoader={loaderText} />
        <PopupAlert component={this} idText={this.state.alertText} />
        {this.notice()}
      </>
    );
  }
}

export const OwnRequest = connect(({ app, tasks }: RootState) => ({
  isLoading: tasks.loading || tasks.loadingResult,
  error: tasks.error,
  isAccepted: tasks.success || tasks.successCommitResult,
  hasProposals: tasks.successResult,
  isSessionNotFound: app.isSessionNotFound,
}))(withLocation(FollowedRequest));
