import { PopupHeader } from "bv-components/popup";
import type { ReactNode } from "react";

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
