import type { Path } from "form-model/path";
import { valueAt } from "form-model/path";
import type { CallingScreen } from "requests/calling-screen";
import { recordAt, recordKey } from "../../store/event-records";
import type { EventRecord, FormValues } from "../../store/event-types";
import type { DetailSetFields, SettingsState } from "../../store/settings-types";
import type { RootState, Thunk } from "../../store/state";
import { fetchUpdateEvents, formatEventToSend, savePausedEvent, updateEventData, writeReport } from "../event-actions";
import { isUnsent } from "../unsent-changes";
import type { AppointmentProps } from "./appointment-props";
import { getDetailValueForm, getValueForm } from "./report-values";

type TableFilter = (definition: DetailSetFields) => boolean;

const areFilledHere: TableFilter = ({ kind }) => kind !== "parcel";

type Entered = Pick<AppointmentProps, "event" | "recordKey" | "dataItemForm" | "eventDetailForms" | "unsentChanges"> & {
  settings: Pick<SettingsState, "detailSetFields">;
};

/** A record with what was entered into its report, of the tables into those given. */
export function withEntered(
  { event, recordKey, dataItemForm, eventDetailForms, unsentChanges, settings }: Entered,
  tableFilter = areFilledHere,
): EventRecord {
  const isChanged = (path: Path) => isUnsent({ unsentChanges }, path);
  const tables = (settings.detailSetFields ?? []).filter(tableFilter);
  const filled = getValueForm(dataItemForm, event, recordKey, isChanged);
  return getDetailValueForm(eventDetailForms, filled, recordKey, tables, isChanged);
}

function filledRecord(
  { events, eventForms, eventDetailForms, settings }: RootState,
  key: string,
  filter?: TableFilter,
) {
  const event = recordAt(events, key);
  if (!event) return undefined;
  const keyNow = recordKey(event);
  const dataItemForm = valueAt(eventForms, [keyNow]) as FormValues | undefined;
  const { unsentChanges } = events;
  return withEntered({ event, recordKey: keyNow, dataItemForm, eventDetailForms, unsentChanges, settings }, filter);
}

/** Writes what was entered into the report into its record. */
export const keepReport =
  (key: string): Thunk =>
  (dispatch, getState) => {
    const record = filledRecord(getState(), key);
    if (record) dispatch(updateEventData(record, key));
  };

const sessionOf = ({ login: { serverUrl, sessionId }, settings: { isNetworkAvailable } }: RootState) => ({
  serverUrl,
  sessionId,
  isNetworkAvailable,
});

/**
 * Sends an appointment as the store holds it now. The screen may have closed since the worker's press, so nothing is
 * taken from it.
 */
export const sendAppointment =
  (
    key: string,
    screen: CallingScreen & { props: { event: EventRecord } },
    reason?: string,
    tableFilter?: TableFilter,
  ): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    const record = filledRecord(state, key, tableFilter);
    if (!record) return;
    const document = formatEventToSend(record, { commentGiveUp: reason });
    dispatch(fetchUpdateEvents(sessionOf(state), document, screen));
  };

/** Milliseconds in which the screen shows a change before the phone is busy with sending it. */
const displayTime = 100;

/** Sends it from a screen that shows something else, so its records take here what was entered into the report. */
export const sendFromElsewhere =
  (key: string, screen: CallingScreen): Thunk =>
  (dispatch, getState) => {
    const state = getState();
    const event = filledRecord(state, key);
    if (!event) return;
    const document = formatEventToSend(event);
    dispatch(writeReport(document, event));
    dispatch(savePausedEvent(document));
    setTimeout(() => {
      const now = getState();
      // A newer document of the appointment may have taken its place.
      if (now.events.pausedEvent.includes(document)) dispatch(fetchUpdateEvents(sessionOf(now), document, screen));
    }, displayTime);
  };
