import { type Appointment, mission } from "../../stand-in/sample-day";

/** A planning of so many appointments from today on, to measure with: 16 a day, half an hour each. */
export function bigDay(count: number): Appointment[] {
  const time = (half: number) => `${String(8 + Math.floor(half / 2)).padStart(2, "0")}:${half % 2 ? "30" : "00"}`;
  return Array.from({ length: count }, (_, index) => {
    const half = index % 16;
    return mission(`L-${index}`, index, [Math.floor(index / 16), time(half), time(half + 1)], "FIXED");
  });
}
