import { Message } from "bv-react-utils/intl";
import { openOutside } from "phone/phone";
import { type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { navigate } from "router/history";
import { PopupAlert, PopupLoader } from "../components/alert-popups";
import { Button, Content, Header, Page } from "../components/base-components";
import type { ScreenProps } from "../components/screen-props";
import { ReduxSplashScreenAlert } from "../components/splash-component";
import { getEventsLogout } from "../event/event-actions";
import type { Dispatch, RootState } from "../store/state";
import { appLoginError, fetchOpenSessionSimple } from "./login-actions";
import { canResume, logIn, resume } from "./login-flow";
import { ReduxLoginForm } from "./login-form";
import { openSignOnPage, signOnByCompany, signOnByServer } from "./single-sign-on";

const changePassword = "error.changePassword";

/** What the worker reads of a failure; of all others, that the server failed. */
const failureTexts: Readonly<Record<string, string>> = {
  no_network: "error.textNetwork",
  missing: "error.textMissingInfo",
  "0": "error.textLogin",
  "20": "error.textLogin",
  "508": changePassword,
};

/** The server's codes are texts; a number is an HTTP status, also when it looks like one of them. */
const checkErrorType = (code: unknown) =>
  (typeof code === "string" && Object.hasOwn(failureTexts, code) && failureTexts[code]) || "error.textServer";

/** Milliseconds that a failure must last to be shown: a lost session is opened again meanwhile. */
const failureDelay = 100;

type OwnProps = Pick<ScreenProps, "paramName" | "paramVersion" | "paramServer" | "paramServerSSO">;

interface LoginViewProps extends OwnProps, ReturnType<typeof mapLoginViewStateToProps> {
  dispatch: Dispatch;
}

interface LoginViewState {
  showSplashAlert: boolean;
  /** The text of the last failure, kept while its alert fades. */
  failure: string;
}

const mapLoginViewStateToProps = ({ app, events, login, loginForm, settings }: RootState) => ({
  session: login,
  download: events.state,
  settings,
  isLocationInfoShown: app.isLocationInfoShown,
  serverUrlSso: loginForm.serverUrlSso,
  rememberSso: loginForm.rememberSso,
});

const failureOf = ({ session, download }: Pick<LoginViewProps, "session" | "download">) => {
  // Without a session it is the download of a worker who has left that failed.
  const code = (session.login.isLogged ? download.error : null) ?? session.login.error;
  return code === "" || session.login.isFetching ? "" : checkErrorType(code);
};

class LoginView extends PureComponent<LoginViewProps, LoginViewState> {
  override state: LoginViewState = { showSplashAlert: false, failure: "" };
  declare loader?: PopupHandle | null;
  declare popup?: PopupHandle | null;
  private failureTimer?: ReturnType<typeof setTimeout>;
  private isSigningOn = false;
  private hasMovedOn = false;

  override componentDidMount() {
    // The history leads back here, too, whatever has become of the planning since the login.
    if (this.props.session.login.isLogged) this.moveOn();
    else this.follow();
  }

  override componentDidUpdate(previous: LoginViewProps) {
    this.follow(previous);
    if (this.props.dispatch(canResume())) this.props.dispatch(resume());
  }

  override componentWillUnmount() {
    clearTimeout(this.failureTimer);
    this.isSigningOn = false;
  }

  /** Goes where the state of the login and of the planning's download lead. */
  private follow(previous?: LoginViewProps) {
    if (this.hasMovedOn) return;
    const { session, download, settings } = this.props;
    const { isFetching, isLogged } = session.login;
    const failure = failureOf(this.props);
    // The same failure of another login is told again: its alert may have been closed by a tap beside it.
    if (failure !== (previous ? failureOf(previous) : "") || session.login !== previous?.session.login) {
      clearTimeout(this.failureTimer);
      if (failure) this.failureTimer = setTimeout(() => this.showFailure(failure), failureDelay);
    }
    if (isFetching && !previous?.session.login.isFetching) {
      this.loader?.open();
      this.setState({ showSplashAlert: false });
    }
    if (!isLogged) return;
    const hasPlanning = download.isFetched || !session.planningDepth;
    if (session.disconnected || (hasPlanning && !download.isFetching && !failure && !this.state.showSplashAlert))
      this.moveOn();
    else if (settings.isNetworkAvailable && settings.hasSplashScreen && download.isFetching) {
      this.loader?.close();
      this.setState({ showSplashAlert: true });
    }
  }

  private showFailure(failure: string) {
    this.setState({ failure });
    this.loader?.close();
    this.popup?.open();
  }

  private readonly moveOn = () => {
    this.hasMovedOn = true;
    navigate(this.props.isLocationInfoShown ? "/home" : "/locationInfo", { replace: true });
  };

  private readonly closePopup = () => {
    const { dispatch, session } = this.props;
    const { error, serverUrl, userLogin } = session.login;
    if (this.state.failure === changePassword)
      openOutside(`${serverUrl}credentialVLMobile.do?login=${encodeURIComponent(userLogin)}`);
    if (error !== "") dispatch(appLoginError("", serverUrl, userLogin));
    dispatch(getEventsLogout());
  };

  private readonly signOn = (event: MouseEvent) => {
    event.preventDefault();
    const { dispatch, paramName, paramServer = "", paramServerSSO = "", serverUrlSso } = this.props;
    const isSibling = paramName === "pvmobile";
    if (!serverUrlSso && !isSibling) {
      dispatch(appLoginError("missing", "", ""));
      return;
    }
    const { page, server } = isSibling
      ? signOnByCompany(serverUrlSso, paramServer, paramServerSSO)
      : signOnByServer(serverUrlSso);
    this.isSigningOn = true;
    openSignOnPage(page, (token) => {
      // In a desktop browser each press leaves a listener behind.
      if (this.isSigningOn) this.connectSimple(server, token);
      this.isSigningOn = false;
    });
  };

  private connectSimple(serverUrl: string, token: string) {
    const { dispatch, paramName, rememberSso } = this.props;
    if (!serverUrl) dispatch(appLoginError("missing", "", ""));
    else dispatch(logIn(serverUrl, fetchOpenSessionSimple(serverUrl, token, rememberSso, { name: paramName })));
  }

  override render() {
    const { paramName, paramServer, paramVersion, session } = this.props;
    const { isLogged, isFetching } = session.login;
    return (
      <Page id="loginPage">
        <Header className="login-header">
          <Message id="appli.title" />
          <br />
          <small>version {paramVersion}</small>
        </Header>
        <Content>
          <PopupLoader component={this} idTextLoader={isLogged && !isFetching ? "loader.download" : "loader.login"} />
          <PopupAlert component={this} idText={this.state.failure} onClose={this.closePopup} />
          {this.state.showSplashAlert && <ReduxSplashScreenAlert onMoveOn={this.moveOn} />}
          <ReduxLoginForm paramName={paramName} paramServer={paramServer} />
          <Button id="login-btnConnectionSso" className="login-navbar-btn" onClick={this.signOn}>
            <Message id="login.buttonLoginSso" />
          </Button>
        </Content>
      </Page>
    );
  }
}

export const ReduxLoginView = connect(mapLoginViewStateToProps)(LoginView);
