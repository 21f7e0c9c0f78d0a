/*
 * Renders the tab where the worker goes through the tasks of an appointment, fills in the tables
 * that the office defined, and writes the report. ActionsTab puts tasks and tables into one form
 * and the report block below it; hasActions tells beforehand whether there is something for the
 * tab. The parts share the same TabProps and keep no state of their own: what they change goes to
 * the screen's state or to the store. The event's status decides whether times and comment are
 * visible.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { Form } from "form-model/form";
import type { ReactNode } from "react";
import {
  Content,
  FieldDetailsBlock,
  getFormattedDateTime,
  SubHeader,
  taskDetailKinds,
  taskTabs,
} from "../../components/base-components";
import { nameOfIcon } from "../../components/icon-names";
import { itemsOf, rowsOf } from "../../store/event-records";
import type { SettingsState } from "../../store/settings-types";
import { addComment } from "../event-actions";
import { AccordionTable, ChronologicalTable } from "../event-detail-view";
import type { TabProps } from "./appointment-props";
import { DataItemFields, LongText } from "./data-item-fields";
import { getHandlingMode } from "./report-values";
import { findNeededStep, getTaskSteps, tableValuesOf } from "./status-tasks";

const { PARCEL, SUPPLIES, PRODUCTS, TASKS } = taskDetailKinds;
/**
 * The wide element type lets includes take any string as a kind.
 */
const productKinds: readonly string[] = [PARCEL, SUPPLIES, PRODUCTS];

/** The tables that the office defined; those of products have a tab of their own. */
const freeTables = ({ detailSetFields = [] }: Pick<SettingsState, "detailSetFields">) =>
  detailSetFields.filter(({ kind, displayMode }) => displayMode === "table" && !productKinds.includes(kind));

/**
 * Any status but these two counts as begun, so a new status that comes before the start has to be
 * added here.
 */
const isBeforeStart = ({ status }: TabProps["event"]) => status === "FIXED" || status === "ACCEPTED";

/**
 * Before the start, report fields alone bring the block: a FIXED event without items has none, and
 * with one item it has.
 */
const hasReportBlock = ({ event }: TabProps) => !isBeforeStart(event) || itemsOf(event).length > 0;

/** Whether the tab has anything to show. */
export const hasActions = (props: TabProps): boolean =>
  (props.settings.canHandleStatusTasks && getTaskSteps(props).length > 0) ||
  freeTables(props.settings).length > 0 ||
  hasReportBlock(props);

/** What the tables of a screen have in common. */
export const tableProps = (props: TabProps, kind: string) => {
  const { recordKey, demoDate, settings, eventDetailForms, state } = props;
  // The values are looked up by the kind of table and by the record's key, which for one slot of
  // several is the slot's own, so two slots of an appointment do not share them.
  return {
    entityId: recordKey,
    demoDate,
    timeFormat: settings.timeFormat,
    formValues: tableValuesOf(eventDetailForms, recordKey, kind),
    isMandatoryNotFilled: state.isMandatoryNotFilled,
  };
};

function StatusTasks(props: TabProps) {
  const { settings, appColor } = props;
  // When the office has not allowed status tasks, the steps are not even worked out, and the empty
  // array ends the component at the next check.
  const steps = settings.canHandleStatusTasks ? getTaskSteps(props) : [];
  if (!steps.length) return null;
  // If no step is needed, the first one is current; the check above makes sure that it exists. The
  // id is also the key of the table, so when another step becomes current React mounts the table
  // anew, and any state it held is gone.
  const current = (findNeededStep(steps, props) ?? steps[0]).id;
  return (
    <FieldDetailsBlock title="task.labelTasks">
      <ChronologicalTable
        key={current}
        {...tableProps(props, TASKS)}
        stepsProps={steps}
        current={current}
        appColor={appColor}
        canAddRow={settings.canAddStatusTask}
        canDeleteRow={settings.canRemoveStatusTask}
      />
    </FieldDetailsBlock>
  );
}

export function DetailTables(props: TabProps) {
  const { event, settings } = props;
  return freeTables(settings).map(({ kind, title, fields }) => {
    const items = rowsOf(event, kind);
    // A table without rows in this event is left out. The kind is the React key, so two
    // definitions must not share one.
    return items.length ? (
      <AccordionTable
        key={kind}
        {...tableProps(props, kind)}
        {...{ kind, title, fields, items }}
        canAddRow={settings.canAddDetail}
        canDeleteRow={settings.canRemoveDetail}
      />
    ) : null;
  });
}

