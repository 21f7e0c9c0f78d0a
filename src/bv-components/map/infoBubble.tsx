import { calcAutoPosition } from "bv-react-utils/position";
import type { EventsKey } from "ol/events";
import type OlMap from "ol/Map";
import type MapBrowserEvent from "ol/MapBrowserEvent";
import { unByKey } from "ol/Observable";
import Overlay, { type Positioning } from "ol/Overlay";
import { PureComponent, type ReactNode } from "react";
import { createPortal } from "react-dom";
import { createPopupElement, MapPopup } from "./map-popup";
import type { LonLat } from "./map-types";
import { toMapPoint } from "./projections";

const POINTER_OFFSET_X = 20;
const POINTER_OFFSET_Y = 10;

/** Tried in this order; the second word is the side of the point at which the popup begins. */
const placements = ["top center", "top left", "top right", "bottom center", "bottom left", "bottom right"];

export interface InfoBubbleProps {
  map?: OlMap | null;
  /** A message key. */
  header?: string | null;
  content?: ReactNode;
  position?: LonLat | null;
  /** How far the marked thing reaches above and below its point, in pixels. */
  offset: { top: number; bottom: number };
  isClosable?: boolean;
  onCloseInfoBubble?: () => void;
  /** The map moves where the popup would not fit into it. */
  autoPan: boolean;
}

/** A popup that stands where the map has room for it, around a point. */
export default class InfoBubble extends PureComponent<InfoBubbleProps> {
  static defaultProps = { offset: { top: 32, bottom: 2 }, autoPan: true };

  private readonly element = createPopupElement();
  private readonly overlay = new Overlay({ element: this.element });
  private listening: EventsKey[] = [];
  private mayPan = false;

  override componentDidMount() {
    this.manageInfoBubble(true);
  }

  override componentDidUpdate(previous: InfoBubbleProps) {
    const { map, position } = this.props;
    this.manageInfoBubble(!this.overlay.getMap() || map !== previous.map || position !== previous.position);
  }

  override componentWillUnmount() {
    this.hide();
  }

  private manageInfoBubble(isOpening: boolean) {
    const { map, position, content, autoPan } = this.props;
    this.hide();
    if (!map || !position || !content) return;
    if (isOpening) this.mayPan = autoPan;
    map.addOverlay(this.overlay);
    this.listening = [map.on("moveend", this.place), map.on("singleclick", this.checkCloseInfoBubble)];
    this.place();
  }

  private hide() {
    unByKey(this.listening);
    this.listening = [];
    this.overlay.getMap()?.removeOverlay(this.overlay);
  }

  private readonly place = () => {
    const { map, position, offset } = this.props;
    const point = position && toMapPoint(position);
    const pixel = point && map?.getPixelFromCoordinate(point);
    const viewport = map?.getViewport();
    // Before the map is drawn it has no pixels; the end of its first move places the popup.
    if (!pixel || !viewport) return;
    const [x, y] = pixel;
    this.overlay.setPosition(point);
    const [top, bottom] = [y - offset.top, y + offset.bottom];
    const placement = calcAutoPosition(this.element.firstElementChild, {
      alignRect: { left: x, right: x, width: 0, top, bottom, height: bottom - top },
      constraintRect: viewport.getBoundingClientRect(),
      positionList: placements,
      translateX: POINTER_OFFSET_X,
      enlargeY: POINTER_OFFSET_Y + 1,
    });
    if (placement?.success) this.show(placement.position as string);
    else this.makeRoom();
  };

  private show(placement: string) {
    const { offset } = this.props;
    const [side, start] = placement.split(" ");
    const positioning = `${side === "top" ? "bottom" : "top"}-${start}` as Positioning;
    this.overlay.setPositioning(positioning);
    this.overlay.setOffset([
      { left: -POINTER_OFFSET_X, right: POINTER_OFFSET_X }[start] ?? 0,
      side === "top" ? -(POINTER_OFFSET_Y + offset.top) : POINTER_OFFSET_Y + offset.bottom,
    ]);
    this.element.firstElementChild?.setAttribute("positionning", positioning);
  }

  /** Once only: in a map that is too small for the popup the next place would be no better. */
  private makeRoom() {
    if (this.mayPan) {
      this.mayPan = false;
      this.show("top center");
      this.overlay.panIntoView({ animation: { duration: 0 } });
    } else this.overlay.setPosition(undefined);
  }

  private readonly close = () => {
    this.hide();
    this.props.onCloseInfoBubble?.();
  };

  private readonly checkCloseInfoBubble = ({ originalEvent }: MapBrowserEvent) => {
    if (!this.element.contains(originalEvent.target as Node)) this.props.onCloseInfoBubble?.();
  };

  override render() {
    const { header, isClosable, content } = this.props;
    return createPortal(
      <MapPopup header={header} isClosable={isClosable} onClose={this.close}>
        {content}
      </MapPopup>,
      this.element,
    );
  }
}
