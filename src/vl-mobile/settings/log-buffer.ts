/*
 * Keeps a bounded text log in memory. Each added value is printed, stamped with the time and
 * appended to one string, which is then cut to its newest lines, so even the session header is
 * dropped in a long run. Reading adds a footer to a copy and leaves the stored text as it was.
 */
import { formatDate, twoDigits } from "bv-react-utils/patterns";

/** The text ends with a newline, so one line fewer remains. */
const mostParts = 2500;
const deepest = 25;

function duration(milliseconds: number): string {
  const seconds = Math.floor(milliseconds / 1000);
  // Hours wrap at 100, which keeps them to two digits: 3723 seconds give 1, 2 and 3.
  const parts = [Math.floor(seconds / 3600) % 100, Math.floor(seconds / 60) % 60, seconds % 60];
  return parts.map(twoDigits).join(":");
}

function printed(value: unknown, depth = 0): string {
  if (typeof value === "string") return depth > 0 || value === "" ? `"${value}"` : value;
  if (typeof value !== "object" || value === null || value instanceof Date || value instanceof Error)
    return String(value);
  // Ends the recursion for records that contain themselves; plain values at this depth are still
  // printed.
  if (depth >= deepest) return "... (max-depth reached)";
  if (Array.isArray(value)) return `[${value.map((element) => printed(element, depth + 1)).join(", ")}]`;
  const indent = "\t".repeat(depth);
  const lines = Object.entries(value).map(([name, part]) => `${indent}\t${name}: ${printed(part, depth + 1)}`);
  return ["{", ...(lines.length ? [lines.join(",\n")] : []), `${indent}}`].join("\n");
}

/** The in-app log of one run. */
export class LogBuffer {
  private readonly start = new Date();
  private text = `---- Session started: ${this.start} ----\n\n`;

  add(value: unknown) {
    // Only a bare null or undefined is skipped; inside a record they are printed as words.
    if (value === undefined || value === null) return;
    const text = `${this.text}${formatDate(new Date(), "[%yyyy-%MM-%d %H:%mm:%ss]: ")}${printed(value)}\n`;
    this.text = text.split("\n").slice(-mostParts).join("\n");
  }

  clear() {
    // The start time stays, so the duration still counts from the creation of the buffer.
    this.text = `---- Log cleared: ${new Date()} ----\n`;
  }

  /** The text as it is shown and sent. */
  retrieve(): string {
    const now = new Date();
    const length = duration(now.getTime() - this.start.getTime());
    return `${this.text}\n---- Log retrieved: ${now} ----\n---- Session duration: ${length} ----\n`;
  }
}
