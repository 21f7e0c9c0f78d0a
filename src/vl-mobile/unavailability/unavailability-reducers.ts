/*
 * Keeps the unavailability types in the store: the list starts empty, and GET_UNAV_TYPES replaces
 * it as a whole while the other fields of the state stay.
 */
import { tableReducer } from "../store/reducer-table";
import type { UnavailabilitiesState, UnavailabilityType } from "../store/unavailability-types";
import type { UnavailabilityAction } from "./unavailability-actions";

export const initUnavTypes = (unavailabilities: UnavailabilitiesState, types: readonly UnavailabilityType[]) => ({
  ...unavailabilities,
  types,
});

const unavailabilitiesReducer = tableReducer<UnavailabilitiesState, UnavailabilityAction>(
  { types: [] },
  { GET_UNAV_TYPES: initUnavTypes },
);

export default unavailabilitiesReducer;
