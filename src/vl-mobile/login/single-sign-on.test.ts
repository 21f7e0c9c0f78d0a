import { afterEach, expect, test, vi } from "vitest";
import { installFakePhone } from "../../../tests/fake-phone";
import { openSignOnPage, signOnByCompany, signOnByServer } from "./single-sign-on";

afterEach(() => void vi.unstubAllGlobals());

test.each([
  [
    signOnByServer("https://sso/a b"),
    "https://sso/a%20b/connectVlmobile.do?credentialsprovider=saml",
    "https://sso/a b/",
  ],
  [signOnByServer("https://sso/ "), "https://sso/connectVlmobile.do?credentialsprovider=saml", "https://sso/"],
  [signOnByCompany("", "https://app/", "https://sso/go"), "https://sso/go", "https://app/"],
  [signOnByCompany("acme", "https://app/", "https://sso/go"), "https://sso/go?sso=acme", "https://app/"],
])("%j", (signOn, page, server) => expect(signOn).toEqual({ page, server }));

test("in a desktop browser only the sign-on page is heard", () => {
  const window = Object.assign(new EventTarget(), { open: vi.fn() });
  vi.stubGlobal("window", window);
  vi.stubGlobal("location", { href: "https://app/" });
  vi.stubGlobal("navigator", { userAgent: "Firefox" });
  const tokens: string[] = [];
  openSignOnPage("https://sso/connect", (token) => tokens.push(token));
  expect(window.open.mock.calls[0][0]).toBe("https://sso/connect");
  for (const [origin, data] of [
    ["https://else", { token: "wrong" }],
    ["https://sso", null],
    ["https://sso", { token: "" }],
    ["https://sso", { token: "right" }],
  ] as const)
    window.dispatchEvent(Object.assign(new Event("message"), { origin, data }));
  expect(tokens).toEqual(["right"]);
});

test("on a phone the sign-on page closes with its first message", () => {
  vi.stubGlobal("navigator", { userAgent: "iPhone" });
  vi.stubGlobal("addEventListener", () => {});
  vi.stubGlobal("phoneBridge", undefined);
  installFakePhone({ latitude: 0, longitude: 0 });
  const tokens: string[] = [];
  openSignOnPage("https://sso/connect", (token) => tokens.push(token));
  fakePhone.emitInPage("loadstart");
  fakePhone.emitInPage("loadstop");
  fakePhone.emitInPage("message", { token: "right" });
  expect(tokens).toEqual(["right"]);
  const names = fakePhone.calls.map(({ name }) => name);
  expect(names).toEqual(["browser.open _blank", "activity.show", "activity.hide", "page.show", "page.close"]);
});
