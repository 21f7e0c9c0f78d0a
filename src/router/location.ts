/** What a link hands to the screen it opens; kept in memory, so a reload forgets it. */
export interface RouteState {
  canStartEvent?: boolean;
  backToPath?: string;
  navigateFrom?: string;
  prevPath?: string;
  /** How the appointment that the worker is asking for is to be placed. */
  placing?: "byHand" | "optimised";
  /** When the path was named, if earlier than by this link. */
  since?: number;
}

export interface RouteLocation {
  pathname: string;
  /** The part after a second "#" of the address, with it; empty when there is none. */
  hash: string;
  state?: RouteState;
  /** When the path was named, in milliseconds: the record that it names may have another key by now. */
  since?: number;
}

/** Scanned codes and ids stand in paths and may hold anything, a lone "%" included. */
function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

export function readAddress(address: string): RouteLocation {
  const start = address.indexOf("#");
  const fragment = start < 0 ? "" : address.slice(start + 1);
  const end = fragment.indexOf("#");
  const path = end < 0 ? fragment : fragment.slice(0, end);
  return {
    pathname: (path.startsWith("/") ? path : `/${path}`).split("/").map(decode).join("/"),
    hash: end < 0 ? "" : decode(fragment.slice(end)),
  };
}

/** The page's fragment for a path. The text is a path and nothing else: "?", "#" and "%" are letters of it. */
export const writeAddress = (pathname: string) => `#${pathname.split("/").map(encodeURIComponent).join("/")}`;

/** Resolves a link's path against the route it stands on, as URLs do. */
export function resolvePath(path: string, from: string): string {
  if (path.startsWith("/")) return path;
  const parts = from.split("/").slice(0, -1);
  for (const part of path.split("/")) {
    if (part === "..") {
      if (parts.length > 1) parts.pop();
    } else if (part !== ".") parts.push(part);
  }
  return parts.join("/") || "/";
}

export type RouteParams = Readonly<Record<string, string | undefined>>;

/** The values of a pattern's parameters, or nothing when the whole path does not match it. */
export function matchPath(pattern: string, pathname: string): RouteParams | undefined {
  const names = pattern.split("/").slice(1);
  const parts = pathname.split("/").slice(1);
  const params: Record<string, string | undefined> = {};
  for (const [index, name] of names.entries()) {
    if (name.endsWith("*")) {
      params[name.slice(1, -1)] = parts.slice(index).join("/") || undefined;
      return params;
    }
    const part = parts[index];
    if (name.startsWith(":") ? !part : part !== name) return undefined;
    if (name.startsWith(":")) params[name.slice(1)] = part;
  }
  return parts.length === names.length ? params : undefined;
}
