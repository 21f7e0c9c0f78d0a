import { isPrivateLife, screenSettings } from "../store/settings-values";
import type { RootState } from "../store/state";
import { steady } from "../store/steady";

/** The settings with the session, as the home screen and the photo page for the worker's picture take them. */
export const selectSettingsFromState = steady((state: RootState) => {
  const { serverUrl, sessionId, userLogin, userPassword, rememberMe, workerId, userName, avatarURL } = state.login;
  return {
    ...screenSettings(state),
    serverUrl,
    sessionId,
    userLogin,
    userPassword,
    rememberMe,
    workerId,
    userName,
    avatarURL,
    sendAvatar: state.home.avatarSent?.sent ?? false,
    privateLifeMode: isPrivateLife(state.settings, workerId),
  };
});

export type HomeSettings = ReturnType<typeof selectSettingsFromState>;
