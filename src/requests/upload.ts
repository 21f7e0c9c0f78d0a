import { standstill } from "./post";

interface FilePart {
  /** "Appointments/" and the like, with the id of what the file belongs to. */
  name: string;
  fileName: string;
  content: Blob;
  /** Texts that follow the file in the form. */
  fields?: Readonly<Record<string, string>>;
  /** The file takes the place of the present one of its name. */
  overwrites?: boolean;
}

export interface UploadOutcome {
  /** 0: the network did not carry it. */
  status: number;
  text: string;
}

export const isSent = ({ status }: UploadOutcome) => status >= 200 && status < 300;

/** Sends one file to the application server; the outcome is the status alone. */
export function upload(serverUrl: string, sessionId: string, part: FilePart): Promise<UploadOutcome> {
  return new Promise((resolve) => {
    const form = new FormData();
    form.append(part.name, part.content, part.fileName);
    for (const [name, text] of Object.entries(part.fields ?? {})) form.append(name, text);
    const request = new XMLHttpRequest();
    const address = `${serverUrl}rest/vlmobile/upload?sessionId=${sessionId}`;
    request.open("POST", encodeURI(part.overwrites ? `${address}&overwritePreviousFile=true` : address));
    let timer: ReturnType<typeof setTimeout> | undefined;
    const giveTime = () => {
      clearTimeout(timer);
      timer = setTimeout(() => request.abort(), standstill);
    };
    request.upload.onprogress = giveTime;
    request.onprogress = giveTime;
    request.onloadend = () => {
      clearTimeout(timer);
      resolve({ status: request.status, text: request.responseText });
    };
    giveTime();
    request.send(form);
  });
}

/** The file of a data URL; every photo of the application is a JPEG, whatever the URL names. */
export function b64toBlob(dataUrl: string): Blob {
  const text = atob(dataUrl.slice(dataUrl.indexOf(",") + 1));
  const bytes = new Uint8Array(text.length);
  // A loop, for `Uint8Array.from` takes four times as long, and a photo has millions of bytes.
  for (let place = 0; place < text.length; place++) bytes[place] = text.charCodeAt(place);
  return new Blob([bytes], { type: "image/jpeg" });
}
