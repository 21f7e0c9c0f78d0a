// @vitest-environment jsdom
import { act } from "react";
import { expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import { CheckboxRadioLead } from "./lead-filter";

const entries = (...ids: string[]) => ids.map((id) => ({ id, name: `name ${id}` }));

test("the leads' filter reports everything, or the one choice of each group, when it is confirmed", () => {
  // Stands in for the component that owns the popup: its handle appears here as `filter`, and the
  // test opens the popup through it.
  const owner: { filter?: { open(): void } } = {};
  const onValidate = vi.fn();
  const lists = { listTypes: entries("1", "2"), listKinds: [], listSectors: entries("3", "4") };
  draw(<CheckboxRadioLead component={owner} {...lists} onValidate={onValidate} />);

  const choose = (...values: string[]) => {
    act(() => owner.filter?.open());
    // Each click has an `act` of its own, so its state is rendered before the next one. The
    // selector takes the first match, hence "all" means the types, which are drawn first.
    for (const value of values) act(() => document.querySelector<HTMLElement>(`input[value="${value}"]`)?.click());
    act(() => document.querySelector<HTMLElement>(".popup-text-buttons button")?.click());
    return onValidate.mock.lastCall;
  };
  expect(choose()).toEqual([["1", "2"], [], ["3", "4"]]);
  expect(choose("2", "3")).toEqual(["2", [], ["3"]]);
  // Continues from the previous confirmation: the types return to "all", while sector "3" is still
  // chosen.
  expect(choose("all")).toEqual([["1", "2"], [], ["3"]]);
});
