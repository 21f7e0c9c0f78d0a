/*
 * Computes the home screen's next state from the actions of `home-changes`. Two helpers carry the
 * shared rules: `accepted` for a marker that the server took, `searched` for a change to the
 * search around. Both clear `error`, the one field in which markers and searches alike leave their
 * failure. The picture has its own fields beside them: the photo itself, a queue, and flags for
 * sending and being offline.
 */
import { withArrived } from "../store/event-records";
import type { HomeState, SearchState } from "../store/home-types";
import { tableReducer } from "../store/reducer-table";
import type { HomeAction } from "./home-changes";

const idleSearch: SearchState = {
  isFetching: false,
  isFetched: false,
  listEvents: [],
  listSolutions: [],
  idSolution: null,
  step: 1,
};

export const initialHomeState: HomeState = {
  travel: { onGoing: false, onSite: false },
  workDay: { isStarted: false, isEnded: false },
  searchEvent: idleSearch,
  nextEvent: {},
  loading: false,
  success: false,
  error: "",
  pausedAvatarPhoto: [],
  errorAvatarPhotoOffline: false,
};

/**
 * Only `AGENDA_MARKER_RESET` lowers `success` again; loading and errors leave it as it is.
 */
const accepted = (home: HomeState, marker: Partial<HomeState>): HomeState => ({
  ...home,
  ...marker,
  loading: false,
  success: true,
  error: "",
});

const searched = (home: HomeState, change: Partial<SearchState>): HomeState => ({
  ...home,
  searchEvent: { ...home.searchEvent, ...change },
  error: "",
});

export const homeReduce = tableReducer<HomeState, HomeAction>(initialHomeState, {
  MARKER_ONGOING: (home) => accepted(home, { travel: { onGoing: true, onSite: false } }),
  MARKER_ONSITE: (home) => accepted(home, { travel: { onGoing: false, onSite: true } }),
  MARKER_BEGIN_DAY: (home) => accepted(home, { workDay: { isStarted: true, isEnded: false } }),
  MARKER_END_DAY: (home) => accepted(home, { workDay: { isStarted: false, isEnded: true } }),
  // `error` must come after the spread, since `searched` sets it to empty. Marker and search both
  // end here, whichever of them failed.
  MARKER_ERROR: (home, { codeError }) => ({
    ...searched(home, { isFetching: false, isFetched: true }),
    loading: false,
    error: codeError,
  }),
  SEARCH_EVENT_STEP_ONE: (home) => searched(home, { ...idleSearch, isFetching: true }),
  SEARCH_EVENT_STEP_TWO: (home, listEvents) => searched(home, { ...idleSearch, isFetched: true, listEvents, step: 2 }),
  // Starts from the present search, not `idleSearch`, so `listEvents` keeps the candidates of step
  // two.
  SEARCH_EVENT_STEP_THREE: (home, { id, solutions }) =>
    searched(home, { isFetching: false, isFetched: true, listSolutions: solutions, idSolution: id, step: 3 }),
  RESET_SEARCH_EVENT: (home) => searched(home, idleSearch),
  SEARCH_EVENT_LOADING: (home) => searched(home, { isFetching: true, isFetched: false }),
  NEXT_EVENT: (home, { event }) => ({ ...home, nextEvent: event }),
  AGENDA_MARKER_LOADING: (home) => ({ ...home, loading: true, error: "" }),
  AGENDA_MARKER_RESET: (home) => ({ ...home, loading: false, success: false, error: "" }),
  PHOTO_AVATAR_ADD: (home, { photo }) => ({ ...home, avatar: [photo] }),
  PHOTO_AVATAR_DELETE: (home) => ({ ...home, avatar: [] }),
  // A new photo replaces the one waiting: the queue never holds more than one.
  PAUSE_AVATAR_PHOTO: (home, params) => ({ ...home, pausedAvatarPhoto: [params] }),
  // The default applies when `params` is undefined. Photos are compared by identity, so a copy of
  // the queued one removes nothing.
  INIT_PAUSE_AVATAR_PHOTO: (home, sent = home.pausedAvatarPhoto[0]?.photo) => ({
    ...home,
    pausedAvatarPhoto: home.pausedAvatarPhoto.filter(({ photo }) => photo !== sent),
  }),
  SET_UPLOAD_AVATAR_PHOTO: (home, picture) => ({ ...home, avatar: withArrived(home.avatar ?? [], picture) }),
  CAN_SEND_AVATAR_PHOTO: (home, avatarSent) => ({ ...home, avatarSent }),
  ERROR_AVATAR_PHOTO_OFFLINE: (home, errorAvatarPhotoOffline) => ({ ...home, errorAvatarPhotoOffline }),
});

export default homeReduce;
