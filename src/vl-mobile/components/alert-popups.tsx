/*
 * Builds the ready-made pop-ups of the mobile screens: an alert, two loading boxes, a large icon
 * and a dialog with the caller's own buttons. Each class hands its owner (`component`) and a fixed
 * handle name to OwnedPopup, and gives it a child function that returns the content. Where the
 * worker can answer, that function passes its `close` argument on to the buttons; the loaders and
 * the icon ignore it and draw no button. A click closes the pop-up first and runs the caller's
 * callback after that. None of the classes keeps state.
 */
import Loader from "bv-components/base/loader";
import SVGIcon from "bv-components/svg-icon";
import { I18n } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { type MouseEvent, PureComponent, type ReactNode } from "react";
import { framedBox, modal, PopupButton, PopupFrame, PopupText, TextButtons } from "./popup-frame";
import { OwnedPopup, type OwnedProps } from "./popup-handle";

interface PopupAlertProps extends OwnedProps {
  /** A message key, or several, each on a line of its own. */
  idText?: string | readonly string[];
  idTitle?: string;
  /** Told when the worker has pressed OK, not when the alert was closed in another way. */
  // biome-ignore lint/suspicious/noExplicitAny: each owner knows its own type
  onClose?: (owner: any) => void;
}

export class PopupAlert extends PureComponent<PopupAlertProps> {
  /**
   * Takes the callback and the owner from the props first, closes, and then reports, so `onClose`
   * starts only after `close` has been called. It receives the owning component, not the click
   * event.
   */
  private confirm(event: MouseEvent, close: () => void) {
    const { component, onClose } = this.props;
    event.preventDefault();
    close();
    onClose?.(component);
  }

  override render() {
    const { component, isOpen, openByClickOn, idText, idTitle = "error.header" } = this.props;
    return (
      <OwnedPopup
        {...{ component, isOpen, openByClickOn }}
        handle="popup"
        position="screenCenter"
        className={framedBox}
      >
        {(close) => (
          <PopupFrame
            title={idTitle}
            footer={
              <div className="popup-buttons">
                <PopupButton label="appli.alertOk" primary onClick={(event) => this.confirm(event, close)} />
              </div>
            }
          >
            <PopupText text={idText} />
          </PopupFrame>
        )}
      </OwnedPopup>
    );
  }
}

/** The box places itself in the middle by its style, since the popup places no box that is given coordinates. */
const loaderBox = { ...modal, className: "loader-popup", left: "", top: "" };

/**
 * The label is looked up through the `intl` that I18n passes in at render time. Without
 * `idTextLoader` the lookup is skipped and the loader gets no words.
 */
export class PopupLoader extends PureComponent<OwnedProps & { idTextLoader?: string }> {
  override render() {
    const { component, isOpen, idTextLoader } = this.props;
    return (
      <OwnedPopup component={component} isOpen={isOpen} {...loaderBox} handle="loader">
        {() => <I18n>{(intl) => <Loader label={idTextLoader && intl.getString(idTextLoader)} />}</I18n>}
      </OwnedPopup>
    );
  }
}

/**
 * Its handle differs from PopupLoader's, so that one owner can hold both: ChangeScreen declares
 * `loader` and `refreshLoader` side by side.
 */
export class PopupRefreshLoader extends PureComponent<{ component: object }> {
  override render() {
    return (
      <OwnedPopup component={this.props.component} {...loaderBox} handle="refreshLoader">
        {() => <Loader />}
      </OwnedPopup>
    );
  }
}

type IconPopupProps = Omit<OwnedProps, "openByClickOn"> & { iconProps: { icon: IconName; color?: string } };

/**
 * The veil stands beside the pop-up, not in it, so it is drawn for as long as this component is
 * mounted, whatever `isOpen` says. A click outside does not close the icon, and the icon has no
 * button either, so the owner has to end it.
 */
export class IconPopup extends PureComponent<IconPopupProps> {
  override render() {
    const { component, isOpen, iconProps } = this.props;
    return (
      <>
        <div className="icon-popup-veil" />
        <OwnedPopup
          {...{ component, isOpen }}
          handle="iconPopup"
          position="screenCenter"
          className="circular-popup-box"
          closeOnOutsideClick={false}
        >
          {() => <SVGIcon raw name={iconProps.icon} color={iconProps.color} size={100} />}
        </OwnedPopup>
      </>
    );
  }
}

interface CustomPopupProps extends OwnedProps {
  /** A message key, or a ready element. */
  title?: ReactNode;
  /** A message key, several keys, each on a line of its own, or a ready element. */
  content?: ReactNode | readonly string[];
  buttonParams?: readonly { label: string; onClickFunc?: () => void }[];
  /**
   * Colours the frame and the footer buttons alike.
   */
  popupColor?: string;
}

export class CustomPopup extends PureComponent<CustomPopupProps> {
  /**
   * Turns each entry of `buttonParams` into a button that closes the pop-up; without entries the
   * footer gets an empty list.
   */
  private renderFooter(close: () => void) {
    const { buttonParams = [], popupColor } = this.props;
    const buttons = buttonParams.map(({ label, onClickFunc }) => ({
      label,
      onClick: (event: MouseEvent) => {
        event.preventDefault();
        close();
        // Runs after `close` and without arguments; a button that has no function just closes.
        onClickFunc?.();
      },
    }));
    return <TextButtons buttons={buttons} color={popupColor} className={clsx(buttons.length === 1 && "single")} />;
  }

  override render() {
    const { component, isOpen, openByClickOn, title, content, popupColor } = this.props;
    return (
      <OwnedPopup
        {...{ component, isOpen, openByClickOn }}
        handle="customPopup"
        position="screenCenter"
        className={framedBox}
      >
        {(close) => (
          <PopupFrame title={title} color={popupColor} footer={this.renderFooter(close)}>
            <PopupText text={content} />
          </PopupFrame>
        )}
      </OwnedPopup>
    );
  }
}
