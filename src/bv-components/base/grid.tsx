/*
 * Lays out rows and columns in percent widths that can follow the device class. Grid puts its
 * column count into a context, a Row with cols replaces it for its own columns, and a Col divides
 * its size by the count it finds there. Counts and sizes both pass through getNbCols, which picks
 * the phone, tablet or general number. A dynamic grid listens for changes of the class and
 * redraws, and its new context record makes the columns below work out their widths again.
 */
import clsx from "clsx";
import { Component, type CSSProperties, createContext, type HTMLAttributes } from "react";
import { addDeviceTypeChangeListener, getDeviceType, PHONE, removeDeviceTypeChangeListener, TABLET } from "./device";

interface Alignment {
  align?: "center" | "left" | "right" | "justified";
  valign?: "top" | "middle" | "bottom";
}

type Columns = { cols?: number; tabletCols?: number; phoneCols?: number };

type GridProps = Alignment &
  Columns &
  Pick<HTMLAttributes<HTMLDivElement>, "className" | "style" | "children"> & {
    /** Draws the grid again when the window comes to be of another device class. */
    dynamic?: boolean;
    centered?: boolean;
    relaxed?: boolean;
    very?: boolean;
    tight?: boolean;
  };

type RowProps = Alignment & Columns & HTMLAttributes<HTMLDivElement> & { stretched?: boolean; celled?: boolean };

type ColProps = Alignment &
  HTMLAttributes<HTMLDivElement> & {
    /** How many of the grid's columns it spans; 0 takes the free room of the row. */
    size?: number;
    tabletSize?: number;
    phoneSize?: number;
    width?: string;
    floated?: "left" | "right";
    inverted?: boolean;
  };

// A record, so that each drawing of a dynamic grid reaches its columns even while the count stays.
const ColumnCount = createContext({ gridColumns: 100 });

/**
 * The device is asked for only when a special number exists. A missing or zero number falls back
 * to cols, then to the default: with cols 4, tabletCols 2 and no phoneCols, a tablet gets 2 and a
 * phone 4.
 */
function getNbCols(cols?: number, tabletCols?: number, phoneCols?: number, defaultValue = 100): number {
  const device = tabletCols || phoneCols ? getDeviceType() : undefined;
  return (device === PHONE && phoneCols) || (device === TABLET && tabletCols) || cols || defaultValue;
}

export class Row extends Component<RowProps> {
  static override contextType = ColumnCount;
  declare context: { gridColumns: number };

  override render() {
    const { cols, tabletCols, phoneCols, className, align, valign, stretched, celled, ...others } = this.props;
    const aligned = align || valign;
    // Only cols opens a new count; otherwise the received record goes through unchanged.
    return (
      <ColumnCount value={cols ? { gridColumns: getNbCols(cols, tabletCols, phoneCols) } : this.context}>
        <div {...others} className={clsx(className, align, valign, { aligned, stretched, celled }, "row")} />
      </ColumnCount>
    );
  }
}

export class Col extends Component<ColProps> {
  static override contextType = ColumnCount;
  declare context: { gridColumns: number };

  private getWidth(): CSSProperties {
    const { size = 1, tabletSize, phoneSize, width } = this.props;
    const { gridColumns } = this.context;
    // Comes before width, so a size of 0 leaves a given width unused.
    if (size <= 0) return { flex: "auto" };
    // Size 3 of 12 columns gives 25%; size 15 of 12 would give 125% and is cut to 100%.
    return { width: width || `${Math.min(100, (getNbCols(size, tabletSize, phoneSize) * 100) / gridColumns)}%` };
  }

  override render() {
    const { size, tabletSize, phoneSize, width, className, floated, align, valign, inverted, style, ...others } =
      this.props;
    const flags = { inverted, floated, aligned: align || valign };
    return (
      <div
        {...others}
        className={clsx(className, floated, align, valign, flags, "column")}
        style={{ ...style, ...this.getWidth() }}
      />
    );
  }
}

export class Grid extends Component<GridProps> {
  static Row = Row;
  static Col = Col;

  /**
   * One function per instance, since removal has to name the very function that was added.
   */
  private readonly redraw = () => this.forceUpdate();

  override componentDidMount() {
    // Read at mount alone: a later change of dynamic registers nothing.
    if (this.props.dynamic) addDeviceTypeChangeListener(this.redraw);
  }

  override componentWillUnmount() {
    // For a grid that never registered there is nothing to delete, and the other listeners stay.
    removeDeviceTypeChangeListener(this.redraw);
  }

  override render() {
    const { cols, tabletCols, phoneCols, className, align, valign, style, children } = this.props;
    const { centered, relaxed, very, tight } = this.props;
    const flags = { centered, aligned: align || valign, relaxed, very, tight };
    return (
      <ColumnCount value={{ gridColumns: getNbCols(cols, tabletCols, phoneCols) }}>
        <div className={clsx("ui", className, align, valign, flags, "grid")} style={style}>
          {children}
        </div>
      </ColumnCount>
    );
  }
}

export default Grid;
