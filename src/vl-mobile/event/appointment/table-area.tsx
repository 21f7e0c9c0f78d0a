import { createRef, PureComponent, type ReactNode } from "react";

/** Columns beside each other need a tablet, or a phone held sideways: few pixels of a phone held upright are left. */
const narrowest = 560;

/** The room of a table of the report: its rows become cards where its columns do not fit. */
export class TableArea extends PureComponent<{ children?: ReactNode }> {
  private readonly area = createRef<HTMLDivElement>();
  private neededWidth = narrowest;

  override componentDidMount() {
    this.fit();
    window.addEventListener("resize", this.fit);
  }

  override componentDidUpdate() {
    this.fit();
  }

  override componentWillUnmount() {
    window.removeEventListener("resize", this.fit);
  }

  // Not by a new drawing: the table lays its header over its columns in the next frame.
  private readonly fit = () => {
    const area = this.area.current;
    if (!area) return;
    const columns = area.querySelector(".scrollable");
    // Cards have no such width, and to take them away for a look would move the page under the finger.
    if (columns && !area.classList.contains("detail-cards"))
      this.neededWidth = Math.max(narrowest, columns.scrollWidth);
    area.classList.toggle("detail-cards", area.clientWidth < this.neededWidth);
  };

  override render() {
    return (
      <div ref={this.area} className="detail-table">
        {this.props.children}
      </div>
    );
  }
}
