import { valueAt } from "form-model/path";
import { eventStatusTasks, sortList, taskDetailKinds } from "../../components/base-components";
import { cellsOf, rowsOf } from "../../store/event-records";
import type { DetailRow, EventDetailForms } from "../../store/event-types";
import type { DetailColumn } from "../../store/settings-types";
import type { AppointmentProps } from "./appointment-props";
import { type TableValues, validateItems } from "./detail-rows";
import { countedStatus } from "./status-rules";

/** The tasks that belong to one change of the appointment's status. */
export interface TaskStep {
  /** Its code. */
  id: string;
  title: string;
  alertMsg: string;
  /** Planned tasks are the office's. */
  needValidation: boolean;
  /** Without the column of the step. */
  fields: DetailColumn[];
  items: DetailRow[];
  /** What a task that is added to the step begins with. */
  newValues: string[];
}

/** Appointment status -> code of the step whose tasks its next change needs. */
const neededSteps: Readonly<Partial<Record<string, string>>> = {
  FIXED: "3",
  REFUSED: "3",
  ACCEPTED: "5",
  CANCELLED: "5",
  STARTED: "6",
  FINISHED: "6",
};

type TaskProps = Pick<AppointmentProps, "event" | "settings">;

const neededCode = ({ event, settings }: TaskProps) => neededSteps[countedStatus(event, settings) ?? ""];

/** The status tasks by step, in the order of the steps. */
export function getTaskSteps(props: TaskProps): TaskStep[] {
  const { event, settings } = props;
  const definition = settings.detailSetFields?.find(({ kind }) => kind === taskDetailKinds.TASKS);
  const rows = rowsOf(event, taskDetailKinds.TASKS);
  const place = definition?.fields.findIndex(({ name }) => name === "status") ?? -1;
  if (!definition || place < 0) return [];
  const codes = [...new Set(rows.map((row) => String(cellsOf(row)[place] ?? "")))].filter(Boolean);
  const others = <Item>(list: readonly Item[]) => list.filter((_, index) => index !== place);
  const steps = codes.map((id): TaskStep => {
    const { key, label } = eventStatusTasks[id] ?? { key: id, label: id };
    const isEditable = key !== "plan" && id === neededCode(props);
    return {
      id,
      title: label,
      alertMsg: `task.${key}TasksMsg`,
      needValidation: key !== "plan",
      fields: others(definition.fields).map((field) => (isEditable ? field : { ...field, access: "readonly" })),
      items: rows
        .filter((row) => String(cellsOf(row)[place]) === id)
        .map((row) => ({ ...row, values: others(cellsOf(row)) })),
      newValues: definition.fields.map((_, index) => (index === place ? id : "")),
    };
  });
  return sortList(steps, "id", "ascending");
}

/** The step that the appointment needs now, if it has tasks. */
export const findNeededStep = (steps: readonly TaskStep[], props: TaskProps): TaskStep | undefined =>
  steps.find(({ id }) => id === neededCode(props));

export const tableValuesOf = (forms: EventDetailForms, key: string, kind: string) =>
  valueAt(forms, [key, kind]) as TableValues | undefined;

/** Whether the tasks that the next change of status needs are done, and filled. Tasks that were never shown are. */
export function judgeTasks(props: TaskProps & Pick<AppointmentProps, "recordKey" | "eventDetailForms">) {
  const { recordKey, eventDetailForms, settings } = props;
  const step = settings.canHandleStatusTasks ? findNeededStep(getTaskSteps(props), props) : undefined;
  return validateItems(
    step?.fields ?? [],
    step?.items ?? [],
    tableValuesOf(eventDetailForms, recordKey, taskDetailKinds.TASKS),
  );
}
