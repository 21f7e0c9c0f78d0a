import { isAndroid, isApple, isPhone, openOutside, phoneBridge } from "phone/phone";
import { type MouseEvent, PureComponent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { goBack } from "router/history";
import { ActionButtonsGroup, ButtonColleague, headerIcon, IconButton } from "../components/base-components";
import { MobileOnlyAlert } from "../components/mobile-only-alert";
import type { EventLocation } from "../store/event-types";
import type { ServerConfiguration } from "../store/settings-types";
import { isPlace } from "./day-places";

type Click = Pick<MouseEvent, "preventDefault">;
type Degrees = number | null | undefined;
type MapRights = Pick<ServerConfiguration, "canAccessBrevalisMap" | "canAccessExternalApp">;

/** The address in one line, as the phone's map application finds it. */
export function getLocationAddress(location?: EventLocation): string {
  if (!location) return "";
  const { number, address, postCode, city, country } = location;
  const parts = [number, address, postCode, city].filter(Boolean).map((part) => `${part} `);
  return (parts.join("") + (country ?? "")).replace(/,$/, "");
}

/** A point that is not known leads nowhere. */
const isPoint = (latitude: Degrees, longitude: Degrees) =>
  isPlace({ lat: latitude ?? undefined, lon: longitude ?? undefined });

/** Shows a point in the phone's map application, or opens the notice that only a phone can do that. */
export function openExternalApp(
  event: Click,
  latitude: Degrees,
  longitude: Degrees,
  address: string,
  popup?: PopupHandle | null,
): void {
  event.preventDefault();
  if (!isPoint(latitude, longitude)) return;
  const point = `${latitude},${longitude}`;
  // A Windows Phone names the other two as well.
  const isIPhone = isApple() && !isAndroid();
  if (!phoneBridge() || !isPhone()) popup?.open();
  else if (isIPhone) openOutside(`maps://?q=${point}`);
  // Map applications take the address as it is typed; only what means something in a link is written otherwise.
  else openOutside(`geo:${point}?q=${address.replace(/[%#&+]/g, encodeURIComponent)}`);
}

function startNavigation(event: Click, latitude: Degrees, longitude: Degrees, popup?: PopupHandle | null): void {
  event.preventDefault();
  if (!isPoint(latitude, longitude)) return;
  const { navigation } = phoneBridge() ?? {};
  if (!navigation) popup?.open();
  navigation
    ?.navigateTo(latitude as number, longitude as number)
    .catch((failure) => console.error("[Velmora Mobile] Navigation:", failure));
}

/** Leads from a header to the map around a record. */
export const AccessMap = ({ id, settings }: { id: string; settings: MapRights }) => (
  <div className="map-links">
    {settings.canAccessBrevalisMap && <IconButton svgIcon="map" svgIconProps={headerIcon} href={`/map/${id}`} />}
  </div>
);

interface AccessMapNavigationProps {
  id: string;
  /** "/map/" or "/colleagueMap/" */
  path: string;
  latitude?: Degrees;
  longitude?: Degrees;
  settings: MapRights;
}

/** Lead from a header to the phone's navigation and to a map. */
export class AccessMapNavigation extends PureComponent<AccessMapNavigationProps> {
  declare popup?: PopupHandle | null;

  private readonly navigate = (event: Click) => {
    const { latitude, longitude } = this.props;
    startNavigation(event, latitude, longitude, this.popup);
  };

  override render() {
    const { id, path, settings } = this.props;
    return (
      <div className="map-links">
        <MobileOnlyAlert component={this} />
        {settings.canAccessExternalApp !== false && (
          <IconButton svgIcon="navigation" svgIconProps={headerIcon} onClick={this.navigate} />
        )}
        {settings.canAccessBrevalisMap !== false && (
          <IconButton svgIcon="map" svgIconProps={headerIcon} href={path + id} />
        )}
      </div>
    );
  }
}

interface AccessLocationNavigationProps {
  address: string;
  latitude?: Degrees;
  longitude?: Degrees;
}

/** Open the phone's map application and its navigation at a place, beside the place's address. */
export class AccessLocationNavigation extends PureComponent<AccessLocationNavigationProps> {
  declare popup?: PopupHandle | null;

  private readonly showOnMap = (event: Click) => {
    const { latitude, longitude, address } = this.props;
    openExternalApp(event, latitude, longitude, address, this.popup);
  };

  private readonly navigate = (event: Click) => {
    const { latitude, longitude } = this.props;
    startNavigation(event, latitude, longitude, this.popup);
  };

  override render() {
    return (
      <div className="location-buttons">
        <MobileOnlyAlert component={this} />
        <ActionButtonsGroup
          className="float-right"
          actionButtonArrays={[
            { icon: "map", onClickFunc: this.showOnMap },
            { icon: "navigation", onClickFunc: this.navigate },
          ]}
        />
      </div>
    );
  }
}

export const MapBackButton = () => (
  <ButtonColleague
    className="header-menu-map-back"
    svgIcon="chevron_left"
    svgIconProps={headerIcon}
    onClick={(event) => {
      event.preventDefault();
      goBack();
    }}
  />
);

export const MapBackButtonTask = ({ href }: { href: string }) => (
  <ButtonColleague className="header-menu-map-back" svgIcon="chevron_left" svgIconProps={headerIcon} href={href} />
);

export const MapGPSButton = ({ onClick }: { onClick: () => void }) => (
  <ButtonColleague
    className="header-menu-map-gps"
    svgIcon="crosshairs_gps"
    svgIconProps={headerIcon}
    onClick={(event) => {
      event.preventDefault();
      onClick();
    }}
  />
);

export const MapToColleague = () => (
  <ButtonColleague
    className="header-menu-goto-colleague"
    svgIcon="tooltip_account"
    svgIconProps={headerIcon}
    href="/colleagues"
  />
);
