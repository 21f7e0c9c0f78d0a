import type { FragmentInstance } from "react";

/** The first element that a fragment's children have drawn, whatever components stand between. */
export function drawnElement(fragment: FragmentInstance | null): HTMLElement | undefined {
  let first: HTMLElement | undefined;
  // A fragment hands its elements to nothing but observers.
  const finder = {
    observe: (element: Element) => {
      first ??= element as HTMLElement;
    },
    unobserve: () => undefined,
  } as unknown as ResizeObserver;
  fragment?.observeUsing(finder);
  fragment?.unobserveUsing(finder);
  return first;
}
