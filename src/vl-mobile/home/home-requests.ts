/*
 * Sends the home screen's requests: markers of the day, the search for appointments around, a
 * place for a candidate, and the commit of a chosen proposal. `askForHome` wraps them all: it
 * marks the start, asks, handles a lost session and turns failures into `MARKER_ERROR`. A caller
 * goes on with its own result actions when the answer is `ok`. A search runs on the `isFetching`
 * flag of the home state, and resetting the search is how it is cancelled.
 */
import { readDateValue } from "bv-react-utils/date-value";
import { type Answer, ask, type Operation, sessionLost } from "requests/ask";
import { type CallingScreen, screenInView, tell } from "requests/calling-screen";
import { log } from "../settings/settings-actions";
import { taskTypesOf } from "../store/event-records";
import type { CandidateEvent } from "../store/home-types";
import { listOf, type ReplyList } from "../store/list-of";
import type { OptimizationReply } from "../store/scheduling-types";
import type { DateValue } from "../store/settings-types";
import { writeLimits } from "../store/settings-values";
import type { RootState, Thunk } from "../store/state";
import {
  agendaMarkerLoading,
  declareBeginDay,
  declareEndDay,
  declareOngoing,
  declareOnsite,
  fetchSearchEventLoading,
  type HomeAction,
  resetAgendaMarker,
  resetSearchEvent,
  searchEventStepOne,
  searchEventStepThree,
  searchEventStepTwo,
  sendMarkerError,
} from "./home-changes";

/**
 * `RESET_SEARCH_EVENT` lowers the flag, which makes a pending answer unwanted.
 */
const isSearching = ({ home }: RootState) => home.searchEvent.isFetching;

/**
 * Posts a request whose failures the home screen shows; `begin` marks that it is under way. A search names when the
 * worker still wants its answer, and gives nothing when he does not.
 */
const askForHome =
  <Body>(
    operation: Operation,
    begin?: () => HomeAction,
    isWanted?: (state: RootState) => boolean,
  ): Thunk<Promise<Answer<Body> | undefined>> =>
  async (dispatch, getState) => {
    // Taken before the wait, as the screen in view may be another when the answer comes.
    const home = screenInView();
    let isCancelled = false;
    // Once true it stays true, so a repeat cannot revive a search that was cancelled. Without
    // `isWanted` the comparison is with undefined, and nothing is ever cancelled.
    const check = () => (isCancelled ||= isWanted?.(getState()) === false);
    const start = () => begin && !isCancelled && dispatch(begin());
    start();
    // The check must precede the dispatch: `MARKER_ERROR` lowers `isFetching`, which would then
    // pass for a cancel. `start` raises it again on a repeat, so the check after the answer still
    // holds.
    const onLost = () => check() || dispatch(sendMarkerError(sessionLost));
    const answer = await dispatch(ask<Body>({ ...operation, onLost, onRepeat: start }));
    if (check()) return undefined;
    if (!answer.ok && answer.reason !== "session") {
      // For a request that cannot be cancelled, a failure after the home screen has closed goes
      // through `tell`, not into the state, where it would wait for the next visit.
      if (!isWanted && home.hasClosed) {
        dispatch(resetAgendaMarker());
        tell(home, { errorNotif: true });
        return answer;
      }
      // A session lost twice has ended the request, and the screen keeps silent about that code.
      const code = answer.reason === "refused" && answer.code !== sessionLost && answer.code;
      // An empty or ruled-out code falls back to the detail, and that to the reason, so the state
      // gets something to show.
      dispatch(sendMarkerError(code || answer.detail || answer.reason));
    }
    return answer;
  };

const markers = {
  mission_goingto: declareOngoing,
  mission_onsite: declareOnsite,
  day_beginning: declareBeginDay,
  day_ending: declareEndDay,
};

type MarkerKind = keyof typeof markers;

