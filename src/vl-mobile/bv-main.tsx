import "bv-components/css/skin.css";
import "vl-mobile/css/global.css";
import "vl-mobile/css/vlmobile.css";
import "vl-mobile/css/signature-component.css";
import { StringSource } from "bv-react-utils/intl";
import { phoneBridge } from "phone/phone";
import { createRoot } from "react-dom/client";
import { configureStore } from "./application/configureStore";
import { usedStrings } from "./application/main";
import App from "./application/routes";
import { renewSavedState } from "./application/saved-state";
import { retrieveFieldByEncrypt, saveFieldByEncrypt } from "./storage/state-storage";

const { appVersionNumber = "", appBuildNumber = "" } = globalThis as {
  appVersionNumber?: string;
  appBuildNumber?: string;
};

function main() {
  // The device draws Chinese and Japanese characters, and ends their lines, by the page's language.
  document.documentElement.lang = usedStrings.language.replace("_", "-");
  createRoot(document.getElementById("main") as HTMLElement).render(
    <StringSource strings={usedStrings}>
      <App store={configureStore()} name="vlmobile" version={appVersionNumber} build={appBuildNumber} />
    </StringSource>,
  );
}

/** The state that another version saved may have another shape, so the store is made after the decision only. */
async function manageLocalStorage() {
  if ((await retrieveFieldByEncrypt("version")) !== appVersionNumber) renewSavedState();
  saveFieldByEncrypt("version", appVersionNumber);
  main();
}

const bridge = phoneBridge();
if (bridge) bridge.ready(manageLocalStorage);
else main();
