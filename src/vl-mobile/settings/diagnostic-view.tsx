/*
 * Shows how the transmission of positions has fared and lets the logs be sent or downloaded. The
 * counters and the update errors come from the store, while the log of the position service is
 * fetched from the phone once, after mounting. The header button opens a popup whose buttons start
 * the sending or the download. An upload of the general log ends in a flag in the state, which is
 * drawn as a notice until it is closed.
 */
import Table from "bv-components/base/table";
import { Message } from "bv-react-utils/intl";
import type { MessageKey } from "language/text";
import { isPhone, phoneBridge } from "phone/phone";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { isSent, upload } from "requests/upload";
import { BackButton, Button, Content, Header, IconButtonMenu, Notif, Page } from "../components/base-components";
import { ConfirmPopup } from "../components/popup-components";
import type { Dispatch, RootState } from "../store/state";
import { downloadlog } from "./settings-actions";

/**
 * The values are picked one by one, so that connect redraws the screen only when one of them
 * changes and not at every change of the store.
 */
const mapDiagnosticViewStateToProps = ({ login, settings, events }: RootState) => ({
  bvLocationResponse: settings.bvLocationResponse,
  bvLocationPosStored: settings.bvLocationPosStored,
  bvLocationPosError: settings.bvLocationPosError,
  getlog: settings.getlog,
  locationLogMailAddress: settings.locationLogMailAddress,
  logUpdateEvent: events.updateEventError,
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
  workerId: login.workerId,
});

interface DiagnosticViewProps extends ReturnType<typeof mapDiagnosticViewStateToProps> {
  dispatch: Dispatch;
}

/**
 * Filled by the component itself: the position log after mounting, and the two flags by the
 * outcome of an upload.
 */
interface DiagnosticViewState {
  /** What the phone's position service has written. */
  logBgGeo: string | null;
  errorNotif: boolean;
  successNotif: boolean;
}

export class DiagnosticView extends PureComponent<DiagnosticViewProps, DiagnosticViewState> {
  /**
   * The log starts as null, which React draws as nothing, so its paragraph is empty until the
   * phone has answered.
   */
  override state: DiagnosticViewState = { logBgGeo: null, errorNotif: false, successNotif: false };
  /**
   * Serves as the host of the confirmation popup, in place of the component. It is an ordinary
   * object, so setting the handle in it causes no redraw.
   */
  private readonly sendLogs: { confirm?: PopupHandle | null } = {};

  /**
   * Outside the phone, or without a position service, the chain of optional calls stops and the
   * log stays null. A failed reading is dropped and has the same effect.
   */
  override componentDidMount() {
    phoneBridge()
      ?.backgroundPosition?.getLog()
      .then(
        (logBgGeo) => this.setState({ logBgGeo }),
        () => {},
      );
  }

  /**
   * The handle may be missing before the popup is mounted, and the call then does nothing.
   */
  private readonly openConfirmPopup = () => this.sendLogs.confirm?.open();
  private readonly closeConfirm = () => this.sendLogs.confirm?.close();

  private readonly sendLocationLog = () => {
    const { locationLogMailAddress } = this.props;
    // Without a stored address there is nobody to send to, so the phone is not called.
    if (!locationLogMailAddress) return;
    // The outcome goes to the console only; the notices of this screen belong to the upload of the
    // general log.
    phoneBridge()
      ?.backgroundPosition?.emailLog(locationLogMailAddress)
      .then(
        () => console.log("[emailLog] success"),
        (failure) => console.log("[emailLog] FAILURE: ", failure),
      );
  };

  /**
   * Takes the log from the props when the button is pressed, so entries added to the store later
   * are not part of this upload.
   */
  private readonly sendGlobalLog = async () => {
    const { getlog, serverUrl, sessionId, workerId } = this.props;
    // The folder carries the worker's id while the file name is fixed, so the folder is what tells
    // the logs of two workers apart.
    const file = {
      name: `HumanResources/${workerId}/Logs/`,
      fileName: "log.txt",
      content: new Blob([getlog], { type: "text/plain" }),
    };
    // The upload is started before the popup closes but awaited after it. The popup thus
    // disappears at once and does not wait for the server.
    const sending = upload(serverUrl, sessionId, file);
    this.closeConfirm();
    // The answer is judged by isSent, so an upload that comes back with a refusal leads to the
    // error notice.
    if (isSent(await sending)) {
      console.log("[Velmora Mobile] logs send successfully");
      this.setState({ successNotif: true });
    } else this.setState({ errorNotif: true });
  };

