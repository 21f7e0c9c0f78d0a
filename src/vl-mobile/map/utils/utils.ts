import type { MarkerRecord } from "bv-components/map/map-types";
import { deployment } from "deployment";
import type { CallingScreen } from "requests/calling-screen";
import { findPosition, getCurrentPosition } from "../../components/position";
import type { EventLocation } from "../../store/event-types";
import { isPlace } from "../day-places";
import { getRoute } from "../route-request";
import type { RouteFigures } from "../travel-figures";

export { findPosition, getCurrentPosition };

/** A place on the small map of a way: "departure" or "arrival". */
export type RouteMarker = MarkerRecord & Pick<EventLocation, "number" | "address" | "postCode" | "city">;

/** What a screen keeps of the way to the place that it shows. */
export interface RouteFields {
  /** The two ends; the arrival alone when the worker's position is not known. */
  routeArray: readonly RouteMarker[];
  computeRoute: RouteFigures;
  /** The way as a WKT line. */
  geometry?: string | null;
  /** The box around it: "lon1,lat1;lon2,lat2". */
  extent?: string | null;
  loadingRoute?: boolean;
  errorRoute?: boolean;
}

/** Before anything is known of the way. */
export const unknownRoute: RouteFields = {
  routeArray: [],
  computeRoute: { estimatedDistance: "0 Km", estimatedTime: "0 min" },
};

type Destination = Pick<EventLocation, "lon" | "lat" | "number" | "address" | "postCode" | "city">;

/** Finds the way from the worker to a place, and writes it into the fields of the calling screen. */
export function findRouteFromCurrentPosition(
  { lon, lat, number, address = "", postCode = "", city = "" }: Destination,
  mapServer: string | undefined,
  routeReqComp: CallingScreen,
): void {
  const place = { lon, lat };
  if (!isPlace(place)) return;
  const arrival: RouteMarker = { id: "arrival", color: "#E70000", ...place, number, address, postCode, city };
  const show = (fields: Partial<RouteFields>, then?: () => void) => routeReqComp.setState?.(fields, then);
  getCurrentPosition(
    ({ coords }) => {
      const { longitude, latitude } = coords;
      const departure: RouteMarker = { id: "departure", color: "#3298CC", lon: longitude, lat: latitude };
      const steps = [departure, arrival];
      // A screen that has closed takes no state, and then nobody needs the way.
      show({ routeArray: steps }, () =>
        getRoute({
          steps,
          url: mapServer,
          user: deployment.routeServiceUser,
          password: deployment.routeServicePassword,
          success({ status, distance = "", durationSeconds = 0, wktGeometry, bounds }) {
            if (status !== "OK") return;
            show({
              computeRoute: { estimatedDistance: distance, estimatedTime: durationSeconds },
              geometry: wktGeometry,
              extent: bounds,
              loadingRoute: false,
              errorRoute: false,
            });
          },
          error: () => show({ geometry: null, extent: null, loadingRoute: false, errorRoute: true }),
        }),
      );
    },
    routeReqComp,
    () => show({ routeArray: [arrival] }),
  );
}
