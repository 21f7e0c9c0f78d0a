import clsx from "clsx";
import type { CSSProperties, DragEvent, MouseEvent, ReactElement, ReactNode } from "react";

// biome-ignore lint/suspicious/noExplicitAny: any record of the owner's may be a row
export type TableRow = Record<string, any> & {
  isSelected?: boolean;
  isDisabled?: boolean;
  checkboxTooltip?: string;
  isExpandable?: boolean;
  isExpanded?: boolean;
  expandedContent?: ReactNode;
};

type Value = unknown;

/** Its functions are called on the column itself, so that they may read fields of the owner's own. */
export interface TableColumn {
  /** Path of the cell's value in the row ("a.b[2].c"). */
  key: string;
  name?: ReactNode;
  width?: string;
  sortable?: boolean;
  sort?: "asc" | "desc";
  color?: "blue" | "grey";
  filterable?: boolean;
  formatter?(row: TableRow): ReactNode;
  format?(value: Value, row: TableRow, column: TableColumn, rowIndex: number, rows: readonly TableRow[]): ReactNode;
  defaultValue?: ReactNode;
  /** Draws the whole cell. */
  cellFormatter?(
    row: TableRow,
    onClick: (event: MouseEvent) => void,
    rowIndex: number,
    columnIndex: number,
  ): ReactElement;
  headerFormatter?(rows: readonly TableRow[]): ReactNode;
  type?: string;
  values?: readonly Value[];
  bruteValue?(row: TableRow): Value;
  parser?(value: Value): Value;
  separator?: string;
  /** "sum", "min", "max", "average", "median" or a fixed text. */
  footer?: string;
  unitSuffix?: string;
  convert?(row: TableRow): Value;
}

export interface BaseTableProps {
  columns?: readonly TableColumn[];
  data?: readonly TableRow[];
  hasNumber?: boolean;
  hasCheckbox?: boolean;
  /** The header holds the checkbox that selects all rows. */
  allRowsVisible?: boolean;
  allRowsSelected?: boolean;
  allRowsDisabled?: boolean;
  checkboxCellClassName?: string;
  displayHeader?: boolean;
  dontTruncateHeader?: boolean;
  theadClassName?: string;
  className?: string;
  style?: CSSProperties;
  height?: string;
  maxHeight?: string;
  thinScrollbars?: boolean;
  small?: boolean;
  compact?: boolean;
  emptyLineString?: string;
  footers?: (columnIndex: number) => ReactNode;
  getActionButtons?: (rowIndex: number) => ReactNode;
  displayActionPopup?: boolean;
  /** `refresh` draws the table again, for an owner that has changed its rows in place. */
  onClickRow?: (rowIndex: number, event: MouseEvent, refresh: () => void) => void;
  onEnterRow?: (rowIndex: number) => void;
  onLeaveRow?: (rowIndex: number) => void;
  onCheckRow?: (rowIndex: number) => void;
  onCheckAllRows?: (isSelected: boolean) => void;
  onClickColumn?: (key: string, sort?: "asc" | "desc") => void;
  onFilterColumn?: (key: string, text: string) => void;
  onTrStyleFn?: (row: TableRow) => CSSProperties | undefined;
  trClassNameFn?: (row: TableRow) => string | undefined;
  tdClassNameFn?: (row: TableRow) => string | undefined;
  columnClassNameFn?: (column: TableColumn) => string;
  /** Makes the rows draggable. */
  onDrag?: (row: TableRow, rowIndex: number, event: DragEvent, refresh: () => void) => void;
  onDragOver?: (rowIndex: number, event: DragEvent, refresh: () => void) => void;
  onDragEnd?: () => void;
  /** Makes the body a drop target; receives the dropped JSON text. */
  onDrop?: (json: string) => void;
  onDragLeave?: () => void;
}

/** The classes of a column's header cell. */
export const columnClassNames = ({ sort, color, sortable }: TableColumn) =>
  clsx({
    sorted: sort,
    ascending: sort === "asc",
    descending: sort === "desc",
    primary: color === "blue",
    greyColumn: color === "grey",
    sortable: sortable && !sort,
  });
