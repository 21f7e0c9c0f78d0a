import type { TabProps } from "./appointment-props";

export function InformationTab({ event }: TabProps) {
  return <p>{event.customerName}</p>;
}
