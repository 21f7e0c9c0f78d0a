import SVGIcon, { pathsToSVGString } from "bv-components/svg-icon";
import clsx from "clsx";
import { account_circle } from "icons/bv-base";
import { isOnline, onNetworkChange } from "phone/phone";
import type { ComponentProps, SyntheticEvent } from "react";
import type { PhotoRecord } from "../store/event-types";
import type { LoginState } from "../store/login-types";
import { isSameId } from "../store/same-id";
import { privateModeColor } from "./main-color";

const defaultPicture = `data:image/svg+xml,${encodeURIComponent(pathsToSVGString(account_circle, { style: "fill:#808080" }))}`;

/** The server names a picture by a whole address, or by a path on itself. */
export function pictureAddress(serverUrl: string | undefined, picture: string | undefined): string {
  if (!picture || !serverUrl || picture.includes("http")) return picture ?? "";
  return `${serverUrl.split("/").slice(0, 3).join("/")}/${picture.replace(/^\/+/, "")}`;
}

/**
 * The worker's own picture. The one that the phone has just sent is shown from the phone: the browser may still hold the
 * former one, which had the same address.
 */
export function ownPicture(
  { serverUrl, avatarURL, workerId }: Pick<LoginState, "serverUrl" | "avatarURL" | "workerId">,
  photo?: PhotoRecord,
): string | undefined {
  if (photo?.uploaded && isSameId(photo.title, workerId)) return photo.src;
  return pictureAddress(serverUrl, avatarURL) || photo?.src;
}

// A picture on the server cannot be had without a network.
const showDefault = ({ currentTarget }: SyntheticEvent<HTMLImageElement>) => {
  const { src } = currentTarget;
  currentTarget.src = defaultPicture;
  if (isOnline()) return;
  const stop = onNetworkChange("online", () => {
    stop();
    if (currentTarget.src === defaultPicture) currentTarget.src = src;
  });
};

/** A person's picture, or that of nobody in particular. */
export function UserPicture({ src, ...others }: ComponentProps<"img">) {
  return <img alt="" {...others} src={src || defaultPicture} onError={showDefault} />;
}

interface OwnPictureProps {
  src?: string;
  isPrivate?: boolean;
  /** Of the sign that covers the picture while the worker does not want to be located. */
  iconSize: number;
}

export const OwnPicture = ({ src, isPrivate, iconSize }: OwnPictureProps) => (
  <span className={clsx("own-picture", isPrivate && "private")}>
    <UserPicture src={src} />
    {isPrivate && <SVGIcon raw name="incognito" size={iconSize} color={privateModeColor} />}
  </span>
);
