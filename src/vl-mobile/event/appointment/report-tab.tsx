import type { TabProps } from "./appointment-props";

/** Whether the tab has anything to show. */
export const hasReport = (_: TabProps): boolean => false;

export function ReportTab(_: TabProps) {
  return null;
}

/** Stands in the status footer's place while the client's report is open. */
export function ReportFooter(_: TabProps) {
  return null;
}
