/*
 * Gives the blank absence form: no days or times, and "toChoose" for type and place, which stands
 * for a choice not yet made.
 */
import type { AskUnavForm } from "../store/unavailability-types";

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
