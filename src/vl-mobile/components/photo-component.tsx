/*
 * Draws the page where the photos of one entity are taken, viewed, selected, sent and deleted. The
 * photos come in through `photosTaken` and changes go out through the callbacks in the props, so
 * the state holds only the selection, the viewer and what is reported to the worker. The page
 * hands itself to the helpers that take pictures and to the send, and they answer by setting its
 * state. The selection is keyed by the photo records themselves, so it depends on unchanged photos
 * keeping the same objects between renders.
 */
import Checkbox from "bv-components/base/checkbox";
import Loader from "bv-components/base/loader";
import SVGIcon from "bv-components/svg-icon";
import { I18n, Message } from "bv-react-utils/intl";
import { Component, type MouseEvent } from "react";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { PhotoRecord } from "../store/event-types";
import type { StringTable } from "../store/state";
import { ActionButtonsGroup } from "./action-bars";
import { PopupAlert, PopupLoader } from "./alert-popups";
import { Button } from "./buttons";
import { CaptureHeader } from "./capture-header";
import { mainColor } from "./main-color";
import { photosSentText } from "./notices";
import { Content, Page } from "./page";
import { DeleteConfirmation, type SelectedPhotos, SendNotice, Thumbnail, withTapped } from "./photo-selection";
import { StoreContext, type TakingState, takePhoto } from "./photo-taking";
import { openedAt, PhotoViewer, type ViewerState } from "./photo-viewer";

export { Photo, PhotosView } from "./photo-strip";
export { getDimension, getPicture, photoLimit, takePhoto } from "./photo-taking";

/** What the ending of an avatar's send reads of the home screen's settings. */
interface AvatarSettings {
  sendAvatar?: boolean;
  avatarURL?: string;
  serverUrl: string;
  userLogin: string;
  userPassword: string;
  rememberMe: boolean;
  name?: string;
}

/** The screen that the photo page stands in for. */
interface PhotoOwner extends CallingScreen {
  /**
   * All of these are optional and called with `?.`, so an owner that has none of them can still
   * show the page.
   */
  readonly props: {
    isSessionNotFound?: boolean;
    canSendAvatarPhoto?(isSent: boolean): void;
    openSession?(
      language: string,
      serverUrl: string,
      userLogin: string,
      userPassword: string,
      rememberMe: boolean,
      application: { name?: string },
    ): void;
  };
}

interface PhotoManagementProps {
  /** Of the appointment record, customer, lead, parcel or worker that the photos belong to. */
  id: string;
  /**
   * Must be a new array whenever a photo changes: `shouldComponentUpdate` compares it by reference
   * while the viewer is open.
   */
  photosTaken: readonly PhotoRecord[];
  addFunction(id: string, photo: PhotoRecord): void;
  deleteFunction(id: string, photo: PhotoRecord): void;
  /** Reports to the page what became of the send. */
  uploadFunction(photos: readonly PhotoRecord[], page: CallingScreen): void;
  /** Its field `redirectToPhotos` shows the page. */
  comp: PhotoOwner;
  photoTitle?: string;
  /** Of the home screen only. */
  settings?: AvatarSettings;
  usedStrings?: StringTable;
}

/**
 * `sendingPhoto` and `successEntity` are read here but set nowhere in this class; they are for the
 * send, which gets the page as its second argument.
 */
interface PhotoManagementState extends ReportFields, TakingState, ViewerState {
  selectMode: boolean;
  isSelectAll: boolean;
  selectedPhoto: SelectedPhotos;
}

/** The photos of one entity: the worker takes, views, sends and deletes them. */
export class PhotoManagement extends Component<PhotoManagementProps, PhotoManagementState> {
  /**
   * One shared array, so a page without photos sees the same reference at each render.
   */
  static defaultProps = { photosTaken: [] };
  static override contextType = StoreContext;

