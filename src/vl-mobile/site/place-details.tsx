import Grid, { Col, Row } from "bv-components/base/grid";
import { isKnownPlace } from "../map/day-places";
import { AccessLocationNavigation, getLocationAddress } from "../map/map-buttons";
import { type RouteFigures, TravelFigures } from "../map/travel-figures";
import { streetOf } from "../store/event-records";
import type { EventLocation } from "../store/event-types";

interface PlaceAddressProps {
  name?: string;
  location?: EventLocation;
  canAccessExternalApp: boolean;
}

/** Who is at a site or with a lead, and where, beside the ways to the phone's own map and navigation. */
export function PlaceAddress({ name, location, canAccessExternalApp }: PlaceAddressProps) {
  const { postCode, city, country, lat, lon } = location ?? {};
  return (
    <Grid cols={100} very tight>
      <Row>
        <Col size={canAccessExternalApp ? 55 : 100}>
          <h2 className="place-name">{name}</h2>
          <div>{streetOf(location)}</div>
          <div>{[postCode, city, country].filter(Boolean).join(" ")}</div>
        </Col>
        {canAccessExternalApp && (
          <Col size={45}>
            {isKnownPlace(location) && (
              <AccessLocationNavigation address={getLocationAddress(location)} latitude={lat} longitude={lon} />
            )}
          </Col>
        )}
      </Row>
    </Grid>
  );
}

const minutesWithParts = (seconds: number) => `${Math.round((seconds / 60) * 100) / 100} min`;

/** How far and how long the way is, with the parts of its last minute. */
export const PlaceWay = ({ estimatedDistance, estimatedTime }: RouteFigures) => (
  <TravelFigures
    estimatedDistance={estimatedDistance}
    estimatedTime={typeof estimatedTime === "number" ? estimatedTime : 0}
    writeTime={minutesWithParts}
  />
);