function RealisedTime({
  label,
  time,
  timeFormat,
  icon,
}: Record<"label" | "time", string> & { timeFormat?: string; icon?: ReactNode }) {
  const shown = getFormattedDateTime(time, timeFormat);
  return (
    <div className="realised-time">
      <Message id={label} />
      <span>{shown.date}</span>
      <span>{shown.time}</span>
      <span>{icon}</span>
    </div>
  );
}

/** When the work began and ended; a finished appointment's times may be corrected. */
function RealisedTimes({ event, settings, screen, state }: TabProps) {
  // Without an achievement both dates are undefined and neither line appears.
  const { startAchievedDate, endAchievedDate } = event.achievement ?? {};
  const { timeFormat, canModifyRealizationTimes } = settings;
  // Made in any case, but shown only beside the begin time, and only when the setting allows
  // corrections and the screen's completedEvent is set.
  const openPopUpDelay = (
    <a
      href="#"
      aria-label={nameOfIcon("pencil")}
      onClick={(press) => {
        // Otherwise the press would follow the "#" and change the hash of the address, which can
        // be part of the record's id, as namedRecord reads it.
        press.preventDefault();
        screen.setState({ isOpenDelay: true });
      }}
    >
      <SVGIcon raw name="pencil" color="#267399" size={28} />
    </a>
  );
  // The begin time shows as soon as there is one. The end time also waits for the status FINISHED,
  // even when a date is already there.
  return (
    <>
      {startAchievedDate && (
        <RealisedTime
          label="task.labelBegindate"
          time={startAchievedDate}
          timeFormat={timeFormat}
          icon={canModifyRealizationTimes && state.completedEvent && openPopUpDelay}
        />
      )}
      {event.status === "FINISHED" && endAchievedDate && (
        <RealisedTime label="task.labelEnddate" time={endAchievedDate} timeFormat={timeFormat} />
      )}
    </>
  );
}

/** The worker's own words on the appointment. */
const ReportComment = ({ event, recordKey, dispatch }: TabProps) => (
  <LongText
    id="comment_dataItem"
    label="task.labelComment"
    value={event.achievement?.comment ?? ""}
    onChange={({ target }) => dispatch(addComment(recordKey, target.value))}
  />
);

/** What there is to note and to collect only once the work has begun. */
export const UnderWay = ({ event, children }: { event: TabProps["event"]; children: ReactNode }) => (
  <div className={clsx("ui-field-contain", isBeforeStart(event) && "vlm-masked-field")}>{children}</div>
);

/** When the work was done, the fields of the report, and the worker's comment. */
export function ReportForm(props: TabProps) {
  const { event, state } = props;
  // One mandatory item is enough for the note at the end. The mode is asked for with the current
  // status, so the answer can change when the status does.
  const hasMandatoryFields = itemsOf(event).some((item) => getHandlingMode(item, event.status).mandatory);
  // The report fields stand between two UnderWay blocks and not inside one, so they are there
  // before the start too. Times and comment are rendered then as well, but under the class
  // vlm-masked-field.
  return (
    <>
      <UnderWay event={event}>
        <RealisedTimes {...props} />
      </UnderWay>
      <DataItemFields {...props} isMandatoryNotFilled={state.isMandatoryNotFilled} />
      <UnderWay event={event}>
        <ReportComment {...props} />
      </UnderWay>
      {hasMandatoryFields && (
        <p className="mandatory-note">
          <Message id="task.mandatoryFields" />
        </p>
      )}
    </>
  );
}

/** What the worker does and fills in. */
export function ActionsTab(props: TabProps) {
  // The form model spans the tasks and tables only; the comment of the report goes to the store
  // through addComment instead. The report block has a check of its own, because steps or tables
  // can fill the tab while the work has not begun.
  return (
    <>
      <SubHeader color={taskTabs.actions.color}>
        <Message id="site.labelActionsBeDone" />
      </SubHeader>
      <Content className="report">
        <Form model="eventDetailForms">
          <StatusTasks {...props} />
          <DetailTables {...props} />
        </Form>
        {hasReportBlock(props) && (
          <FieldDetailsBlock title="task.labelReport" className="report-block">
            <ReportForm {...props} />
          </FieldDetailsBlock>
        )}
      </Content>
    </>
  );
}
