import type { ComponentType } from "react";
import { Icons } from "./icons";
import { Popups } from "./popups";

/** One entry for each family of widgets; the page shows it at "?section=<name>". */
export const sections: Record<string, ComponentType> = {
  icons: Icons,
  popups: Popups,
};
