/*
 * Holds the starting values of the request forms and the slice that tracks a request from its
 * begin to its success, failure or reset. The handlers are pure: each gets the slice and the
 * action's payload and gives a new slice. Downloaded task types and appointments being prepared
 * live beside the progress flags, so a reset has to carry them over by name.
 */
import { tableReducer } from "../store/reducer-table";
import type { ManualForm, OptimForm, ReManualForm, ReOptimForm, TasksState } from "../store/scheduling-types";
import type { TaskAction } from "./scheduling-appt-actions";

export const initialReManualFormState: ReManualForm = {
  startDate: null,
  startTime: null,
  endDate: null,
  endTime: null,
};
/** The priority is the entry that its list shows first: a browser tells of no choice when the worker picks that one. */
export const initialReOptimFormState: ReOptimForm = { startDate: null, endDate: null, priority: "0" };
const initialChosenTasks = { typeAppt: null, description: null, typedItems: {} };
export const initialManualFormState: ManualForm = { ...initialChosenTasks, ...initialReManualFormState };
export const initialOptimFormState: OptimForm = {
  ...initialChosenTasks,
  duration: null,
  ...initialReOptimFormState,
};
/**
 * The same object as for a site, not a copy, so a change to the one form's start changes the
 * other's.
 */
export const initialLeadManualFormState = initialManualFormState;
export const initialLeadOptimFormState = initialOptimFormState;

const initialTasksState: TasksState = {
  dataItems: [],
  newAppointment: { site: {}, lead: {} },
  loading: false,
  loadingResult: false,
  error: null,
  success: false,
  successResult: false,
  successCommitResult: false,
  id: null,
  appointId: null,
  solutions: [],
  costThreshold: [],
};

const tasksReducer = tableReducer<TasksState, TaskAction>(
  initialTasksState,
  {
    GET_TASKS: (slice, tasks) => ({ ...slice, tasks }),
    SAVE_DATA_ITEM: (slice, { dataItems }) => ({ ...slice, dataItems }),
    // Only the entry of the given kind is replaced; a saved lead appointment leaves the site's
    // alone.
    SAVE_APPOINTMENT: (slice, { newAppointment, type }) => ({
      ...slice,
      newAppointment: { ...slice.newAppointment, [type]: newAppointment },
    }),
    // Clearing the error here is also what removes a lost session's failure once the request is
    // repeated.
    FETCH_SOLUTION_BEGIN: (slice) => ({ ...slice, loading: true, error: null, success: false }),
    FETCH_RESULT_BEGIN: (slice) => ({ ...slice, loadingResult: true, error: null, successResult: false }),
    FETCH_SOLUTION_SUCCESS: (slice) => ({ ...slice, loading: false, success: true }),
    FETCH_RESULT_SUCCESS: (slice, proposals) => ({
      ...slice,
      loadingResult: false,
      successResult: true,
      ...proposals,
    }),
    FETCH_COMMIT_RESULT_SUCCESS: (slice) => ({ ...slice, loadingResult: false, successCommitResult: true }),
    FETCH_SOLUTION_FAILURE: (slice, { error }) => ({
      ...slice,
      loading: false,
      success: false,
      successResult: false,
      error,
    }),
    // Flags, error, id, solutions and thresholds go back to their start. A new field of the slice
    // is lost on reset unless it is named here.
    FETCH_SOLUTION_RESET: ({ tasks, dataItems, newAppointment, appointId }) => ({
      ...initialTasksState,
      tasks,
      dataItems,
      newAppointment,
      appointId,
    }),
  },
  "tasks",
);

export default tasksReducer;
