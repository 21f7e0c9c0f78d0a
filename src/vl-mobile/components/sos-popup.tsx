/*
 * Draws the popup that shows the remaining seconds and a cancel button. It holds no state: the
 * owner passes the count down and gets the cancelling back through `onCancel`.
 */
import { Message } from "bv-react-utils/intl";
import { PureComponent } from "react";
import { framedBox, PopupButtons, PopupFrame, returnBtnParameters } from "./popup-frame";
import { OwnedPopup } from "./popup-handle";

interface PopupSOSMessageProps {
  component: object;
  /** Seconds until the alert leaves. */
  counter: number;
  /** Stops the countdown, which goes on when the popup is closed in another way. */
  onCancel(): void;
}

export class PopupSOSMessage extends PureComponent<PopupSOSMessageProps> {
  override render() {
    const { component, counter, onCancel } = this.props;
    const cancel = returnBtnParameters("settings.buttonCancel", true, onCancel, { flex: 1 });
    // The handle's name must stay that of the owner's field `sosPopup`, through which the button
    // opens the popup and the sending closes it.
    return (
      <OwnedPopup component={component} handle="sosPopup" position="screenCenter" className={framedBox}>
        {() => (
          <PopupFrame title="S.O.S" footer={<PopupButtons buttonsConfig={[cancel]} />}>
            <Message id="appli.sosMessageContent1" as="p" />
            <p id="text-popup-sos-timer">{counter}</p>
            <Message id="appli.sosMessageContent2" as="p" />
          </PopupFrame>
        )}
      </OwnedPopup>
    );
  }
}
