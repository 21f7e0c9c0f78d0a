/*
 * Builds the actions that `homeReduce` turns into the state of the home screen: the day's markers,
 * the search for appointments around, the appointment asked about, and the worker's picture with
 * its queue. The creators make plain objects, except `resetSearchEvent`, a thunk that also closes
 * a popup. A marker or search request dispatches its loading action first and then either its
 * result or `sendMarkerError`, so one error value serves both.
 */
import type { PopupHandle } from "requests/calling-screen";
import type { EventRecord, PhotoRecord, QueuedPhoto } from "../store/event-types";
import type { CandidateEvent } from "../store/home-types";
import type { OptimizationSolution } from "../store/scheduling-types";
import type { Thunk } from "../store/state";

/**
 * `tableReducer` is typed with this union, so the shape of `params` here is what the handler of
 * the same type receives.
 */
export type HomeAction =
  | {
      type:
        | "MARKER_ONGOING"
        | "MARKER_ONSITE"
        | "MARKER_BEGIN_DAY"
        | "MARKER_END_DAY"
        | "SEARCH_EVENT_STEP_ONE"
        | "RESET_SEARCH_EVENT"
        | "SEARCH_EVENT_LOADING"
        | "AGENDA_MARKER_LOADING"
        | "AGENDA_MARKER_RESET";
    }
  | { type: "MARKER_ERROR"; params: { codeError: number | string } }
  | { type: "SEARCH_EVENT_STEP_TWO"; params: readonly CandidateEvent[] }
  | { type: "SEARCH_EVENT_STEP_THREE"; params: { id: string; solutions: readonly OptimizationSolution[] } }
  | { type: "NEXT_EVENT"; params: { event: Partial<EventRecord> } }
  | { type: "PHOTO_AVATAR_ADD" | "PHOTO_AVATAR_DELETE" | "SEND_AVATAR_PHOTO"; params: WorkerPhoto }
  | { type: "PAUSE_AVATAR_PHOTO"; params: { photo: QueuedPhoto } }
  | { type: "INIT_PAUSE_AVATAR_PHOTO"; params: QueuedPhoto | undefined }
  | { type: "SET_UPLOAD_AVATAR_PHOTO"; params: string }
  | { type: "CAN_SEND_AVATAR_PHOTO"; params: { sent: boolean } }
  | { type: "ERROR_AVATAR_PHOTO_OFFLINE"; params: boolean };

interface WorkerPhoto {
  /** The worker's. */
  id: string;
  photo: PhotoRecord;
}

/**
 * Sent once the server has accepted the marker, not when the worker confirms it.
 */
export const declareOngoing = (): HomeAction => ({ type: "MARKER_ONGOING" });
export const declareOnsite = (): HomeAction => ({ type: "MARKER_ONSITE" });
export const declareBeginDay = (): HomeAction => ({ type: "MARKER_BEGIN_DAY" });
export const declareEndDay = (): HomeAction => ({ type: "MARKER_END_DAY" });
export const agendaMarkerLoading = (): HomeAction => ({ type: "AGENDA_MARKER_LOADING" });
export const resetAgendaMarker = (): HomeAction => ({ type: "AGENDA_MARKER_RESET" });
/** A failure of any request of the home screen. */
export const sendMarkerError = (codeError: number | string): HomeAction => ({
  type: "MARKER_ERROR",
  params: { codeError },
});

/**
 * An empty object stands for no appointment, so that `nextEvent.id` can be read without a check.
 */
export const saveNextEvent = (event: Partial<EventRecord>): HomeAction => ({ type: "NEXT_EVENT", params: { event } });

export const searchEventStepOne = (): HomeAction => ({ type: "SEARCH_EVENT_STEP_ONE" });
export const searchEventStepTwo = (array: readonly CandidateEvent[]): HomeAction => ({
  type: "SEARCH_EVENT_STEP_TWO",
  params: array,
});
/**
 * `id` is that of the optimization, which a commit must name along with the chosen solution.
 */
export const searchEventStepThree = (id: string, solutions: readonly OptimizationSolution[]): HomeAction => ({
  type: "SEARCH_EVENT_STEP_THREE",
  params: { id, solutions },
});
/**
 * Unlike step one, keeps the candidates found so far and the step while the server looks for a
 * place.
 */
export const fetchSearchEventLoading = (): HomeAction => ({ type: "SEARCH_EVENT_LOADING" });
/** Ends the search around, and closes the popup that it was in. */
export const resetSearchEvent =
  (popup?: PopupHandle | null): Thunk =>
  (dispatch) => {
    // The popup is optional: without one, only the search state goes back to idle.
    popup?.close();
    dispatch({ type: "RESET_SEARCH_EVENT" } satisfies HomeAction);
  };

export const addAvatarPhoto = (id: string, photo: PhotoRecord): HomeAction => ({
  type: "PHOTO_AVATAR_ADD",
  params: { id, photo },
});
/**
 * The reducer empties the whole list, whichever photo is named.
 */
export const deleteAvatarPhoto = (id: string, photo: PhotoRecord): HomeAction => ({
  type: "PHOTO_AVATAR_DELETE",
  params: { id, photo },
});
export const sendAvatarPhoto = (id: string, photo: PhotoRecord): HomeAction => ({
  type: "SEND_AVATAR_PHOTO",
  params: { id, photo },
});
/**
 * `params` wraps the photo because the queue's entries have this very shape.
 */
export const savePausedAvatarPhoto = (photo: QueuedPhoto): HomeAction => ({
  type: "PAUSE_AVATAR_PHOTO",
  params: { photo },
});
/** Takes a photo out of the queue; without one, the first. */
export const initPausedAvatarPhoto = (photo?: QueuedPhoto): HomeAction => ({
  type: "INIT_PAUSE_AVATAR_PHOTO",
  params: photo,
});
/** Marks a photo that the server has. */
export const setUploadedAvatarPhoto = (picture: string): HomeAction => ({
  type: "SET_UPLOAD_AVATAR_PHOTO",
  params: picture,
});
/**
 * The whole `params` object lands in `avatarSent`, so readers look at `avatarSent.sent`.
 */
export const canSendAvatarPhoto = (sent: boolean): HomeAction => ({ type: "CAN_SEND_AVATAR_PHOTO", params: { sent } });
export const errorOfflineAvatarPhoto = (error: boolean): HomeAction => ({
  type: "ERROR_AVATAR_PHOTO_OFFLINE",
  params: error,
});
