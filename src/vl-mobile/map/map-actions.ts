import { type Answer, ask, sessionLost } from "requests/ask";
import { type CallingScreen, closePopup, type PopupHandle, tell } from "requests/calling-screen";
import { log } from "../settings/settings-actions";
import { listOf, type ReplyList } from "../store/list-of";
import type { MapState, NearbyCustomer, ResourceLocation } from "../store/map-types";
import { searchLimits, writeLimits } from "../store/settings-values";
import type { Thunk } from "../store/state";

export { getRoute } from "./route-request";

type ErrorCode = MapState["error"];

export type MapAction =
  | { type: "INIT_CUSTOMER_AROUND_LIST"; params: readonly NearbyCustomer[] }
  | { type: "SEARCH_CUSTOMER_ERROR"; params: { codeError: ErrorCode } }
  | { type: "INIT_WORKERS_POSITIONS"; params: readonly ResourceLocation[] }
  | { type: "GET_ERROR"; params: ErrorCode };

export const initCustomersAroundList = (customers: readonly NearbyCustomer[]): MapAction => ({
  type: "INIT_CUSTOMER_AROUND_LIST",
  params: customers,
});
export const searchCustomerError = (codeError: ErrorCode): MapAction => ({
  type: "SEARCH_CUSTOMER_ERROR",
  params: { codeError },
});
export const workersPostionsSuccess = (workers: readonly ResourceLocation[]): MapAction => ({
  type: "INIT_WORKERS_POSITIONS",
  params: workers,
});
/** The leads report their failures by an action of the same type. */
export const getError = (codeError: ErrorCode): MapAction => ({ type: "GET_ERROR", params: codeError });

const codeOf = (answer: Answer<unknown> & { ok: false; reason: "refused" }): ErrorCode => answer.code ?? answer.detail;

/** Searches for the customers around a place; the limits are minutes and kilometres. */
export const fetchSearchCustomerAround =
  (
    serverUrl: string,
    sessionId: string,
    lon: number,
    lat: number,
    maxResults: number,
    maxTime: number,
    maxDis: number,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const fields = {
      lon: String(lon),
      lat: String(lat),
      ...writeLimits(maxResults, maxTime, maxDis),
    };
    const onLost = () => dispatch(searchCustomerError(sessionLost));
    const operation = { name: "searchCustomerAround", serverUrl, sessionId, fields, onLost };
    const answer = await dispatch(ask<{ customer?: NearbyCustomer[] }>(operation));
    if (answer.ok) dispatch(initCustomersAroundList(listOf(answer.body.customer)));
    else if (answer.reason === "refused") dispatch(searchCustomerError(codeOf(answer)));
    else if (answer.reason === "transfer") {
      dispatch(log(` [error] ${answer.detail}`));
      dispatch(searchCustomerError(answer.detail));
    }
  };

/** A screen that asks for colleagues; some do so from a confirmation of its own. */
interface ColleagueSeeker extends CallingScreen {
  find?: { confirm?: PopupHandle | null };
}

/** A place of which the phone's positions know more. */
interface Whereabouts {
  /** Empty for a place that is not known. */
  coords: { longitude: number | ""; latitude: number | "" };
}

/** Asks where the co-workers are, and how far that is from a place. */
export const fetchWorkersPostions =
  (
    serverUrl: string,
    sessionId: string,
    coWorkers: readonly { value: string; type: "ID" }[],
    positions?: Whereabouts,
    component?: ColleagueSeeker,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const name = "getWorkersPositions";
    const fields = positions
      ? { coWorkers, fromLongitude: positions.coords.longitude, fromLatitude: positions.coords.latitude }
      : // Without a place the server expects a body without any field.
        { sessionId: undefined };
    const closePopups = () => {
      closePopup(component, "refreshLoader");
      closePopup(component, "loader");
      component?.find?.confirm?.close();
    };
    const onStatus = (status: number) => {
      dispatch(log(`[Velmora Mobile] Connection to ${name} failed!`));
      dispatch(getError(status));
    };
    const lines = { info: "[Velmora Mobile] [info]  " };
    const answer = await dispatch(
      ask<{ resourceLocation?: ReplyList<Partial<ResourceLocation>> }>({
        name,
        serverUrl,
        sessionId,
        fields,
        lines,
        onStatus,
        onLost: closePopups,
      }),
    );
    if (answer.ok) {
      // A place that is nobody's is of no use.
      const isSomebodys = (entry: Partial<ResourceLocation>): entry is ResourceLocation => entry.resource !== undefined;
      dispatch(workersPostionsSuccess(listOf(answer.body.resourceLocation).filter(isSomebodys)));
      tell(component, {
        loading: false,
        error: false,
        uploadProcess: false,
        successType: "find",
        successNotif: true,
        errorNotif: false,
      });
    } else if (answer.reason === "session") tell(component, { uploadProcess: false });
    else {
      if (answer.reason === "transfer") dispatch(getError(answer.detail));
      else if (answer.code !== sessionLost) dispatch(getError(codeOf(answer)));
      tell(component, { uploadProcess: false, errorNotif: true, successNotif: false });
    }
    closePopups();
  };

/** Asks where all co-workers of this worker are. */
export const findColleagues =
  (positions: Whereabouts, component?: ColleagueSeeker): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    const { login, settings } = getState();
    const coWorkers = (settings.coWorkersList ?? []).map(({ id }) => ({ value: id, type: "ID" as const }));
    return dispatch(fetchWorkersPostions(login.serverUrl, login.sessionId, coWorkers, positions, component));
  };

/** Searches for customers around a place, within the limits of the settings. */
export const findCustomersAround =
  (lon: number, lat: number): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    const { login, settings } = getState();
    const { maxRes, maxTime, maxDis } = searchLimits(settings);
    return dispatch(fetchSearchCustomerAround(login.serverUrl, login.sessionId, lon, lat, maxRes, maxTime, maxDis));
  };
