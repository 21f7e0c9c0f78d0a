import { pathsToSVGString } from "bv-components/svg-icon";
import { camera } from "icons/drawings";
import { useEffect, useState } from "react";
import { b64toBlob } from "requests/upload";
import { isPictureName, readPicture } from "../storage/pictures";

/** Stands for a picture that is gone: one that the server has makes room for those that wait. */
const goneAddress = `data:image/svg+xml,${encodeURIComponent(
  pathsToSVGString(camera, { style: "fill:#858585", viewbox: "-12 -12 48 48" }),
)}`;

/** Of the stored pictures that have been shown, by name. */
const addresses = new Map<string, Promise<string>>();

async function readAddress(name: string): Promise<string> {
  const picture = await readPicture(name);
  // A blob's address, for the browser stands still while it takes a data URL of this length.
  if (picture) return URL.createObjectURL(b64toBlob(picture));
  if (picture === null) return goneAddress;
  addresses.delete(name);
  return name;
}

/** What an image shows of a photo; a name, which shows nothing, when its picture can't be read now. */
export async function pictureAddress(data: string): Promise<string> {
  if (!isPictureName(data)) return data;
  const address = addresses.get(data) ?? readAddress(data);
  addresses.set(data, address);
  return address;
}

/** The same for a component: nothing while the picture is read. */
export function usePictureAddress(data: string): string | undefined {
  const [read, setRead] = useState<string>();
  useEffect(() => {
    if (!isPictureName(data)) return;
    let isShown = true;
    pictureAddress(data).then((address) => isShown && setRead(address));
    return () => {
      isShown = false;
      setRead(undefined);
    };
  }, [data]);
  return isPictureName(data) ? read : data;
}
