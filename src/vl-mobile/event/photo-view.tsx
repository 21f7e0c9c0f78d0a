import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { SessionSettings } from "requests/photo-queue";
import { navigate } from "router/history";
import type { Dispatch, RootState, Thunk } from "../application/state";
import { steady } from "../application/steady";
import {
  BackButtonEvent,
  Content,
  Header,
  headerIcon,
  IconButton,
  mainColor,
  Page,
} from "../components/base-components";
import { DeleteConfirmation, SendNotice, Thumbnail } from "../components/photo-selection";
import { PopupAlert } from "../components/popup-components";
import { deleteSitePhoto, fetchSendSitePhotos } from "../site/site-actions";
import type { Site } from "../site/site-types";
import { deletePhoto, fetchSendPhotos } from "./event-actions";
import { recordAt } from "./event-records";
import type { PhotoRecord } from "./event-types";

interface Entity {
  photosTaken: readonly PhotoRecord[];
  /** The id that its photos are sent under. */
  entityId: string;
  backToPath: string;
}

interface EntityKind {
  find(state: RootState, id: string): Entity;
  send(settings: SessionSettings, entityId: string, photos: readonly PhotoRecord[], screen: CallingScreen): Thunk;
  /** `id` is the route's. */
  remove(id: string, photos: readonly PhotoRecord[]): Thunk;
}

const noPhotos: readonly PhotoRecord[] = [];

/** The site of a customer; of several, the last has the photos. */
export const selectSiteFromReduxState = ({ sites }: RootState, customerId: string): Partial<Site> =>
  Object.values(sites.byEvent)
    .filter((entry): entry is Site => "eventId" in entry && entry.customerId === customerId)
    .at(-1) ?? {};

/** What the screen can show the photos of, by the name that the route gives it. */
const entityKinds: Readonly<Partial<Record<string, EntityKind>>> & { event: EntityKind } = {
  event: {
    find({ events }, id) {
      const record = recordAt(events, id);
      return { photosTaken: record?.photos ?? noPhotos, entityId: record?.id ?? id, backToPath: `/event/${id}` };
    },
    send: fetchSendPhotos,
    remove: (id, photos) => (dispatch) => {
      for (const photo of photos) dispatch(deletePhoto(id, photo));
    },
  },
  site: {
    find(state, id) {
      const { photos = noPhotos, eventId } = selectSiteFromReduxState(state, id);
      return { photosTaken: photos, entityId: id, backToPath: eventId ? `/site/${eventId}` : "/sites" };
    },
    send: fetchSendSitePhotos,
    remove: (id, photos) => (dispatch) => {
      for (const photo of photos) dispatch(deleteSitePhoto(id, photo));
    },
  },
};

interface RouteProps {
  type: string;
  id: string;
}

interface PhotosProps extends RouteProps, Entity {
  settings: SessionSettings;
  isSessionNotFound: boolean;
  dispatch: Dispatch;
}

interface PhotosState extends ReportFields {
  /** The places of the marked photos. */
  marked: readonly number[];
}

/** The photos that the phone keeps for one entity, to send or to delete. */
export class PhotosEventView extends PureComponent<PhotosProps, PhotosState> {
  override state: PhotosState = { marked: [] };
  declare popup?: PopupHandle | null;
  declare confirm?: PopupHandle | null;

  private selectPhoto(event: MouseEvent, place: number) {
    event.preventDefault();
    this.setState(({ marked }) => ({
      marked: marked.includes(place) ? marked.filter((other) => other !== place) : [...marked, place],
    }));
  }

  private markedPhotos() {
    return this.props.photosTaken.filter((_, place) => this.state.marked.includes(place));
  }

  private readonly checkToConfirmSend = (event: MouseEvent) => {
    event.preventDefault();
    const photos = this.markedPhotos();
    if (photos.length) this.sendPhoto(photos);
    else this.popup?.open();
  };

  private readonly checkToConfirmDelete = (event: MouseEvent) => {
    event.preventDefault();
    if (this.markedPhotos().length) this.confirm?.open();
    else this.popup?.open();
  };

  private sendPhoto(photos: readonly PhotoRecord[]) {
    const { type, entityId, settings, dispatch } = this.props;
    const kind = entityKinds[type];
    if (kind) dispatch(kind.send(settings, entityId, photos, this));
  }

  private readonly deleteSelectedPhoto = () => {
    const { type, id, photosTaken, dispatch } = this.props;
    const pictures = this.markedPhotos().map(({ src }) => src);
    const kind = entityKinds[type];
    const photos = photosTaken.filter(({ src }) => pictures.includes(src));
    if (kind) dispatch(kind.remove(id, photos));
    this.setState({ marked: [] });
    this.confirm?.close();
  };

  private definePhotosIHM(photos: readonly PhotoRecord[]) {
    return (
      <div className="photo-thumbnails">
        {photos.map((photo, place) => {
          const isMarked = this.state.marked.includes(place);
          return (
            <Thumbnail
              // biome-ignore lint/suspicious/noArrayIndexKey: the same picture may stand in two places
              key={place}
              photo={photo}
              isFramed={isMarked}
              onClick={(event) => this.selectPhoto(event, place)}
            >
              {isMarked && <SVGIcon raw name="check_circle" color={mainColor} className="photo-mark" />}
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
          <Message as="p" id="task.msgPhotos" />
          <PopupAlert component={this} idText="appli.msgNoPhotoSelected" />
          <DeleteConfirmation owner={this} onConfirm={this.deleteSelectedPhoto} />
          {photosTaken.length > 0 && this.definePhotosIHM(photosTaken)}
          <SendNotice
            screen={this}
            selectedCount={this.state.marked.length}
            isSessionNotFound={isSessionNotFound}
            onSent={() => navigate(backToPath)}
          />
        </Content>
      </Page>
    );
  }
}

export const selectSettingsFromReduxState = steady(({ login, settings }: RootState) => ({
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
  isNetworkAvailable: settings.isNetworkAvailable,
}));

export const mapStateToProps = (state: RootState, { type, id }: RouteProps) => ({
  ...(entityKinds[type] ?? entityKinds.event).find(state, id),
  settings: selectSettingsFromReduxState(state),
  isSessionNotFound: state.app.isSessionNotFound,
});

export const ReduxPhotosEventView = connect(mapStateToProps)(PhotosEventView);
