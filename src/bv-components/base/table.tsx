/*
 * Draws a data table whose header stays in place while the rows scroll. BaseTable draws the header
 * twice, in a table of its own above the scroll area and inside the body table; after mounting,
 * updates and window resizes, sizeColumns runs on both in an animation frame, and the widths it
 * returns serve the next drawing. Horizontal scrolling is copied to the fixed header and the
 * footer. The data stays with the owner: clicks, filters, checks and drags are only reported
 * through callbacks. Table registers the check box and the input, then passes BaseTable its
 * classes.
 */
import Checkbox from "bv-components/base/checkbox";
import Input from "bv-components/base/input";
import { FactoryComponent, register } from "bv-components/factory";
import { SVGIconSource } from "bv-components/svg-icon";
import { type BaseTableProps, columnClassNames, type TableColumn, type TableRow } from "bv-components/table/base";
import { RowPopups } from "bv-components/table/row-popups";
import { sizeColumns } from "bv-components/table/sizing";
import { access } from "bv-react-utils/filter";
import ReactSizeTransitionGroup from "bv-react-utils/ReactSizeTransitionGroup";
import Scrollable from "bv-react-utils/scrollable";
import clsx from "clsx";
import { filter } from "icons/bv-base";
import {
  type ChangeEvent,
  type CSSProperties,
  createRef,
  Fragment,
  type HTMLAttributes,
  type MouseEvent,
  PureComponent,
  type ReactNode,
} from "react";

/**
 * Made once at module level, since a component type created during drawing would make React mount
 * it anew each time. The names match those that Table registers.
 */
const RegisteredCheckbox = FactoryComponent("Checkbox");
const RegisteredInput = FactoryComponent("Input");
const filterIcon = { filter };

const noBorder: CSSProperties = { border: "none" };
const filterCellStyle: CSSProperties = { borderTop: "none", background: "#eeeeee" };

let tableCount = 0;

const isPlain = (value: unknown) => ["string", "number", "boolean"].includes(typeof value);

export class BaseTable extends PureComponent<BaseTableProps> {
  static defaultProps = { hasCheckbox: true, allRowsVisible: true, displayHeader: true };

  /**
   * Part of each row's id, so that equal places in two tables of one page differ: id0row3 and
   * id1row3.
   */
  private readonly number = tableCount++;
  private readonly container = createRef<HTMLDivElement>();
  private readonly fixedHeader = createRef<HTMLTableElement>();
  private readonly body = createRef<HTMLTableElement>();
  private readonly footer = createRef<HTMLTableElement>();
  /**
   * Kept outside the state, so storing them draws nothing. While the list is empty, render hides
   * the fixed header.
   */
  private widths: number[] = [];
  private frame?: number;
  /**
   * Waits one millisecond per row, but no less than 700: 200 rows give 700 ms, 3000 rows give 3000
   * ms.
   */
  private lateSizing?: ReturnType<typeof setTimeout>;

  /**
   * Given as a function, because the scroll area does not exist before the first mount.
   */
  private readonly rowPopups = new RowPopups(() => this.scrollArea);

  /**
   * Handed to callbacks, so that an owner who changes rows in place can have them drawn although
   * no prop has changed.
   */
  private readonly refresh = () => this.forceUpdate();

  override componentDidMount() {
    this.resizeColumns();
    // Pictures and fonts of the cells come later and change the widths.
    this.lateSizing = setTimeout(this.resizeColumns, Math.max(this.rows.length, 700));
    window.addEventListener("resize", this.resizeColumns);
    this.scrollArea.addEventListener("scroll", this.followScroll);
  }

  override componentDidUpdate() {
    this.resizeColumns();
  }

  override componentWillUnmount() {
    window.removeEventListener("resize", this.resizeColumns);
    // Left running, the timer would request another frame after the table is gone.
    clearTimeout(this.lateSizing);
    this.rowPopups.destroy();
    cancelAnimationFrame(this.frame ?? 0);
  }

  /**
   * Takes the direct parent of the body table for the scrolling element, so Scrollable must put
   * nothing between the two.
   */
  private get scrollArea() {
    return this.body.current?.parentElement as HTMLElement;
  }

  private get rows() {
    return this.props.data ?? [];
  }

  private get columns() {
    return this.props.columns ?? [];
  }

