import { readPicture } from "vl-mobile/storage/pictures";
import type { QueuedPhoto } from "vl-mobile/store/event-types";
import type { AnyAction, RootState, Thunk } from "vl-mobile/store/state";
import { type CallingScreen, type ReportFields, tell, tellLater } from "./calling-screen";
import { inNameOf, log, reopenSession, type SessionSettings, sessionFound, workerOf } from "./session";
import { b64toBlob, isSent, type UploadOutcome, upload } from "./upload";

/** What differs between the photos of appointments, sites, leads, parcels and workers. */
export interface PhotoKind {
  entity: NonNullable<ReportFields["successEntity"]>;
  queue(state: RootState): readonly QueuedPhoto[];
  save(photo: QueuedPhoto): AnyAction;
  /** Takes this photo, and no other, out of the queue. */
  remove(photo: QueuedPhoto): AnyAction;
  /** Marks whether photos wait for the network; `status` is what the server answered, 0 without a network. */
  offline(isWaiting: boolean, status?: number): AnyAction;
  /** What else follows when a photo has arrived. */
  arrived?(photo: QueuedPhoto): Thunk | AnyAction;
  /** What follows when a photo has arrived or there was no network, and its worker still uses the phone. */
  ended?(photo: QueuedPhoto, hasArrived: boolean): Thunk;
  /** "Appointments/": the id of what the photo belongs to follows. */
  part: string;
  /** What follows the id. */
  folder?: string;
  fields?(id: string): Readonly<Record<string, string>>;
  overwrites?: boolean;
  /** Nothing but the worker sends it again, so no notice may promise that it waits. */
  isSentOnce?: boolean;
  /** Where it differs from the usual one. */
  fileName?(id: string, index: number): string;
  /** What the log tells of each photo, where it differs from the usual lines. */
  sentLine?: string;
  failedLine?: string;
  /** Written to the log before a photo is sent again with a new session. */
  againLine: string;
}

/** Milliseconds between the starts of two uploads. */
const pace = 500;

/** The statuses of a photo that will never be taken, however often it is sent. */
const refusals: readonly number[] = [400, 413, 415];

/**
 * Uploads on the way, and those that the server has answered for good, by the queue's own entry: a second run over the
 * same queue takes their outcomes.
 */
const uploads = new WeakMap<QueuedPhoto, Promise<UploadOutcome>>();

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/**
 * Sends the photos that wait in a queue now, one started every half second. The calling screen hears of the first
 * failure at once, and of a success only when every photo of this run has arrived.
 */
