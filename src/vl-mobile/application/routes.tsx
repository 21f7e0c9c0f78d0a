/*
 * Draws the frame around the screens and keeps it in step with the network, the phone's buttons
 * and the location. Listeners set at mount pass changes to the store or to the component's own
 * state, from which render shows menu, footer, notices and routes. A change of location goes
 * through followLocation, which sends a worker without a session to the login form and starts the
 * background work once he is past it. The routes begin as the login form and a placeholder, until
 * the imported table replaces both. At mount the store must learn of the network before the first
 * location is followed, because sending depends on it.
 */
import { ignoreSecondTap } from "bv-react-utils/double-tap";
import clsx from "clsx";
import { isOnline, onNetworkChange, onPhoneEvent, phoneBridge } from "phone/phone";
import { type MouseEvent, PureComponent } from "react";
import { Provider } from "react-redux";
import { connectApplication, type PopupHandle, type ReportFields } from "requests/calling-screen";
import { hasSession } from "requests/session";
import { currentLocation, navigate, onLocationChange } from "router/history";
import { Route, Router } from "router/router";
import { PopupRefreshLoader } from "../components/alert-popups";
import { changeAppMainColor, DisconnectedFooter, privateModeColor } from "../components/base-components";
import { ConfirmPopup } from "../components/confirm-popups";
import { lateScreen } from "../components/late";
import { ReduxMenuPanel } from "../components/menu-components";
import { returnBtnParameters } from "../components/popup-frame";
import { FailedScreen, ScreenGuard } from "../components/screen-guard";
import type { ScreenProps } from "../components/screen-props";
import { ReduxAlertButton } from "../components/sos-component";
import { appLogout, trackPresentWorker } from "../login/login-actions";
import { ReduxLoginView } from "../login/login-view";
import { clearlog, log, updateBatteryLevel, updateNetworkAvailability } from "../settings/settings-actions";
import { stopBgGeo } from "../settings/tracking-service";
import { isPrivateLife } from "../store/settings-values";
import type { Thunk } from "../store/state";
import { setPrivateStyleIndex, setUsedStrings } from "./application-actions";
import type { AppStore } from "./configureStore";
import { usedStrings } from "./main";
import { ApplicationNotice, RefusalAlert } from "./notices";
import type { RouteEntry } from "./route-table";
import { refreshPeriod, synchronisePlanning, waitingSender } from "./synchronisation";

/**
 * These are read once, when screenProps is built, so a later change of name, version, build or
 * server would not reach the screens.
 */
interface AppProps {
  store: AppStore;
  name: string;
  version: string;
  build: string;
  server?: string;
  serverSSO?: string;
}

/**
 * The whole state, report fields included, goes to ApplicationNotice and RefusalAlert.
 * isBackOnline has a visible effect only while showOfflineFooter is true, as there is no footer
 * otherwise.
 */
interface AppState extends ReportFields {
  routes: readonly RouteEntry[];
  isMenuActive: boolean;
  isAlertActive: boolean;
  showOfflineFooter: boolean;
  isBackOnline: boolean;
}

/** Milliseconds that the footer tells of the network's return. */
const backOnlineTime = 4000;

const logOut = (): Thunk => (dispatch) => {
  dispatch(appLogout());
  dispatch(clearlog());
  stopBgGeo();
};

/** The application around the screens: it lives as long as the page. */
export default class App extends PureComponent<AppProps, AppState> {
  override state: AppState = {
    routes: [
      { path: "/", Component: ReduxLoginView },
      { path: "/:screen/:more*", Component: lateScreen(() => this.loadScreens()) },
    ],
    isMenuActive: false,
    isAlertActive: false,
    showOfflineFooter: false,
    isBackOnline: false,
  };
  /**
   * A `declare` creates no field, so the handle is absent until it is assigned; that is why the
   * calls on it use `?.`.
   */
  declare confirm?: PopupHandle | null;
  declare refreshLoader?: PopupHandle | null;
  readonly isBackground = true;
  /**
   * Made once, so that the online event, the start of work and the timer share the same runs, one
   * for each queue. The initialiser may read this.props because fields are set after super(props)
   * has returned.
   */
  private readonly sendWaiting = waitingSender(this, this.props.store.dispatch);
  /**
   * Remembers the side of the login form on which the last location was. It is no part of the
   * state because nothing on display depends on it.
   */
  private isPastLogin = false;
  private footerTimer?: ReturnType<typeof setTimeout>;
  private refreshTimer?: ReturnType<typeof setInterval>;
  private menuClick?: Event;
  private stopListening: (() => void)[] = [];

