import type { PositionFix } from "phone/bridge";
import { type CallingScreen, closePopup, openPopup, type PopupHandle, tell } from "requests/calling-screen";
import { getCurrentPosition } from "../map/utils/utils";

/** A screen that moves the place it shows, after a confirmation of its own. */
export interface MovingScreen extends CallingScreen {
  relocate?: { confirm?: PopupHandle | null };
}

/** Finds where the worker stands and hands it on, for a place that is to move there. */
export function relocateTo(screen: MovingScreen, send: (position: PositionFix) => void) {
  openPopup(screen, "loader");
  getCurrentPosition(send, undefined, () => {
    closePopup(screen, "loader");
    screen.relocate?.confirm?.close();
    tell(screen, { relocateProcess: false, errorNotif: true, successNotif: false });
  });
}
