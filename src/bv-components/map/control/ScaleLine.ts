/*
 * Ties an OpenLayers scale line to the component's life, drawing no markup of its own.
 */
import ScaleLineControl, { type Units } from "ol/control/ScaleLine";
import type OlMap from "ol/Map";
import { Component } from "react";

export default class ScaleLine extends Component<{ map?: OlMap; units?: Units }> {
  private control?: ScaleLineControl;

  override componentDidMount() {
    this.addControl();
  }

  override componentDidUpdate() {
    this.addControl();
  }

  override componentWillUnmount() {
    if (this.control) this.props.map?.removeControl(this.control);
  }

  private addControl() {
    const { map, units } = this.props;
    // The map may arrive only after mounting, so each update tries again; the stored control
    // prevents a second one.
    if (!map || this.control) return;
    this.control = new ScaleLineControl({ units });
    map.addControl(this.control);
  }

  override render() {
    return null;
  }
}
