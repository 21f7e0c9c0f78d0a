/*
 * Draws the tables of an appointment's report, either one under a folding title or the status
 * tasks step by step. Both ways end in the same connected table, which takes the unsent changes
 * from the store and builds its columns from the field definitions. Adding and deleting rows is
 * dispatched, and the changed rows come back through the props. What the cells hold arrives
 * separately as form values, which serve here to mark and count what is still to be filled. The
 * task view itself keeps just the code of the shown step.
 */
import { Accordion } from "bv-components/accordion";
import Table from "bv-components/base/table";
import SVGIcon from "bv-components/svg-icon";
import { ignoreSecondTap } from "bv-react-utils/double-tap";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { connect } from "react-redux";
import { Link } from "router/router";
import { taskDetailKinds } from "../components/base-components";
import { nameOfIcon } from "../components/icon-names";
import { cellsOf } from "../store/event-records";
import type { DetailRow, EventsState } from "../store/event-types";
import type { DetailColumn } from "../store/settings-types";
import type { Dispatch, RootState } from "../store/state";
import { DetailCell } from "./appointment/detail-cells";
import { addRow, type TableParams, type TableValues, validateItems } from "./appointment/detail-rows";
import { missingMark } from "./appointment/report-values";
import type { TaskStep } from "./appointment/status-tasks";
import { SwipeArea } from "./appointment/swipe-area";
import { TableArea } from "./appointment/table-area";
import { deleteDetailRow } from "./event-actions";
import { isUnsent, rowPath } from "./unsent-changes";

export { tableCellComponent } from "./appointment/detail-cells";

interface TableProps extends TableParams {
  /** What the cells of the rows hold. */
  formValues?: TableValues;
  /**
   * Without these two flags the table has neither the link that adds a row nor the column that
   * deletes one.
   */
  canAddRow?: boolean;
  canDeleteRow?: boolean;
  /** Marks the mandatory cells that are empty. */
  isMandatoryNotFilled?: boolean;
}

interface DetailTableProps extends TableProps {
  /**
   * Names the table within the record's report; together with entityId and the row's id it makes
   * the path under which unsent changes are looked up.
   */
  kind: string;
  /**
   * Their order must be that of the cells in each row, which are found by place and not by name.
   * Whoever leaves out a column must leave out its cell in every row too, as getTaskSteps does.
   */
  fields: readonly DetailColumn[];
  /**
   * May include rows flagged as deleted; they are left out when the table is drawn.
   */
  items: readonly DetailRow[];
  /** The values that a new row begins with, when it is not empty. */
  newValues?: unknown[];
}

interface BoundProps extends DetailTableProps, Pick<EventsState, "unsentChanges"> {
  /**
   * Comes from connect, which hands it over because no action creators are given there.
   */
  dispatch: Dispatch;
}

/** The rows of a table of the report, each column with its own kind of cell. */
class BoundDetailTable extends PureComponent<BoundProps> {
  private readonly handleAdd = (event: MouseEvent) => {
    // The link leads to "#", which would otherwise change the address of the page.
    event.preventDefault();
    // Without given values a new row gets one empty text per column, so three columns give three.
    // The values of a task step also count the step's own column, which its fields lack: they are
    // one longer and carry the step's code.
    const { kind, fields, newValues = fields.map(() => ""), dispatch } = this.props;
    dispatch(addRow(this.props, kind, newValues));
  };

  private handleDelete(event: MouseEvent, { id }: DetailRow) {
    event.preventDefault();
    const { entityId, kind, dispatch } = this.props;
    // The next row moves under the finger.
    ignoreSecondTap();
    dispatch(deleteDetailRow(entityId, kind, id));
  }