  /**
   * Runs before each render, after a `setState` as well as for new props, and drops from the
   * selection the records that `photosTaken` no longer holds. Records are matched by identity, so
   * a replaced copy counts as gone. With A, B and C selected and B deleted, 2 entries remain of 3
   * and the state changes; when nothing is missing, null leaves it alone.
   */
  static getDerivedStateFromProps(
    { photosTaken }: PhotoManagementProps,
    { selectedPhoto }: PhotoManagementState,
  ): Partial<PhotoManagementState> | null {
    // The box is unticked with the first photo that goes, so that its next tap selects the rest.
    const present = new Map([...selectedPhoto].filter(([photo]) => photosTaken.includes(photo)));
    return present.size < selectedPhoto.size ? { isSelectAll: false, selectedPhoto: present } : null;
  }

  /**
   * `declare` gives a type only and creates no field, so nothing here overwrites what is put on
   * the instance from outside.
   */
  declare context: React.ContextType<typeof StoreContext>;
  declare popup?: PopupHandle | null;
  declare loader?: PopupHandle | null;
  declare confirm?: PopupHandle | null;

  override state: PhotoManagementState = {
    isTakingPhoto: false,
    isViewerOpen: false,
    selectMode: false,
    isSelectAll: false,
    selectedPhoto: new Map(),
  };

  private isGone = false;
  /** What the worker is asked about: it goes even when it arrives before he answers. */
  private toDelete: readonly PhotoRecord[] = [];

  /** The screen that it stood in for may be open still. */
  get hasClosed() {
    // The comparison with true turns a missing `hasClosed` of the owner into false.
    return this.isGone || this.props.comp.hasClosed === true;
  }

  override componentWillUnmount() {
    this.isGone = true;
  }

  /** Nothing under an open viewer is drawn again, unless the photos change. */
  override shouldComponentUpdate({ photosTaken }: PhotoManagementProps, { isViewerOpen }: PhotoManagementState) {
    // An update is skipped only when the viewer is open both before and after it, so opening and
    // closing are still drawn. State set in between is kept and appears with the next update that
    // passes.
    return !(isViewerOpen && this.state.isViewerOpen) || photosTaken !== this.props.photosTaken;
  }

  private readonly setSelectMode = (event: MouseEvent) => {
    event.preventDefault();
    // The selection is not cleared here, so it shows again when the mode is switched back on.
    this.setState(({ selectMode }) => ({ selectMode: !selectMode }));
  };

  /**
   * Ticking keeps the mark of photos that were tapped before: with A tapped and B not, A stays
   * "tap" and B becomes "all". This matters to `toSend`, which sends an uploaded photo again only
   * for "tap". Unticking empties the whole selection, tapped photos included.
   */
  private readonly selectAllPhotos = () => {
    this.setState(({ isSelectAll, selectedPhoto }, { photosTaken }) => ({
      isSelectAll: !isSelectAll,
      selectedPhoto: new Map(
        isSelectAll ? [] : photosTaken.map((photo) => [photo, selectedPhoto.get(photo) ?? "all"] as const),
      ),
    }));
  };

  private selectPhoto(photo: PhotoRecord) {
    // The first tap on a photo that the box selected takes it out; a second one puts it back as
    // "tap", which lets an uploaded photo be sent again.
    this.setState(({ selectedPhoto }) => ({ selectedPhoto: withTapped(selectedPhoto, photo) }));
  }

  private selected() {
    // Filtering `photosTaken` gives the photos in the order shown, not in the order of the taps.
    return this.props.photosTaken.filter((photo) => this.state.selectedPhoto.has(photo));
  }

  /** What the server has goes there again only when the worker has tapped it. */
  private toSend() {
    const { selectedPhoto } = this.state;
    // If the box selects three photos and two of them are uploaded, only the third is returned. If
    // all three are uploaded the result is empty, though the selection is not.
    return this.selected().filter((photo) => !photo.uploaded || selectedPhoto.get(photo) === "tap");
  }

