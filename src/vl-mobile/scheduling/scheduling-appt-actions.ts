/*
 * Talks to the server about new and moved appointments and reports the progress to the tasks
 * slice. Requests by hand, optimised requests and commits go through askInView, which numbers them
 * so that only the newest may change what is shown; the download of task types goes straight to
 * ask. An optimised request ends with proposals in the slice, and a later commit turns one of them
 * into an appointment. Appointments and intervals come in as JSON texts and are parsed before
 * anything is posted.
 */
import { type Answer, ask, sessionLost } from "requests/ask";
import { type CallingScreen, screenInView, tell } from "requests/calling-screen";
import { log } from "../settings/settings-actions";
import { listOf, type ReplyList } from "../store/list-of";
import type {
  AppointmentKind,
  AppointmentToAsk,
  OptimizationReply,
  OptimizationSolution,
  TaskGroup,
  TasksState,
  TaskType,
} from "../store/scheduling-types";
import type { DateValue } from "../store/settings-types";
import type { Thunk } from "../store/state";

/**
 * FETCH_RESULT_SUCCESS spreads this into the slice as it is, so the names must stay those of
 * TasksState.
 */
type Proposals = Pick<TasksState, "id" | "appointId" | "solutions" | "costThreshold">;

/**
 * A payload sits under tasks, the key that the reducer's table is told to read; a new action with
 * a payload has to use it too.
 */
export type TaskAction =
  | { type: "GET_TASKS"; tasks: readonly TaskGroup[] | undefined }
  | { type: "ASK_EVENT" }
  | { type: "SAVE_DATA_ITEM"; tasks: { dataItems: readonly TaskType[] } }
  | { type: "SAVE_APPOINTMENT"; tasks: { newAppointment: AppointmentToAsk; type: AppointmentKind } }
  | { type: "FETCH_SOLUTION_BEGIN" }
  | { type: "FETCH_RESULT_BEGIN" }
  | { type: "FETCH_SOLUTION_SUCCESS" }
  | { type: "FETCH_RESULT_SUCCESS"; tasks: Proposals }
  | { type: "FETCH_COMMIT_RESULT_SUCCESS" }
  | { type: "FETCH_SOLUTION_FAILURE"; tasks: { error: number | string } }
  | { type: "FETCH_SOLUTION_RESET" };

export const initTasksList = (tasks: readonly TaskGroup[] | undefined): TaskAction => ({ type: "GET_TASKS", tasks });
export const askEvent = (): TaskAction => ({ type: "ASK_EVENT" });
export const saveDataItem = (dataItems: readonly TaskType[]): TaskAction => ({
  type: "SAVE_DATA_ITEM",
  tasks: { dataItems },
});
export const saveNewAppointment = (newAppointment: AppointmentToAsk, type: AppointmentKind): TaskAction => ({
  type: "SAVE_APPOINTMENT",
  tasks: { newAppointment, type },
});
export const fetchSolutionBegin = (): TaskAction => ({ type: "FETCH_SOLUTION_BEGIN" });
export const fetchResultBegin = (): TaskAction => ({ type: "FETCH_RESULT_BEGIN" });
export const fetchSolutionSuccess = (): TaskAction => ({ type: "FETCH_SOLUTION_SUCCESS" });
export const fetchResultSuccess = (
  id: string,
  appointId: string,
  solutions: readonly OptimizationSolution[],
  costThreshold: readonly number[],
): TaskAction => ({ type: "FETCH_RESULT_SUCCESS", tasks: { id, appointId, solutions, costThreshold } });
export const fetchCommitResultSuccess = (): TaskAction => ({ type: "FETCH_COMMIT_RESULT_SUCCESS" });
export const fetchSolutionFailure = (error: number | string): TaskAction => ({
  type: "FETCH_SOLUTION_FAILURE",
  tasks: { error },
});
export const fetchSolutionReset = (): TaskAction => ({ type: "FETCH_SOLUTION_RESET" });

/** Downloads the task types that the worker may ask for. */
export const fetchGetTasks =
  (serverUrl: string, sessionId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    // With reopens false a lost session ends this download after one request instead of opening a
    // new session and repeating it.
    const answer = await dispatch(
      ask<{ tasks?: ReplyList<TaskGroup> }>({ name: "getTasks", serverUrl, sessionId, reopens: false }),
    );
    // A failed download dispatches nothing and so keeps the task types already there. A good
    // answer without a list stores undefined, which stays distinct from an empty list.
    if (answer.ok) dispatch(initTasksList(answer.body.tasks && listOf(answer.body.tasks)));
  };

/** Counts the requests whose progress the slice shows: the answer of an older one changes nothing. */
let lastRequest = 0;

/**
 * Posts a request whose progress the slice shows: a failure is there at once, also while a lost session is opened. What
 * comes after a newer request has begun is no longer in view.
 */
