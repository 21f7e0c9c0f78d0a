import { readDateValue } from "bv-react-utils/date-value";
import { languageTag, phoneBridge } from "phone/phone";
import { type Envelope, post, type Reply } from "requests/post";
import { initPlanning } from "../planning/planning-actions";
import { getTrackingDuration, initSettings, log, setGeolocation } from "../settings/settings-actions";
import { removeField, retrieveFieldByEncrypt } from "../storage/state-storage";
import { dayOf } from "../store/event-dates";
import { listOf, type ReplyList } from "../store/list-of";
import type { LoginAction } from "../store/login-types";
import { isSameId } from "../store/same-id";
import type { DetailColumn, DetailSetFields, ServerConfiguration } from "../store/settings-types";
import { isPrivateLife } from "../store/settings-values";
import type { AnyAction, Thunk } from "../store/state";
import { tourDayOf } from "../store/today";

export { setGeolocation };

interface OpenSessionReply extends Envelope {
  sessionId?: string;
  workerId?: string;
  userName?: string;
  avatarURL?: string;
  deviceId?: string;
  wsconfig?: ServerConfiguration;
  detailSetFields?: ReplyList<Partial<Omit<DetailSetFields, "fields">> & { fields?: ReplyList<DetailColumn> }>;
}

/** A reply with all that it left out. */
export type OpenedSession = Required<Omit<OpenSessionReply, "detailSetFields">> & {
  detailSetFields: DetailSetFields[];
};

const completed = (reply: OpenSessionReply): OpenedSession => ({
  ...reply,
  sessionId: reply.sessionId ?? "",
  workerId: reply.workerId ?? "",
  userName: reply.userName ?? "",
  avatarURL: reply.avatarURL ?? "",
  deviceId: reply.deviceId ?? "",
  wsconfig: reply.wsconfig ?? {},
  detailSetFields: listOf(reply.detailSetFields).flatMap(({ kind, fields, ...table }) =>
    // No report has a table without a kind.
    kind === undefined ? [] : [{ ...table, kind, fields: listOf(fields).map((column) => column ?? { name: "" }) }],
  ),
});

export const appLogin = (): LoginAction => ({ type: "APP_LOGIN" });

export const appLogged = (
  serverUrl: string,
  userLogin: string,
  userPassword: string,
  rememberMe: boolean | "",
  workerId: string,
  userName: string,
  avatarURL: string,
  sessionId: string,
  deviceId: string,
  demoDate?: string,
  demoMode?: boolean,
  planningDaysDepth?: number,
): LoginAction => ({
  type: "APP_LOGGED",
  params: {
    serverUrl,
    userLogin,
    userPassword,
    rememberMe,
    workerId,
    userName,
    avatarURL,
    sessionId,
    deviceId,
    demoDate,
    demoMode,
    planningDaysDepth,
  },
});

export const ssoLogged = (serverUrlSso: string, rememberSso: boolean): LoginAction => ({
  type: "SSO_LOGGED",
  params: { serverUrlSso, rememberSso },
});

export const appLoginError = (codeError: string | number, serverUrl: string, userLogin: string): LoginAction => ({
  type: "APP_LOGIN_ERROR",
  params: { codeError, serverUrl, userLogin },
});

export const appDisconnected = (disconnected: boolean): LoginAction => ({
  type: "APP_DISCONNECTED",
  params: disconnected,
});

/** Logs out on the phone, whose key store forgets what the worker did not ask to be remembered. */
export const appLogout = (): Thunk => (dispatch, getState) => {
  const { rememberMe, rememberSso } = getState().login;
  removeField("sessionId");
  if (!rememberMe) for (const key of ["userPassword", "rememberMe", "userLogin", "serverUrl"]) removeField(key);
  if (!rememberSso) for (const key of ["rememberSso", "serverUrlSso"]) removeField(key);
  dispatch({ type: "APP_LOGOUT" } satisfies LoginAction);
};

export const fetchSession = (lang: string, serverUrl: string, userLogin: string, userPassword: string) =>
  post<OpenSessionReply>(serverUrl, "openSession", {
    commonInfo: { version: "1.0", key: "", language: lang, userLogin, userPassword },
    login: userLogin,
    password: userPassword,
  });

export const fetchSessionSimple = (serverUrl: string, sessionId: string) =>
  post<OpenSessionReply>(serverUrl, "openSession", { sessionId });

/** Completes the configuration of a reply: outside a demonstration its day is that of the login. */
export function getConfig(config: ServerConfiguration, login = new Date().toISOString()): ServerConfiguration {
  config.demoMode = Boolean(config.demoDate);
  config.demoDate ||= login;
  if (config.coWorkersList) config.coWorkersList = [...listOf(config.coWorkersList)];
  return config;
}

export const getConfigTime = (date: unknown): number => (readDateValue(date) ?? new Date()).getTime();

/** Starts the reports where the server asks for them, the phone can make them and the worker is not in private life. */
export const trackWorker =
  (
    url: string,
    config: ServerConfiguration,
    session: { workerId: string; deviceId: string; sessionId: string },
  ): Thunk =>
  (dispatch, getState) => {
    if (!config.trackingEnabled || !phoneBridge()?.backgroundPosition) return;
    if (isPrivateLife(getState().settings, session.workerId)) return;
    dispatch(setGeolocation(url, config, session));
    dispatch(getTrackingDuration(Date.now()));
  };

