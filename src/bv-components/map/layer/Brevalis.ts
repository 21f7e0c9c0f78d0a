/*
 * Keeps one WMTS tile layer on an OpenLayers map for as long as the component is mounted; React
 * itself draws nothing. Mounting and every update try to ask for the layer's version, but just the
 * first try that has a url sends a request. The answer and each update then both lead to
 * showLayer, which acts once a map and a version are both there, whichever came last. After that
 * the layer is never rebuilt: updates touch only its visibility, and unmounting takes it off the
 * map.
 */
import { deployment } from "deployment";
import ImageLayer from "ol/layer/Image";
import type Layer from "ol/layer/Layer";
import TileLayer from "ol/layer/Tile";
import WMTS from "ol/source/WMTS";
import WMTSTileGrid from "ol/tilegrid/WMTS";
import { onNetworkChange } from "phone/phone";
import { Component } from "react";
import { MERCATOR } from "../projections";
import { getBlackAndWhiteLayerSource, LAYER_BW_CLASS_NAME } from "./blackAndWhiteLayer";
import { ATTRIBUTION, markAsExtra, type TileLayerPlace } from "./Here";
import { askLayerVersion } from "./layer-version";

export interface TileLayerSettings extends TileLayerPlace {
  url: string;
  layer: string;
  style: string;
  appkey: string;
  apptoken: string;
  useCrossOrigin: boolean;
  opacity: number;
  legend: object | null;
}

const EDGE = 20037508.342789244;
const levels = Array.from({ length: 22 }, (_, level) => level);

/**
 * Level 0 shows the whole square world in one 256-pixel tile, about 156543 metres per pixel, and
 * each level halves that: about 78272 at level 1.
 */
const tileGrid = new WMTSTileGrid({
  origin: [-EDGE, EDGE],
  resolutions: levels.map((level) => (2 * EDGE) / 256 / 2 ** level),
  matrixIds: levels.map(String),
});

/** The tiles of the maker's map service. */
export default class Brevalis extends Component<TileLayerSettings> {
  static defaultProps = {
    url: deployment.wmtsUrl,
    layer: "STANDARD",
    style: "STANDARD",
    name: "Brevalis",
    appkey: deployment.appKey,
    apptoken: deployment.appToken,
    useCrossOrigin: true,
    visible: true,
    displayInLayerSwitcher: true,
    blackAndWhite: false,
    extraLayer: false,
    opacity: 1,
    legend: null,
    onChangeExtraLayerVisibility: null,
  };

  private layer?: Layer;
  /** Nothing until the service has answered; empty when it has none. */
  private version?: string;
  private isAsked = false;
  private mounted = false;
  private stopListening?: () => void;

  override componentDidMount() {
    this.mounted = true;
    // A tile that could not be had is not asked for again otherwise.
    this.stopListening = onNetworkChange("online", () => this.layer?.getSource()?.refresh());
    this.getLayerVersion();
  }

  override componentDidUpdate({ visible }: TileLayerSettings) {
    // A screen may draw its map before it knows the settings.
    this.getLayerVersion();
    this.showLayer();
    // Only a changed property is passed on, so a visibility set on the layer itself lasts through
    // unrelated updates.
    if (visible !== this.props.visible) this.layer?.setVisible(this.props.visible);
  }

  override componentWillUnmount() {
    this.mounted = false;
    this.stopListening?.();
    if (this.layer) this.props.map?.removeLayer(this.layer);
  }

  private getLayerVersion() {
    // Without a url the flag stays unset, so that a later update which brings one can still ask.
    if (this.isAsked || !this.props.url) return;
    this.isAsked = true;
    askLayerVersion(this.props, (version) => {
      // The answer can come after unmounting; a layer added then would stay on the map, as nothing
      // would remove it.
      if (!this.mounted) return;
      this.version = version;
      this.showLayer();
    });
  }

  private showLayer() {
    const { map, extraLayer, blackAndWhite } = this.props;
    // An empty version is a valid answer and passes; only undefined means that the wait goes on.
    if (!map || this.layer || this.version === undefined) return;
    this.layer = this.createLayer();
    if (extraLayer) markAsExtra(this.layer);
    // The end of the list is drawn last, so extra and grey layers go on top, while an ordinary one
    // goes to index 0, beneath what is already there.
    map.getLayers().insertAt(extraLayer || blackAndWhite ? map.getLayers().getLength() : 0, this.layer);
  }

  private createLayer(): Layer {
    const { name, visible, opacity, displayInLayerSwitcher, layerId, legend, blackAndWhite } = this.props;
    // The handler is wrapped to look up the property when it is called, so a handler passed in
    // later is used although the layer is made once. Null stays null.
    const properties = {
      name,
      displayInLayerSwitcher,
      layerId,
      legend,
      onChangeExtraLayerVisibility:
        this.props.onChangeExtraLayerVisibility &&
        ((value: unknown) => this.props.onChangeExtraLayerVisibility?.(value)),
    };
    if (!blackAndWhite) return new TileLayer({ properties, visible, opacity, source: this.createSource() });
    // Without the fade-in of new tiles, the grey operation reads them at full opacity.
    const source = getBlackAndWhiteLayerSource(this.createSource({ transition: 0 }));
    return new ImageLayer({ properties, visible, opacity, source, className: LAYER_BW_CLASS_NAME });
  }

  private createSource(more = {}): WMTS {
    const { url, layer, style, useCrossOrigin } = this.props;
    return new WMTS({
      url: this.version ? `${url}?v=${this.version}` : url,
      layer,
      style,
      matrixSet: MERCATOR,
      format: "image/png",
      projection: MERCATOR,
      tileGrid,
      attributions: ATTRIBUTION,
      crossOrigin: useCrossOrigin ? "anonymous" : null,
      ...more,
    });
  }

  override render() {
    return null;
  }
}
