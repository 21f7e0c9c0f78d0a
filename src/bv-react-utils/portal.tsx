import {
  Component,
  cloneElement,
  createContext,
  Fragment,
  type FragmentInstance,
  isValidElement,
  type ReactElement,
  type MouseEvent as ReactMouseEvent,
  type ReactNode,
  type SyntheticEvent,
} from "react";
import { createPortal } from "react-dom";
import { ignoreSecondTap } from "./double-tap";
import { drawnElement } from "./drawn-element";
import { ESCAPE, isValidShortcut, keyEvent2String } from "./keyboard";

export interface PortalProps {
  /** Without `content`: what the portal holds; with it: what is shown in place. */
  children?: ReactNode;
  content?: ReactNode;
  /** Shown in place; a click on it opens the portal. */
  openByClickOn?: ReactElement;
  /** Given at creation, the owner alone decides when the portal is open. */
  isOpen?: boolean;
  initialOpen?: boolean;
  closeOnEsc?: boolean;
  closeOnShortcut?: boolean;
  closeOnOutsideClick?: boolean;
  closeOnClickType?: string;
  checkIsOutsideMouseClick?: (event: Event) => boolean;
  onOpen?: (container: HTMLElement) => void;
  onClose?: (warn?: true) => void;
  /** Decides when, and whether, `finish` takes the content away. */
  beforeClose?: (container: HTMLElement, finish: () => void, unmounting: boolean) => void;
  /** Asked when the portal is opened while it closes; false lets it close. */
  mayReopen?: () => boolean;
  onCancel?: (event?: Event) => void;
  onUpdate?: () => void;
  getRootElement?: () => HTMLElement;
  warnUnmount?: boolean;
}

/** What a component shown as a portal's content receives. */
export interface PortalContentProps {
  closePortal?: () => void;
}

// React passes events of the content on to the components around the portal, whose elements do not hold it: a tap in
// a popup would also tap the tile that declares it. Ending the event itself would hide it from the document's
// listeners, so only React is told that it went no further.
const contain = (event: SyntheticEvent) => {
  event.isPropagationStopped = () => true;
};
const containEvents = Object.fromEntries(
  (
    "Click DoubleClick ContextMenu MouseDown MouseUp MouseMove MouseOver MouseOut PointerDown PointerUp TouchStart " +
    "TouchMove TouchEnd KeyDown KeyUp Focus Blur Input Change Submit Reset DragStart DragOver Drop"
  )
    .split(" ")
    .map((name) => [`on${name}`, contain]),
);

/** The portal whose content holds the place. */
const OuterPortal = createContext<Portal | null>(null);

/** Shows its content in an element of its own at the end of the page, in the context of the place it is declared at. */
export default class Portal extends Component<PortalProps> {
  static override contextType = OuterPortal;
  declare context: Portal | null;
  private readonly inner = new Set<Portal>();
  private active = false;
  private readonly managed = this.props.isOpen !== undefined;
  private readonly pressType = this.props.closeOnClickType ?? "mousedown";
  private container?: HTMLElement;
  private root?: HTMLElement;
  private unmounting = false;
  /** The finishing function of a close that its hook has not ended yet. */
  private pendingClose?: () => void;
  private shownInPlace: FragmentInstance | null = null;

  override componentDidMount() {
    this.context?.inner.add(this);
    this.getRoot();
    if (this.props.isOpen ?? this.props.initialOpen) this.openPortal();
  }

  override componentDidUpdate(previous: PortalProps) {
    const { isOpen, closeOnOutsideClick, closeOnEsc, closeOnShortcut } = this.props;
    if (this.container) this.props.onUpdate?.();
    if (previous === this.props) return;
    // While a close is under way only a new wish of the owner opens again, not a mere redraw of the old one.
    if (isOpen && (this.pendingClose ? !previous.isOpen : !this.active)) this.openPortal();
    if (isOpen === false) this.closePortal();
    if (
      closeOnOutsideClick !== previous.closeOnOutsideClick ||
      closeOnEsc !== previous.closeOnEsc ||
      closeOnShortcut !== previous.closeOnShortcut
    )
      this.listen();
  }

  override componentWillUnmount() {
    this.context?.inner.delete(this);
    this.unlisten();
    this.unmounting = true;
    if (this.pendingClose) this.pendingClose();
    else this.closePortal(this.props.warnUnmount);
  }

  /** The element that the portal shows where it is declared. */
  elementInPlace(): HTMLElement | undefined {
    return drawnElement(this.shownInPlace);
  }

