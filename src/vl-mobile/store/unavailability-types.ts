import type { EventLocation } from "./event-types";
import type { DateValue } from "./settings-types";

export interface UnavailabilityType {
  id: string | number;
  name: string;
  defaultLocation?: Pick<EventLocation, "address" | "postCode" | "city">;
}

export interface UnavailabilitiesState {
  /** In the server's order. */
  types: readonly UnavailabilityType[];
}

/** What the worker enters to ask for one. */
export interface AskUnavForm {
  allDay: boolean;
  unavEndDate: DateValue | null;
  unavEndTime: DateValue | null;
  unavStartDate: DateValue | null;
  unavStartTime: DateValue | null;
  unavNote: string;
  unavPlace: "toChoose" | "defaultAddress" | "anAddress" | "myPosition";
  unavPlaceAddr: string;
  unavPlaceCity: string;
  unavPlacePC: string;
  /** Degrees: numbers from the phone's position, texts when typed. */
  unavPlaceLon: number | string;
  unavPlaceLat: number | string;
  /** The id of an unavailability type, or "toChoose". */
  unavType: string;
}

/** An absence on its way to the server, which gives it an id. */
export interface NewUnavailability {
  id: "";
  /** Local date-times in wire form. */
  start: string;
  end: string;
  slots: [];
  type: "UNAVAILABILITY";
  description: string;
  unavailabilityTypeId: string;
  unavailabilityStatus: "validated" | "requested";
  location: Record<"address" | "postCode" | "city", string> & Record<"lat" | "lon", number | string>;
  timeOfDayIntervals: [];
}
