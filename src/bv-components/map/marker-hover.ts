import { pointerMove } from "ol/events/condition";
import type Feature from "ol/Feature";
import Select, { type SelectEvent } from "ol/interaction/Select";
import type Layer from "ol/layer/Layer";
import type OlMap from "ol/Map";
import Icon from "ol/style/Icon";
import Style from "ol/style/Style";

const BURST_MS = 30;

interface HoverHost {
  onMarkerEnter?: (id: string | number) => void;
  onMarkerLeave?: (id: string | number) => void;
  useDefaultHoverStyle?: boolean;
}

const markerOf = (feature?: Feature): Feature | undefined => feature && (feature.get("features")?.[0] ?? feature);

/** Tells the host which marker the pointer is over. */
export class MarkerHover {
  private appliedAt = 0;
  private pending?: ReturnType<typeof setTimeout>;

  constructor(
    map: OlMap,
    private readonly host: () => HoverHost,
    isMarkersLayer: (layer: Layer) => boolean,
    isDragging: () => boolean,
  ) {
    const select = new Select({
      // Looking for a marker at each move of the pointer is work that only a listening host needs.
      condition: (event) => this.isHeard() && pointerMove(event),
      style: null,
      layers: isMarkersLayer,
      filter: (feature) => {
        const marker = markerOf(feature);
        return Boolean(marker?.getGeometry() && marker.get("id"));
      },
    });
    select.on("select", (event) => {
      if (!isDragging()) this.schedule(event);
    });
    map.addInteraction(select);
  }

  private isHeard() {
    const { onMarkerEnter, onMarkerLeave } = this.host();
    return Boolean(onMarkerEnter || onMarkerLeave);
  }

  /** Of a burst of reports only the last counts. */
  private schedule({ selected, deselected }: SelectEvent) {
    const reportedAt = Date.now();
    if (reportedAt - this.appliedAt < BURST_MS) return;
    clearTimeout(this.pending);
    this.pending = setTimeout(() => {
      this.leave(markerOf(deselected[0]));
      this.enter(markerOf(selected[0]));
      this.appliedAt = reportedAt;
    }, BURST_MS);
  }

  private leave(marker?: Feature) {
    const { onMarkerLeave } = this.host();
    if (!marker || !onMarkerLeave) return;
    const style = marker.get("styleBeforeHover");
    if (style) marker.setStyle(style);
    onMarkerLeave(marker.get("id"));
  }

  private enter(marker?: Feature) {
    const { onMarkerEnter, useDefaultHoverStyle } = this.host();
    if (!marker) return;
    if (!marker.get("styleBeforeHover")) marker.set("styleBeforeHover", marker.getStyle(), true);
    if (!onMarkerEnter) return;
    const selectedStyle = marker.get("selectedStyle");
    if (selectedStyle) {
      const look = new Style({ zIndex: 1, image: useDefaultHoverStyle ? new Icon(selectedStyle) : undefined });
      // A pin whose picture still loads is not drawn, and can't be dragged: the usual one stays below it.
      marker.setStyle(useDefaultHoverStyle ? [marker.get("styleBeforeHover"), look] : look);
    }
    onMarkerEnter(marker.get("id"));
  }

  stop() {
    clearTimeout(this.pending);
  }
}
