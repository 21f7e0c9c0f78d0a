/*
 * Draws the tile of one parcel: a coloured edge, the customer, a shortened code, the time of its
 * latest relevant step and, depending on the tab, a delete button or an arrow. The tile changes
 * nothing itself; it links to the details page and hands its item back to the owner for deletion.
 * Status, pickup status and icon style play separate parts: the first two select the time stamp,
 * the last the colour.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { type MouseEvent, PureComponent } from "react";
import { Link } from "router/router";
import { getFormattedDateTime } from "./dates";
import { nameOfIcon } from "./icon-names";
import { scanColor, scanStatus } from "./status-tables";
import { hatching, noBreakSpace } from "./tile-parts";

/** What a scanned parcel's tile shows of its record. */
interface ScannedParcel {
  qrcode?: string;
  /** A scan status, possibly followed by "-" and how far it has come. */
  status?: string;
  /**
   * Names the time stamp to show as long as the status is not a delivery.
   */
  pickupStatus?: string;
  /**
   * Key into the table of colours, independent of `status`.
   */
  iconStyle?: string;
  event?: { customerName?: string };
  /** With whom the parcel was exchanged. */
  colleague?: string;
  /** Holds a time stamp for each status that it had, as "datetimePickupFromDepot". */
  [field: string]: unknown;
}

/**
 * Generic, so that `deleteAction` gets back the owner's own type of parcel and not just the fields
 * read here.
 */
interface ScanItemProps<Parcel extends ScannedParcel> {
  item: Parcel;
  index?: number;
  deleteAction?: (item: Parcel) => void;
  isFulfillmentTab?: boolean;
  /**
   * Replaces the delete button with an arrow for the direction of the exchange.
   */
  isTransferTab?: boolean;
  settings?: { timeFormat?: string };
}

/**
 * An empty result means that there is no time; the tile relies on this to choose its "no time"
 * message.
 */
export function getFormattedScanTime(dateTime: string | undefined, timeFormat?: string): string {
  if (!dateTime) return "";
  const { date, time } = getFormattedDateTime(dateTime, timeFormat);
  return `${date} - ${time}`;
}

/**
 * Without the character, `lastIndexOf` gives -1 and the slice starts at 0, so the whole text comes
 * back. For `shortName` this means that "a/b%c" shrinks to "b%c" and then to "c", while "a/b"
 * stops at "b".
 */
const afterLast = (text: string, character: string) => text.slice(text.lastIndexOf(character) + 1);

/** Of a code that is a web address, its end says enough. */
export const shortName = (code: string): string =>
  /https?:/.test(code) ? `url_${afterLast(afterLast(code, "/"), "%")}` : code;

/**
 * Cuts the progress off the status first: "Delivery-2" reads `datetimeDelivery`. Any status
 * without "Delivery" in it, or none at all, falls back to the pickup: with `pickupStatus`
 * "PickupFromDepot" the stamp is `datetimePickupFromDepot`.
 */
function stampOf(item: ScannedParcel): string | undefined {
  const status = item.status?.split("-")[0] ?? "";
  return item[`datetime${status.includes("Delivery") ? status : item.pickupStatus}`] as string | undefined;
}

export class ScanItem<Parcel extends ScannedParcel> extends PureComponent<ScanItemProps<Parcel>> {
  /**
   * The button is a link to "#", so the default must be prevented or the tap would also navigate.
   */
  private readonly delete = (event: MouseEvent) => {
    event.preventDefault();
    this.props.deleteAction?.(this.props.item);
  };

  override render() {
    const { item, index, isFulfillmentTab, isTransferTab, settings } = this.props;
    const { qrcode = "", status, iconStyle = "", event, colleague } = item;
    // Used only if the parcel has a status; without one the edge is hatched, whatever the icon
    // style says.
    const color = scanColor[iconStyle];
    const time = getFormattedScanTime(stampOf(item), settings?.timeFormat);
    // The status label needs an entry in `scanStatus` under the full status, including any part
    // after "-"; otherwise the line is left out. A parcel with a status but no stamp shows an
    // empty time line, and the message appears when both are missing. The delete link stands
    // beside the details link, not inside it, so a tap on it does not open the details.
    return (
      <li className="scan-tile">
        <div
          id="vlm-color-line"
          className="vlm-dimension-line-scan"
          style={status ? { background: color, border: `1px solid ${color}` } : { background: hatching("#ff9696") }}
        >
          {noBreakSpace}
        </div>
        <Link to={`/scanDetails/${qrcode}`}>
          <div className="scan-item-li" id={`scan-item-li${index}`}>
            <p className="list-paragraph-line-up">{event?.customerName || <Message id="scan.unknownCustomer" />}</p>
            <p className="list-paragraph-line-down">{shortName(qrcode)}</p>
            {isFulfillmentTab && status && scanStatus[status] && (
              <p className="list-paragraph-line-down">
                <Message id={scanStatus[status].label} />
              </p>
            )}
            <p className="list-paragraph-line-down">
              {!status && !time ? <Message id="scan.noParcelTime.label" /> : time}
            </p>
            {colleague && <p className="list-paragraph-line-down scan-colleague">{colleague}</p>}
          </div>
        </Link>
        {!isFulfillmentTab && !isTransferTab && (
          <Link to="#" aria-label={nameOfIcon("cancel")} className="scan-delete" onClick={this.delete}>
            <SVGIcon raw name="cancel" color="#FFFFFF" size={28} className="cancel-icon" />
          </Link>
        )}
        {isTransferTab && (
          <SVGIcon
            raw
            name={status === "PickupFromColleague" ? "account_arrow_left" : "account_arrow_right"}
            color="#808080"
            size={28}
            className="scan-list-icon"
          />
        )}
      </li>
    );
  }
}