/** The same for the worker who is logged in. */
export const trackPresentWorker = (): Thunk => (dispatch, getState) => {
  const { login, settings } = getState();
  dispatch(trackWorker(login.serverUrl, settings, login));
};

interface Credentials {
  serverUrl: string;
  userLogin: string;
  userPassword: string;
  rememberMe: boolean | "";
}

interface ApplicationValues {
  name?: string;
}

/** Installs what the server's answer carries. */
const installSession =
  (
    reply: OpenedSession,
    { serverUrl, userLogin, userPassword, rememberMe }: Credentials,
    apply: ApplicationValues,
    isLocationInfoShown: boolean,
    isAgain: boolean,
  ): Thunk =>
  (dispatch, getState) => {
    const { workerId, userName, avatarURL, sessionId, deviceId } = reply;
    if (reply.result.detail) dispatch(log(`[Velmora Mobile] [info] ${reply.result.detail}`));
    const { login, settings } = getState();
    // The planning is asked for from here on: a new session must not take away what today has brought so far.
    const goesOn =
      isSameId(workerId, login.workerId) &&
      settings.demoMode === false &&
      [tourDayOf(new Date()), dayOf(new Date())].includes(dayOf(settings.demoDate));
    const config = getConfig(reply.wsconfig, goesOn ? settings.demoDate : undefined);
    dispatch(
      appLogged(
        serverUrl,
        userLogin,
        userPassword,
        rememberMe,
        workerId,
        userName,
        avatarURL,
        sessionId,
        deviceId,
        config.demoDate,
        config.demoMode,
        config.planningDaysDepth,
      ),
    );
    dispatch(initSettings(config, { detailSetFields: reply.detailSetFields }, apply));
    if (!isAgain) dispatch(initPlanning(getConfigTime(config.demoDate)));
    if (isLocationInfoShown) dispatch(trackWorker(serverUrl, config, reply));
  };

const openSession =
  (
    request: () => Promise<Reply<OpenSessionReply>>,
    credentials: Credentials,
    apply: ApplicationValues,
    { beforeInstalling, isAgain = false }: { beforeInstalling?: AnyAction; isAgain?: boolean } = {},
  ): Thunk<Promise<OpenedSession | undefined>> =>
  async (dispatch, getState) => {
    const { isLocationInfoShown } = getState().app;
    const hasLoggedOut = () => Boolean(getState().login.login.isLogOut);
    const wasLoggedOut = hasLoggedOut();
    const { serverUrl, userLogin } = credentials;
    const fail = (code: string | number, line: string) => {
      dispatch(appLoginError(code, serverUrl, userLogin));
      dispatch(log(line + code));
    };

    dispatch(appLogin());
    const reply = await request();
    // A lost session that is opened again for a worker who logs out meanwhile would be the next person's.
    if (hasLoggedOut() && !wasLoggedOut) return undefined;
    const hasStatus = reply.status !== undefined && reply.status !== 200;
    if (hasStatus) fail(reply.status as number, "[Velmora Mobile] OpenSession failed!");
    if (!reply.ok) {
      if (!hasStatus) fail(reply.failure, "[Velmora Mobile] [error] OpenSession failed!");
      return undefined;
    }
    const { result } = reply.body;
    if (!result.success || !reply.body.sessionId) {
      const code = result.success ? "unreadable reply" : String(result.errorCode);
      fail(code, "[Velmora Mobile] [error] OpenSession failed!");
      return undefined;
    }
    if (beforeInstalling) dispatch(beforeInstalling);
    const session = completed(reply.body);
    dispatch(installSession(session, credentials, apply, isLocationInfoShown, isAgain));
    return session;
  };

/**
 * Opens a session by user name and password; gives the server's reply, or nothing when it was not opened. Who is at work
 * already, and gets a session again, stays on the day that he looks at.
 */
export const fetchOpenSession = (
  lang: string,
  serverUrl: string,
  userLogin: string,
  userPassword: string,
  rememberMe: boolean,
  apply: ApplicationValues,
  isAgain = false,
) =>
  openSession(
    () => fetchSession(lang, serverUrl, userLogin, userPassword),
    { serverUrl, userLogin, userPassword, rememberMe },
    apply,
    { isAgain },
  );

/** Opens a session by the token of a single sign-on page. */
export const fetchOpenSessionSimple = (
  serverUrl: string,
  sessionId: string,
  rememberMe: boolean,
  apply: ApplicationValues,
) =>
  openSession(
    () => fetchSessionSimple(serverUrl, sessionId),
    { serverUrl, userLogin: "", userPassword: "", rememberMe: "" },
    apply,
    { beforeInstalling: ssoLogged(serverUrl, rememberMe) },
  );

/** Opens the present worker's session again, after the server has lost it. */
export const reopenWithCredentials = (): Thunk<Promise<OpenedSession | undefined>> => async (dispatch, getState) => {
  // A phone may start the page again on any screen: then only its key store still has the password.
  const password = getState().login.userPassword || ((await retrieveFieldByEncrypt("userPassword")) ?? "");
  const { serverUrl, userLogin, rememberMe, login } = getState().login;
  // A request that ends after the log-out would log the worker who has left in again.
  if (login.isLogOut) return undefined;
  const { name } = getState().settings;
  return dispatch(fetchOpenSession(languageTag(), serverUrl, userLogin, password, rememberMe, { name }, true));
};
