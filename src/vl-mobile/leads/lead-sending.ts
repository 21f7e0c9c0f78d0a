import { mergeForm, resetForm } from "form-model/form-actions";
import { type Answer, ask, isJudged } from "requests/ask";
import { type CallingScreen, closePopup, tell } from "requests/calling-screen";
import type { RequestQueue } from "requests/resend";
import { type SessionSettings, workerOf } from "requests/session";
import { getError } from "../map/map-actions";
import { log } from "../settings/settings-actions";
import type { MovingScreen } from "../site/relocation";
import { leadDocument, leadKey } from "../store/lead-records";
import type { Lead, LeadForm } from "../store/lead-types";
import type { Thunk } from "../store/state";
import {
  addLeadsList,
  errorOfflineLead,
  forgetRefusedLead,
  initPausedLead,
  refusePausedLead,
  savePausedLead,
  updateLeadsList,
} from "./lead-changes";
import { createNewLeadObject, createUpdateleadObject, formOfNewLead, type LeadChange } from "./lead-drafts";
import { errorOf } from "./lead-requests";

type Saved = Answer<{ leadId: string }>;

/** The last request of each lead that has one on its way. */
const underWay = new Map<string, Promise<Saved>>();

const changes = {
  add: { name: "addLead", line: "addLead", keep: addLeadsList },
  update: { name: "updateLead", line: "update", keep: updateLeadsList },
} as const;

type Change = keyof typeof changes;

const changeOf = ({ leadId }: Lead): Change => (leadId ? "update" : "add");

/** Sends a lead. What waits of it in the queue arrives with it. */
const send =
  ({ serverUrl, sessionId }: SessionSettings, change: Change, lead: Lead, isOnline = true): Thunk<Promise<Saved>> =>
  (dispatch, getState) => {
    const key = leadKey(lead);
    const { name, line } = changes[change];
    const worker = workerOf(getState());
    const older = underWay.get(key);
    const waiting = getState().leads.pausedLead.find((queued) => leadKey(queued) === key);

    const request = async (): Promise<Saved> => {
      // The server must get the changes of a lead in their order, and a new lead once.
      const earlier = await older;
      if (earlier?.ok && change === "add") return earlier;
      const answer = await dispatch(
        ask<{ leadId: string }>({
          name,
          serverUrl,
          sessionId,
          fields: { lead: leadDocument(lead) },
          lines: { refused: `[Velmora Mobile] [error] Connection to ${line} failed!` },
          onStatus(status) {
            dispatch(log(`[Velmora Mobile] Connection to ${line} failed!`));
            if (isOnline) dispatch(getError(status));
          },
          concernsWorker: true,
          successStatusOnly: true,
        }),
      );
      if (answer.ok && waiting) dispatch({ ...initPausedLead(waiting), worker });
      return answer;
    };

    const own = request().finally(() => {
      if (underWay.get(key) === own) underWay.delete(key);
    });
    underWay.set(key, own);
    return own;
  };

/**
 * Sends a lead for a screen. One that fails while the phone counts as offline waits for the network, and so does a new one
 * without an answer when its form was left: nobody can send it again.
 */
const save =
  (change: Change) =>
  (
    settings: { isNetworkAvailable: boolean },
    serverUrl: string,
    sessionId: string,
    lead: Lead,
    component?: MovingScreen | null,
  ): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const isOnline = settings.isNetworkAvailable;
    const worker = workerOf(getState());
    tell(component, { uploadProcess: true });
    // The phone may end the application before the answer.
    if (change === "add") dispatch(savePausedLead(lead));
    const answer = await dispatch(send({ serverUrl, sessionId }, change, lead, isOnline));
    closePopup(component, "loader");
    component?.relocate?.confirm?.close();
    const screen = workerOf(getState()) === worker ? component : undefined;
    if (answer.ok) {
      dispatch({ ...changes[change].keep(answer.body.leadId), worker });
      tell(screen, { uploadProcess: false, errorNotif: false, successNotif: true, successType: change });
      return;
    }
    const isLeft = change === "add" && component?.hasClosed === true;
    const failure = { uploadProcess: false, errorNotif: true, successNotif: false };
    if (isLeft ? !isJudged(answer) : !isOnline && answer.reason !== "session") {
      dispatch({ ...savePausedLead(lead), worker });
      dispatch({ ...errorOfflineLead(true), worker });
      tell(screen, { ...failure, errorType: "offline" });
      return;
    }
    dispatch({ ...refusePausedLead(lead), worker });
    if (answer.reason === "session") tell(screen, { uploadProcess: false, refused: lead });
    else {
      if (!isLeft) dispatch(errorOf(answer));
      tell(screen, { ...failure, refused: lead });
    }
  };

export const fetchAddLead = save("add");
export const fetchUpdateLead = save("update");

/** Begins a new lead, or goes on with one that the server has refused, and gives it. */
export const openNewLead = (): Thunk<Lead | undefined> => (dispatch, getState) => {
  const [refused] = getState().leads.refusedLead;
  dispatch(resetForm("newLeadForm"));
  if (refused) dispatch(mergeForm("newLeadForm", formOfNewLead(refused)));
  return refused;
};

/** Sends what the worker has entered as a new lead, in place of the refused one that the form showed. */
export const sendNewLead =
  (form: LeadForm, component?: CallingScreen, refused?: Lead): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    if (refused) dispatch(forgetRefusedLead(refused));
    const { login, settings } = getState();
    const { serverUrl, sessionId } = login;
    return dispatch(fetchAddLead(settings, serverUrl, sessionId, createNewLeadObject(form), component));
  };

/** Changes a lead, and goes on from a change of it that still waits for the network. */
export const changeLead =
  (lead: Lead, change: LeadChange, component?: MovingScreen): Thunk<Promise<void>> =>
  (dispatch, getState) => {
    const { login, settings, leads } = getState();
    const { serverUrl, sessionId } = login;
    const latest = leads.pausedLead.find((queued) => leadKey(queued) === leadKey(lead)) ?? lead;
    const update = createUpdateleadObject(latest, change);
    return dispatch(fetchUpdateLead(settings, serverUrl, sessionId, update, component));
  };

/** The leads that the server has not answered. */
export const waitingLeads: RequestQueue<Lead> = {
  entries: ({ leads }) => leads.pausedLead,
  isHeldBack: (lead) => underWay.has(leadKey(lead)),
  send: (lead, application) => async (dispatch, getState) => {
    const worker = workerOf(getState());
    const change = changeOf(lead);
    const answer = await dispatch(send(getState().login, change, lead));
    const screen = workerOf(getState()) === worker ? application : undefined;
    if (answer.ok) tell(screen, { errorNotif: false, successNotif: true, successType: change });
    else if (isJudged(answer)) {
      dispatch({ ...refusePausedLead(lead), worker });
      tell(screen, { errorNotif: true, errorType: null, successNotif: false });
    }
    return isJudged(answer);
  },
  offline: errorOfflineLead,
};
