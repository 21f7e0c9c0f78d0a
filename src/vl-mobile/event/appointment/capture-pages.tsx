/*
 * Joins the shared photo and signature components to the event store. The record and its settings
 * come in through the tab props, what the worker adds or deletes goes out as dispatched actions,
 * and the screen itself is handed on as comp.
 */
import { PhotoManagement } from "../../components/photo-component";
import { SignatureManagement } from "../../components/signature-component";
import { listOf } from "../../store/list-of";
import {
  addPhoto,
  addSignature,
  addWorkerSignature,
  deleteSignature,
  deleteWorkerSignature,
  discardPhoto,
  fetchSendPhotos,
} from "../event-actions";
import type { TabProps } from "./appointment-props";

export function PhotoPage({ dispatch, event, recordKey, settings, screen }: TabProps) {
  const { serverUrl, sessionId = "" } = settings;
  // The component works with the record key, while the upload names the appointment by event.id.
  return (
    <PhotoManagement
      id={recordKey}
      photosTaken={event.photos}
      addFunction={(key, photo) => dispatch(addPhoto(key, photo))}
      deleteFunction={(key, photo) => dispatch(discardPhoto(key, photo))}
      uploadFunction={(photos, page) => dispatch(fetchSendPhotos({ serverUrl, sessionId }, event.id, photos, page))}
      comp={screen}
    />
  );
}

/** For the client's signature, or the worker's. */
export function SignaturePage({ dispatch, event, recordKey, settings, screen, state }: TabProps) {
  // Any other identifier, also a missing one, means the client's signature.
  const isWorker = state.signIdentifier === "sign-worker";
  // Without canSignMissionsByWorker a client's signature gets no name, and the title falls back to
  // the general label.
  const isNamed = isWorker || settings.canSignMissionsByWorker;
  const [add, remove] = isWorker
    ? ([addWorkerSignature, deleteWorkerSignature] as const)
    : ([addSignature, deleteSignature] as const);
  const name = isWorker ? "WorkerSignature" : "ClientSignature";
  // Of the other attachments only the first is read for the worker's signature.
  return (
    <SignatureManagement
      signId={recordKey}
      identifier={state.signIdentifier}
      signatureName={isNamed ? name : undefined}
      signReadOnly={(isWorker ? listOf(event.otherAttachments)[0] : event.attachment)?.signature}
      title={isNamed ? `task.label${name}` : "task.labelSignature"}
      addSign={(key, signature, fileName) => dispatch(add(key, signature, fileName))}
      deleteSign={(key) => dispatch(remove(key))}
      comp={screen}
    />
  );
}
