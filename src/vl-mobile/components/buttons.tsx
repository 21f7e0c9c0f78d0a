/*
 * Draws the links and buttons that the mobile screens share, with or without an icon. An icon
 * comes in one of two ways: `svgIcon` is drawn as an element inside the button, while `icon` only
 * adds a class for the style sheet. Three helpers take a component's whole props and settle the
 * drawing, the spoken name and the classes, so a change in one of them reaches several components.
 * What navigates is a Link with `href`, what submits is a real button of type submit, and the menu
 * and back buttons are plain anchors that act through their click handler.
 */
import SVGIcon, { type SVGIconProps } from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import { asButton } from "bv-react-utils/keyboard";
import clsx from "clsx";
import { chevron_left, type IconName, plus } from "icons/bv-base";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import { type CSSProperties, type MouseEventHandler, PureComponent, type ReactNode } from "react";
import { goBack } from "router/history";
import { Link, type LinkTarget } from "router/router";
import { nameOfIcon } from "./icon-names";

/** How the icons of a header look. */
export const headerIcon = { color: "#FFFFFF", size: 36 } as const;

type IconPart = { svgIcon?: IconName; svgIconProps?: SVGIconProps };

type LinkButtonProps = IconPart & {
  href?: string;
  id?: string;
  className?: string;
  onClick?: MouseEventHandler<HTMLAnchorElement>;
  children?: ReactNode;
};

type Float = { float?: "left" | "right" };

interface SubmitProps {
  id?: string;
  className?: string;
  style?: CSSProperties;
  onClick?: MouseEventHandler<HTMLButtonElement>;
  children?: ReactNode;
}

/** A picture of the style sheet, for a button without a drawn icon. */
type PictureIcon = IconPart & { icon?: string };

/**
 * Gives nothing to render without `svgIcon`. `svgIconProps` is spread after the name and before
 * `raw`, so a caller can set colour and size but cannot switch `raw` off.
 */
const drawIcon = ({ svgIcon, svgIconProps }: IconPart) => svgIcon && <SVGIcon name={svgIcon} {...svgIconProps} raw />;

/** A button with words of its own is called by them. */
const spokenName = ({ svgIcon, icon, children }: PictureIcon & { children?: ReactNode }) =>
  children ? undefined : nameOfIcon(svgIcon ?? icon);

/**
 * `svgIcon` wins when both kinds of icon are given, so that the picture is not shown behind the
 * drawing. With className "x" and icon "map" the result is "x icon-map ui-link"; with an `svgIcon`
 * as well it is "x ui-link".
 */
const iconClasses = ({ className, svgIcon, icon }: PictureIcon & { className?: string }) =>
  clsx(className, !svgIcon && icon && `icon-${icon}`, "ui-link");

export class Button extends PureComponent<LinkButtonProps & Float> {
  override render() {
    const { href, id, className, float, onClick, children } = this.props;
    return (
      <Link
        to={href}
        id={id}
        aria-label={spokenName(this.props)}
        className={clsx("ui-btn", className, float && `float-${float}`)}
        onClick={onClick}
      >
        {drawIcon(this.props)}
        {children}
      </Link>
    );
  }
}

/**
 * The same class under a second name: a change to Button changes both.
 */
export const ButtonReplan = Button;

/**
 * Unlike Button it adds no classes of its own. `asButton` is spread first, so the props written
 * after it win where names clash.
 */
export class ButtonColleague extends PureComponent<LinkButtonProps> {
  override render() {
    const { href, id, className, onClick, children } = this.props;
    return (
      <Link {...asButton} to={href} id={id} aria-label={spokenName(this.props)} className={className} onClick={onClick}>
        {drawIcon(this.props)}
        {children}
      </Link>
    );
  }
}

/**
 * Fills the width unless told otherwise: the caller's `style` is spread last, so a width of "50%"
 * there replaces the "100%".
 */
export class SubmitButton extends PureComponent<SubmitProps & Float> {
  override render() {
    const { id, className, float, style, onClick, children } = this.props;
    return (
      <button
        type="submit"
        id={id}
        className={clsx("ui-btn ui-btn-inline", className, float && `float-${float}`)}
        style={{ width: "100%", ...style }}
        onClick={onClick}
      >
        {children}
      </button>
    );
  }
}

