import { valueAt } from "form-model/path";
import type { RouteLocation, RouteParams } from "router/location";
import type { Dispatch, RootState } from "../../application/state";
import { sortList } from "../../components/sorting";
import { type ScreenSettings, screenSettings } from "../../settings/settings-values";
import { isMission, recordAt, recordKey } from "../event-records";
import type {
  EventDetailForms,
  EventParcel,
  EventRecord,
  EventsState,
  FormValues,
  ProductGroup,
  Supply,
} from "../event-types";
import type { AppointmentScreen, AppointmentState } from "./appointment-screen";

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

/** What each tab is given: the screen's own properties, its state, and the screen for its operations and popups. */
export interface TabProps extends AppointmentProps {
  screen: AppointmentScreen;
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
  const key = namedRecord(routed);
  const event = recordAt(events, key);
  const { canStartEvent = true, backToPath = "/planning" } = routed.location.state ?? {};
  return {
    recordKey: key,
    event,
    settings,
    demoDate: settings.demoMode === false ? undefined : settings.demoDate,
    dataItemForm: valueAt(eventForms, [key]) as FormValues | undefined,
    eventDetailForms,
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