  /**
   * Counts the cells ahead of the data columns: with number and check box it is 2, so the first
   * column's width is widths[2].
   */
  private get shift() {
    return Number(!!this.props.hasNumber) + Number(!!this.props.hasCheckbox);
  }

  private readonly followScroll = (event: Event) => {
    // A scrollLeft of 120 gives -120px, which moves both tables left along with the body.
    const marginLeft = `${-(event.target as HTMLElement).scrollLeft}px`;
    for (const table of [this.fixedHeader.current, this.footer.current]) if (table) table.style.marginLeft = marginLeft;
  };

  /**
   * A new call cancels the frame still pending, so a burst of resize events measures once.
   */
  resizeColumns = () => {
    cancelAnimationFrame(this.frame ?? 0);
    this.frame = requestAnimationFrame(() => {
      const [container, fixedHeader, body] = [this.container.current, this.fixedHeader.current, this.body.current];
      // Without displayHeader there is no fixed header to size, and the widths stay empty.
      if (!container || !fixedHeader || !body) return;
      const hasHeight = !!(this.props.height || this.props.maxHeight);
      const footer = this.footer.current;
      this.widths = sizeColumns({ container, fixedHeader, body, footer, hasHeight, shift: this.shift });
    });
  };

  /**
   * The cell is drawn even when its box is left out, so that the cells after it keep their
   * columns. The callback gets the state wanted next: true while not all rows are selected.
   */
  private calcHeaderCheckCell() {
    const { allRowsVisible, allRowsSelected = false, allRowsDisabled, onCheckAllRows } = this.props;
    return (
      <th className={this.props.checkboxCellClassName}>
        {allRowsVisible && (
          <RegisteredCheckbox
            checked={allRowsSelected}
            disabled={allRowsDisabled}
            onChange={() => onCheckAllRows?.(!allRowsSelected)}
          />
        )}
      </th>
    );
  }

  /**
   * A column's own width wins; the measured one goes to the fixed header alone. A click passes on
   * the column's present sort, leaving the next order to the owner.
   */
  private calcHeaderRow(isFixed: boolean) {
    const { hasNumber, hasCheckbox, dontTruncateHeader, columnClassNameFn, onClickColumn } = this.props;
    return (
      <tr>
        {hasNumber && <th />}
        {hasCheckbox && this.calcHeaderCheckCell()}
        {this.columns.map((column, index) => (
          <th
            key={column.key}
            className={columnClassNameFn?.(column)}
            aria-label={typeof column.name === "string" ? column.name : undefined}
            style={{
              whiteSpace: dontTruncateHeader ? "normal" : undefined,
              width: column.width ?? (isFixed ? this.widths[index + this.shift] : undefined),
            }}
            onClick={column.sortable ? () => onClickColumn?.(column.key, column.sort) : undefined}
          >
            {column.headerFormatter ? column.headerFormatter(this.rows) : <span>{column.name}</span>}
          </th>
        ))}
      </tr>
    );
  }

  /**
   * Left out unless some column can be filtered; then the other columns get empty cells to keep
   * their place. Each change of the text goes to onFilterColumn with the column's key, and no row
   * is hidden here.
   */
  private calcFilterRow() {
    const { hasNumber, hasCheckbox, onFilterColumn } = this.props;
    if (!this.columns.some((column) => column.filterable)) return null;
    return (
      <tr>
        {hasNumber && <th style={filterCellStyle} />}
        {hasCheckbox && <th style={filterCellStyle} />}
        {this.columns.map(({ key, filterable }) => (
          <th key={key} style={filterCellStyle}>
            {filterable && (
              <SVGIconSource collection={filterIcon}>
                <RegisteredInput
                  icon="filter"
                  style={{ width: 0, padding: "0.5em 0.5em" }}
                  onChange={(event: ChangeEvent<HTMLInputElement>) => onFilterColumn?.(key, event.target.value)}
                />
              </SVGIconSource>
            )}
          </th>
        ))}
      </tr>
    );
  }

  private calcHeader(isFixed: boolean) {
    return (
      <thead className={this.props.theadClassName}>
        {this.calcHeaderRow(isFixed)}
        {this.calcFilterRow()}
      </thead>
    );
  }

  private enterRow(index: number) {
    const { onEnterRow, getActionButtons, displayActionPopup } = this.props;
    onEnterRow?.(index);
    if (getActionButtons && displayActionPopup) this.rowPopups.enterRow(index);
  }

