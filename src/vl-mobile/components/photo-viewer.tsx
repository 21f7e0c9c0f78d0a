import type PhotoSwipe from "photoswipe";
import { PureComponent } from "react";
import type { PhotoRecord } from "../store/event-types";
import { PopupAlert } from "./alert-popups";
import { pictureAddress } from "./picture-address";

/** What the owner of a viewer keeps in its state. */
export interface ViewerState {
  isViewerOpen: boolean;
  viewerOptions?: { index: number };
}

export const openedAt = (index: number): ViewerState => ({ isViewerOpen: true, viewerOptions: { index } });

interface PhotoViewerProps {
  items: readonly PhotoRecord[];
  isOpen: boolean;
  /** `index`: the place of the photo to show first. */
  options?: { index: number };
  /** Told when the worker has closed the viewer. */
  onClose: () => void;
}

/** Photos on the full screen, with swiping between them. The viewer's library starts with the first photo opened. */
export class PhotoViewer extends PureComponent<PhotoViewerProps, { isMissing: boolean }> {
  override state = { isMissing: false };
  private viewer?: PhotoSwipe;
  private isShown = false;

  override componentDidMount() {
    this.isShown = true;
    if (this.props.isOpen) this.open();
  }

  override componentDidUpdate({ isOpen }: PhotoViewerProps) {
    if (this.props.isOpen === isOpen) return;
    if (isOpen) this.viewer?.close();
    else this.open();
  }

  override componentWillUnmount() {
    this.isShown = false;
    this.viewer?.destroy();
  }

  private async open() {
    const { items, options } = this.props;
    const { default: Viewer } = await import("photoswipe").catch(() => ({ default: undefined }));
    const addresses = await Promise.all(items.map(({ src }) => pictureAddress(src)));
    if (!this.props.isOpen || !this.isShown || this.viewer) return;
    this.setState({ isMissing: !Viewer });
    if (!Viewer) return;
    this.viewer = new Viewer({
      dataSource: items.map(({ w, h, title }, place) => ({ src: addresses[place], w, h, alt: title })),
      ...options,
      // While the viewer fades in or out it is deaf to taps.
      showHideAnimationType: "none",
    });
    this.viewer.on("destroy", () => {
      this.viewer = undefined;
      if (this.isShown) this.props.onClose();
    });
    this.viewer.init();
  }

  private readonly closeAlert = () => {
    this.setState({ isMissing: false });
    this.props.onClose();
  };

  override render() {
    return (
      this.state.isMissing && (
        <PopupAlert component={this} isOpen idText="error.textNetwork" onClose={this.closeAlert} />
      )
    );
  }
}
