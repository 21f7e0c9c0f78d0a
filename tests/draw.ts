import { act, type ReactNode } from "react";
import { createRoot, type Root } from "react-dom/client";
import { afterEach } from "vitest";

(globalThis as { IS_REACT_ACT_ENVIRONMENT?: boolean }).IS_REACT_ACT_ENVIRONMENT = true;

let root: Root | undefined;

/** Shows the element on the test's page, in place of the one before; it leaves the page after the test. */
export function draw(element: ReactNode) {
  root ??= createRoot(document.body.appendChild(document.createElement("div")));
  act(() => root?.render(element));
}

afterEach(() => {
  act(() => root?.unmount());
  root = undefined;
  document.body.replaceChildren();
});