export const uploadQueue =
  (kind: PhotoKind, settings: SessionSettings, screen?: CallingScreen | null): Thunk<Promise<void>> =>
  async (dispatch, getState) => {
    const photos = kind.queue(getState());
    if (!photos.length) return;
    const worker = workerOf(getState());
    let { sessionId } = settings;
    let reopened: Promise<string | undefined> | undefined;
    let failed = false;
    let photosSent = 0;

    const isHere = () => workerOf(getState()) === worker;
    const fail = (fields: ReportFields, report = tell) => {
      if (!failed && isHere()) report(screen, { sendingPhoto: false, ...fields });
      failed = true;
    };

    const send = async (photo: QueuedPhoto, index: number): Promise<UploadOutcome> => {
      const data = await readPicture(photo.path);
      if (data === undefined) return { status: 0, text: " the picture can't be read now" };
      if (data === null) return { status: refusals[0], text: " the picture is gone" };
      const part = {
        name: `${kind.part}${photo.id}${kind.folder ?? ""}`,
        fileName: kind.fileName?.(photo.id, index) ?? `photo_for_${photo.id}_${index}.jpeg`,
        content: b64toBlob(data),
        fields: kind.fields?.(photo.id),
        overwrites: kind.overwrites,
      };
      const attempt = async (again = false) => {
        if (again) dispatch(log(kind.againLine));
        dispatch(log(`upload image form:${part.name} ${part.fileName} ${part.content.size}`));
        dispatch(log(`upload image request:POST ${settings.serverUrl}`));
        const outcome = await upload(settings.serverUrl, sessionId, part);
        if (isSent(outcome)) return outcome;
        dispatch(log(` [warn] error${outcome.text}`));
        if (outcome.status === 401 && !again) dispatch(log(" [warn] Sending photo status:401"));
        dispatch(log(kind.failedLine ?? " [error] [Velmora Mobile] Sending Failed."));
        return outcome;
      };
      const usedId = sessionId;
      const outcome = await attempt();
      if (outcome.status !== 401) return outcome;
      // Several photos may find the session lost; this run opens it once for all of them.
      if (usedId === sessionId) reopened ??= dispatch(reopenSession(worker));
      const opened = await reopened;
      if (!opened) return outcome;
      sessionId = opened;
      return attempt(true);
    };

    const settle = (photo: QueuedPhoto, { status, text }: UploadOutcome) => {
      const hasArrived = isSent({ status, text });
      if (hasArrived || refusals.includes(status)) dispatch({ ...kind.remove(photo), worker });
      else {
        uploads.delete(photo);
        dispatch({ ...kind.offline(true, status), worker });
      }
      if ((hasArrived || status === 0) && kind.ended && isHere()) dispatch(kind.ended(photo, hasArrived));
      if (!hasArrived) return;
      dispatch(log(`success${text}`));
      dispatch(log(kind.sentLine ?? "[Velmora Mobile] [info] Photos send successfully"));
      if (kind.arrived) dispatch(inNameOf(worker, kind.arrived(photo)));
      dispatch(sessionFound());
    };

    const handle = async (photo: QueuedPhoto, index: number) => {
      let outcome = uploads.get(photo);
      if (!outcome) {
        // The worker has deleted it since this run began, or another one uses the phone.
        if (!kind.queue(getState()).includes(photo)) return;
        outcome = send(photo, index);
        uploads.set(photo, outcome);
        outcome.then((ended) => settle(photo, ended));
      }
      const { status, text } = await outcome;
      if (isSent({ status, text })) {
        photosSent++;
        return;
      }
      if (status === 401 && !(await reopened)) {
        fail({}, tellLater);
        return;
      }
      if (status !== 0) dispatch(sessionFound());
      const isRefused = refusals.includes(status);
      const whyItWaits = status === 0 ? "offline" : "fail";
      if (screen?.isBackground && !isRefused) failed = true;
      else fail({ errorNotif: true, errorType: isRefused || kind.isSentOnce ? null : whyItWaits, successNotif: false });
    };

    const outcomes: Promise<void>[] = [];
    for (const [index, photo] of photos.entries()) {
      await wait(pace);
      outcomes.push(handle(photo, index));
    }
    await Promise.all(outcomes);
    if (!failed && photosSent && isHere())
      tell(screen, {
        sendingPhoto: false,
        errorNotif: false,
        errorType: null,
        successNotif: true,
        successType: "PHOTO",
        successEntity: kind.entity,
        photosSent,
      });
  };

/** Queues photos of one entity and sends all that waits. */
export function sendPhotos(
  kind: PhotoKind,
  settings: SessionSettings,
  id: string,
  photos: readonly { src: string }[],
  screen?: CallingScreen | null,
): Thunk {
  tell(screen, { sendingPhoto: true });
  return (dispatch, getState) => {
    const waiting = kind.queue(getState());
    // After a failure the worker sends the same photos again, and some of them still wait.
    for (const { src: path } of photos) {
      const isWaiting = waiting.some((photo) => photo.id === id && photo.path === path);
      if (!isWaiting) dispatch(kind.save({ id, path }));
    }
    dispatch(uploadQueue(kind, settings, screen));
  };
}

/** Takes a photo that the worker deletes out of the queue; one that is on its way leaves it however that ends. */
export const withdrawPhoto =
  (kind: PhotoKind, id: string, path: string): Thunk =>
  (dispatch, getState) => {
    const meant = kind.queue(getState()).filter((photo) => photo.id === id && photo.path === path);
    const waiting = meant.find((photo) => !uploads.has(photo)) ?? meant[0];
    if (!waiting) return;
    const worker = workerOf(getState());
    const remove = () => dispatch({ ...kind.remove(waiting), worker });
    const upload = uploads.get(waiting);
    if (upload) upload.then(remove);
    else remove();
  };
