import RasterSource from "ol/source/Raster";
import type TileSource from "ol/source/Tile";

/** A layer with a class of its own is drawn in an element of its own. */
export const LAYER_BW_CLASS_NAME = "ol-layer black-and-white-layer";

/** Draws another source's tiles in grey. */
export function getBlackAndWhiteLayerSource(source: TileSource): RasterSource {
  return new RasterSource({
    sources: [source],
    // It runs in a worker that knows nothing of this module.
    operation: ([pixel]) => {
      const [red, green, blue, alpha] = pixel as number[];
      const lightness = 0.3 * red + 0.59 * green + 0.11 * blue;
      return [lightness, lightness, lightness, alpha];
    },
  });
}
