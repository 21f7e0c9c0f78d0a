export interface LoginStatus {
  isLogged: boolean;
  isFetching: boolean;
  /** "no_network", "missing", a server's code as text, an HTTP status as a number, or why the transfer failed. */
  error: string | number;
  /** The worker logged out and has not logged in since. */
  isLogOut: boolean;
  /** Of the login that failed. */
  serverUrl: string;
  userLogin: string;
}

/** The session record. */
export interface LoginState {
  /** Ends with "/". */
  serverUrl: string;
  userLogin: string;
  /** In memory and in the phone's secure key store only. */
  userPassword: string;
  rememberMe: boolean;
  workerId: string;
  userName: string;
  avatarURL: string;
  sessionId: string;
  deviceId: string;
  login: LoginStatus;
  /** The application went on with the stored planning, without a network. */
  disconnected: boolean;
  serverUrlSso: string;
  rememberSso: boolean;
  demoDate?: string;
  demoMode?: boolean;
  planningDepth?: number;
}

export interface Session {
  serverUrl: string;
  userLogin: string;
  userPassword: string;
  rememberMe: boolean | "";
  workerId: string;
  userName: string;
  avatarURL: string;
  sessionId: string;
  deviceId: string;
  demoDate?: string;
  demoMode?: boolean;
  planningDaysDepth?: number;
}

export type LoginAction =
  | { type: "APP_LOGIN" }
  | { type: "APP_LOGGED"; params: Session }
  | { type: "SSO_LOGGED"; params: { serverUrlSso: string; rememberSso: boolean } }
  | { type: "APP_LOGOUT" }
  | { type: "APP_LOGIN_ERROR"; params: { codeError: string | number; serverUrl: string; userLogin: string } }
  | { type: "APP_DISCONNECTED"; params: boolean };
