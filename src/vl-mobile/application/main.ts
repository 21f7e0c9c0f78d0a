/*
 * Builds the one reducer that the store runs for each action. `combineReducers` hands every slice
 * its own part of the state and the action, and two wrappers around the result can work on the
 * state as a whole. A form takes two keys: `formModel` keeps its values under the form's name, and
 * `formState` has the same name with "_form" after it as its key. The string given to both must
 * equal the key of the values, as with "loginForm", so a form is renamed in all four places at
 * once. `satisfies` rejects a key that `RootState` lacks, and a key of `RootState` that is left
 * out here.
 */
import { formModel, formState } from "form-model/form-reducers";
import { combineReducers } from "redux";
import manageMessage, { initialMessageForm } from "../colleague/message-reducers";
import contactsReduce from "../contact/contact-reducers";
import eventsReduce, { initialEventDetailForm, initialEventForm } from "../event/event-reducers";
import { withPlannedSlots } from "../event/slot-changes";
import homeReduce from "../home/home-reducers";
import hoursReduce from "../hours/hours-reducers";
import leadReducer, { initialAskLeadFormState } from "../leads/leads-reducers";
import loginReduce, { initialLoginState } from "../login/login-reducers";
import mapReduce from "../map/map-reducers";
import planningReduce from "../planning/planning-reducers";
import scanItemsReduce from "../scan/scan-reducers";
import tasksReducer, {
  initialLeadManualFormState,
  initialLeadOptimFormState,
  initialManualFormState,
  initialOptimFormState,
  initialReManualFormState,
  initialReOptimFormState,
} from "../scheduling/scheduling-appt-reducers";
import { initialAskUnavFormState } from "../scheduling/scheduling-unav-reducers";
import settingsReduce, { initialSettingsState } from "../settings/settings-reducers";
import sitesReduce from "../site/site-reducers";
import type { RootState } from "../store/state";
import unavailabilitiesReducer from "../unavailability/unavailability-reducers";
import applicationReduce from "./application-reducers";
import { withStateOfEachWorker } from "./worker-change";

export { detectLanguage, usedStrings } from "language/choice";

/** Every slice and every form model, in the order that the state keeps them. */
const reduceSlices = combineReducers({
  app: applicationReduce,
  messages: manageMessage,
  messageForm: formModel("messageForm", initialMessageForm),
  messageForm_form: formState("messageForm"),
  contacts: contactsReduce,
  events: eventsReduce,
  eventForms: formModel("eventForms", initialEventForm),
  eventForms_form: formState("eventForms"),
  eventDetailForms: formModel("eventDetailForms", initialEventDetailForm),
  eventDetailForms_form: formState("eventDetailForms"),
  rescheduleManualForm: formModel("rescheduleManualForm", initialReManualFormState),
  rescheduleManualForm_form: formState("rescheduleManualForm"),
  rescheduleOptimForm: formModel("rescheduleOptimForm", initialReOptimFormState),
  rescheduleOptimForm_form: formState("rescheduleOptimForm"),
  home: homeReduce,
  hours: hoursReduce,
  leads: leadReducer,
  newLeadForm: formModel("newLeadForm", initialAskLeadFormState),
  newLeadForm_form: formState("newLeadForm"),
  login: loginReduce,
  loginForm: formModel("loginForm", initialLoginState),
  loginForm_form: formState("loginForm"),
  map: mapReduce,
  newUnavForm: formModel("newUnavForm", initialAskUnavFormState),
  newUnavForm_form: formState("newUnavForm"),
  planning: planningReduce,
  scans: scanItemsReduce,
  sites: sitesReduce,
  settings: settingsReduce,
  settingsForm: formModel("settingsForm", initialSettingsState),
  settingsForm_form: formState("settingsForm"),
  scheduleManualForm: formModel("scheduleManualForm", initialManualFormState),
  scheduleManualForm_form: formState("scheduleManualForm"),
  scheduleOptimForm: formModel("scheduleOptimForm", initialOptimFormState),
  scheduleOptimForm_form: formState("scheduleOptimForm"),
  tasks: tasksReducer,
  unavailabilities: unavailabilitiesReducer,
  leadScheduleManualForm: formModel("leadScheduleManualForm", initialLeadManualFormState),
  leadScheduleManualForm_form: formState("leadScheduleManualForm"),
  leadScheduleOptimForm: formModel("leadScheduleOptimForm", initialLeadOptimFormState),
  leadScheduleOptimForm_form: formState("leadScheduleOptimForm"),
} satisfies { [Key in keyof RootState]: unknown });

/**
 * The order of the wrappers counts: an action reaches `withStateOfEachWorker` first, and what it
 * passes on runs through `withPlannedSlots` and then the slices. A change that needs several
 * slices at once belongs in such a wrapper, since a slice's reducer sees no part but its own. `as
 * never` fits any parameter type, so the compiler does not compare the slices with what the
 * wrapper expects; `satisfies` above checks the keys alone, not the type of each slice.
 */
const rootReducer = withStateOfEachWorker(withPlannedSlots(reduceSlices as never));

/**
 * `configureStore` starts it with the state from `initialState()`; a slice that reaches
 * `combineReducers` as undefined begins with its reducer's own default.
 */
export default rootReducer;
