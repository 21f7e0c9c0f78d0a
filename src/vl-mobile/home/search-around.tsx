/*
 * Leads a search for appointments nearby through its steps, with the store holding the progress
 * and the component holding what is on screen. `searchAround` turns the phone's position into a
 * search; a change of `step` in the store then makes the component copy the candidates or
 * proposals into its state and open the popup after a delay. Confirming a candidate requests
 * proposals for it, and confirming a proposal commits it. The local copy lets a popup keep its
 * content while the store has already moved on. A search without result comes back as the error
 * "noSolution", which is shown once and cleared.
 */
import { PureComponent, type ReactNode } from "react";
import { connect } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { CheckboxRadioGroup } from "../components/form-components";
import {
  ConfirmPopup,
  ConfirmPopupSA,
  PopupAlert,
  PopupLoader,
  returnBtnParameters,
} from "../components/popup-components";
import { getCurrentPosition } from "../map/utils/utils";
import type { CandidateEvent } from "../store/home-types";
import type { OptimizationSolution } from "../store/scheduling-types";
import { searchLimits } from "../store/settings-values";
import type { Dispatch, RootState, Thunk } from "../store/state";
import {
  fetchAddEvent,
  fetchCommitOptimizationResult,
  fetchSearchEventAround,
  resetSearchEvent,
  sendMarkerError,
} from "./home-actions";

/** Searches around the place where the worker stands; `onFound` is called when the phone knows it. */
export const searchAround =
  (onFound: () => void): Thunk =>
  (dispatch, getState) =>
    getCurrentPosition(({ coords: { longitude, latitude } }) => {
      // Read when the position arrives, not when the search was asked for, so the session and
      // limits are those valid at that moment.
      const { login, settings } = getState();
      const { maxRes, maxTime, maxDis } = searchLimits(settings);
      onFound();
      dispatch(fetchSearchEventAround(login.serverUrl, login.sessionId, longitude, latitude, maxRes, maxTime, maxDis));
    });

/** The candidates of step 2 or the proposals of step 3, of which the worker chooses one. */
export function getSearchEventsListChoice(
  name: string,
  step: number,
  list: readonly CandidateEvent[] | readonly OptimizationSolution[],
  func: (id: string | number) => void,
  timeFormat?: string,
): ReactNode {
  // `step` alone decides how `list` is read, and the casts check nothing: the caller must pair 2
  // with candidates and 3 with proposals.
  return (
    <fieldset className="search-choices">
      <CheckboxRadioGroup
        name={name}
        className="home-view confirm-popup-radio-group"
        timeFormat={timeFormat}
        onChange={func}
        choicesEvents={step === 2 ? (list as readonly CandidateEvent[]) : undefined}
        choicesSolutions={step === 3 ? (list as readonly OptimizationSolution[]) : undefined}
      />
    </fieldset>
  );
}

/** Milliseconds until the popup of a step opens: the loader, or the step before, leaves first. */
const stepDelay = 350;

const mapStateToProps = ({ home, login, settings }: RootState) => ({
  search: home.searchEvent,
  error: home.error,
  serverUrl: login.serverUrl,
  sessionId: login.sessionId,
  timeFormat: settings.timeFormat,
});

type SearchAroundProps = ReturnType<typeof mapStateToProps> & {
  dispatch: Dispatch;
  refreshPlanning(): void;
};

interface SearchAroundState {
  /** What the worker chooses from; it stays while its popup leaves. */
  candidates?: readonly CandidateEvent[];
  /**
   * Not set together with `candidates`: every call of `ask` writes both, one of them as undefined,
   * and `renderStep` relies on it.
   */
  proposals?: readonly OptimizationSolution[];
  /** The run that has numbered the proposals. */
  optimizationId?: string | null;
}

/** Takes the worker from the candidates around, over the proposals for one, to a new appointment. */
class SearchAround extends PureComponent<SearchAroundProps, SearchAroundState> {
  override state: SearchAroundState = {};
  /**
   * Not assigned in this class, which passes itself to the popups as `component`; the calls use
   * `?.` because a handle may be absent.
   */
  declare confirm?: PopupHandle | null;
  declare popup?: PopupHandle | null;
  private timer?: ReturnType<typeof setTimeout>;
  /**
   * Kept out of the state, so a choice does not render the popup again.
   */
  private chosen?: string | number;

  override componentDidMount() {
    // An error already in the store at mounting brings no update, so it is looked for here too.
    this.tellOfNothingFound();
  }

