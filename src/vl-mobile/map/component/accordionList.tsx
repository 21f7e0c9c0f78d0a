import Accordion from "bv-components/accordion";
import type { ReactNode } from "react";

interface AccordionListProps {
  /** A message key. */
  label: string;
  list: ReactNode;
  onOpen?: () => void;
  onClose?: () => void;
}

/** A list that unfolds over a map. */
export const AccordionList = ({ label, list, onOpen, onClose }: AccordionListProps) => (
  <div className="header-menu-other-sites">
    <Accordion
      fluid
      onSwitch={(index, { state }) => {
        if (state.activePanels[index]) onClose?.();
        else onOpen?.();
      }}
    >
      <Accordion.Panel titleId={label}>{list}</Accordion.Panel>
    </Accordion>
  </div>
);
