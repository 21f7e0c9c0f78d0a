/*
 * Talks to the server about leads that exist already: searches around a position, removals, and
 * downloads of the category lists. Each request goes through ask, and its answer is sorted by
 * outcome: a good one goes into the store, a lost session is left out of the error report, and
 * other failures are reported to the store or the log. The searches build on one another, from
 * those that find a position or filters themselves down to fetchFindLeads, which alone builds the
 * search request. Screens are optional throughout, and are told the outcome and have their popups
 * closed when there is one.
 */
import type { PositionFix } from "phone/bridge";
import { type Answer, ask } from "requests/ask";
import { behindLoader, type CallingScreen, closePopup, type PopupHandle, tell } from "requests/calling-screen";
import { getError } from "../map/map-actions";
import { findPosition } from "../map/utils/utils";
import { log } from "../settings/settings-actions";
import type { Lead, LeadAddress, LeadCategory } from "../store/lead-types";
import { listOf, type ReplyList } from "../store/list-of";
import { searchLimits, writeLimits } from "../store/settings-values";
import type { Thunk } from "../store/state";
import {
  getLeadKinds,
  getLeadTypes,
  getSectors,
  initLeadsList,
  initPausedLead,
  type LeadAction,
  removeLeadsList,
} from "./lead-changes";
import { discardLeadPhoto } from "./lead-photos";

/** A screen that asks for a removal from a confirmation of its own. */
interface RemovingScreen extends CallingScreen {
  /**
   * A second popup beside the loader. fetchRemoveLeads closes it after the answer, whatever the
   * outcome.
   */
  remove?: { confirm?: PopupHandle | null };
}

/** What the log and the store are told of a status other than 200. */
const reportStatus =
  (name: string): Thunk<(status: number) => void> =>
  (dispatch) =>
  (status) => {
    dispatch(log(`[Velmora Mobile] Connection to ${name} failed!`));
    dispatch(getError(status));
  };

/** What the store is told of a refusal or a failed transfer. */
export const errorOf = (answer: Exclude<Answer<unknown>, { ok: true } | { reason: "session" }>) =>
  getError((answer.reason === "refused" && answer.code) || answer.detail);

const addressFields = ["addressLine", "postalCode", "city", "country", "addressInfo"] as const;

type SearchedAddress = LeadAddress & { addressInfo?: string };

/** The ids that a search is narrowed to; the empty text for no filter. */
export type LeadFilter = string | readonly string[];

/** Searches for leads around a position, within so many results, minutes and kilometres. */
export const fetchFindLeads =
  (
    serverUrl: string,
    sessionId: string,
    address: SearchedAddress,
    positions: PositionFix,
    maxResults: number,
    maxTime: number,
    maxDis: number,
    typeFilter: LeadFilter,
    kindFilter: LeadFilter,
    sectorFilter: LeadFilter,
    component?: CallingScreen | null,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const name = "findLeads";
    const { longitude, latitude } = positions.coords;
    // The address counts only when all five fields are filled; with one missing, all five go out
    // empty and the coordinates alone give the place. findLeadsAround passes {}, so its searches
    // go by position.
    const isWhole = addressFields.every((field) => address[field]);
    // Types and kinds travel as text, so the ids 3 and 7 become "3,7" and an empty array becomes
    // the empty text. Sectors travel as an array; a text there, such as the default of
    // findLeadsAround, gives undefined instead.
    const fields = {
      location: {
        address: Object.fromEntries(addressFields.map((field) => [field, isWhole ? address[field] : ""])),
        xycoordinates: { x: String(longitude), y: String(latitude) },
      },
      ...writeLimits(maxResults, maxTime, maxDis),
      typeFilter: String(typeFilter),
      kindFilter: String(kindFilter),
      sectorIds: typeof sectorFilter === "string" ? undefined : sectorFilter,
    };
    const closePopups = () => {
      closePopup(component, "loader");
      closePopup(component, "refreshLoader");
    };
    const onStatus = dispatch(reportStatus(name));
    const answer = await dispatch(
      ask<{ leads?: ReplyList<Lead> }>({ name, serverUrl, sessionId, fields, onStatus, onLost: closePopups }),
    );
    // A lost session dispatches no error here, but the screen is still told error: true below,
    // since the list was not renewed.
    if (answer.ok) dispatch(initLeadsList(listOf(answer.body.leads)));
    else if (answer.reason !== "session") dispatch(errorOf(answer));
    tell(component, { loading: false, error: !answer.ok });
    closePopups();
  };

