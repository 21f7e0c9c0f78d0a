/*
 * Shows the Table component with one row, with no rows, with 300 rows in a fixed height, and with
 * rows that its owner keeps. For the owned table, ticks, expansions and filter text come back
 * through callbacks, are written to state here, and reach the Table again on the next render.
 * Other events go to a log that is printed below the tables.
 */
import Table from "bv-components/base/table";
import type { TableColumn, TableRow } from "bv-components/table/base";
import { filterData, getFooter } from "bv-react-utils/filter";
import { Component } from "react";
import { Sample } from "../sample";

const counters: TableColumn[] = [
  { key: "sent", name: "Sent requests" },
  { key: "failed", name: "Failed requests" },
  { key: "photos", name: "Photos waiting" },
  { key: "positions", name: "Positions" },
];

const materials = ["Copper pipe 22 mm", "Elbow joint", "Sealing tape", "Ball valve with a lever handle"];

/**
 * The remainders vary the rows predictably. Index 9 gives "Elbow joint 10", shelves [2, 9] and the
 * note "ordered", as 9 divides by 3; index 7 gives "Ball valve with a lever handle 8", shelves [0,
 * 7] and no note. The running number keeps part names distinct.
 */
const parts = (count: number): TableRow[] =>
  Array.from({ length: count }, (_, index) => ({
    part: `${materials[index % materials.length]} ${index + 1}`,
    stock: { shelves: [index % 7, index % 11] },
    note: index % 3 ? undefined : "ordered",
  }));

/**
 * "stock.shelves[1]" is a path into the nested row, not a field name. Two rows in three have no
 * note, which is what the default value is there for.
 */
const columns: TableColumn[] = [
  { key: "part", name: "Part" },
  { key: "stock.shelves[1]", name: "Stock" },
  { key: "note", name: "Note", defaultValue: "none" },
  {
    key: "used",
    name: "Used",
    // The formatter returns the whole td, so it has to attach onClick itself. The input is
    // uncontrolled: rowIndex is only its starting value, and what is typed does not reach the row
    // data.
    cellFormatter: (_row, onClick, rowIndex) => (
      <td onClick={onClick}>
        <input type="number" defaultValue={rowIndex} style={{ width: 72 }} />
      </td>
    ),
  },
];

/**
 * The part column must stay first, because render passes ownedColumns[0] to filterData as the
 * definition of "part".
 */
const ownedColumns: TableColumn[] = [
  { key: "part", name: "Part", filterable: true, type: "text", sortable: true, sort: "asc" },
  { key: "stock.shelves[0]", name: "Stock", footer: "sum", type: "number", sortable: true, unitSuffix: "pcs" },
];

interface TablesState {
  log: string[];
  filter: string;
  rows: TableRow[];
}

export class Tables extends Component<object, TablesState> {
  override state: TablesState = {
    log: [],
    filter: "",
    rows: parts(6).map((row, index) => ({ ...row, isExpandable: index === 1, expandedContent: "On shelf 4" })),
  };

  /**
   * Joins its arguments with spaces, so ("order", 2) becomes "order 2". It takes any number of
   * them and can therefore serve directly as onClickRow.
   */
  private readonly log = (...entry: unknown[]) =>
    this.setState(({ log }) => ({ log: [...log, entry.map(String).join(" ")] }));

  /**
   * Built once for each instance, so the 300 rows remain the same array when a log entry causes a
   * render.
   */
  private readonly manyRows = parts(300);

  /**
   * Copies only the row at that place in state.rows and merges the change into it; the other rows
   * keep their identity.
   */
  private changeRow(index: number, change: TableRow) {
    this.setState(({ rows }) => ({ rows: rows.map((row, place) => (place === index ? { ...row, ...change } : row)) }));
  }

  override render() {
    const { log, filter, rows } = this.state;
    const filters = filter ? [{ column: "part", operator: "contains", value: filter }] : [];
    // Computed from all rows, not the filtered ones, so typing a filter leaves the footer as it
    // was. The six first-shelf values, 0 to 5, add up to 15.
    const footers = getFooter(ownedColumns, rows);
    // onDragOver must call preventDefault, since browsers refuse a drop otherwise. The dragged
    // part name travels as JSON under the type "application/json".
    return (
      <>
        <Sample title="One row of counters" id="counters">
          <Table
            columns={counters}
            data={[{ sent: 1204, failed: 3, photos: 0, positions: 88 }]}
            hasCheckbox={false}
            dontTruncateHeader
          />
        </Sample>
        <Sample title="No rows" id="no-rows">
          <Table columns={counters} hasCheckbox={false} emptyLineString="Nothing yet" />
        </Sample>
        <Sample title="300 rows in a fixed height" id="many">
          <Table columns={columns} data={this.manyRows} hasCheckbox={false} height="250px" onClickRow={this.log} />
        </Sample>
        <Sample title="Numbers, check boxes, a filter, a footer, row actions, an expansion, drag and drop" id="owned">
          <Table
            columns={ownedColumns}
            data={filterData(rows, filters, { part: ownedColumns[0] })}
            hasNumber
            allRowsSelected={rows.every((row) => row.isSelected)}
            onCheckRow={(index) => this.changeRow(index, { isSelected: !rows[index].isSelected })}
            onCheckAllRows={(isSelected) => this.setState({ rows: rows.map((row) => ({ ...row, isSelected })) })}
            onClickRow={(index) => this.changeRow(index, { isExpanded: !rows[index].isExpanded })}
            onClickColumn={(key, sort) => this.log("column", key, sort)}
            onFilterColumn={(_key, text) => this.setState({ filter: text })}
            footers={(index) => footers?.[ownedColumns[index].key]}
            getActionButtons={(index) => (
              <button type="button" onClick={() => this.log("order", index)}>
                Order {index + 1}
              </button>
            )}
            onDrag={(row, _index, event) => event.dataTransfer.setData("application/json", JSON.stringify(row.part))}
            onDragOver={(_index, event) => event.preventDefault()}
            onDragEnd={() => this.log("not dropped")}
            onDrop={(json) => this.log("dropped", json)}
          />
        </Sample>
        <Sample title="What the tables reported">
          <output style={{ whiteSpace: "pre-line" }}>{log.join("\n")}</output>
        </Sample>
      </>
    );
  }
}
