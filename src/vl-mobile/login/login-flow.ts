import { fetchGetEvents, getEventsLogout } from "../event/event-actions";
import { fetchGetLeadKinds, fetchGetLeadTypes, fetchGetSectors } from "../leads/leads-actions";
import { retrieveFieldByEncrypt, saveLoginState } from "../storage/state-storage";
import { addDays, formatToJSONLocalDate } from "../store/event-dates";
import type { Thunk } from "../store/state";
import { presentDay } from "../store/today";
import type { OpenedSession } from "./login-actions";
import { appDisconnected, appLogged } from "./login-actions";

/** Opens a session, keeps it in the phone's key store, and asks for what the next screens show. */
export const logIn =
  (serverUrl: string, opening: Thunk<Promise<OpenedSession | undefined>>): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // The screen moves on with the planning of this login, not with an earlier one.
    dispatch(getEventsLogout());
    const reply = await dispatch(opening);
    if (!reply) return;
    saveLoginState(getState().login);
    const { sessionId, workerId } = reply;
    const { planningDaysDepth, demoDate, canGetEventsOnlyIfChanges } = reply.wsconfig;
    const onlyIfChanges = typeof canGetEventsOnlyIfChanges === "boolean" ? false : undefined;
    if (planningDaysDepth)
      dispatch(fetchGetEvents(serverUrl, sessionId, workerId, planningDaysDepth, demoDate, onlyIfChanges));
    const { canHandleLeads, canHandleLeadsTypes, canHandleLeadsKinds, canHandleSectors } = reply.wsconfig;
    if (!canHandleLeads) return;
    if (canHandleLeadsTypes) dispatch(fetchGetLeadTypes(serverUrl, sessionId));
    if (canHandleLeadsKinds) dispatch(fetchGetLeadKinds(serverUrl, sessionId));
    if (canHandleSectors) dispatch(fetchGetSectors(serverUrl, sessionId));
  };

/** Whether the worker may go on without a network: nobody has logged out, and the stored planning covers today. */
export const canResume = (): Thunk<boolean> => (_dispatch, getState) => {
  const { login: session, events, settings } = getState();
  const { isNetworkAvailable, planningDaysDepth, demoDate } = settings;
  const { login, disconnected, sessionId } = session;
  if (isNetworkAvailable || disconnected || login.isLogOut || login.isFetching) return false;
  if (!sessionId || !events.lastRefresh || planningDaysDepth === undefined) return false;
  return formatToJSONLocalDate(presentDay(settings)) <= addDays(demoDate, planningDaysDepth).end;
};

/** Goes on with the last session and the stored planning. */
export const resume = (): Thunk<Promise<void>> => async (dispatch, getState) => {
  // The saved state holds no password, and the session may have to be opened again once the network is back.
  const storedPassword = (await retrieveFieldByEncrypt("userPassword")) ?? "";
  if (!dispatch(canResume())) return;
  const { login, settings } = getState();
  dispatch(
    appLogged(
      login.serverUrl,
      login.userLogin,
      login.userPassword || storedPassword,
      login.rememberMe,
      login.workerId,
      login.userName,
      login.avatarURL,
      login.sessionId,
      login.deviceId,
      settings.demoDate,
      settings.demoMode,
      settings.planningDaysDepth,
    ),
  );
  dispatch(appDisconnected(true));
};
