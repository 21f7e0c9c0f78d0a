import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import { type CSSProperties, type MouseEvent, PureComponent, type ReactNode } from "react";
import { nameOfIcon } from "./icon-names";

type ClickHandler = (event: MouseEvent<HTMLElement>) => void;

export interface PopupButtonConfig {
  /** Message key, unique within the row. */
  text: string;
  isPrimary?: boolean;
  /** Without it the button closes its popup. */
  onClick?: ClickHandler;
  style?: CSSProperties;
}

/** For a dialog whose buttons stand below each other, in their order: long labels need the room. */
export const wholeRow = { flexBasis: "100%", order: 0 };

export function returnBtnParameters(
  label: string,
  isPrim: boolean,
  func: () => void,
  style?: CSSProperties,
): PopupButtonConfig {
  const onClick: ClickHandler = (event) => {
    event.preventDefault();
    func();
  };
  return { text: label, isPrimary: isPrim, onClick, style };
}

interface PopupButtonProps {
  label: string;
  primary?: boolean;
  onClick?: ClickHandler;
  /** Closes the popup that holds the button. */
  onClose?: () => void;
}

export class PopupButton extends PureComponent<PopupButtonProps> {
  override render() {
    const { label, primary, onClick, onClose } = this.props;
    return (
      <button
        type="button"
        className={clsx("ui-btn", primary ? "primary-button" : "no-primary-button")}
        onClick={onClick ?? (() => onClose?.())}
      >
        <Message id={label} />
      </button>
    );
  }
}

export class PopupButtons extends PureComponent<{
  buttonsConfig: readonly PopupButtonConfig[];
  onClose?: () => void;
}> {
  override render() {
    const { buttonsConfig, onClose } = this.props;
    return (
      <div className="popup-buttons">
        {buttonsConfig.map(({ text, isPrimary, onClick, style }) => (
          <div key={text} className={clsx("popup-buttons-cell", isPrimary && "primary")} style={style}>
            <PopupButton label={text} primary={isPrimary} onClick={onClick} onClose={onClose} />
          </div>
        ))}
      </div>
    );
  }
}

/** What all modal dialogs have in common: only their own buttons close them. */
export const modal = { dimmer: true, position: "screenCenter", closeOnOutsideClick: false } as const;

/** The box of a titled popup. */
export const framedBox = "popup-box custom-popup";

interface PopupFrameProps {
  /** A message key, or a ready element. */
  title?: ReactNode;
  /** Given, the title bar shows a close icon. */
  onClose?: () => void;
  /** Beside the title, at its right. */
  tools?: ReactNode;
  color?: string;
  /** The buttons, which stay in sight under a long content. */
  footer?: ReactNode;
  children?: ReactNode;
}

/** A title bar over the popup's content. */
export function PopupFrame({ title, onClose, tools, color, footer, children }: PopupFrameProps) {
  return (
    <>
      <div className="header-popup" style={{ backgroundColor: color }}>
        <h4 className="label-header-popup">
          <Message id={title} />
        </h4>
        {tools}
        {onClose && (
          <button type="button" className="header-popup-close" aria-label={nameOfIcon("close")} onClick={onClose}>
            <SVGIcon raw name="close" />
          </button>
        )}
      </div>
      <div className="custom-popup-content">{children}</div>
      {footer}
    </>
  );
}

/** One line for each message key; a ready element as it is. */
export function PopupText({ text }: { text?: ReactNode | readonly string[] }) {
  const lines = Array.isArray(text) ? (text as string[]) : undefined;
  return (
    <div className="custom-popup-content-text">
      {lines ? lines.map((line) => <Message key={line} id={line} as="p" />) : <Message id={text as ReactNode} />}
    </div>
  );
}

interface TextButton {
  label: string;
  onClick: ClickHandler;
}

interface TextButtonsProps {
  /** The first stands at the right end. */
  buttons: readonly TextButton[];
  color?: string;
  className?: string;
}

/** The ruled footer of the popups whose buttons are plain words. */
export function TextButtons({ buttons, color, className }: TextButtonsProps) {
  return (
    <div className={clsx("popup-text-buttons", className)} style={{ borderColor: color, color }}>
      {buttons.map(({ label, onClick }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a button is its place in the row
        <button type="button" key={place} onClick={onClick}>
          <Message id={label} />
        </button>
      ))}
    </div>
  );
}
