import type { StringTable } from "bv-react-utils/patterns";
import type { FormState } from "form-model/form-reducers";
import type { AppState } from "./app-slice";
import type { ContactsState } from "./contact-types";
import type { EventDetailForms, EventForms, EventsState } from "./event-types";
import type { HomeState } from "./home-types";
import type { HoursState } from "./hours-types";
import type { LeadForm, LeadsState } from "./lead-types";
import type { LoginState } from "./login-types";
import type { MapState } from "./map-types";
import type { MessageForm, MessagesState } from "./message-types";
import type { PlanningState } from "./planning-types";
import type { AnyAction } from "./reducer-table";
import type { ScansState } from "./scan-types";
import type { ManualForm, OptimForm, ReManualForm, ReOptimForm, TasksState } from "./scheduling-types";
import type { SettingsState } from "./settings-types";
import type { SitesState } from "./site-types";
import type { AskUnavForm, UnavailabilitiesState } from "./unavailability-types";

/** Everything the store holds, in the order of the root reducer. Each feature owns its slice. */
export interface RootState {
  app: AppState;
  messages: MessagesState;
  messageForm: MessageForm;
  messageForm_form: FormState;
  contacts: ContactsState;
  events: EventsState;
  eventForms: EventForms;
  eventForms_form: FormState;
  eventDetailForms: EventDetailForms;
  eventDetailForms_form: FormState;
  rescheduleManualForm: ReManualForm;
  rescheduleManualForm_form: FormState;
  rescheduleOptimForm: ReOptimForm;
  rescheduleOptimForm_form: FormState;
  home: HomeState;
  hours: HoursState;
  leads: LeadsState;
  newLeadForm: LeadForm;
  newLeadForm_form: FormState;
  login: LoginState;
  loginForm: LoginState;
  loginForm_form: FormState;
  map: MapState;
  newUnavForm: AskUnavForm;
  newUnavForm_form: FormState;
  planning: PlanningState;
  scans: ScansState;
  sites: SitesState;
  settings: SettingsState;
  settingsForm: SettingsState;
  settingsForm_form: FormState;
  scheduleManualForm: ManualForm;
  scheduleManualForm_form: FormState;
  scheduleOptimForm: OptimForm;
  scheduleOptimForm_form: FormState;
  tasks: TasksState;
  unavailabilities: UnavailabilitiesState;
  leadScheduleManualForm: ManualForm;
  leadScheduleManualForm_form: FormState;
  leadScheduleOptimForm: OptimForm;
  leadScheduleOptimForm_form: FormState;
}

export type Reduce = (state: RootState | undefined, action: AnyAction) => RootState;

/**
 * An action that asks the server, or does something else outside the store (the in-app log, the key store): the effect
 * runs here, beside the dispatch, and the reducers stay pure. The store gives back what it returns.
 */
export type Thunk<Result = void> = (dispatch: Dispatch, getState: () => RootState) => Result;

export interface Dispatch {
  <Result>(action: Thunk<Result>): Result;
  (action: AnyAction): AnyAction;
}

export type { AnyAction, FormState, StringTable };