  constructor(props: AppProps) {
    super(props);
    // Before the first display: it would begin with the screen that is closed to the worker.
    this.leadToLogin();
  }

  override componentDidMount() {
    const { dispatch } = this.props.store;
    connectApplication(this);
    this.stopListening = [
      onPhoneEvent("backbutton", this.handleBackButton),
      onNetworkChange("online", () => {
        // The store comes first: the sender looks at settings.isNetworkAvailable and would leave
        // the queues alone while that is still false.
        this.changeNetwork(true);
        this.sendWaiting();
      }),
      onNetworkChange("offline", () => this.changeNetwork(false)),
      onPhoneEvent("battery", ({ level }) => dispatch(updateBatteryLevel(level))),
      onLocationChange(this.followLocation),
    ];
    document.addEventListener("click", this.documentClick);
    // The saved state tells of the network that an earlier run had.
    this.changeNetwork(isOnline());
    // The app slice is saved between runs, so the index is reset here, before followLocation can
    // reach beginWork, which reads it.
    dispatch(setPrivateStyleIndex(null, null));
    dispatch(setUsedStrings(usedStrings));
    // Called by hand for the location the page starts on, which may already lie past the login
    // form. It follows changeNetwork because it may start sending.
    this.followLocation();
    // The login form waits for no other screen, and neither do the first taps on it. Safari knows no idle callback.
    const whenIdle = globalThis.requestIdleCallback ?? setTimeout;
    // Without a network it fails, and is tried again when another screen is to show.
    requestAnimationFrame(() => whenIdle(() => this.loadScreens().catch(() => {})));
  }

  override componentWillUnmount() {
    for (const stop of this.stopListening) stop();
    document.removeEventListener("click", this.documentClick);
    clearTimeout(this.footerTimer);
    clearInterval(this.refreshTimer);
  }

  /**
   * Swaps the whole route list, so the placeholder goes as soon as the table is there. A failed
   * import rejects and leaves the routes as they were, which lets the placeholder call this again.
   */
  private readonly loadScreens = async () => {
    const { routes } = await import("./route-table");
    this.setState({ routes });
    // The route table has taken the place of what waited for it.
    return () => null;
  };

  /** The history, or a typed address, must not open the day of a worker who has left. */
  private leadToLogin() {
    if (currentLocation().pathname !== "/" && !hasSession(this.props.store.getState()))
      navigate("/", { replace: true });
  }

  /** A worker comes past the login form by a login, or because the phone has started the page on another screen. */
  private readonly followLocation = () => {
    // The path is read after this call, since leadToLogin may just have replaced it with "/".
    this.leadToLogin();
    if (this.state.isMenuActive) this.showMenu(false);
    const { pathname } = currentLocation();
    const isPastLogin = pathname !== "/";
    // Work starts on the step past the login form, not on each screen: "/" to "/home" starts it,
    // "/home" to another screen does not, and a return to "/" arms it for the next login.
    if (isPastLogin && !this.isPastLogin) this.beginWork();
    this.isPastLogin = isPastLogin;
    const { canSendAlertMessages } = this.props.store.getState().settings;
    if (!isPastLogin) this.setState({ isAlertActive: false });
    // The notice of the first login has no room for the button.
    else if (canSendAlertMessages && pathname !== "/locationInfo") this.setState({ isAlertActive: true });
  };

  private beginWork() {
    const { dispatch, getState } = this.props.store;
    const { app, login, settings } = getState();
    changeAppMainColor(
      privateModeColor,
      app.privateStyleIndex,
      (index, color) => dispatch(setPrivateStyleIndex(index, color)),
      isPrivateLife(settings, login.workerId),
      this,
    );
    // A login has done so already.
    if (!login.login.isLogged && app.isLocationInfoShown) dispatch(trackPresentWorker());
    // Comes last, so that the colour and the tracking are dispatched before the first sending
    // begins.
    this.synchronise();
  }

  /** Sends what waits, now and with each refresh of the planning. The timer runs as long as the page. */
  private synchronise() {
    const { dispatch, getState } = this.props.store;
    this.sendWaiting();
    // The `??=` keeps a second login from starting a second timer, so the period stays the one
    // read at the first start: a synchroTimeout of 10 gives 600,000 ms, none or 0 gives 300,000.
    // While the login form shows, the ticks do nothing, because synchronisePlanning returns at
    // "/".
    this.refreshTimer ??= setInterval(
      () => dispatch(synchronisePlanning(this, this.sendWaiting)),
      refreshPeriod(getState().settings.synchroTimeout),
    );
  }

