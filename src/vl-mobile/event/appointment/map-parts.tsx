import type { TabProps } from "./appointment-props";

/** The way from the worker to the appointment, on a small map. The map screens draw it. */
export const RoutePreview = (_: TabProps) => null;

/** How far and how long the way is. */
export const RouteFigures = (_: TabProps) => null;

/** Opens the phone's map, or its navigation, at the appointment. */
export const LocationButtons = (_: TabProps) => null;

/** Lead from a header to the phone's navigation and to the map screen. */
export const HeaderMapButtons = (_: TabProps) => null;
