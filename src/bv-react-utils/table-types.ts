import type { MouseEvent, ReactElement, ReactNode } from "react";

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
