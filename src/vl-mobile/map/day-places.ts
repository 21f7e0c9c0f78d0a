import type { LonLat, MarkerRecord } from "bv-components/map/map-types";
import type { EventLocation, EventRecord } from "../store/event-types";

/** An entry of the planning, or the site of one; neither when the planning has lost it. */
export interface ShownRecord extends Partial<Pick<EventRecord, "id" | "type" | "customerName">> {
  /** Of a site: the appointment's id. */
  eventId?: string;
  location?: EventLocation;
}

type Place = Partial<LonLat> | undefined;

/** Two zeros stand for a place that is not known. */
export const isPlace = (place: Place): place is LonLat =>
  typeof place?.lon === "number" && typeof place.lat === "number" && Boolean(place.lon || place.lat);

/** The same where a single 0 stands for a coordinate that is not known. */
export const isKnownPlace = (place: Place): place is LonLat => isPlace(place) && Boolean(place.lon && place.lat);

export const idOf = ({ id, eventId }: ShownRecord) => id ?? eventId;

type Identified = Pick<MarkerRecord, "id">;

/** Whether a pin of this id is in the list. */
export const checkExistingMarkerId = ({ id }: Identified, list: readonly Identified[]) =>
  list.some((marker) => marker.id === id);

/** The slots of one appointment share its pin. */
export const withoutCopies = <Item extends Identified>(items: readonly Item[]): Item[] =>
  items.filter((item, place) => !checkExistingMarkerId(item, items.slice(0, place)));

/** The pin of what a map is about, over all others at its spot. */
export const shownPin = { color: "red", zIndex: 1 };

/** The pin of one record among others, of which one is chosen. */
export const choicePin = (isChosen: boolean) => (isChosen ? { color: "green", zIndex: 1 } : { color: "grey" });

/** The day's appointments and rests in their order, and the shown record, whatever and whenever it is, in red. */
export function dayMarkers(day: readonly EventRecord[], shown: ShownRecord): MarkerRecord[] {
  const stops = day.filter(({ type, location }) => location && (type === "MISSION" || type === "REST"));
  let label = 0;
  const markers = stops.map(({ id, type, location }): MarkerRecord | undefined => {
    // A rest without a place has no number either.
    if (type === "MISSION" || isKnownPlace(location)) label++;
    const isShown = id === idOf(shown);
    const place = isShown ? (shown.location ?? location) : location;
    if (!(isShown ? isPlace(place) : isKnownPlace(place))) return undefined;
    const { lon, lat } = place as LonLat;
    const look = isShown ? shownPin : { color: type === "REST" ? "green" : undefined };
    return { id, lon, lat, label, ...look };
  });
  const { location } = shown;
  const own = isKnownPlace(location) && { id: idOf(shown), lon: location.lon, lat: location.lat, ...shownPin };
  return withoutCopies([...markers, own].filter((marker) => marker !== undefined && marker !== false));
}

/** The stops of the day's way. */
export const daySteps = (day: readonly EventRecord[]): (LonLat & { id: string })[] =>
  withoutCopies(
    day.flatMap(({ id, type, location }) =>
      (type === "MISSION" || type === "REST") && isPlace(location)
        ? [{ id, lon: location.lon, lat: location.lat }]
        : [],
    ),
  );
