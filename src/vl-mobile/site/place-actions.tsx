import { PureComponent } from "react";
import type { PopupHandle } from "requests/calling-screen";
import { navigate } from "router/history";
import { type ActionButtonItem, ActionButtonsGroup, FieldDetailsBlock } from "../components/base-components";
import { ConfirmPopup, PopupAlert, returnBtnParameters, wholeRow } from "../components/popup-components";
import { PrivateModePopup } from "../components/private-mode-popup";
import { isPrivateLife } from "../store/settings-values";
import type { RootState } from "../store/state";
import type { MovingScreen } from "./relocation";

/** What the screens of sites and leads read of the session and of its rights. */
export const placeSettings = ({ login, settings }: RootState) => ({
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
  canAccessBrevalisMap: settings.canAccessBrevalisMap ?? true,
  canAccessExternalApp: settings.canAccessExternalApp ?? true,
  canAskMissions: settings.canAskMissions,
  canAskOptimizedMissions: settings.canAskOptimizedMissions,
  canContactCoWorkers: settings.canContactCoWorkers,
  isNetworkAvailable: settings.isNetworkAvailable,
  mapServer: settings.mapServer,
  privateLifeMode: isPrivateLife(settings, login.workerId),
});

/** Where an appointment is asked for: by hand, or of the server's optimisation. */
const requestPaths = {
  site: { manual: "/manual/", optim: "/optim/" },
  lead: { manual: "/leadManual/", optim: "/leadOptim/" },
};

interface PlaceActionsProps {
  kind: keyof typeof requestPaths;
  /** As the routes name it. */
  id: string;
  settings: ReturnType<typeof placeSettings>;
  /** Its point on the map is known. */
  isLocated: boolean;
  /** Has the question of its relocation as `relocate`. */
  screen: MovingScreen;
  /** Without it there is nobody to move. */
  onRelocate?: () => void;
  /** Without it there is nobody to keep photos for. */
  onPhotos?: () => void;
  photoCount: number;
  /** Further buttons, before that of the photos. */
  more?: readonly ActionButtonItem[];
}

interface PopupHolder {
  confirm?: PopupHandle | null;
}

/** What the worker can do with a site or a lead. */
export class PlaceActions extends PureComponent<PlaceActionsProps> {
  declare popup?: PopupHandle | null;
  declare customPopup?: PopupHandle | null;
  private readonly find: PopupHolder = {};
  private readonly schedule: PopupHolder = {};

  private get canSchedule() {
    const { canAskMissions, canAskOptimizedMissions } = this.props.settings;
    return Boolean(canAskMissions || canAskOptimizedMissions);
  }

  private get canFindColleagues() {
    const { isLocated, settings } = this.props;
    return Boolean(isLocated && settings.canContactCoWorkers);
  }

  private readonly schedulePopupClicked = () =>
    (this.props.settings.isNetworkAvailable ? this.schedule.confirm : this.popup)?.open();

  private readonly findColleaguePopupClicked = () =>
    (this.props.settings.privateLifeMode ? this.customPopup : this.find.confirm)?.open();

  private getActionBtnsArray(): ActionButtonItem[] {
    const { screen, photoCount, more = [], onRelocate, onPhotos } = this.props;
    const button = (icon: ActionButtonItem["icon"], iconLabel: string, onClickFunc: () => void) => ({
      icon,
      iconLabel,
      onClickFunc,
    });
    return [
      ...(onRelocate ? [button("crosshairs", "site.labelReposition", () => screen.relocate?.confirm?.open())] : []),
      ...(this.canSchedule ? [button("calendar", "site.newApptLabel", this.schedulePopupClicked)] : []),
      ...(this.canFindColleagues
        ? [button("account_multiple", "lead.findColleague", this.findColleaguePopupClicked)]
        : []),
      ...more,
      ...(onPhotos
        ? [{ ...button("camera", "photo.label", onPhotos), hasCounter: photoCount > 0, count: photoCount }]
        : []),
    ];
  }

  private link(label: string, path: string) {
    return returnBtnParameters(label, true, () => navigate(path + this.props.id), wholeRow);
  }

  private renderRelocation() {
    const { screen, onRelocate } = this.props;
    if (!onRelocate || !screen.relocate) return null;
    return (
      <ConfirmPopup
        component={screen.relocate}
        titleString="site.labelReposition"
        contentString="site.confirmReposition"
        buttonsArray={[{ text: "exit.textButtonNo" }, returnBtnParameters("exit.textButtonYes", true, onRelocate)]}
      />
    );
  }

  private renderScheduling() {
    const { kind, settings } = this.props;
    if (!this.canSchedule) return null;
    const { manual, optim } = requestPaths[kind];
    return (
      <>
        <ConfirmPopup
          component={this.schedule}
          titleString="site.newApptLabel"
          buttonsArray={[
            ...(settings.canAskMissions ? [this.link("task.newApptHeader", manual)] : []),
            ...(settings.canAskOptimizedMissions ? [this.link("task.newOptimApptHeader", optim)] : []),
            { text: "settings.buttonCancel", style: wholeRow },
          ]}
        />
        <PopupAlert component={this} idText="error.textNetwork" />
      </>
    );
  }

  private renderColleagueSearch() {
    const { kind, settings } = this.props;
    if (!this.canFindColleagues) return null;
    if (!settings.privateLifeMode)
      return (
        <ConfirmPopup
          component={this.find}
          titleString="lead.find"
          buttonsArray={[
            this.link("lead.start", `/findColleagueMap/${kind}/`),
            { text: "settings.buttonCancel", style: wholeRow },
          ]}
        />
      );
    return (
      <PrivateModePopup
        component={this}
        content={["privateMode.findColleague.noAccess", "privateMode.feature.notAvailable"]}
        buttonParams={[{ label: "appli.alertOk" }]}
      />
    );
  }

  override render() {
    const buttons = this.getActionBtnsArray();
    return (
      <>
        {buttons.length > 0 && (
          <FieldDetailsBlock title="site.labelActions">
            <ActionButtonsGroup actionButtonArrays={buttons} buttonWidth={buttons.length > 2 ? 1 : 0.4} />
          </FieldDetailsBlock>
        )}
        {this.renderRelocation()}
        {this.renderScheduling()}
        {this.renderColleagueSearch()}
      </>
    );
  }
}
