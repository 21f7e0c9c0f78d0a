import type { LonLat, MarkerRecord } from "bv-components/map/map-types";
import type { PositionFix } from "phone/bridge";
import { ContactButton, fullName } from "../../contact/contact-widgets";
import type { ResourceLocation } from "../../store/map-types";
import { isSameId } from "../../store/same-id";
import { isPlace } from "../day-places";
import { findColleagues } from "../map-actions";
import { MapScreen, type MapScreenProps, type Told } from "./map-screen";

export interface ColleaguesProps extends MapScreenProps {
  /** Where the colleagues were when they were last asked for; the worker may be among them. */
  colleague: readonly ResourceLocation[];
}

type PinLook = Pick<MarkerRecord, "color" | "zIndex">;

/** A map of the colleagues. */
export abstract class ColleaguesScreen<Props extends ColleaguesProps> extends MapScreen<Props> {
  protected override readonly listLabel: string = "menu.buttonColleague";

  protected isWorker({ resource }: ResourceLocation) {
    return isSameId(resource.id, this.props.settings.workerId);
  }

  /** A single coordinate that is missing counts as 0 here. */
  protected placeOf(entry?: ResourceLocation): LonLat | undefined {
    const { lon = 0, lat = 0 } = entry?.location ?? {};
    return isPlace({ lon, lat }) ? { lon, lat } : undefined;
  }

  /** The colleagues whose place is known. */
  protected others(): readonly ResourceLocation[] {
    return this.props.colleague.filter((entry) => isPlace(entry.location) && !this.isWorker(entry));
  }

  protected colleagueMarkers(
    lookOf: (entry: ResourceLocation) => PinLook = () => ({ color: "green" }),
  ): MarkerRecord[] {
    return this.others().map((entry) => {
      const { lon = 0, lat = 0 } = entry.location ?? {};
      return { id: entry.resource.id, lon, lat, ...lookOf(entry) };
    });
  }

  protected override tellOf(id: string): Told | undefined {
    const found = this.props.colleague.find(({ resource }) => isSameId(resource.id, id));
    if (!found) return undefined;
    const { resource, location } = found;
    const { phone, email } = resource;
    return {
      name: fullName(resource),
      details: <ContactButton phone={phone} email={email} />,
      place: isPlace(location) ? location : undefined,
    };
  }

  protected override listed() {
    if (!this.props.colleague.length) return undefined;
    return this.others().map(({ resource }) => ({ id: String(resource.id), name: fullName(resource) }));
  }

  /** Shows the worker among all others, and asks how far they are. */
  protected readonly fetchWorkers = (position: PositionFix) =>
    new Promise<void>((resolve) =>
      this.showWorker(position, { isCenterCoords: true, all: {} }, () =>
        resolve(this.props.dispatch(findColleagues(position, this))),
      ),
    );
}
