/*
 * Draws rows of icon links: a bar of action buttons with optional labels, counters and badges, and
 * a plainer group of icons. Both lay their links out in a grid with as many columns as there are
 * entries, and both route clicks through a handler that can stop the link from navigating. Being
 * pure components, they render again only when a prop changes by reference, so callers must pass a
 * new array and not alter the old one.
 */
import Grid, { Col, Row } from "bv-components/base/grid";
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { usedStrings } from "language/choice";
import type { MessageKey } from "language/text";
import { type CSSProperties, type MouseEvent, PureComponent, type ReactNode } from "react";
import { Link, type LinkTarget } from "router/router";
import { nameOfIcon } from "./icon-names";

type ClickHandler = (event: MouseEvent<HTMLAnchorElement>) => void;

export interface ActionButtonItem {
  icon: IconName;
  iconColor?: string;
  iconLabel?: ReactNode;
  /** How a screen reader calls a button without a label, where its icon has another name elsewhere. */
  name?: MessageKey;
  /** The button then opens no route. */
  onClickFunc?: ClickHandler;
  /**
   * Falls back to "#" when left out, which suits buttons that have only a handler.
   */
  locationPath?: LinkTarget;
  btnStyleClass?: string;
  hasCounter?: boolean;
  /**
   * Shown only together with hasCounter, and not when it is zero.
   */
  count?: number;
  hasBadge?: boolean;
  /**
   * Must be exactly "top" or "bottom"; with any other value neither place draws the badge.
   */
  badgePos?: string;
  badgeIcon?: IconName;
  badgeColor?: string;
}

interface ActionButtonsGroupProps {
  actionButtonArrays: readonly ActionButtonItem[];
  /** Columns that each button spans, out of as many as there are buttons. */
  buttonWidth?: number;
  className?: string;
  style?: CSSProperties;
}

/**
 * A given name goes before the icon's general one. It is used only for buttons without a visible
 * label.
 */
const spokenName = ({ name, icon }: ActionButtonItem) => (name ? usedStrings[name] : nameOfIcon(icon));

function Badge({ item, position }: { item: ActionButtonItem; position: "top" | "bottom" }) {
  const { hasBadge, badgePos, badgeIcon, badgeColor } = item;
  // The button renders this twice, above and below its icon, and the copy whose position does not
  // match draws nothing.
  if (!hasBadge || badgePos !== position) return null;
  return (
    <SVGIcon
      raw
      name={badgeIcon}
      size={20}
      color="#FFFFFF"
      className={`svg-icon-badge-${position}`}
      svgAttributes={{ style: { backgroundColor: badgeColor } }}
    />
  );
}

export class ActionButtonsGroup extends PureComponent<ActionButtonsGroupProps> {
  /**
   * Without a handler the event is left alone, so the link opens its locationPath. With one, the
   * default is prevented first, and the handler runs in place of the navigation even if a path is
   * set.
   */
  private handleOnClick(event: MouseEvent<HTMLAnchorElement>, { onClickFunc }: ActionButtonItem) {
    if (!onClickFunc) return;
    event.preventDefault();
    onClickFunc(event);
  }

  /**
   * A labelled button gets no aria-label, since that would override the visible text for a screen
   * reader. The count goes through Boolean because React would print a bare 0.
   */
  private renderItem(item: ActionButtonItem) {
    const { icon, iconColor = "#FFFFFF", iconLabel, locationPath = "#", hasCounter, count } = item;
    // From five buttons on, the labels shrink to a size relative to the screen's width; four still
    // use the normal one.
    const isCrowded = this.props.actionButtonArrays.length > 4;
    return (
      <Link
        to={locationPath}
        aria-label={iconLabel ? undefined : spokenName(item)}
        onClick={(event) => this.handleOnClick(event, item)}
      >
        <div className={item.btnStyleClass || "button-group-icon"}>
          {hasCounter && Boolean(count) && (
            <span className={icon === "camera" ? "svg-icon-counter-photo" : "svg-icon-counter"}>{count}</span>
          )}
          <Badge item={item} position="top" />
          <SVGIcon raw name={icon} size={30} color={iconColor} />
          <Badge item={item} position="bottom" />
        </div>
        {iconLabel && (
          <div className="button-group-icon-label" style={isCrowded ? { fontSize: "2.85vw" } : undefined}>
            <Message id={iconLabel} />
          </div>
        )}
      </Link>
    );
  }

  override render() {
    const { actionButtonArrays, buttonWidth, className, style } = this.props;
    // With four buttons and no buttonWidth, each takes one of four columns. A width of 0 also
    // counts as 1.
    return (
      <div className={className} style={style}>
        <Grid cols={actionButtonArrays.length} very tight centered>
          <Row>
            {actionButtonArrays.map((item, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a button is its place in the bar
              <Col key={place} size={buttonWidth || 1} align="center">
                {this.renderItem(item)}
              </Col>
            ))}
          </Row>
        </Grid>
      </div>
    );
  }
}

type IconLink = { icon: IconName; color?: string; onClickFunc: ClickHandler };

export class SVGIconGroup extends PureComponent<{ buttonArray: readonly IconLink[]; className?: string }> {
  /**
   * Prevents the default unconditionally, because these links all point to "#" and a handler is
   * required by the type.
   */
  private handleOnClick(event: MouseEvent<HTMLAnchorElement>, { onClickFunc }: IconLink) {
    event.preventDefault();
    onClickFunc(event);
  }

  override render() {
    // The icons carry no text, so each link takes its spoken name from its icon.
    const { buttonArray, className } = this.props;
    return (
      <div className={clsx("icon-group", className)}>
        <Grid cols={buttonArray.length} very tight>
          <Row>
            {buttonArray.map((button, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a button is its place in the row
              <Col key={place}>
                <Link
                  to="#"
                  aria-label={nameOfIcon(button.icon)}
                  onClick={(event) => this.handleOnClick(event, button)}
                >
                  <SVGIcon raw name={button.icon} size={30} color={button.color} />
                </Link>
              </Col>
            ))}
          </Row>
        </Grid>
      </div>
    );
  }
}
