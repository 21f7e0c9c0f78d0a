import type { StringTable } from "bv-react-utils/patterns";
import type { FormState } from "form-model/form-reducers";
import type { MessageForm, MessagesState } from "../colleague/message-types";
import type { ContactsState } from "../contact/contact-reducers";
import type { EventDetailForms, EventForms, EventsState } from "../event/event-types";
import type { HomeState } from "../home/home-types";
import type { HoursState } from "../hours/hours-types";
import type { LoginState } from "../login/login-types";
import type { PlanningState } from "../planning/planning-reducers";
import type { ManualForm, OptimForm, ReManualForm, ReOptimForm, TasksState } from "../scheduling/scheduling-types";
import type { AskUnavForm } from "../scheduling/scheduling-unav-reducers";
import type { SettingsState } from "../settings/settings-types";
import type { SitesState } from "../site/site-types";
import type { UnavailabilitiesState } from "../unavailability/unavailability-reducers";
import type { AppState } from "./application-reducers";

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
  login: LoginState;
  loginForm: LoginState;
  loginForm_form: FormState;
  newUnavForm: AskUnavForm;
  newUnavForm_form: FormState;
  planning: PlanningState;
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

export interface AnyAction {
  type: string;
  params?: unknown;
}

/**
 * An action that asks the server, or does something else outside the store (the in-app log, the key store): the effect
 * runs here, beside the dispatch, and the reducers stay pure. The store gives back what it returns.
 */
export type Thunk<Result = void> = (dispatch: Dispatch, getState: () => RootState) => Result;

export interface Dispatch {
  <Result>(action: Thunk<Result>): Result;
  (action: AnyAction): AnyAction;
}

export type { FormState, StringTable };
