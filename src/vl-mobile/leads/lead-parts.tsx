/*
 * Helpers for showing a lead: a test for whether its place is known, and two blocks that turn the
 * id of a category or sector into its name, looked up in lists that the caller passes in.
 */
import SVGIcon from "bv-components/svg-icon";
import { FieldDetailsBlock } from "../components/base-components";
import { nameOfIcon } from "../components/icon-names";
import { isKnownPlace } from "../map/day-places";
import { placeOfLead } from "../store/lead-records";
import type { Lead, LeadCategory } from "../store/lead-types";
import { isSameId } from "../store/same-id";

export const hasPlace = (lead: Lead | undefined) => lead !== undefined && isKnownPlace(placeOfLead(lead));

interface CategoryProps {
  title: string;
  id?: string;
  categories: readonly LeadCategory[];
}

/**
 * An id that the list does not hold, as while the list is still empty, leaves the title with no
 * text under it.
 */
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

/**
 * Unlike the category block, an unknown id is shown as it is. The pencil needs both a handler and
 * at least one sector to choose from.
 */
export function LeadSector({ id, sectors, onEdit }: SectorProps) {
  if (!id) return null;
  return (
    <FieldDetailsBlock title="leads.sectorLabel" hasBorder>
      <div className="lead-sector">
        {sectors.find((sector) => isSameId(sector.id, id))?.name ?? id}
        {onEdit && sectors.length > 0 && (
          <button type="button" aria-label={nameOfIcon("pencil")} onClick={onEdit}>
            <SVGIcon raw name="pencil" />
          </button>
        )}
      </div>
    </FieldDetailsBlock>
  );
}
