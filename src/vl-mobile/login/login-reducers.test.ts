import { expect, test } from "vitest";
import { appLogged, appLogin, appLoginError } from "./login-actions";
import { initialLoginState, loginReduce } from "./login-reducers";

test("only an open session ends the logged-out state", () => {
  const opened = appLogged("http://x/", "ada", "secret", "", "W", "Ada", "", "s1", "D", undefined, false, 7);
  const logOut = { type: "APP_LOGOUT" };
  const after = (...actions: { type: string }[]) => actions.reduce(loginReduce, initialLoginState);

  const out = after(opened, logOut);
  expect(out).toMatchObject({ userPassword: "secret", sessionId: "s1", rememberMe: false, planningDepth: 7 });
  expect(out.login).toMatchObject({ isLogged: false, isLogOut: true });

  const refused = [appLogin(), appLoginError("20", "http://x/", "bob")].reduce(loginReduce, out);
  expect(refused.login).toEqual({
    isLogged: false,
    isFetching: false,
    error: "20",
    isLogOut: true,
    serverUrl: "http://x/",
    userLogin: "bob",
  });
  expect(loginReduce(refused, opened).login).toMatchObject({ isLogged: true, isLogOut: false, error: "" });
});
