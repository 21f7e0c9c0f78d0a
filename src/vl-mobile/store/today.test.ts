import { afterEach, expect, test, vi } from "vitest";
import { daysInUse } from "./today";

afterEach(() => void vi.useRealTimers());

test.each([
  { at: "00:30", demoMode: false, days: ["2024-03-04", "2024-03-05"] },
  { at: "03:59", demoMode: false, days: ["2024-03-04", "2024-03-05"] },
  { at: "04:00", demoMode: false, days: ["2024-03-05"] },
  { at: "00:30", demoMode: true, days: ["2024-03-01"] },
])("at $at the planning of $days is in use", ({ at, demoMode, days }) => {
  vi.useFakeTimers({ now: new Date(`2024-03-05T${at}:00`) });
  expect(daysInUse({ demoMode, demoDate: "2024-03-01T00:30:00" })).toEqual(days);
});
