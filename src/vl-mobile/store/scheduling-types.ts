import type { DataItem } from "./event-types";
import type { ReplyList } from "./list-of";
import type { DateValue } from "./settings-types";

export interface TaskType {
  taskTypeId: string;
  taskTypeName: string;
  /** What the worker must fill in to ask for such a task. */
  dataItems?: ReplyList<DataItem>;
}

export interface TaskGroup {
  taskTypeGroupId: string;
  taskTypeGroupName?: string;
  taskType?: ReplyList<TaskType>;
}

export interface Measure {
  value?: number | string;
  unit?: string;
}

/** A slot that the server proposes for an appointment. */
export interface OptimizationSolution {
  optimizationSolutionId: number;
  startDateTime: string;
  endDateTime: string;
  cost: number;
  moveDistanceAdded?: Measure;
  moveTimeAdded?: Measure;
  /** Appointments that the server places together with this one. */
  allAppointmentLinked?: {
    appointmentLinked?: ReplyList<{ appointmentId: string; startDateTime?: string; endDateTime?: string }>;
  };
}

/** The reply of an optimisation: its proposals, and the limits that grade their cost. */
export interface OptimizationReply extends Record<`costThreshold${1 | 2 | 3 | 4 | 5}`, number> {
  optimizationResult?: {
    optimizationId: string;
    /** The appointment that the proposals are for. */
    appointmentId: string;
    optimizationSolutions?: { optimizationSolution?: ReplyList<OptimizationSolution> };
  };
}

/** Whom an appointment is asked for. */
export type AppointmentKind = "site" | "lead";

/** A new appointment as the server takes it. */
export interface AppointmentToAsk {
  data?: { dataItem?: readonly DataItem[] };
  [field: string]: unknown;
}

export interface TasksState {
  /** What the worker may ask for; absent until the first download. */
  tasks?: readonly TaskGroup[];
  /** The chosen task types, while the worker fills in their data items. */
  dataItems: readonly TaskType[];
  /** The appointment to ask for, meanwhile. */
  newAppointment: Readonly<Record<AppointmentKind, AppointmentToAsk>>;
  loading: boolean;
  loadingResult: boolean;
  /** The server's code, "noSolution", or what describes a failed transfer. */
  error: number | string | null;
  /** A request placed by hand was accepted. */
  success: boolean;
  /** An optimised request returned proposals. */
  successResult: boolean;
  /** The chosen proposal was accepted. */
  successCommitResult: boolean;
  /** The optimisation that the proposals belong to, and the appointment that they are for. */
  id: string | null;
  appointId: string | null;
  solutions: readonly OptimizationSolution[];
  /** Five rising limits; a cost below the first is graded best. */
  costThreshold: readonly number[];
}

interface DayRange {
  startDate: DateValue | null;
  endDate: DateValue | null;
}

interface TimeRange extends DayRange {
  startTime: DateValue | null;
  endTime: DateValue | null;
}

/** A task type as the worker picked it, or as it was sent. */
export interface ChosenTask {
  id?: string;
  text?: string;
  taskTypeId?: string;
  taskTypeName?: string;
  duration?: number | string;
}

type ByKey<Value> = Readonly<Partial<Record<string, Value>>>;

interface ChosenTasks {
  typeAppt: readonly ChosenTask[] | null;
  description: string | null;
  /** What the worker typed for the data items, by the screen of the site or lead, the task type and the item. */
  typedItems: ByKey<ByKey<ByKey<string>>>;
}

export interface ManualForm extends ChosenTasks, TimeRange {}
export interface OptimForm extends ChosenTasks, DayRange {
  /** Minutes. */
  duration: number | string | null;
  priority: number | string | null;
}
export type ReManualForm = TimeRange;
export interface ReOptimForm extends DayRange {
  priority: number | string | null;
}
