import SVGIcon from "bv-components/svg-icon";
import Drag from "bv-react-utils/drag";
import { Message } from "bv-react-utils/intl";
import { asButton } from "bv-react-utils/keyboard";
import Portal, { type PortalContentProps, type PortalProps } from "bv-react-utils/portal";
import { calcAutoPosition, type Rect, SCREEN_CENTER } from "bv-react-utils/position";
import clsx from "clsx";
import {
  Children,
  Component,
  type CSSProperties,
  cloneElement,
  isValidElement,
  PureComponent,
  type ReactElement,
  type MouseEvent as ReactMouseEvent,
  type ReactNode,
  type TouchEvent as ReactTouchEvent,
} from "react";

interface Placing {
  /** A position name, several joined by commas, or "auto". */
  position?: string;
  margin?: number;
  pointerWidth?: number;
  pointerOffset?: number;
  getAlignElt?: () => Element | null | undefined;
  getAlignRect?: () => Rect | null | undefined;
  /** Given, whatever the value, the box is not aligned; only a number sets a coordinate. */
  left?: number | string;
  top?: number | string;
  /** The caller's style gives the left edge. */
  alignToRight?: boolean;
  adjustWidth?: boolean;
  ifSmaller?: boolean;
  adjustHeight?: boolean;
  className?: string;
  style?: CSSProperties;
  draggable?: boolean;
}

type PortalPart = Pick<
  PortalProps,
  | "isOpen"
  | "onClose"
  | "onCancel"
  | "onUpdate"
  | "closeOnEsc"
  | "closeOnShortcut"
  | "closeOnClickType"
  | "checkIsOutsideMouseClick"
  | "warnUnmount"
  | "openByClickOn"
  | "getRootElement"
>;

export interface PopupProps extends Placing, PortalPart {
  /** Without `content`: what the popup shows; with it: what is shown in place, and the anchor. */
  children?: ReactNode;
  content?: ReactNode;
  dimmer?: boolean;
  dimmerClassName?: string;
  closeOnOutsideClick?: boolean;
  animated?: boolean;
  transitionName?: string;
  /** With `isOpen`: `close()` only tells the owner. */
  fullyManaged?: boolean;
  onOpen?: (box: HTMLElement) => void;
  /** Like `openByClickOn`, and wins over it. */
  trigger?: ReactElement;
  /** A change draws and places the open popup's content anew. */
  contentId?: string;
}

const POSITION_DEFAULT_ORDER = [
  "bottom left",
  "top left",
  "bottom right",
  "top right",
  "center left",
  "center right",
  "under",
  "above",
  "right",
  "left",
  SCREEN_CENTER,
];

const pixels = (value: unknown) => (typeof value === "number" && Number.isFinite(value) ? `${value}px` : undefined);

interface PopupDivProps extends Placing, PortalContentProps {
  children?: ReactNode;
  mousePos: { x: number; y: number };
  onOpen: (box: HTMLElement) => void;
}

/** The box: drawn outside the screen to be measured, then placed one timer turn later. */
class PopupDiv extends Component<PopupDivProps, { opening: number }> {
  override state = { opening: 0 };
  box: HTMLDivElement | null = null;
  position?: string;
  private placing?: ReturnType<typeof setTimeout>;

  override componentDidMount() {
    this.place();
  }

  override componentWillUnmount() {
    this.cancelPlacing();
  }

  /** Draws the box and its content afresh, as a new opening does. */
  reopen() {
    this.setState(
      ({ opening }) => ({ opening: opening + 1 }),
      () => this.place(),
    );
  }

  private place() {
    if (this.props.left !== undefined) this.reportOpening();
    else
      this.placing = setTimeout(() => {
        this.align();
        this.reportOpening();
      });
  }

  private reportOpening() {
    if (this.box) this.props.onOpen(this.box);
  }

  cancelPlacing() {
    clearTimeout(this.placing);
  }

  align(tryToKeepCurrentPosition?: boolean) {
    const { props, box } = this;
    if (!box) return;
    const names = !props.position || props.position === "auto" ? POSITION_DEFAULT_ORDER : props.position.split(",");
    const result = calcAutoPosition(box, {
      alignElt: props.getAlignElt?.(),
      alignRect: props.getAlignRect?.(),
      mousePos: props.mousePos,
      margin: props.margin ?? 1,
      positionList: tryToKeepCurrentPosition && this.position ? [this.position, ...names] : names,
      adjustWidth: props.adjustWidth,
      ifSmaller: props.ifSmaller,
      pointerDepth: props.pointerWidth,
      pointerOffset: props.pointerOffset,
    });
    if (!result?.position) return;
    if (!props.alignToRight) box.style.left = `${result.left}px`;
    box.style.top = `${result.top}px`;
    if (props.adjustWidth) box.style.minWidth = `${result.width}px`;
    if (props.adjustHeight) box.style.height = `${result.height}px`;
    box.className += ` ${result.position}`;
    this.position = result.position;
  }

