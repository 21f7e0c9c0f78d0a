import type { LoginAction, LoginState, LoginStatus } from "../store/login-types";
import { tableReducer } from "../store/reducer-table";

const idle: LoginStatus = {
  isLogged: false,
  isFetching: false,
  error: "",
  isLogOut: false,
  serverUrl: "",
  userLogin: "",
};

export const initialLoginState: LoginState = {
  serverUrl: "",
  userLogin: "",
  userPassword: "",
  rememberMe: false,
  workerId: "",
  userName: "",
  avatarURL: "",
  sessionId: "",
  deviceId: "",
  login: idle,
  disconnected: false,
  serverUrlSso: "",
  rememberSso: false,
};

export const loginReduce = tableReducer<LoginState, LoginAction>(initialLoginState, {
  // Only an open session ends the logged-out state: without it the loss of the network would let the next person go
  // on in the name of the worker who has left.
  APP_LOGIN: (session) => ({
    ...session,
    login: { ...idle, isFetching: true, isLogOut: Boolean(session.login.isLogOut) },
  }),
  APP_LOGIN_ERROR: (session, { codeError, serverUrl, userLogin }) => ({
    ...session,
    login: { ...idle, error: codeError, isLogOut: Boolean(session.login.isLogOut), serverUrl, userLogin },
  }),
  APP_LOGGED: (session, { planningDaysDepth, rememberMe, ...opened }) => ({
    ...session,
    ...opened,
    rememberMe: Boolean(rememberMe),
    planningDepth: planningDaysDepth,
    login: { ...idle, isLogged: true },
  }),
  SSO_LOGGED: (session, { serverUrlSso, rememberSso }) => ({
    ...session,
    serverUrlSso,
    rememberSso: Boolean(rememberSso),
  }),
  APP_LOGOUT: (session) => ({ ...session, disconnected: false, login: { ...idle, isLogOut: true } }),
  APP_DISCONNECTED: (session, disconnected) => ({ ...session, disconnected }),
});

export default loginReduce;
