import type { ComponentType } from "react";
import { Buttons } from "./buttons";
import { Dialogs } from "./dialogs";
import { Dropdowns } from "./dropdowns";
import { Icons } from "./icons";
import { Inputs } from "./inputs";
import { Notices } from "./notices";
import { Panels } from "./panels";
import { Pickers } from "./pickers";
import { Popups } from "./popups";

/** One entry for each family of widgets; the page shows it at "?section=<name>". */
export const sections: Record<string, ComponentType> = {
  buttons: Buttons,
  dialogs: Dialogs,
  dropdowns: Dropdowns,
  icons: Icons,
  inputs: Inputs,
  notices: Notices,
  panels: Panels,
  pickers: Pickers,
  popups: Popups,
};
