import { createRef, type MouseEvent, type ReactNode } from "react";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { navigate } from "router/history";
import { Footer } from "../../components/base-components";
import { SendingScreen } from "../../components/sending-screen";
import { findPosition, unknownRoute } from "../../map/utils/utils";
import { setDemoDate } from "../../store/event-dates";
import { presentKey, recordAt, recordKey } from "../../store/event-records";
import type { Position } from "../../store/event-types";
import type { DetailSetFields } from "../../store/settings-types";
import type { AnyAction } from "../../store/state";
import {
  abandonEvent,
  acceptEvent,
  cancelEvent,
  endEvent,
  noSignature,
  refuseEvent,
  resetEventToPrev,
  sendEvent,
  startEvent,
} from "../event-actions";
import type { AppointmentHost, AppointmentProps, AppointmentState, PopupHolder, TabProps } from "./appointment-props";
import { PhotoPage, SignaturePage } from "./capture-pages";
import { FooterBar, type FooterButton, type FooterButtons } from "./footer-bar";
import { AppointmentAlerts, AppointmentNotice } from "./notices";
import { validateMandatoryDataItems, validateMandatoryDetailItems } from "./report-values";
import { keepReport, sendAppointment } from "./sending";
import { type StatusChange, takeBack } from "./status-change";
import { StatusPopups } from "./status-popups";
import { countedStatus, getIdsToUpdate, getStatusColor } from "./status-rules";

