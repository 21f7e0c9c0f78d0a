import type { EventsKey } from "ol/events";
import type OlMap from "ol/Map";
import type MapBrowserEvent from "ol/MapBrowserEvent";
import { unByKey } from "ol/Observable";
import Overlay from "ol/Overlay";
import { PureComponent, type ReactNode } from "react";
import { createPortal } from "react-dom";
import { createPopupElement, MapPopup } from "./map-popup";
import type { LonLat } from "./map-types";
import { toMapPoint } from "./projections";

interface InfoBubble2Props {
  map?: OlMap;
  /** A message key. */
  header?: string;
  content?: ReactNode;
  /** A new record opens the popup anew. */
  position?: LonLat | null;
  /** How far above the point the popup stands, in pixels. */
  offset?: { top: number };
  isClosable?: boolean;
  /** The owner takes the popup away. */
  onCloseInfoBubble?: () => void;
}

/** A popup above a point of the map, which moves so that the popup can be seen. */
export default class InfoBubble2 extends PureComponent<InfoBubble2Props> {
  private readonly element = createPopupElement();
  private overlay?: Overlay;
  private listening: EventsKey[] = [];

  override componentDidMount() {
    this.addPopup();
  }

  override componentDidUpdate(previous: InfoBubble2Props) {
    const { map, position, content } = this.props;
    // An open popup leaves the map to the user, whatever it tells by now.
    if (this.overlay && map === previous.map && position === previous.position && content && this.isAllowed()) return;
    this.removePopup(previous.map);
    this.addPopup();
  }

  override componentWillUnmount() {
    this.removePopup(this.props.map);
  }

  private isAllowed = () => this.props.map?.get("activateTooltip") !== false;

  private addPopup() {
    const { map, position, content, offset = { top: 34 } } = this.props;
    if (!map || !position || !content || !this.isAllowed()) return;
    const overlay = new Overlay({
      element: this.element,
      positioning: "bottom-center",
      offset: [0, -offset.top],
      position: toMapPoint(position),
    });
    this.overlay = overlay;
    this.element.firstElementChild?.setAttribute("positionning", "bottom-center");
    map.addOverlay(overlay);
    this.listening = [
      map.on("singleclick", this.checkCloseInfoBubble),
      // The screen that shows the popup may move the view as well: what is hidden is known once that is drawn.
      map.once("postrender", () => overlay.panIntoView({ animation: { duration: 250 } })),
    ];
    map.render();
  }

  private removePopup(map?: OlMap) {
    unByKey(this.listening);
    this.listening = [];
    if (this.overlay) map?.removeOverlay(this.overlay);
    this.overlay = undefined;
  }

  private readonly close = () => this.props.onCloseInfoBubble?.();

  private readonly checkCloseInfoBubble = ({ originalEvent }: MapBrowserEvent) => {
    if (!this.element.contains(originalEvent.target as Node)) this.close();
  };

  override render() {
    const { map, header, isClosable, content } = this.props;
    if (!map || !this.isAllowed()) return null;
    return createPortal(
      <MapPopup header={header} isClosable={isClosable} onClose={this.close}>
        {content}
      </MapPopup>,
      this.element,
    );
  }
}
