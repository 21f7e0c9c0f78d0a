import clsx from "clsx";
import type { MouseEvent, ReactNode } from "react";
import type { CallingScreen, PopupHandle, ReportFields } from "requests/calling-screen";
import type { PhotoRecord } from "../store/event-types";
import { ConfirmPopup } from "./confirm-popups";
import { FailureNotice, Notif, photosSentText } from "./notices";
import { usePictureAddress } from "./picture-address";
import { returnBtnParameters } from "./popup-frame";
import { SessionNotice } from "./session-notice";

/** The selected photos, by what selected them. One that arrives gets a new record, and so is selected no more. */
export type SelectedPhotos = ReadonlyMap<PhotoRecord, "tap" | "all">;

/** A tap selects a photo, or takes it out of the selection. */
export function withTapped(selected: SelectedPhotos, photo: PhotoRecord): SelectedPhotos {
  const changed = new Map(selected);
  if (!changed.delete(photo)) changed.set(photo, "tap");
  return changed;
}

interface ThumbnailProps {
  photo: PhotoRecord;
  isFramed?: boolean;
  onClick: (event: MouseEvent) => void;
  /** A mark on the picture. */
  children?: ReactNode;
}

/** A square picture that fills its place. */
export function Thumbnail({ photo, isFramed, onClick, children }: ThumbnailProps) {
  return (
    <button type="button" className={clsx("photo-thumbnail", isFramed && "framed")} onClick={onClick}>
      <img src={usePictureAddress(photo.src)} alt={photo.title ?? ""} />
      {children}
    </button>
  );
}

export function DeleteConfirmation({
  component,
  onConfirm,
}: {
  component: { confirm?: PopupHandle | null };
  onConfirm: () => void;
}) {
  return (
    <ConfirmPopup
      component={component}
      titleString="task.buttonConfirm"
      contentString="task.confirmDeletePhoto"
      buttonsArray={[
        returnBtnParameters("settings.buttonCancel", false, () => component.confirm?.close()),
        returnBtnParameters("task.buttonConfirm", true, onConfirm),
      ]}
    />
  );
}

interface SendNoticeProps {
  /** The page that the send reports to. */
  component: CallingScreen & { state: ReportFields };
  /** Stands for the number of photos where the send does not report it. */
  selectedCount: number;
  isSessionNotFound?: boolean;
  /** Runs after the notice of a success. */
  onSent: () => void;
}

/** What became of a send: at most one notice. */
export function SendNotice({ component, selectedCount, isSessionNotFound, onSent }: SendNoticeProps) {
  const { errorNotif, errorType, successNotif, photosSent = selectedCount } = component.state;
  if (errorNotif) {
    const close = () => component.setState?.({ errorNotif: false, errorType: null });
    return <FailureNotice isWaiting={errorType === "offline"} failure="error.sendPhoto" onClose={close} />;
  }
  if (successNotif) {
    const close = () => component.setState?.({ successNotif: false }, onSent);
    return <Notif type="SUCCESS" text={photosSentText(photosSent)} onClose={close} />;
  }
  return isSessionNotFound ? <SessionNotice /> : null;
}