  /**
   * The place is both the column's index in the fields and the index of its cell in every row.
   */
  private columnOf(field: DetailColumn, place: number) {
    const { entityId, demoDate, timeFormat, kind, formValues = {}, isMandatoryNotFilled, unsentChanges } = this.props;
    const cellFormatter = (row: DetailRow) => {
      const { id } = row;
      // The worker fills every column of a row that the office does not know yet.
      const isLocked = field.access === "readonly" && !isUnsent({ unsentChanges }, rowPath(entityId, kind, id));
      const isMandatory = field.access === "mandatory";
      // Looks at the form values, not at the planned cell. A row without form values counts as
      // empty, and so does a logical cell that holds false.
      const isMissing = isMandatoryNotFilled && isMandatory && !formValues[id]?.[field.name];
      return (
        // The table's own cells belong to places, but what a cell holds belongs to its row.
        <td
          key={id}
          data-label={field.label}
          className={clsx(
            `cell-${field.datatype}`,
            { "cell-locked": isLocked, "cell-mandatory": isMandatory },
            isMissing && missingMark(field.datatype === "logical"),
          )}
        >
          <DetailCell
            {...{ entityId, demoDate, timeFormat, kind, field, isLocked }}
            rowId={id}
            held={cellsOf(row)[place]}
          />
        </td>
      );
    };
    return { key: field.name, name: field.label, cellFormatter };
  }

  private deleteColumn() {
    const cellFormatter = (row: DetailRow) => (
      <td key={row.id} className="cell-delete">
        <a href="#" aria-label={nameOfIcon("close_circle")} onClick={(event) => this.handleDelete(event, row)}>
          <SVGIcon raw name="close_circle" color="#808080" size={28} />
        </a>
      </td>
    );
    return { key: "delete", name: <Message id="task.buttonDelete" />, cellFormatter };
  }

  override render() {
    const { fields, items, canAddRow, canDeleteRow } = this.props;
    // Built anew at each drawing, since the formatters hold the props of the moment they were
    // made. Kept columns would go on showing old locks and marks.
    const columns = fields.map((field, place) => this.columnOf(field, place));
    return (
      <TableArea>
        <Table
          columns={canDeleteRow ? [...columns, this.deleteColumn()] : columns}
          data={items.filter(({ deleteAction }) => !deleteAction)}
          hasCheckbox={false}
        />
        {canAddRow && (
          <a href="#" aria-label="+" className="detail-add" onClick={this.handleAdd}>
            <SVGIcon raw name="plus_circle_outline" color="#808080" size={36} />
          </a>
        )}
      </TableArea>
    );
  }
}

/**
 * Subscribing to the unsent changes lets the locks of read-only columns follow them: such a cell
 * is open while its row is unsent and locks once the row no longer is.
 */
const DetailTable = connect(({ events }: Pick<RootState, "events">) => ({ unsentChanges: events.unsentChanges }))(
  BoundDetailTable,
);

interface ChronologicalTableProps extends TableProps {
  /** In the order of the work. */
  stepsProps: readonly TaskStep[];
  /** The code of the step that is shown first. */
  current: string;
  appColor: string | null;
}

/** The status tasks, one step of the appointment at a time. */
export class ChronologicalTable extends PureComponent<ChronologicalTableProps, { current: string }> {
  /**
   * Read once, when the view is mounted. A later change of the prop does not move the worker to
   * another step; it only changes where place falls back to.
   */
  override state = { current: this.props.current };

  /** The shown step may have lost its last row. */
  private place() {
    const places = [this.state.current, this.props.current].map((code) =>
      this.props.stepsProps.findIndex(({ id }) => id === code),
    );
    // The shown step goes first, then the current one, then the first of all. If "5" is gone and
    // "6" stands at index 1, the result is 1; if both are gone, -1 is raised to 0.
    return Math.max(places[0] < 0 ? places[1] : places[0], 0);
  }

  private readonly move = (steps: 1 | -1) => {
    // Before the first step and after the last there is no entry, so the view stays where it is.
    // The code is kept rather than the index, so steps that come or go do not shift the shown one.
    const step = this.props.stepsProps[this.place() + steps];
    if (step) this.setState({ current: step.id });
  };

  /**
   * A click on the link brings an event, a swipe brings none.
   */
  private readonly handlePreviousClick = (event?: MouseEvent) => {
    event?.preventDefault();
    this.move(-1);
  };

