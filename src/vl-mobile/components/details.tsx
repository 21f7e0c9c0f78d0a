/*
 * Lays out the labelled texts, addresses and titled blocks of a detail screen. The components keep
 * no state and draw just what their props hold. Labels and titles go through Message as ids, while
 * values and contents are placed as given. A block with a title icon hands its title to the icon
 * row, and otherwise writes it directly.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { PureComponent, type ReactNode } from "react";
import { streetOf } from "../store/event-records";
import type { EventLocation } from "../store/event-types";
import { BlockDivider } from "./lists";

type FieldDetailsInfoProps = { label?: ReactNode; value?: ReactNode; className?: string; children?: ReactNode };

/**
 * Children win over the value. The choice goes by truthiness, so a value of 0 or an empty string
 * leaves the text part empty under its label.
 */
export class FieldDetailsInfo extends PureComponent<FieldDetailsInfoProps> {
  override render() {
    const { label, value, className, children } = this.props;
    return (
      <div className={className}>
        <p className="title-minor-bloc-detail-page">
          <Message id={label} />
        </p>
        <div className="text-bloc-detail-page">{children || value || null}</div>
      </div>
    );
  }
}

/**
 * The street parts are whatever remains of the location once postcode, city and country are taken
 * out, and streetOf makes one line of them. Filtering before the join means that a missing
 * postcode or city leaves no stray blank.
 */
export const AddressLines = ({ postCode, city, country, ...street }: EventLocation) => (
  <>
    <div>{streetOf(street)}</div>
    <div>{[postCode, city].filter(Boolean).join(" ")}</div>
    <div>{country}</div>
  </>
);

interface AnnouncedProps {
  label?: ReactNode;
  textBetween?: ReactNode;
  textAnd?: ReactNode;
  value1?: ReactNode;
  value2?: ReactNode;
}

/**
 * Reads as one sentence built from four pieces: first linking text, value1, second linking text,
 * value2. The two linking texts are message ids; the values must arrive ready to show, for nothing
 * formats them here.
 */
export class FieldDetailsInfoAnnounced extends PureComponent<AnnouncedProps> {
  override render() {
    const { label, textBetween, textAnd, value1, value2 } = this.props;
    return (
      <div>
        <p className="title-minor-bloc-detail-page">
          <Message id={label} />
        </p>
        <p className="text-bloc-detail-page">
          {" "}
          <Message id={textBetween} /> {value1} <Message id={textAnd} /> {value2}
        </p>
      </div>
    );
  }
}

interface IconTextFieldProps {
  iconProps: { icon: IconName; color?: string; circular?: boolean };
  textId?: ReactNode;
  text?: ReactNode;
  className?: string;
}

/**
 * A textId is translated and wins over text, which is shown as it stands. In the circular form the
 * icon is drawn white on its round ground, so the given color has no effect there.
 */
export function IconTextField({ iconProps, textId, text, className }: IconTextFieldProps) {
  const { icon, color, circular } = iconProps;
  return (
    <div className={clsx("inline-flex", className)}>
      {circular ? (
        <span className="button-group-icon circular-field-icon float-left">
          <SVGIcon raw name={icon} color="#FFFFFF" />
        </span>
      ) : (
        <SVGIcon raw name={icon} color={color} className="float-left" />
      )}
      <span className="icon-field-text">{textId ? <Message id={textId} /> : text}</span>
    </div>
  );
}

interface FieldDetailsBlockProps {
  title?: ReactNode;
  titleIcon?: IconName;
  circularIcon?: boolean;
  content?: ReactNode;
  hasBorder?: boolean;
  className?: string;
  children?: ReactNode;
}

/**
 * Content wins over children. It goes into a paragraph, which can't hold block elements such as a
 * div in HTML, so larger structures have to come as children.
 */
export class FieldDetailsBlock extends PureComponent<FieldDetailsBlockProps> {
  override render() {
    const { title, titleIcon, circularIcon, content, hasBorder, className, children } = this.props;
    return (
      <div className={clsx("field-block", className)}>
        <div className="field-block-title">
          {titleIcon ? (
            <IconTextField textId={title} iconProps={{ icon: titleIcon, color: "#000000", circular: circularIcon }} />
          ) : (
            <Message id={title} />
          )}
        </div>
        {content ? (
          <p className="field-block-text">{content}</p>
        ) : (
          <div className="field-block-content"> {children} </div>
        )}
        {hasBorder && <BlockDivider />}
      </div>
    );
  }
}
