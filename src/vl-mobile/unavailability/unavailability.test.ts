/*
 * Runs the download thunk on a store with a prepared server reply, then checks the stored types,
 * the number of requests and the log.
 */
import { afterEach, expect, test, vi } from "vitest";
import { refused, storeWithServer } from "../../../tests/store-and-server";
import { fetchGetUnavailabilityTypes, getUnavTypes } from "./unavailability-actions";

afterEach(() => vi.unstubAllGlobals());

const known = { id: 1, name: "Holiday" };

test.each([
  {
    name: "a success without a list",
    reply: { result: { success: true, detail: "0 types" } },
    types: [],
    line: "[info] 0 types",
  },
  { name: "a lost session", reply: refused(10), line: "[error] Connection to getUnavailabilityTypes failed!" },
  { name: "no network", reply: new TypeError("no net"), line: " [error] no net" },
])("the unavailability types after $name", async ({ reply, types = [known], line }) => {
  // The list is filled first, so that an emptied list differs from an untouched one: the success
  // expects [], both failures expect Holiday to remain.
  const { dispatch, getState, sent } = storeWithServer(reply);
  dispatch(getUnavTypes([known]));
  await dispatch(fetchGetUnavailabilityTypes("http://x/", "s1"));
  expect(getState().unavailabilities).toEqual({ types });
  expect(sent).toHaveLength(1);
  expect(getState().settings.getlog).toContain(line);
});
