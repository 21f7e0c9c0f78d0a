import { isPhone, phoneBridge } from "phone/phone";
import { serverAddress } from "./server-address";

interface SignOn {
  /** The page on which the worker signs on. */
  page: string;
  /** Where the token that the page gives opens a session. */
  server: string;
}

/** For a sign-on server that the worker typed. */
export function signOnByServer(serverUrlSso: string): SignOn {
  const server = serverAddress(serverUrlSso);
  return { page: encodeURI(`${server}connectVlmobile.do?credentialsprovider=saml`), server };
}

/** For the company of a worker whose application knows its servers. */
export const signOnByCompany = (company: string, server: string, signOnServer: string): SignOn => ({
  page: encodeURI(company ? `${signOnServer}?sso=${company}` : signOnServer),
  server,
});

function tokenOf(message: unknown): string | undefined {
  const { token } = (message ?? {}) as { token?: unknown };
  return typeof token === "string" && token !== "" ? token : undefined;
}

/** Opens the sign-on page and hands over the token that it posts; a worker who closes the page gives none. */
export function openSignOnPage(address: string, onToken: (token: string) => void): void {
  const hear = (message: unknown) => {
    const token = tokenOf(message);
    if (token) onToken(token);
  };

  const bridge = isPhone() ? phoneBridge() : undefined;
  if (!bridge) {
    const { origin } = new URL(address, location.href);
    window.addEventListener("message", (event) => {
      if (event.origin === origin) hear(event.data);
    });
    window.open(address, "_blank", "location=yes,scrollbars=yes");
    return;
  }
  const page = bridge.browser?.open(address, "_blank", "location=yes");
  page?.on("loadstart", () => bridge.activity?.show("", "Loading...."));
  page?.on("loadstop", () => {
    bridge.activity?.hide();
    page.show();
  });
  page?.on("message", ({ data }) => {
    hear(data);
    page.close();
  });
}
