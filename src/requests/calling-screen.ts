import { currentLocation } from "router/history";

/** A popup that a screen keeps at hand while it is mounted. */
export interface PopupHandle {
  open(): void;
  close(): void;
}

/**
 * The screen that a request works for: it shows what the request reports in its fields, and lends its popups.
 * It may have closed meanwhile, or be nothing at all.
 */
export interface CallingScreen {
  // biome-ignore lint/suspicious/noExplicitAny: each screen has fields of its own beside those that requests set
  setState?(fields: any, callback?: () => void): void;
  loader?: PopupHandle | null;
  refreshLoader?: PopupHandle | null;
  popup?: PopupHandle | null;
  confirm?: PopupHandle | null;
  /** The worker has left it. */
  readonly hasClosed?: boolean;
  /** Called with the last fields when it closes, and from then on in place of `setState`. */
  afterClosing?(fields: ReportFields): void;
  /** Nobody waits there for what is sent, so only what the server has answered is told. */
  readonly isBackground?: boolean;
  /** It has no alert for the reason that the server gives for a refusal, and tells of each refusal alike. */
  readonly tellsNoReason?: boolean;
}

/** The fields that requests set; a screen reads those that concern it. */
export interface ReportFields {
  updateLoading?: boolean;
  updateProcess?: boolean;
  sendingPhoto?: boolean;
  errorNotif?: boolean;
  /** Why something waits to be sent again, or that the phone denied its position; nothing when the server refused it. */
  errorType?: "offline" | "fail" | "position" | null;
  successNotif?: boolean;
  successType?: "PHOTO" | "EVENT" | "add" | string | null;
  successEntity?: "event" | "site" | "lead" | "parcel" | "avatar" | null;
  /** How many photos the send that has just succeeded took to the server. */
  photosSent?: number;
  eventResponseCode?: number | null;
  eventResponseMsg?: string | null;
}

type Screen = CallingScreen | null | undefined;
type PopupName = "loader" | "refreshLoader" | "popup" | "confirm";

let application: CallingScreen | undefined;

/** Names who tells the worker of the changes that fail after their screens have closed. */
export function connectApplication(screen: CallingScreen) {
  application = screen;
}

export function tell(screen: Screen, fields: ReportFields & Record<string, unknown>) {
  if (!screen?.hasClosed) {
    screen?.setState?.(fields);
    return;
  }
  screen.afterClosing?.(fields);
  const { errorNotif, errorType = null, eventResponseCode, eventResponseMsg } = fields;
  if (errorNotif) application?.setState?.({ errorNotif, errorType });
  if (eventResponseCode) application?.setState?.({ eventResponseCode, eventResponseMsg });
}

/** Tells the worker of refusals only, over whatever screen he is on. */
export const noScreen: CallingScreen = { hasClosed: true, isBackground: true };

/** Stands for the screen in view, where a request reports to the store and not to a screen. */
export function screenInView(): CallingScreen {
  const location = currentLocation();
  return {
    get hasClosed() {
      return currentLocation() !== location;
    },
  };
}

/** Notices follow a reply after this time, so that the loader is seen to go first. */
const noticeDelay = 500;

export function tellLater(screen: Screen, fields: ReportFields & Record<string, unknown>) {
  setTimeout(() => tell(screen, fields), noticeDelay);
}

export const openPopup = (screen: Screen, name: PopupName) => screen?.[name]?.open();

export const closePopup = (screen: Screen, name: PopupName) => screen?.[name]?.close();

/** Milliseconds that a download may keep the worker from the screen. */
const loaderTime = 10_000;

/** Keeps the screen's loader up during a download, or for as long as the worker can be asked to wait. */
export async function behindLoader(
  screen: Screen,
  download: () => Promise<void>,
  name: "refreshLoader" | "loader" = "refreshLoader",
) {
  openPopup(screen, name);
  const timer = setTimeout(() => closePopup(screen, name), loaderTime);
  await download();
  clearTimeout(timer);
}
