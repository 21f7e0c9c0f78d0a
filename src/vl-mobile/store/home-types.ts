import type { EventRecord, PhotoRecord, QueuedPhoto } from "./event-types";
import type { OptimizationSolution } from "./scheduling-types";

/** An appointment near the worker that nobody has taken yet. */
export interface CandidateEvent extends EventRecord {
  /** Metres and seconds from where the worker stands. */
  searchedLocationDistance?: number;
  searchedLocationTime?: number;
}

export interface SearchState {
  isFetching: boolean;
  /** The last request has come back, with a result or a failure. */
  isFetched: boolean;
  listEvents: readonly CandidateEvent[];
  listSolutions: readonly OptimizationSolution[];
  /** The optimisation that the proposals belong to. */
  idSolution: string | null;
  /** 1: idle or searching, 2: candidates to choose from, 3: proposals to choose from. */
  step: 1 | 2 | 3;
}

export interface HomeState {
  /** The markers that the server accepted last. */
  travel: { onGoing: boolean; onSite: boolean };
  workDay: { isStarted: boolean; isEnded: boolean };
  searchEvent: SearchState;
  /** The appointment that markers are linked to. */
  nextEvent: Partial<EventRecord>;
  loading: boolean;
  /** A marker was accepted, and its notice is still up. */
  success: boolean;
  /** The server's code, "noSolution", what describes a failed transfer, or the empty text. */
  error: number | string;
  /** The picture of themselves that the worker took: one at most. */
  avatar?: readonly PhotoRecord[];
  pausedAvatarPhoto: readonly { photo: QueuedPhoto }[];
  errorAvatarPhotoOffline: boolean;
  avatarSent?: { sent: boolean };
}
