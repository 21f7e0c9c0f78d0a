import Grid, { Col, Row } from "bv-components/base/grid";
import { Message } from "bv-react-utils/intl";
import { isKnownPlace } from "../map/day-places";
import { AccessLocationNavigation, getLocationAddress } from "../map/map-buttons";
import type { RouteFigures } from "../map/travel-figures";
import type { EventLocation } from "../store/event-types";

interface PlaceAddressProps {
  name?: string;
  location?: EventLocation;
  canAccessExternalApp: boolean;
}

/** Who is at a site or with a lead, and where, beside the ways to the phone's own map and navigation. */
export function PlaceAddress({ name, location, canAccessExternalApp }: PlaceAddressProps) {
  const { number, address, postCode, city, country, lat, lon } = location ?? {};
  return (
    <Grid cols={100} very tight>
      <Row>
        <Col size={canAccessExternalApp ? 55 : 100}>
          <h2 className="place-name">{name}</h2>
          <div>{[number, address].filter(Boolean).join(" ")}</div>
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

/** How far and how long the way is, with the parts of its last minute. */
export const PlaceWay = ({ estimatedDistance, estimatedTime }: RouteFigures) => (
  <p className="travel-figures">
    <Message id="route.distance" />: <span>{estimatedDistance}</span>
    <br />
    <Message id="route.time" />:{" "}
    <span>{typeof estimatedTime === "number" ? Math.round((estimatedTime / 60) * 100) / 100 : 0} min</span>
  </p>
);
