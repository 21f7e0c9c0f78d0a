/*
 * Checks that takeBack undoes a status change without losing what was done to the record
 * afterwards. Each case lays a change over the same started appointment, then any later edits, and
 * compares the outcome with the start plus what should be left.
 */
import { expect, test } from "vitest";
import { entry } from "../../../../tests/store-and-server";
import type { EventRecord } from "../../store/event-types";
import { takeBack } from "./status-change";

const started = entry("A", {
  status: "STARTED",
  achievement: { startAchievedDate: "2024/03/05 09:00:00", comment: "Ring twice" },
});

// Without left, the record must be just as it was before the change. In the third case the later
// end date goes along with the end, while the rating and the new comment stay.
test.each<{ name: string; after: Partial<EventRecord>; since?: Partial<EventRecord>; left?: Partial<EventRecord> }>([
  {
    name: "an end",
    after: {
      status: "FINISHED",
      colorStatus: "#060",
      noSignatory: true,
      lastChange: { status: "FINISHED", at: 1 },
      achievement: { ...started.achievement, endAchievedDate: "2024/03/05 10:00:00", endPosition: { lon: 1, lat: 2 } },
    },
  },
  { name: "a start taken back", after: { status: "ACCEPTED", achievement: {} } },
  {
    name: "a change after which the worker went on",
    after: { status: "FINISHED", achievement: { ...started.achievement, endAchievedDate: "2024/03/05 10:00:00" } },
    since: { clientRating: 4, achievement: { comment: "New seal", endAchievedDate: "2024/03/05 10:30:00" } },
    left: { clientRating: 4, achievement: { comment: "New seal" } },
  },
  {
    name: "a status that has been set right",
    after: { status: "FINISHED" },
    since: { status: "FIXED" },
    left: { status: "FIXED" },
  },
  {
    name: "a second send, which changed nothing",
    after: {},
    since: { achievement: { startAchievedDate: "2024/03/05 08:30:00" } },
    left: { achievement: { startAchievedDate: "2024/03/05 08:30:00" } },
  },
])("taken back: $name", ({ after, since = {}, left = started }) => {
  const changed = { ...started, ...after };
  // The spreads are shallow: an achievement in since replaces the whole one, so the third case no
  // longer has a start date.
  const taken = takeBack({ ...changed, ...since }, { before: started, after: changed });
  expect(taken).toEqual({ ...started, ...left });
});
