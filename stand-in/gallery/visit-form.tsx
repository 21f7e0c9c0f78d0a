/*
 * Keeps a single store for the module, so every VisitForm on the page works on the same visit
 * values.
 */
import { formModel, formState } from "form-model/form-reducers";
import type { ReactNode } from "react";
import { connect, Provider } from "react-redux";
import { applyMiddleware, combineReducers, createStore } from "redux";
import { thunk } from "redux-thunk";

const store = createStore(
  combineReducers({ visit: formModel("visit", {}), visit_form: formState("visit") }),
  undefined,
  applyMiddleware(thunk as never),
);

/** Has a form model "visit" for the fields that it holds. */
export const VisitForm = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;

/**
 * Must be rendered inside VisitForm, because connect takes the store from the Provider. Fields
 * that are undefined do not appear in the JSON.
 */
export const VisitValues = connect((state: { visit: object }) => ({ values: state.visit }))(
  ({ values }: { values: object }) => <output id="values">{JSON.stringify(values)}</output>,
);
