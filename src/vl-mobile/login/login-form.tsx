import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { Control } from "form-model/control";
import { Form } from "form-model/form";
import { mergeForm, resetForm } from "form-model/form-actions";
import { usedStrings } from "language/choice";
import { isApple, isPhone, openInside, phoneBridge } from "phone/phone";
import { type ComponentProps, type MouseEvent, PureComponent } from "react";
import { connect } from "react-redux";
import { SubmitButton } from "../components/base-components";
import { CheckboxFieldLogin } from "../components/form-choices";
import { isStoredFlag, retrieveFieldByEncrypt } from "../storage/state-storage";
import type { LoginState } from "../store/login-types";
import type { Dispatch, RootState } from "../store/state";
import { appLoginError, fetchOpenSession } from "./login-actions";
import { logIn } from "./login-flow";
import { serverAddress } from "./server-address";

type LoginTextInputProps = ComponentProps<"input"> & { id: string; label: string };

export function LoginTextInput({ label, ...input }: LoginTextInputProps) {
  return (
    <div className="login-field">
      <label htmlFor={input.id}>
        <Message id={label} />
      </label>
      <input autoCapitalize="none" autoCorrect="off" spellCheck={false} {...input} />
    </div>
  );
}

type Field = "userLogin" | "userPassword" | "rememberMe" | "serverUrl" | "serverUrlSso" | "rememberSso";
const credentials: readonly Field[] = ["userLogin", "userPassword", "rememberMe"];
const allFields: readonly Field[] = [...credentials, "serverUrl", "serverUrlSso", "rememberSso"];

/** The pages that tell what is new, by language. */
const releaseNotes: Readonly<Record<string, string>> = { en: "release-notes/en.html", fr: "release-notes/fr.html" };

export function releaseLink(event: MouseEvent) {
  event.preventDefault();
  const page = releaseNotes[usedStrings.language];
  if (isPhone() && page) openInside(new URL(page, location.href).href);
}

interface LoginFormProps {
  paramName: string;
  paramServer?: string;
  session: LoginState;
  isNetworkAvailable: boolean;
  dispatch: Dispatch;
}

class LoginForm extends PureComponent<LoginFormProps> {
  private readonly asksServer = this.props.paramName === "vlmobile";

  override componentDidMount() {
    this.restoreFields();
    if (!this.asksServer) this.fill({ serverUrl: this.props.paramServer });
    if (isApple()) phoneBridge()?.statusBar?.hide();
  }

  override componentWillUnmount() {
    this.props.dispatch(resetForm("loginForm"));
  }

  private fill(fields: Partial<Record<Field, unknown>>) {
    this.props.dispatch(mergeForm("loginForm", fields));
  }

  private restoreFields() {
    const { session } = this.props;
    const fields = this.asksServer ? allFields : credentials;
    if (!phoneBridge()?.keyStore) {
      if (session.rememberMe || (this.asksServer && session.rememberSso))
        this.fill(Object.fromEntries(fields.map((field) => [field, session[field]])));
      return;
    }
    for (const field of fields)
      retrieveFieldByEncrypt(field).then((text) => {
        if (text !== undefined) this.fill({ [field]: field.startsWith("remember") ? isStoredFlag(text) : text });
      });
  }

  private readonly handleSubmit = ({ userLogin, userPassword, serverUrl, rememberMe }: LoginState) => {
    const { dispatch, isNetworkAvailable, paramName } = this.props;
    const server = serverAddress(serverUrl);
    if (!isNetworkAvailable) dispatch(appLoginError("no_network", "", ""));
    else if (!server || !userLogin || !userPassword) dispatch(appLoginError("missing", "", ""));
    else
      dispatch(
        logIn(
          server,
          fetchOpenSession(usedStrings.language, server, userLogin, userPassword, rememberMe, { name: paramName }),
        ),
      );
  };

  private renderInput(field: Field, props: Omit<LoginTextInputProps, "id">) {
    return <Control path={["loginForm", field]} component={LoginTextInput} id={field} {...props} />;
  }

  private renderCheckbox(field: Field, label: string) {
    return <Control path={["loginForm", field]} kind="flag" component={CheckboxFieldLogin} id={field} label={label} />;
  }

  override render() {
    return (
      <Form<LoginState> model="loginForm" onSubmit={this.handleSubmit}>
        <div className="login-welcome">
          <img src="img/favicons/icon-96.png" width={56} height={56} alt="" />
          <Message id="appli.msgWelcome" as="h1" />
        </div>
        <hr />
        {this.renderInput("userLogin", { label: "login.labelUserId", type: "text", autoComplete: "username" })}
        {this.renderInput("userPassword", {
          label: "login.labelPassword",
          type: "password",
          autoComplete: "current-password",
        })}
        {this.asksServer && this.renderInput("serverUrl", { label: "settings.serverURL", type: "url" })}
        {this.renderCheckbox("rememberMe", "login.labelRemember")}
        <SubmitButton id="login-btnConnection" className="login-navbar-btn primary-button">
          <Message id="login.buttonLoginMdp" />
        </SubmitButton>
        {this.asksServer && (
          <a href="#" className="login-release" onClick={releaseLink}>
            <SVGIcon raw name="information" size={20} />
            <Message id="settings.releaseLink" />
          </a>
        )}
        <div className="login-or">
          <Message id="login.or" />
        </div>
        {this.renderInput("serverUrlSso", {
          label: this.asksServer ? "settings.serverURL" : "settings.id",
          type: "url",
        })}
        {this.renderCheckbox("rememberSso", "login.labelRememberSso")}
      </Form>
    );
  }
}

export const ReduxLoginForm = connect(({ login, settings }: RootState) => ({
  session: login,
  isNetworkAvailable: settings.isNetworkAvailable,
}))(LoginForm);
