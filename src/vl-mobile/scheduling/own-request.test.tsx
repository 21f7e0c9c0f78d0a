// @vitest-environment jsdom
import { loadForm } from "form-model/form-actions";
import { act } from "react";
import { Provider } from "react-redux";
import { navigate } from "router/history";
import { Router } from "router/router";
import { afterEach, expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import { accepted, entry, refused, storeWithServer } from "../../../tests/store-and-server";
import type { Site } from "../store/site-types";
import { fetchAskEvent, fetchResultSuccess } from "./scheduling-appt-actions";
import { ManualSchedulingView, OptimReSchedulingView, OptimSchedulingView } from "./scheduling-appt-view";

// Globals replaced during a test are put back, so that no test meets those of the one before.
afterEach(() => vi.unstubAllGlobals());

const site = { eventId: "A-1", customerId: "C-1", customerName: "Mill" } as Site;

/** A form whose task type the catalogue no longer holds, so that the form itself sends the request. */
function open(model: string, Screen: typeof ManualSchedulingView, ...replies: object[]) {
  const store = storeWithServer(...replies);
  store.dispatch(loadForm([model, "typeAppt"], [{ id: "7", text: "Repair" }]) as never);
  store.dispatch(loadForm([model, "priority"], "25") as never);
  // A known starting address lets a test tell whether an answer has moved the worker on.
  act(() => navigate("/asking"));
  // Called without a site, this redraws the screen as if the store no longer held one, with the
  // same store and form values.
  const show = (shown?: Site) =>
    draw(
      <Provider store={store as never}>
        <Router>{() => <Screen site={shown} />}</Router>
      </Provider>,
    );
  show(site);
  // Without a submit button the tap does nothing instead of throwing, which the test of a missing
  // site depends on.
  const tap = () => document.querySelector<HTMLElement>("button[form]")?.click();
  // Waits for the work that the tap sets off, whereas a bare tap returns at once and leaves room
  // to act before the answer.
  const submit = () => act(async () => tap());
  return { ...store, show, tap, submit, sees: (text: string) => document.body.textContent?.includes(text) };
}

test("an old answer moves nobody on, and a new one leads to its proposals", async () => {
  const solution = { optimizationSolutionId: 1, startDateTime: "", endDateTime: "", cost: 1 };
  const reply = {
    optimizationResult: { optimizationId: "O", optimizationSolutions: { optimizationSolution: [solution] } },
  };
  // The first reply holds no solutions and must show a failure; the second holds one and must lead
  // to the results.
  const form = open("scheduleOptimForm", OptimSchedulingView, accepted({ optimizationResult: {} }), accepted(reply));
  // This result belongs to no request of the open screen, so the address has to stay as it was.
  act(() => void form.dispatch(fetchResultSuccess("old", "", [solution], [])));
  expect(location.hash).toBe("#/asking");
  await form.submit();
  // The solution of the old answer must be gone too, or it could pass for a proposal of this
  // request.
  expect(form.getState().tasks).toMatchObject({ successResult: false, solutions: [] });
  expect(form.sees("site.askNewApptFail")).toBe(true);
  await form.submit();
  expect(location.hash).toBe("#/OptimizedMissionResult/site");
});

test("while a lost session is opened again a second tap sends nothing, and a second loss is a failure", async () => {
  const form = open("scheduleManualForm", ManualSchedulingView, refused(10), refused(10));
  act(() => form.tap());
  // This tap comes before any answer to the first one has been handled.
  act(() => form.tap());
  await vi.waitFor(async () => {
    await act(async () => {});
    expect(form.sees("site.askNewApptFail")).toBe(true);
  });
  // One request and its single repeat make two; a second tap that got through would add more.
  expect(form.sent).toHaveLength(2);
});

test("an appointment that is planned after the worker has gone back leaves only what was filled in since", async () => {
  const form = open("scheduleManualForm", ManualSchedulingView, accepted(), accepted({ events: [] }));
  act(() => form.dispatch(loadForm("scheduleManualForm.description", "Third door") as never));
  act(() => form.tap());
  // The screen is taken down while the request is still under way, so the rest must work without
  // it.
  draw(null);
  // Typed after sending, so clearing the sent values must spare this text, although it is in the
  // same field as the one that was sent.
  form.dispatch(loadForm("scheduleManualForm.description", "Fourth door") as never);
  // The planning being fetched again shows that the accepted appointment was dealt with to the
  // end.
  await vi.waitFor(() => expect(form.sent.map(({ operation }) => operation)).toContain("getEvents.json"));
  expect(form.getState().scheduleManualForm).toMatchObject({ typeAppt: null, description: "Fourth door" });
});

test("nobody is asked for when the site has left the planning", async () => {
  const form = open("scheduleManualForm", ManualSchedulingView);
  form.show();
  await form.submit();
  // Both checks are needed: nothing was sent, and the form itself is gone rather than merely
  // silent.
  expect(form.sent).toEqual([]);
  expect(document.querySelector("form")).toBeNull();
});

const moved = entry("A-1", { taskTypes: { taskType: [] } });
/**
 * Ignores the site that open passes in and supplies its own event, so the same helper can draw
 * this screen.
 */
const Moved = () => <OptimReSchedulingView eventId="A-1" event={moved} />;

// Two different refusals and an accepted answer without any solution each have their own message.
test.each([
  { reply: refused(0), text: "error.textUpdate" },
  { reply: refused(12), text: "site.askNewApptFail" },
  { reply: accepted({ optimizationResult: { optimizationSolutions: {} } }), text: "home.labelAddEventFail" },
])("moving an appointment fails with $text", async ({ reply, text }) => {
  const form = open("rescheduleOptimForm", Moved, reply);
  await form.submit();
  expect(form.sees(text)).toBe(true);
});

// The same failure is worded differently by the two screens, so each is checked with its own text.
test.each([
  { model: "scheduleManualForm", Screen: ManualSchedulingView, text: "error.sessionNotFound" },
  { model: "rescheduleOptimForm", Screen: Moved, text: "site.askNewApptFail" },
])("a session that cannot be opened again is told in $model", async ({ model, Screen, text }) => {
  // The replies are used in order. The request dispatched below takes the first two, a refusal and
  // its successful repeat, which leaves the last refusal for the form, when no further session can
  // be opened.
  const form = open(model, Screen, refused(10), accepted(), refused(10));
  // The server opens one session more, for this request.
  await act(() => form.dispatch(fetchAskEvent("", "", "{}", "{}")));
  await form.submit();
  expect(form.sees(text)).toBe(true);
});
