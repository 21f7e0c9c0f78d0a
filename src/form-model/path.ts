/** The keys that lead from the state to a value; the first names the model. */
export type Path = readonly string[];

type Level = Record<string, unknown>;

const isLevel = (value: unknown): value is Level =>
  typeof value === "object" && value !== null && !Array.isArray(value) && !(value instanceof Date);

/** A path as text, where a key in brackets is one literal key whatever it holds: "eventForms.[0-A.7].comment". */
export function toPath(path: string | Path): Path {
  if (typeof path !== "string") return path;
  return Array.from(path.matchAll(/\[((?:[^\]]|\](?!\.|$))*)\]|[^.]+/g), (match) => match[1] ?? match[0]);
}

export function pathText([model, ...keys]: Path): string {
  return [model, ...keys.map((key) => (/[.[\]]/.test(key) ? `[${key}]` : key))].join(".");
}

export function valueAt(root: unknown, keys: Path): unknown {
  let value = root;
  for (const key of keys) {
    if (!isLevel(value) || !Object.hasOwn(value, key)) return undefined;
    value = value[key];
  }
  return value;
}

/** The same record with one value replaced; missing levels become plain records, whatever their keys look like. */
export function withValueAt(root: unknown, [key, ...rest]: Path, value: unknown): unknown {
  if (key === undefined) return value;
  const level = isLevel(root) ? root : {};
  // A computed key of a literal is an own key even when it is called "__proto__".
  return { ...level, [key]: withValueAt(Object.hasOwn(level, key) ? level[key] : undefined, rest, value) };
}

export function sameValue(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (a instanceof Date || b instanceof Date)
    return a instanceof Date && b instanceof Date && Object.is(a.getTime(), b.getTime());
  if (Array.isArray(a) || Array.isArray(b))
    return Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((item, i) => sameValue(item, b[i]));
  if (!isLevel(a) || !isLevel(b)) return false;
  const keys = Object.keys(a);
  return (
    keys.length === Object.keys(b).length && keys.every((key) => Object.hasOwn(b, key) && sameValue(a[key], b[key]))
  );
}
