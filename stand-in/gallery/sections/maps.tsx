/*
 * Draws one day on a map: labelled stops, a route line and a bubble for the marker last clicked.
 * DayMap keeps the clicked marker in state and uses it as both header and position of the bubble,
 * while Closable wraps the map and can take it off the page.
 */
import BVMap from "bv-components/map";
import ScaleLine from "bv-components/map/control/ScaleLine";
import InfoBubble2 from "bv-components/map/infoBubble2";
import { LAYERKIND_VECTOR, type LayerConf } from "bv-components/map/layer-types";
import type { LonLat, MarkerRecord } from "bv-components/map/map-types";
import { Component, type ReactNode } from "react";
import { ground, Ready } from "../map-ground";
import { Sample } from "../sample";

/**
 * The order counts: the route joins the first four in turn and leaves out "My position". Another
 * stop on the route goes before that entry, and the slice has to grow with it.
 */
const stops: MarkerRecord[] = [
  { id: "Hollis Bakery", lon: -1.6188, lat: 52.2037, label: 1 },
  { id: "Greenfield Primary School", lon: -1.5921, lat: 52.2114, label: 2, color: "red" },
  { id: "Fenwick & Daughters", lon: -1.5645, lat: 52.1987, label: 3 },
  { id: "Rest", lon: -1.5822, lat: 52.1898, label: 123, color: "green" },
  { id: "My position", lon: -1.6048, lat: 52.2001, color: "blue" },
];

/**
 * An array inside a template string is joined with commas, which is the separator WKT wants:
 * LINESTRING(-1.6188 52.2037,-1.5921 52.2114 and so on.
 */
const route: LayerConf = {
  layerId: "dailyRoute",
  layerKind: LAYERKIND_VECTOR,
  opacityPercent: 100,
  objectsParams: {
    geometries: [`LINESTRING(${stops.slice(0, 4).map(({ lon, lat }) => `${lon} ${lat}`)})`],
    style: { strokeWidth: 5, strokeColor: "#3399CC", arrowKind: 1, arrowDistancePx: 50, arrowSizeInPercent: 60 },
  },
};
/**
 * Kept outside render so that opening or closing the bubble passes the same array again.
 */
const routeLayers = [route];

type Tapped = LonLat & { id: string | number };

class DayMap extends Component<object, { tapped?: Tapped }> {
  override state: { tapped?: Tapped } = {};

  private readonly open = (tapped: Tapped) => this.setState({ tapped });
  private readonly close = () => this.setState({ tapped: undefined });

  override render() {
    const { tapped } = this.state;
    return (
      <BVMap
        height="420px"
        center={{ lon: -1.59, lat: 52.2 }}
        zoom={13}
        markers={stops}
        layers={routeLayers}
        forceRefresh
        onMarkerClick={this.open}
      >
        {ground}
        <Ready />
        <ScaleLine />
        {tapped && (
          <InfoBubble2
            header={String(tapped.id)}
            position={tapped}
            isClosable
            onCloseInfoBubble={this.close}
            content={<p>14 Mill Lane, Aldermere</p>}
          />
        )}
      </BVMap>
    );
  }
}

/** The map leaves the page as a screen does. */
class Closable extends Component<{ children: ReactNode }, { closed: boolean }> {
  /**
   * Nothing sets this back to false, so the map returns only when the component is mounted anew.
   */
  override state = { closed: false };

  override render() {
    // Leaving the children out makes React unmount them, and the state of DayMap goes with them.
    if (this.state.closed) return <p>Closed</p>;
    return (
      <>
        {this.props.children}
        <button type="button" onClick={() => this.setState({ closed: true })}>
          Close the map
        </button>
      </>
    );
  }
}

export const Maps = () => (
  <>
    <Sample title="A day: its stops, the way between them, and who is there" id="day">
      <Closable>
        <DayMap />
      </Closable>
    </Sample>
  </>
);
