import Grid, { Col, Row } from "bv-components/base/grid";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { FieldDetailsBlock } from "../components/base-components";
import { isKnownPlace } from "../map/day-places";
import { AccessLocationNavigation, getLocationAddress } from "../map/map-buttons";
import type { RouteFigures } from "../map/travel-figures";
import { isSameId, placeOfLead } from "../store/lead-records";
import type { Lead, LeadCategory } from "../store/lead-types";

export const hasPlace = (lead: Lead | undefined) => lead !== undefined && isKnownPlace(placeOfLead(lead));

/** Name and address, beside the buttons that lead there. */
export function LeadPlace({ lead, hasButtons }: { lead?: Lead; hasButtons: boolean }) {
  const { address, postCode, city, country, lat, lon } = placeOfLead(lead ?? {});
  return (
    <Grid cols={100} very tight>
      <Row>
        <Col size={hasButtons ? 55 : 100}>
          <h2 className="lead-name">{lead?.name || lead?.leadId}</h2>
          <div>{address}</div>
          <div>{[postCode, city, country].filter(Boolean).join(" ")}</div>
        </Col>
        {hasButtons && hasPlace(lead) && (
          <Col size={45}>
            <AccessLocationNavigation
              address={getLocationAddress({ address, postCode, city, country })}
              latitude={lat}
              longitude={lon}
            />
          </Col>
        )}
      </Row>
    </Grid>
  );
}

/** How far and how long the way to the lead is. */
export function LeadWay({ estimatedDistance, estimatedTime }: RouteFigures) {
  const minutes = typeof estimatedTime === "number" ? Math.round((estimatedTime / 60) * 100) / 100 : 0;
  return (
    <p className="travel-figures">
      <Message id="route.distance" />: <span>{estimatedDistance}</span>
      <br />
      <Message id="route.time" />: <span>{minutes} min</span>
    </p>
  );
}

interface CategoryProps {
  title: string;
  id?: string;
  categories: readonly LeadCategory[];
}

export function LeadCategoryBlock({ title, id, categories }: CategoryProps) {
  if (!id) return null;
  return (
    <FieldDetailsBlock title={title} hasBorder>
      {categories.find((category) => isSameId(category.id, id))?.name}
    </FieldDetailsBlock>
  );
}

interface SectorProps {
  id?: string;
  sectors: readonly LeadCategory[];
  /** Without it the sector cannot be changed. */
  onEdit?: () => void;
}

export function LeadSector({ id, sectors, onEdit }: SectorProps) {
  if (!id) return null;
  return (
    <FieldDetailsBlock title="leads.sectorLabel" hasBorder>
      <div className="lead-sector">
        {sectors.find((sector) => sector.id === id)?.name ?? id}
        {onEdit && sectors.length > 0 && (
          <button type="button" onClick={onEdit}>
            <SVGIcon raw name="pencil" />
          </button>
        )}
      </div>
    </FieldDetailsBlock>
  );
}
