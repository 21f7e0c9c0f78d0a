// @vitest-environment jsdom
import { act } from "react";
import { Provider } from "react-redux";
import { Router } from "router/router";
import { afterEach, expect, test, vi } from "vitest";
import { draw } from "../../../tests/draw";
import { accepted, storeWithServer } from "../../../tests/store-and-server";
import { initHours } from "./hours-actions";
import { ReduxHoursDetailsView } from "./hours-view";

// Undoes the global stubs after each test, so that none reaches the next one.
afterEach(() => vi.unstubAllGlobals());

const day = (startDate: string) => ({
  ...{ startDate, endDate: startDate, isWorked: true, nightsAwayAllowed: false, isLunchLocated: false },
  lunchDuration: 60,
});

test("an open day stays the same when a download gives its id to another", async () => {
  const { sent, ...store } = storeWithServer(accepted());
  // Ids follow the place in the list, so workday_1, the id on screen, is 6 March here.
  store.dispatch(initHours([day("2024-03-05T00:00:00"), day("2024-03-06T00:00:00")]));
  draw(
    <Provider store={store as never}>
      <Router>{() => <ReduxHoursDetailsView eventId="workday_1" />}</Router>
    </Provider>,
  );
  // The new list starts a day later: workday_1 now stands for 7 March.
  act(() => void store.dispatch(initHours([day("2024-03-06T00:00:00"), day("2024-03-07T00:00:00")])));
  await act(async () => document.getElementById("delete-workingDay")?.click());
  // The request must name 6 March, the day that was opened; reading the day from the props again
  // would send 7 March.
  expect(sent).toMatchObject([{ operation: "reinitWorkDay.json", body: { startDate: "2024-03-06T00:00:00" } }]);
});
