/*
 * Shows one site of the planning with its address, route, contact and customer details, and lets
 * the worker relocate it or manage its photos. The eventId prop picks the site from the store, and
 * the site's customerId leads to the customer record and the photos. Mounting asks for a customer
 * that the store lacks and looks for a route: the customer comes back through the store, the route
 * through the component's state. The photo screen is a second face of the same component, chosen
 * by a flag in that state.
 */
import { Message } from "bv-react-utils/intl";
import { connect } from "react-redux";
import { behindLoader, type ReportFields } from "requests/calling-screen";
import { type RoutedProps, withLocation } from "router/router";
import {
  BlockDivider,
  Content,
  CustomBackButton,
  FieldDetailsBlock,
  Header,
  Page,
} from "../components/base-components";
import { ChangeScreen } from "../components/change-screen";
import { CustomerHistory } from "../components/customer-history";
import { PhotoManagement } from "../components/photo-component";
import { PopupLoader, PopupRefreshLoader } from "../components/popup-components";
import { ContactBlock, isReachable } from "../contact/contact-widgets";
import { isKnownPlace, isPlace } from "../map/day-places";
import { MapPreview } from "../map/map-preview";
import { findRouteFromCurrentPosition, type RouteFields, unknownRoute } from "../map/utils/utils";
import type { PhotoRecord } from "../store/event-types";
import { photosOfCustomer, siteAt } from "../store/site-records";
import type { Customer, Site } from "../store/site-types";
import type { Dispatch, RootState } from "../store/state";
import { steady } from "../store/steady";
import { PlaceActions, placeSettings } from "./place-actions";
import { PlaceAddress, PlaceWay } from "./place-details";
import { type MovingScreen, relocateTo } from "./relocation";
import {
  addSitePhoto,
  discardSitePhoto,
  fetchGetCustomer,
  fetchSendSitePhotos,
  fetchUpdateCustomer,
} from "./site-actions";

interface SiteDetailsProps extends RoutedProps {
  /** Empty when the planning has no such site, or has it no more. */
  site: Partial<Site>;
  /** What the server told of its customer. */
  info?: Customer;
  /** Of all the customer's sites. */
  photos: readonly PhotoRecord[];
  /**
   * Typed from the selector's result, so a setting added there is known here without a second
   * declaration.
   */
  settings: ReturnType<typeof selectSettingsFromReduxState>;
  isSessionNotFound: boolean;
  appColor?: string | null;
  dispatch: Dispatch;
}

interface SiteDetailsState extends ReportFields, RouteFields {
  /** A relocation is under way. */
  relocateProcess: boolean;
  /**
   * Shows the photos in place of the details, as long as the site has a customerId.
   */
  redirectToPhotos: boolean;
}

/** One customer's site, and what the worker can do with it. */
export class SiteDetailsView extends ChangeScreen<SiteDetailsProps, SiteDetailsState> implements MovingScreen {
  static defaultProps = { site: {}, photos: [] };
  /**
   * The route starts from the same unknown values that render falls back on for a site without a
   * location.
   */
  override state: SiteDetailsState = {
    relocateProcess: false,
    redirectToPhotos: false,
    ...unknownRoute,
  };
  protected override readonly notices = { success: "site.labelPopupRepositioned" } as const;
  /**
   * One object per screen, kept outside the state: what is written into it causes no render, and
   * readonly fixes the object but not its fields.
   */
  readonly relocate: NonNullable<MovingScreen["relocate"]> = {};

  /**
   * Runs once per mount, so a later change of the props starts neither request. Neither waits for
   * the other: the route can be looked for while the customer is still on its way.
   */
  override componentDidMount() {
    const { site, info, settings, dispatch } = this.props;
    const { customerId, location } = site;
    const { serverUrl, sessionId, mapServer } = settings;
    // A customer that is in the store already is not asked for again.
    if (customerId && !info)
      behindLoader(this, () => dispatch(fetchGetCustomer(serverUrl, sessionId, customerId, this)));
    if (location) findRouteFromCurrentPosition(location, mapServer, this);
  }

  /**
   * Site and settings are read at the tap and kept by the callback, so a planning that arrives
   * while the position is being found cannot turn the new coordinates to another site.
   */
  private readonly relocateSite = () => {
    const { site, settings, dispatch } = this.props;
    const { customerId, customerName } = site;
    relocateTo(this, ({ coords }) => {
      // The position's longitude and latitude become lon and lat, and the customer's id and name
      // go along unchanged.
      const customer = { customerId, customerName, location: { lon: coords.longitude, lat: coords.latitude } };
      dispatch(fetchUpdateCustomer(settings.serverUrl, settings.sessionId, JSON.stringify(customer), this));
    });
  };

