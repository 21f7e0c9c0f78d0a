/*
 * Wraps table rows in popups and opens or closes them as the pointer moves. Entering a row starts
 * a wait that ends in `show`; leaving the table starts one that ends in `close`. `open` holds the
 * index of the row whose popup is showing, and the popup's own `onClose` clears it.
 */
import Popup from "bv-components/popup";
import type { ReactElement, ReactNode } from "react";

const OPEN_DELAY = 500;
const LEAVE_DELAY = 100;

/** The popups with a row's actions: one opens when the pointer rests on its row. */
export class RowPopups {
  private readonly popups: (Popup | null)[] = [];
  private open?: number;
  private isOverPopup = false;
  private opening?: ReturnType<typeof setTimeout>;
  private leaving?: ReturnType<typeof setTimeout>;

  constructor(private readonly getScrollArea: () => Element) {}

  enterRow(index: number) {
    if (this.open !== index) this.close();
    // Each row entered restarts the wait, so a pointer that crosses rows quickly opens nothing on
    // its way.
    clearTimeout(this.opening);
    if (this.open === undefined) this.opening = setTimeout(() => this.show(index), OPEN_DELAY);
  }

  leaveTable() {
    clearTimeout(this.leaving);
    this.leaving = setTimeout(() => {
      // The delay gives the pointer time to move from the table onto the popup, which must then
      // stay.
      if (this.isOverPopup) return;
      clearTimeout(this.opening);
      this.close();
    }, LEAVE_DELAY);
  }

  destroy() {
    clearTimeout(this.opening);
    clearTimeout(this.leaving);
  }

  private show(index: number) {
    this.open = index;
    this.popups[index]?.open();
  }

  private close() {
    if (this.open !== undefined) this.popups[this.open]?.close();
  }

  /** The part of the row that the scroll area shows. */
  private rowRect(rowId: string) {
    const row = (document.getElementById(rowId) as HTMLElement).getBoundingClientRect();
    const area = this.getScrollArea().getBoundingClientRect();
    // A row from -200 with width 1500, in an area from 100 with width 800, gives left 100 and
    // right 900.
    const left = Math.max(row.left, area.left);
    const top = Math.max(row.top, area.top);
    const width = Math.min(row.width, area.width);
    const height = Math.min(row.height, area.height);
    return { left, top, width, height, right: left + width, bottom: top + height };
  }

  wrap(row: ReactElement, rowId: string, index: number, actions: ReactNode) {
    return (
      <Popup
        key={rowId}
        ref={(popup) => {
          this.popups[index] = popup;
        }}
        margin={0}
        position="right inside"
        style={{ padding: 0 }}
        adjustHeight
        closeOnOutsideClick={false}
        getAlignRect={() => this.rowRect(rowId)}
        onClose={() => {
          this.open = undefined;
          // An element that is removed under the pointer gets no leave event, so the flag is reset
          // here.
          this.isOverPopup = false;
        }}
        content={
          <div
            className="action-div-table"
            onMouseEnter={() => {
              this.isOverPopup = true;
            }}
            onMouseLeave={() => {
              this.isOverPopup = false;
            }}
          >
            {actions}
          </div>
        }
      >
        {row}
      </Popup>
    );
  }
}