  private dragHandlers(row: TableRow, index: number): HTMLAttributes<HTMLTableRowElement> | undefined {
    const { onDrag, onDragOver, onDragEnd } = this.props;
    if (!onDrag) return undefined;
    return {
      draggable: true,
      onDragStart: (event) => onDrag(row, index, event, this.refresh),
      onDragOver: (event) => onDragOver?.(index, event, this.refresh),
      // Stopped here, or moving from one row to the next would reach the tbody handler and count
      // as leaving the table.
      onDragLeave: (event) => {
        event.preventDefault();
        event.stopPropagation();
      },
      onDragEnd: (event) => {
        event.preventDefault();
        const { dropEffect } = event.dataTransfer;
        // An effect other than none means that a target accepted the drop; only a drag that ended
        // without one is reported.
        if (!onDragEnd || (dropEffect && dropEffect !== "none")) return;
        onDragEnd();
        this.refresh();
      },
    };
  }

  private dropHandlers(): HTMLAttributes<HTMLTableSectionElement> | undefined {
    const { onDrop, onDragLeave } = this.props;
    if (!onDrop) return undefined;
    return {
      // The browser drops only where this default is prevented.
      onDragOver: (event) => event.preventDefault(),
      onDrop: (event) => {
        event.preventDefault();
        event.stopPropagation();
        // The string has to be stored under this type by onDrag when the drag starts; it is empty
        // when none was stored.
        onDrop(event.dataTransfer.getData("application/json"));
      },
      onDragLeave: (event) => {
        event.preventDefault();
        if (!onDragLeave) return;
        onDragLeave();
        this.refresh();
      },
    };
  }

  private calcRows() {
    const { getActionButtons } = this.props;
    return this.rows.map((row, index) => {
      // Built from the place, not the record: after sorting, the row at index 0 keeps its key and
      // React reuses its elements.
      const id = `id${this.number}row${index}`;
      const drawn = this.calcRowData(row, index, id);
      return [
        getActionButtons ? this.rowPopups.wrap(drawn, id, index, getActionButtons(index)) : drawn,
        this.addRowExpand(row, id),
      ];
    });
  }

  private calcRowData(row: TableRow, index: number, id: string) {
    const { hasNumber, hasCheckbox, checkboxCellClassName, trClassNameFn, onTrStyleFn, onCheckRow } = this.props;
    // Goes to the data cells and not to the tr, so a click on the number or the check box is no
    // row click. A cellFormatter supplies its own cell and has to attach the handler itself.
    const onClick = (event: MouseEvent) => this.props.onClickRow?.(index, event, this.refresh);
    return (
      <tr
        key={id}
        id={id}
        className={trClassNameFn?.(row)}
        style={{ backgroundColor: onTrStyleFn?.(row)?.backgroundColor }}
        onMouseEnter={() => this.enterRow(index)}
        onMouseLeave={() => this.props.onLeaveRow?.(index)}
        {...this.dragHandlers(row, index)}
      >
        {hasNumber && <td>{index + 1}</td>}
        {hasCheckbox && (
          <td className={checkboxCellClassName}>
            <RegisteredCheckbox
              checked={!!row.isSelected}
              disabled={row.isDisabled}
              title={row.checkboxTooltip}
              onChange={() => onCheckRow?.(index)}
            />
          </td>
        )}
        {this.columns.map((column, columnIndex) =>
          column.cellFormatter ? (
            <Fragment key={column.key}>{column.cellFormatter(row, onClick, index, columnIndex)}</Fragment>
          ) : (
            this.calcCell(column, row, index, onClick)
          ),
        )}
      </tr>
    );
  }

  private calcCell(column: TableColumn, row: TableRow, index: number, onClick: (event: MouseEvent) => void) {
    const value = this.getCellValue(column, row, index);
    // A formatter's result gets no title, even when it is text; what format returns does when it
    // is plain.
    const title = !column.formatter && isPlain(value) ? String(value) : undefined;
    return (
      <td key={column.key} className={this.props.tdClassNameFn?.(row)} title={title} onClick={onClick}>
        {value}
      </td>
    );
  }

  /**
   * The first that applies wins: formatter sees the whole row, format the raw value, null
   * included, and defaultValue serves columns with neither. Because of ??, 0 and false stay
   * values, while null and undefined become the default or empty text.
   */
  private getCellValue(column: TableColumn, row: TableRow, index: number) {
    if (column.formatter) return column.formatter(row);
    const value = access(row, column.key) as ReactNode;
    if (column.format) return column.format(value, row, column, index, this.rows);
    return value ?? column.defaultValue ?? "";
  }