  private readonly handleNextClick = (event?: MouseEvent) => {
    event?.preventDefault();
    this.move(1);
  };

  private renderNavigation(place: number) {
    const { stepsProps } = this.props;
    // At either end the neighbour is undefined and its link is left out: at place 0 of two steps
    // this gives undefined, the first and the second.
    const [previous, step, next] = [-1, 0, 1].map((distance) => stepsProps[place + distance]);
    return (
      <div className="task-steps">
        {previous && (
          <a href="#" className="task-step-previous" onClick={this.handlePreviousClick}>
            <SVGIcon raw name="arrow_left_bold" />
            <Message id={previous.title} />
          </a>
        )}
        <Message id={step.title} className="task-step-shown" />
        {next && (
          <a href="#" className="task-step-next" onClick={this.handleNextClick}>
            <Message id={next.title} />
            <SVGIcon raw name="arrow_right_bold" />
          </a>
        )}
      </div>
    );
  }

  private renderValidation({ fields, items, alertMsg }: TaskStep) {
    const { isValidated, validatedItems } = validateItems(fields, items, this.props.formValues);
    // The steps from getTaskSteps are read-only except the one that the next change of status
    // needs, so the alert text can appear on that one alone. The counter is shown regardless.
    const isMandatory = fields.some(({ name, access }) => name === "realised" && access === "mandatory");
    const color = isValidated ? "#29C577" : "#ad1111";
    return (
      <div className="task-validation">
        <span className="task-alert">{isMandatory && !isValidated && <Message id={alertMsg} />}</span>
        <span className="task-counter" style={{ color }}>
          {validatedItems.length}/{items.filter(({ deleteAction }) => !deleteAction).length}
          <SVGIcon raw name={isValidated ? "check_circle" : "alert_circle"} color={color} />
        </span>
      </div>
    );
  }

  override render() {
    const { stepsProps, current, appColor, ...table } = this.props;
    const place = this.place();
    // There must be at least one step, as its fields are read without a check.
    const step = stepsProps[place];
    const { fields, items, newValues } = step;
    // A swipe to the left goes on to the next step. The key gives each step a table of its own, so
    // the width that TableArea measured for one step's columns is not applied to those of another.
    return (
      <SwipeArea onSwipeLeft={this.handleNextClick} onSwipeRight={this.handlePreviousClick}>
        {this.renderNavigation(place)}
        <DetailTable key={step.id} {...table} {...{ fields, items, newValues }} kind={taskDetailKinds.TASKS} />
        {step.needValidation && this.renderValidation(step)}
        {stepsProps.length > 1 && (
          <div className="task-dots" style={{ color: appColor ?? undefined }}>
            {stepsProps.map(({ id }) => (
              <span key={id} className={clsx(id === step.id && "active")} />
            ))}
          </div>
        )}
      </SwipeArea>
    );
  }
}

interface AccordionTableProps extends TableProps {
  title: ReactNode;
  icon?: IconName;
  /** A round button under the table. */
  actionButton?: { icon: IconName; path: string };
  kind: string;
  fields: readonly DetailColumn[];
  items: readonly DetailRow[];
}

/** One table of the report under a title that folds it away. */
export class AccordionTable extends PureComponent<AccordionTableProps> {
  override render() {
    // What remains goes to the table unchanged. It has no newValues, so rows added here begin
    // empty.
    const { title, icon, actionButton, ...table } = this.props;
    const heading = (
      <>
        {icon && <SVGIcon raw name={icon} color="#FFFFFF" className="detail-badge" />}
        <Message id={title} />
      </>
    );
    return (
      <Accordion single fluid>
        <Accordion.Panel active title={heading}>
          <DetailTable {...table} />
          {actionButton && (
            <Link to={actionButton.path} aria-label={nameOfIcon(actionButton.icon)} className="detail-action">
              <SVGIcon raw name={actionButton.icon} color="#FFFFFF" size={30} />
            </Link>
          )}
        </Accordion.Panel>
      </Accordion>
    );
  }
}
