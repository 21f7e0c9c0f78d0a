import type { ComponentType } from "react";
import type { CallingScreen } from "requests/calling-screen";
import type { RouteParams } from "router/location";
import { Page } from "../components/base-components";
import { ReduxLocationInfoView, ReduxPrivateModeInfoView } from "../components/information-components";
import { ReduxDetailsEventNewView } from "../event/event-new-view";
import { ReduxLoginView } from "../login/login-view";
import { ReduxPlanningView } from "../planning/planning-view";

/** What the application hands to its screens; each declares those that it takes. */
export interface ScreenProps {
  /** The values of the path's parameters. */
  params: RouteParams;
  /** The application's name, version and build number. */
  paramName: string;
  paramVersion: string;
  paramBuild: string;
  paramServer?: string;
  paramServerSSO?: string;
  /** Opens and closes the side menu. */
  onClickMenu(event: { preventDefault(): void }): void;
  /** Takes the SOS button away. */
  onLoadAlert(): void;
  /** Shows the SOS button to a worker who may use it. */
  onLogin(canSendAlertMessages: boolean | undefined): void;
  /** Starts the periodic refresh, every so many minutes. */
  refreshInterval(minutes: number | undefined, application: CallingScreen): void;
  /** The application itself, as the screen that a request reports to. */
  wrapperComp: CallingScreen;
}

export interface RouteEntry {
  path: string;
  Component: ComponentType<ScreenProps>;
}

/**
 * Which screen a path shows, one line for each. Where a path names a record, a small wrapper hands its id over and keys
 * the screen by it: another record then gets a screen of its own.
 */
export const routes: readonly RouteEntry[] = [
  { path: "/", Component: ReduxLoginView },
  { path: "/home", Component: () => <Page id="homePage">Home</Page> },
  { path: "/planning", Component: ReduxPlanningView },
  { path: "/eventNewPage/:id*", Component: ReduxDetailsEventNewView },
  { path: "/nextEventPage/:id*", Component: ReduxDetailsEventNewView },
  { path: "/locationInfo", Component: () => <ReduxLocationInfoView /> },
  { path: "/privateModeInfo", Component: () => <ReduxPrivateModeInfoView /> },
];
