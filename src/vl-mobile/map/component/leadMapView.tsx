import type { PositionFix } from "phone/bridge";
import { connect } from "react-redux";
import type { CallingScreen } from "requests/calling-screen";
import { ContactButton } from "../../contact/contact-widgets";
import { contactOf, leadOf, leadsOf, placeOfLead } from "../../store/lead-records";
import type { Lead, LeadsState } from "../../store/lead-types";
import type { RootState, Thunk } from "../../store/state";
import { choicePin, isKnownPlace, isPlace } from "../day-places";
import { mapSettings } from "../map-settings";
import { getCurrentPosition } from "../utils/utils";
import { AddressBlock, extentAround, ownMarker, routeMargins } from "./map-drawing";
import { MapScreen, type MapScreenProps } from "./map-screen";
import { PreviewMap, type PreviewProps } from "./preview-map";

interface LeadMapProps extends MapScreenProps, PreviewProps {
  leadId: string;
  /** Only the way to the lead, on a small map. */
  isPreview?: boolean;
  leadslist: LeadsState["leadslist"];
  /** Searches for leads around the worker. */
  findLeads?(position: PositionFix, screen: CallingScreen): Thunk<unknown>;
}

/** The leads of the last search, one of them chosen. */
export class LeadMapView extends MapScreen<LeadMapProps> {
  protected override readonly zoom = 16;
  protected override readonly listLabel = "menu.buttonLeads";
  protected override readonly listShowsAll = true;
  protected override readonly extentPadding = routeMargins.full;

  override componentDidMount() {
    getCurrentPosition(this.initMapDefaultPosition);
  }

  private readonly initMapDefaultPosition = (position: PositionFix) =>
    this.showWorker(position, { isCenterCoords: false });

  readonly onRefreshData = () => getCurrentPosition(this.fetchLeads);

  private readonly fetchLeads = (position: PositionFix) => {
    const { findLeads, dispatch } = this.props;
    if (findLeads) dispatch(findLeads(position, this));
  };

  protected override readonly onSend = () => this.locate();

  private readonly isChosen = ({ leadId }: Lead) => String(leadId) === this.props.leadId;

  private located() {
    return leadsOf(this.props).flatMap((lead) => {
      const place = placeOfLead(lead);
      return isPlace(place) ? [{ lead, place }] : [];
    });
  }

  protected override markers() {
    return this.located().map(({ lead, place: { lon, lat } }) => ({
      id: lead.leadId,
      lon,
      lat,
      ...choicePin(this.isChosen(lead)),
    }));
  }

  protected override home() {
    const chosen = leadsOf(this.props).find(this.isChosen);
    const place = chosen && placeOfLead(chosen);
    return isKnownPlace(place) ? place : undefined;
  }

  protected override tellOf(id: string) {
    const lead = leadOf(this.props, id);
    if (!lead) return undefined;
    const place = placeOfLead(lead);
    const phone = contactOf(lead)?.cellularPhone;
    return {
      name: lead.name,
      details: phone ? <ContactButton phone={phone} /> : <AddressBlock {...place} />,
      place: isPlace(place) ? place : undefined,
    };
  }

  protected override listed() {
    if (!leadsOf(this.props).length) return undefined;
    return this.located().map(({ lead }) => ({ id: String(lead.leadId), name: lead.name }));
  }

  private renderPreview() {
    const { settings, fullViewPath, previewMarkers, previewGeometry, previewExtent } = this.props;
    const { position } = this.state;
    const markers = [...this.markers(), ...(position ? [ownMarker(position)] : [])];
    return (
      <PreviewMap
        {...{ settings, fullViewPath, previewMarkers, previewGeometry, previewExtent }}
        place={this.home()}
        zoom={this.zoom}
        surroundings={markers.length > 1 ? extentAround(markers) : null}
      />
    );
  }

  override render() {
    return this.props.isPreview ? this.renderPreview() : super.render();
  }
}

const leadMapStateToProps = (state: RootState) => ({
  settings: mapSettings(state),
  isNetworkAvailable: state.settings.isNetworkAvailable,
  leadslist: state.leads.leadslist,
});

export const ReduxLeadMapView = connect(leadMapStateToProps)(LeadMapView);
