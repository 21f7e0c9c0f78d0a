/*
 * Shows message boxes in two ways: as a single box that its owner renders, and as a list that
 * takes boxes at run time. Both use the same inner box, which only asks to be closed, on a click
 * or when its timer runs out. The owner around it marks it as leaving, waits for the fade and then
 * drops it. Module functions pass calls to one registered list, so code outside React can show
 * messages once a list has been set.
 */
import SVGIcon from "bv-components/svg-icon";
import clsx from "clsx";
import type { IconName } from "icons/bv-base";
import { type CSSProperties, PureComponent, type ReactNode } from "react";

export const INFO = "INFO";
export const SUCCESS = "SUCCESS";
export const WARNING = "WARNING";
export const ERROR = "ERROR";
export const CONFIRM = "CONFIRM";
export const NONE = "NONE";

export const ICON_WARNING = "WARNING";
export const ICON_ALARM = "ALARM";
export const ICON_NONE = "NONE";

export const HEADED = "HEADED";
export const CENTERED = "CENTERED";
export const STANDARD = "STANDARD";

export type NotificationStatus =
  typeof INFO | typeof SUCCESS | typeof WARNING | typeof ERROR | typeof CONFIRM | typeof NONE;

export interface NotificationRecord {
  id?: string;
  kind?: typeof HEADED | typeof CENTERED | typeof STANDARD;
  status?: NotificationStatus;
  icon?: typeof ICON_WARNING | typeof ICON_ALARM | typeof ICON_NONE;
  content?: ReactNode;
  children?: ReactNode;
  closable?: boolean;
  /** Seconds until it closes by itself; not above 0: never. */
  timer?: number;
  style?: CSSProperties;
  relative?: boolean;
  onClose?: (id?: string) => void;
}

/**
 * Milliseconds between marking a box as leaving and taking it away.
 */
const FADE_TIME = 500;

const colors: Record<NotificationStatus, string> = {
  INFO: "inverted blue",
  SUCCESS: "inverted green",
  WARNING: "inverted orange",
  ERROR: "inverted red",
  CONFIRM: "",
  NONE: "inverted black",
};

const icons: Record<string, { name: IconName; className: string }> = {
  [ICON_WARNING]: { name: "alert", className: "warning sign" },
  [ICON_ALARM]: { name: "clock", className: "alarm" },
};

/** The box alone: its owner takes it away when it asks to be closed. */
export class NotificationItem extends PureComponent<NotificationRecord & { leaving?: boolean }> {
  private timeout?: number;

  /**
   * Looks up the props when called, so the timer uses the handler that is current when it fires.
   */
  private readonly close = () => this.props.onClose?.(this.props.id);

  override componentDidMount() {
    const { timer = -1, onClose } = this.props;
    // The timer is read at mounting only, so a changed value needs a new mount to count. A timer
    // of 5 asks to close after 5000 ms; without onClose there is nobody to ask, and no timer
    // starts.
    if (timer > 0 && onClose) this.timeout = window.setTimeout(this.close, timer * 1000);
  }

  override componentWillUnmount() {
    clearTimeout(this.timeout);
  }

  override render() {
    const { kind, status = NONE, icon = ICON_NONE, closable = true, children, content, leaving } = this.props;
    const flags = { headed: kind === HEADED, centered: kind === CENTERED };
    const last = { icon: icon !== ICON_NONE, closable, leaving };
    return (
      <div className={clsx("ui raised notification segment", flags, colors[status], last)}>
        {icons[icon] && <SVGIcon {...icons[icon]} />}
        {closable && <SVGIcon name="close" className="close link" onClick={this.close} />}
        {children}
        {content}
      </div>
    );
  }
}

/**
 * Closing goes through two steps: visible turns false and the box fades, then destroy turns true
 * and nothing is rendered.
 */
type NotificationState = { visible: boolean; destroy: boolean };

/** A box that fades out by itself and then tells its owner. */
export default class Notification extends PureComponent<NotificationRecord, NotificationState> {
  override state = { visible: true, destroy: false };
  private fade?: number;

  private readonly onCloseNotification = () => {
    // A second request during the fade is ignored, so the fade isn't started over and the owner is
    // told once.
    if (!this.state.visible) return;
    this.setState({ visible: false });
    clearTimeout(this.fade);
    this.fade = window.setTimeout(() => {
      this.setState({ destroy: true });
      // The owner hears of it after the fade, unlike in the list below, where onClose runs as the
      // fade begins.
      this.props.onClose?.();
    }, FADE_TIME);
  };

