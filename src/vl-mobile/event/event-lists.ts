/*
 * Loads lists from the server into the store: the supplies and products for reports, and the
 * worker's messages. Both kinds of thunk wait for the answer of `ask`, keep the body if it is ok
 * and log the detail of a failed transfer. Messages also record their begin and a refusal, and
 * close the calling screen's loader.
 */
import { ask } from "requests/ask";
import { type CallingScreen, closePopup } from "requests/calling-screen";
import type { SessionSettings } from "requests/session";
import { log } from "../settings/settings-actions";
import { listOf, type ReplyList } from "../store/list-of";
import type { Thunk } from "../store/state";
import {
  type EventAction,
  fetchMessageBegin,
  fetchMessageFailure,
  fetchMessageSucces,
  getProducts,
  getSupplies,
} from "./event-changes";

/** Asks for a list that the reports choose from; a failure leaves the present one. */
const fetchList =
  <Field extends string, Item>(name: string, field: Field, keep: (items: readonly Item[]) => EventAction) =>
  (serverUrl: string, sessionId: string): Thunk<Promise<void>> =>
  async (dispatch) => {
    // The request name doubles as log text: "getSupplies" gives "Connection to getSupplies
    // failed!".
    const lines = { info: "[Velmora Mobile] ", refused: `[Velmora Mobile] Connection to ${name} failed!`, lost: "" };
    const answer = await dispatch(
      ask<Partial<Record<Field, ReplyList<Item>>>>({ name, serverUrl, sessionId, lines, clearsNotice: false }),
    );
    // An ok reply without the field hands on an empty list, whereas a failure dispatches nothing
    // that touches the list.
    if (answer.ok) dispatch(keep(listOf<Item>(answer.body[field]) as Item[]));
    else if (answer.reason === "transfer") dispatch(log(answer.detail));
  };

export const fetchGetSupplies = fetchList("getSupplies", "supplies", getSupplies);
export const fetchGetProducts = fetchList("getProducts", "products", getProducts);

/** Asks for the worker's messages, for the `messages` slice. */
export const fetchMessage =
  ({ serverUrl, sessionId }: SessionSettings, component?: CallingScreen | null): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Read before the wait, so the messages are stored with the co-workers known when the request
    // began.
    const { coWorkersList } = getState().settings;
    const closeLoader = () => closePopup(component, "loader");
    dispatch(fetchMessageBegin());
    const answer = await dispatch(
      ask({
        name: "retrieveMessage",
        serverUrl,
        sessionId,
        fields: { addresseeIds: [], statuses: ["SEND", "DRAFT", "READ", "ACKNOWLEDGE", "REPLY"] },
        successStatusOnly: true,
        lines: { lost: "[warn] " },
        onLost: closeLoader,
        onRepeat: () => dispatch(fetchMessageBegin()),
      }),
    );
    if (answer.ok) dispatch(fetchMessageSucces(answer.body, coWorkersList));
    else if (answer.reason === "refused") dispatch(fetchMessageFailure(answer.code));
    else if (answer.reason === "transfer") dispatch(log(`[error] ${answer.detail}`));
    // Comes after the dispatches, so the messages are in the store before the loader goes.
    closeLoader();
  };
