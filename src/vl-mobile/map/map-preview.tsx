import { late } from "../components/late";
import type { RouteFields } from "./utils/utils";

const Preview = late(async () => (await import("./map-view")).ReduxMapView);

interface MapPreviewProps {
  /** The key of an appointment's record, or of the appointment whose site it is. */
  eventId: string;
  route: Pick<RouteFields, "routeArray" | "geometry" | "extent">;
}

/** The way to an appointment or a site on a small map, which leads to the full one. */
export const MapPreview = ({ eventId, route }: MapPreviewProps) => (
  <div className="map-preview">
    <Preview
      isPreview
      eventId={eventId}
      fullViewPath={`/map/${eventId}`}
      previewMarkers={route.routeArray}
      previewGeometry={route.geometry}
      previewExtent={route.extent}
    />
  </div>
);
