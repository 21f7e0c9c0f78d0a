// @vitest-environment jsdom
import { act } from "react";
import { createRoot } from "react-dom/client";
import { expect, test, vi } from "vitest";
import { CheckboxRadioLead } from "./lead-filter";

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

const entries = (...ids: string[]) => ids.map((id) => ({ id, name: `name ${id}` }));

test("the leads' filter reports everything, or the one choice of each group, when it is confirmed", () => {
  const owner: { filter?: { open(): void } } = {};
  const onValidate = vi.fn();
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  const lists = { listTypes: entries("1", "2"), listKinds: [], listSectors: entries("3", "4") };
  act(() => root.render(<CheckboxRadioLead component={owner} {...lists} onValidate={onValidate} />));

  const choose = (...values: string[]) => {
    act(() => owner.filter?.open());
    for (const value of values) act(() => document.querySelector<HTMLElement>(`input[value="${value}"]`)?.click());
    act(() => document.querySelector<HTMLElement>(".popup-text-buttons button")?.click());
    return onValidate.mock.lastCall;
  };
  expect(choose()).toEqual([["1", "2"], [], ["3", "4"]]);
  expect(choose("2", "3")).toEqual(["2", [], ["3"]]);
  expect(choose("all")).toEqual([["1", "2"], [], ["3"]]);
  act(() => root.unmount());
});
