/*
 * Draws a small map with the way, its pins and a button to the full map. The way comes in as
 * props, and the component itself only keeps which pin was tapped and which bubble is open. Before
 * a tap the view is fitted to the way, or to the surroundings while there is no way. After a tap
 * it is centred on the pin instead.
 */
import BVMap from "bv-components/map";
import ScaleLine from "bv-components/map/control/ScaleLine";
import InfoBubble2 from "bv-components/map/infoBubble2";
import Brevalis from "bv-components/map/layer/Brevalis";
import type { ExtentRecord, LonLat } from "bv-components/map/map-types";
import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { headerIcon, IconButton } from "../../components/base-components";
import { isPlace } from "../day-places";
import type { MapSettings } from "../map-settings";
import type { RouteMarker } from "../utils/utils";
import {
  AddressBlock,
  extentAround,
  type MarkerPlace,
  myPosition,
  readBounds,
  routeLayer,
  routeMargins,
} from "./map-drawing";
import { PageScroll } from "./page-scroll";

export interface PreviewProps {
  /** Where the button in the corner leads. */
  fullViewPath?: string;
  /**
   * A tapped pin is looked up here by its id. The id also chooses the bubble's text: "arrival"
   * shows the address, and another id shows the text for the worker's own position.
   */
  previewMarkers?: readonly RouteMarker[];
  /** The way as a WKT line. */
  previewGeometry?: string | null;
  /** The box around it: "lon1,lat1;lon2,lat2". */
  previewExtent?: string | null;
}

interface PreviewMapProps extends PreviewProps {
  settings: MapSettings;
  /** Where the way leads. */
  place?: Partial<LonLat>;
  zoom: number;
  /** What is in view until the way is known. */
  surroundings?: ExtentRecord | null;
}

/** The way from the worker to a place on a small map, which leads to the full one. */
export class PreviewMap extends PureComponent<PreviewMapProps, { tapped?: LonLat; opened?: RouteMarker }> {
  /**
   * The two part ways when the bubble is closed: opened is emptied and tapped stays.
   */
  override state: { tapped?: LonLat; opened?: RouteMarker } = {};

  private readonly onPreviewMarkerClick = (tapped: MarkerPlace) => {
    const marker = this.props.previewMarkers?.find(({ id }) => id === tapped.id);
    // The copy gives the bubble a new position object at each tap, even on the same pin. A pin
    // that is not in previewMarkers leaves opened undefined, so the map is centred on it without a
    // bubble.
    this.setState({ opened: marker && { ...marker }, tapped });
  };

  /**
   * Since tapped is kept, the map stays at the pin and does not go back to the extent.
   */
  private readonly onCloseInfoBubble = () => this.setState({ opened: undefined });

  override render() {
    const { settings, place, zoom, surroundings = null, fullViewPath } = this.props;
    const { previewMarkers = [], previewGeometry, previewExtent } = this.props;
    const { tapped, opened } = this.state;
    // An empty result means there is no box yet: the extent is then the surroundings, with the
    // margins of the full map. A tap sets the extent to null, since the centre has to decide the
    // view from then on.
    const way = readBounds(previewExtent);
    return (
      <BVMap
        height="225px"
        zoom={zoom}
        center={tapped ?? (isPlace(place) ? place : null)}
        chosen={tapped}
        extent={tapped ? null : way.length ? extentAround(way) : surroundings}
        extentPadding={way.length ? routeMargins.preview : routeMargins.full}
        markers={previewMarkers}
        layers={previewGeometry ? [routeLayer("destinationRoute", previewGeometry)] : []}
        forceRefresh
        onMarkerClick={this.onPreviewMarkerClick}
      >
        <IconButton
          id="btn-accessFullMap"
          className="map-full-view-icon"
          href={fullViewPath}
          svgIcon="arrow_expand"
          svgIconProps={headerIcon}
        />
        <Brevalis {...settings.tiles} />
        <ScaleLine />
        <PageScroll />
        {opened && (
          <InfoBubble2
            position={opened}
            isClosable
            header={`map.${opened.id}.label`}
            onCloseInfoBubble={this.onCloseInfoBubble}
            content={
              <div className="map-popup-content">
                {opened.id === "arrival" ? <AddressBlock {...opened} /> : <Message id={myPosition} />}
              </div>
            }
          />
        )}
      </BVMap>
    );
  }
}
