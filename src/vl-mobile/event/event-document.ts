import { formatToJSONLocalDate } from "../store/event-dates";
import type { Achievement, Attachment, EventRecord, SignatureAttachment } from "../store/event-types";
import { listOf } from "../store/list-of";
import { inStoreForm, withTimesReached } from "./record-times";

/** Which appointment a document tells of. */
export const documentId = (document: string): string => (JSON.parse(document) as EventRecord).id;

/** Whether a document tells of a visit: that of a slot that was only accepted, or is given up, does not. */
export const tellsOfVisit = ({ status }: EventRecord): boolean => status === "STARTED" || status === "FINISHED";

/** The last document of each finished visit that an appointment had before its newest document. */
export function earlierVisits(waiting: readonly string[], newest: EventRecord): string[] {
  const { startAchievedDate, endAchievedDate } = newest.achievement ?? {};
  const visits = new Map<string | undefined, string>();
  for (const document of waiting) {
    const { id, status, achievement }: EventRecord = JSON.parse(document);
    const start = achievement?.startAchievedDate;
    // The worker may have corrected one of the times.
    const isSame =
      tellsOfVisit(newest) && (start === startAchievedDate || achievement?.endAchievedDate === endAchievedDate);
    if (id !== newest.id || status !== "FINISHED" || isSame) continue;
    // In the order of the last ones.
    visits.delete(start);
    visits.set(start, document);
  }
  return [...visits.values()];
}

/** The content of a data URL, without what comes before its comma. */
const drawingOf = ({ signature }: SignatureAttachment) => signature?.match(/,(.*)/s)?.[1];

function sentAchievement(achievement: Achievement, reason?: string): Achievement {
  const { startAchievedDate, endAchievedDate, startPosition, endPosition } = achievement;
  const comment = reason || achievement.comment;
  // An end without a start is possible: the worker may have corrected the times.
  const start = formatToJSONLocalDate(startAchievedDate) || undefined;
  if (endAchievedDate)
    return {
      startAchievedDate: start,
      endAchievedDate: formatToJSONLocalDate(endAchievedDate),
      comment,
      startPosition,
      endPosition,
    };
  // The comment of a visit under way leaves with its end; a reason does not wait.
  if (startAchievedDate) return { startAchievedDate: start, comment: reason || undefined, startPosition };
  return comment ? { comment } : achievement;
}

function sentAttachment(attachment: Attachment = {}): Attachment {
  if (!attachment.signature) return attachment;
  const { downloadURL, fileExtension, fileName } = attachment;
  return { downloadURL, signature: drawingOf(attachment), fileExtension, fileName };
}

/**
 * The appointment document: the text of an appointment's present state, as the server takes it. A refusal or an
 * abandonment brings its reason in the screen's state.
 */
export function formatEventToSend(event: EventRecord, { commentGiveUp }: { commentGiveUp?: string } = {}): string {
  const { id, slots, status, timeOfDayIntervals, noSignatory, priority, data, otherAttachments } = event;
  const [drawn] = listOf(otherAttachments);
  const { reason, ...achievement } = event.achievement ?? {};
  // The office may have planned the appointment again since.
  const isGivenUp = status === "REFUSED" || status === "CANCELLED";
  return JSON.stringify({
    id,
    slots,
    status,
    timeOfDayIntervals,
    achievement: sentAchievement(achievement, commentGiveUp || (isGivenUp ? reason : undefined)),
    attachment: sentAttachment(event.attachment),
    noSignatory,
    priority,
    data,
    otherAttachments: drawn && [
      { signature: drawingOf(drawn), fileExtension: drawn.fileExtension, fileName: drawn.fileName },
    ],
  });
}

const drawnAgain = ({ signature, ...file }: SignatureAttachment): SignatureAttachment => ({
  ...file,
  ...(signature && { signature: `data:image/svg+xml;base64,${signature}` }),
});

/** The record as the worker left it, where only the document of his last change tells of that. */
export function withDocument(record: EventRecord, document: string): EventRecord {
  const { slots, attachment, otherAttachments, ...told } = JSON.parse(document) as EventRecord;
  const drawings = listOf(otherAttachments).map(drawnAgain);
  return { ...record, ...told, attachment: drawnAgain(attachment ?? {}), otherAttachments: drawings };
}

/** The record with the status that a document tells, and with the start and the end that this status has reached. */
export function withStatusOf(record: EventRecord, document: string, colorStatus?: string): EventRecord {
  const told: EventRecord = JSON.parse(document);
  const { status, noSignatory } = told;
  return inStoreForm(withTimesReached({ ...record, status, colorStatus, noSignatory }, told));
}
