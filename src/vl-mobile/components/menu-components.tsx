/*
 * Draws the menu button and the side menu. Store state reaches the panel through
 * `mapStateToProps`, whose `can…` flags decide which rows of `entries` are masked; the avatar,
 * message and log-out rows are written out around that list. The rows are links, so the router
 * does the work, and in the panel only the log-out row adds an action of its own. That action
 * dispatches the log-out and then has `changeAppMainColor` take off the paint, which reports back
 * into the store.
 */
import SVGIcon from "bv-components/svg-icon";
import { Message } from "bv-react-utils/intl";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import type { MessageKey } from "language/text";
import { type MouseEventHandler, PureComponent } from "react";
import { connect } from "react-redux";
import { Link } from "router/router";
import { setPrivateStyleIndex } from "../store/app-slice";
import { isPrivateLife } from "../store/settings-values";
import type { Dispatch, RootState, Thunk } from "../store/state";
import { headerIcon } from "./buttons";
import { nameOfIcon } from "./icon-names";
import { forgetPlaces } from "./long-list";
import { changeAppMainColor } from "./main-color";
import { OwnPicture, ownPicture } from "./user-picture";

type ClickHandler = MouseEventHandler<HTMLAnchorElement>;

/**
 * The link leads nowhere by itself: what a click does is left to `onClick`. The id is fixed, so a
 * page should hold one such button at a time, whichever class it wears.
 */
export class MenuButton extends PureComponent<{ styleClass?: string; onClick?: ClickHandler }> {
  override render() {
    const { styleClass = "panel-button", onClick } = this.props;
    return (
      <Link
        to="#"
        id="menuPanel-home"
        aria-label={nameOfIcon("menu")}
        className={clsx(styleClass, "ui-link")}
        onClick={onClick}
      >
        <SVGIcon raw name="menu" {...headerIcon} />
      </Link>
    );
  }
}

/**
 * The class replaces `panel-button` instead of joining it, and is among those that
 * `changeAppMainColor` paints.
 */
export const MenuButtonFromColleaguesMap = ({ onClick }: { onClick?: ClickHandler }) => (
  <MenuButton styleClass="header-menu-map-back" onClick={onClick} />
);

interface MenuItemProps {
  id: string;
  label: string;
  href: string;
  svgIcon?: IconName;
  /**
   * A count of 0 shows no counter, and the colour is white unless given.
   */
  svgIconProps?: { color?: string; count?: number };
  /** The icon's own class; such an icon has no counter. */
  iconStyle?: string;
  /** A picture of the style sheet, for an entry without a drawn icon. */
  icon?: string;
  /**
   * Has no effect together with `hide`.
   */
  inverted?: boolean;
  /**
   * Masks the row by a class only; the row stays in the document with its id and link.
   */
  hide?: boolean;
  menuStyleClass?: string;
  onClick?: ClickHandler;
}

export class MenuItem extends PureComponent<MenuItemProps> {
  /**
   * The count is tested in a conditional that ends in null, because React would print a bare 0
   * left over from `&&`.
   */
  private renderIcon() {
    const { svgIcon, svgIconProps: { color = "#FFFFFF", count } = {}, iconStyle } = this.props;
    if (!svgIcon) return null;
    return (
      <>
        <SVGIcon raw name={svgIcon} size={36} color={color} className={iconStyle ?? "menu-svg-icon"} />
        {!iconStyle && count ? <span className="menu-svg-icon-counter">{count}</span> : null}
      </>
    );
  }

  override render() {
    const { id, label, href, svgIcon, icon, inverted, hide, menuStyleClass, onClick } = this.props;
    // A drawn icon goes before a style-sheet picture: with both given, no `icon-` class is set. A
    // masked entry takes the plain class even when it is inverted, so the message row without its
    // right gets `panel-link` and `vlm-masked-field`.
    const classes = clsx(
      inverted && !hide ? "panel-link-inverted" : "panel-link",
      !svgIcon && icon && `icon-${icon}`,
      "ui-btn",
      hide && "vlm-masked-field",
      menuStyleClass,
    );
    return (
      <li>
        <Link to={href} id={id} className={classes} onClick={onClick}>
          <div className="panel-textMargin">
            {this.renderIcon()}
            <Message id={label} />
          </div>
        </Link>
      </li>
    );
  }
}

interface MenuAvatarProps {
  id: string;
  label: string;
  href: string;
  avatar?: string;
  privateLifeMode?: boolean;
  onClick?: ClickHandler;
}

/**
 * The class `panel-link-inverted` is not among the painted selectors, so `changeAppMainColor`
 * leaves this row's own background alone.
 */
export class MenuAvatar extends PureComponent<MenuAvatarProps> {
  override render() {
    const { id, label, href, avatar, privateLifeMode, onClick } = this.props;
    return (
      <li>
        <Link to={href} id={id} className="panel-link-inverted menu-avatar ui-btn" onClick={onClick}>
          <OwnPicture src={avatar} isPrivate={privateLifeMode} iconSize={30} />
          <Message id={label} />
        </Link>
      </li>
    );
  }
}

/**
 * A setting that is missing counts as false, so its entry is masked. The object is new on each
 * call, but `connect` compares its fields one by one, so equal flags alone do not redraw the
 * panel.
 */
