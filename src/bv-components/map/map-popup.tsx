import { PopupHeader } from "bv-components/popup";
import type { ReactNode } from "react";

/** What the map carries a popup in. React could not find what it drew itself, once the map has moved it. */
export function createPopupElement(): HTMLElement {
  const element = document.createElement("div");
  // The map would take a tap here and a quick one beside the popup for a double tap, and zoom.
  element.addEventListener("pointerdown", (event) => event.stopPropagation());
  return element;
}

interface MapPopupProps {
  /** A message key. */
  header?: string | null;
  isClosable?: boolean;
  onClose: () => void;
  children: ReactNode;
}

/** A popup over a map: its title bar and what it tells. */
export const MapPopup = ({ header, isClosable = false, onClose, children }: MapPopupProps) => (
  <div className="mapPopup mapPopupAutoPositionning">
    <PopupHeader title={header ?? undefined} isClosable={isClosable} onClose={onClose} />
    {children}
  </div>
);
