// @vitest-environment jsdom
import { act } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { draw } from "../../tests/draw";
import { navigate } from "./history";
import { matchPath, readAddress, resolvePath, writeAddress } from "./location";
import { fadeTime, Link, Route, type RoutedProps, Router, withLocation } from "./router";

// In the first row `:tab*` finds nothing left of "/scans", so `matchPath` returns a `tab` that is
// undefined; `toEqual` takes that for `{}`. A parameter without the star needs a segment of its
// own, hence no match for "/newMessage/create".
test.each([
  ["/scans/:tab*", "/scans", {}],
  ["/scans/:tab*", "/scans/Fulfillment", { tab: "Fulfillment" }],
  ["/lead/:id*", "/lead/a/b", { id: "a/b" }],
  ["/photoPage/:type/:id*", "/photoPage/event", { type: "event" }],
  ["/newMessage/:type/:messageId", "/newMessage/create", undefined],
  ["/newMessage/:type/:messageId", "/newMessage/create/new", { type: "create", messageId: "new" }],
  ["/", "/", {}],
  ["/", "/home", undefined],
  ["/home", "/home/x", undefined],
])("%s against %s", (pattern, path, params) => expect(matchPath(pattern, path)).toEqual(params));

// `writeAddress` encodes each segment, "100%" to "100%25", so that `readAddress` can cut at "#"
// and "/" before it decodes.
test.each(["/scanDetails/100%", "/scanDetails/a#b?c=%20", "/lead/a b/c", "/x/é"])("%s survives the address", (path) =>
  expect(readAddress(`http://x/${writeAddress(path)}`)).toEqual({ pathname: path, hash: "" }),
);

test("a typed address may be malformed, or hold a second #", () => {
  // `decodeURIComponent` throws on a lone "%", and the segment then stays as it was typed.
  expect(readAddress("http://x/#/scanDetails/100%").pathname).toBe("/scanDetails/100%");
  expect(readAddress("http://x/#/eventNewPage/a#b")).toEqual({ pathname: "/eventNewPage/a", hash: "#b" });
});

// "../b" on "/x/y" first drops "y", the segment the link stands on, then "x" for the "..", which
// leaves "/b".
test.each([
  ["eventNewPage/A1", "/planning", "/eventNewPage/A1"],
  ["../b", "/x/y", "/b"],
  ["/b", "/x/y", "/b"],
])("%s on %s", (path, from, result) => expect(resolvePath(path, from)).toBe(result));

beforeEach(() => void vi.useFakeTimers());

const Screen = withLocation(({ location }: RoutedProps) => (
  <p>{`${location.pathname} ${location.state?.backToPath ?? "-"}`}</p>
));

const texts = () => Array.from(document.querySelectorAll("p"), (element) => element.textContent);

test("a leaving screen keeps its location for the time of its fade", async () => {
  // Precedes the drawing, so that the route of "/list" starts in phase "in", without a fade.
  navigate("/list");
  draw(
    <Router>
      {(location) => (
        <>
          <Route path="/list" location={location}>
            {() => (
              <>
                <Screen />
                <Link id="outer" to={{ pathname: "record/7", state: { backToPath: "/list" } }}>
                  <Link id="inner" onClick={(event) => event.preventDefault()} />
                </Link>
              </>
            )}
          </Route>
          <Route path="/record/:id*" location={location}>
            {() => <Screen />}
          </Route>
        </>
      )}
    </Router>,
  );
  // The click bubbles from the inner link to the outer one, which finds the default prevented and
  // stays.
  await act(async () => document.getElementById("inner")?.click());
  expect(texts()).toEqual(["/list -"]);
  await act(async () => document.getElementById("outer")?.click());
  const steps = window.history.length;
  // The leaving screen still resolves "record/7" against its own "/list". The target is thus the
  // present path, and its entry is replaced instead of a second one added.
  await act(async () => document.getElementById("outer")?.click());
  expect(window.history.length).toBe(steps);
  expect(texts()).toEqual(["/list -", "/record/7 /list"]);
  // The second click left the phase at "leaving", so the timer of the first one was not started
  // anew and one `fadeTime` ends it.
  await act(async () => vi.advanceTimersByTime(fadeTime));
  expect(texts()).toEqual(["/record/7 /list"]);
});
