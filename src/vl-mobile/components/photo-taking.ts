/*
 * Takes a picture with the phone's camera or from its gallery and adds it to an entity's photos.
 * `takePhoto` checks for a camera and for room, `getPicture` asks the phone for the picture, and
 * `getDimension` decodes it to learn its size and hands the record to `addFunction`. They report
 * through the component passed in, whose `isTakingPhoto` is true from the request until the
 * picture is added or has failed.
 */
import { phoneBridge } from "phone/phone";
import type { Context } from "react";
import { ReactReduxContext } from "react-redux";
import type { PopupHandle } from "requests/calling-screen";
import { log } from "requests/session";
import type { PhotoRecord } from "../store/event-types";
import type { Dispatch } from "../store/state";
import { mobileOnly } from "./mobile-only-alert";

/** The greatest number of photos of one entity. */
export const photoLimit = 25;

type PhotoSource = "camera" | "gallery";

/** The store around a capture page, whose owner need not have a `dispatch` of its own. */
export const StoreContext = ReactReduxContext as unknown as Context<{ store: { dispatch: Dispatch } } | null>;

export interface TakingState {
  isTakingPhoto: boolean;
  alertHeader?: string;
  alertText?: string | readonly string[];
}

/** What takes photos: a page, or a block of one. */
interface PhotoTaker {
  readonly props: {
    id: string;
    photoTitle?: string;
    addFunction(id: string, photo: PhotoRecord): void;
  };
  readonly context?: { store: { dispatch: Dispatch } } | null;
  /**
   * The second form lets an alert be set without touching `isTakingPhoto`.
   */
  setState(state: TakingState | Omit<TakingState, "isTakingPhoto">, callback?: () => void): void;
  popup?: PopupHandle | null;
}

type Tap = { preventDefault(): void };

export function takePhoto(
  event: Tap | undefined,
  source: PhotoSource,
  photos: readonly PhotoRecord[],
  component: PhotoTaker,
): void {
  event?.preventDefault();
  const hasCamera = Boolean(phoneBridge()?.camera);
  // With 24 photos one more is taken, with 25 the alert comes instead. A missing camera is
  // reported first, whatever the number.
  if (hasCamera && photos.length < photoLimit) {
    getPicture(event, source, component);
    return;
  }
  const alert = hasCamera
    ? { alertHeader: "appli.alert", alertText: "error.photoLimitExceed" }
    : { alertHeader: mobileOnly.title, alertText: mobileOnly.text };
  // Opened in the callback, so that the texts are in the state before the popup shows.
  component.setState(alert, () => component.popup?.open());
}

export async function getPicture(event: Tap | undefined, source: PhotoSource, component: PhotoTaker): Promise<void> {
  event?.preventDefault();
  component.setState({ isTakingPhoto: true });
  try {
    const picture = await phoneBridge()?.camera?.getPicture({
      source,
      quality: 100,
      targetWidth: 1920,
      targetHeight: 1080,
      correctOrientation: true,
      saveToPhotoAlbum: false,
      cameraDirection: "back",
      allowEdit: false,
    });
    // Awaited inside the `try`, so that a picture that can't be decoded also ends in the `catch`,
    // which resets the flag.
    await getDimension(picture ?? "", component);
  } catch (error) {
    const line = `Unable to obtain picture: ${error}`;
    console.debug(line);
    // Without a store around the component, the failure goes to the console only.
    component.context?.store.dispatch(log(` [debug] ${line}`));
    component.setState({ isTakingPhoto: false });
  }
}

/** Adds the camera's picture, with its size, to the photos; fails when it cannot be decoded. */
export async function getDimension(picture: string, component: PhotoTaker): Promise<void> {
  // Read before the wait, so the photo goes to this entity even if the props change during
  // decoding.
  const { id, photoTitle, addFunction } = component.props;
  const image = new Image();
  await new Promise((resolve, reject) => {
    image.onload = resolve;
    image.onerror = () => reject("the picture cannot be decoded");
    image.src = `data:image/jpeg;base64,${picture}`;
  });
  // The natural size is known only after loading. An empty title also falls back to the `id`.
  addFunction(id, { src: image.src, w: image.naturalWidth, h: image.naturalHeight, title: photoTitle || id });
  component.setState({ isTakingPhoto: false });
}
