import BVMap from "bv-components/map";
import ScaleLine from "bv-components/map/control/ScaleLine";
import InfoBubble2 from "bv-components/map/infoBubble2";
import Brevalis from "bv-components/map/layer/Brevalis";
import type { LayerConf } from "bv-components/map/layer-types";
import type { ExtentRecord, LonLat, Margins, MarkerRecord } from "bv-components/map/map-types";
import { Message } from "bv-react-utils/intl";
import type { PositionFix } from "phone/bridge";
import { createRef, PureComponent, type ReactNode } from "react";
import { Button, Content, ListViewAlphabet, Page } from "../../components/base-components";
import type { Dispatch } from "../../store/state";
import { MapBackButton, MapGPSButton } from "../map-buttons";
import type { MapSettings } from "../map-settings";
import { getCurrentPosition } from "../utils/utils";
import { AccordionList } from "./accordionList";
import { extentAround, type MarkerPlace, myPosition, ownMarker, placeOf } from "./map-drawing";
import { type PositionSender, ReduxPositionSender } from "./position-sender";

export interface MapScreenProps {
  settings: MapSettings;
  /** False: a notice stands in the map's place. A map that is shown all the same is not told. */
  isNetworkAvailable?: boolean;
  dispatch: Dispatch;
}

interface MapScreenState {
  /** The pin whose popup is open. */
  opened?: MarkerPlace;
  /** The pin or the name that was tapped last, or the worker whom the GPS button has found: the view went there. */
  chosen?: MarkerPlace;
  /** Where the worker is. */
  position?: PositionFix;
  isCenterCoords: boolean;
  /** The view is fitted to all that the map shows: a new record each time that the worker asks for it. */
  all?: object;
  /** Told only where the list changes what the map shows. */
  isListOpen: boolean;
}

/** What the popup of a pin tells. */
export interface Told {
  /** A name, or a message key. */
  name?: string;
  details?: ReactNode;
  place?: LonLat;
}

export interface ListEntry {
  id: string;
  name: string;
}

/** A map that fills the screen, with a list of those who are on it. */
export abstract class MapScreen<Props extends MapScreenProps> extends PureComponent<Props, MapScreenState> {
  override state: MapScreenState = { isCenterCoords: false, all: {}, isListOpen: false };
  private readonly sender = createRef<PositionSender>();

  protected abstract readonly zoom: number;
  /** The list's title, a message key. */
  protected abstract readonly listLabel: string;
  /** Whether all is in view again while the list is open. */
  protected readonly listShowsAll: boolean = false;
  protected readonly extentPadding: Margins = [110, 115, 100, 24];

  /** The pins, but for the worker's own. */
  protected abstract markers(): MarkerRecord[];
  /** Where the view is while the worker has chosen nothing else. */
  protected abstract home(): LonLat | undefined;
  /** What a tap on a pin, or on a name of the list, tells. */
  protected abstract tellOf(id: string): Told | undefined;
  /** Nothing when there is nobody to list. */
  protected abstract listed(): readonly ListEntry[] | undefined;

  protected layers(): LayerConf[] {
    return [];
  }

  protected extentOf(markers: readonly MarkerRecord[]): ExtentRecord | null {
    return markers.length > 1 ? extentAround(markers) : null;
  }

  /** Takes a position of the worker. A screen that has closed does not go on with it. */
  protected showWorker(position: PositionFix, view: Partial<MapScreenState>, then?: () => void) {
    this.setState((state) => {
      // The first one may come when the worker has chosen a pin already.
      const isLate = !state.position && state.chosen;
      return isLate ? { ...state, position } : { ...state, position, chosen: undefined, ...view };
    }, then);
  }

  private readonly updateCurrentCoords = (position: PositionFix) =>
    this.setState({
      position,
      chosen: { id: myPosition, ...placeOf(position) },
      opened: undefined,
      all: undefined,
    });

