import { formatDateValue } from "bv-react-utils/patterns";
import type { MessageKey } from "language/text";
import { itemsOf, taskTypesOf } from "../store/event-records";
import type { DataItem, EventRecord } from "../store/event-types";
import { listOf } from "../store/list-of";
import type { LoginState } from "../store/login-types";
import type { ChosenTask, ManualForm, OptimForm, ReManualForm, TaskGroup, TaskType } from "../store/scheduling-types";
import type { SettingsState } from "../store/settings-types";

export const optionsPrioritySelect = [0, 5, 25, 50, 80, 100].map((value, place) => ({
  value,
  labelId: `site.newApptPriorityOption${place + 1}`,
}));

const errorTypes: Readonly<Partial<Record<string, MessageKey>>> = {
  missing: "error.textMissingInfo",
  missingTask: "error.textMissingInfoResch",
  camera: "error.textCamera",
};

/** The message for a form that cannot be sent. */
export const checkErrorType = (kind: string): MessageKey =>
  (Object.hasOwn(errorTypes, kind) && errorTypes[kind]) || "error.textServer";

type Selection = readonly ChosenTask[] | null | undefined;
type Catalogue = readonly TaskGroup[] | null | undefined;

const isChosen = (selection: readonly ChosenTask[], { taskTypeId, taskTypeName }: TaskType) =>
  selection.some((chosen) =>
    taskTypeId
      ? (chosen.taskTypeId ?? chosen.id) === taskTypeId
      : (chosen.taskTypeName ?? chosen.text) === taskTypeName,
  );

/** The catalogue's records of the chosen task types, in its order. */
export const getDataItems = (selection: Selection, catalogue: Catalogue): TaskType[] =>
  listOf(catalogue)
    .flatMap(({ taskType }) => listOf(taskType))
    .filter((taskType) => isChosen(selection ?? [], taskType));

/** Whether the worker has something to fill in for the chosen task types. */
export const checkDataItems = (selection: Selection, catalogue: Catalogue): boolean =>
  getDataItems(selection, catalogue).some(({ dataItems }) => listOf(dataItems).length > 0);

/** Minutes. */
const usualDuration = 60;

/** The chosen task types as the server takes them. */
export const fix_key = (selection: readonly ChosenTask[], duration?: number | string | null) =>
  selection.map((chosen) => ({
    taskTypeId: chosen.taskTypeId ?? chosen.id,
    taskTypeName: chosen.taskTypeName ?? chosen.text,
    defaultDuration: chosen.duration ?? (duration || usualDuration),
  }));

type RequestValues = Pick<ManualForm, "typeAppt" | "description"> & Partial<Pick<OptimForm, "duration" | "priority">>;

/** A new appointment, for a customer's site or for a lead. */
export function getEventToAsk(
  { typeAppt, duration, description, priority }: RequestValues,
  customerId: string | null | undefined,
  customerName: string | null | undefined,
  chosen: readonly TaskType[],
) {
  const eventToAsk = {
    id: "",
    type: "MISSION",
    taskTypes: { taskType: fix_key(typeAppt ?? [], duration) },
    description: description || "",
    status: "CANDIDATE",
    customerId: customerId ?? undefined,
    customerName: customerName ?? undefined,
    data: { dataItem: chosen.flatMap(({ dataItems }) => listOf(dataItems)) },
    ...(priority !== null && priority !== undefined && { priority }),
  };
  return { eventToAsk, newAppointment: JSON.stringify(eventToAsk) };
}

const keptConstraints = [
  "dailyStartTimeMin",
  "dailyStartTimeMax",
  "linkedEventType",
  "previousLinkedEvent",
  "nextLinkedEvent",
] as const;

/** An appointment of the planning that is to get another time. */
export const getEventToMove = (event: EventRecord) => ({
  id: event.id,
  type: "MISSION",
  taskTypes: { ...event.taskTypes, taskType: taskTypesOf(event) },
  description: event.description || "",
  status: "CANDIDATE",
  customerId: event.customerId ?? undefined,
  customerName: event.customerName ?? undefined,
  data: { ...event.data, dataItem: itemsOf(event) },
  ...Object.fromEntries(keptConstraints.filter((field) => event[field]).map((field) => [field, event[field]])),
});

/** The time of day at which a moved appointment may start. */
export const timeOfDayOf = ({ dailyStartTimeMin, dailyStartTimeMax }: EventRecord) => ({
  start: dailyStartTimeMin || "",
  end: dailyStartTimeMax || "",
});

export interface DateInterval {
  start: string;
  end: string;
}

const dayText = (day: unknown) => formatDateValue(day, "%yyyy-%MM-%dd");

const interval = (start: string[], end: string[]): DateInterval =>
  [...start, ...end].every(Boolean) ? { start: start.join("T"), end: end.join("T") } : { start: "", end: "" };

/** The window that the worker has set by hand. */
export function timeWindow({ startDate, startTime, endDate, endTime }: ReManualForm): DateInterval {
  const timeText = (time: unknown) => formatDateValue(time, "%HH:%mm:00");
  return interval([dayText(startDate), timeText(startTime)], [dayText(endDate), timeText(endTime)]);
}

/** From the first day's beginning to the last day's end. */
export const dayWindow = ({ startDate, endDate }: Pick<OptimForm, "startDate" | "endDate">): DateInterval =>
  interval([dayText(startDate), "00:00:00"], [dayText(endDate), "23:59:59"]);

/** Whether the start is not after the end; what is missing cannot be wrong. */
export function checkValidDateAndTime(values: ReManualForm): boolean {
  const { start, end } = timeWindow(values);
  return start <= end;
}

/** Whether the first day is not after the last, whatever their times of day. */
export function checkValidDays({ startDate, endDate }: Pick<OptimForm, "startDate" | "endDate">): boolean {
  const [start, end] = [dayText(startDate), dayText(endDate)];
  return !start || !end || start <= end;
}

/** One list of the data items of several blocks; a block that the worker has left alone is the empty text. */
export const getCustomFields = (...blocks: readonly (readonly DataItem[] | DataItem | "")[]): DataItem[] =>
  blocks.flatMap((block) => (block === "" ? [] : listOf<DataItem>(block)));

/** What the server is told to commit a proposal. */
export const getOptimOptions = (
  { serverUrl, sessionId, workerId }: Pick<LoginState, "serverUrl" | "sessionId" | "workerId">,
  { demoDate }: Pick<SettingsState, "demoDate">,
  optimizationId: string,
  optimizationSolutionId: number,
) => ({
  server: serverUrl,
  session: sessionId,
  worker: workerId,
  date: demoDate,
  optimizationId,
  optimizationSolutionId,
});

/** How many stars of five a proposal gets, by the limits that the server sent with it. */
export function gradeCost(cost: number | null | undefined, thresholds: readonly (number | null | undefined)[]): number {
  if (typeof cost !== "number") return 0;
  const grade = thresholds.findIndex((limit) => typeof limit === "number" && cost < limit);
  return grade < 0 ? 0 : 5 - grade;
}