  /** Goes on with these photos, or tells that none is selected, or that the server has all that are. */
  private checkSelection(
    event: MouseEvent,
    photos: readonly PhotoRecord[],
    goOn: (photos: readonly PhotoRecord[]) => void,
  ) {
    event.preventDefault();
    if (photos.length) {
      goOn(photos);
      return;
    }
    // The list is empty here, and the size tells why: 0 means that nothing was selected, 3 that
    // three were and all are uploaded. The second case arises only for a send, since `selected`
    // leaves no selected photo out. The popup opens in the callback, once the new texts are in the
    // state.
    const { size } = this.state.selectedPhoto;
    this.setState(
      {
        alertHeader: size ? "appli.information" : "error.header",
        alertText: size ? photosSentText(size) : "appli.msgNoPhotoSelected",
        // The next tap on a photo is to select it, so that it can be sent again.
        isSelectAll: false,
        selectedPhoto: new Map(),
      },
      () => this.popup?.open(),
    );
  }

  /**
   * Sends at once, without a question, and leaves the selection and the mode as they are.
   */
  private readonly checkToConfirmSend = (event: MouseEvent) =>
    this.checkSelection(event, this.toSend(), (photos) => this.props.uploadFunction(photos, this));

  private readonly checkToConfirmDelete = (event: MouseEvent) =>
    this.checkSelection(event, this.selected(), (photos) => {
      // Fixed before the question opens, because the selection can shrink while the popup waits
      // for an answer.
      this.toDelete = photos;
      this.confirm?.open();
    });

  private readonly deleteSelectedPhoto = () => {
    const { id, deleteFunction } = this.props;
    for (const photo of this.toDelete) deleteFunction(id, photo);
    // Emptied so that a second confirmation finds nothing left to delete.
    this.toDelete = [];
    this.setState({ selectMode: false, isSelectAll: false, selectedPhoto: new Map() });
    this.confirm?.close();
  };

  /**
   * `place` is the index in `photosTaken`. The viewer gets the same array, so the index also names
   * the photo it starts with.
   */
  private onClickPhoto(photo: PhotoRecord, place: number) {
    if (this.state.selectMode) this.selectPhoto(photo);
    else this.setState(openedAt(place));
  }

  private readonly onClickBackBtn = (event?: MouseEvent) => {
    event?.preventDefault();
    // The page does not remove itself: it clears the field by which its owner shows it. The event
    // is optional because the notice of a successful send comes here without one.
    this.props.comp.setState?.({ redirectToPhotos: false });
  };

  /** The session's reply names the worker's new picture. */
  private refreshSession() {
    // The props are read before the page closes, and the closing happens in any case. The session
    // is opened again only when `sendAvatar` is set and there is an `avatarURL`.
    const { comp, settings, usedStrings } = this.props;
    this.onClickBackBtn();
    if (!settings?.sendAvatar || !settings.avatarURL) return;
    const { serverUrl, userLogin, userPassword, rememberMe, name } = settings;
    comp.props.canSendAvatarPhoto?.(false);
    comp.props.openSession?.(String(usedStrings?.language), serverUrl, userLogin, userPassword, rememberMe, { name });
  }

  /**
   * Marks are drawn in select mode only, and the viewer is held closed in that mode. Its `onClose`
   * must reset `isViewerOpen`, or the page would go on skipping updates.
   */
  private definePhotosIHM() {
    const { photosTaken } = this.props;
    const { selectMode, selectedPhoto, isViewerOpen, viewerOptions } = this.state;
    return (
      <>
        <div className="photo-thumbnails">
          {photosTaken.map((photo, place) => {
            const isSelected = selectedPhoto.has(photo);
            return (
              // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may stand in two places
              <Thumbnail key={place} photo={photo} onClick={() => this.onClickPhoto(photo, place)}>
                {selectMode && (
                  <SVGIcon
                    raw
                    name={isSelected ? "check_circle" : "checkbox_blank_circle_outline"}
                    color={isSelected ? mainColor : "#858585"}
                    className="photo-mark"
                  />
                )}
              </Thumbnail>
            );
          })}
        </div>
        <PhotoViewer
          items={photosTaken}
          isOpen={isViewerOpen && !selectMode}
          options={viewerOptions}
          onClose={() => this.setState({ isViewerOpen: false })}
        />
      </>
    );
  }

