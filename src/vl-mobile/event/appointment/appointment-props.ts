import { valueAt } from "form-model/path";
import type { RefObject } from "react";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { RouteLocation, RouteParams } from "router/location";
import { sortList } from "../../components/sorting";
import type { RouteFields } from "../../map/utils/utils";
import { followKey, isMission, recordAt, recordKey } from "../../store/event-records";
import type {
  EventDetailForms,
  EventParcel,
  EventRecord,
  EventsState,
  FormValues,
  ProductGroup,
  Supply,
} from "../../store/event-types";
import { type ScreenSettings, screenSettings } from "../../store/settings-values";
import type { Dispatch, RootState } from "../../store/state";
import { dayOfDemo } from "../../store/today";

/** What the screens of an appointment take from the store and from the link that opened them. */
export interface AppointmentProps {
  /** The key of the record: its slot's for one slot of several, else the appointment's id. */
  recordKey: string;
  event: EventRecord;
  /** The demo day is not among them: outside a demonstration the settings hold the day of the login there. */
  settings: Omit<ScreenSettings, "demoDate">;
  demoDate?: string;
  /** What the worker entered into the fields of the report, by report field; nothing before they were first shown. */
  dataItemForm?: FormValues;
  eventDetailForms: EventDetailForms;
  unsentChanges: EventsState["unsentChanges"];
  eventParcels: readonly EventParcel[];
  supplies: readonly Supply[];
  products: readonly ProductGroup[];
  isSessionNotFound: boolean;
  appColor: string | null;
  /** False when an earlier appointment has to be done first. */
  canStartEvent: boolean;
  /** The key of the appointment that follows a finished one. */
  nextKey?: string;
  /** Where the screen returns after a final change. */
  previousPath: string;
  dispatch: Dispatch;
}

export interface AppointmentState extends ReportFields, RouteFields {
  /** A change was refused because mandatory fields are empty: they are marked until the next send. */
  isMandatoryNotFilled: boolean;
  openMandatoryNotif: boolean;
  /** The worker has gone on here since the last change, so that its success does not lead away. */
  staysHere?: boolean;
  /** What stands in the box that asks why the worker rejects or gives up. */
  commentGiveUp: string;
  /** The realised times may be corrected. */
  completedEvent: boolean;
  isOpenDelay: boolean;
  popUpAlertOpened: boolean;
  /** The phone is looking for its position before a start or an end. */
  isLocating: boolean;
  /** The photo page, or a signature page, stands in the screen's place. */
  redirectToPhotos?: boolean;
  redirectToSign?: boolean;
  signIdentifier?: "sign-client" | "sign-worker";
  /** Message keys of the general alert. */
  alertTitle?: string;
  alertText?: string;

  currentTab?: string;
  isReportSeen: boolean;
  openClientReport: boolean;
  clientComment: string;
  clientRating: number;
}

/** Keeps the handle of one of several popups of a kind. */
export interface PopupHolder {
  confirm?: PopupHandle | null;
  popup?: PopupHandle | null;
}

/** What the parts of an appointment ask of the screen that they stand in. */
export interface AppointmentHost extends CallingScreen {
  readonly props: AppointmentProps;
  confirm?: PopupHandle | null;
  popup?: PopupHandle | null;
  loader?: PopupHandle | null;
  readonly plan: PopupHolder;
  readonly tasksAlert: PopupHolder;
  readonly orderAlert: PopupHolder;
  readonly refusalAlert: PopupHolder;
  readonly signReportBlockRef: RefObject<HTMLDivElement | null>;
  readonly actionButtonsRef: RefObject<HTMLDivElement | null>;
  setState<Key extends keyof AppointmentState>(fields: Pick<AppointmentState, Key>, done?: () => void): void;
  goOnInOrder(): void;
  rejectOrGiveUp(): void;
  openConfirmPopup(isReplan?: boolean): void;
  openAlert(title: string, text: string): void;
  onCloseResPopupAlert(): void;
  leave(): void;
}

/** What each tab is given: the screen's own properties, its state, and the screen for its operations and popups. */
export interface TabProps extends AppointmentProps {
  screen: AppointmentHost;
  state: AppointmentState;
}

export interface RoutedAppointment {
  location: RouteLocation;
  params: RouteParams;
}

/** An id may hold a "#", which a link written by hand leaves in the address as it is. */
const namedRecord = ({ location, params }: RoutedAppointment): string =>
  location.hash ? `${location.pathname.split("/").pop()}${location.hash}` : (params.id ?? "");

/** In the order of their starts, over all days. */
function findNextKey({ byId, idList }: EventsState, key: string) {
  const missions = idList.map((id) => byId[id]).filter(isMission);
  const keys = sortList(missions, "start", "ascending").map(recordKey);
  const place = keys.indexOf(key);
  return place < 0 ? undefined : keys[place + 1];
}

export function mapStateToProps(state: RootState, routed: RoutedAppointment) {
  const { app, events, eventForms, eventDetailForms } = state;
  const settings = screenSettings(state);
  const { key: present, goneAt } = followKey(events, namedRecord(routed), routed.location.since);
  const event = recordAt(events, present);
  const key = event ? recordKey(event) : "";
  const { canStartEvent = true, backToPath = "/planning" } = routed.location.state ?? {};
  return {
    recordKey: key,
    event,
    goneAt,
    settings,
    demoDate: dayOfDemo(settings),
    dataItemForm: valueAt(eventForms, [key]) as FormValues | undefined,
    eventDetailForms,
    unsentChanges: events.unsentChanges,
    eventParcels: events.eventParcels,
    supplies: events.supplies,
    products: events.products,
    isSessionNotFound: app.isSessionNotFound,
    appColor: app.appColor,
    canStartEvent,
    nextKey: event?.status === "FINISHED" ? findNextKey(events, key) : undefined,
    previousPath: backToPath,
  };
}
