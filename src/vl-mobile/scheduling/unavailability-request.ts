/*
 * Turns the absence form into the object that the server receives. The period is written as text
 * first, and both the validator and the request builder use that same text, so what is checked is
 * what is sent. The location is reduced to the fields that belong to the chosen kind of place.
 */
import { formatDateValue } from "bv-react-utils/patterns";
import type { AskUnavForm, NewUnavailability } from "../store/unavailability-types";

/** The period in wire form; an end of it is empty while its day or its time is missing. */
export function unavailabilityWindow(form: AskUnavForm) {
  const { allDay, unavStartDate, unavStartTime, unavEndDate, unavEndTime } = form;
  // The third argument is the clock text for whole days, which differs between the two ends so
  // that the last day is covered to its final second.
  const moment = (date: unknown, time: unknown, wholeDay: string) => {
    const day = formatDateValue(date, "%yyyy-%MM-%dd");
    // Whole days do not need a time, so the day alone completes the moment. Otherwise the seconds
    // are fixed at 00, whatever the picker holds.
    const clock = allDay ? wholeDay : formatDateValue(time, "%HH:%mm:00");
    return day && clock && `${day}T${clock}`;
  };
  return {
    start: moment(unavStartDate, unavStartTime, "00:00:00"),
    end: moment(unavEndDate, unavEndTime, "23:59:59"),
  };
}

/** An absence may not end before it begins. */
export function timeMatch(form: AskUnavForm): boolean {
  const { start, end } = unavailabilityWindow(form);
  // Text comparison gives the order in time, because the parts have a fixed width and run from
  // year to second. "2025-03-03T14:00:00" is greater than "2025-03-03T10:00:00", so that period
  // fails. A missing end passes, which lets a half-filled form stand without an error.
  return !start || !end || start <= end;
}

/**
 * Returned as it is when no place is chosen and spread into the other results, so it must not be
 * modified.
 */
const nowhere = { address: "", postCode: "", city: "", lat: "", lon: "" };

function getUnavLocation(form: AskUnavForm): NewUnavailability["location"] {
  if (form.unavPlace === "toChoose") return nowhere;
  if (form.unavPlace === "myPosition") return { ...nowhere, lat: form.unavPlaceLat, lon: form.unavPlaceLon };
  // Reached for the default address as well as for a typed one. In both cases the address is taken
  // from the form fields, without coordinates.
  return { ...nowhere, address: form.unavPlaceAddr, postCode: form.unavPlacePC, city: form.unavPlaceCity };
}

/**
 * Does not check the form: a missing day or time goes into the result as an empty end, and a type
 * still at "toChoose" is copied. The caller has to test these beforehand.
 */
export const createNewUnavObject = (
  form: AskUnavForm,
  unavailabilityStatus: NewUnavailability["unavailabilityStatus"],
): NewUnavailability => ({
  id: "",
  ...unavailabilityWindow(form),
  slots: [],
  type: "UNAVAILABILITY",
  description: form.unavNote,
  unavailabilityTypeId: form.unavType,
  unavailabilityStatus,
  location: getUnavLocation(form),
  timeOfDayIntervals: [],
});
