/*
 * Lists the parcels of one status and takes new codes from the phone's scanner or from a typed
 * entry. Both ways meet in `scannerFunc`, which builds the scan record, offers it to the owner
 * through `addFunc` and, once accepted, opens a code that holds a web address. The component keeps
 * no parcels itself: the list comes from `items`, and its state holds just the text being typed.
 * Its two popups are reached through fields on the component, and the button bar offers those
 * actions that the owner supplied.
 */
import Input from "bv-components/base/input";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import type { IconName } from "icons/bv-base";
import { isAndroid, isApple, openOutside, phoneBridge } from "phone/phone";
import { type ChangeEvent, type MouseEvent, PureComponent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { formatToJSONLocalDate } from "../store/event-dates";
import type { ParcelValues } from "../store/event-types";
import type { Scan, ScanRecord } from "../store/scan-types";
import { ConfirmPopup } from "./confirm-popups";
import { toWebAddress } from "./documents";
import { nameOfIcon } from "./icon-names";
import { ListView } from "./lists";
import { LongList } from "./long-list";
import { MobileOnlyAlert } from "./mobile-only-alert";
import { Navbar, NavbarLink } from "./navbar-components";
import { Footer } from "./page";
import { returnBtnParameters } from "./popup-frame";
import { ScanItem } from "./scan-item";

/** What a tile shows: a record, or a planned parcel with its appointment. */
export type ShownParcel = ParcelValues & Pick<ScanRecord, "event"> & { parcelId?: string };

interface ScanComponentProps {
  items: readonly ShownParcel[];
  /** The status that a scan gives; "Fulfillment" only lists. */
  tabId: string;
  /** Takes a scan, and tells at once whether it is accepted. */
  addFunc?(scan: Scan): boolean;
  /** Looks for parcels that were left behind. */
  beginFunc?(): void;
  /**
   * Passed on to each tile, which calls it with the very item that it shows.
   */
  deleteFunc?(item: ShownParcel): void;
  /**
   * Without it the bar has no history button, just as `beginFunc` decides about the check button.
   */
  historyFunc?(): void;
  settings: { timeFormat?: string };
}

const formats = "QR_CODE,PDF_417,DATA_MATRIX,UPC_E,UPC_A,EAN_8,EAN_13,CODE_128,CODE_39,ITF";

/** Milliseconds that the accepted scan is seen before the browser covers it. */
const openingDelay = 500;

/**
 * Does nothing when no web address comes out of the text, or on a device that is neither Android
 * nor Apple.
 */
export function openUrlScan(url: string): void {
  const address = toWebAddress(url);
  if (address && (isAndroid() || isApple())) openOutside(address);
}

/** The parcels of one status, and the buttons that scan another one. */
export class ScanComponent extends PureComponent<ScanComponentProps, { manualCode: string }> {
  override state = { manualCode: "" };
  /**
   * `declare` creates no field at run time, so the class itself never initialises these two. Each
   * use goes through `?.`, as the popup may not be mounted.
   */
  declare popup?: PopupHandle | null;
  declare confirm?: PopupHandle | null;

  /**
   * Without a scanner, as in an ordinary browser, the popup is opened instead and no scan takes
   * place.
   */
  private readonly handleScan = async () => {
    const scanner = phoneBridge()?.scanner;
    if (!scanner) {
      this.popup?.open();
      return;
    }
    // The block also covers `scannerFunc`, so an error thrown by the owner's `addFunc` ends up in
    // the same warning as a failure of the scanner. Either way the list stays usable.
    try {
      const { text, cancelled } = await scanner.scan({
        preferFrontCamera: false,
        showFlipCameraButton: true,
        showTorchButton: true,
        torchOn: true,
        saveHistory: true,
        prompt: "Place the barcode inside the scan area",
        resultDisplayDuration: 500,
        formats,
        orientation: "portrait",
        beepOnSuccess: true,
      });
      // A cancelled scan leaves no trace: nothing is added and no message is shown.
      if (!cancelled) this.scannerFunc(text);
    } catch (failure) {
      console.warn(`Scanning failed : ${failure}`);
    }
  };

  /**
   * The code comes as an argument because on Enter the latest text has not been put into the
   * state. An empty code closes the popup without a scan, and the field is cleared for the next
   * entry.
   */
  private takeTyped(code: string) {
    this.confirm?.close();
    this.setState({ manualCode: "" });
    if (code) this.scannerFunc(code);
  }

  /**
   * The name of the time field depends on the tab: status "PickupFromDepot" stores the time under
   * `datetimePickupFromDepot`, the form in which the tiles read it. The answer of `addFunc` must
   * be a plain boolean, since a promise would count as accepted.
   */
  private scannerFunc(qrcode: string) {
    const { tabId: status, addFunc } = this.props;
    const time = formatToJSONLocalDate(new Date());
    const isAccepted = addFunc?.({ qrcode, status, iconStyle: status, [`datetime${status}`]: time });
    // The pattern is not tied to the start, so an address inside a longer code counts too. The
    // delayed call uses nothing of this component and may run after it is unmounted.
    if (isAccepted && /https?:/.test(qrcode)) setTimeout(() => openUrlScan(qrcode), openingDelay);
  }

  private readonly openManualPopup = () => this.confirm?.open();

  private readonly changeCode = ({ target, nativeEvent }: ChangeEvent<HTMLTextAreaElement>) => {
    // The field has two rows, yet a code is one line: a pasted "AB", line break, "CD" becomes
    // "ABCD". Pasting is not taken for Enter, so it does not submit.
    const code = target.value.replace(/[\r\n]/g, "");
    // Many phones' keyboards don't name the Enter key in their key events.
    const isEnter = /^insert(LineBreak|Paragraph)$/.test((nativeEvent as InputEvent).inputType);
    // Enter submits like the OK button. Its own line break is already stripped, so "123" and Enter
    // give "123".
    if (isEnter) this.takeTyped(code);
    else this.setState({ manualCode: code });
  };

  /**
   * Rendered with the page and opened through `confirm`. Cancel just closes it, so text typed
   * before is still there at the next opening; OK and Enter clear it.
   */
  private getManualPopup() {
    return (
      <ConfirmPopup
        component={this}
        titleString="scan.manualCode"
        buttonsArray={[
          returnBtnParameters("settings.buttonCancel", false, () => this.confirm?.close()),
          returnBtnParameters("appli.alertOk", true, () => this.takeTyped(this.state.manualCode)),
        ]}
      >
        <label htmlFor="manual_scan" className="label-input-field">
          <Message id="scan.manualCodelabel" />
        </label>
        <Input
          type="textarea"
          id="manual_scan"
          name="manual_scan"
          rows={2}
          autoCapitalize="off"
          autoCorrect="off"
          spellCheck={false}
          value={this.state.manualCode}
          onChange={this.changeCode}
        />
      </ConfirmPopup>
    );
  }

  private renderBar() {
    const { beginFunc, historyFunc } = this.props;
    const buttons: readonly (readonly [icon: IconName, action?: () => void])[] = [
      ["barcode_scan", this.handleScan],
      ["keyboard_outline", this.openManualPopup],
      ["check", beginFunc],
      ["history", historyFunc],
    ];
    // Scanning and typing have their actions here and remain in every bar; the other two drop out
    // when the owner gave no function. So two to four buttons are left, and only all four take the
    // "c" layout.
    const offered = buttons.filter(([, action]) => action);
    const press = (event: MouseEvent, action?: () => void) => {
      event.preventDefault();
      action?.();
    };
    return (
      <Footer>
        <Navbar currentNavClass={offered.length > 3 ? "c" : "b"}>
          {offered.map(([icon, action]) => (
            <NavbarLink
              key={icon}
              id={`scan-${icon}`}
              aria-label={nameOfIcon(icon)}
              className="scan-button-bottom-middle"
              onClick={(event) => press(event, action)}
            >
              <SVGIcon raw name={icon} color="#FFFFFF" size={34} />
            </NavbarLink>
          ))}
        </Navbar>
      </Footer>
    );
  }

  override render() {
    const { items, tabId, deleteFunc, settings } = this.props;
    const isFulfillmentTab = tabId === "Fulfillment";
    // The key of a tile joins the parcel's id and its code, so two parcels may share a code as
    // long as their ids differ. Both popups are mounted on every tab, while the bar is left out
    // where parcels are only listed.
    return (
      <>
        <MobileOnlyAlert component={this} />
        {this.getManualPopup()}
        <div className="scan-list">
          {items.length > 0 && (
            <ListView>
              <LongList>
                {items.map((item, index) => (
                  <ScanItem
                    key={`${item.parcelId ?? ""} ${item.qrcode}`}
                    item={item}
                    index={index}
                    isFulfillmentTab={isFulfillmentTab}
                    deleteAction={deleteFunc}
                    settings={settings}
                  />
                ))}
              </LongList>
            </ListView>
          )}
        </div>
        {!isFulfillmentTab && this.renderBar()}
      </>
    );
  }
}
