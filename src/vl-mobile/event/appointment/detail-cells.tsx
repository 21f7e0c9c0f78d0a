/*
 * Draws one cell of a report table and ties it to the form model. DetailCell receives the column,
 * the record's value and the lock, lets cellOf choose a component, and hands it a path made of
 * entity, kind, row and column name. Open cells edit through a ReportControl at that path, with a
 * start value derived from the record's. When locked, text, addresses and dates become plain
 * content, while checkboxes and lists stay as disabled controls.
 */
import { readDateValue } from "bv-react-utils/date-value";
import type { Path } from "form-model/path";
import { type ChangeEventHandler, type ComponentType, type MouseEvent, PureComponent } from "react";
import { dateToJSON, getFormattedDateTime, isValidUrl, openDocument } from "../../components/base-components";
import { CheckboxComp, DropdownComp } from "../../components/form-components";
import { PopupDatePicker } from "../../components/popup-components";
import { setDemoDate } from "../../store/event-dates";
import { listOf } from "../../store/list-of";
import type { DetailColumn } from "../../store/settings-types";
import { rowPath } from "../unsent-changes";
import type { TableParams } from "./detail-rows";
import { ReportControl } from "./report-control";
import { isTicked, toOptions } from "./report-values";

interface CellProps extends Pick<TableParams, "demoDate" | "timeFormat"> {
  field: DetailColumn;
  /** Where the form model holds the cell's value. */
  path: Path;
  /** The record's own value. */
  held: unknown;
  isLocked: boolean;
}

const textOf = (held: unknown) => (held ? String(held) : "");

function TextCell({ field, path, held, isLocked }: CellProps) {
  const text = textOf(held);
  const type = field.datatype === "quantity" ? "number" : "text";
  return isLocked ? text : <ReportControl path={path} held={held} startValue={text} component="input" type={type} />;
}

/**
 * A text that is no valid address makes the press do nothing.
 */
const openUrl = (address: string, event: MouseEvent) => {
  if (isValidUrl(address)) openDocument(address, event);
};

interface UrlInputProps {
  value: string;
  onChange: ChangeEventHandler<HTMLInputElement>;
}

/**
 * The address is taken once, at construction: typing changes the shown value, but a press still
 * opens what the cell held when it was mounted.
 */
class UrlInput extends PureComponent<UrlInputProps> {
  // An address that is being typed must not open at a touch that moves the cursor.
  private readonly address = this.props.value;

  override render() {
    // Type, class and click handler follow the spread, so they win over props of the same name.
    return (
      <input {...this.props} type="url" className="cell-address" onClick={(event) => openUrl(this.address, event)} />
    );
  }
}

function UrlCell({ path, held, isLocked }: CellProps) {
  const address = textOf(held);
  if (!isLocked) return <ReportControl path={path} held={held} startValue={address} component={UrlInput} />;
  return (
    <span className="cell-address" onClick={(event) => openUrl(address, event)}>
      {address}
    </span>
  );
}

function CheckboxCell({ path, held, isLocked }: CellProps) {
  return (
    <ReportControl
      path={path}
      held={held}
      kind="flag"
      component={CheckboxComp}
      startValue={isTicked(held)}
      mapProps={(value: unknown) => ({ value })}
      disabled={isLocked}
    />
  );
}

function DateCell({ path, held, isLocked, demoDate, timeFormat }: CellProps) {
  if (isLocked) {
    const { date, time } = getFormattedDateTime(textOf(held), timeFormat);
    // When either part is empty, the joining space would be left over.
    return `${date} ${time}`.trim();
  }
  // A value that cannot be read as a date gives way to the demo date if there is one, else to the
  // present moment. This day is also the start value, not just where the picker opens.
  const day = readDateValue(held) ?? readDateValue(demoDate ? setDemoDate(demoDate, new Date()) : new Date());
  return (
    <ReportControl
      path={path}
      held={held}
      kind="value"
      component={PopupDatePicker}
      isDateTime
      startValue={dateToJSON(day, true)}
      defaultDate={day}
      mapProps={(date: unknown) => ({ date })}
      parser={(date: unknown) => dateToJSON(readDateValue(date), true)}
    />
  );
}

function DropdownCell({ field, path, held, isLocked }: CellProps) {
  return (
    <ReportControl
      path={path}
      held={held}
      kind="value"
      component={DropdownComp}
      startValue={held ?? ""}
      mapProps={(selected: unknown) => ({ selected })}
      optionsLabel={toOptions(field.possibleValues)}
      disabled={isLocked}
    />
  );
}

/** What a cell is for, by the kind of its column; any other kind shows plain text. */
export const tableCellComponent: Readonly<Partial<Record<string, ComponentType<CellProps>>>> = {
  filler: TextCell,
  quantity: TextCell,
  url: UrlCell,
  logical: CheckboxCell,
  date: DateCell,
  list: DropdownCell,
};

/** A column with several possible values is a list, whatever its kind. */
function cellOf({ datatype, displayType, possibleValues }: DetailColumn): ComponentType<CellProps> | undefined {
  const choices = listOf(possibleValues?.value).length;
  // A "quantity" column with three values becomes a list. With a single value it does so only if
  // displayType is "list"; otherwise its datatype decides.
  const isList = choices > 1 || (displayType === "list" && possibleValues?.value !== undefined);
  return isList ? DropdownCell : tableCellComponent[datatype ?? ""];
}

/**
 * The path is left out because render builds it from the ids given here.
 */
interface DetailCellProps extends Omit<CellProps, "path">, TableParams {
  kind: string;
  rowId: string;
}

/** A table may hold hundreds of cells: a change draws only its own again. */
export class DetailCell extends PureComponent<DetailCellProps> {
  override render() {
    const { entityId, kind, rowId, ...cell } = this.props;
    const { field, held } = cell;
    const Cell = cellOf(field);
    // The path is a new array at each drawing, so it is made here: passed in as a prop, it would
    // defeat the shallow comparison that spares unchanged cells.
    return Cell ? <Cell {...cell} path={[...rowPath(entityId, kind, rowId), field.name]} /> : String(held ?? "");
  }
}
