import { phoneBridge } from "phone/phone";
import { renewTokenWhenDue, setGeolocation } from "../settings/settings-actions";
import { tellConsole } from "../settings/tracking-service";
import { isPrivateLife } from "../store/settings-values";
import type { Thunk } from "../store/state";

/** Has the phone take its position and upload it now, by starting its reports anew. */
export const sendMyPosition = (): Thunk => (dispatch, getState) => {
  const { login, settings } = getState();
  const service = phoneBridge()?.backgroundPosition;
  if (!settings.trackingEnabled || !service) return;
  const start = () => service.start().catch(tellConsole);
  const stop = () => service.stop().catch(tellConsole);
  const configure = () => dispatch(setGeolocation(login.serverUrl, settings, login));

  dispatch(renewTokenWhenDue(0));
  // The order is the service's: it sends what it has when it stops, and takes a position when it starts.
  const steps = isPrivateLife(settings, login.workerId) ? [start, configure, stop] : [stop, start, configure];
  for (const step of steps) step();
};
