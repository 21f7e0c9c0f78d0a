const LOCAL_TEXT =
  /^(\d{4})[-/](0?[1-9]|1[0-2])[-/](0?[1-9]|[12]\d|3[01])(?:[T ]([01]?\d|2[0-4]):([0-5]?\d)(?::([0-5]?\d)(?:\.\d+)?)?)?$/;
const ABSOLUTE_TEXT = /^\d{4}-\d\d-\d\dT\d\d:\d\d.*(?:Z|[+-]\d\d:?\d\d)$/;

function readText(text: string): Date | undefined {
  const fields = LOCAL_TEXT.exec(text);
  if (fields) {
    const [year, month, day, hours = 0, minutes = 0, seconds = 0] = fields.slice(1).map((field) => Number(field ?? 0));
    return new Date(year, month - 1, day, hours, minutes, seconds);
  }
  return ABSOLUTE_TEXT.test(text) ? new Date(text) : undefined;
}

/** Whether it is a date, and not the one of a text that could not be read. */
export const isDate = (value: unknown): value is Date => value instanceof Date && !Number.isNaN(value.getTime());

/**
 * Reads a date in any form that records and the server's replies hold: a date, milliseconds, a local text
 * ("2024/03/05 14:07:09", "2024-03-05T14:07:09") or a text with its zone ("2024-03-05T13:07:09Z").
 */
export function readDateValue(value: unknown): Date | undefined {
  let date: Date | undefined;
  if (value instanceof Date) date = value;
  else if (typeof value === "number") date = new Date(value);
  else if (typeof value === "string") date = readText(value.trim());
  return isDate(date) ? date : undefined;
}

/** A date in any of these forms in milliseconds, to compare and to reckon with; not a number when there is none. */
export const momentOf = (value: unknown): number => Number(readDateValue(value));
