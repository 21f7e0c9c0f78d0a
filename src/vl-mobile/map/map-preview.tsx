import { late } from "../components/late";
import type { RouteFields } from "./utils/utils";

const Preview = late(async () => (await import("./map-view")).ReduxMapView);
const LeadPreview = late(async () => (await import("./component/leadMapView")).ReduxLeadMapView);

interface Way {
  route: Pick<RouteFields, "routeArray" | "geometry" | "extent">;
}

interface MapPreviewProps extends Way {
  /** The key of an appointment's record, or of the appointment whose site it is. */
  eventId: string;
}

const wayProps = ({ route }: Way) => ({
  previewMarkers: route.routeArray,
  previewGeometry: route.geometry,
  previewExtent: route.extent,
});

/** The way to an appointment or a site on a small map, which leads to the full one. */
export const MapPreview = ({ eventId, ...way }: MapPreviewProps) => (
  <div className="map-preview">
    <Preview isPreview eventId={eventId} fullViewPath={`/map/${eventId}`} {...wayProps(way)} />
  </div>
);

/** The same for a lead. */
export const LeadMapPreview = ({ leadId, ...way }: Way & { leadId: string }) => (
  <div className="map-preview">
    <LeadPreview isPreview leadId={leadId} fullViewPath={`/leadMap/${leadId}`} {...wayProps(way)} />
  </div>
);
