/*
 * Shows an entity's photos inside another screen, with buttons to take more and a link to the page
 * that manages them. A tap on a button goes through `takePhoto`, which hands the picture to
 * `addFunction`; the photo then comes back through the `photosTaken` property. The block itself
 * holds only whether a picture is being taken and what an alert reports, while the strip keeps the
 * state of its own viewer.
 */
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import type { PhotoRecord } from "../store/event-types";
import { ActionButtonsGroup } from "./action-bars";
import { PopupAlert } from "./alert-popups";
import { Button } from "./buttons";
import { mobileOnly } from "./mobile-only-alert";
import { Thumbnail } from "./photo-selection";
import { photoLimit, StoreContext, type TakingState, takePhoto } from "./photo-taking";
import { openedAt, PhotoViewer, type ViewerState } from "./photo-viewer";

/** The first photo and the number of the others; both open the viewer. */
export class PhotosView extends PureComponent<{ photos: readonly PhotoRecord[] }, ViewerState> {
  override state: ViewerState = { isViewerOpen: false };

  private readonly openViewer = (event: MouseEvent) => {
    event.preventDefault();
    // Both openers start at the first photo, including the button that counts the others.
    this.setState(openedAt(0));
  };

  private readonly handleClose = () => this.setState({ isViewerOpen: false });

  override render() {
    // `photos` must not be empty, as the first one is read without a check; `Photo` draws the
    // strip only when there is one. Four photos give the first picture and "+ 3 photo(s)", a
    // single photo gives no button.
    const { photos } = this.props;
    const { isViewerOpen, viewerOptions } = this.state;
    return (
      <>
        <div className="photo-strip">
          <Thumbnail photo={photos[0]} onClick={this.openViewer} />
          {photos.length > 1 && <Button onClick={this.openViewer}>{`+ ${photos.length - 1} photo(s)`}</Button>}
        </div>
        <PhotoViewer items={photos} isOpen={isViewerOpen} options={viewerOptions} onClose={this.handleClose} />
      </>
    );
  }
}

interface PhotoProps {
  id: string;
  photosTaken: readonly PhotoRecord[];
  addFunction(id: string, photo: PhotoRecord): void;
  /**
   * Becomes the title of each new photo; without it the `id` does.
   */
  photoTitle?: string;
  /** The kind of entity, as the photo screen's route names it. */
  type: string;
  asActionIcons?: boolean;
}

/** A block of a screen: buttons that take photos, and those taken so far. */
export class Photo extends PureComponent<PhotoProps, TakingState> {
  static override contextType = StoreContext;
  declare context: React.ContextType<typeof StoreContext>;
  declare popup?: PopupHandle | null;
  /**
   * `takePhoto` sets this state from outside, and the flag hides the strip until the picture has
   * been added or has failed.
   */
  override state: TakingState = { isTakingPhoto: false };

  private definePhotoOptions() {
    const options = [
      { icon: "camera", source: "camera", label: "task.buttonTakePhoto" },
      { icon: "folder_multiple_image", source: "gallery", label: "task.buttonTakePhotoFromGallery" },
    ] as const;
    // The handler reads `photosTaken` at the tap, not at the render, so the limit is checked
    // against the current number.
    const buttons = options.map(({ icon, source, label }) => ({
      icon,
      iconLabel: label,
      onClickFunc: (event: MouseEvent) => takePhoto(event, source, this.props.photosTaken, this),
    }));
    if (this.props.asActionIcons) return <ActionButtonsGroup actionButtonArrays={buttons} />;
    return buttons.map(({ icon, iconLabel, onClickFunc }) => (
      <Button key={icon} svgIcon={icon} onClick={onClickFunc}>
        <Message id={iconLabel} />
      </Button>
    ));
  }

  override render() {
    const { id, type, photosTaken } = this.props;
    // The alert opens when there is no camera or when the limit is reached, and the number of
    // photos picks its words. With 24 photos it can only mean a missing camera; from 25 on it
    // names the limit.
    const isFull = photosTaken.length >= photoLimit;
    return (
      <div className="photo-block">
        <PopupAlert
          component={this}
          idTitle={isFull ? "appli.alert" : mobileOnly.title}
          idText={isFull ? "error.photoLimitExceed" : mobileOnly.text}
        />
        {this.definePhotoOptions()}
        {photosTaken.length > 0 && !this.state.isTakingPhoto && (
          <>
            <PhotosView photos={photosTaken} />
            <Button href={`/photoPage/${type}/${id}`}>
              <Message id="task.managePhotos" />
            </Button>
          </>
        )}
      </div>
    );
  }
}