  openPortal = () => {
    if (this.unmounting || (this.pendingClose && this.props.mayReopen?.() === false)) return;
    if (!this.container) ignoreSecondTap();
    this.active = true;
    this.pendingClose = undefined;
    this.container ??= this.createContainer();
    // What opens again lies over all that has opened meanwhile.
    if (this.container.nextSibling) this.container.parentElement?.append(this.container);
    this.props.onOpen?.(this.container);
    this.forceUpdate();
  };

  closePortal = (warn?: unknown) => {
    if (!this.active || this.pendingClose) return;
    ignoreSecondTap();
    const finish = () => {
      if (this.pendingClose !== finish) return;
      this.pendingClose = undefined;
      this.removeContainer();
      if (this.unmounting) return;
      this.active = false;
      this.forceUpdate();
    };
    this.pendingClose = finish;
    if (this.props.beforeClose && this.container) this.props.beforeClose(this.container, finish, this.unmounting);
    else finish();
    if (warn === true) this.props.onClose?.(true);
    else this.props.onClose?.();
  };

  /** Draws the content of an open portal anew. */
  refreshPortal() {
    if (!this.isOpen()) return;
    this.removeContainer();
    this.container = this.createContainer();
    this.forceUpdate();
  }

  private createContainer() {
    const root = this.getRoot();
    const container = root.ownerDocument.createElement("div");
    container.className = "portal";
    return root.appendChild(container);
  }

  private removeContainer() {
    this.container?.remove();
    this.container = undefined;
  }

  private getRoot() {
    const root = this.props.getRootElement?.() ?? document.body;
    if (root !== this.root) {
      this.unlisten();
      this.root = root;
      this.listen();
    }
    return root;
  }

  private listen() {
    this.unlisten();
    const page = this.root?.ownerDocument;
    if (this.props.closeOnEsc || this.props.closeOnShortcut) page?.addEventListener("keydown", this.handleKeydown);
    if (this.props.closeOnOutsideClick)
      for (const type of [this.pressType, "touchstart"]) page?.addEventListener(type, this.handleOutsideMouseClick);
  }

  private unlisten() {
    const page = this.root?.ownerDocument;
    page?.removeEventListener("keydown", this.handleKeydown);
    for (const type of [this.pressType, "touchstart"]) page?.removeEventListener(type, this.handleOutsideMouseClick);
  }

  private readonly handleWrapperClick = (event: ReactMouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    if (!this.active) this.openPortal();
  };

  private isOpen() {
    return this.active && !this.pendingClose;
  }

  private readonly handleOutsideMouseClick = (event: Event) => {
    if (!this.isOpen() || !this.container) return;
    if (this.container.contains(event.target as Node) || (event as MouseEvent).button > 0) return;
    if (this.props.checkIsOutsideMouseClick?.(event) === false) return;
    event.stopPropagation();
    this.props.onCancel?.(event);
    if (!this.managed) this.closePortal();
  };

  private readonly handleKeydown = (event: KeyboardEvent) => {
    // A key closes what was opened last: a calendar in a dialog, and not the dialog with it.
    if (!this.isOpen() || [...this.inner].some((portal) => portal.isOpen())) return;
    const { closeOnEsc, closeOnShortcut } = this.props;
    if ((closeOnEsc && event.keyCode === ESCAPE) || (closeOnShortcut && isValidShortcut(keyEvent2String(event)))) {
      this.props.onCancel?.();
      if (!this.managed) this.closePortal();
    }
  };

  private renderContent() {
    const content = this.props.content ?? this.props.children;
    const isComponent = isValidElement(content) && ["function", "object"].includes(typeof content.type);
    return isComponent
      ? cloneElement(content as ReactElement<PortalContentProps>, { closePortal: this.closePortal })
      : content;
  }

  private renderInPlace() {
    const { openByClickOn, content, children } = this.props;
    if (openByClickOn)
      return cloneElement(openByClickOn as ReactElement<{ onClick: unknown }>, { onClick: this.handleWrapperClick });
    return content != null ? children : null;
  }

  override render() {
    return (
      <>
        {/* biome-ignore lint/complexity/noUselessFragments: its reference finds the element drawn in place */}
        <Fragment
          ref={(fragment) => {
            this.shownInPlace = fragment;
          }}
        >
          {this.renderInPlace()}
        </Fragment>
        {this.container &&
          createPortal(
            <div style={{ display: "contents" }} {...containEvents}>
              <OuterPortal value={this}>{this.renderContent()}</OuterPortal>
            </div>,
            this.container,
          )}
      </>
    );
  }
}
