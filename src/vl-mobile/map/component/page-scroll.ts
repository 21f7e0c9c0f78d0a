import DragPan from "ol/interaction/DragPan";
import type OlMap from "ol/Map";
import type MapBrowserEvent from "ol/MapBrowserEvent";
import { Component } from "react";

/** Leaves the swipes of one finger over a map to the page that it stands in; two fingers move the map. */
export class PageScroll extends Component<{ map?: OlMap }> {
  override componentDidUpdate({ map: previous }: { map?: OlMap }) {
    const { map } = this.props;
    if (!map || previous) return;
    const usual = map.getInteractions().getArray();
    for (const interaction of [...usual]) if (interaction instanceof DragPan) map.removeInteraction(interaction);
    const condition = ({ activePointers, originalEvent }: MapBrowserEvent) =>
      activePointers?.length === 2 || (originalEvent as PointerEvent).pointerType === "mouse";
    map.addInteraction(new DragPan({ condition }));
  }

  override render() {
    return null;
  }
}
