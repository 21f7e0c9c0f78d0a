/*
 * A React component that renders nothing itself but keeps an OpenLayers Draw interaction on the
 * map to match the chosen mode. Mounting and updating create the interaction when it is missing.
 * The start of a drawing raises a flag and may show a radius. Its end hands the shape to the owner
 * as text, and shortly afterwards the interaction is replaced by a fresh one. All removal goes
 * through one method, which also stops the timers.
 */
import type { EventsKey } from "ol/events";
import type Feature from "ol/Feature";
import WKT from "ol/format/WKT";
import type Circle from "ol/geom/Circle";
import { fromCircle } from "ol/geom/Polygon";
import Draw, { createBox, type DrawEvent, type Options } from "ol/interaction/Draw";
import type OlMap from "ol/Map";
import { unByKey } from "ol/Observable";
import VectorSource from "ol/source/Vector";
import { Component } from "react";
import { createMeasureTooltip, drawRadius, type FormatRadius, removeRadiusTooltip } from "./mapUtils";
import { DEGREES, MERCATOR } from "./projections";

export const SELECT_MODE_POINT = "SELECT_MODE_POINT";
export const SELECT_MODE_POLYGON = "SELECT_MODE_POLYGON";
export const SELECT_MODE_FREEHAND = "SELECT_MODE_FREEHAND";
export const SELECT_MODE_RECTANGLE = "SELECT_MODE_RECTANGLE";
export const SELECT_MODE_CIRCLE = "SELECT_MODE_CIRCLE";

/** What the map library draws, and whether by one drag in place of clicks. */
const modes: Record<string, { type: Options["type"]; byDrag: boolean } | undefined> = {
  [SELECT_MODE_POINT]: { type: "Point", byDrag: false },
  [SELECT_MODE_POLYGON]: { type: "Polygon", byDrag: false },
  [SELECT_MODE_FREEHAND]: { type: "Polygon", byDrag: true },
  [SELECT_MODE_RECTANGLE]: { type: "Circle", byDrag: true },
  [SELECT_MODE_CIRCLE]: { type: "Circle", byDrag: true },
};

const POINTER_UP_MS = 50;
const AFRESH_MS = 200;

export interface SelectLayerProps {
  map?: OlMap;
  /** One of the modes; without one nothing is drawn. */
  selectMode?: string | null;
  onStartDrawSelect?: () => void;
  /** Receives each drawn shape as a WKT text in degrees. */
  onDrawSelect?: (selection: { geometry: string }) => void;
  /** Shows the radius of a circle while it is drawn. */
  displayRadius?: boolean;
  formatRadius?: FormatRadius;
  /** While it gives false, nothing can be drawn. */
  activationConditionFct?: () => boolean;
  /** A change of mode ends the drawing under way, which otherwise may be finished. */
  resetAfterSelectModeChanged?: boolean;
}

/** Lets the user draw a shape on the map, to select what lies in it. */
export default class SelectLayer extends Component<SelectLayerProps> {
  private draw?: Draw;
  /**
   * True from drawstart to drawend; it protects a drawing under way from a change of mode.
   */
  private isDrawing = false;
  private pointerUp?: ReturnType<typeof setTimeout>;
  private afresh?: ReturnType<typeof setTimeout>;
  private circleChange?: EventsKey;

  override componentDidMount() {
    this.displaySelectLayer();
  }

  override componentDidUpdate(previous: SelectLayerProps) {
    const { selectMode, resetAfterSelectModeChanged } = this.props;
    // If the mode goes from polygon to circle in mid-drawing without the reset prop, the polygon
    // may be finished; the rebuild after its end then reads the new mode. Taking the mode away
    // altogether always ends the drawing.
    const mayReset = resetAfterSelectModeChanged || !this.isDrawing;
    if (!selectMode || (mayReset && selectMode !== previous.selectMode)) this.deleteSelectLayer();
    this.displaySelectLayer();
  }

  override componentWillUnmount() {
    this.deleteSelectLayer();
  }

