/*
 * Follows a press through the page's move, release and cancel events and moves or resizes an
 * element with it. `start` hangs up the listeners; `doDrag` waits until the pointer has gone far
 * enough, then passes each proposed place through the constraint and writes the result to the
 * inline style. Release and cancel take that style back, so an owner that wants to keep the
 * outcome has to read it from the `Drag` in a callback. The constraint builders at the end can be
 * chained, and some leave a cell or row index on the same object.
 */
import { ESCAPE } from "./keyboard";

/**
 * In a resize these are a width and a height.
 */
interface Coordinates {
  x: number;
  y: number;
}

/** Turns the proposed coordinates into allowed ones; nothing returned means no change for this move. */
type ConstraintFunction = (coordinates: Coordinates, drag: Drag) => Coordinates | undefined;

type DragCallback = (drag: Drag, event: Event) => void;

/** What a native press and the screen framework's own event have in common. */
interface PressEvent {
  type: string;
  target: EventTarget | null;
  clientX?: number;
  clientY?: number;
  touches?: { length: number; [index: number]: { clientX: number; clientY: number } };
  preventDefault(): void;
  stopPropagation(): void;
}

interface DragOptions {
  document?: Document;
  /** The element to move or resize; without it only the callbacks run. */
  element?: HTMLElement | null;
  onDrag?: DragCallback;
  onEndDrag?: DragCallback;
  onCancelDrag?: DragCallback;
  onStartDrag?: DragCallback;
  /** How far the pointer must go on one axis before the drag starts. */
  minMove?: number;
  /**
   * Runs on each followed move, even before the drag has started; a resize calls it a second time
   * with the size.
   */
  constrainFn?: ConstraintFunction;
  draggingClass?: string;
  resize?: boolean;
  data?: Record<string, unknown>;
}

const isMouse = (event: { type: string }) => event.type.startsWith("mouse");

/** Follows one press of the mouse or of a finger until its release. */
export class Drag {
  readonly element?: HTMLElement | null;
  readonly data: Record<string, unknown>;
  started = false;
  scrollX = 0;
  scrollY = 0;
  /**
   * Pointer positions include the parent's scroll offset.
   */
  startX = 0;
  startY = 0;
  clientX = 0;
  clientY = 0;
  deltaX = 0;
  deltaY = 0;
  eltStartX = 0;
  eltStartY = 0;
  eltStartWidth = 0;
  eltStartHeight = 0;
  /**
   * Undefined after a move that the constraint refused.
   */
  currentCoords?: Coordinates;
  handleNode?: Element;
  /** Left by the constraints that place in cells and rows. */
  cellX?: number;
  cellY?: number;
  newIndex?: number;
  private inlineSize = { width: "", height: "" };
  private listening?: AbortController;

  constructor(readonly options: DragOptions = {}) {
    this.element = options.element;
    this.data = options.data ?? {};
  }

  start(event: PressEvent) {
    this.readScroll();
    // Only a mouse press loses its default, such as selecting text; a finger may still scroll or
    // click.
    if (isMouse(event)) event.preventDefault();
    event.stopPropagation();

    const page = this.options.document ?? this.element?.ownerDocument ?? document;
    // One signal takes off all six listeners at once.
    this.listening = new AbortController();
    const options = { capture: true, passive: false, signal: this.listening.signal };
    page.addEventListener("mousemove", this.doDrag, options);
    page.addEventListener("touchmove", this.doDrag, options);
    page.addEventListener("mouseup", this.stopDrag, options);
    page.addEventListener("touchend", this.stopDrag, options);
    page.addEventListener("touchcancel", this.cancelDrag, options);
    page.addEventListener("keydown", this.handleKeyDown, options);

    const point = event.touches?.[0] ?? event;
    this.startX = this.scrollX + (point.clientX ?? 0);
    this.startY = this.scrollY + (point.clientY ?? 0);
    this.handleNode = event.target as Element;
    // Counts the press as a first move, so a `minMove` of 0 starts the drag at once.
    this.doDrag(event);
  }

  private readScroll() {
    const parent = this.element?.parentElement;
    this.scrollX = parent?.scrollLeft ?? 0;
    this.scrollY = parent?.scrollTop ?? 0;
  }

  /**
   * Measures before the dragging class goes on, as that class may change the size. A computed size
   * without a number, such as "auto", becomes 0. The inline sizes are kept for `resetStyles`.
   */
  private startDrag(event: Event) {
    this.started = true;
    const { element } = this;
    if (element) {
      const { width, height } = getComputedStyle(element);
      this.eltStartX = element.offsetLeft || 0;
      this.eltStartY = element.offsetTop || 0;
      this.eltStartWidth = Number.parseInt(width, 10) || 0;
      this.eltStartHeight = Number.parseInt(height, 10) || 0;
      this.inlineSize = { width: element.style.width, height: element.style.height };
      this.readScroll();
      this.setDraggingClass(true);
    }
    this.options.onStartDrag?.(this, event);
  }

  private setDraggingClass(on: boolean) {
    const { draggingClass = "dragging" } = this.options;
    this.element?.classList.toggle(draggingClass, on);
    this.element?.parentElement?.classList.toggle(`${draggingClass}-parent`, on);
  }