const askInView =
  <Body>(
    name: string,
    serverUrl: string,
    sessionId: string,
    fields: object,
    begin: () => TaskAction,
    /** Hears of a failed change. */
    screen?: CallingScreen,
  ): Thunk<Promise<Answer<Body> & { isInView: boolean }>> =>
  async (dispatch) => {
    // If request 1 is still waiting when request 2 begins, lastRequest is 2, and whatever 1 shows
    // from then on is dropped.
    const request = ++lastRequest;
    const show = (action: TaskAction) => request === lastRequest && dispatch(action);
    show(begin());
    const answer = await dispatch(
      ask<Body>({
        name,
        serverUrl,
        sessionId,
        fields,
        // The failure shown here is taken away again by onRepeat, since the begin action sets the
        // error back to null.
        onLost: () => show(fetchSolutionFailure(sessionLost)),
        onRepeat: () => show(begin()),
      }),
    );
    // A lost session is left out here because onLost is what shows it.
    if (!answer.ok && answer.reason !== "session") {
      // Not bound to the newest request: the calling screen hears of its failed change even when a
      // later request has taken over the slice.
      tell(screen, { errorNotif: true });
      // The screens keep silent about a lost session, but one that is lost twice has ended the request.
      const code = answer.reason === "refused" && answer.code !== sessionLost ? answer.code : undefined;
      // A refusal with code 12 shows 12. Without a code the detail is shown, and an empty detail
      // gives way to the reason.
      show(fetchSolutionFailure(code ?? (answer.detail || answer.reason)));
    }
    // Compared only after the answer is in, so callers can hold back their success action when a
    // newer request has begun meanwhile.
    return { ...answer, isInView: request === lastRequest };
  };

/** Gives whether the server has planned an appointment. */
export type AppointmentRequest = Thunk<Promise<boolean | undefined>>;

type Interval = { start?: unknown; end?: unknown };

/** The arguments are JSON texts. A time-of-day window without bounds is not sent. */
function schedulingFields(newAppointment: string, dateInterval: string, timeOfDayInterval = "{}") {
  // One bound is enough for the window to be sent; {"start":"","end":""} has none and leaves the
  // field out.
  const timeOfDay: Interval = JSON.parse(timeOfDayInterval);
  return {
    optimParams: {
      event: JSON.parse(newAppointment),
      dateInterval: JSON.parse(dateInterval),
      ...(timeOfDay.start || timeOfDay.end ? { timeOfDayInterval: timeOfDay } : {}),
    },
  };
}

/** Asks for an appointment, or for moving one, within a window that the worker has set. */
export const fetchAskEvent =
  (
    serverUrl: string,
    sessionId: string,
    newAppointment: string,
    dateInterval: string,
    timeOfDayInterval?: string,
  ): AppointmentRequest =>
  async (dispatch) => {
    dispatch(askEvent());
    // Parsed before askInView begins, so a malformed text rejects the thunk without having set the
    // loading flag.
    const fields = schedulingFields(newAppointment, dateInterval, timeOfDayInterval);
    const { ok, isInView } = await dispatch(
      askInView("askEvent", serverUrl, sessionId, fields, fetchSolutionBegin, screenInView()),
    );
    if (ok && isInView) dispatch(fetchSolutionSuccess());
    // Given whether or not the request is still in view: the server's decision stands even if the
    // slice now shows another request.
    return ok;
  };

/** Asks the server's optimisation for slots; the worker commits one of them. */
export const fetchAddEvent =
  (
    serverUrl: string,
    sessionId: string,
    newAppointment: string,
    dateInterval: string,
    timeOfDayInterval?: string,
  ): AppointmentRequest =>
  async (dispatch) => {
    const fields = schedulingFields(newAppointment, dateInterval, timeOfDayInterval);
    const answer = await dispatch(
      askInView<OptimizationReply>("addEvent", serverUrl, sessionId, fields, fetchSolutionBegin),
    );
    // A failure has already been shown by askInView, and an outdated answer must not replace newer
    // proposals. This thunk gives undefined on success as well, since proposals are not yet a
    // planned appointment.
    if (!answer.ok || !answer.isInView) return;
    const { optimizationResult: result, ...reply } = answer.body;
    // A missing optimizationSolutions means an unreadable reply, while an empty one is a proper
    // answer without slots and becomes "noSolution" below.
    if (!result?.optimizationSolutions) {
      dispatch(fetchSolutionFailure("unreadable reply"));
      return;
    }
    const solutions = listOf(result.optimizationSolutions.optimizationSolution);
    if (!solutions.length) {
      dispatch(fetchSolutionFailure("noSolution"));
      dispatch(log(" FETCH NO solution"));
      return;
    }
    // The order counts, because gradeCost turns the place in such a list into stars:
    // costThreshold1 stands at place 0, which is worth five.
    const thresholds = ([1, 2, 3, 4, 5] as const).map((grade) => reply[`costThreshold${grade}` as const]);
    dispatch(fetchResultSuccess(result.optimizationId, result.appointmentId, solutions, thresholds));
    dispatch(log(" FETCH solution success"));
  };

/**
 * The shape that getOptimOptions builds.
 */
interface ChosenProposal {
  server: string;
  session: string;
  worker?: string;
  date?: DateValue;
  optimizationId: string;
  optimizationSolutionId: number | string;
}

/** Commits the proposal that the worker chose. */
export const fetchCommitOptimizationResult =
  ({ server, session, ...chosen }: ChosenProposal): AppointmentRequest =>
  async (dispatch) => {
    // The ids are brought to fixed types whatever the caller holds: 12 becomes "12", and "3"
    // becomes 3.
    const fields = {
      optimizationId: String(chosen.optimizationId),
      optimizationSolutionId: Number(chosen.optimizationSolutionId),
    };
    // Begins with fetchResultBegin, so a commit shows as loadingResult and not as loading.
    const { ok, isInView } = await dispatch(
      askInView("commitOptimizationResult", server, session, fields, fetchResultBegin, screenInView()),
    );
    if (ok && isInView) dispatch(fetchCommitResultSuccess());
    return ok;
  };
