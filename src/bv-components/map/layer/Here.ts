/*
 * Builds map layers from HERE tiles, in colour or in grey, and keeps one on a map while its
 * component is mounted. The component calls showLayer after mounting and after every update, so a
 * map that arrives late still gets its layer. createHereLayer also works without React, for a
 * caller that adds the layer to a map by itself. The shape of the placing properties, the
 * attribution and the marking of extra layers are shared with other tile layers.
 */
import { deployment } from "deployment";
import ImageLayer from "ol/layer/Image";
import type Layer from "ol/layer/Layer";
import TileLayer from "ol/layer/Tile";
import type OlMap from "ol/Map";
import XYZ from "ol/source/XYZ";
import { PureComponent } from "react";
import { getBlackAndWhiteLayerSource, LAYER_BW_CLASS_NAME } from "./blackAndWhiteLayer";

export const ATTRIBUTION = "&copy; 2020 Brevalis - HERE";

/** How a tile layer stands on its map, whoever draws its tiles. */
export interface TileLayerPlace {
  map?: OlMap;
  name: string;
  visible: boolean;
  displayInLayerSwitcher: boolean;
  layerId?: string;
  /** Above the others, not the ground under them. */
  extraLayer?: boolean;
  blackAndWhite?: boolean;
  onChangeExtraLayerVisibility?: ((value: unknown) => void) | null;
}

export interface HereOptions extends Omit<TileLayerPlace, "map"> {
  appId: string;
  appCode: string;
  base: string;
  baseUrl?: string;
  type: string;
  scheme: string;
}

/**
 * With the default base, type and scheme the path becomes
 * "/maptile/2.1/maptile/newest/normal.day/{z}/{x}/{y}/256/png". The blocks {z}, {x}, {y} and {1-4}
 * are left in place for OpenLayers, which fills them in for each tile. With neither a baseUrl nor
 * a configured host there is no address at all.
 */
function tileAddress({ baseUrl, base, type, scheme, appId, appCode }: HereOptions): string | undefined {
  const service = baseUrl || (deployment.hereHost && `https://{1-4}.{base}.${deployment.hereHost}`);
  if (!service) return undefined;
  const values = { "{base}": base, "{type}": type, "{scheme}": scheme, "{app_id}": appId, "{app_code}": appCode };
  // The value is given through a function because a "$" in a plain replacement string could be
  // read as a pattern. Each block is replaced only where it first occurs.
  return Object.entries(values).reduce(
    (address, [block, value]) => address.replace(block, () => value),
    `${service}/maptile/2.1/{type}/newest/{scheme}/{z}/{x}/{y}/256/png?app_id={app_id}&app_code={app_code}`,
  );
}

export function createHereLayer(options: HereOptions): Layer {
  const { name, visible, displayInLayerSwitcher, layerId, onChangeExtraLayerVisibility, blackAndWhite } = options;
  const properties = { name, displayInLayerSwitcher, layerId, onChangeExtraLayerVisibility };
  const tiles = (more = {}) =>
    new XYZ({ url: tileAddress(options), attributions: ATTRIBUTION, crossOrigin: "anonymous", ...more });
  // An endless preload fetches the tiles of all coarser levels too, so that zooming out or moving
  // finds something to show.
  if (!blackAndWhite) return new TileLayer({ properties, visible, preload: Number.POSITIVE_INFINITY, source: tiles() });
  const source = getBlackAndWhiteLayerSource(tiles({ transition: 0 }));
  return new ImageLayer({ properties, visible, source, className: LAYER_BW_CLASS_NAME });
}

export default class Here extends PureComponent<HereOptions & { map?: OlMap }> {
  static defaultProps = {
    appId: deployment.hereAppId,
    appCode: deployment.hereAppCode,
    base: "base",
    type: "maptile",
    scheme: "normal.day",
    name: "Here",
    visible: true,
    displayInLayerSwitcher: true,
  };

  private layer?: Layer;

  override componentDidMount() {
    this.showLayer();
  }

  override componentDidUpdate() {
    this.showLayer();
  }

  override componentWillUnmount() {
    if (this.layer) this.props.map?.removeLayer(this.layer);
  }

  private showLayer() {
    const { map, extraLayer, visible, ...options } = this.props;
    // The options are read only when the layer is made; from then on just extraLayer and visible
    // reach it.
    if (map && !this.layer) {
      this.layer = createHereLayer({ ...options, visible });
      map.addLayer(this.layer);
    }
    // An extraLayer that turns false again does not undo the mark.
    if (extraLayer) markAsExtra(this.layer);
    this.layer?.setVisible(visible);
  }

  override render() {
    return null;
  }
}

/**
 * Layers without a z-index of their own count as 0, so 1 lifts this one above them whatever their
 * order in the list. Without a layer nothing happens.
 */
export function markAsExtra(layer?: Layer) {
  layer?.set("extraLayer", true);
  layer?.setZIndex(1);
}
