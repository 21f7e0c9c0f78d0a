import type { FormAction, FormState } from "./form-reducers";
import { type Path, pathText, sameValue, toPath, valueAt } from "./path";

type Dispatch = (action: FormAction) => unknown;
type Write = (dispatch: Dispatch, getState: () => object) => void;

function write(type: "FORM_CHANGE" | "FORM_LOAD", target: string | Path, value: unknown): Write {
  const path = toPath(target);
  return (dispatch, getState) => {
    const state = getState();
    const marks = type === "FORM_CHANGE" && !formOf(state, path[0]).touched.includes(pathText(path));
    // An equal value tells nobody: fields report after each update, and would be drawn again for ever.
    if (marks || !sameValue(valueAt(state, path), value)) dispatch({ type, params: { path, value } });
  };
}

export const formOf = (state: object, model: string) => valueAt(state, [`${model}_form`]) as FormState;

/** Writes what the worker chose. */
export const changeForm = (path: string | Path, value: unknown) => write("FORM_CHANGE", path, value);

/** Writes a starting value: the path does not count as changed by the worker. */
export const loadForm = (path: string | Path, value: unknown) => write("FORM_LOAD", path, value);

/** Lays the fields of a record over those of a model. */
export function mergeForm(model: string, fields: object): Write {
  return (dispatch, getState) => {
    const current = valueAt(getState(), [model]) as object;
    loadForm([model], { ...current, ...fields })(dispatch, getState);
  };
}

/** Puts the first value of a path, or of a whole model, back. */
export const resetForm = (path: string | Path): FormAction => ({ type: "FORM_RESET", params: { path: toPath(path) } });