/**
 * Type and class follow the spread so that no prop can replace them. `form` takes the id of a
 * form, which lets a button in the header submit a form that it does not stand in.
 */
export class HeaderSubmitButton extends PureComponent<Omit<SubmitProps, "className"> & { form?: string }> {
  override render() {
    return <button {...this.props} type="submit" className="ui-btn ui-btn-inline header-button-right" />;
  }
}

/**
 * `style` is meant for the picture of the style sheet and is dropped when an `svgIcon` is drawn.
 * As in HeaderSubmitButton, `form` ties the button to a form elsewhere on the page.
 */
export class HeaderSubmitIcon extends PureComponent<Omit<SubmitProps, "children"> & PictureIcon & { form?: string }> {
  override render() {
    const { id, form, style, svgIcon, onClick } = this.props;
    return (
      <button
        type="submit"
        id={id}
        form={form}
        aria-label={spokenName(this.props)}
        className={iconClasses(this.props)}
        style={svgIcon ? undefined : style}
        onClick={onClick}
      >
        {drawIcon(this.props)}
      </button>
    );
  }
}

/**
 * Its props leave out `children`, so the spoken name comes from the icon.
 */
export class IconButton extends PureComponent<Omit<LinkButtonProps, "children"> & PictureIcon> {
  override render() {
    const { href, id, onClick } = this.props;
    return (
      <Link
        {...asButton}
        to={href}
        id={id}
        aria-label={spokenName(this.props)}
        className={iconClasses(this.props)}
        onClick={onClick}
      >
        {drawIcon(this.props)}
      </Link>
    );
  }
}

export const IconButtonMap = IconButton;

/**
 * Uses a bare anchor instead of a Link, since it has no target and its element has to be reachable
 * through `iconButton`.
 */
export class IconButtonMenu extends PureComponent<
  Omit<LinkButtonProps, "children"> & PictureIcon & { text?: boolean }
> {
  /** Screens anchor the menu that this button opens to it. */
  iconButton: HTMLAnchorElement | null = null;

  /**
   * One function for the whole life of the component: React calls it with the element on mounting
   * and with null on unmounting. A function written inline in `render` would be called with null
   * and the element again after each render.
   */
  private readonly keepElement = (element: HTMLAnchorElement | null) => {
    this.iconButton = element;
  };

  override render() {
    const { id, onClick, text } = this.props;
    return (
      <a
        {...asButton}
        id={id}
        aria-label={spokenName(this.props)}
        className={iconClasses(this.props)}
        onClick={onClick}
        ref={this.keepElement}
      >
        {drawIcon(this.props)}
        {text && (
          <p className="header-other">
            {" "}
            <Message id="home.labelOthers" />{" "}
          </p>
        )}
      </a>
    );
  }
}

/**
 * Goes back in the history, so it needs no target; BackButtonEvent leads to a given one instead.
 */
export class BackButton extends PureComponent {
  override render() {
    const classes = "back-button header-menu-icon-left-back ui-link";
    return (
      <a {...asButton} aria-label={nameOfIcon("chevron_left")} className={classes} onClick={goBack}>
        <SVGIcon raw paths={chevron_left} {...headerIcon} className={classes} />
      </a>
    );
  }
}

/**
 * Has no content: the arrow comes from the class `icon-back-white`, and the spoken name is looked
 * up for the same icon.
 */
export class BackButtonEvent extends PureComponent<{ href?: LinkTarget }> {
  override render() {
    const classes = "back-button header-menu-icon-left icon-back-white ui-link";
    return <Link {...asButton} to={this.props.href} aria-label={nameOfIcon("back-white")} className={classes} />;
  }
}

export const CustomBackButton = BackButtonEvent;

/**
 * A plus sign has no words, so `label` supplies the spoken name, read from `usedStrings` at each
 * render.
 */
export class AddButton extends PureComponent<{
  /** What it adds: a message key. */
  label: MessageKey;
  href?: string;
  onClick?: MouseEventHandler<HTMLAnchorElement>;
  styleClass?: string;
}> {
  override render() {
    const { label, href, onClick, styleClass } = this.props;
    return (
      <Link
        to={href}
        aria-label={usedStrings[label]}
        className={clsx("btn-circle ui-link", styleClass)}
        onClick={onClick}
      >
        <SVGIcon raw paths={plus} color="#FFFFFF" size={32} />
      </Link>
    );
  }
}