  /**
   * An arrow property, like the other listeners, so that `this` holds when the page calls it.
   */
  private readonly doDrag = (pointerEvent: PressEvent | Event) => {
    const event = pointerEvent as PressEvent & Event;
    if (event.touches && event.touches.length !== 1) return;
    if (isMouse(event)) event.preventDefault();
    const { minMove = 5, constrainFn, resize, onDrag } = this.options;
    const point = event.touches?.[0] ?? event;
    this.clientX = this.scrollX + (point.clientX ?? 0);
    this.clientY = this.scrollY + (point.clientY ?? 0);
    this.deltaX = this.clientX - this.startX;
    this.deltaY = this.clientY - this.startY;
    // Takes the larger axis, not the distance: 4 by 4 pixels stay below 5. This comes before the
    // next step, which needs the element's starting place.
    if (!this.started && Math.max(Math.abs(this.deltaX), Math.abs(this.deltaY)) >= minMove) this.startDrag(event);

    const coordinates = { x: this.eltStartX + this.deltaX, y: this.eltStartY + this.deltaY };
    this.currentCoords = constrainFn ? constrainFn(coordinates, this) : coordinates;
    if (!this.started) return;
    if (resize) this.resizeElement();
    else this.moveElement();
    onDrag?.(this, event);
  };

  /**
   * The translation is relative to the laid-out place: from 100 to an allowed 130 gives 30px.
   */
  private moveElement() {
    if (!this.element || !this.currentCoords) return;
    const { x, y } = this.currentCoords;
    this.element.style.transform = `translate(${x - this.eltStartX}px, ${y - this.eltStartY}px)`;
  }

  private resizeElement() {
    const { constrainFn } = this.options;
    const wanted = { x: this.eltStartWidth + this.deltaX, y: this.eltStartHeight + this.deltaY };
    // This call comes after the one for the place, so `cellX`, `cellY` and `newIndex` end up
    // describing the size.
    const size = constrainFn ? constrainFn(wanted, this) : wanted;
    if (!this.element || !size) return;
    this.element.style.width = `${size.x}px`;
    this.element.style.height = `${size.y}px`;
  }

  private resetStyles() {
    if (!this.element || !this.started) return;
    if (this.options.resize) Object.assign(this.element.style, this.inlineSize);
    else this.element.style.transform = "";
  }

  /**
   * If the drag never started, it was a plain click and no callback runs. `resetStyles` does
   * nothing once `started` is false, so it has to come first.
   */
  private readonly stopDrag = (event: Event) => {
    if (isMouse(event)) event.preventDefault();
    this.listening?.abort();
    if (!this.started) return;
    this.resetStyles();
    this.setDraggingClass(false);
    this.started = false;
    this.options.onEndDrag?.(this, event);
  };

  /**
   * Unlike on a release, the callback still sees `started` as true, and the class stays 100 ms
   * longer.
   */
  private readonly cancelDrag = (event: Event) => {
    this.listening?.abort();
    if (!this.started) return;
    this.resetStyles();
    setTimeout(() => this.setDraggingClass(false), 100);
    this.options.onCancelDrag?.(this, event);
    this.started = false;
  };

  private readonly handleKeyDown = (event: KeyboardEvent) => {
    if (event.keyCode !== ESCAPE) return;
    event.preventDefault();
    this.cancelDrag(event);
  };
}

export default Drag;

/**
 * If `high` is below `low`, `low` wins: an element larger than its container stays at 0.
 */
const between = (low: number, value: number, high: number) => Math.max(low, Math.min(value, high));

export const constrainMinSize =
  (minX = 1, minY = minX): ConstraintFunction =>
  ({ x, y }) => ({ x: Math.max(x, minX), y: Math.max(y, minY) });

/**
 * The scrolled part counts: in a container 200 wide and scrolled by 50, an element 40 wide may go
 * to 210.
 */
export const constrainToElement =
  (container: Element): ConstraintFunction =>
  ({ x, y }, { element }) => ({
    x: between(0, x, container.scrollLeft + container.clientWidth - (element?.clientWidth ?? 0)),
    y: between(0, y, container.scrollTop + container.clientHeight - (element?.clientHeight ?? 0)),
  });

/**
 * The parent is looked up once, when the constraint is built.
 */
export const constraintToParent = (element: Element): ConstraintFunction =>
  constrainToElement(element.parentElement as Element);

export const constrainToGrid =
  (width: number, height = width, xOffset = 0, yOffset = 0): ConstraintFunction =>
  ({ x, y }, drag) => {
    // With a width of 10 and an offset of 3, an x of 9 gives round(0.6) = 1 and so 3 + 10 = 13.
    drag.cellX = Math.round((x - xOffset) / width);
    drag.cellY = Math.round((y - yOffset) / height);
    return { x: xOffset + drag.cellX * width, y: yOffset + drag.cellY * height };
  };

export const constrainToTable =
  (height: number, nbLinesLocked = 0, indexMax = 0): ConstraintFunction =>
  ({ y }, drag) => {
    const index = Math.max(nbLinesLocked, Math.round(y / height));
    // An `indexMax` of 0 means no limit; any other wins over the locked lines.
    drag.newIndex = indexMax ? Math.min(index, indexMax) : index;
    return { x: 0, y: drag.newIndex * height };
  };

/** Each function takes what the one before it gave; the first that gives nothing ends the chain. */
export const chainConstrainFunctions =
  (...functions: ConstraintFunction[]): ConstraintFunction =>
  (start, drag) =>
    functions.reduce<Coordinates | undefined>((current, constrain) => current && constrain(current, drag), start);

export { chainConstrainFunctions as chain };
