/*
 * Checks how detail rows get their ids, how the rows of a step are judged, how status tasks become
 * steps, and how lists of choices are completed. The helpers row and column build the smallest
 * records the functions accept. Cells belong to columns by place, so the values given to row must
 * follow the order of the fields in the same test. The first test fakes the clock, and the hook
 * below gives the real one back after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { DetailRow, EventRecord } from "../../store/event-types";
import type { DetailColumn } from "../../store/settings-types";
import { newRowId, validateItems } from "./detail-rows";
import { toOptions } from "./report-values";
import { findNeededStep, getTaskSteps } from "./status-tasks";

afterEach(() => void vi.useRealTimers());

const row = (id: string, ...values: unknown[]): DetailRow => ({ id, values });
const column = (name: string, access = ""): DetailColumn => ({ name, label: name, datatype: "filler", access });
test("rows added within a second have ids of their own", () => {
  // The clock stands at 9:07:59, which gives the digits 9759. The next ids are counted up from
  // there, so 9760 is a plain number and no longer a time of day.
  vi.useFakeTimers({ now: new Date(2024, 2, 5, 9, 7, 59) });
  const rows: DetailRow[] = [];
  // The id is worked out before the push, so each call sees the rows added so far and has to step
  // past their ids.
  for (let count = 0; count < 3; count++) rows.push(row(newRowId("0-A", rows)));
  expect(rows.map(({ id }) => id)).toEqual([
    "0-A_Detail_05032024_9759",
    "0-A_Detail_05032024_9760",
    "0-A_Detail_05032024_9761",
  ]);
});

test("a step is judged by its rows that were shown and are still there", () => {
  const fields = [column("text", "mandatory"), column("realised")];
  // Only "done" and "open" can be judged: "never shown" has no entry in the values, and "deleted"
  // is left out although it has one. The entry "lost" belongs to no row and must not count.
  const items = [row("done"), row("open"), row("never shown"), { ...row("deleted"), deleteAction: true }];
  const filled = { text: "x", realised: true };
  const judge = (open: Record<string, unknown>) => {
    const { validatedItems, ...verdict } = validateItems(fields, items, { done: filled, open, deleted: {}, lost: {} });
    return [...Object.values(verdict), validatedItems.length];
  };
  // Both rows have their text, but one of the two is realised, hence not validated, fields filled,
  // and one validated row.
  expect(judge({ text: "x", realised: false })).toEqual([false, true, 1]);
  expect(judge({ text: "", realised: true })).toEqual([true, false, 2]);
  expect(judge(filled)).toEqual([true, true, 2]);
});

test("status tasks are grouped by step, and only those of the next change can be written", () => {
  const fields = [column("realised", "mandatory"), column("status"), column("text")];
  // Row b has no status and ends up in no step, while a and d share step 6 although they are not
  // neighbours. The status cell is taken out of the rows, but newValues keeps it in its place, so
  // that a new row belongs to the step.
  const items = [row("a", "", "6", "A"), row("b", "", "", "B"), row("c", "", "3", "C"), row("d", "", "6", "D")];
  const data = { detailSet: [{ kind: "statusTasks", items }] };
  const event: EventRecord = { id: "A", type: "MISSION", start: "", end: "", status: "STARTED", data };
  const steps = getTaskSteps({ event, settings: { detailSetFields: [{ kind: "statusTasks", fields }] } as never });
  expect(steps.map(({ id, fields: [{ access }], items, newValues }) => [id, access, items, newValues])).toEqual([
    ["3", "readonly", [row("c", "", "C")], ["", "3", ""]],
    ["6", "mandatory", [row("a", "", "A"), row("d", "", "D")], ["", "6", ""]],
  ]);
});

test("a worker who cannot accept does the tasks of the start at once", () => {
  const rights = { canAcceptMissions: false, canRejectMissions: false };
  const definition = { kind: "statusTasks", fields: [column("status"), column("realised")] };
  const data = { detailSet: [{ kind: "statusTasks", items: [row("a", "3", ""), row("b", "5", "")] }] };
  const event: EventRecord = { id: "A", type: "MISSION", start: "", end: "", status: "FIXED", data };
  const props = { event, settings: { ...rights, detailSetFields: [definition] } as never };
  // Status 3 would come first, but without the right to accept or reject, the step needed from
  // FIXED is 5, and its field stays writable.
  expect(findNeededStep(getTaskSteps(props), props)).toMatchObject({ id: "5", fields: [{ access: "" }] });
});

test("every list can be left empty, and keeps an empty choice of its own", () => {
  const own = { value: "", labelId: "task.chooseSupply" };
  expect(toOptions({ value: ["a"] }).map(({ value }) => value)).toEqual(["a", ""]);
  expect(toOptions({ value: [{ value: "a" }, own] })).toEqual([{ value: "a" }, own]);
});