/** Searches for leads around a position, within the limits of the settings. */
export const findLeadsAround =
  (
    position: PositionFix,
    component?: CallingScreen | null,
    types: LeadFilter = "",
    kinds: LeadFilter = "",
    sectors: LeadFilter = "",
  ): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    const { login, settings } = getState();
    const { serverUrl, sessionId } = login;
    // The limits are read from the store at each call, so a change of the settings counts from the
    // next search on.
    const { maxRes, maxTime, maxDis } = searchLimits(settings);
    return dispatch(
      fetchFindLeads(serverUrl, sessionId, {}, position, maxRes, maxTime, maxDis, types, kinds, sectors, component),
    );
  };

/**
 * The category lists may be undefined until they are downloaded; the default turns that into no
 * ids, which for types and kinds ends as the empty text.
 */
const idsOf = (categories: readonly { id: string }[] = []) => categories.map(({ id }) => id);

/** Searches for leads of every kind around the worker. */
export const findAllLeads =
  (position: PositionFix, screen?: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const { types, kinds, sectors } = getState().leads;
    dispatch(findLeadsAround(position, screen, idsOf(types), idsOf(kinds), idsOf(sectors)));
  };

/** Searches around the worker; without a position the list stays as it is. */
export const refreshLeads =
  (screen?: CallingScreen): Thunk<Promise<void>> =>
  (dispatch) =>
    behindLoader(screen, async () => {
      // Both coordinates must be numbers. A check for truth would refuse 0, which is a valid
      // longitude or latitude. Without them no search runs that would close the popup, so it is
      // closed here.
      const { lon, lat } = await findPosition();
      if (typeof lon !== "number" || typeof lat !== "number") closePopup(screen, "refreshLoader");
      else await dispatch(findLeadsAround({ coords: { longitude: lon, latitude: lat } }, screen));
    });

export const fetchRemoveLeads =
  (serverUrl: string, sessionId: string, leadId: string, component?: RemovingScreen | null): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const name = "removeLead";
    const closePopups = () => {
      closePopup(component, "loader");
      component?.remove?.confirm?.close();
    };
    tell(component, { uploadProcess: true });
    const onStatus = dispatch(reportStatus(name));
    const answer = await dispatch(
      ask<{ leads?: ReplyList<Lead> }>({ name, serverUrl, sessionId, fields: { leadId }, onStatus }),
    );
    if (answer.ok) {
      // A change of this lead that still waits in the queue must go, or it would be sent later for
      // a lead that the server has removed. Ids are compared as text, so 12 and "12" match.
      const change = getState().leads.pausedLead.find((lead) => String(lead.leadId) === String(leadId));
      if (change) dispatch(initPausedLead(change));
      // The photos are looked up before the list of the answer goes into the store. Each one is
      // also withdrawn from the photo queue, so that none is uploaded for the removed lead.
      for (const photo of getState().leads.value[leadId]?.photos ?? []) dispatch(discardLeadPhoto(leadId, photo));
      dispatch(removeLeadsList(listOf(answer.body.leads)));
      tell(component, { uploadProcess: false, errorNotif: false, successNotif: true, successType: "remove" });
    } else if (answer.reason === "session") tell(component, { uploadProcess: false });
    else {
      dispatch(errorOf(answer));
      tell(component, { uploadProcess: false, errorNotif: true, successNotif: false });
    }
    // Reached after success, refusal and lost session alike, so the popups do not stay open over
    // the result.
    closePopups();
  };

/** Downloads one of the lists that a lead's type, kind and sector are chosen from. */
const fetchCategories =
  <List extends "leadTypes" | "leadKinds" | "sectors">(
    name: string,
    list: List,
    keep: (categories: readonly LeadCategory[]) => LeadAction,
  ) =>
  (serverUrl: string, sessionId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    const answer = await dispatch(
      ask<{ [Key in List]?: ReplyList<LeadCategory> }>({ name, serverUrl, sessionId, reopens: false }),
    );
    // On failure the list in the store is left as it was. A failed transfer is only logged and no
    // error is dispatched, so these downloads can run beside a search without disturbing it.
    if (answer.ok) dispatch(keep(listOf(answer.body[list])));
    else if (answer.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
  };

/**
 * The first text names the request, the second the field of the answer that holds the list; the
 * last argument makes the action that stores it.
 */
export const fetchGetLeadTypes = fetchCategories("getLeadTypes", "leadTypes", getLeadTypes);
export const fetchGetLeadKinds = fetchCategories("getLeadKinds", "leadKinds", getLeadKinds);
export const fetchGetSectors = fetchCategories("getSectors", "sectors", getSectors);
