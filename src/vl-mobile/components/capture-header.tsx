import { Message } from "bv-react-utils/intl";
import type { MouseEvent } from "react";
import { IconButton } from "./buttons";
import { Header } from "./page";

/** Of the pages that stand in another screen's place: the way back is no route. */
export function CaptureHeader({ title, onBack }: { title: string; onBack: (event: MouseEvent) => void }) {
  return (
    <Header>
      <IconButton svgIcon="chevron_left" svgIconProps={{ color: "#FFFFFF", size: 48 }} onClick={onBack} />
      <Message id={title} as="h1" className="header-title" />
    </Header>
  );
}
