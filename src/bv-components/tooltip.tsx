/*
 * Opens a popup beside an element when that element is clicked, rested on or held, depending on
 * kind. The listeners are set on the DOM element that the popup's portal reports, and are set
 * again when a render has put another element in its place. Resting and leaving work through two
 * timers that cancel each other, while the held variant opens and closes at once by the flags in
 * held. The popup's ref must be filled before registerEvents runs, which React ensures by setting
 * refs before it calls componentDidMount and componentDidUpdate.
 */
import clsx from "clsx";
import { PureComponent, type ReactElement, type ReactNode } from "react";
import Popup from "./popup";

export const TooltipKind = Object.freeze({
  /** A click opens. */
  CLICK: 1,
  /** Resting on the element opens, a click keeps shut. */
  HOVER: 2,
  /** A click and resting open. */
  BOTH: 3,
  /** Open while the pointer is over the element or holds it. */
  PERMANENT_HOVER: 4,
});

export interface TooltipProps {
  /** Drawn in place; the tooltip shows beside it. */
  children?: ReactNode;
  content: ReactNode;
  position?: string;
  kind?: number;
  /**
   * Goes before kind: when it is set, a click opens whatever the kind.
   */
  openOnClick?: boolean;
  mouseOverDelay?: number;
  mouseLeaveDelay?: number;
  /** The dark look of a short explanation. */
  info?: boolean;
  className?: string;
  zIndex?: number;
  /**
   * The pointer may move from the element into the tooltip: entering it stops the waiting close,
   * and leaving it starts the wait again.
   */
  dontCloseOnPopupOver?: boolean;
  /** Drawn instead of the children; a click on it opens. */
  trigger?: ReactElement;
  /** Turning true closes the tooltip. */
  close?: boolean;
}

type Timer = ReturnType<typeof setTimeout>;

const POSITIONS = "top center,bottom center,top left,bottom left,top right,bottom right,left center,right center";

export default class Tooltip extends PureComponent<TooltipProps> {
  tooltipPopup: Popup | null = null;
  private element?: HTMLElement;
  private listening?: AbortController;
  private opening?: Timer;
  private closing?: Timer;
  /**
   * Set by a click in the hover variant, to keep an opening that is still waiting from taking
   * place. It is released when the wait after leaving the element has run out.
   */
  private lockAction = false;
  /**
   * In the held variant the tooltip stays open as long as pressed or over is true.
   */
  private held = { open: false, pressed: false, over: false };

  override componentDidMount() {
    this.registerEvents();
  }

  override componentDidUpdate(previous: TooltipProps) {
    // The listeners sit on the element itself, so an element that a render has replaced would
    // leave the new one without any.
    if (this.tooltipPopup?.portal?.elementInPlace() !== this.element) this.registerEvents();
    // Acts on the change to true only; a tooltip opened while close stays true is not shut by the
    // next render.
    if (this.props.close && !previous.close) this.close();
  }

  override componentWillUnmount() {
    this.listening?.abort();
    clearTimeout(this.opening);
    clearTimeout(this.closing);
  }

  close() {
    this.tooltipPopup?.close();
  }

  private readonly open = () => {
    // The pointer goes on moving over the element.
    if (!this.tooltipPopup?.isOpen()) this.tooltipPopup?.open();
  };

  private registerEvents() {
    // Takes off all earlier listeners in one go, the one on the document included, so that none is
    // called twice.
    this.listening?.abort();
    this.listening = new AbortController();
    this.element = this.tooltipPopup?.portal?.elementInPlace();
    const { signal } = this.listening;
    for (const [type, listener] of Object.entries(this.getListeners()))
      this.element?.addEventListener(type, listener, { signal });
    // Listens on the document because the button may be released away from the element, and in the
    // capture phase so that a handler further in cannot stop the event first.
    if (this.isHeldHover()) document.addEventListener("mouseup", this.handleHeldRelease, { signal, capture: true });
  }

