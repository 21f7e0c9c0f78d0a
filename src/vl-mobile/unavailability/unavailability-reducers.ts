import { tableReducer } from "../application/reducer-table";
import type { EventLocation } from "../event/event-types";
import type { UnavailabilityAction } from "./unavailability-actions";

export interface UnavailabilityType {
  id: string | number;
  name: string;
  defaultLocation?: Pick<EventLocation, "address" | "postCode" | "city">;
}

export interface UnavailabilitiesState {
  /** In the server's order. */
  types: readonly UnavailabilityType[];
}

export const initUnavTypes = (unavailabilities: UnavailabilitiesState, types: readonly UnavailabilityType[]) => ({
  ...unavailabilities,
  types,
});

const unavailabilitiesReducer = tableReducer<UnavailabilitiesState, UnavailabilityAction>(
  { types: [] },
  { GET_UNAV_TYPES: initUnavTypes },
);

export default unavailabilitiesReducer;
