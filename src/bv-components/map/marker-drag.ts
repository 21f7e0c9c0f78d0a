/*
 * Builds an OpenLayers Modify interaction over a fixed set of markers and tells the host, at the
 * start and end of each drag, which feature is being moved.
 */
import Collection from "ol/Collection";
import type Feature from "ol/Feature";
import Modify from "ol/interaction/Modify";
import type VectorLayer from "ol/layer/Vector";
import Style from "ol/style/Style";

interface DragHost {
  onStart: (marker: Feature) => void;
  onEnd: (marker: Feature) => void;
}

/** Lets these markers be dragged by their pins. */
export function createMarkerDrag(markers: Feature[], layer: VectorLayer, { onStart, onEnd }: DragHost): Modify {
  // The empty style hides the interaction's own vertex handle, and hit detection on the layer lets
  // the whole pin picture be grabbed.
  const drag = new Modify({ features: new Collection(markers), hitDetection: layer, style: new Style() });
  drag.on("modifystart", ({ features }) => onStart(features.item(0)));
  drag.on("modifyend", ({ features }) => onEnd(features.item(0)));
  return drag;
}