  private isHeldHover() {
    return !this.props.openOnClick && this.props.kind === TooltipKind.PERMANENT_HOVER;
  }

  private getListeners(): Record<string, () => void> {
    const { openOnClick, kind } = this.props;
    const click = this.open;
    const mouseover = this.handleTriggerMouseOver;
    const mouseleave = this.handleTriggerMouseLeave;
    // Leaving closes the tooltip in this variant too, after the delay.
    if (openOnClick || kind === TooltipKind.CLICK) return { click, mouseleave };
    if (kind === TooltipKind.BOTH) return { click, mouseleave, mouseover };
    if (this.isHeldHover())
      return { mousedown: this.handleHeldPress, mouseleave: this.handleHeldLeave, mouseover: this.handleHeldOver };
    // Serves HOVER as well as a tooltip with no kind at all.
    return { click: this.handleTriggerClickLockAction, mouseover, mouseleave };
  }

  private readonly handleTriggerMouseOver = () => {
    // Coming back before the delay is over keeps an open tooltip open. As mouseover also fires
    // between the element's children, each such move starts the wait for opening anew.
    clearTimeout(this.closing);
    clearTimeout(this.opening);
    this.opening = setTimeout(() => {
      // Checked when the wait ends, so that a click during the wait still counts.
      if (!this.lockAction) this.open();
    }, this.props.mouseOverDelay ?? 500);
  };

  private readonly handleTriggerMouseLeave = () => {
    clearTimeout(this.opening);
    clearTimeout(this.closing);
    this.closing = setTimeout(() => {
      // Released only here: a pointer that leaves after a click and returns within the delay still
      // finds the tooltip kept shut.
      this.lockAction = false;
      this.close();
    }, this.props.mouseLeaveDelay ?? 500);
  };

  private readonly handleTriggerClickLockAction = () => {
    this.lockAction = true;
  };

  private readonly handleMouseEnterTT = () => clearTimeout(this.closing);

  private readonly handleHeldPress = () => {
    this.held.pressed = true;
  };

  private readonly handleHeldLeave = () => {
    this.held.over = false;
    this.closeUnlessHeld();
  };

  private readonly handleHeldOver = () => {
    this.held.over = true;
    // mouseover repeats while the pointer crosses the children; the tooltip needs opening once.
    if (this.held.open) return;
    this.held.open = true;
    this.open();
  };

  private readonly handleHeldRelease = () => {
    this.held.pressed = false;
    this.closeUnlessHeld();
  };

  private closeUnlessHeld() {
    // If the pointer leaves with the button down, pressed keeps the tooltip open until the
    // release. If the button is released over the element, over keeps it open until the pointer
    // leaves. A release anywhere on the page gets here, so the tooltip may not have been open at
    // all.
    if (!this.held.open || this.held.pressed || this.held.over) return;
    this.held.open = false;
    this.close();
  }

  override render() {
    const {
      children,
      content,
      position = POSITIONS,
      info,
      className,
      zIndex,
      dontCloseOnPopupOver,
      trigger,
    } = this.props;
    // The held variant does without closing on an outside click: a popup closed that way would
    // leave held.open true, and the next mouseover would not open it.
    return (
      <Popup
        className={clsx("ui popup visible", className, info && "informative")}
        margin={0}
        pointerWidth={10}
        pointerOffset={20}
        position={position}
        style={zIndex === undefined ? undefined : { zIndex }}
        closeOnOutsideClick={!this.isHeldHover()}
        trigger={trigger}
        content={
          dontCloseOnPopupOver ? (
            <div onMouseEnter={this.handleMouseEnterTT} onMouseLeave={this.handleTriggerMouseLeave}>
              {content}
            </div>
          ) : (
            content
          )
        }
        ref={(popup) => {
          // React passes null when the popup goes away, so the other methods have to allow for a
          // missing popup.
          this.tooltipPopup = popup;
        }}
      >
        {children}
      </Popup>
    );
  }
}
