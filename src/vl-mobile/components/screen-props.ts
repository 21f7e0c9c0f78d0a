import type { MouseEvent } from "react";
import type { RouteParams } from "router/location";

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
}
