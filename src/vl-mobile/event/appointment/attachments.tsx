import { type MouseEvent, PureComponent } from "react";
import { isValidUrl, openDocument } from "../../components/base-components";
import { openedAt, PhotoViewer, type ViewerState } from "../../components/photo-viewer";
import type { Attachment } from "../../store/event-types";
import { listOf } from "../../store/list-of";

/** The last four characters: short extensions come with their dot. */
export const getExtension = (text: string): string => text.slice(-4);

const pictures = [".png", ".svg", ".jpg", "jpeg"];
const documents = [".pdf", ".txt", ".rtf", ".doc", ".odt", "docx", "xlsx"];

interface AttachedFile {
  address: string;
  extension: string;
  /** Its place among all the files. */
  place: number;
}

function readFiles({ downloadURL }: Attachment): AttachedFile[] {
  const isRecord = typeof downloadURL === "object" && !Array.isArray(downloadURL);
  return listOf(isRecord ? downloadURL.value : downloadURL).map((text, place) => {
    const address = text.replace(/^\//, "");
    return { address, extension: getExtension(address.split("?")[0]), place };
  });
}

/** The files that the office attached: pictures open on the full screen, documents in the system's browser. */
export class Attachments extends PureComponent<{ attachment?: Attachment }, ViewerState> {
  override state: ViewerState = { isViewerOpen: false };

  private openViewer(event: MouseEvent, index: number) {
    event.preventDefault();
    this.setState(openedAt(index));
  }

  /** An address without a host lies on the server that the page came from, as the link itself knows. */
  private openFile(event: MouseEvent<HTMLAnchorElement>, address: string) {
    // A name alone reads like a host, but is the file's.
    const hasHost = address.includes("/") && isValidUrl(address);
    openDocument(hasHost ? address : event.currentTarget.href, event);
  }

  override render() {
    const { attachment } = this.props;
    const { isViewerOpen, viewerOptions } = this.state;
    if (!attachment?.downloadURL) return null;
    const files = readFiles(attachment);
    const images = files.filter(({ extension }) => pictures.includes(extension));
    const items = images.map(({ address, place }) => ({ src: address, w: 360, h: 570, title: `Image${place}` }));
    return (
      <div className="attachments">
        {files.map((file) => {
          const { address, extension, place } = file;
          if (documents.includes(extension))
            return (
              <a key={place} href={address} onClick={(event) => this.openFile(event, address)}>
                <img src={`img/filesicons/file${extension.replace(".", "")}.png`} alt={address.split("/").pop()} />
              </a>
            );
          const index = images.indexOf(file);
          if (index < 0) return null;
          return (
            <img
              key={place}
              id={String(index)}
              src={address}
              alt=""
              onClick={(event) => this.openViewer(event, index)}
            />
          );
        })}
        <PhotoViewer
          items={items}
          isOpen={isViewerOpen}
          options={viewerOptions}
          onClose={() => this.setState({ isViewerOpen: false })}
        />
      </div>
    );
  }
}
