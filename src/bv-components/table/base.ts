import type { TableColumn, TableRow } from "bv-react-utils/table-types";
import clsx from "clsx";
import type { CSSProperties, DragEvent, MouseEvent, ReactNode } from "react";

export type { TableColumn, TableRow };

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
