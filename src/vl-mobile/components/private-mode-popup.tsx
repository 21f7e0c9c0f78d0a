import { Message } from "bv-react-utils/intl";
import type { ComponentProps } from "react";
import { privateModeColor } from "./base-components";
import { CustomPopup } from "./popup-components";

/** Tells a worker who does not want to be located what that means for the feature at hand. */
export const PrivateModePopup = (props: Omit<ComponentProps<typeof CustomPopup>, "popupColor" | "title">) => (
  <CustomPopup
    {...props}
    popupColor={privateModeColor}
    title={
      <>
        <Message id="appli.information" /> - <Message id="privateMode.enabled.title" />
      </>
    }
  />
);
