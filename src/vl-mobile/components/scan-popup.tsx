/*
 * Draws a centred question with a confirm and a cancel button over a dimmed screen. Opening and
 * closing are left to `OwnedPopup`, which hands `close` to the function that draws the content, so
 * no open flag is kept here. Both buttons go through `answer`, which passes the click and the
 * owning `component` on to the handler.
 */
import SVGIcon from "bv-components/svg-icon";
import clsx from "clsx";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { framedBox, PopupFrame, TextButtons } from "./popup-frame";
import { OwnedPopup } from "./popup-handle";

// biome-ignore lint/suspicious/noExplicitAny: each owner knows its own type
type Answer = (event: MouseEvent<HTMLElement>, owner: any) => void;

interface ScanPopupProps {
  component: object;
  title?: ReactNode;
  children?: ReactNode;
  /** The popup stays open unless this closes it. */
  onConfirm: Answer;
  /** Takes the place of closing the popup. */
  onCancel?: Answer;
  closeOnOutsideClick?: boolean;
  isClosable?: boolean;
  /**
   * To the compiler this is plain `string`; just the exact text "ALERT" brings the red class and
   * the icon.
   */
  type?: "ALERT" | string;
  confirmBtnLabel?: string;
}

/** A question during a scan, in red when something is wrong with the parcel. */
export class PopupScan extends PureComponent<ScanPopupProps> {
  /**
   * The owner goes along as second argument, so a handler can work on it without being bound to
   * it.
   */
  private answer(event: MouseEvent<HTMLElement>, handler: Answer) {
    event.preventDefault();
    handler(event, this.props.component);
  }

  override render() {
    const { component, title, children, onConfirm, onCancel, closeOnOutsideClick, isClosable } = this.props;
    const { type, confirmBtnLabel = "appli.alertOk" } = this.props;
    const isAlert = type === "ALERT";
    return (
      <OwnedPopup
        component={component}
        handle="scanPopup"
        dimmer
        position="screenCenter"
        closeOnOutsideClick={closeOnOutsideClick}
        className={clsx(framedBox, "scan-popup", isAlert && "alert")}
      >
        {(close) => {
          const buttons = [
            { label: confirmBtnLabel, onClick: (event: MouseEvent<HTMLElement>) => this.answer(event, onConfirm) },
            {
              label: "task.buttonCancel",
              // Without `onCancel` the popup's own `close` is the handler, called with the same
              // two arguments.
              onClick: (event: MouseEvent<HTMLElement>) => this.answer(event, onCancel ?? close),
            },
          ];
          return (
            <PopupFrame
              title={title}
              onClose={isClosable ? close : undefined}
              footer={<TextButtons buttons={buttons} className="apart" />}
            >
              {isAlert && <SVGIcon raw name="alert_circle" color="#ad1111" size={62} />}
              {children}
            </PopupFrame>
          );
        }}
      </OwnedPopup>
    );
  }
}
