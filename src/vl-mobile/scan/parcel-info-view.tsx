/*
 * Shows one parcel, found by the name in the link, and lets the worker comment on it, photograph
 * it and send its appointment. mapStateToProps joins the scan record, the planned parcel and the
 * appointment into props. Edits go out as dispatched actions and come back through those props,
 * while local state holds only the notices and the switch to the photo page. Comments and added
 * photos are first stored on the phone; sending is a separate step.
 */
import Input from "bv-components/base/input";
import { Message } from "bv-react-utils/intl";
import type { MouseEvent } from "react";
import { connect } from "react-redux";
import type { CallingScreen, ReportFields } from "requests/calling-screen";
import {
  ActionButtonsGroup,
  BlockDivider,
  Content,
  CustomBackButton,
  FailureNotice,
  FieldDetailsInfo,
  Header,
  IconButton,
  Notif,
  openDocument,
  Page,
} from "../components/base-components";
import { getFormattedScanTime, shortName } from "../components/list-components";
import { MailAddress } from "../components/mail-address";
import { PhotoManagement } from "../components/photo-component";
import { SendingScreen } from "../components/sending-screen";
import { SessionNotice } from "../components/session-notice";
import { recordAt, recordKey, streetOf } from "../store/event-records";
import type { EventParcel, EventRecord, ParcelValues, PhotoRecord } from "../store/event-types";
import type { ScanRecord } from "../store/scan-types";
import type { Dispatch, RootState } from "../store/state";
import { formatGeoCoordinate } from "./geo-coordinate";
import { addParcelPhoto, describeParcel, sendParcels } from "./parcel-changes";
import { isDelivery, stampFields, stemOf } from "./parcel-status";
import { plannedParcel, presentAppointment, scanOf } from "./parcels";
import { discardParcelPhoto, fetchSendParcelPhotos, parcelIdOf } from "./scan-actions";

/** The code that a link names: whole, or by its short name. */
function codeOf({ scans, events }: Pick<RootState, "scans" | "events">, itemName: string): string {
  // Scanned codes come before planned ones, so a short name that fits several codes finds a
  // scanned one first.
  const codes = [...scans.items, ...events.eventParcels.map(({ parcelValues }) => parcelValues)].map(
    ({ qrcode = "" }) => qrcode,
  );
  // An exact code wins over a short name. A name that fits neither is returned as it is, and the
  // lookups that follow then find no parcel.
  return codes.includes(itemName) ? itemName : (codes.find((code) => shortName(code) === itemName) ?? itemName);
}

export const getEventParcelFromState = (state: RootState, itemName: string): EventParcel | undefined =>
  plannedParcel(state, codeOf(state, itemName));

function mapStateToProps(state: RootState, { itemName }: { itemName: string }) {
  // Every lookup below needs the whole code, since scans and planned parcels are compared with it
  // exactly.
  const code = codeOf(state, itemName);
  const parcel = plannedParcel(state, code);
  const scan = scanOf(state, code);
  // The planning's present appointment goes first; the one kept with the scan serves only when the
  // planning yields none.
  const event = (parcel && presentAppointment(state, parcel.eventId)) ?? scan?.event;
  // The scan record is preferred to the planned values as `item`. An event kept with a scan may
  // have left the planning, so isPlanned looks its key up again; CustomerBlock links to the
  // appointment only when that succeeds.
  return {
    code,
    item: scan ?? parcel?.parcelValues,
    parcel,
    event,
    isPlanned: event !== undefined && recordAt(state.events, recordKey(event)) !== undefined,
    timeFormat: state.settings.timeFormat,
    isSessionNotFound: state.app.isSessionNotFound,
  };
}

/**
 * `dispatch` is among the props because connect is called below without a second argument.
 */
interface ParcelProps extends ReturnType<typeof mapStateToProps> {
  dispatch: Dispatch;
}

interface ParcelState extends ReportFields {
  redirectToPhotos?: boolean;
}

/**
 * Builds label keys from status stems: "DeliveryToColleague-Pending" has the stem
 * "DeliveryToColleague" and gives "scan.deliveryToColleague".
 */
const lowerFirst = (text: string) => text.charAt(0).toLowerCase() + text.slice(1);