  override componentDidUpdate({ search: { step } }: SearchAroundProps) {
    this.tellOfNothingFound();
    const { search } = this.props;
    // Other updates, such as the end of loading, must not reopen a popup or drop the worker's
    // choice. Back at step 1 only a pending opening is cancelled; the lists stay.
    if (search.step === step) return;
    if (search.step === 1) clearTimeout(this.timer);
    else if (search.step === 2) this.ask({ candidates: search.listEvents, proposals: undefined });
    else this.ask({ candidates: undefined, proposals: search.listSolutions, optimizationId: search.idSolution });
  }

  override componentWillUnmount() {
    clearTimeout(this.timer);
  }

  private tellOfNothingFound() {
    if (this.props.error !== "noSolution") return;
    this.popup?.open();
    // Without this reset every further update would find "noSolution" again and reopen the alert.
    this.props.dispatch(sendMarkerError(""));
  }

  private ask(lists: SearchAroundState) {
    // Proposals are numbered anew by each search: an older choice would book another slot.
    this.chosen = undefined;
    // If step 3 follows step 2 within the 350 ms, the first opening is dropped and only the later
    // one happens.
    clearTimeout(this.timer);
    // The delay starts once the new list is rendered, and the handle is read when it ends, so the
    // popup that opens is the current one.
    this.setState(lists, () => {
      this.timer = setTimeout(() => this.confirm?.open(), stepDelay);
    });
  }

  /**
   * Public, unlike the handlers below, because `commit` hands the whole component to the request.
   * It reads the props at the time of the call.
   */
  readonly refreshPlanning = () => this.props.refreshPlanning();

  private readonly choose = (id: string | number) => {
    this.chosen = id;
  };

  private readonly insert = () => {
    const { dispatch, serverUrl, sessionId } = this.props;
    // The comparison is strict, so the id must come back from the choice with its type unchanged:
    // "7" does not find 7. With nothing chosen, no candidate that has an id matches and nothing is
    // sent.
    const candidate = this.state.candidates?.find(({ id }) => id === this.chosen);
    if (candidate) dispatch(fetchAddEvent(serverUrl, sessionId, candidate));
  };

  private readonly commit = () => {
    const { dispatch, serverUrl, sessionId } = this.props;
    // The default replaces only undefined; a null from the store stays null.
    const { proposals, optimizationId = null } = this.state;
    const proposal = proposals?.find(({ optimizationSolutionId: id }) => id === this.chosen);
    if (!proposal) return;
    const { optimizationSolutionId } = proposal;
    const chosen = { server: serverUrl, session: sessionId, optimizationId, optimizationSolutionId };
    dispatch(fetchCommitOptimizationResult(chosen, this));
    this.confirm?.close();
  };

  private getButtons(confirm: () => void) {
    const { dispatch } = this.props;
    // The handle is read inside the callback, at the tap, since it may not exist yet while the
    // buttons are being rendered.
    return [
      returnBtnParameters("settings.buttonCancel", false, () => dispatch(resetSearchEvent(this.confirm))),
      returnBtnParameters("task.buttonConfirm", true, confirm),
    ];
  }

  private renderStep() {
    const { timeFormat } = this.props;
    const { candidates, proposals } = this.state;
    // An empty list counts as present and still gives a popup; null is rendered only before the
    // first `ask`. The order in which the popup passes the candidates on does not matter, as the
    // choice is kept by id.
    if (candidates)
      return (
        <ConfirmPopupSA
          component={this}
          titleString="planning.eventProposedAround"
          buttonsArray={this.getButtons(this.insert)}
          list={candidates}
          time={timeFormat}
        >
          {(sorted) => getSearchEventsListChoice("searchEvent-result", 2, sorted, this.choose, timeFormat)}
        </ConfirmPopupSA>
      );
    if (!proposals) return null;
    return (
      <ConfirmPopup component={this} titleString="planning.optimProposed" buttonsArray={this.getButtons(this.commit)}>
        {getSearchEventsListChoice("optimSolution-result", 3, proposals, this.choose, timeFormat)}
      </ConfirmPopup>
    );
  }

  override render() {
    return (
      <>
        {this.renderStep()}
        <PopupLoader component={this} idTextLoader="loader.search" isOpen={this.props.search.isFetching} />
        <PopupAlert component={this} idText="home.labelAddEventEmpty" />
      </>
    );
  }
}

export const ReduxSearchAround = connect(mapStateToProps)(SearchAround);