  private readonly handleDrag = (event: ReactMouseEvent | ReactTouchEvent) => {
    const box = this.box as HTMLDivElement;
    const maxX = document.body.clientWidth - box.clientWidth;
    const maxY = document.body.clientHeight - box.clientHeight;
    new Drag({
      element: box,
      constrainFn: ({ x, y }) => ({ x: Math.max(0, Math.min(x, maxX)), y: Math.max(0, Math.min(y, maxY)) }),
      onEndDrag: ({ currentCoords }) => {
        box.style.left = `${currentCoords?.x}px`;
        box.style.top = `${currentCoords?.y}px`;
      },
    }).start(event);
  };

  private getPlace(): CSSProperties {
    const { left, top } = this.props;
    if (left === undefined) return { left: -10000, top: -10000 };
    const place = { left: pixels(left), top: pixels(top) };
    // The content of a box without coordinates places itself on the screen, which a transformed parent would prevent.
    return place.left || place.top ? place : { transform: "none" };
  }

  override render() {
    const { className = "ui popup-box", style, children, closePortal, draggable } = this.props;
    return (
      <div
        key={this.state.opening}
        className={className}
        style={{ position: "absolute", ...this.getPlace(), ...style }}
        onMouseDown={draggable ? this.handleDrag : undefined}
        onTouchStart={draggable ? this.handleDrag : undefined}
        ref={(box) => {
          this.box = box;
        }}
      >
        {closePortal
          ? Children.map(children, (child) =>
              isValidElement<PortalContentProps>(child) && typeof child.type !== "string"
                ? cloneElement(child, { closePortal })
                : child,
            )
          : children}
      </div>
    );
  }
}

interface PopupHeaderProps {
  title?: string;
  disabled?: boolean;
  isClosable?: boolean;
  onClose?: () => void;
}

export function PopupHeader({ title, disabled, isClosable = true, onClose }: PopupHeaderProps) {
  if (!title && !isClosable) return null;
  const icon = <SVGIcon name="close" />;
  return (
    <div>
      <h4 className="ui header popupHeader">
        <Message id={title} />
      </h4>
      {!isClosable && <span />}
      {isClosable && disabled && <div className="popup-close disabled">{icon}</div>}
      {isClosable && !disabled && (
        <a {...asButton} aria-label="×" className="popup-close" onClick={() => onClose?.()}>
          {icon}
        </a>
      )}
    </div>
  );
}

/** Plays the classes `transitionName`-`phase` on the box; a new animation takes the place of a running one. */
function animate(popup: Popup, box: HTMLElement, transitionName: string, phase: "enter" | "leave", done?: () => void) {
  clearTimeout(popup.timeout);
  const name = `${transitionName}-${phase}`;
  box.classList.add(name);
  popup.timeout = setTimeout(() => {
    box.classList.add(`${name}-active`);
    popup.timeout = setTimeout(() => {
      popup.timeout = undefined;
      // The box must be gone before it loses the classes that hide it.
      done?.();
      box.classList.remove(name, `${name}-active`);
    }, 300);
  }, 20);
}

/** A floating box beside an anchor or in the middle of the screen, optionally over a dimmer. */
export default class Popup extends PureComponent<PopupProps> {
  static PopupHeader = PopupHeader;

  portal: Portal | null = null;
  popupDiv: PopupDiv | null = null;
  dimmer: HTMLDivElement | null = null;
  mousePos = { x: 0, y: 0 };
  timeout?: ReturnType<typeof setTimeout>;
  private leaving = false;
  private closedAtAnchor = false;

  override componentDidUpdate(previous: PopupProps) {
    if (this.props.contentId !== previous.contentId) this.portal?.refreshPortal();
  }

  override componentWillUnmount() {
    clearTimeout(this.timeout);
  }

  isOpen() {
    return Boolean(this.popupDiv) && !this.leaving;
  }

  open() {
    this.portal?.openPortal();
  }

  close() {
    const { fullyManaged, isOpen, onClose } = this.props;
    if (fullyManaged && isOpen !== undefined) onClose?.();
    else this.portal?.closePortal();
  }

