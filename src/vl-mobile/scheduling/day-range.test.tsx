// @vitest-environment jsdom
import { formatDateValue } from "bv-react-utils/patterns";
import { act } from "react";
import { Provider } from "react-redux";
import { expect, test } from "vitest";
import { draw } from "../../../tests/draw";
import { storeWithServer } from "../../../tests/store-and-server";
import { TimeFrameField } from "./day-range";

/**
 * Written out here, while the field derives its list from requestForms; a form that dropped out
 * there would make the comparison in range fail.
 */
const models = ["scheduleOptimForm", "rescheduleOptimForm", "leadScheduleOptimForm"] as const;

function open(bounds: { earliestDate?: string; latestDate?: string }) {
  const { dispatch, getState, ...store } = storeWithServer();
  draw(
    <Provider store={{ dispatch, getState, ...store } as never}>
      <TimeFrameField dispatch={dispatch} demoDate="2024-03-10T14:07:00" {...bounds} />
    </Provider>,
  );
  // The inputs are looked up again on each call, start before end, so a test sees the values after
  // a step.
  const counters = () => [...document.querySelectorAll<HTMLInputElement>(".day-range-end > label > input")];
  const range = () => {
    const texts = models.map((model) =>
      [getState()[model].startDate, getState()[model].endDate].map((date) => formatDateValue(date, "%MM-%dd")),
    );
    // The three forms must agree before the first one's dates are returned on behalf of all.
    expect(texts).toEqual([texts[0], texts[0], texts[0]]);
    return [...texts[0], ...counters().map(({ value }) => Number(value))];
  };
  return { counters, range };
}

// Today is 10 March, so the usual range runs from the 11th to the 26th, 1 and 16 days away. An
// earliest date of the 9th is before the usual start and changes nothing; the 15th moves the start
// to day 5.
test.each([
  { bounds: {}, range: ["03-11", "03-26", 1, 16] },
  {
    bounds: { earliestDate: "2024-03-09T08:00:00", latestDate: "2024-03-20T08:00:00" },
    range: ["03-11", "03-20", 1, 10],
  },
  {
    bounds: { earliestDate: "2024-03-15T08:00:00", latestDate: "2024-03-20T08:00:00" },
    range: ["03-15", "03-20", 5, 10],
  },
])("the range at first, within $bounds, is that of all forms", ({ bounds, range }) =>
  expect(open(bounds).range()).toEqual(range),
);

test("a step moves a date and its number, within the days that an appointment has", async () => {
  const field = open({ earliestDate: "2024-03-19T08:00:00", latestDate: "2024-03-20T08:00:00" });
  await act(async () => field.counters()[0].click());
  const steps = () => [...document.querySelectorAll<HTMLButtonElement>(".day-step")];
  // The buttons stand as start down, start up, end down, end up. The range opens at days 9 and 10,
  // its outer limits, so the start cannot go lower nor the end higher.
  expect(steps().map(({ disabled }) => disabled)).toEqual([true, false, false, true]);
  await act(async () => steps()[1].click());
  expect(field.range()).toEqual(["03-20", "03-20", 10, 10]);
  expect(steps()[1].disabled).toBe(true);
});
