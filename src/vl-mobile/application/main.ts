import { formModel, formState } from "form-model/form-reducers";
import { combineReducers } from "redux";
import contactsReduce from "../contact/contact-reducers";
import eventsReduce, { initialEventDetailForm, initialEventForm } from "../event/event-reducers";
import loginReduce, { initialLoginState } from "../login/login-reducers";
import planningReduce from "../planning/planning-reducers";
import settingsReduce, { initialSettingsState } from "../settings/settings-reducers";
import { applicationReduce } from "./application-reducers";
import type { RootState } from "./state";

export { detectLanguage, usedStrings } from "language/choice";

/** Every slice and every form model, in the order that the state keeps them. */
const rootReducer = combineReducers({
  app: applicationReduce,
  contacts: contactsReduce,
  events: eventsReduce,
  eventForms: formModel("eventForms", initialEventForm),
  eventForms_form: formState("eventForms"),
  eventDetailForms: formModel("eventDetailForms", initialEventDetailForm),
  eventDetailForms_form: formState("eventDetailForms"),
  login: loginReduce,
  loginForm: formModel("loginForm", initialLoginState),
  loginForm_form: formState("loginForm"),
  planning: planningReduce,
  settings: settingsReduce,
  settingsForm: formModel("settingsForm", initialSettingsState),
  settingsForm_form: formState("settingsForm"),
} satisfies { [Key in keyof RootState]: unknown });

export default rootReducer;
