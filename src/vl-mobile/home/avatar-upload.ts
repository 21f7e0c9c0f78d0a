/*
 * Sends the worker's picture through the photo queue. `avatarPhoto` tells `sendPhotos` where
 * paused pictures wait in the home state, which actions store and remove them, and which fields
 * and file name go to the server. An arrival marks the picture as uploaded and raises the flag
 * that the home screen reads when it next mounts.
 */
import type { CallingScreen } from "requests/calling-screen";
import { type PhotoKind, sendPhotos } from "requests/photo-queue";
import type { SessionSettings } from "requests/session";
import type { PhotoRecord } from "../store/event-types";
import type { Thunk } from "../store/state";
import {
  canSendAvatarPhoto,
  errorOfflineAvatarPhoto,
  initPausedAvatarPhoto,
  savePausedAvatarPhoto,
  setUploadedAvatarPhoto,
} from "./home-changes";

interface AvatarSettings extends SessionSettings {
  /** Of the present picture; empty when the worker has none. */
  avatarURL?: string;
  userName?: string;
}

/** The present picture keeps its name, so that the new one takes its place. */
function avatarFileName({ avatarURL, userName = "" }: AvatarSettings): string {
  // The first word of the name is dropped and the next two are kept, so "A B C D" gives "B C.jpg".
  if (!avatarURL) return `${userName.split(" ").slice(1, 3).join(" ")}.jpg`;
  const name = avatarURL.slice(avatarURL.lastIndexOf("/") + 1);
  try {
    return decodeURI(name);
  } catch {
    // A stray percent sign makes `decodeURI` throw; the name then stays as the URL has it.
    return name;
  }
}

const avatarPhoto = (settings: AvatarSettings): PhotoKind => ({
  entity: "avatar",
  queue: ({ home }) => home.pausedAvatarPhoto.map(({ photo }) => photo),
  save: savePausedAvatarPhoto,
  remove: initPausedAvatarPhoto,
  offline: errorOfflineAvatarPhoto,
  arrived:
    ({ path }) =>
    (dispatch) => {
      dispatch(setUploadedAvatarPhoto(path));
      dispatch(canSendAvatarPhoto(true));
    },
  part: "HumanResources/",
  folder: "/Avatars/",
  fields: (workerId) => ({ entityType: "HumanResources", entityExtref: workerId, documentType: "Avatars" }),
  overwrites: Boolean(settings.avatarURL),
  isSentOnce: true,
  fileName: () => avatarFileName(settings),
  againLine: "Try uploading avatar photo after session not found",
});

/** Sends the first of the photos as the worker's picture. */
export function fetchSendAvatarPhotos(
  settings: AvatarSettings,
  id: string,
  [photo]: readonly Pick<PhotoRecord, "src">[],
  component?: CallingScreen | null,
): Thunk {
  return (dispatch) => {
    // Lowered before the sending, since an arrival raises it again.
    dispatch(canSendAvatarPhoto(false));
    dispatch(sendPhotos(avatarPhoto(settings), settings, id, [photo], component));
  };
}
