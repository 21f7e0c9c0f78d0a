import type { DateValue } from "../settings/settings-types";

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

export const initialAskUnavFormState: AskUnavForm = {
  allDay: false,
  unavEndDate: null,
  unavEndTime: null,
  unavStartDate: null,
  unavStartTime: null,
  unavNote: "",
  unavPlace: "toChoose",
  unavPlaceAddr: "",
  unavPlaceCity: "",
  unavPlacePC: "",
  unavPlaceLon: "",
  unavPlaceLat: "",
  unavType: "toChoose",
};