export const selectUsefullSettingsFromState = ({ settings, login }: RootState) => ({
  canHandleMessages: Boolean(settings.canHandleMessages),
  canViewContacts: Boolean(settings.canViewContacts),
  canViewSites: Boolean(settings.canViewSites),
  canHandleLeads: Boolean(settings.canHandleLeads),
  canContactCoWorkers: Boolean(settings.canContactCoWorkers),
  canDeclareWorkingHours: Boolean(settings.canDeclareWorkingHours),
  canScanCodes: Boolean(settings.canScanCodes),
  canAskUnavailabilities: Boolean(settings.canAskUnavailabilities),
  privateLifeMode: isPrivateLife(settings, login.workerId),
  userName: login.userName,
});

const mapStateToProps = (state: RootState) => ({
  ...selectUsefullSettingsFromState(state),
  hidePrivateModeInfo: state.app.hidePrivateModeInfo,
  privateStyleIndex: state.app.privateStyleIndex,
  avatar: ownPicture(state.login, state.home.avatar?.[0]),
  unreadMessages: state.messages.unreadMessages,
});

/**
 * `connect` supplies `dispatch` because it gets no second argument; `logOut` has to come from
 * whoever renders the panel.
 */
type MenuPanelProps = ReturnType<typeof mapStateToProps> & { dispatch: Dispatch; logOut: () => Thunk };

/**
 * Only keys that begin with `can` qualify, so an entry cannot name `userName`, and a misspelt
 * right does not compile. A new right goes into the selector first.
 */
type Right = keyof ReturnType<typeof selectUsefullSettingsFromState> & `can${string}`;

/** The entries between the messages and the log-out; one without a right is everybody's. */
const entries: readonly { name: string; icon: IconName; label: MessageKey; href: string; right?: Right }[] = [
  { name: "home", icon: "home", label: "menu.header", href: "/home" },
  { name: "planning", icon: "calendar", label: "menu.buttonPlanning", href: "/planning" },
  {
    name: "contacts",
    icon: "account_multiple",
    label: "menu.buttonContact",
    href: "/contacts",
    right: "canViewContacts",
  },
  { name: "sites", icon: "map_marker", label: "menu.buttonSites", href: "/sites", right: "canViewSites" },
  { name: "leads", icon: "account_card_details", label: "menu.buttonLeads", href: "/leads", right: "canHandleLeads" },
  {
    name: "colleague",
    icon: "tooltip_account",
    label: "menu.buttonColleague",
    href: "/colleaguesMap",
    right: "canContactCoWorkers",
  },
  { name: "hours", icon: "clock", label: "menu.buttonHours", href: "/hours", right: "canDeclareWorkingHours" },
  { name: "scan", icon: "barcode", label: "menu.scanmenu", href: "/scans", right: "canScanCodes" },
  {
    name: "unavailabilities",
    icon: "account_off",
    label: "menu.buttonUnavailabilities",
    href: "/unavailabilities",
    right: "canAskUnavailabilities",
  },
  { name: "settings", icon: "settings_outline", label: "menu.buttonSettings", href: "/settings" },
];

/** Slides in over the screen; the application takes it away at the next click anywhere. */
export class MenuPanel extends PureComponent<MenuPanelProps> {
  /**
   * Runs once for each time the panel is put on the screen, not when the store redraws it.
   */
  override componentDidMount() {
    forgetPlaces();
  }

  /**
   * The index is taken from the props before the log-out is dispatched, so the colour is judged by
   * its value at the click, whatever the dispatch changes. With an index of 1 the style sheet goes
   * and the report stores null for index and colour. With null, `add` already matches the stored
   * state and nothing is reported.
   */
  private readonly logOut = () => {
    const { dispatch, privateStyleIndex, logOut } = this.props;
    dispatch(logOut());
    const report = (index: number | null, color: string | null) => dispatch(setPrivateStyleIndex(index, color));
    changeAppMainColor(null, privateStyleIndex, report, false, this);
  };

  /**
   * The rest object keeps the rights, so `props[right]` finds an entry's flag by name; an entry
   * without a right gets `hide` undefined and stays visible. The colleague entry leads to the
   * information page as long as private mode is on and that page has not been switched off. The
   * avatar's label is the second and third word of the user name: a title and three names leave
   * the first two names, and a single word leaves an empty label.
   */
  override render() {
    const { userName, avatar, privateLifeMode, hidePrivateModeInfo, ...props } = this.props;
    return (
      <>
        {/* Takes the tap that closes the menu. */}
        <div className="panel-veil" />
        <nav id="panelMenuLeft" className="panel-layout">
          <ul>
            <MenuAvatar
              id="panelLink-avatar"
              href="/home"
              // The server's name for a worker begins with a title.
              label={userName.split(" ").slice(1, 3).join(" ")}
              avatar={avatar}
              privateLifeMode={privateLifeMode}
            />
            <MenuItem
              id="panelLink-message"
              href="/messageList"
              label="message.title"
              svgIcon="email"
              svgIconProps={{ color: "#555454", count: props.unreadMessages.length }}
              inverted
              hide={!props.canHandleMessages}
            />
            {entries.map(({ name, icon, label, href, right }) => (
              <MenuItem
                key={name}
                id={`panelLink-${name}`}
                href={name === "colleague" && privateLifeMode && !hidePrivateModeInfo ? "/privateModeInfo" : href}
                label={label}
                svgIcon={icon}
                hide={right && !props[right]}
              />
            ))}
            <MenuItem
              id="panelLink-logout"
              href="/"
              label="menu.buttonLogout"
              svgIcon="logout"
              iconStyle="menu-svg-icon-logout"
              onClick={this.logOut}
            />
          </ul>
        </nav>
      </>
    );
  }
}

export const ReduxMenuPanel = connect(mapStateToProps)(MenuPanel);