  protected readonly locate = () => getCurrentPosition(this.updateCurrentCoords);

  private readonly onMarkerClick = (opened: MarkerPlace) => this.recenterOnClick(opened);

  private readonly handleMarkerClick = (id: string) => {
    const place = this.tellOf(id)?.place;
    if (place) this.recenterOnClick({ id, ...place });
  };

  private recenterOnClick(opened: MarkerPlace) {
    this.setState({ opened, chosen: opened, all: undefined });
  }

  private readonly onCloseInfoBubble = () => this.setState({ opened: undefined });

  private readonly openList = () => {
    if (this.listShowsAll) this.setState({ isListOpen: true, all: {} });
  };

  private readonly closeList = () => {
    this.onCloseInfoBubble();
    if (this.listShowsAll) this.setState({ isListOpen: false, all: undefined });
  };

  protected readonly handleSentMyPosClick = () => this.sender.current?.start();

  /** Called when the worker sends the own position. */
  protected readonly onSend?: () => void;

  private createList() {
    const entries = this.listed();
    if (!entries) return <Message id="map.noOtherSite" as="p" />;
    return (
      <ListViewAlphabet className="map-list">
        {entries.map(({ id, name }) => (
          <li key={id}>
            <button type="button" onClick={() => this.handleMarkerClick(id)}>
              {name}
            </button>
          </li>
        ))}
      </ListViewAlphabet>
    );
  }

  private renderBubble() {
    const { opened } = this.state;
    if (!opened) return null;
    const id = String(opened.id);
    const isWorker = id === myPosition;
    const { name = id, details } = (!isWorker && this.tellOf(id)) || {};
    return (
      <InfoBubble2
        position={opened}
        isClosable
        header={name}
        onCloseInfoBubble={this.onCloseInfoBubble}
        content={
          <div className="map-popup-content">
            {isWorker ? (
              <Button onClick={this.handleSentMyPosClick}>
                <Message id="colleague.myPosition" />
              </Button>
            ) : (
              details
            )}
          </div>
        }
      />
    );
  }

  private renderMap() {
    const { chosen, position, isCenterCoords, all } = this.state;
    const markers = this.markers();
    if (position) markers.push({ ...ownMarker(position), zIndex: chosen?.id === myPosition ? 2 : 0 });
    const home = this.home();
    const own = position && (isCenterCoords || !home) ? placeOf(position) : undefined;
    // A single pin without a place of its own would be shown as close as the map goes.
    const only = markers.length === 1 ? markers[0] : null;
    const extent = all ? this.extentOf(markers) : null;
    return (
      <BVMap
        height="100%"
        zoom={this.zoom}
        center={chosen ?? own ?? home ?? only}
        chosen={all ?? chosen}
        extent={extent}
        extentPadding={extent ? this.extentPadding : undefined}
        markers={markers}
        layers={this.layers()}
        forceRefresh
        onMarkerClick={this.onMarkerClick}
      >
        <Brevalis {...this.props.settings.tiles} />
        <ScaleLine />
        {this.renderBubble()}
      </BVMap>
    );
  }

  protected renderBackControl(): ReactNode {
    return <MapBackButton />;
  }

  /** Further buttons and notices over the map. */
  protected renderTools(): ReactNode {
    return null;
  }

  override render() {
    return (
      <Page id="mapPage">
        <Content className="map-content">
          {this.renderBackControl()}
          <ReduxPositionSender ref={this.sender} onSend={this.onSend} />
          <MapGPSButton onClick={this.locate} />
          {this.renderTools()}
          <AccordionList
            label={this.listLabel}
            list={this.createList()}
            onOpen={this.openList}
            onClose={this.closeList}
          />
          {this.props.isNetworkAvailable === false ? (
            <Message id="appli.msgPendingPhoto" as="p" className="map-waiting" />
          ) : (
            this.renderMap()
          )}
        </Content>
      </Page>
    );
  }
}
