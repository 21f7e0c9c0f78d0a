import type { FunctionComponent, MouseEvent } from "react";
import type { CallingScreen } from "requests/calling-screen";
import type { RouteParams } from "router/location";
import { ReduxLocationInfoView, ReduxPrivateModeInfoView } from "../components/information-components";
import { ReduxContactDetailsView, ReduxContactsListView } from "../contact/contact-view";
import { ReduxDetailsEventNewView } from "../event/event-new-view";
import { ReduxDetailsEventView } from "../event/event-view";
import { ReduxPhotosEventView } from "../event/photo-view";
import { ReduxHomeView } from "../home/home-view";
import { ReduxLoginView } from "../login/login-view";
import { ReduxPlanningView } from "../planning/planning-view";
import { ReduxDiagnosticView } from "../settings/diagnostic-view";
import { ReduxSettingsView } from "../settings/settings-view";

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
  onClickMenu(event: MouseEvent): void;
  /** Takes the SOS button away. */
  onLoadAlert(): void;
  /** Shows the SOS button to a worker who may use it. */
  onLogin(canSendAlertMessages: boolean | undefined): void;
  /** Starts the periodic refresh, every so many minutes. */
  refreshInterval(minutes: number | undefined): void;
  /** The application itself, as the screen that a request reports to. */
  wrapperComp: CallingScreen;
}

export interface RouteEntry {
  path: string;
  /** A connected screen, or a function; a class alone would have to take every property. */
  Component: FunctionComponent<ScreenProps>;
}

const MyPhotos = ({ params: { type = "", id = "" } }: ScreenProps) => (
  <ReduxPhotosEventView key={`${type} ${id}`} type={type} id={id} />
);

/**
 * Which screen a path shows, one line for each. Where a path names a record, a small wrapper hands its id over and keys
 * the screen by it: another record then gets a screen of its own.
 */
export const routes: readonly RouteEntry[] = [
  { path: "/", Component: ReduxLoginView },
  { path: "/home", Component: ReduxHomeView },
  { path: "/planning", Component: ReduxPlanningView },
  { path: "/eventNewPage/:id*", Component: ReduxDetailsEventNewView },
  { path: "/nextEventPage/:id*", Component: ReduxDetailsEventNewView },
  { path: "/event/:id*", Component: ReduxDetailsEventView },
  { path: "/settings", Component: ReduxSettingsView },
  { path: "/diagnostic", Component: () => <ReduxDiagnosticView /> },
  { path: "/locationInfo", Component: () => <ReduxLocationInfoView /> },
  { path: "/privateModeInfo", Component: () => <ReduxPrivateModeInfoView /> },
  { path: "/contacts", Component: ({ onClickMenu }) => <ReduxContactsListView onClickMenu={onClickMenu} /> },
  { path: "/contact/:id*", Component: ({ params: { id = "" } }) => <ReduxContactDetailsView key={id} eventId={id} /> },
  { path: "/photoPage/:type/:id*", Component: MyPhotos },
];