/** What both screens of an appointment do: they lead it from status to status, and send each change. */
export abstract class AppointmentScreen
  extends SendingScreen<AppointmentProps, AppointmentState>
  implements AppointmentHost
{
  override state: AppointmentState = {
    isMandatoryNotFilled: false,
    openMandatoryNotif: false,
    commentGiveUp: "",
    completedEvent: this.props.event.status === "FINISHED",
    isOpenDelay: false,
    popUpAlertOpened: false,
    isLocating: false,
    isReportSeen: false,
    openClientReport: false,
    clientComment: "",
    clientRating: 0,
    ...unknownRoute,
  };
  declare popup?: PopupHandle | null;
  declare loader?: PopupHandle | null;
  declare confirm?: PopupHandle | null;
  readonly plan: PopupHolder = {};
  readonly tasksAlert: PopupHolder = {};
  readonly orderAlert: PopupHolder = {};
  readonly refusalAlert: PopupHolder = {};
  /** Where a signature page leads back to. */
  readonly signReportBlockRef = createRef<HTMLDivElement>();
  readonly actionButtonsRef = createRef<HTMLDivElement>();
  /** Which tables a document takes its values from the forms for; without it all that the tabs show. */
  protected readonly sentTables?: (definition: DetailSetFields) => boolean;
  /** Whether a start is taken back only when the mandatory fields are filled. */
  protected readonly checksCancel: boolean = false;
  /** Whether empty mandatory fields stay marked after the next send. */
  protected readonly keepsMarks: boolean = false;
  /** What the last change did to each record: the server may refuse it. */
  private lastChange: { keyNow: () => string; change: StatusChange }[] = [];

  override componentDidMount() {
    window.scrollTo(0, 0);
  }

  /** The alert of a refusal, whose OK takes the change back, is not this screen's any more. */
  override afterClosing({ eventResponseCode }: ReportFields) {
    if (eventResponseCode === 100) this.takeBackChange();
  }

  /** Called when a start or an end has been written into the shown record. */
  protected afterFix(_status: "STARTED" | "FINISHED"): void {}

  /** Whether nothing is left to do before the next change of status. */
  protected areTasksDone(): boolean {
    return true;
  }

  protected isMandatoryFilled(): boolean {
    const { event, recordKey, dataItemForm, eventDetailForms, settings } = this.props;
    return (
      validateMandatoryDataItems(event, dataItemForm) &&
      validateMandatoryDetailItems(event, recordKey, eventDetailForms, settings)
    );
  }

  private getIdsToUpdate(reach: "day" | "all") {
    const { dispatch, event } = this.props;
    return dispatch((_, getState) => getIdsToUpdate(event, getState().events, reach));
  }

  private record(key = this.props.recordKey) {
    return this.props.dispatch((_, getState) => recordAt(getState().events, key));
  }

  /** Tells a record's key at any later moment: by then the office may have changed the slots, and the screen be closed. */
  private follow(key = this.props.recordKey): () => string {
    const since = Date.now();
    return () => this.props.dispatch((_, getState) => presentKey(getState().events, key, since));
  }

  private change(key: string, ...changes: AnyAction[]) {
    const before = this.record(key);
    for (const change of changes) this.props.dispatch(change);
    const after = this.record(key);
    if (before && after) this.lastChange.push({ keyNow: this.follow(key), change: { before, after } });
  }

  /** Sends the appointment as it is now; a rejection or an abandonment brings its reason. */
  updateEvent(reason?: string, key = this.props.recordKey) {
    this.setState(({ isMandatoryNotFilled }) => ({
      isMandatoryNotFilled: this.keepsMarks && isMandatoryNotFilled,
      successNotif: false,
    }));
    this.props.dispatch(sendAppointment(key, this, reason, this.sentTables));
  }

  /** Changes the records of the appointment at once, and sends it. */
  private changeAll(keys: string[], change: (key: string) => AnyAction, reason?: string) {
    this.lastChange = [];
    this.setState({ staysHere: false });
    for (const key of keys) this.change(key, change(key));
    this.updateEvent(reason);
  }

  /** Changes each record when the phone has found a position for it, and sends the appointment every time. */
  private async changeAtPosition(
    keys: string[],
    status: "STARTED" | "FINISHED",
    changesOf: (key: string, position: Position) => AnyAction[],
  ) {
    const { recordKey } = this.props;
    const shownKey = this.follow();
    this.setState({ isLocating: true, successNotif: false, staysHere: false });
    this.lastChange = [];
    const changeOne = async (key: string) => {
      const keyNow = this.follow(key);
      const position = await findPosition();
      this.change(keyNow(), ...changesOf(keyNow(), position));
      if (key === recordKey) this.afterFix(status);
    };
    const changed = new Map(keys.map((key) => [key, changeOne(key)]));
    const send = async (key: string) => {
      // The shown record is the one that is sent: before its own change it would tell the server its old status.
      await Promise.all([changed.get(key), changed.get(recordKey)]);
      this.updateEvent(undefined, shownKey());
    };
    await Promise.all(keys.map(send));
    this.setState({ isLocating: false });
  }

  /** Leads the appointment to its next status, or a started one back. */
  updateEventStatus = (isCancelled = false) => {
    const { event, recordKey, settings, demoDate, dispatch } = this.props;
    const status = countedStatus(event, settings);
    // One that nobody has to accept goes on as an accepted one.
    if (status !== event.status) dispatch(resetEventToPrev({ ...event, status }, recordKey));
    if ((!isCancelled || this.checksCancel) && !this.isMandatoryFilled()) {
      this.setState({ isMandatoryNotFilled: true, openMandatoryNotif: true });
      return;
    }
    const color = (next: string) => getStatusColor(next, settings);
    const time = demoDate ? setDemoDate(demoDate, new Date()) : new Date();
    const keys = this.getIdsToUpdate("day");
    if (status === "FIXED") this.changeAll(keys, (key) => acceptEvent(key, color("ACCEPTED")));
    else if (status === "ACCEPTED")
      this.changeAtPosition(keys, "STARTED", (key, position) => [startEvent(key, color("STARTED"), time, position)]);
    else if (status === "STARTED" && isCancelled) this.changeAll(keys, (key) => cancelEvent(key, color("ACCEPTED")));
    else if (status === "STARTED") this.endEvent(keys, time);
    else if (status === "FINISHED") this.changeAll(keys, sendEvent);
  };

  private endEvent(keys: string[], time: unknown) {
    this.setState({ completedEvent: true });
    const color = getStatusColor("FINISHED", this.props.settings);
    const shownKey = this.follow();
    this.changeAtPosition(keys, "FINISHED", (key, position) => {
      const isSigned = this.record(key)?.attachment?.signature;
      const end = endEvent(key, color, time, this.record(shownKey())?.achievement?.comment, position);
      return isSigned ? [end] : [noSignature(key), end];
    });
  }

  /** What the footer's main button does: first come the checks that have questions or alerts of their own. */
  protected readonly goOn = () => {
    if (this.areTasksDone()) this.goOnInOrder();
    else this.setState({ staysHere: true }, () => this.tasksAlert.confirm?.open());
  };

  readonly goOnInOrder = () => {
    const { event, settings, canStartEvent } = this.props;
    if (countedStatus(event, settings) === "ACCEPTED" && canStartEvent === false)
      this.setState({ popUpAlertOpened: true, staysHere: true });
    else this.updateEventStatus();
  };

  /** Refuses the appointment, or gives it up when it was accepted. */
  readonly rejectOrGiveUp = () => {
    const { event, settings } = this.props;
    const [change, status] =
      countedStatus(event, settings) === "ACCEPTED"
        ? ([abandonEvent, "CANCELLED"] as const)
        : ([refuseEvent, "REFUSED"] as const);
    const color = getStatusColor(status, settings);
    const reason = this.state.commentGiveUp;
    this.changeAll(this.getIdsToUpdate("all"), (key) => change(key, color, reason), reason);
  };

  /** Opens the question why the worker rejects or gives up, or, to plan again, the ways of doing so. */
  readonly openConfirmPopup = (isReplan = false) => {
    this.setState({ staysHere: true });
    if (!isReplan) this.confirm?.open();
    else if (this.props.settings.isNetworkAvailable) this.plan.confirm?.open();
    else this.openAlert("error.header", "error.textNetwork");
  };

  readonly openAlert = (alertTitle: string, alertText: string) =>
    this.setState({ alertTitle, alertText }, () => this.popup?.open());

  /** Whether the worker is being told that the server refused the last change. */
  private isRefused() {
    return this.state.eventResponseCode === 100;
  }

  private takeBackChange() {
    for (const { keyNow, change } of this.lastChange) {
      const record = this.record(keyNow());
      if (record) this.props.dispatch(resetEventToPrev(takeBack(record, change), recordKey(record)));
    }
    this.lastChange = [];
  }

  readonly onCloseResPopupAlert = () => {
    this.setState({ eventResponseCode: null, eventResponseMsg: null });
    this.takeBackChange();
  };

  /** Counts only what is pressed on the page itself: a press on a loader over it is impatience. */
  protected readonly stay = ({ currentTarget, target }: MouseEvent) => {
    if (currentTarget.contains(target as Node)) this.setState({ staysHere: true });
  };

  /** Leaves the screen after a final change. */
  readonly leave = () => navigate(this.props.previousPath);

  /** Writes what was entered into the report into the record, so that summaries show it. */
  readonly keepReport = () => this.props.dispatch(keepReport(this.props.recordKey));

  /** What the footer offers for the end of a started appointment. */
  protected abstract endButton(): FooterButton;
  /** What the footer offers after the end. */
  protected abstract finishedButtons(): FooterButtons;

  private createEventNavbarButtons(): FooterButtons {
    const { event, settings } = this.props;
    const { canRejectMissions, canAcceptMissions, canGiveUpMissions, canStartStopMissions } = settings;
    const askWhy = () => this.openConfirmPopup();
    switch (countedStatus(event, settings)) {
      case "FIXED":
        return {
          left: canRejectMissions && { icon: "cancel", label: "task.buttonReject", onPress: askWhy },
          right: canAcceptMissions && { icon: "check", label: "task.buttonAccept", onPress: this.goOn },
        };
      case "ACCEPTED":
        return {
          left: canGiveUpMissions && { icon: "delete_icon", label: "task.buttonAbandon", onPress: askWhy },
          right: canStartStopMissions && { icon: "play_circle_outline", label: "task.buttonBegin", onPress: this.goOn },
        };
      case "STARTED":
        if (!canStartStopMissions) return {};
        return {
          left: { icon: "close", label: "task.buttonCancel", onPress: () => this.updateEventStatus(true) },
          right: this.endButton(),
        };
      case "FINISHED":
        return this.finishedButtons();
      default:
        return {};
    }
  }

  /** A refused change is taken back before the next one: until then every button of the footer does just that. */
  private readonly closeRefusal = (press: MouseEvent) => {
    if (!this.isRefused()) return;
    press.preventDefault();
    press.stopPropagation();
    this.onCloseResPopupAlert();
  };

  protected renderFooter(bar = <FooterBar {...this.createEventNavbarButtons()} isBusy={this.state.isLocating} />) {
    return <Footer onClickCapture={this.closeRefusal}>{bar}</Footer>;
  }

  /** What the parts of the screen are given. */
  protected tabProps(): TabProps {
    return { ...this.props, screen: this, state: this.state };
  }

  /** The page that stands in the screen's place while the worker takes photos or collects a signature. */
  protected renderCapturePage() {
    const { redirectToPhotos, redirectToSign } = this.state;
    if (redirectToPhotos) return <PhotoPage {...this.tabProps()} />;
    return redirectToSign ? <SignaturePage {...this.tabProps()} /> : null;
  }

  /** Everything that opens over the screen. */
  protected renderPopups(): ReactNode {
    const own = this.tabProps();
    return (
      <>
        <AppointmentAlerts {...own} />
        <StatusPopups {...own} />
        <AppointmentNotice {...own} />
      </>
    );
  }
}
