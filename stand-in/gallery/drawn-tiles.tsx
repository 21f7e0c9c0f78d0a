/*
 * Gives a map a bottom layer whose tiles are SVG drawings made in the browser, each labelled with
 * its own tile coordinates. The component draws nothing itself and acts on the map that it
 * receives as a prop.
 */
import TileLayer from "ol/layer/Tile";
import type OlMap from "ol/Map";
import XYZ from "ol/source/XYZ";
import { Component } from "react";

const roads = "M0 70H256M0 190H256M60 0V256M200 0V256M0 256L256 0";

/**
 * Without the encoding, the # of the colours would end the data URL early.
 */
const tile = (name: string) =>
  `data:image/svg+xml;charset=utf-8,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256">
    <rect width="256" height="256" fill="#eef0e6"/><circle cx="130" cy="130" r="40" fill="#cfe3bd"/>
    <path d="${roads}" stroke="#fff" stroke-width="10"/><path d="${roads}" stroke="#f3d58b" stroke-width="6"/>
    <text x="66" y="60" font-size="11" font-family="sans-serif" fill="#8a8f80">${name}</text></svg>`,
  )}`;

/** A ground for maps that needs no server. */
export class DrawnTiles extends Component<{ map?: OlMap; displayInLayerSwitcher?: boolean }> {
  static defaultProps = { displayInLayerSwitcher: true };
  private readonly layer = new TileLayer({
    source: new XYZ({ tileUrlFunction: (place) => tile(place.join(" / ")) }),
  });

  override componentDidUpdate({ map }: { map?: OlMap }) {
    // Inserts the layer on the update in which the map prop first appears; index 0 puts it beneath
    // the other layers.
    if (!map) this.props.map?.getLayers().insertAt(0, this.layer);
  }

  override render() {
    return null;
  }
}
