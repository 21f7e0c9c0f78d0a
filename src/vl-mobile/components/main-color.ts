export const mainColor = "#3399cc";
export const privateModeColor = "#1C0C61";

const painted = [
  ".ui-header-background",
  ".header-menu-map-back",
  ".header-menu-map-gps",
  ".header-menu-other-sites",
  ".header-menu-refresh-colleague",
  ".header-menu-goto-colleague",
  ".header-titleVersion",
  ".unavailabilityNavbar",
  ".colleagueDetailNavbar",
  ".scan-tab-content .mobiletab",
  "#mobile-tab-menu.mobiletab a",
  ".home-navbar-btn.ui-btn",
  ".task-navbar-btn.ui-btn",
  ".task-navbar-btn-solo.ui-btn",
  ".scan-button-bottom-middle.ui-btn",
  ".login-navbar-btn.ui-btn",
  ".header-popup",
  ".panel-link.ui-btn",
  ".panel-layout",
  ".primary-button.ui-btn",
  ".ui.primary.button",
  ".active-sort.ui-btn",
  ".btn-b-custom.ui-btn",
  ".button-group-icon",
  ".map-full-view-icon",
  "input.search-input-bar",
  ".btn-circle-primary.ui-link",
  ".ui-flipswitch-active",
].join(", ");

type Report<Owner> = (index: number | null, color: string | null, owner: Owner) => void;

// A sheet of its own: other rules come and go in the page's first one, so a place there would not stay the rule's.
let sheet: HTMLStyleElement | undefined;

/** Paints the application in a colour, or takes the paint off; `storedIndex` tells whether it is on. */
export function changeAppMainColor<Owner>(
  color: string | null | undefined,
  storedIndex: number | null | undefined,
  report: Report<Owner>,
  add: boolean,
  owner: Owner,
): void {
  if (add === Boolean(storedIndex)) return;
  sheet?.remove();
  sheet = undefined;
  if (add && color) {
    sheet = document.createElement("style");
    sheet.textContent = `${painted} { background-color: ${color} !important; }`;
    document.head.append(sheet);
  }
  report(add ? 1 : null, (add && color) || null, owner);
}
