import type { MarkerRecord } from "bv-components/map/map-types";
import type { EventRecord } from "../../store/event-types";
import type { NearbyCustomer } from "../../store/map-types";
import { idOf, isKnownPlace, isPlace, type ShownRecord, withoutCopies } from "../day-places";
import { MapBackButton, MapBackButtonTask } from "../map-buttons";
import type { RouteReply } from "../route-request";
import { AddressBlock, extentAround, readBounds, routeLayer, routeMargins } from "./map-drawing";
import { MapScreen, type MapScreenProps, type Told } from "./map-screen";

export interface DayMapProps extends MapScreenProps {
  eventId: string;
  event: ShownRecord;
  dailyEvents: readonly EventRecord[];
  customers: readonly NearbyCustomer[];
  isCurrentDayEvent: boolean;
}

/** An id with a "#" is not in the way back that the browser remembers. */
export const DayBackControl = ({ eventId }: Pick<DayMapProps, "eventId">) =>
  eventId.includes("#") ? <MapBackButtonTask href={`/eventNewPage/${eventId}`} /> : <MapBackButton />;

const tell = ({ type, customerName, location }: ShownRecord): Told => ({
  name: type === "REST" ? "appli.apptRest" : customerName,
  details: location && <AddressBlock {...location} />,
  place: isPlace(location) ? location : undefined,
});

/** The stops of the day with the way between them, and on demand the customers around the shown one. */
export class DayMap extends MapScreen<
  DayMapProps & { stops: readonly MarkerRecord[]; route: Pick<RouteReply, "wktGeometry" | "bounds"> }
> {
  protected override readonly zoom = 15;
  protected override readonly listLabel = "map.buttonOtherSites";
  protected override readonly listShowsAll = true;
  protected override readonly extentPadding = routeMargins.full;

  protected override markers() {
    const { customers, stops } = this.props;
    const around = this.state.isListOpen ? customers.filter(({ location }) => isPlace(location)) : [];
    const numbered = around.map(({ customerId: id, location }, place): MarkerRecord => {
      const { lon = 0, lat = 0 } = location ?? {};
      return { id, lon, lat, label: place + 1 };
    });
    return [...withoutCopies(numbered), ...stops];
  }

  protected override home() {
    const { location } = this.props.event;
    return isPlace(location) ? location : undefined;
  }

  protected override extentOf(markers: readonly MarkerRecord[]) {
    const { isCurrentDayEvent, event, route } = this.props;
    if (!isCurrentDayEvent) return null;
    const way = readBounds(route.bounds);
    if (!way.length) return super.extentOf(markers);
    // The way leads through the appointments only, and an absence has a place as well.
    return extentAround(isKnownPlace(event.location) ? [...way, event.location] : way);
  }

  protected override layers() {
    return [routeLayer("dailyRoute", this.props.route.wktGeometry)];
  }

  protected override tellOf(id: string) {
    const { event, customers, dailyEvents } = this.props;
    const record =
      [event].find((shown) => String(idOf(shown)) === id) ??
      customers.find(({ customerId }) => String(customerId) === id) ??
      dailyEvents.find((entry) => String(entry.id) === id);
    return record && tell(record);
  }

  protected override listed() {
    const { customers } = this.props;
    return customers.length
      ? customers.map(({ customerId, customerName }) => ({ id: String(customerId), name: customerName }))
      : undefined;
  }

  protected override renderBackControl() {
    return <DayBackControl eventId={this.props.eventId} />;
  }
}
