import type { TabProps } from "./appointment-props";

/** Whether the tab has anything to show. */
export const hasProducts = (_: TabProps): boolean => false;

export function ProductsTab(_: TabProps) {
  return null;
}