  private displaySelectLayer() {
    const { map, selectMode } = this.props;
    const mode = modes[selectMode ?? ""];
    // An existing interaction is left alone, so this can be called after every update.
    if (!map || !mode || this.draw) return;
    // Reads the props at each call, so a new condition function works without rebuilding the
    // interaction.
    const isAllowed = () => this.props.activationConditionFct?.() ?? true;
    // The source belongs to no layer, so a finished shape doesn't stay on the map. A rectangle is
    // drawn as type Circle, with createBox turning centre and pointer into a box.
    const draw = new Draw({
      source: new VectorSource(),
      type: mode.type,
      geometryFunction: selectMode === SELECT_MODE_RECTANGLE ? createBox() : undefined,
      condition: isAllowed,
      // Giving false in the click modes also switches off the library's default of drawing
      // freehand with Shift held.
      freehandCondition: () => mode.byDrag && isAllowed(),
    });
    // Fixed when the interaction is made, so a shape finished after a change of mode is still
    // treated as what it was begun as.
    const isCircle = selectMode === SELECT_MODE_CIRCLE;
    draw.on("drawstart", ({ feature }) => this.handleStartDraw(map, feature, isCircle));
    draw.on("drawend", (event) => this.handleEndDraw(event, isCircle));
    this.draw = draw;
    map.addInteraction(draw);
    // The handler is an arrow field because removal needs the very same function reference.
    map.getViewport()?.addEventListener("pointerup", this.handleEndDrawByPointerUp);
  }

  private handleStartDraw(map: OlMap, feature: Feature, isCircle: boolean) {
    const { onStartDrawSelect, displayRadius } = this.props;
    this.isDrawing = true;
    onStartDrawSelect?.();
    if (!isCircle || !displayRadius) return;
    createMeasureTooltip(map);
    const circle = feature.getGeometry() as Circle;
    // Kept so that hideRadius can stop listening to this circle.
    this.circleChange = circle.on("change", () => drawRadius({ target: circle }, map, this.props.formatRadius, false));
  }

  private handleEndDraw({ feature }: DrawEvent, isCircle: boolean) {
    // No delayed removal is needed any more, as hideRadius below clears the tooltip of a measured
    // circle.
    clearTimeout(this.pointerUp);
    this.isDrawing = false;
    const shape = feature.getGeometry();
    if (!shape) return;
    // WKT has no circle, so a circle is written as a polygon of 32 sides. Coordinates go from the
    // map's metres to degrees.
    const geometry = new WKT().writeGeometry(isCircle ? fromCircle(shape as Circle, 32) : shape, {
      dataProjection: DEGREES,
      featureProjection: MERCATOR,
    });
    this.props.onDrawSelect?.({ geometry });
    this.hideRadius();
    // The mode is read again when the timer fires, so a change made during the drawing takes
    // effect here.
    this.afresh = setTimeout(() => {
      this.deleteSelectLayer();
      this.displaySelectLayer();
    }, AFRESH_MS);
  }

  /** A circle drawn too quickly has no end of its own. */
  private readonly handleEndDrawByPointerUp = () => {
    clearTimeout(this.pointerUp);
    this.pointerUp = setTimeout(removeRadiusTooltip, POINTER_UP_MS);
  };

  private hideRadius() {
    // The listener key doubles as the sign that a radius is being shown.
    if (!this.circleChange) return;
    unByKey(this.circleChange);
    this.circleChange = undefined;
    removeRadiusTooltip();
  }

  /**
   * Works at any stage, even when nothing was created. The timers go first, so that a pending
   * rebuild can't bring the interaction back after its removal.
   */
  private deleteSelectLayer() {
    clearTimeout(this.afresh);
    clearTimeout(this.pointerUp);
    this.hideRadius();
    const { map } = this.props;
    if (this.draw) map?.removeInteraction(this.draw);
    map?.getViewport()?.removeEventListener("pointerup", this.handleEndDrawByPointerUp);
    this.draw = undefined;
    this.isDrawing = false;
  }

  override render() {
    return null;
  }
}
