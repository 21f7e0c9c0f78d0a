/*
 * Shows a colleague as a tile in a list or as the content of a larger view. Both forms pass the
 * same props to Portrait for the picture and to Lines for the text, and differ in class names and
 * in the link around the text. Whether the position is known (`dis`) sets the class of the picture
 * and the word after the name.
 */
import { Message } from "bv-react-utils/intl";
import { PureComponent, type ReactNode } from "react";
import { Link } from "router/router";
import { listOf, type ReplyList } from "../store/list-of";
import { preventDoubleClick } from "./tile-parts";
import { UserPicture } from "./user-picture";

interface ColleagueProps {
  /**
   * Ends the tile's link and also identifies the picture.
   */
  keyLink?: string;
  /** First name, last name. */
  keyFirst?: string;
  keySecond?: string;
  /** Travel time, distance. */
  keyTrird?: ReactNode;
  keyFourth?: ReactNode;
  /** Function, jobs. */
  keyFifth?: string;
  keySixth?: ReplyList<string>;
  /** The colleague's position is known. */
  dis?: boolean;
  avatar?: string;
}

/**
 * The result is part of class names and of the message key `colleague.…`, so renaming a state
 * means changing those as well. An absent `dis` counts as offline.
 */
const stateOf = ({ dis }: ColleagueProps) => (dis ? "online" : "offline");

/**
 * Builds the class from three parts: kind "menu", no avatar and a known position give
 * "avatar-menu-default-online".
 */
function Portrait({ kind, ...colleague }: ColleagueProps & { kind: "menu" | "coll" }) {
  const { avatar, keyLink } = colleague;
  const className = `avatar-${kind}${avatar ? "" : "-default"}-${stateOf(colleague)}`;
  return <UserPicture id={keyLink} src={avatar} className={className} />;
}

/**
 * Reserves height by content: 5em without function and jobs, even if travel time is known;
 * otherwise 11em with travel time or distance and 7em without.
 */
function heightOf({ keyTrird, keyFourth, keyFifth, keySixth }: ColleagueProps) {
  if (!keyFifth && !listOf(keySixth).length) return "5em";
  return keyTrird || keyFourth ? "11em" : "7em";
}

function Lines({ className, ...colleague }: ColleagueProps & { className: string }) {
  const { keyFirst, keySecond, keyTrird, keyFourth, keyFifth, keySixth } = colleague;
  const state = stateOf(colleague);
  return (
    <div className={className} style={{ minHeight: heightOf(colleague) }}>
      <p className="list-paragraph-line-up">
        {keyFirst} {keySecond}{" "}
        <span className={`list-paragraph-line-up-${state}`}>
          <Message id={`colleague.${state}`} />
        </span>
      </p>
      <p className="list-paragraph-line-down">
        {keyFifth}{" "}
        {listOf(keySixth).map((job) => (
          <span key={job} className="colleague-job">
            {job}
          </span>
        ))}
      </p>
      <p className="list-paragraph-line-down">{keyTrird}</p>
      <p className="list-paragraph-line-down">{keyFourth}</p>
    </div>
  );
}

/**
 * `path` and `keyLink` are joined without a separator, so `path` has to bring its own closing
 * slash: "colleague/" and "42" give "/colleague/42".
 */
export class ListItemColleague extends PureComponent<ColleagueProps & { path?: string }> {
  override render() {
    const { path, ...colleague } = this.props;
    return (
      <li className="colleague-tile">
        <Portrait {...colleague} kind="menu" />
        <Link to={`/${path}${colleague.keyLink}`} onClick={preventDoubleClick}>
          <Lines {...colleague} className="coll-li" />
        </Link>
      </li>
    );
  }
}

export class ItemColleague extends PureComponent<ColleagueProps> {
  override render() {
    return (
      <>
        <div className="custom-popup-content-text">
          <Portrait {...this.props} kind="coll" />
        </div>
        <Lines {...this.props} className="colleague-li" />
      </>
    );
  }
}