  /**
   * An expandable record takes three table rows, so the first record lies at 1 and the second at
   * 4, and odd and even still alternate. The last of the three is there even when closed, without
   * padding or border, so that the transition group stays mounted while its content comes and
   * goes.
   */
  private addRowExpand(row: TableRow, id: string) {
    if (!row.isExpandable) return null;
    // The empty row keeps the stripes of the rows below as they are.
    return [
      <tr key={`${id}-stripe`} />,
      <tr key={`${id}-expansion`}>
        <td colSpan={this.shift + this.columns.length} style={{ paddingTop: 0, paddingBottom: 0, border: "none" }}>
          <ReactSizeTransitionGroup>
            {row.isExpanded ? <div className="expandedRowContent">{row.expandedContent}</div> : null}
          </ReactSizeTransitionGroup>
        </td>
      </tr>,
    ];
  }

  /**
   * The height and maxHeight props come after style and replace its values. The empty line is a
   * table of its own above the body table, which is drawn even without rows, since scrollArea
   * depends on it. The footer lies outside the framed box, and an empty footer value shows as a
   * dash.
   */
  override render() {
    const { className, displayHeader, small, compact, style, height, maxHeight, thinScrollbars } = this.props;
    const { emptyLineString, footers } = this.props;
    const sortable = this.columns.some((column) => column.sortable);
    const tableClasses = clsx(className, { sortable, small, compact });
    return (
      <>
        <div
          ref={this.container}
          style={{
            overflow: "hidden",
            border: "1px solid rgba(34, 36, 38, 0.15)",
            borderRadius: "0.2857142857142857rem",
            ...style,
            height,
            maxHeight,
          }}
        >
          {displayHeader && (
            <table
              ref={this.fixedHeader}
              className={tableClasses}
              role="grid"
              style={{ ...noBorder, marginBottom: 0, visibility: this.widths.length ? undefined : "hidden" }}
            >
              {this.calcHeader(true)}
            </table>
          )}
          {!this.rows.length && emptyLineString && (
            <table className={className} style={{ ...noBorder, marginTop: 0 }}>
              <tbody>
                <tr>
                  <td>{emptyLineString}</td>
                </tr>
              </tbody>
            </table>
          )}
          <div onMouseLeave={() => this.rowPopups.leaveTable()}>
            <Scrollable classname={thinScrollbars ? "thin-scrollbars" : undefined}>
              <table ref={this.body} className={tableClasses} role="grid" style={noBorder}>
                {displayHeader && this.calcHeader(false)}
                <tbody {...this.dropHandlers()}>{this.calcRows()}</tbody>
              </table>
            </Scrollable>
          </div>
        </div>
        {footers && (
          <table
            ref={this.footer}
            className={clsx(tableClasses, "table-footer")}
            role="grid"
            style={{ marginTop: "0.5em" }}
          >
            <tbody>
              <tr>
                {this.columns.map(({ key }, index) => (
                  <td key={key}>{footers(index) || "-"}</td>
                ))}
              </tr>
            </tbody>
          </table>
        )}
      </>
    );
  }
}

interface TableProps extends BaseTableProps {
  selectable?: boolean;
  stackable?: boolean;
  striped?: boolean;
  fixed?: boolean;
  primary?: boolean;
  borderless?: boolean;
}

export default class Table extends PureComponent<TableProps> {
  /**
   * The popup for action buttons is on here, while BaseTable alone shows it only on request.
   */
  static defaultProps = { selectable: true, striped: true, displayActionPopup: true };

  override render() {
    // Comes before BaseTable draws, which asks for these two by name.
    register({ Checkbox, Input });
    const { selectable, stackable, striped, fixed, primary, borderless, className, trClassNameFn, ...others } =
      this.props;
    // The caller's classes are added to, not replaced: a selected row gets active beside those of
    // trClassNameFn. That function is new at each drawing, so BaseTable redraws whenever Table
    // does.
    return (
      <BaseTable
        {...others}
        className={clsx(
          "ui table",
          { selectable, stackable, unstackable: !stackable, striped, fixed, primary, borderless },
          className,
        )}
        trClassNameFn={(row) => clsx(row.isSelected && "active", trClassNameFn?.(row))}
        columnClassNameFn={columnClassNames}
      />
    );
  }
}
