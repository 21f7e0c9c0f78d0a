import Popup, { type PopupProps } from "bv-components/popup";
import { ignoreRestOfTap } from "bv-react-utils/double-tap";
import { SCREEN_CENTER } from "bv-react-utils/position";
import { Component, type ReactElement, type ReactNode } from "react";

/** The fields under which popups are kept on their owners. */
export type HandleField =
  | "menu"
  | "confirm"
  | "avatarConfirm"
  | "popup"
  | "loader"
  | "refreshLoader"
  | "iconPopup"
  | "customPopup"
  | "sort"
  | "filter"
  | "scanPopup"
  | "sosPopup";

export interface OwnedProps {
  /** The screen, or an empty object that it keeps for one of several popups of a kind. */
  component: object;
  /** Given at creation, the owner alone decides when the popup is open. */
  isOpen?: boolean;
  /** Shown in place; a click on it opens the popup. */
  openByClickOn?: ReactElement;
}

type OwnedPopupProps = Omit<PopupProps, "children" | "content"> &
  OwnedProps & {
    handle: HandleField;
    /** Makes the content; buttons without work of their own take `close`. */
    children: (close: () => void) => ReactNode;
  };

/** A popup that its owner opens and closes through a field, which is null while the popup is not mounted. */
export class OwnedPopup extends Component<OwnedPopupProps> {
  private popup: Popup | null = null;

  override componentDidMount() {
    this.handles()[this.props.handle] = this.popup;
    addEventListener("resize", this.centre);
  }

  override componentDidUpdate() {
    this.handles()[this.props.handle] = this.popup;
  }

  override componentWillUnmount() {
    removeEventListener("resize", this.centre);
    const handles = this.handles();
    // Another popup of the same kind may have taken the field.
    if (handles[this.props.handle] === this.popup) handles[this.props.handle] = null;
  }

  private handles() {
    return this.props.component as Partial<Record<HandleField, Popup | null>>;
  }

  private readonly keep = (popup: Popup | null) => {
    this.popup = popup;
  };

  /** The phone's keyboard takes half of the screen, and must not hide the buttons under the field that opened it. */
  private readonly centre = () => {
    if (this.props.position === SCREEN_CENTER && this.popup?.isOpen()) this.popup.align();
  };

  private readonly close = () => this.popup?.close();

  override render() {
    const { component, handle, children, ...popupProps } = this.props;
    return (
      <Popup
        // A press beside a popup that its owner controls does not close it.
        onCancel={popupProps.isOpen === undefined ? ignoreRestOfTap : undefined}
        {...popupProps}
        ref={this.keep}
      >
        {children(this.close)}
      </Popup>
    );
  }
}
