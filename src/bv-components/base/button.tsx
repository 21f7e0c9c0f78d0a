/*
 * Draws a push button out of an icon, a translated or ready label and its children, and turns the
 * look flags into class names. BaseButton does the drawing and wraps the result in a Tooltip when
 * a tooltip text is named; Button adds its classes to the caller's and hands the rest on. Props
 * that are not taken out on the way reach the HTML button as attributes.
 */
import SVGIcon from "bv-components/svg-icon";
import Tooltip, { type TooltipProps } from "bv-components/tooltip";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { type ButtonHTMLAttributes, PureComponent } from "react";

type ButtonProps = ButtonHTMLAttributes<HTMLButtonElement> & {
  labelId?: string;
  defaultLabel?: string;
  label?: string;
  icon?: IconName;
  iconClassname?: string;
  iconRaw?: boolean;
  color?: string;
  primary?: boolean;
  basic?: boolean;
  negative?: boolean;
  positive?: boolean;
  secondary?: boolean;
  active?: boolean;
  tooltipLabelId?: string | null;
  tooltipConf?: Partial<TooltipProps>;
};

export class BaseButton extends PureComponent<ButtonProps> {
  override render() {
    const { labelId, defaultLabel, label, children, icon, iconClassname, iconRaw, color, className, ...rest } =
      this.props;
    const {
      primary,
      basic,
      negative,
      positive,
      secondary,
      active,
      tooltipLabelId = null,
      tooltipConf,
      ...others
    } = rest;
    // Read without being taken out, so that disabled sets both the class and the attribute.
    const { disabled } = others;
    const iconOnly = icon && !labelId && !children;
    const flags = { primary, basic, icon: iconOnly, negative, positive, secondary, disabled, active };
    const button = (
      <button type="button" {...others} className={clsx(className, flags)}>
        {icon && <SVGIcon name={icon} color={color} className={iconClassname} raw={iconRaw} />}
        {labelId && <Message id={labelId} defaultFormat={defaultLabel} />}
        {label}
        {children}
      </button>
    );
    // Null, which undefined also becomes, means no tooltip. Below, tooltipConf is spread last and
    // may replace content and info.
    if (tooltipLabelId === null) return button;
    return (
      <Tooltip content={<Message id={tooltipLabelId} />} info {...tooltipConf}>
        {button}
      </Tooltip>
    );
  }
}

export default class Button extends PureComponent<ButtonProps> {
  override render() {
    return <BaseButton {...this.props} className={clsx(this.props.className, "ui button")} />;
  }
}
