import type { TabProps } from "./appointment-props";

/** Whether the tab has anything to show. */
export const hasActions = (_: TabProps): boolean => false;

export function ActionsTab(_: TabProps) {
  return null;
}
