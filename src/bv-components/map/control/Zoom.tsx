/*
 * Draws the map's zoom buttons and moves the view when one is clicked. Each button carries a
 * delta: 1 and -1 lead to an animated zoom, while 0 calls the host. A button's tooltip name serves
 * as message id, spoken label and CSS class at once.
 */
import SVGIcon from "bv-components/svg-icon";
import Tooltip from "bv-components/tooltip";
import { I18n, Message, StringSource } from "bv-react-utils/intl";
import { asButton } from "bv-react-utils/keyboard";
import { easeOut } from "ol/easing";
import type OlMap from "ol/Map";
import { PureComponent, type MouseEvent as ReactMouseEvent } from "react";
import tooltips from "./Tooltip";

interface ZoomProps {
  map?: OlMap;
  onClickCustomZoom?: () => void;
}

const buttons = [
  { delta: 0, tooltip: "customZoom", icon: "zoom_out_map" },
  { delta: 1, tooltip: "zoomIn", icon: "plus_circle_outline" },
  { delta: -1, tooltip: "zoomOut", icon: "minus_circle_outline" },
] as const;

export default class Zoom extends PureComponent<ZoomProps> {
  handleClick(delta: number, event: ReactMouseEvent) {
    event.preventDefault();
    if (delta) this.zoomByDelta_(delta);
    else this.props.onClickCustomZoom?.();
  }

  zoomByDelta_(delta: number) {
    const view = this.props.map?.getView();
    const zoom = view?.getZoom();
    // A view that has no resolution yet has no zoom to count from.
    if (!view || zoom === undefined) return;
    // Otherwise the running animation would go on beside the new one. A second click at 5.4, on
    // the way from 5 to 6, aims at 6.4 before constraining.
    if (view.getAnimating()) view.cancelAnimations();
    view.animate({ zoom: view.getConstrainedZoom(zoom + delta), duration: 250, easing: easeOut });
  }

  /**
   * Without onClickCustomZoom the button with delta 0 is left out, as it would have nothing to
   * call.
   */
  override render() {
    return (
      <StringSource strings={tooltips}>
        <I18n>
          {(intl) => (
            <div className="map-zoom">
              {buttons.map(
                ({ delta, tooltip, icon }) =>
                  (delta !== 0 || this.props.onClickCustomZoom) && (
                    <Tooltip key={tooltip} info position="left center" content={<Message id={tooltip} />}>
                      <div
                        {...asButton}
                        aria-label={intl.getString(tooltip)}
                        className={`map-zoom-button ${tooltip}`}
                        onClick={(event) => this.handleClick(delta, event)}
                      >
                        <SVGIcon raw name={icon} />
                      </div>
                    </Tooltip>
                  ),
              )}
            </div>
          )}
        </I18n>
      </StringSource>
    );
  }
}
