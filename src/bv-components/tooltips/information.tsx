/*
 * Draws an information icon, behind the children if there are any, as the element of a Tooltip
 * that stays open while the pointer is over it. With neither kind nor openOnClick given, a click
 * opens it.
 */
import SVGIcon from "bv-components/svg-icon";
import Tooltip from "bv-components/tooltip";
import { information, information_outline } from "icons/bv-base";
import { PureComponent, type ReactNode } from "react";

interface InformationProps {
  content: ReactNode;
  children?: ReactNode;
  size?: string;
  iconClassName?: string;
  white?: boolean;
  /** Keeps the filled icon in the white variant. */
  useInformation?: boolean;
  openOnClick?: boolean;
  kind?: number;
  className?: string;
}

/** The information icon that opens a tooltip. */
export default class Information extends PureComponent<InformationProps> {
  override render() {
    const { content, children, size = "small", iconClassName = "", white, useInformation, className } = this.props;
    const { kind, openOnClick = true } = this.props;
    const paths = white && !useInformation ? information_outline : information;
    const icon = <SVGIcon className={`${size} ${iconClassName}`} paths={paths} />;
    // Tooltip lets openOnClick win over kind, so a given kind has to switch it off: with kind 2 it
    // becomes false and resting on the icon opens. With openOnClick false and no kind, resting
    // opens too. Children and icon share one div, so both react to the pointer.
    return (
      <Tooltip
        className={className}
        content={content}
        info={!white}
        openOnClick={!kind && openOnClick}
        kind={kind}
        dontCloseOnPopupOver
      >
        {children ? (
          <div>
            {children}
            {icon}
          </div>
        ) : (
          icon
        )}
      </Tooltip>
    );
  }
}
