/*
 * Draws the read-only recap of one appointment: the products first, then the tasks with their
 * progress, then the times, fields and comment of the report. hasSummary and ReportSummary build
 * on the same three sources, productSummaries, taskSteps and hasEventReport, so props for which
 * hasSummary is true give at least one block. No state is kept and nothing is dispatched;
 * everything is worked out from the props at each render. The caller chooses the record: the
 * report tab hands ReportSummary one into which the entered values are merged.
 */
import ProgressBar from "bv-components/progress-bar";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { ReactNode } from "react";
import {
  FieldDetailsBlock,
  getFormattedDateTime,
  IconTextField,
  mainColor,
  writeDay,
} from "../../components/base-components";
import { TextInlineField } from "../../components/form-components";
import { cellsOf, itemsOf } from "../../store/event-records";
import type { DataItem } from "../../store/event-types";
import type { TabProps } from "./appointment-props";
import { getEquipment, parcelsOf, type ReportLine, scanText } from "./product-values";
import { isTicked } from "./report-values";
import { getTaskSteps, type TaskStep } from "./status-tasks";

/**
 * Shared by the tasks and the check boxes of the report, so that both show done and not done
 * alike.
 */
const tickIcon = (isDone: boolean) =>
  isDone
    ? ({ icon: "check_circle", color: "#2e8540" } as const)
    : ({ icon: "alert_circle", color: "#c0392b" } as const);

/**
 * The title is a message id. It also serves as the React key in ReportSummary, so two summaries of
 * one list need different titles.
 */
interface Summary {
  title: string;
  lines: ReportLine[];
}

/** What was brought to the customer or left there. */
function productSummaries(props: TabProps): Summary[] {
  // With scanning switched off the parcels are not looked up at all, and their summary is left out
  // below.
  const parcels = props.settings.canScanCodes ? parcelsOf(props) : [];
  const lines = parcels.map(({ parcelId, parcelValues }) => ({
    id: parcelId,
    text: `${parcelId} : ${scanText(parcelValues.status)}`,
  }));
  // The parcels get an entry only if there is at least one line. hasSummary counts the entries, so
  // one without lines would make the tab look filled and draw a bare title.
  return [...getEquipment(props), ...(lines.length ? [{ title: "appli.labelParcel.plural", lines }] : [])];
}

/**
 * An empty list stands both for a setting that is off and for an appointment without steps, so
 * callers need to test nothing but the length.
 */
const taskSteps = (props: TabProps) => (props.settings.canHandleStatusTasks ? getTaskSteps(props) : []);

function tasksOf({ fields, items }: TaskStep) {
  // Cells are found by position, so the column names are first turned into indexes: with the
  // columns task_description, room, realised, text is 0 and done is 2. A column that is not
  // defined gives -1, where no cell is found; the text is then empty, or the task counts as not
  // done.
  const [done, text] = ["realised", "task_description"].map((column) =>
    fields.findIndex(({ name }) => name === column),
  );
  // A deleted row stays among the items and carries a deleteAction. Unfiltered, it would be listed
  // and would also lower the percentage.
  return items
    .filter(({ deleteAction }) => !deleteAction)
    .map(({ id, values }) => {
      const cells = cellsOf({ values });
      return { id, text: String(cells[text] ?? ""), isDone: isTicked(cells[done]) };
    });
}

function TasksReport({ steps }: { steps: readonly TaskStep[] }) {
  const tasks = steps.flatMap(tasksOf);
  // Taken over the tasks of all steps together, not as a mean of the steps: 1 of 1 and 1 of 3 done
  // give 100 * 2 / 4 = 50. Steps without a single task give 0, since dividing by zero would yield
  // NaN.
  const percentage = tasks.length ? (100 * tasks.filter(({ isDone }) => isDone).length) / tasks.length : 0;
  return (
    <>
      <ProgressBar circular circularSize={70} success value={Math.round(percentage)} />
      {steps.map((step) => (
        <div key={step.id} className="report-summary">
          <h4>
            <Message id="task.labelTasks" /> <Message id={step.title} />
          </h4>
          {tasksOf(step).map(({ id, text, isDone }) => (
            <IconTextField key={id} text={text} iconProps={tickIcon(isDone)} />
          ))}
        </div>
      ))}
    </>
  );
}

function shownValue({ type, value }: DataItem): ReactNode {
  if (type?.toLowerCase() === "checkbox") {
    const { icon, color } = tickIcon(isTicked(value));
    return <SVGIcon raw name={icon} color={color} />;
  }
  // Where writeDay gives nothing for a date, the raw value is shown instead. Null and undefined
  // become an empty text, while 0 and false are still written out.
  return (type === "date" && writeDay(value, "%EE, %MMM %d %yyyy")) || String(value ?? "");
}

/**
 * Has to stay in step with what EventReport draws, or its block would open empty or be missing.
 * One report field is enough, even if it holds no value; an empty date or comment counts as
 * absent.
 */
const hasEventReport = ({ event }: TabProps) => {
  const { achievement = {} } = event;
  return Boolean(
    itemsOf(event).length || achievement.startAchievedDate || achievement.endAchievedDate || achievement.comment,
  );
};

function EventReport({ event, settings }: TabProps) {
  const { startAchievedDate, endAchievedDate, comment } = event.achievement ?? {};
  const times = [
    { label: "task.labelBegindate", time: startAchievedDate },
    { label: "task.labelEnddate", time: endAchievedDate },
  ];
  return (
    <div className="report-summary">
      {times.map(({ label, time }) => {
        // This runs for a missing time too, but the row is returned only if the time is set. An
        // appointment that has begun and not ended thus shows one row.
        const shown = getFormattedDateTime(time, settings.timeFormat);
        return (
          time && (
            <TextInlineField
              key={label}
              leftElement={<Message id={label} />}
              rightElement={`${shown.date} ${shown.time}`}
            />
          )
        );
      })}
      {itemsOf(event).map((item) => (
        <TextInlineField key={item.id} leftElement={item.label} rightElement={shownValue(item)} />
      ))}
      {comment && (
        <>
          <h4>
            <Message id="task.labelComment" />
          </h4>
          <p className="report-comment">{comment}</p>
        </>
      )}
    </div>
  );
}

/** Whether anything was done or used. */
export const hasSummary = (props: TabProps): boolean =>
  productSummaries(props).length > 0 || taskSteps(props).length > 0 || hasEventReport(props);

/** What was used and done, and what was noted. */
export function ReportSummary(props: TabProps) {
  const { appColor } = props;
  const products = productSummaries(props);
  // Tasks and event report share one block: its title appears if either has something to show, and
  // each part is then tested again for itself.
  const steps = taskSteps(props);
  return (
    <>
      {products.length > 0 && (
        <FieldDetailsBlock title="task.labelProducts">
          {products.map(({ title, lines }) => (
            <div key={title} className="report-summary">
              <h4>
                <Message id={title} />
              </h4>
              {lines.map(({ id, text }) => (
                <IconTextField
                  key={id}
                  text={text}
                  iconProps={{ icon: "account_arrow_left", color: appColor ?? mainColor }}
                />
              ))}
            </div>
          ))}
        </FieldDetailsBlock>
      )}
      {(steps.length > 0 || hasEventReport(props)) && (
        <FieldDetailsBlock title="site.labelActionsBeDone">
          {steps.length > 0 && <TasksReport steps={steps} />}
          {hasEventReport(props) && <EventReport {...props} />}
        </FieldDetailsBlock>
      )}
    </>
  );
}
