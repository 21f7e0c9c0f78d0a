import { sameValue } from "form-model/path";
import type { EventRecord } from "../../store/event-types";

/** A record before and after a change of its status. */
export interface StatusChange {
  before: EventRecord;
  after: EventRecord;
}

/** Gives back the fields that differ between two states; all others stay as they are now. */
function putBack<Part extends object>(now: Part, before: Part, after: Part, fields: readonly (keyof Part)[]): Part {
  const changed = fields.filter((field) => !sameValue(before[field], after[field]));
  return { ...now, ...Object.fromEntries(changed.map((field) => [field, before[field]])) };
}

/** The record without a change that the server refused, but with all that was entered since. */
export function takeBack(now: EventRecord, { before, after }: StatusChange): EventRecord {
  // A planning, or an earlier change that waits, has set it right already.
  if (now.status !== after.status) return now;
  const [current = {}, earlier = {}, later = {}] = [now, before, after].map(({ achievement }) => achievement);
  const fields = ["startAchievedDate", "endAchievedDate", "startPosition", "endPosition", "reason"] as const;
  const isCommented = current.comment !== later.comment;
  return {
    ...putBack(now, before, after, ["status", "colorStatus", "lastChange", "noSignatory"]),
    achievement: putBack(current, earlier, later, isCommented ? fields : [...fields, "comment"]),
  };
}
