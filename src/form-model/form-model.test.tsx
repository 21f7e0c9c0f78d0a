// @vitest-environment jsdom
import { act, Component } from "react";
import { Provider } from "react-redux";
import { applyMiddleware, combineReducers, createStore } from "redux";
import { thunk } from "redux-thunk";
import { expect, test, vi } from "vitest";
import { draw } from "../../tests/draw";
import { Control } from "./control";
import { Form } from "./form";
import { changeForm, loadForm, mergeForm, resetForm } from "./form-actions";
import { formModel, formState } from "./form-reducers";
import { toPath, valueAt } from "./path";

function makeStore() {
  // The form state must sit beside the model under the model's name plus "_form", because the form
  // actions look it up by that key. The thunk middleware is needed since changeForm, loadForm and
  // mergeForm return functions.
  const reducer = combineReducers({
    eventForms: formModel("eventForms", { firstField: "" }),
    eventForms_form: formState("eventForms"),
  });
  return createStore(reducer, undefined, applyMiddleware(thunk as never)) as unknown as {
    dispatch: (action: unknown) => unknown;
    getState: () => { eventForms: Record<string, unknown>; eventForms_form: { touched: string[]; valid: boolean } };
    subscribe: (listener: () => void) => void;
  };
}

const show = (store: ReturnType<typeof makeStore>, element: React.ReactNode) =>
  draw(<Provider store={store as never}>{element}</Provider>);

// A bracketed part is one key whatever it holds: dots, spaces and even inner brackets stay in it,
// so "eventForms.[a[1]].x" has three keys.
test.each([
  ["loginForm.rememberMe", ["loginForm", "rememberMe"]],
  ["eventForms.[0-A.7#b].comment", ["eventForms", "0-A.7#b", "comment"]],
  ["eventForms.[12].[3 4]", ["eventForms", "12", "3 4"]],
  ["eventForms.[a[1]].x", ["eventForms", "a[1]", "x"]],
])("the path %s", (text, keys) => expect(toPath(text)).toEqual(keys));

test("ids of any look are literal keys of plain records", () => {
  const store = makeStore();
  for (const id of ["0", "a.b", "__proto__", "constructor"])
    store.dispatch(changeForm(["eventForms", id, "7"], `value of ${id}`));
  const model = store.getState().eventForms;
  // Read back only after all the writes, so an id that overwrote another would be noticed.
  for (const id of ["0", "a.b", "__proto__", "constructor"]) expect(valueAt(model, [id, "7"])).toBe(`value of ${id}`);
  expect(Array.isArray(model["0"])).toBe(false);
  // A write that followed "__proto__" to the shared prototype would make "7" appear on every plain
  // object.
  expect({}).not.toHaveProperty("7");
});

test("writing, merging and resetting", () => {
  const store = makeStore();
  const told = vi.fn();
  store.dispatch(loadForm("eventForms.a", new Date(5)));
  store.subscribe(told);
  // A different Date object with the same time counts as equal, so the subscriber hears nothing. A
  // changeForm here would still dispatch, to mark the path as touched.
  store.dispatch(loadForm("eventForms.a", new Date(5)));
  expect(told).not.toHaveBeenCalled();
  store.dispatch(changeForm("eventForms.b", ["x"]));
  // The earlier load of "eventForms.a" left no mark; only the change did.
  expect(store.getState().eventForms_form.touched).toEqual(["eventForms.b"]);
  // The merge replaces firstField and b and keeps a, which it does not name.
  store.dispatch(mergeForm("eventForms", { firstField: "one", b: 1 }));
  store.dispatch(resetForm("eventForms.firstField"));
  expect(store.getState().eventForms).toEqual({ firstField: "", a: new Date(5), b: 1 });
  // Resetting the whole model also drops a and b, which its first value lacks.
  store.dispatch(resetForm("eventForms"));
  expect(store.getState().eventForms).toEqual({ firstField: "" });
});

class ReportsAtOnce extends Component<{ onChange: (day: Date) => void; value?: Date }> {
  constructor(props: { onChange: (day: Date) => void }) {
    super(props);
    // This report comes while the control is still rendering, when nothing may be dispatched. The
    // control keeps the date as its starting value and loads it once mounted.
    props.onChange(new Date(7));
  }
  override render() {
    return <button type="button" onClick={() => this.props.onChange(new Date(8))} />;
  }
}

test("what a field reports while it is created is a starting value, later reports are the worker's", async () => {
  const store = makeStore();
  const changed = vi.fn();
  show(store, <Control path="eventForms.day" component={ReportsAtOnce} onWorkerChange={changed} />);
  expect(store.getState().eventForms["day"]).toEqual(new Date(7));
  expect(store.getState().eventForms_form.touched).toEqual([]);
  await act(async () => document.querySelector("button")?.click());
  // Exactly one call shows that the report from the constructor was not passed on as the worker's.
  expect(changed).toHaveBeenCalledExactlyOnceWith(new Date(8), ["eventForms", "day"]);
});

/**
 * Shared by both flag cases, so each empties it before drawing.
 */
const drawn: string[] = [];
const Flag = (props: { checked: boolean; onChange: (...args: unknown[]) => void }) => {
  drawn.push(String(props.checked));
  // The arguments are deliberately meaningless: a flag control ignores them and negates the value
  // the model holds.
  return <button type="button" onClick={() => props.onChange("anything", true)} />;
};

// The model holds false and the starting value is true. Keeping the model shows false and writes
// nothing, since false is still a value and only undefined counts as missing. Otherwise true is
// shown and then loaded.
test.each([
  { keepsModel: true, first: "false", held: false },
  { keepsModel: false, first: "true", held: true },
])("a flag that keeps its model: $keepsModel", async ({ keepsModel, first, held }) => {
  const store = makeStore();
  store.dispatch(loadForm("eventForms.f", false));
  drawn.length = 0;
  show(store, <Control path="eventForms.f" kind="flag" component={Flag} startValue={true} keepsModel={keepsModel} />);
  // Only the first drawing tells the cases apart in time: it happens before the mount step that
  // loads the starting value.
  expect(drawn[0]).toBe(first);
  expect(store.getState().eventForms["f"]).toBe(held);
  await act(async () => document.querySelector("button")?.click());
  expect(store.getState().eventForms["f"]).toBe(!held);
});

test("a form hands over its values only when they pass", async () => {
  const store = makeStore();
  const submitted = vi.fn();
  // The submit button stands outside the form and reaches it through the form's id.
  show(
    store,
    <>
      <Form<{ name?: string }>
        id="f"
        model="eventForms"
        validators={{ named: (values) => Boolean(values.name) }}
        onSubmit={submitted}
      >
        <Control path="eventForms.name" component="input" />
      </Form>
      <button type="submit" form="f" />
    </>,
  );
  await act(async () => document.querySelector("button")?.click());
  expect(submitted).not.toHaveBeenCalled();
  // No name has been written yet, so the validator fails and the submit is recorded as failed.
  expect(store.getState().eventForms_form).toMatchObject({ valid: false, submitFailed: true });
  await act(async () => store.dispatch(changeForm("eventForms.name", "Ada")));
  // Validity follows the model's change at once, without another submit.
  expect(store.getState().eventForms_form.valid).toBe(true);
  await act(async () => document.querySelector("button")?.click());
  // The values handed over are the whole model, including firstField, which no control here is
  // bound to.
  expect(submitted).toHaveBeenCalledExactlyOnceWith({ firstField: "", name: "Ada" });
});
