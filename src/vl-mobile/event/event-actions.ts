/** Everything that screens do with the planning. */
export { requestHeader } from "requests/post";
export { b64toBlob } from "requests/upload";
export { addDays, convertDay, defineDaysInterval } from "../store/event-dates";
export * from "./event-changes";
export { formatEventToSend } from "./event-document";
export { fetchGetProducts, fetchGetSupplies, fetchMessage } from "./event-lists";
export { defineUploadedPhotos, discardPhoto, eventPhotos, fetchSendPhotos, uploadPhotos } from "./event-photos";
export {
  eventDocuments,
  fetchEventHandling,
  fetchUpdateEvents,
  updateData,
  updateEvent,
  writeReport,
} from "./event-update";
export { fetchGetEvents } from "./planning-download";