/** When and where a parcel took a status. */
function Stamp({ item, status, timeFormat }: { item: ParcelValues; status: string; timeFormat?: string }) {
  // stampFields gives time, longitude, latitude in that order, so index + 1 below is 1 for the
  // longitude, as formatGeoCoordinate expects. A place of "-1.5" and "48.25" reads 1°30'0'' W
  // 48°15'0'' N. A zero, which withoutLastScan writes for a scan taken back, shows nothing.
  const [datetime, ...place] = stampFields(status).map((field) => String(item[field] ?? ""));
  const time = getFormattedScanTime(datetime, timeFormat);
  // Without a time the place is left out too.
  if (!time) return null;
  return (
    <FieldDetailsInfo label={`scan.${lowerFirst(stemOf(status))}`}>
      {time}
      <br />
      {place.map((degrees, index) => (Number(degrees) ? formatGeoCoordinate(degrees, index + 1) : "")).join(" ")}
    </FieldDetailsInfo>
  );
}

/** The addresses of pictures among those that the server names. */
const picturesOf = ({ photo = "" }: ParcelValues): string[] =>
  photo
    .split(",")
    .map((address) => address.replace(/^\//, ""))
    .filter((address) => /(\.png|\.svg|\.jpg|jpeg)$/.test(address.split("?")[0]));

function CustomerBlock({ event, isPlanned }: { event: EventRecord; isPlanned: boolean }) {
  const { customerName, location, contact } = event;
  const { postCode, city } = location ?? {};
  const { firstName, lastName, phone, email } = contact ?? {};
  // Each array becomes one line, and empty words and lines drop out: [undefined] and ["1000",
  // "Town"] give "1000 Town". With nothing known the result is "", which hides the field.
  const lines = (...texts: (string | undefined)[][]): string =>
    texts
      .map((words) => words.filter(Boolean).join(" "))
      .filter(Boolean)
      .join("\n");
  const place = lines([streetOf(location)], [postCode, city]);
  const person = lines([firstName, lastName], [phone], [email]);
  // Keeps the heading from standing over an empty block.
  if (!customerName && !place && !person) return null;
  return (
    <div>
      <div className="parcel-customer">
        <Message id="scan.customerDetails" as="h2" className="title-bloc-detail-page" />
        {isPlanned && <IconButton icon="contacts-black" href={`/eventNewPage/${recordKey(event)}`} />}
      </div>
      <BlockDivider />
      {customerName && <FieldDetailsInfo label="scan.labelName" value={customerName} />}
      {place && <FieldDetailsInfo label="scan.labelAddress" value={place} />}
      {person && <FieldDetailsInfo label="scan.labelContact" value={<MailAddress>{person}</MailAddress>} />}
    </div>
  );
}

/** One parcel: where it has been, and what the worker says and shows of it. */
export class ScanItemDetailsView extends SendingScreen<ParcelProps, ParcelState> {
  override state: ParcelState = {};
  readonly tellsNoReason = true;

  /**
   * sendParcels returns false when the planning no longer has the appointment, and nothing is sent
   * then. That case and a parcel without an event both end in the failure notice.
   */
  private readonly sendParcel = (click: MouseEvent) => {
    click.preventDefault();
    const { event, dispatch } = this.props;
    const isPlanned = event !== undefined && dispatch(sendParcels(event.id, this));
    if (!isPlanned) this.setState({ errorNotif: true, errorType: null });
  };

  private readonly addPhoto = (code: string, photo: PhotoRecord) => this.props.dispatch(addParcelPhoto(code, photo));

  /**
   * Also withdraws the photo from the upload queue, which plain deletion from the record would not
   * do.
   */
  private readonly deletePhoto = (code: string, photo: PhotoRecord) =>
    this.props.dispatch(discardParcelPhoto(code, photo));

  /**
   * Runs as a thunk so that the login settings and the parcel's id are read from the store at the
   * moment of sending. Two screens are handed on: `page` for the upload of the photos, and this
   * one for the sending of the appointment that may follow.
   */
  private readonly sendPhotos = (photos: readonly PhotoRecord[], page: CallingScreen) => {
    const { code, dispatch } = this.props;
    dispatch((send, getState) => {
      const state = getState();
      send(fetchSendParcelPhotos(state.login, parcelIdOf(state, code), photos, page, this));
    });
  };

  /**
   * One notice shows at a time: a lost session hides a failure, and a failure hides a success.
   * Closing clears both flags, so a hidden success does not appear after the failure is closed.
   */
  private createNotif() {
    const { errorNotif, errorType, successNotif } = this.state;
    const close = () => this.setState({ successNotif: false, errorNotif: false, errorType: null });
    if (this.props.isSessionNotFound) return <SessionNotice />;
    if (errorNotif) return <FailureNotice isWaiting={errorType === "offline"} onClose={close} />;
    return successNotif ? <Notif type="SUCCESS" text="scan.commentUpdate" onClose={close} /> : null;
  }

  private renderCode(code: string) {
    // The test finds an address anywhere in the code, not just at its start; the whole code is
    // then opened.
    if (!/https?:/.test(code)) return <h2 className="parcel-code">{code}</h2>;
    return (
      <h2 className="parcel-code">
        URL :{" "}
        <a href="#" onClick={(event) => openDocument(code, event)}>
          {code}
        </a>
      </h2>
    );
  }

  private renderParcel(item: ParcelValues | ScanRecord) {
    const { code, parcel, event, isPlanned, timeFormat, dispatch } = this.props;
    // Without a status, or with "MissingParcel", no stamp is drawn. A delivered parcel shows two:
    // its pickup, then its delivery.
    const { status, pickupStatus, comment = "", photosTaken = [] } = item;
    // These two come from the planned parcel alone, so a parcel that was only scanned shows
    // neither.
    const { order, description } = (parcel?.parcelValues ?? {}) as { order?: string; description?: string };
    const pictures = picturesOf(item);
    // A return to the depot makes the comment required and brings up the camera button.
    const isReturned = status === "DeliveryToDepot";
    return (
      <>
        {this.renderCode(code)}
        <Message id="scan.parcelInfo" as="h2" className="title-bloc-detail-page" />
        <BlockDivider />
        {this.createNotif()}
        {status && status !== "MissingParcel" && (
          <>
            <Stamp item={item} status={pickupStatus} timeFormat={timeFormat} />
            {isDelivery(status) && <Stamp item={item} status={status} timeFormat={timeFormat} />}
          </>
        )}
        {order && <FieldDetailsInfo label="scan.labelOrder" value={order} />}
        {description && <FieldDetailsInfo label="scan.labelDescription" value={description} />}
        <Input
          type="textarea"
          id="scan-comment"
          labelId="scan.labelComments"
          rows={2}
          required={isReturned}
          value={comment}
          onChange={({ target }) => dispatch(describeParcel(code, { comment: target.value }))}
        />
        {pictures.length > 0 && (
          <div className="photo-thumbnails parcel-pictures">
            {pictures.map((address) => (
              <img key={address} src={address} alt="" className="photo-thumbnail" />
            ))}
          </div>
        )}
        {isReturned && (
          <ActionButtonsGroup
            className="parcel-photos"
            actionButtonArrays={[
              {
                icon: "camera",
                iconLabel: "photo.label",
                // The next render puts PhotoManagement in place of the whole page.
                onClickFunc: () => this.setState({ redirectToPhotos: true }),
                hasCounter: true,
                count: photosTaken.length,
              },
            ]}
          />
        )}
        {event && <CustomerBlock event={event} isPlanned={isPlanned} />}
      </>
    );
  }

  override render() {
    const { code, item } = this.props;
    // Without an item there is nothing to attach photos to, so the ordinary page is drawn even if
    // the switch is set.
    if (item && this.state.redirectToPhotos)
      return (
        <PhotoManagement
          id={code}
          photosTaken={item.photosTaken ?? []}
          addFunction={this.addPhoto}
          deleteFunction={this.deletePhoto}
          uploadFunction={this.sendPhotos}
          comp={this}
        />
      );
    // For an unknown code only the header remains, without the send button, and its back link
    // leads to the full list. Otherwise the link leads to the list of the parcel's status.
    return (
      <Page id="scanDetailsPage">
        <Header>
          <CustomBackButton href={item?.status ? `/scans/${item.status}` : "/scans"} />
          <Message id="scan.parcelInfo" as="h1" className="header-title" />
          {item && <IconButton icon="send-background" onClick={this.sendParcel} />}
        </Header>
        <Content>{item && this.renderParcel(item)}</Content>
      </Page>
    );
  }
}

export const ReduxScanItemDetails = connect(mapStateToProps)(ScanItemDetailsView);
