import { isOnline, onNetworkChange, onPhoneEvent, phoneBridge } from "phone/phone";
import { PureComponent } from "react";
import { Provider } from "react-redux";
import type { PopupHandle, ReportFields } from "requests/calling-screen";
import { currentLocation } from "router/history";
import { Route, Router } from "router/router";
import { DisconnectedFooter } from "../components/base-components";
import { ConfirmPopup, PopupRefreshLoader, returnBtnParameters } from "../components/popup-components";
import { updateNetworkAvailability } from "../settings/settings-actions";
import { setPrivateStyleIndex, setUsedStrings } from "./application-actions";
import type { AppStore } from "./configureStore";
import { usedStrings } from "./main";
import { routes, type ScreenProps } from "./route-table";

interface AppProps {
  store: AppStore;
  name: string;
  version: string;
  build: string;
  server?: string;
  serverSSO?: string;
}

interface AppState extends ReportFields {
  isMenuActive: boolean;
  isAlertActive: boolean;
  showOfflineFooter: boolean;
  isBackOnline: boolean;
}

/** Milliseconds that the footer tells of the network's return. */
const backOnlineTime = 4000;

/** The application around the screens: it lives as long as the page. */
export default class App extends PureComponent<AppProps, AppState> {
  override state: AppState = {
    isMenuActive: false,
    isAlertActive: false,
    showOfflineFooter: false,
    isBackOnline: false,
  };
  declare confirm?: PopupHandle | null;
  declare refreshLoader?: PopupHandle | null;
  private footerTimer?: ReturnType<typeof setTimeout>;
  private stopListening: (() => void)[] = [];

  override componentDidMount() {
    const { dispatch } = this.props.store;
    this.stopListening = [
      onPhoneEvent("backbutton", this.handleBackButton),
      onNetworkChange("online", () => this.changeNetwork(true)),
      onNetworkChange("offline", () => this.changeNetwork(false)),
    ];
    // The saved state tells of the network that an earlier run had.
    this.changeNetwork(isOnline());
    dispatch(setPrivateStyleIndex(null, null));
    dispatch(setUsedStrings(usedStrings));
  }

  override componentWillUnmount() {
    for (const stop of this.stopListening) stop();
    clearTimeout(this.footerTimer);
  }

  private changeNetwork(isAvailable: boolean) {
    this.props.store.dispatch(updateNetworkAvailability(isAvailable));
    this.showOrHideOfflineFooter(!isAvailable);
  }

  private showOrHideOfflineFooter(isOffline: boolean) {
    clearTimeout(this.footerTimer);
    if (isOffline) this.setState({ showOfflineFooter: true, isBackOnline: false });
    else if (this.state.showOfflineFooter) {
      this.setState({ isBackOnline: true });
      this.footerTimer = setTimeout(() => this.setState({ showOfflineFooter: false }), backOnlineTime);
    }
  }

  private handleBackButton = (event: { preventDefault(): void }) => {
    if (!["/", "/home"].includes(currentLocation().pathname)) return;
    event.preventDefault();
    this.confirm?.open();
  };

  private setActiveMenuPanel = (event: { preventDefault(): void }) => {
    event.preventDefault();
    this.setState(({ isMenuActive }) => ({ isMenuActive: !isMenuActive }));
  };

  private checkAlertParameter = (canSendAlertMessages: boolean | undefined) => {
    if (canSendAlertMessages) this.setState({ isAlertActive: true });
  };

  private hideAlert = () => this.setState({ isAlertActive: false });

  private getConfirmExitApp() {
    return (
      <ConfirmPopup
        component={this}
        titleString="exit.title"
        contentString="exit.textConfirm"
        buttonsArray={[
          returnBtnParameters("exit.textButtonNo", false, () => this.confirm?.close()),
          returnBtnParameters("exit.textButtonYes", true, () => phoneBridge()?.exit?.()),
        ]}
      />
    );
  }

  private readonly screenProps: Omit<ScreenProps, "params"> = {
    paramName: this.props.name,
    paramVersion: this.props.version,
    paramBuild: this.props.build,
    paramServer: this.props.server,
    paramServerSSO: this.props.serverSSO,
    onClickMenu: this.setActiveMenuPanel,
    onLoadAlert: this.hideAlert,
    onLogin: this.checkAlertParameter,
    refreshInterval: () => {},
    wrapperComp: this,
  };

  override render() {
    const { showOfflineFooter, isBackOnline } = this.state;
    const footer = showOfflineFooter && <DisconnectedFooter isBackOnline={isBackOnline} />;
    return (
      <Provider store={this.props.store as never}>
        <Router>
          {(location) => (
            <div className="application">
              {this.getConfirmExitApp()}
              <PopupRefreshLoader component={this} />
              {routes.map(({ path, Component }) => (
                <Route key={path} path={path} location={location} footer={footer}>
                  {(params) => <Component {...this.screenProps} params={params} />}
                </Route>
              ))}
            </div>
          )}
        </Router>
      </Provider>
    );
  }
}
