import type { Path } from "form-model/path";
import { valueAt } from "form-model/path";
import type { CallingScreen } from "requests/calling-screen";
import type { RootState, Thunk } from "../../application/state";
import { fetchUpdateEvents, formatEventToSend, updateEventData } from "../event-actions";
import { recordAt } from "../event-records";
import type { EventRecord, FormValues } from "../event-types";
import { isUnsent } from "../unsent-changes";
import { getDetailValueForm, getValueForm } from "./report-values";

/** A record with everything that was entered into its report. */
function filledRecord({ events, eventForms, eventDetailForms, settings }: RootState, key: string) {
  const record = recordAt(events, key);
  if (!record) return undefined;
  const isChanged = (path: Path) => isUnsent(events, path);
  const tables = (settings.detailSetFields ?? []).filter(({ kind }) => kind !== "parcel");
  const values = valueAt(eventForms, [key]) as FormValues | undefined;
  return getDetailValueForm(eventDetailForms, getValueForm(values, record, key, isChanged), key, tables, isChanged);
}

/** Writes what was entered into the report into its record. */
export const keepReport =
  (key: string): Thunk =>
  (dispatch, getState) => {
    const record = filledRecord(getState(), key);
    if (record) dispatch(updateEventData(record, key));
  };

/**
 * Sends an appointment as the store holds it now. The screen may have closed since the worker's press, so nothing is
 * taken from it.
 */
export const sendAppointment =
  (key: string, screen: CallingScreen & { props: { event: EventRecord } }, reason?: string): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    const record = filledRecord(state, key);
    if (!record) return;
    const { serverUrl, sessionId } = state.login;
    const { isNetworkAvailable } = state.settings;
    const document = formatEventToSend(record, { commentGiveUp: reason });
    dispatch(fetchUpdateEvents({ serverUrl, sessionId, isNetworkAvailable }, document, screen));
  };
