import type { LonLat } from "bv-components/map/map-types";
import type { PositionFix } from "phone/bridge";
import { connect } from "react-redux";
import { leadOf, placeOfLead } from "../../store/lead-records";
import { siteAt } from "../../store/site-records";
import type { RootState } from "../../store/state";
import { steady } from "../../store/steady";
import { isKnownPlace, shownPin } from "../day-places";
import { findColleagues } from "../map-actions";
import { mapSettings } from "../map-settings";
import { getCurrentPosition } from "../utils/utils";
import { type ColleaguesProps, ColleaguesScreen } from "./colleagues-screen";

interface SearchProps extends ColleaguesProps {
  /** Of the lead or the site. */
  name: string;
  searchAroundLocation: Partial<LonLat>;
}

/** The colleagues around a lead or a site. */
export class ColleagueSearchMapView extends ColleaguesScreen<SearchProps> {
  protected override readonly zoom = 12;

  override componentDidMount() {
    this.findColleague();
    getCurrentPosition(this.initMapWithExtent);
  }

  private findColleague() {
    const { lon = "", lat = "" } = this.props.searchAroundLocation;
    this.props.dispatch(findColleagues({ coords: { longitude: lon, latitude: lat } }, this));
  }

  private readonly initMapWithExtent = (position: PositionFix) =>
    this.showWorker(position, { isCenterCoords: false, all: {} });

  protected override markers() {
    const { name, searchAroundLocation: place } = this.props;
    const colleagues = this.colleagueMarkers();
    return isKnownPlace(place) ? [{ id: name, ...place, ...shownPin }, ...colleagues] : colleagues;
  }

  protected override home() {
    const { searchAroundLocation: place } = this.props;
    return isKnownPlace(place) ? place : undefined;
  }
}

interface SearchedPlace {
  id: string;
  colleagueSearchType: string;
}

function findPlace(
  { leads, sites }: RootState,
  { id, colleagueSearchType }: SearchedPlace,
): Partial<LonLat> & { name?: string } {
  const lead = colleagueSearchType === "lead" ? leadOf(leads, id) : undefined;
  if (lead) return { name: lead.name, ...placeOfLead(lead) };
  const site = colleagueSearchType === "site" ? siteAt(sites, id) : undefined;
  return site ? { name: site.customerName, ...site.location } : {};
}

const placeAround = steady((state: RootState, searched: SearchedPlace): Partial<LonLat> => {
  const { lon, lat } = findPlace(state, searched);
  return { lon, lat };
});

const ColleagueForLeadAndSiteMapState = (state: RootState, searched: SearchedPlace) => ({
  settings: mapSettings(state),
  colleague: state.map.workers,
  name: findPlace(state, searched).name ?? "",
  searchAroundLocation: placeAround(state, searched),
});

export const ReduxColleagueSearchMapView = connect(ColleagueForLeadAndSiteMapState)(ColleagueSearchMapView);