/** Tells the server where the worker is in the day. */
export const fetchSetAgendaMarker =
  (
    serverUrl: string,
    sessionId: string,
    type: MarkerKind,
    eventId: string | undefined,
    date: string,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const fields = { date, agendaMarkerKind: type, missionLinkedId: eventId ?? "" };
    const answer = await dispatch(
      askForHome({ name: "setAgendaMarker", serverUrl, sessionId, fields }, agendaMarkerLoading),
    );
    if (answer?.ok) dispatch(markers[type]());
    else if (answer?.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
  };

/** Searches for appointments that the worker could take, near a position. */
export const fetchSearchEventAround =
  (
    serverUrl: string,
    sessionId: string,
    lon: number,
    lat: number,
    maxResults: number,
    maxTime: number,
    maxDis: number,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const fields = {
      lon: String(lon),
      lat: String(lat),
      ...writeLimits(maxResults, maxTime, maxDis),
      statusList: { missionStatus: ["CANDIDATE"] },
      lookForRequiredOwnAssignments: true,
    };
    const operation = { name: "searchEventAround", serverUrl, sessionId, fields, timeout: 30_000 };
    const answer = await dispatch(
      askForHome<{ event?: ReplyList<CandidateEvent> }>(operation, searchEventStepOne, isSearching),
    );
    if (!answer?.ok) return;
    const candidates = listOf(answer.body.event);
    // An empty list is passed on as an error, and the home screen leaves the code "noSolution"
    // without a notice.
    dispatch(candidates.length ? searchEventStepTwo(candidates) : sendMarkerError("noSolution"));
  };

/** What the search left out is left out again. */
const textOf = (value: unknown) => (value === undefined || value === null ? undefined : String(value));

/** Four days to place a candidate in; the server counts the last one's date in UTC. */
function windowOf({ start }: CandidateEvent) {
  // `setDate` rolls over the month: a start on the 29th of a 30-day month ends on the 3rd. The day
  // is then read in UTC, so it may differ from the local one by a day.
  const end = readDateValue(start);
  end?.setDate(end.getDate() + 4);
  return { start, end: end && `${end.toISOString().slice(0, 10)}T23:59:59` };
}

/** Asks where a candidate fits into the worker's planning. */
export const fetchAddEvent =
  (serverUrl: string, sessionId: string, candidate: CandidateEvent): Thunk<Promise<void>> =>
  async (dispatch) => {
    const { id, type, taskTypes, customerId, customerName, status } = candidate;
    // Only the first task type goes along, with "0" when the candidate has none.
    const event = {
      id: textOf(id),
      type: textOf(type),
      taskTypes: { taskType: [{ taskTypeId: String(taskTypesOf({ taskTypes })[0]?.taskTypeId ?? 0) }] },
      customerId: textOf(customerId),
      customerName: textOf(customerName),
      status: textOf(status),
    };
    const fields = { optimParams: { event, dateInterval: windowOf(candidate) } };
    const operation = { name: "addEvent", serverUrl, sessionId, fields };
    const answer = await dispatch(askForHome<OptimizationReply>(operation, fetchSearchEventLoading, isSearching));
    if (!answer?.ok) return;
    const { optimizationResult: result } = answer.body;
    const solutions = listOf(result?.optimizationSolutions?.optimizationSolution);
    // A reply without a result counts as a failed request; one with a result but no solutions only
    // as an empty search.
    if (!result) dispatch(sendMarkerError("unreadable reply"));
    else if (solutions.length) dispatch(searchEventStepThree(result.optimizationId, solutions));
    else dispatch(sendMarkerError("noSolution"));
  };

interface ChosenProposal {
  server: string;
  session: string;
  worker?: string;
  date?: DateValue;
  optimizationId: string | null;
  optimizationSolutionId: number;
}

/** Commits the proposal that the worker chose, and has the screen show the planning that it is in. */
export const fetchCommitOptimizationResult =
  (
    { server, session, optimizationId, optimizationSolutionId }: ChosenProposal,
    component: CallingScreen & { refreshPlanning(): void },
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const fields = {
      optimizationId: String(optimizationId),
      optimizationSolutionId: Number(optimizationSolutionId),
    };
    const operation = { name: "commitOptimizationResult", serverUrl: server, sessionId: session, fields };
    // Neither `begin` nor `isWanted` is given: a commit marks no loading and is not called off
    // with the search.
    const answer = await dispatch(askForHome(operation));
    if (!answer?.ok) return;
    dispatch(resetSearchEvent(component.confirm));
    component.refreshPlanning();
  };
