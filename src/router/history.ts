import { type RouteLocation, type RouteState, readAddress, resolvePath, writeAddress } from "./location";

const states = new Map<number, RouteState>();
const listeners = new Set<() => void>();
let lastKey = 0;
let location: RouteLocation | undefined;

function read(): RouteLocation {
  const key = (window.history.state as { key?: number } | null)?.key;
  const state = key === undefined ? undefined : states.get(key);
  return { ...readAddress(window.location.href), state, since: state?.since ?? key ?? Date.now() };
}

function moved() {
  location = read();
  for (const listener of [...listeners]) listener();
}

export function currentLocation(): RouteLocation {
  if (!location) {
    // The first route is written out too: the address always tells where the worker is.
    if (!window.location.href.includes("#")) window.history.replaceState(null, "", "#/");
    window.addEventListener("popstate", moved);
    location = read();
  }
  return location;
}

export function onLocationChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

/** Moves to a path, in a new entry of the history or in place of the present one. */
export function navigate(path: string, { state, replace = false }: { state?: RouteState; replace?: boolean } = {}) {
  const { pathname } = currentLocation();
  const target = resolvePath(path, pathname);
  // As browsers do: two taps on a link would otherwise take two steps back.
  const stays = replace || target === pathname;
  // Keys count on from the clock, so that an entry of an earlier load finds no state of this one.
  lastKey = Math.max(lastKey + 1, Date.now());
  if (state) states.set(lastKey, state);
  window.history[stays ? "replaceState" : "pushState"]({ key: lastKey }, "", writeAddress(target));
  moved();
}

export function goBack() {
  window.history.back();
}

/** Goes back from a path, unless the worker has left it already. */
export function goBackFrom(path: string) {
  if (currentLocation().pathname === path) goBack();
}
