import { type Path, pathText, sameValue, valueAt, withValueAt } from "./path";

export type FormAction =
  | { type: "FORM_CHANGE" | "FORM_LOAD"; params: { path: Path; value: unknown } }
  | { type: "FORM_RESET"; params: { path: Path } }
  | { type: "FORM_CHECKED"; params: { model: string; errors: FormErrors; submitFailed: boolean } };

/** Name of a validator of the whole form -> whether the form fails it. */
export type FormErrors = Readonly<Record<string, boolean>>;

export interface FormState {
  valid: boolean;
  errors: FormErrors;
  /** The worker tried to send the form while it was not valid. */
  submitFailed: boolean;
  /** Paths that the worker changed, as text. */
  touched: readonly string[];
}

const initialFormState: FormState = { valid: true, errors: {}, submitFailed: false, touched: [] };

type AnyAction = { type: string; params?: unknown };

const isFormAction = (action: AnyAction): action is FormAction => action.type.startsWith("FORM_");

/** The record of one form, kept in the state under the model's name. */
export function formModel<Model extends object>(name: string, initial: Model) {
  return (model: Model = initial, action: AnyAction): Model => {
    if (!isFormAction(action) || !("path" in action.params) || action.params.path[0] !== name) return model;
    const keys = action.params.path.slice(1);
    const value = "value" in action.params ? action.params.value : valueAt(initial, keys);
    return sameValue(valueAt(model, keys), value) ? model : (withValueAt(model, keys, value) as Model);
  };
}

/** What the form layer knows about one form, kept in the state under the model's name and "_form". */
export function formState(name: string) {
  return (state: FormState = initialFormState, action: AnyAction): FormState => {
    if (!isFormAction(action)) return state;
    if (action.type === "FORM_CHECKED") {
      const { model, errors, submitFailed } = action.params;
      return model === name ? { ...state, errors, submitFailed, valid: !Object.values(errors).includes(true) } : state;
    }
    const { path } = action.params;
    if (path[0] !== name) return state;
    const text = pathText(path);
    if (action.type === "FORM_CHANGE")
      return state.touched.includes(text) ? state : { ...state, touched: [...state.touched, text] };
    if (action.type === "FORM_RESET")
      return path.length === 1
        ? initialFormState
        : { ...state, touched: state.touched.filter((one) => one !== text && !one.startsWith(`${text}.`)) };
    return state;
  };
}
