import { ask } from "requests/ask";
import { type CallingScreen, closePopup, tell } from "requests/calling-screen";
import { getError } from "../map/map-actions";
import { log } from "../settings/settings-actions";
import type { Lead } from "../store/lead-types";
import { listOf } from "../store/list-of";
import type { Thunk } from "../store/state";

export type LeadAction = { type: "LEADS_INIT"; params: readonly Lead[] };

export const initLeadsList = (leads: readonly Lead[]): LeadAction => ({ type: "LEADS_INIT", params: leads });

const addressFields = ["addressLine", "postalCode", "city", "country", "addressInfo"] as const;

type SearchedAddress = Partial<Record<(typeof addressFields)[number], string>>;

/** The ids of one kind of filter; the empty text for no filter. */
type Filter = string | readonly string[];

/** Searches for leads around a position, within so many results, minutes and kilometres. */
export const fetchFindLeads =
  (
    serverUrl: string,
    sessionId: string,
    address: SearchedAddress,
    positions: { coords: { longitude: number; latitude: number } },
    maxResults: number,
    maxTime: number,
    maxDis: number,
    typeFilter: Filter,
    kindFilter: Filter,
    sectorFilter: Filter,
    component?: CallingScreen,
  ): Thunk<Promise<void>> =>
  async (dispatch) => {
    const name = "findLeads";
    const { longitude, latitude } = positions.coords;
    const isWhole = addressFields.every((field) => address[field]);
    const fields = {
      location: {
        address: Object.fromEntries(addressFields.map((field) => [field, isWhole ? address[field] : ""])),
        xycoordinates: { x: String(longitude), y: String(latitude) },
      },
      maxResults: String(maxResults),
      maxTravelTimeMinutes: String(maxTime),
      maxTravelDistanceKilometer: String(maxDis),
      typeFilter: String(typeFilter),
      kindFilter: String(kindFilter),
      sectorIds: typeof sectorFilter === "string" ? undefined : sectorFilter,
    };
    const closePopups = () => {
      closePopup(component, "loader");
      closePopup(component, "refreshLoader");
    };
    const onStatus = (status: number) => {
      dispatch(log(`[Velmora Mobile] Connection to ${name} failed!`));
      dispatch(getError(status));
    };
    const answer = await dispatch(
      ask<{ leads?: Lead[] }>({ name, serverUrl, sessionId, fields, onStatus, onLost: closePopups }),
    );
    if (answer.ok) dispatch(initLeadsList(listOf(answer.body.leads)));
    else if (answer.reason !== "session")
      dispatch(getError(answer.reason === "refused" ? (answer.code ?? answer.detail) : answer.detail));
    if (answer.ok || answer.reason !== "session") tell(component, { loading: false, error: !answer.ok });
    closePopups();
  };
