import type { ComponentType } from "react";
import { Buttons } from "./buttons";
import { Choices } from "./choices";
import { Dialogs } from "./dialogs";
import { Dropdowns } from "./dropdowns";
import { Fields } from "./fields";
import { Icons } from "./icons";
import { Inputs } from "./inputs";
import { MapCrowds } from "./map-crowds";
import { MapTools } from "./map-tools";
import { Maps } from "./maps";
import { Notices } from "./notices";
import { Panels } from "./panels";
import { Pickers } from "./pickers";
import { PopupFields } from "./popup-fields";
import { Popups } from "./popups";
import { Screen } from "./screen";
import { Tables } from "./tables";
import { Tiles } from "./tiles";

/** One entry for each family of widgets; the page shows it at "?section=<name>". */
export const sections: Record<string, ComponentType> = {
  buttons: Buttons,
  choices: Choices,
  dialogs: Dialogs,
  dropdowns: Dropdowns,
  fields: Fields,
  icons: Icons,
  inputs: Inputs,
  maps: Maps,
  mapCrowds: MapCrowds,
  mapTools: MapTools,
  notices: Notices,
  panels: Panels,
  pickers: Pickers,
  popupFields: PopupFields,
  popups: Popups,
  screen: Screen,
  tables: Tables,
  tiles: Tiles,
};
