/*
 * Asks the worker to confirm something, in a framed dialog or in a bare one around a picture. Both
 * take the text from `question` and hand the caller's button configuration to PopupButtons
 * together with `close`. Their handles differ, so one owner can hold both.
 */
import { Message } from "bv-react-utils/intl";
import { PureComponent, type ReactNode } from "react";
import { framedBox, modal, type PopupButtonConfig, PopupButtons, PopupFrame } from "./popup-frame";
import { OwnedPopup, type OwnedProps } from "./popup-handle";

interface ConfirmPopupProps extends OwnedProps {
  titleString?: string;
  contentString?: string;
  buttonsArray?: readonly PopupButtonConfig[];
  /** Every confirmation is centred, whatever this says. */
  positionType?: string;
  children?: ReactNode;
}

/**
 * Takes the whole props, so both dialogs show the same content. The box for `children` is left out
 * when there are none, so no empty block remains under the text.
 */
function question({ contentString, children }: ConfirmPopupProps) {
  return (
    <>
      <p>
        <Message id={contentString} />
      </p>
      {children && <div className="custom-popup-content-text">{children}</div>}
    </>
  );
}

/**
 * Without `buttonsArray` the footer gets an empty list, so the caller has to supply even a cancel
 * button.
 */
export class ConfirmPopup extends PureComponent<ConfirmPopupProps> {
  override render() {
    const { component, isOpen, openByClickOn, titleString, buttonsArray = [] } = this.props;
    return (
      <OwnedPopup {...{ component, isOpen, openByClickOn }} {...modal} handle="confirm" className={framedBox}>
        {(close) => (
          <PopupFrame title={titleString} footer={<PopupButtons buttonsConfig={buttonsArray} onClose={close} />}>
            {question(this.props)}
          </PopupFrame>
        )}
      </OwnedPopup>
    );
  }
}

/** The same dialog without box and title bar, around the worker's picture. */
export class ConfirmPopupAvatar extends PureComponent<ConfirmPopupProps> {
  override render() {
    const { component, isOpen, openByClickOn, buttonsArray = [] } = this.props;
    return (
      <OwnedPopup {...{ component, isOpen, openByClickOn }} {...modal} handle="avatarConfirm">
        {(close) => (
          <>
            <div className="custom-popup-content">{question(this.props)}</div>
            <PopupButtons buttonsConfig={buttonsArray} onClose={close} />
          </>
        )}
      </OwnedPopup>
    );
  }
}
