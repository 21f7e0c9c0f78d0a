import { PopupAlert } from "./alert-popups";

/** What a desktop browser shows in place of a phone's service. */
export const mobileOnly = {
  title: "appli.warning",
  text: ["appli.mobileOnly.text1", "appli.mobileOnly.text2"],
} as const;

export function MobileOnlyAlert({ component }: { component: object }) {
  return <PopupAlert component={component} idTitle={mobileOnly.title} idText={mobileOnly.text} />;
}
