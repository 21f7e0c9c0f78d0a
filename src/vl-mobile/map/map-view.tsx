/*
 * Shows a record of the planning either as a small preview or on the full map of its day. The
 * preview takes its way from the props, while the full map collects the day's pins and asks for a
 * route when it mounts. Until that route arrives a waiting text is shown, which turns into an
 * error text if the request fails. The connected version finds the record by eventId among the
 * events, then among the sites.
 */
import type { MarkerRecord } from "bv-components/map/map-types";
import { Message } from "bv-react-utils/intl";
import { deployment } from "deployment";
import { PureComponent } from "react";
import { connect } from "react-redux";
import { Content, Page } from "../components/base-components";
import { recordAt } from "../store/event-records";
import { selectEventsListFromState } from "../store/planning-day";
import type { RootState } from "../store/state";
import { DayBackControl, DayMap, type DayMapProps } from "./component/day-map";
import { ownMarker } from "./component/map-drawing";
import { PreviewMap, type PreviewProps } from "./component/preview-map";
import { dayMarkers, daySteps, isPlace, type ShownRecord } from "./day-places";
import { findCustomersAround, getRoute } from "./map-actions";
import { mapSettings } from "./map-settings";
import type { RouteReply } from "./route-request";
import { getCurrentPosition } from "./utils/utils";

export { checkExistingMarkerId } from "./day-places";
export * from "./map-buttons";

interface MapViewProps extends DayMapProps, PreviewProps {
  /** Only the way to the record, on a small map. */
  isPreview?: boolean;
}

interface MapViewState {
  /** As they were when the screen opened. */
  markers: readonly MarkerRecord[];
  /**
   * Its presence switches the screen from the waiting text to the map.
   */
  route?: RouteReply;
  errorRoute: boolean;
}

/** The map of the day around one record of the planning. */
export class MapView extends PureComponent<MapViewProps, MapViewState> {
  override state: MapViewState = { markers: [], errorRoute: false };

  override componentDidMount() {
    const { event, isPreview, dispatch } = this.props;
    // This runs for the preview too. The customers found go to the store, from where they come
    // back as a prop. A location of 0,0 counts as unknown and starts no search.
    if (isPlace(event.location)) dispatch(findCustomersAround(event.location.lon, event.location.lat));
    if (!isPreview) this.findDay();
  }

  private findDay() {
    const { event, dailyEvents, dispatch } = this.props;
    // This has to come before the position is asked for: it replaces the whole list, and would
    // wipe out an own marker that was already added.
    this.setState({ markers: dayMarkers(dailyEvents, event) });
    // The position may come before or after the route, so the marker is appended to whatever list
    // the state holds by then. Without a position the day's pins stay as they are.
    getCurrentPosition((position) => this.setState(({ markers }) => ({ markers: [...markers, ownMarker(position)] })));
    // A thunk hands back the settings of this moment. Taking them as props would draw the map anew
    // whenever they change.
    const { mapServer, trackingServerAppKey, trackingServerAppToken } = dispatch((_, getState) => getState().settings);
    getRoute({
      steps: daySteps(dailyEvents),
      url: mapServer,
      user: deployment.routeServiceUser,
      password: deployment.routeServicePassword,
      appkey: trackingServerAppKey,
      apptoken: trackingServerAppToken,
      // A reply with a status such as "NONE" arrives here as well, so the map can open without a
      // usable way.
      success: (route) => this.setState({ route }),
      error: () => this.setState({ errorRoute: true }),
    });
  }

  override render() {
    const { markers, route, errorRoute } = this.state;
    const { isPreview, event, settings, fullViewPath, previewMarkers, previewGeometry, previewExtent } = this.props;
    if (isPreview)
      return (
        <PreviewMap
          {...{ settings, fullViewPath, previewMarkers, previewGeometry, previewExtent }}
          place={event.location}
          zoom={15}
        />
      );
    // The pins are those of the opening, so a later change of dailyEvents does not move or
    // renumber them.
    if (route) return <DayMap {...this.props} stops={markers} route={route} />;
    return (
      <Page id="mapPage">
        <Content className="map-content">
          <DayBackControl eventId={this.props.eventId} />
          <Message id={errorRoute ? "error.textNetwork" : "loader.loading"} as="p" className="map-waiting" />
        </Content>
      </Page>
    );
  }
}

export default MapView;

/**
 * One shared object keeps the event prop the same from call to call; a new one each time would
 * make connect render after every store change.
 */
const nothing: ShownRecord = {};

/**
 * The own-key check keeps an id such as "constructor" from finding something inherited from
 * Object.prototype.
 */
const selectEventFromState = ({ events, sites }: RootState, eventId: string): ShownRecord =>
  recordAt(events, eventId) ?? (Object.hasOwn(sites.byEvent, eventId) ? sites.byEvent[eventId] : nothing);

function mapStateToProps(state: RootState, { eventId }: { eventId: string }) {
  const dailyEvents = selectEventsListFromState(state);
  const event = selectEventFromState(state, eventId);
  // The comparison is by identity, so isCurrentDayEvent is true only if the very record found by
  // eventId is in the day's list. An id that finds nothing gives false.
  return {
    event,
    dailyEvents,
    customers: state.map.customers,
    settings: mapSettings(state),
    isCurrentDayEvent: dailyEvents.some((record) => record === event),
  };
}

export const ReduxMapView = connect(mapStateToProps)(MapView);