  private readonly handlePhotoClick = () => this.setState({ redirectToPhotos: true });

  /**
   * Photos belong to the customer and not to the appointment, which is why the id handed over is
   * the customerId.
   */
  private renderPhotos(customerId: string) {
    const { photos, settings, dispatch } = this.props;
    return (
      <PhotoManagement
        id={customerId}
        photosTaken={photos}
        addFunction={(id, photo) => dispatch(addSitePhoto(id, photo))}
        deleteFunction={(id, photo) => dispatch(discardSitePhoto(id, photo))}
        uploadFunction={(selected, page) => dispatch(fetchSendSitePhotos(settings, customerId, selected, page))}
        comp={this}
      />
    );
  }

  /**
   * Relocating and photos both need a customer: without a customerId their handlers stay
   * undefined. The photo count covers the customer's other sites too.
   */
  private renderActions(eventId: string) {
    const { site, photos, settings } = this.props;
    const { customerId, location } = site;
    return (
      <PlaceActions
        kind="site"
        id={eventId}
        settings={settings}
        isLocated={isKnownPlace(location)}
        screen={this}
        onRelocate={customerId ? this.relocateSite : undefined}
        onPhotos={customerId ? this.handlePhotoClick : undefined}
        photoCount={photos.length}
      />
    );
  }

  override render() {
    // The router's location is renamed because the site has a location of its own. The back link
    // leads to the page in navigateFrom, or else to /sites, and hands since on.
    const { site, info, settings, appColor, location: route } = this.props;
    const { eventId, customerId, customerName, location, contact } = site;
    // If the planning loses the site while the photos are open, customerId becomes undefined and
    // the details page comes back.
    if (this.state.redirectToPhotos && customerId) return this.renderPhotos(customerId);
    // A site without a location gets unknownRoute instead of the state, so a route found earlier
    // is not shown for a place that is gone.
    return (
      <Page id="detailSitePage">
        <Header>
          <PopupRefreshLoader component={this} />
          <CustomBackButton href={{ pathname: route.state?.navigateFrom ?? "/sites", state: { since: route.since } }} />
          <Message id="site.detailsHeader" as="h1" className="header-title" />
        </Header>
        <Content>
          {settings.canAccessBrevalisMap && eventId && isPlace(location) && (
            <MapPreview eventId={eventId} route={this.state} />
          )}
          <PlaceAddress name={customerName} location={location} canAccessExternalApp={settings.canAccessExternalApp} />
          <PlaceWay {...(location ? this.state : unknownRoute).computeRoute} />
          {isReachable(contact) && <ContactBlock {...contact} iconColor={appColor} />}
          <BlockDivider />
          {info?.description && (
            <FieldDetailsBlock title="task.labelDescription" content={info.description} hasBorder />
          )}
          <CustomerHistory of={site} settings={settings} />
          {eventId && this.renderActions(eventId)}
          <PopupLoader component={this} idTextLoader="loader.upload" />
          {this.createNotif()}
        </Content>
      </Page>
    );
  }
}

const selectSettingsFromReduxState = steady((state: RootState) => ({
  ...placeSettings(state),
  canViewCustomerPreviousEventDate: state.settings.canViewCustomerPreviousEventDate,
  canViewCustomerNextEventDate: state.settings.canViewCustomerNextEventDate,
}));

/**
 * Shared empty values: a new literal at each run of mapStateToPropsDetails would look like a
 * changed prop to connect and render the screen again after unrelated store changes.
 */
const nothing: Partial<Site> = {};
const noPhotos: readonly PhotoRecord[] = [];

/**
 * Customers lie in the sites state under their own ids, beside its fixed fields. Object.hasOwn
 * keeps an id that equals an inherited name, such as toString, from yielding a function.
 */
function mapStateToPropsDetails(state: RootState, { eventId }: { eventId: string }) {
  const { sites, app } = state;
  const site = siteAt(sites, eventId) ?? nothing;
  const { customerId } = site;
  return {
    site,
    info: customerId && Object.hasOwn(sites, customerId) ? (sites[customerId] as Customer) : undefined,
    photos: customerId ? photosOfCustomer(sites, customerId) : noPhotos,
    settings: selectSettingsFromReduxState(state),
    isSessionNotFound: app.isSessionNotFound,
    appColor: app.appColor,
  };
}

export const ReduxSiteDetailsView = withLocation(connect(mapStateToPropsDetails)(SiteDetailsView));
