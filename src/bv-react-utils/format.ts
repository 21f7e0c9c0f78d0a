/*
 * Fills the value blocks of message texts and passes on the date, time and number functions of the
 * patterns module. A message is split once into texts and parameter lists, which are cached; each
 * call then looks up the paths in its values and runs the named format. The choice format calls
 * back into formatMessage, so a chosen text may hold blocks of its own.
 */
import {
  DEFAULT_FORMATS,
  formatDate,
  formatDuration,
  formatNumber,
  formatTime,
  lookUp,
  type StringTable,
} from "./patterns";

export {
  formatDate,
  formatDateValue,
  formatDuration,
  formatNumber,
  formatTime,
  isTimeString,
  parseNumberFormatString,
  parseTime,
  readDate,
  readDate as parseDate,
  type StringTable,
} from "./patterns";

/** What the value blocks of a message ("{infoRefresh.time}") are filled from. */
export type MessageValues = Readonly<Record<string, unknown>>;

/** The value at a dotted path; a last segment that begins with a digit is an index. */
export function getDeepProperty(record: unknown, path: string): unknown {
  if (!record) return undefined;
  const dot = path.indexOf(".");
  const segment = dot < 0 ? path : path.slice(0, dot);
  const key = dot < 0 && /^\d/.test(segment) ? Number.parseInt(segment, 10) : segment;
  // Own properties only, so a path such as "constructor" finds nothing.
  const value = Object.hasOwn(record, key) ? (record as Record<string | number, unknown>)[key] : undefined;
  return dot < 0 ? value : getDeepProperty(value, path.slice(dot + 1));
}

/** Replaces "{path}" and "${path}", without formats. */
export const substitute = (text: string, values: MessageValues): string =>
  text.replace(/\$?\{([^}]+)\}/g, (_block, path: string) => String(getDeepProperty(values, path) || ""));

/** A stretch of text, or the parameters of a value block: path, format, argument. */
type Block = string | string[];

/**
 * Keyed by the message alone, since values and table come in only when it is filled. The cached
 * blocks are shared by later calls and must not be changed.
 */
const MESSAGE_CACHE = new Map<string, Block[]>();

function parseMessage(message: string): Block[] {
  const blocks: Block[] = [];
  let depth = 0;
  let textStart = 0;
  let parameterStart = 0;
  let parameters: string[] = [];
  for (let i = 0; i < message.length; i++) {
    const character = message[i];
    // A backslash makes the brace plain text, and stays in the text itself.
    const escaped = message[i - 1] === "\\";
    if (character === "{" && !escaped) {
      if (depth === 0) {
        blocks.push(message.slice(textStart, i));
        textStart = parameterStart = i + 1;
        parameters = [];
      }
      // Inner braces only deepen the count, so the "{n}" inside a choice stays part of its
      // argument.
      depth++;
    } else if (character === "}" && !escaped) {
      depth--;
      if (depth === 0) {
        parameters.push(message.slice(parameterStart, i));
        blocks.push(parameters);
        textStart = i + 1;
      }
    } else if (character === "," && depth === 1) {
      parameters.push(message.slice(parameterStart, i));
      parameterStart = i + 1;
    }
  }
  // Also takes up a block that was never closed: "Hello {name" ends as "Hello name".
  blocks.push(message.slice(textStart));
  return blocks;
}

type Formatter = (value: unknown, argument: string, table: StringTable | undefined, values: MessageValues) => unknown;

/** Picks a text by a number: "0#no item|1#one item|1<{n} items". */
const formatChoice: Formatter = (value, argument, table, values) => {
  if (!argument) return "No format!";
  const choices = argument.split("|").flatMap((alternative) => {
    const [, limit, kind, text] = /(\d+)([#<])(.*)/.exec(alternative) ?? [];
    return kind ? { limit: Number(limit), above: kind === "<", text } : [];
  });
  // A missing value arrives as the empty text, which counts as 0 and picks the alternative for 0.
  const number = Number(value);
  const choice = choices.find(({ limit, above }, index) => {
    if (above) return number > limit;
    const next = choices[index + 1];
    // A "#" alternative reaches up to the next limit, and includes it when the next one is "<".
    // With "1#one|1<many", 1 gives "one" and 2 gives "many".
    return number >= limit && (!next || number < next.limit || (next.above && number === next.limit));
  });
  // When no alternative fits, the number itself is written.
  return choice ? formatMessage(choice.text, values, table) : value;
};

const FORMATTERS = new Map<string, Formatter>([
  ["date", (value, pattern, table) => formatDate(value as Date, pattern || DEFAULT_FORMATS.date, table)],
  ["time", (value, pattern, table) => formatTime(value as Date, pattern || DEFAULT_FORMATS.time, table)],
  [
    "number",
    (value, pattern, table) =>
      formatNumber(value as number, pattern || DEFAULT_FORMATS.number, lookUp(table, "locale") || undefined),
  ],
  ["duration", (value, pattern, table) => formatDuration(value as number, pattern || DEFAULT_FORMATS.duration, table)],
  ["choice", formatChoice],
]);

/** Fills the value blocks of a text: "{n}", or with a format "{start,date,%dd/%MM}". */
export function formatMessage(message: string, values: MessageValues, table?: StringTable): string {
  let blocks = MESSAGE_CACHE.get(message);
  if (!blocks) {
    blocks = parseMessage(message);
    MESSAGE_CACHE.set(message, blocks);
  }
  let text = "";
  for (const block of blocks) {
    if (typeof block === "string") {
      text += block;
      continue;
    }
    // Parts after the third are ignored, so an argument ends at its first comma outside inner
    // braces.
    const [path, format = "", argument = ""] = block;
    const value = getDeepProperty(values, path) ?? "";
    // A name that is not known exactly, such as " choice" with a space, leaves the value
    // unformatted.
    const formatter = FORMATTERS.get(format);
    text += String((formatter ? formatter(value, argument, table, values) : value) ?? "");
  }
  return text;
}

export { formatMessage as substituteWithFormat };
