/*
 * Asks the server for the unavailability types and hands the answer to the store. The thunk
 * dispatches the request, waits for it, then dispatches either the types as an action for the
 * reducer or, when the transfer itself failed, a log line.
 */
import { ask } from "requests/ask";
import { log } from "../settings/settings-actions";
import { listOf, type ReplyList } from "../store/list-of";
import type { Thunk } from "../store/state";
import type { UnavailabilityType } from "../store/unavailability-types";

export type UnavailabilityAction = { type: "GET_UNAV_TYPES"; params: readonly UnavailabilityType[] };

export const getUnavTypes = (params: readonly UnavailabilityType[]): UnavailabilityAction => ({
  type: "GET_UNAV_TYPES",
  params,
});

/** Downloads the kinds of unavailability that the worker may choose from. */
export const fetchGetUnavailabilityTypes =
  (serverUrl: string, sessionId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    const answer = await dispatch(
      ask<{ unavailabilityTypes?: ReplyList<UnavailabilityType> }>({
        name: "getUnavailabilityTypes",
        serverUrl,
        sessionId,
        fields: { perimeter: "area" },
        reopens: false,
      }),
    );
    // A success without a list still dispatches and leaves the stored types empty; a failed
    // request keeps the previous ones.
    if (answer.ok) dispatch(getUnavTypes(listOf(answer.body.unavailabilityTypes)));
    else if (answer.reason === "transfer") dispatch(log(` [error] ${answer.detail}`));
  };