  private changeNetwork(isAvailable: boolean) {
    this.props.store.dispatch(updateNetworkAvailability(isAvailable));
    this.showOrHideOfflineFooter(!isAvailable);
  }

  private showOrHideOfflineFooter(isOffline: boolean) {
    // Any change of network cancels a pending hide. If the network returns and drops again after
    // one second, the old timer would otherwise remove the footer three seconds later, while the
    // phone is offline.
    clearTimeout(this.footerTimer);
    if (isOffline) this.setState({ showOfflineFooter: true, isBackOnline: false });
    else if (this.state.showOfflineFooter) {
      // Reached only if the footer is on display, so a start with a network announces no return.
      // The footer stays for backOnlineTime with its other text, then goes.
      this.setState({ isBackOnline: true });
      this.footerTimer = setTimeout(() => this.setState({ showOfflineFooter: false }), backOnlineTime);
    }
  }

  private readonly handleBackButton = (event: { preventDefault(): void }) => {
    const { isMenuActive } = this.state;
    // With the menu closed, screens other than "/" and "/home" leave the event untouched. An open
    // menu is closed first, on whichever screen, and the exit question comes only with the next
    // press.
    if (!isMenuActive && !["/", "/home"].includes(currentLocation().pathname)) return;
    event.preventDefault();
    if (isMenuActive) this.showMenu(false);
    else this.confirm?.open();
  };

  private readonly setActiveMenuPanel = (event: MouseEvent) => {
    event.preventDefault();
    // The same native event goes on to the document after this handler. Keeping it lets
    // documentClick recognise it; otherwise the click that opens the menu would close it at once.
    this.menuClick = event.nativeEvent;
    this.showMenu(!this.state.isMenuActive);
  };

  /** Any click closes the menu, but for the one that has just opened it. */
  private readonly documentClick = (event: Event) => {
    if (event !== this.menuClick && this.state.isMenuActive) this.showMenu(false);
  };

  private showMenu(isMenuActive: boolean) {
    ignoreSecondTap();
    this.setState({ isMenuActive });
  }

  private readonly logError = (error: unknown) => {
    // An Error gives its stack, or its message if it has none; any other thrown value is written
    // into the text as it is.
    const text = error instanceof Error ? (error.stack ?? error.message) : error;
    this.props.store.dispatch(log(`[Velmora Mobile] [error] ${text}`));
  };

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

  /**
   * Built once, so the screens get the same values at each render. It must stay below
   * setActiveMenuPanel: fields are set in their written order, and onClickMenu would be undefined
   * if this came first.
   */
  private readonly screenProps: Omit<ScreenProps, "params"> = {
    paramName: this.props.name,
    paramVersion: this.props.version,
    paramBuild: this.props.build,
    paramServer: this.props.server,
    paramServerSSO: this.props.serverSSO,
    onClickMenu: this.setActiveMenuPanel,
  };

  /**
   * The menu and each screen have their own ScreenGuard, so an error in one is logged without
   * taking the rest of the frame with it. A hidden footer is `false`, which React draws as
   * nothing.
   */
  override render() {
    const { routes, isMenuActive, isAlertActive, showOfflineFooter, isBackOnline } = this.state;
    const footer = showOfflineFooter && <DisconnectedFooter isBackOnline={isBackOnline} />;
    return (
      <Provider store={this.props.store as never}>
        <Router>
          {(location) => (
            <div className={clsx("application", showOfflineFooter && "offline")}>
              {isMenuActive && (
                <ScreenGuard onError={this.logError}>
                  <ReduxMenuPanel logOut={logOut} />
                </ScreenGuard>
              )}
              {this.getConfirmExitApp()}
              <ApplicationNotice screen={this} state={this.state} />
              {isAlertActive && <ReduxAlertButton href="#" id="test-alert-btn" />}
              <RefusalAlert screen={this} state={this.state} />
              <PopupRefreshLoader component={this} />
              {routes.map(({ path, Component }) => (
                <Route key={path} path={path} location={location} footer={footer}>
                  {(params) => (
                    <ScreenGuard
                      place={Object.values(params).join("/")}
                      onError={this.logError}
                      instead={<FailedScreen onClickMenu={this.setActiveMenuPanel} />}
                    >
                      <Component {...this.screenProps} params={params} />
                    </ScreenGuard>
                  )}
                </Route>
              ))}
            </div>
          )}
        </Router>
      </Provider>
    );
  }
}
