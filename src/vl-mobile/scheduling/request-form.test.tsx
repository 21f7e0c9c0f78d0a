// @vitest-environment jsdom
import { Provider } from "react-redux";
import { afterEach, expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import { entry, storeWithServer } from "../../../tests/store-and-server";
import { RequestForm } from "./request-form";
import { type RequestKind, requestForms } from "./request-forms";
import { timeWindow } from "./request-rules";
import { ReduxAskUnavView } from "./scheduling-unav-view";
import { unavailabilityWindow } from "./unavailability-request";

// Undoes the fixed clock and the time zone, which would otherwise carry over into the next case.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

/**
 * `bounds` sets the earliest start and latest end of the planned appointment.
 */
const appointment = (kind: RequestKind, bounds = {}) => ({
  form: <RequestForm kind={kind} placing="byHand" event={entry("A", bounds)} onSubmit={() => {}} />,
  model: requestForms[kind].byHand.model,
});
/**
 * `as const` keeps the model name a literal type, which the comparison in the test relies on to
 * tell the two kinds of form apart.
 */
const absence = { form: <ReduxAskUnavView type="ask" />, model: "newUnavForm" } as const;

// Summer time begins on 28 March, when 03:00 follows 01:59.
test.each([
  { now: "28T23:40", ...appointment("site"), window: ["29T23:40", "30T00:40"] },
  { now: "28T23:40", ...appointment("lead"), window: ["29T23:40", "30T00:40"] },
  { now: "28T23:40", ...absence, window: ["28T23:40", "29T00:40"] },
  { now: "28T01:40", ...appointment("site"), window: ["29T01:40", "29T02:40"] },
  { now: "28T01:40", ...appointment("lead"), window: ["29T01:40", "29T02:40"] },
  {
    now: "28T09:00",
    ...appointment("rePlan", { dateMinStart: "2027-03-30T15:20:00" }),
    window: ["30T15:20", "30T16:20"],
  },
  {
    now: "28T15:00",
    ...appointment("rePlan", { dateMaxEnd: "2027-03-29T12:00:00" }),
    window: ["29T00:00", "29T12:00"],
  },
])("at $now the $model proposes $window", ({ now, form, model, window }) => {
  // The zone comes first because the next line reads its date string as local time. Only `Date` is
  // faked; timers keep running.
  vi.stubEnv("TZ", "Europe/Paris");
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(`2027-03-${now}`) });
  const store = storeWithServer();
  draw(<Provider store={store as never}>{form}</Provider>);
  const state = store.getState();
  const { start, end } = model === "newUnavForm" ? unavailabilityWindow(state[model]) : timeWindow(state[model]);
  // Nothing is clicked: drawing alone fills the model. From 01:40 on the 28th, adding 24 hours
  // would give 02:40, whereas the next calendar day keeps 01:40.
  expect([start, end]).toEqual(window.map((moment) => `2027-03-${moment}:00`));
});
