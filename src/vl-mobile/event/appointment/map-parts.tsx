import { AccessLocationNavigation, AccessMapNavigation, getLocationAddress } from "../../map/map-buttons";
import { MapPreview } from "../../map/map-preview";
import { TravelFigures } from "../../map/travel-figures";
import type { TabProps } from "./appointment-props";

/** The way from the worker to the appointment, on a small map. */
export const RoutePreview = ({ recordKey, state }: TabProps) => <MapPreview eventId={recordKey} route={state} />;

/** How far and how long the way is. */
export const RouteFigures = ({ state }: TabProps) => <TravelFigures {...state.computeRoute} />;

/** Opens the phone's map, or its navigation, at the appointment. */
export const LocationButtons = ({ event: { location } }: TabProps) => (
  <AccessLocationNavigation address={getLocationAddress(location)} latitude={location?.lat} longitude={location?.lon} />
);

/** Lead from a header to the phone's navigation and to the map screen. */
export const HeaderMapButtons = ({ event: { location }, recordKey, settings }: TabProps) => (
  <AccessMapNavigation
    id={recordKey}
    path="/map/"
    latitude={location?.lat}
    longitude={location?.lon}
    settings={settings}
  />
);