  private definePhotoOptionsAsActionBtns() {
    const { photosTaken } = this.props;
    const { selectMode, isTakingPhoto, sendingPhoto } = this.state;
    // The order of these checks matters: a running send hides every button, so that no second
    // send, deletion or picture can be started from here meanwhile.
    if (sendingPhoto) return <I18n>{(intl) => <Loader simple label={intl.getString("loader.uploadPhoto")} />}</I18n>;
    if (selectMode)
      return (
        <ActionButtonsGroup
          actionButtonArrays={[
            { icon: "delete_icon", iconLabel: "task.buttonDelete", onClickFunc: this.checkToConfirmDelete },
            { icon: "send", iconLabel: "task.buttonSend", onClickFunc: this.checkToConfirmSend },
          ]}
        />
      );
    // No buttons while a picture is being taken, so a second one can't be started from this page.
    if (isTakingPhoto) return null;
    return (
      <ActionButtonsGroup
        actionButtonArrays={[
          {
            icon: "camera",
            iconLabel: "photo.cameraLabel",
            // `takePhoto` reads `id`, `photoTitle` and `addFunction` from this page's props, and
            // sets its state and opens its popup when it has to refuse.
            onClickFunc: (event) => takePhoto(event, "camera", photosTaken, this),
          },
          {
            icon: "folder_multiple_image",
            iconLabel: "task.buttonTakePhotoFromGallery",
            onClickFunc: (event) => takePhoto(event, "gallery", photosTaken, this),
          },
        ]}
      />
    );
  }

  /**
   * `selectedCount` is used when the send reports no `photosSent`. Closing the notice of a success
   * leaves the page; after an avatar `refreshSession` does so and may also open the session again.
   */
  private createNotif() {
    return (
      <SendNotice
        component={this}
        selectedCount={this.state.selectedPhoto.size}
        isSessionNotFound={this.props.comp.props.isSessionNotFound}
        onSent={() => (this.state.successEntity === "avatar" ? this.refreshSession() : this.onClickBackBtn())}
      />
    );
  }

  override render() {
    // The popups and the buttons stand outside the check for photos, because the first picture is
    // taken, and may be refused, while the list is still empty.
    const { photosTaken } = this.props;
    const { selectMode, isSelectAll, alertHeader, alertText } = this.state;
    return (
      <Page id="managePhotosPage">
        <CaptureHeader title="photo.managePhotosHeader" onBack={this.onClickBackBtn} />
        <Content className="photo-content">
          {photosTaken.length ? (
            <>
              <Message id="task.msgPhotos" as="p" />
              <div className="photo-selection-bar">
                {selectMode && (
                  <Checkbox
                    label={<Message id="appli.selectAll" />}
                    checked={isSelectAll}
                    onChange={this.selectAllPhotos}
                  />
                )}
                <Button onClick={this.setSelectMode}>
                  <Message id={selectMode ? "task.buttonCancel" : "task.labelDefaultOption"} />
                </Button>
              </div>
              {this.definePhotosIHM()}
            </>
          ) : (
            <Message id="photo.noPhotosFound" as="p" className="empty-list" />
          )}
          <PopupAlert component={this} idTitle={alertHeader} idText={alertText} />
          <PopupLoader component={this} idTextLoader="loader.uploadPhoto" />
          <DeleteConfirmation component={this} onConfirm={this.deleteSelectedPhoto} />
          <div className="capture-buttons">{this.definePhotoOptionsAsActionBtns()}</div>
          {this.createNotif()}
        </Content>
      </Page>
    );
  }
}
