interface TableParts {
  container: HTMLElement;
  /** The header that stays in place. */
  fixedHeader: HTMLTableElement;
  /** The body with a header of its own, which gives the widths and lies out of sight. */
  body: HTMLTableElement;
  footer?: HTMLTableElement | null;
  /** The container has a height of its own, in which the body scrolls. */
  hasHeight: boolean;
  /** Number of cells before the first column's. */
  shift: number;
}

const pixels = (value: number) => `${value}px`;

/** Lays the fixed header and the footer over the columns of the body; gives the width of each header cell. */
export function sizeColumns({ container, fixedHeader, body, footer, hasHeight, shift }: TableParts): number[] {
  const scrollArea = body.parentElement as HTMLElement;
  const header = body.tHead as HTMLTableSectionElement;
  const headerHeight = header.getBoundingClientRect().height;
  body.style.marginTop = pixels(-headerHeight);
  fixedHeader.style.visibility = "";
  if (hasHeight) {
    // Measured without the last sizing's heights, which would keep a grown table at its old height.
    scrollArea.style.minHeight = scrollArea.style.maxHeight = "";
    const height = pixels(container.clientHeight - headerHeight);
    scrollArea.style.minHeight = scrollArea.style.maxHeight = height;
  }
  const cells = [...header.rows[0].cells];
  const scrollbar = container.clientWidth - scrollArea.clientWidth;
  const widths = cells.map((cell) => cell.getBoundingClientRect().width);
  widths[widths.length - 1] += scrollbar;

  const [headerRow, filterRow] = (fixedHeader.tHead as HTMLTableSectionElement).rows;
  const { paddingLeft, paddingRight } = getComputedStyle(cells[0]);
  const padding = Number.parseInt(paddingLeft, 10) + Number.parseInt(paddingRight, 10);
  widths.forEach((width, index) => {
    headerRow.cells[index].style.minWidth = pixels(width);
    const footerCell = index >= shift && footer?.rows[0].cells[index - shift];
    if (footerCell) footerCell.style.width = pixels(width);
    const filter = filterRow?.cells[index].querySelector("input");
    if (filter) filter.style.minWidth = pixels(width - padding - 1);
  });
  return widths;
}
