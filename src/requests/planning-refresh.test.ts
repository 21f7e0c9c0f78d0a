import { expect, test, vi } from "vitest";
import { accepted, storeWithServer } from "../../tests/store-and-server";
import { refreshPlanning } from "./planning-refresh";

test("a screen's usual number of days holds only where the server sets none", async () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 10) });
  const { dispatch, sent } = storeWithServer(accepted(), accepted());
  await dispatch(refreshPlanning({}, false, 15));
  dispatch({ type: "SETTINGS_INIT", params: { settings: { planningDaysDepth: 2 } } });
  await dispatch(refreshPlanning({}, false, 15));
  expect(sent.map(({ body }) => body.endDate)).toEqual(["2024-03-20T23:59:59", "2024-03-07T23:59:59"]);
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