  private readonly downloadGlobalLog = () => {
    this.props.dispatch(downloadlog());
    this.closeConfirm();
  };

  /**
   * Derives its four counts at each drawing and stores none of them, so they follow the lists in
   * the store.
   */
  private creatTable() {
    const { bvLocationResponse, bvLocationPosStored, bvLocationPosError } = this.props;
    // Every status other than 200 counts as an error: the list 200, 200, 500 gives two successes
    // and one error.
    const succeeded = bvLocationResponse.filter((status) => status === 200).length;
    // One list feeds both the columns and the row, so a counter added here appears in both under
    // the same key.
    const counters: [key: string, label: MessageKey, count: number][] = [
      ["requestSuccess", "diagnostic.requestSuccess", succeeded],
      ["requestError", "diagnostic.requestError", bvLocationResponse.length - succeeded],
      ["locationSucess", "diagnostic.locationSuccess", bvLocationPosStored.length],
      ["locationError", "diagnostic.locationError", bvLocationPosError.length],
    ];
    // The table has a single row, an object built from the key and count of each counter. The
    // label is skipped there because it has already become the column's heading.
    return (
      <Table
        hasCheckbox={false}
        columns={counters.map(([key, label]) => ({ key, name: <Message id={label} /> }))}
        data={[Object.fromEntries(counters.map(([key, , count]) => [key, count]))]}
      />
    );
  }

  /**
   * Builds the popup at each drawing, and its visibility is governed through the handle in
   * sendLogs. The cancel button uses the same closing function as the two actions for the general
   * log.
   */
  private sendLogBtn() {
    // Sending the positions needs the phone's position service, and the download is offered only
    // outside the phone. The upload and the cancel button are there in both surroundings.
    const buttons: [label: MessageKey, isShown: boolean, press: () => void][] = [
      ["task.sendLocation", Boolean(phoneBridge()?.backgroundPosition), this.sendLocationLog],
      ["task.sendLogs", true, this.sendGlobalLog],
      ["task.downloadLogs", !isPhone(), this.downloadGlobalLog],
      ["settings.buttonCancel", true, this.closeConfirm],
    ];
    // Wraps an action in an event handler, so the actions themselves need no event. The browser's
    // default action for the click is prevented first.
    const handler = (press: () => void) => (event: MouseEvent) => {
      event.preventDefault();
      press();
    };
    return (
      <ConfirmPopup component={this.sendLogs} titleString="task.sendLogs">
        <div className="diagnostic-buttons">
          {buttons.map(
            ([label, isShown, press]) =>
              isShown && (
                <Button key={label} onClick={handler(press)}>
                  <Message id={label} />
                </Button>
              ),
          )}
        </div>
      </ConfirmPopup>
    );
  }

  /**
   * The error goes first when both flags are set. Closing a notice clears its own flag only, so a
   * success that was waiting behind an error then appears.
   */
  private createNotif() {
    const { errorNotif, successNotif } = this.state;
    if (errorNotif)
      return <Notif type="ERROR" text="task.sendFailed" onClose={() => this.setState({ errorNotif: false })} />;
    return (
      successNotif && (
        <Notif type="SUCCESS" text="appli.msgSuccessLogs" onClose={() => this.setState({ successNotif: false })} />
      )
    );
  }

  /**
   * The update errors are turned into text one by one and joined by line breaks. How these breaks
   * look depends on the style of the diagnostic-log class.
   */
  override render() {
    return (
      <Page id="DiagnosticPage">
        <Header>
          <BackButton />
          <Message id="settings.diagnostic" as="h1" className="header-title" />
          <IconButtonMenu svgIcon="send" svgIconProps={{ color: "#FFFFFF" }} onClick={this.openConfirmPopup} />
        </Header>
        <Content>
          {this.creatTable()}
          {this.createNotif()}
          {this.sendLogBtn()}
          <p className="diagnostic-log">{this.state.logBgGeo}</p>
          <p className="diagnostic-log">{this.props.logUpdateEvent.map(String).join("\n")}</p>
        </Content>
      </Page>
    );
  }
}

/**
 * The class is exported as well, so it can be drawn with given props and without a store.
 */
export const ReduxDiagnosticView = connect(mapDiagnosticViewStateToProps)(DiagnosticView);
