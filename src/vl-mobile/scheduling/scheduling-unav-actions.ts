/*
 * Sends an absence to the server and keeps the calling screen informed. The loader opens when the
 * action is created, before the store runs the thunk, and it closes once an answer is there.
 * Requests pass through a holder shared by the whole module, so an equal request made while the
 * first is unanswered receives the first one's answer instead of being sent. The answer then
 * becomes a success notice, an error notice or, when the session is lost, no notice.
 */
import { type Answer, ask } from "requests/ask";
import { type CallingScreen, closePopup, openPopup, tell, tellLater } from "requests/calling-screen";
import { workerOf } from "requests/session";
import { log } from "../settings/settings-actions";
import type { Thunk } from "../store/state";
import type { NewUnavailability } from "../store/unavailability-types";
import { Unanswered } from "./unanswered";

/**
 * Kept at module level so that it outlives the screen: a worker who leaves the form and opens it
 * again still meets the request under way.
 */
const absences = new Unanswered<Answer<object>>();

/** Asks the office for an absence, or declares one. The screen's loader is up while the server is asked. */
export function fetchAskUnavailability(
  serverUrl: string,
  sessionId: string,
  unavailability: NewUnavailability,
  component: CallingScreen,
): Thunk<Promise<void>> {
  // Runs once at the start and again through onRepeat, since onLost has closed the loader in
  // between.
  const begin = () => {
    tell(component, { uploadProcess: true });
    openPopup(component, "loader");
  };
  begin();
  return async (dispatch, getState) => {
    // The two ends are split off because they may have moved with the clock since the first
    // request. The other fields have to be equal for two requests to count as the same.
    const { start, end, ...absence } = unavailability;
    const request = ask({
      name: "askUnavailability",
      serverUrl,
      sessionId,
      fields: { event: unavailability },
      lines: {
        info: "[Velmora Mobile]  [info] ",
        refused: "[Velmora Mobile]  [error] Connection to askUnavailability failed!",
      },
      onLost: () => closePopup(component, "loader"),
      onRepeat: begin,
    });
    // The worker belongs to the key, so an equal absence of another worker is a request of its
    // own. When the holder finds a match, the callback is not run and the request built above is
    // never dispatched.
    const answer = await absences.askOnce([workerOf(getState()), absence], { start, end }, () => dispatch(request));
    closePopup(component, "loader");
    // Only a failed transfer is logged here; the other refusals show in the notices alone.
    if (!answer.ok && answer.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
    // With a lost session both notice fields are left out, because spreading false adds nothing.
    // The screen is then told only that the upload has ended.
    const isLost = !answer.ok && answer.reason === "session";
    tellLater(component, {
      uploadProcess: false,
      ...(!isLost && { errorNotif: !answer.ok, successNotif: answer.ok }),
    });
  };
}
