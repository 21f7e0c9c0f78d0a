/*
 * Shows the photos of one entity as thumbnails, lets the worker mark some, and sends or deletes
 * the marked ones. What differs between entities comes in as an EntityKind: its `find` feeds the
 * props through mapStateToProps, and its `send` and `remove` make the thunks that the screen
 * dispatches. Marks are kept in the component's state by photo record, and are checked against the
 * current props whenever they are used. Sending starts at once, while deleting first notes the
 * photos and waits for a confirmation.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { MouseEvent } from "react";
import { connect } from "react-redux";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { SessionSettings } from "requests/session";
import { navigate } from "router/history";
import {
  BackButtonEvent,
  Content,
  Header,
  headerIcon,
  IconButton,
  mainColor,
  Page,
} from "../components/base-components";
import {
  DeleteConfirmation,
  type SelectedPhotos,
  SendNotice,
  Thumbnail,
  withTapped,
} from "../components/photo-selection";
import { PopupAlert } from "../components/popup-components";
import { SendingScreen } from "../components/sending-screen";
import type { PhotoRecord } from "../store/event-types";
import { sitesOfCustomer } from "../store/site-records";
import type { Site } from "../store/site-types";
import type { Dispatch, RootState, Thunk } from "../store/state";
import { steady } from "../store/steady";

interface Entity {
  photosTaken: readonly PhotoRecord[];
  /** The id that its photos are sent under. */
  entityId: string;
  /**
   * Serves the back button and also the move away once the photos are sent.
   */
  backToPath: string;
}

/** What the screen can show the photos of. */
export interface EntityKind {
  /**
   * Runs again as the store changes, so it should hand out the same array and the same records
   * while nothing changed: a new array makes the screen render again, and new record objects lose
   * their marks, which are looked up by identity.
   */
  find(state: RootState, id: string): Entity;
  /**
   * Gets the whole selection in one call, unlike `remove`, which is called photo by photo.
   */
  send(settings: SessionSettings, entityId: string, photos: readonly PhotoRecord[], screen: CallingScreen): Thunk;
  /** `id` is the route's. */
  remove(id: string, photo: PhotoRecord): Thunk;
}

/**
 * Takes the last of the customer's sites. Without one the result is an empty object, so callers
 * can read fields without a check but must expect them undefined.
 */
export const selectSiteFromReduxState = ({ sites }: RootState, customerId: string): Partial<Site> =>
  sitesOfCustomer(sites, customerId).at(-1) ?? {};

interface RouteProps {
  kind: EntityKind;
  id: string;
}

interface PhotosProps extends RouteProps, Entity {
  settings: SessionSettings;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface PhotosState extends ReportFields {
  selectedPhoto: SelectedPhotos;
}

/** The photos that the phone keeps for one entity, to send or to delete. */
export class PhotosEventView extends SendingScreen<PhotosProps, PhotosState> {
  override state: PhotosState = { selectedPhoto: new Map() };
  /**
   * Both handles may be missing or null, hence the `?.` at each use. `declare` keeps them from
   * being initialised here, which would overwrite a value set by the base class.
   */
  declare popup?: PopupHandle | null;
  declare confirm?: PopupHandle | null;
  /** What the worker is asked about: it goes even when it arrives before he answers. */
  private toDelete: readonly PhotoRecord[] = [];

  private selectPhoto(event: MouseEvent, photo: PhotoRecord) {
    event.preventDefault();
    // The updater form builds on the latest state, so two quick taps both count.
    this.setState(({ selectedPhoto }) => ({ selectedPhoto: withTapped(selectedPhoto, photo) }));
  }

  private selected() {
    // Follows the order of the photos shown, not that of the taps, and drops marks whose record is
    // no longer among the props.
    return this.props.photosTaken.filter((photo) => this.state.selectedPhoto.has(photo));
  }

  private readonly checkToConfirmSend = (event: MouseEvent) => {
    event.preventDefault();
    const photos = this.selected();
    if (photos.length) this.sendPhoto(photos);
    else this.popup?.open();
  };

  private readonly checkToConfirmDelete = (event: MouseEvent) => {
    event.preventDefault();
    // Noted before the question opens, because the marks or the photos may change while it stands.
    this.toDelete = this.selected();
    if (this.toDelete.length) this.confirm?.open();
    else this.popup?.open();
  };

  private sendPhoto(photos: readonly PhotoRecord[]) {
    const { kind, entityId, settings, dispatch } = this.props;
    dispatch(kind.send(settings, entityId, photos, this));
  }

  private readonly deleteSelectedPhoto = () => {
    const { kind, id, photosTaken, dispatch } = this.props;
    const pictures = this.toDelete.map(({ src }) => src);
    // Compared by `src` and not by identity: a record replaced since the question opened is still
    // found, and `remove` gets the current one. A photo that has gone meanwhile is passed over.
    for (const photo of photosTaken) if (pictures.includes(photo.src)) dispatch(kind.remove(id, photo));
    this.toDelete = [];
    this.setState({ selectedPhoto: new Map() });
    this.confirm?.close();
  };

  private definePhotosIHM(photos: readonly PhotoRecord[]) {
    return (
      <div className="photo-thumbnails">
        {photos.map((photo, place) => {
          const isSelected = this.state.selectedPhoto.has(photo);
          return (
            <Thumbnail
              // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may stand in two places
              key={place}
              photo={photo}
              isFramed={isSelected}
              onClick={(event) => this.selectPhoto(event, photo)}
            >
              {isSelected && <SVGIcon raw name="check_circle" color={mainColor} className="photo-mark" />}
            </Thumbnail>
          );
        })}
      </div>
    );
  }

  override render() {
    const { photosTaken, backToPath, isSessionNotFound } = this.props;
    return (
      <Page>
        <Header>
          <BackButtonEvent href={backToPath} />
          <h1 className="header-title" />
          <IconButton svgIcon="delete_icon" svgIconProps={headerIcon} onClick={this.checkToConfirmDelete} />
          <IconButton svgIcon="send" svgIconProps={headerIcon} onClick={this.checkToConfirmSend} />
        </Header>
        <Content>
          <Message id="task.msgPhotos" as="p" />
          <PopupAlert component={this} idText="appli.msgNoPhotoSelected" />
          <DeleteConfirmation component={this} onConfirm={this.deleteSelectedPhoto} />
          {photosTaken.length > 0 && this.definePhotosIHM(photosTaken)}
          <SendNotice
            component={this}
            selectedCount={this.selected().length}
            isSessionNotFound={isSessionNotFound}
            onSent={() => navigate(backToPath)}
          />
        </Content>
      </Page>
    );
  }
}

/**
 * The inner function makes a new object at each call, which connect would take for a changed prop;
 * keep it wrapped in `steady`.
 */
export const selectSettingsFromReduxState = steady(({ login, settings }: RootState) => ({
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
  isNetworkAvailable: settings.isNetworkAvailable,
}));

/**
 * The entity is spread first, so `settings` and `isSessionNotFound` win over fields of the same
 * name from `find`.
 */
export const mapStateToProps = (state: RootState, { kind, id }: RouteProps) => ({
  ...kind.find(state, id),
  settings: selectSettingsFromReduxState(state),
  isSessionNotFound: state.app.isSessionNotFound,
});

/**
 * Without a second argument, connect passes `dispatch` itself as a prop, which sending and
 * deleting rely on.
 */
export const ReduxPhotosEventView = connect(mapStateToProps)(PhotosEventView);