  override componentWillUnmount() {
    clearTimeout(this.fade);
  }

  /**
   * Once a box has faded away, new content or children set both flags back and it shows again.
   */
  override componentDidUpdate({ content, children }: NotificationRecord) {
    if (content !== this.props.content || children !== this.props.children)
      setTimeout(() => this.setState({ visible: true, destroy: false }));
  }

  override render() {
    const { visible, destroy } = this.state;
    if (destroy) return null;
    const { kind, relative, style, content, children } = this.props;
    const flags = { headed: !kind || kind === HEADED, centered: kind === CENTERED, relative };
    // Elements are built anew at each drawing of the owner and must not start the timer again: only a text tells.
    const identity = content ?? children;
    // A string serves as the key: going from "Saved" to "Failed" mounts a new inner box, whose
    // timer starts from zero. Any other content shares one key and keeps the running timer.
    return (
      <div className={clsx("ui notifications", flags)} style={style}>
        <NotificationItem
          {...this.props}
          key={typeof identity === "string" ? identity : ""}
          leaving={!visible}
          onClose={this.onCloseNotification}
        />
      </div>
    );
  }
}

type ListRecord = NotificationRecord & { id: string; leaving?: boolean };
type NotificationsProps = { notifications?: NotificationRecord[]; className?: string; style?: CSSProperties };

/**
 * Shared by all lists on the page, so generated ids such as _0 and _1 don't repeat between them.
 */
let nextId = 0;
const newId = () => `_${nextId++}`;

/** A list that takes its boxes at run time. */
export class Notifications extends PureComponent<NotificationsProps, { notifications: ListRecord[] }> {
  /**
   * Initial records get a generated id even if they bring their own; notify keeps an id it is
   * given.
   */
  override state = {
    notifications: (this.props.notifications ?? []).map((record): ListRecord => ({ ...record, id: newId() })),
  };

  /**
   * An unknown id, or one whose box is already leaving, does nothing. The record's own onClose
   * runs once the leaving state is applied, before the box is gone. The later removal takes only
   * records that are leaving, so a new box added under the same id during the fade stays.
   */
  closeNotification(id?: string): void {
    const closed = this.state.notifications.find((record) => record.id === id && !record.leaving);
    if (!closed) return;
    this.setState(
      ({ notifications }) => ({
        notifications: notifications.map((record) => (record === closed ? { ...record, leaving: true } : record)),
      }),
      () => closed.onClose?.(),
    );
    setTimeout(
      () =>
        this.setState(({ notifications }) => ({
          notifications: notifications.filter((record) => !(record.id === id && record.leaving)),
        })),
      FADE_TIME,
    );
  }

  /**
   * Adds the box at the end and returns the id that closes it. An id chosen by the caller must
   * differ from those on show, as it is also the React key.
   */
  notify(record: NotificationRecord): string {
    const id = record.id || newId();
    this.setState(({ notifications }) => ({ notifications: [...notifications, { ...record, id }] }));
    return id;
  }

  private readonly close = (id?: string) => this.closeNotification(id);

  /**
   * The record's onClose is replaced by the list's own, so that the timer and the close icon both
   * go through closeNotification and its fade.
   */
  override render() {
    const { className, style } = this.props;
    return (
      <div className={clsx("ui notifications", className)} style={style}>
        {this.state.notifications.map((record) => (
          <NotificationItem {...record} key={record.id} onClose={this.close} />
        ))}
      </div>
    );
  }
}

let currentNotifications: Notifications | null = null;

/** Names the one list of the application that `notify` and `closeNotification` speak to. */
export function setCurrentNotifications(list: Notifications | null): void {
  currentNotifications = list;
}

/**
 * Without a registered list the message is dropped and null is returned, so callers can't count on
 * an id.
 */
export function notify(record: NotificationRecord): string | null {
  return currentNotifications?.notify(record) ?? null;
}

/**
 * Null means that there is no list; undefined comes back otherwise, whether or not a box had that
 * id.
 */
export function closeNotification(id: string): null | undefined {
  if (!currentNotifications) return null;
  currentNotifications.closeNotification(id);
}