  /** Places the open box again, first trying the position that it has. */
  align(tryToKeepCurrentPosition?: boolean) {
    this.popupDiv?.align(tryToKeepCurrentPosition);
  }

  handleMouseDown(event: { clientX: number; clientY: number }) {
    this.mousePos = { x: event.clientX, y: event.clientY };
  }

  private readonly getAnchor = () => (this.props.getAlignElt ?? (() => this.portal?.elementInPlace()))();

  private readonly onCancel = (event?: Event) => {
    // The click of this press is still to come: on the button that opens the popup it would open it again.
    this.closedAtAnchor =
      this.props.isOpen === undefined && event !== undefined && !!this.getAnchor()?.contains(event.target as Node);
    this.props.onCancel?.(event);
  };

  /** Opening an open popup shows it again. */
  private playOpening(box: HTMLElement) {
    const { animated = true, transitionName = "popup-anim" } = this.props;
    if (animated) animate(this, box, transitionName, "enter");
  }

  private readonly onPortalOpen = () => {
    this.closedAtAnchor = false;
    if (!this.leaving) {
      if (this.popupDiv?.box) this.playOpening(this.popupDiv.box);
      return;
    }
    this.leaving = false;
    clearTimeout(this.timeout);
    this.dimmer?.classList.add("active");
    this.popupDiv?.reopen();
  };

  private readonly onOpen = (box: HTMLElement) => {
    const { onOpen, animated = true } = this.props;
    onOpen?.(box);
    if (!animated || this.leaving) return;
    this.playOpening(box);
    // Measuring makes the browser take note of the clear dimmer, from which it then fades.
    this.dimmer?.getBoundingClientRect();
    this.dimmer?.classList.add("active");
  };

  private readonly beforeClose = (_container: HTMLElement, finish: () => void, unmounting: boolean) => {
    const { animated = true, transitionName = "popup-anim" } = this.props;
    const box = this.popupDiv?.box;
    if (unmounting || !animated || !box) return finish();
    this.leaving = true;
    this.popupDiv?.cancelPlacing();
    this.dimmer?.classList.remove("active");
    animate(this, box, transitionName, "leave", () => {
      this.leaving = false;
      finish();
    });
  };

  private renderBox() {
    const { props } = this;
    const shown = props.content ?? props.children;
    const box = (
      <PopupDiv
        position={props.position}
        margin={props.margin}
        pointerWidth={props.pointerWidth}
        pointerOffset={props.pointerOffset}
        getAlignElt={this.getAnchor}
        getAlignRect={props.getAlignRect}
        left={props.left}
        top={props.top}
        alignToRight={props.alignToRight}
        adjustWidth={props.adjustWidth}
        ifSmaller={props.ifSmaller}
        adjustHeight={props.adjustHeight}
        className={props.className}
        style={props.style}
        draggable={props.draggable}
        mousePos={this.mousePos}
        onOpen={this.onOpen}
        ref={(popupDiv) => {
          this.popupDiv = popupDiv;
        }}
      >
        {typeof shown === "string" ? <span>{shown}</span> : shown}
      </PopupDiv>
    );
    if (!props.dimmer) return box;
    return (
      <div>
        <div
          className={clsx("popup-dimmer", props.dimmerClassName)}
          style={{ zIndex: props.style?.zIndex }}
          onClick={() => props.closeOnOutsideClick !== false && this.close()}
          ref={(dimmer) => {
            this.dimmer = dimmer;
          }}
        />
        {box}
      </div>
    );
  }

  override render() {
    const { props } = this;
    return (
      <Portal
        isOpen={props.isOpen}
        onClose={props.onClose}
        onCancel={this.onCancel}
        mayReopen={() => !this.closedAtAnchor}
        onUpdate={props.onUpdate}
        closeOnEsc={props.closeOnEsc ?? true}
        closeOnShortcut={props.closeOnShortcut}
        closeOnClickType={props.closeOnClickType}
        checkIsOutsideMouseClick={props.checkIsOutsideMouseClick}
        warnUnmount={props.warnUnmount}
        getRootElement={props.getRootElement}
        openByClickOn={props.trigger ?? props.openByClickOn}
        // What lies beside a dimmed popup lies above it: a press there belongs to a popup that this one has opened.
        closeOnOutsideClick={!props.dimmer && props.closeOnOutsideClick !== false}
        onOpen={this.onPortalOpen}
        beforeClose={this.beforeClose}
        content={this.renderBox()}
        ref={(portal) => {
          this.portal = portal;
        }}
      >
        {props.content != null && props.children}
      </Portal>
    );
  }
}
